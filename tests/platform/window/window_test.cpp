#include "platform/window/window.h"

#include <SDL.h>
#include <epoxy/gl.h>
#include <gtest/gtest.h>

// Xlib's header has macros that break the test library's.
using DisplayErrorHandler = int (*)(void* display, void* error);
extern "C" DisplayErrorHandler XSetErrorHandler(DisplayErrorHandler handler);

namespace platform {
namespace {

using Kind = Event::Kind;

struct OpenedWindow : testing::Test {
  OpenedWindow() {
    // What the graphics libraries keep is no leak as long as they stay loaded.
    static const bool isLoaded = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0 && SDL_GL_LoadLibrary(nullptr) == 0;
    EXPECT_TRUE(isLoaded);
    EXPECT_TRUE(OpenWindow({.title = "Quorvane", .width = 320, .height = 240}));
    while (NextEvent()) {
    }
  }
  ~OpenedWindow() override { CloseWindow(); }

  static void Key(SDL_Scancode place, SDL_Keycode symbol, int modifiers = 0) {
    SDL_Event event{};
    event.key.type = SDL_KEYDOWN;
    event.key.state = SDL_PRESSED;
    event.key.keysym = {place, symbol, static_cast<Uint16>(modifiers), 0};
    SDL_PushEvent(&event);
  }
  static void Text(Uint32 type, const char* text) {
    SDL_Event event{};
    event.type = type;
    SDL_strlcpy(type == SDL_TEXTINPUT ? event.text.text : event.edit.text, text, 32);
    SDL_PushEvent(&event);
  }
  static void Button(bool isDown) {
    SDL_Event event{};
    event.type = isDown ? SDL_MOUSEBUTTONDOWN : SDL_MOUSEBUTTONUP;
    event.button.button = SDL_BUTTON_LEFT;
    SDL_PushEvent(&event);
  }
};

TEST_F(OpenedWindow, GivesAContextToDrawIn) {
  EXPECT_GE(epoxy_gl_version(), 33);
  EXPECT_EQ(GetPictureRect(), (Rect{0, 0, 320, 240}));
  SwapBuffers(false);
  EXPECT_EQ(glGetError(), static_cast<GLenum>(GL_NO_ERROR));
}

TEST_F(OpenedWindow, TellsKeysByTheirLetterAndPlace) {
  Key(SDL_SCANCODE_Q, 'a');                     // a French keyboard
  Key(SDL_SCANCODE_M, ',');                     //
  Key(SDL_SCANCODE_Q, 0x439);                   // a Russian one
  Key(SDL_SCANCODE_KP_7, SDLK_KP_7);            // Num Lock off
  Key(SDL_SCANCODE_KP_7, SDLK_KP_7, KMOD_NUM);  //
  Key(SDL_SCANCODE_F4, SDLK_F4, KMOD_LALT);     //
  Key(SDL_SCANCODE_Q, 'q', KMOD_RALT);          // on a German keyboard this types an at sign
  Text(SDL_TEXTINPUT, "@");
  const int expected[][3] = {{'A', 0x10, 0},  {0xBC, 0x32, 0}, {'Q', 0x10, 0}, {0x24, 0x47, 0},
                             {0x67, 0x47, 0}, {0x73, 0x3E, 1}, {'Q', 0x10, 0}};
  for (const auto& [key, scanCode, isAlt] : expected) {
    const std::optional<Event> event = NextEvent();
    ASSERT_TRUE(event);
    EXPECT_EQ(event->kind, Kind::KeyDown);
    EXPECT_EQ(event->key, key);
    EXPECT_EQ(event->scanCode, scanCode);
    EXPECT_EQ(event->isAlt, isAlt != 0);
  }
}

TEST_F(OpenedWindow, AChordThatIsOverBeforeTheFrameStillCounts) {
  Key(SDL_SCANCODE_Q, 'q', KMOD_LALT);
  Text(SDL_TEXTINPUT, "q");
  ASSERT_TRUE(NextEvent());
  EXPECT_TRUE(IsKeyDown(18));
  EXPECT_FALSE(NextEvent());  // it types nothing
  EXPECT_FALSE(IsKeyDown(18));
}

TEST_F(OpenedWindow, LettersFollowTheirKeyAndCompositionsAreToldApart) {
  Key(SDL_SCANCODE_A, 'a');
  Text(SDL_TEXTINPUT, "a");
  Key(SDL_SCANCODE_C, 0x441, KMOD_LCTRL);  // copies, also on a Russian keyboard
  Text(SDL_TEXTINPUT, "\xD1\x81");
  Key(SDL_SCANCODE_BACKSPACE, SDLK_BACKSPACE);
  Text(SDL_TEXTEDITING, "\xED\x95\x98");
  Text(SDL_TEXTEDITING, "\xED\x95\x9C");
  Text(SDL_TEXTINPUT, "\xED\x95\x9C");
  Text(SDL_TEXTEDITING, "");
  Text(SDL_TEXTINPUT, "\xC3\xA4");  // typed
  const struct {
    Kind kind;
    int character;
    std::string text;
  } expected[] = {{Kind::KeyDown, 0, ""},
                  {Kind::Char, 'a', ""},
                  {Kind::KeyDown, 0, ""},
                  {Kind::KeyDown, 0, ""},
                  {Kind::Char, 8, ""},
                  {Kind::CompositionStart, 0, ""},
                  {Kind::CompositionChange, 0, "\xED\x95\x98"},
                  {Kind::CompositionChange, 0, "\xED\x95\x9C"},
                  {Kind::CompositionResult, 0, "\xED\x95\x9C"},
                  {Kind::CompositionEnd, 0, ""},
                  {Kind::CompositionResult, 0, "\xC3\xA4"}};
  for (const auto& row : expected) {
    const std::optional<Event> event = NextEvent();
    ASSERT_TRUE(event);
    EXPECT_EQ(event->kind, row.kind);
    EXPECT_EQ(event->character, row.character);
    EXPECT_EQ(event->text, row.text);
  }
  EXPECT_FALSE(NextEvent());
}

// The game cancels what it knows: the next syllable may have begun since, and the last one been finished.
TEST_F(OpenedWindow, CancelsOnlyTheCompositionThatIsShown) {
  Text(SDL_TEXTEDITING, "\xED\x95\x98");
  PollMouse();
  CancelComposition();
  for (const Kind kind : {Kind::CompositionStart, Kind::CompositionChange}) EXPECT_EQ(NextEvent().value().kind, kind);
  Text(SDL_TEXTINPUT, "\xED\x95\x98");
  PollMouse();
  CancelComposition();
  EXPECT_EQ(NextEvent().value().kind, Kind::CompositionEnd);
  EXPECT_FALSE(NextEvent());
}

TEST_F(OpenedWindow, KeepsClicksThatAreShorterThanAFrame) {
  Button(true);
  Button(false);
  EXPECT_TRUE(PollMouse().isLeftDown);
  EXPECT_FALSE(PollMouse().isLeftDown);
  for (int i = 0; i < 20; ++i) Button(i % 2 == 0);  // while a map loads
  int clicks = 0;
  for (int i = 0; i < 20; ++i) clicks += PollMouse().isLeftDown;
  EXPECT_EQ(clicks, 2);
  EXPECT_FALSE(PollMouse().isLeftDown);
}

TEST_F(OpenedWindow, TellsWhenAnotherWindowTakesTheMouse) {
  Button(true);
  EXPECT_TRUE(PollMouse().isLeftDown);
  SDL_Event event{};
  event.type = SDL_WINDOWEVENT;
  event.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
  SDL_PushEvent(&event);
  const MouseSample sample = PollMouse();
  EXPECT_TRUE(sample.isTakenAway);
  EXPECT_FALSE(sample.isLeftDown);
  EXPECT_FALSE(PollMouse().isTakenAway);
}

// Xlib's own handler would end the program.
TEST_F(OpenedWindow, GoesOnAfterAnErrorOfTheDisplay) {
  const DisplayErrorHandler handler = XSetErrorHandler(nullptr);
  long error[8] = {};
  EXPECT_EQ(handler(nullptr, error), 0);
}

}  // namespace
}  // namespace platform
