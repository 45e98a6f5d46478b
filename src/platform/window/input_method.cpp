#include "platform/window/input_method.h"

#include <SDL_syswm.h>
#include <X11/Xutil.h>
#include <ibus.h>

#include "platform/window/sdl_window.h"

namespace platform {

namespace {

constexpr int kPatienceMs = 200;  // longer than a busy machine needs, and no long halt for a player
constexpr char kPing[] = "org.freedesktop.DBus.Peer.Ping";

IBusBus* bus = nullptr;
guint nameWatch = 0;
IBusInputContext* inputContext = nullptr;  // none while no input method runs
SDL_Rect listPlace{};
bool hasInputFocus = false;
bool isTaken = false;      // the last key that was offered
bool isGivenBack = false;  // by an engine that had taken it first
bool isResetting = false;
bool isDeaf = false;  // the input method hangs: the player types on without it

void OnCommit(IBusInputContext* /*context*/, IBusText* text) {
  if (!isResetting) OnText(ibus_text_get_text(text));
}

void OnPreedit(IBusInputContext* /*context*/, IBusText* text, guint caret, gboolean isShown) {
  OnComposition(isShown && !isResetting ? ibus_text_get_text(text) : "", static_cast<int>(caret));
}

void OnPreeditHidden() { OnComposition("", 0); }

void OnKeyGivenBack() { isGivenBack = true; }

void OnContextMade(GObject* /*bus*/, GAsyncResult* result, gpointer /*data*/) {
  inputContext = ibus_bus_create_input_context_async_finish(bus, result, nullptr);
  if (!inputContext) return;
  isDeaf = false;
  g_dbus_proxy_set_default_timeout(G_DBUS_PROXY(inputContext), kPatienceMs);
  g_signal_connect(inputContext, "commit-text", G_CALLBACK(OnCommit), nullptr);
  g_signal_connect(inputContext, "update-preedit-text", G_CALLBACK(OnPreedit), nullptr);
  g_signal_connect(inputContext, "hide-preedit-text", G_CALLBACK(OnPreeditHidden), nullptr);
  g_signal_connect(inputContext, "forward-key-event", G_CALLBACK(OnKeyGivenBack), nullptr);
  ibus_input_context_set_capabilities(inputContext, IBUS_CAP_FOCUS | IBUS_CAP_PREEDIT_TEXT);
  FocusInputMethod(hasInputFocus);
  PlaceInputMethod(listPlace);
}

void OnMethodStarted(GDBusConnection* /*connection*/, const char* /*name*/, const char* /*owner*/, gpointer /*data*/) {
  ibus_bus_create_input_context_async(bus, "Quorvane", -1, nullptr, OnContextMade, nullptr);
}

void OnMethodEnded(GDBusConnection* /*connection*/, const char* /*name*/, gpointer /*data*/) {
  if (!inputContext) return;
  g_clear_object(&inputContext);
  OnComposition("", 0);
}

// fcitx5 lives on the session's bus, which stays when it goes.
void OnConnected() {
  if (nameWatch) g_bus_unwatch_name(nameWatch);
  nameWatch =
      g_bus_watch_name_on_connection(ibus_bus_get_connection(bus), IBUS_SERVICE_IBUS, G_BUS_NAME_WATCHER_FLAGS_NONE,
                                     OnMethodStarted, OnMethodEnded, nullptr, nullptr);
}

void OnHeardAgain(GObject* context, GAsyncResult* result, gpointer /*data*/) {
  GVariant* answer = g_dbus_proxy_call_finish(G_DBUS_PROXY(context), result, nullptr);
  if (!answer) return;
  g_variant_unref(answer);
  isDeaf = false;
}

// fcitx5 sends its texts just behind its answer to a key: they have come when it has answered once more.
void WaitForTexts() {
  GDBusProxy* const context = G_DBUS_PROXY(inputContext);
  if (GVariant* answer =
          g_dbus_proxy_call_sync(context, kPing, nullptr, G_DBUS_CALL_FLAGS_NONE, -1, nullptr, nullptr)) {
    g_variant_unref(answer);
  } else {
    isDeaf = true;
    g_dbus_proxy_call(context, kPing, nullptr, G_DBUS_CALL_FLAGS_NONE, G_MAXINT, nullptr, OnHeardAgain, nullptr);
  }
  PumpInputMethod();
}

bool IsKeyTaken(guint symbol, guint code, guint state) {
  isGivenBack = false;
  const bool isTakenFirst = ibus_input_context_process_key_event(inputContext, symbol, code, state);
  WaitForTexts();
  return isTakenFirst && !isGivenBack;
}

}  // namespace

void ConnectInputMethod() {
  if (bus) return;
  // It warns of each desktop without an input method.
  g_log_set_handler(
      "IBUS", G_LOG_LEVEL_WARNING, [](const char*, GLogLevelFlags, const char*, gpointer) {}, nullptr);
  ibus_init();
  bus = ibus_bus_new_async();
  g_signal_connect(bus, "connected", G_CALLBACK(OnConnected), nullptr);
}

void OfferToInputMethod(const SDL_SysWMmsg& message) {
  constexpr int kFirstKeyCode = 8;  // X11 counts the kernel's codes from there
  if (message.subsystem != SDL_SYSWM_X11) return;
  XKeyEvent key = message.msg.x11.event.xkey;
  if (key.type != KeyPress && key.type != KeyRelease) return;
  isTaken = false;
  if (!inputContext || isDeaf) return;
  KeySym symbol = 0;
  XLookupString(&key, nullptr, 0, &symbol, nullptr);
  const guint state = key.state | (key.type == KeyRelease ? IBUS_RELEASE_MASK : 0);
  isTaken = IsKeyTaken(symbol, key.keycode - kFirstKeyCode, state);
}

bool HasInputMethodTakenKey() { return isTaken; }

void PumpInputMethod() {
  while (bus && g_main_context_iteration(nullptr, FALSE)) {
  }
}

void FocusInputMethod(bool hasFocus) {
  hasInputFocus = hasFocus;
  if (!inputContext) return;
  if (hasFocus) {
    ibus_input_context_focus_in(inputContext);
  } else {
    ibus_input_context_focus_out(inputContext);
  }
}

void PlaceInputMethod(const SDL_Rect& onScreen) {
  listPlace = onScreen;
  if (inputContext)
    ibus_input_context_set_cursor_location(inputContext, onScreen.x, onScreen.y, onScreen.w, onScreen.h);
}

// What was being composed stays where it is shown, so what the engine still commits is dropped. It has heard of the
// reset when it has answered to a key.
void ResetInputMethod() {
  if (!inputContext || isDeaf) return;
  isResetting = true;
  ibus_input_context_reset(inputContext);
  IsKeyTaken(IBUS_KEY_VoidSymbol, 0, IBUS_RELEASE_MASK);
  isResetting = false;
}

}  // namespace platform
