#include "game/storm/restless_hand.h"

#include <algorithm>
#include <cctype>
#include <utility>
#include <vector>

#include "actors/game_actor.h"
#include "actors/objects/item.h"
#include "actors/pc/player.h"
#include "app/mouse_device.h"
#include "base/code_page.h"
#include "base/keys.h"
#include "base/text.h"
#include "data/client_context.h"
#include "game/game_mode.h"
#include "platform/window/window.h"
#include "ui/window.h"
#include "ui/window_mgr.h"
#include "windows/items/item_base_wnd.h"
#include "world/world.h"

namespace {

using EventKind = platform::Event::Kind;

constexpr int kModifiers[] = {kKeyShift, kKeyCtrl, kKeyAlt};

// As the desktop hands them over. The sources' own literals are in the home code page.
constexpr std::u8string_view kTypedTexts[] = {u8"1",
                                              u8"2",
                                              u8"3",
                                              u8"5",
                                              u8"10",
                                              u8"100",
                                              u8"0",
                                              u8"-1",
                                              u8"30001",
                                              u8"2147483647",
                                              u8"99999999999999999999",
                                              u8"Wren",
                                              u8"Wren",
                                              u8"Robin",
                                              u8"meadow",
                                              u8"pondvillage",
                                              u8"Apple",
                                              u8"good evening",
                                              u8" ",
                                              u8"\"Wren\"",
                                              u8"\"",
                                              u8"%s%n%d",
                                              u8"^ff0000red^",
                                              u8"^00",
                                              u8"..\\up",
                                              u8"a:b|c;#",
                                              u8"http://quorvane.example",
                                              u8"<NAVI>x<INFO>meadow,",
                                              u8"<ITEM>x<INFO>582</INFO></ITEM>",
                                              u8"사과",
                                              u8"안녕하세요",
                                              u8"ㅋ",
                                              u8"a가b나",
                                              u8"똠방각하",
                                              u8"Grüße",
                                              u8"日本語ไทย😀"};

// Those that take more than their word; the client lists the others.
constexpr std::string_view kWordyCommands[] = {
    "/b",      "/lb",          "/nb",    "/bb",         "/v",        "/bv",      "/gc",        "/ex",
    "/in",     "/deal",        "/guild", "/breakguild", "/organize", "/recruit", "/booking",   "/item",
    "/mm",     "/expel",       "/cmt",   "/emblem",     "/hide",     "/font",    "/mineffect", "/remove",
    "/shift",  "/recall",      "/check", "/rc",         "/showname", "/str+",    "/int+",      "/hi",
    "/invite", "/guildinvite", "/web",   "/navi",       "/navi2",    "%",        "$"};

// The login's own, the replay viewer's, and what only has a meaning as part of a change of map.
constexpr WindowId kNotInGame[] = {
    kWndSelectServer,      kWndLogin,      kWndMakeChar,         kWndSelectChar,    kWndLoading,
    kWndSelCharForUServer, kWndChangeName, kWndSelectReplayData, kWndReplayControl, kWndSecondPasswordInput,
    kWndSecondPasswordEdit};

constexpr WindowId kPressingWindows[] = {kWndMenu,
                                         kWndComboBox,
                                         kWndChoose,
                                         kWndNpcEditDialog,
                                         kWndSayDialog,
                                         kWndChooseSellBuy,
                                         kWndItemPurchase,
                                         kWndItemSell,
                                         kWndItemSell2,
                                         kWndMerchantItemPurchase,
                                         kWndMerchantItemPurchaseBuyingStore,
                                         kWndMerchantShopMake,
                                         kWndMerchantShopMakeBuyingStore,
                                         kWndExchangeAccept,
                                         kWndExchange,
                                         kWndItemStore,
                                         kWndMailView,
                                         kWndMailList,
                                         kWndAuction};

void PushDesktopEvent(EventKind kind, std::string text = {}) {
  platform::Event event;
  event.kind = kind;
  event.caret = static_cast<int>(text.size());
  event.text = std::move(text);
  platform::PushEvent(event);
}

void PushStroke(int key, char letter) {
  constexpr std::string_view kByScanCode = "1234567890....QWERTYUIOP....ASDFGHJKL.....ZXCVBNM";
  platform::Event event;
  event.key = key;
  event.scanCode = std::isalnum(key) ? static_cast<int>(kByScanCode.find(static_cast<char>(key)) + 2) : 0;
  event.isAlt = platform::IsKeyDown(kKeyAlt);
  event.character = static_cast<std::uint8_t>(letter);
  for (const EventKind kind : {EventKind::KeyDown, EventKind::Char, EventKind::KeyUp}) {
    event.kind = kind;
    if (letter || kind != EventKind::Char) platform::PushEvent(event);
  }
}

void GatherShown(UIWindow* window, std::vector<UIWindow*>& found) {
  if (!window || !window->m_show) return;
  found.push_back(window);
  for (UIWindow* child : window->m_children) GatherShown(child, found);
}

std::string Describe(const UIWindow* window, Point at) {
  return FormatToString("window %d at %d, %d", window ? window->m_id : -1, at.x, at.y);
}

}  // namespace

void RestlessHand::Move() {
  if (moves_.empty()) return;
  const std::function<void()> move = std::move(moves_.front());
  moves_.pop_front();
  move();
}

// ---- Plans ----

std::string RestlessHand::PlanAnything() {
  static constexpr struct {
    int weight;
    Gesture plan;
  } kGestures[] = {
      {70, &RestlessHand::ClickControl}, {16, &RestlessHand::ClickWorld},  {10, &RestlessHand::DragBetweenWindows},
      {36, &RestlessHand::HandleGoods},  {8, &RestlessHand::TidyUp},       {2, &RestlessHand::DragInWorld},
      {6, &RestlessHand::TurnWheel},     {12, &RestlessHand::PressAnyKey}, {12, &RestlessHand::PressHotKey},
      {12, &RestlessHand::PressWayOut},  {10, &RestlessHand::FillEdit},    {10, &RestlessHand::Chat},
      {3, &RestlessHand::MashButtons},   {1, &RestlessHand::LeaveWindow},  {5, &RestlessHand::OpenById},
      {1, &RestlessHand::Linger}};
  return (this->*dice_.PickWeighted(kGestures).plan)();
}

void RestlessHand::PlanWayIn() {
  if (UIWindowMgr::GetInstance().GetWindow(kWndMakeChar)) Type("Lark" + std::to_string(dice_.Below(1000)));
  Press(kKeyEnter);
}

void RestlessHand::PlanRest() {
  BeforeNext(LetGo);
  Pause(3);
}

// ---- Gestures ----

std::string RestlessHand::ClickControl() {
  const UIWindow* window = PickWindow();
  const Point at = PickPoint(window);
  MaybeHoldModifier();
  Click(at);
  return "click " + Describe(window, at);
}

std::string RestlessHand::ClickWorld() {
  const Point at = PickInWorld();
  MaybeHoldModifier();
  Click(at);
  return "click " + Describe(nullptr, at);
}

std::string RestlessHand::DragBetweenWindows() {
  const UIWindow *source = PickWindow(), *target = dice_.OneIn(6) ? nullptr : PickWindow();
  const Point from = PickPoint(source);
  const Point to = PickPoint(target);
  MaybeHoldModifier();
  Drag(from, to, false);
  return "drag " + Describe(source, from) + " to " + Describe(target, to);
}

// An item or a skill is clicked, or carried elsewhere; who is asked how many, often says so.
std::string RestlessHand::HandleGoods() {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (!GetGameMode() || windows.m_modalWnd) return ClickControl();
  UIWindow *source = PickGoodsWindow(), *target = dice_.OneIn(5) ? PickWindow() : PickGoodsWindow();
  if (!source || !target || (!windows.GetWindow(kWndItem) && dice_.OneIn(2))) {
    Press(dice_.Pick(std::string_view("EEESQW")), kKeyAlt);
    return "open the bags";
  }
  windows.BringToFront(target);
  windows.BringToFront(source);
  const Point from = PickCell(*source), to = dice_.OneIn(8) ? PickInWorld() : PickPoint(target);
  MaybeHoldModifier();
  if (dice_.OneIn(3)) {
    Click(from);
  } else {
    Drag(from, to, false);
  }
  if (dice_.OneIn(2)) {
    Then([] {
      const UIWindow* counter = UIWindowMgr::GetInstance().GetWindow(kWndItemDropCnt);
      if (counter && counter->m_show) PushStroke(kKeyEnter, kKeyEnter);
    });
  }
  return "goods of " + Describe(source, from) + " to " + Describe(target, to);
}

std::string RestlessHand::DragInWorld() {
  const Point from = PickInWorld(), to = PickInWorld();
  MaybeHoldModifier();
  Drag(from, to, !dice_.OneIn(3));
  return "drag in the world";
}

std::string RestlessHand::TurnWheel() {
  const UIWindow* window = dice_.OneIn(3) ? nullptr : PickWindow();
  const Point at = PickPoint(window);
  MaybeHoldModifier();
  PointAt(at);
  Then([notches = dice_.Below(9) - 4] { platform::PushMouse({.wheel = 120 * notches}); });
  BeforeNext(LetGo);
  return "wheel " + Describe(window, at);
}

std::string RestlessHand::PressAnyKey() {
  constexpr int kEditing[] = {kKeyTab,  kKeyBackspace, kKeyDelete, kKeyInsert, kKeyHome,   kKeyEnd,
                              kKeyLeft, kKeyRight,     kKeyUp,     kKeyDown,   kKeyPageUp, kKeyPageDown,
                              ' ',      'A',           'C',        'V',        'X'};
  const int key = dice_.OneIn(5) ? 1 + dice_.Below(254) : dice_.Pick(kEditing);
  const int modifier = dice_.OneIn(2) ? dice_.Pick(kModifiers) : 0;
  for (int times = 1 + dice_.LowBelow(4); times > 0; --times) Press(key, modifier);
  return FormatToString("key %d with %d", key, modifier);
}

std::string RestlessHand::PressHotKey() {
  const bool isLetter = !dice_.OneIn(3);
  const int key = isLetter ? dice_.Pick(std::string_view("ABCDEEEGHIJLMNOPQQRSSTUVWYZ0123456789\xC0")) & 0xFF
                           : kKeyF1 + dice_.Below(12);
  const int modifier = dice_.OneIn(5) ? dice_.Pick(kModifiers) : isLetter ? kKeyAlt : 0;
  Press(key, modifier);
  return FormatToString("hot key %d with %d", key, modifier);
}

std::string RestlessHand::PressWayOut() {
  const bool isEnter = !dice_.OneIn(3);
  Press(isEnter ? kKeyEnter : kKeyEsc);
  return isEnter ? "Enter" : "Esc";
}

std::string RestlessHand::FillEdit() {
  std::vector<UIWindow*> edits;
  UIWindow* window = PickWindow();
  GatherShown(window, edits);
  std::erase_if(edits, [](const UIWindow* control) { return !control->CanFocus(); });
  if (!edits.empty()) Click(PickPoint(dice_.Pick(edits)));
  const std::string text = PickText();
  if (dice_.OneIn(6)) {
    Then([text] { platform::SetClipboardText(text + "\r\n\t" + text); });
    Press('V', kKeyCtrl);
  } else {
    Type(text);
  }
  if (dice_.OneIn(2)) Press(kKeyEnter);
  return "fill " + Describe(window, {}) + " with " + text.substr(0, 40);
}

std::string RestlessHand::Chat() {
  const std::string line = dice_.OneIn(5) ? PickText() : PickCommand();
  Then([] {
    UIWindowMgr& windows = UIWindowMgr::GetInstance();
    if (windows.IsChatInputFocused() || windows.m_modalWnd) return;
    windows.SetFocusEdit(nullptr);
    PushStroke(kKeyEnter, kKeyEnter);
  });
  Type(line);
  Press(kKeyEnter, dice_.OneIn(8) ? dice_.Pick(kModifiers) : 0);
  return "say " + line.substr(0, 60);
}

// The buttons may stay down for whatever comes next.
std::string RestlessHand::MashButtons() {
  for (int i = 0; i < 4; ++i) {
    if (dice_.OneIn(2)) PointAt(PickPoint(PickWindow()));
    const int buttons = dice_.Below(4);
    Hold(buttons & 1, buttons & 2);
  }
  return "mash the buttons";
}

std::string RestlessHand::LeaveWindow() {
  for (const EventKind kind : {EventKind::PointerLeft, EventKind::FocusLost, EventKind::FocusGained}) {
    Then([kind] { PushDesktopEvent(kind); });
  }
  return "leave the window";
}

std::string RestlessHand::OpenById() {
  int id = 0;
  for (int tries = 0; tries < 1 || std::ranges::count(kNotInGame, id); ++tries) id = dice_.Below(kWindowIds);
  Then([id] {
    if (GetGameMode()) UIWindowMgr::GetInstance().MakeWindow(id);
  });
  return "open window " + std::to_string(id);
}

// Else the screen would soon be covered for good. Esc is turned on the oldest windows.
std::string RestlessHand::TidyUp() {
  Then([kept = dice_.Below(6)] {
    UIWindowMgr& windows = UIWindowMgr::GetInstance();
    std::erase_if(windows.m_recentIds, [&](int id) { return !windows.GetWindow(id); });
    for (auto left = std::ssize(windows.m_recentIds) - kept; left > 0 && GetGameMode(); --left) {
      if (!windows.m_recentIds.empty()) windows.PushRecentWindow(windows.m_recentIds.back());
      windows.PressEscape();
    }
  });
  return "tidy up";
}

std::string RestlessHand::Linger() {
  Pause(dice_.Below(50));
  return "linger";
}

// ---- Aims ----

// Mostly one of the uppermost, so that several gestures in a row work in the same windows.
UIWindow* RestlessHand::PickWindow() {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (windows.m_modalWnd && dice_.OneIn(2)) return windows.m_modalWnd;
  // Who is kept from walking, or from anything else, sees to that first.
  for (const WindowId id : kPressingWindows) {
    UIWindow* window = windows.GetWindow(id);
    if (!window || !window->m_show || !dice_.OneIn(4)) continue;
    if (!windows.m_modalWnd) windows.BringToFront(window);
    return window;
  }
  std::vector<UIWindow*> shown;
  std::ranges::copy_if(windows.m_windowList, std::back_inserter(shown), [](const UIWindow* window) {
    return window->m_show && window->CanHitTest() && (window->IsFrameWnd() || !window->IsPassThrough());
  });
  if (shown.empty()) return nullptr;
  return shown.rbegin()[dice_.OneIn(3) ? dice_.Below(std::ssize(shown))
                                       : dice_.LowBelow(std::min<std::ptrdiff_t>(std::ssize(shown), 4))];
}

// On the window or one of its controls; where nothing covers it, if such a place is found.
Point RestlessHand::PickPoint(const UIWindow* window) {
  std::vector<UIWindow*> parts;
  GatherShown(const_cast<UIWindow*>(window), parts);
  if (parts.empty()) return PickInWorld();
  Point at;
  for (int tries = 0; tries < 6; ++tries) {
    const UIWindow* part = dice_.OneIn(3) ? window : dice_.Pick(parts);
    at = {dice_.Below(part->m_w), dice_.OneIn(2) ? dice_.Below(part->m_h) : dice_.LowBelow(part->m_h)};
    part->GetGlobalPos(at.x, at.y);
    if (UIWindowMgr::GetInstance().HitTest(at.x, at.y) == part) break;
  }
  return at;
}

UIWindow* RestlessHand::PickGoodsWindow() {
  constexpr WindowId kOthers[] = {kWndEquip, kWndNewSkillList, kWndShortCut, kWndMailList, kWndAuction};
  std::vector<UIWindow*> shown;
  std::ranges::copy_if(UIWindowMgr::GetInstance().m_windowList, std::back_inserter(shown), [&](UIWindow* window) {
    return window->m_show && (dynamic_cast<UIItemBaseWnd*>(window) || std::ranges::count(kOthers, window->m_id));
  });
  return shown.empty() ? nullptr : dice_.Pick(shown);
}

// Items and skills lie in no control of their own, and fill their windows from the top left.
Point RestlessHand::PickCell(const UIWindow& window) {
  if (!dynamic_cast<const UIItemBaseWnd*>(&window)) {
    return {window.m_x + dice_.LowBelow(window.m_w), window.m_y + dice_.Below(window.m_h)};
  }
  return {window.m_x + 20 + dice_.LowBelow(window.m_w / 2), window.m_y + 22 + dice_.LowBelow(window.m_h / 2)};
}

Point RestlessHand::PickInWorld() {
  const UIWindowMgr& windows = UIWindowMgr::GetInstance();
  std::vector<const CRenderObject*> objects;
  if (const CGameMode* mode = GetGameMode(); mode && mode->HasPlayer()) {
    objects.assign(mode->m_world->m_actors.begin(), mode->m_world->m_actors.end());
    objects.insert(objects.end(), mode->m_world->m_items.begin(), mode->m_world->m_items.end());
    objects.push_back(&mode->GetPlayer());
  }
  const Rect screen{0, 0, windows.m_screenWidth, windows.m_screenHeight};
  Point at;
  for (int tries = 0; tries < 8; ++tries) {
    at = {dice_.Below(screen.right), dice_.Below(screen.bottom)};
    if (!objects.empty() && !dice_.OneIn(5)) {
      const CRenderObject* object = dice_.Pick(objects);
      at = {object->m_screenX, object->m_screenY - dice_.LowBelow(40)};
    }
    if (screen.Contains(at.x, at.y) && !windows.HitTest(at.x, at.y)) break;
  }
  return at;
}

std::string RestlessHand::PickText() {
  const std::u8string_view piece = dice_.Pick(kTypedTexts);
  std::string text;
  for (int times = dice_.OneIn(10) && !piece.starts_with(u8"..") ? 1 + dice_.Below(120) : 1; times > 0; --times) {
    text.append(piece.begin(), piece.end());
  }
  return text;
}

std::string RestlessHand::PickCommand() {
  const bool isWordy = dice_.OneIn(3);
  std::string line = isWordy ? std::string(dice_.Pick(kWordyCommands))
                             : ToUtf8(dice_.Pick(CClientContext::GetInstance().m_slashCommands).text);
  for (int words = isWordy ? (dice_.OneIn(2) ? 1 : dice_.Below(5)) : dice_.OneIn(8); words > 0; --words) {
    line += ' ' + PickText();
  }
  return line;
}

// ---- Moves ----

void RestlessHand::Then(std::function<void()> move) {
  BeforeNext(std::move(move));
  moves_.push_back([parts = std::exchange(beforeNext_, {})] {
    for (const auto& part : parts) part();
  });
}

void RestlessHand::Pause(int frames) {
  for (int i = 0; i < frames; ++i) Then([] {});
}

void RestlessHand::PointAt(Point at) {
  Then([at] {
    const CMouseDevice& mouse = CMouseDevice::GetInstance();
    platform::MouseSample sample = platform::PollMouse();
    sample.dx = at.x - mouse.m_x, sample.dy = at.y - mouse.m_y;
    platform::PushMouse(sample);
    platform::Event event;
    event.kind = EventKind::PointerMoved;
    event.x = at.x, event.y = at.y;
    platform::PushEvent(event);
  });
}

void RestlessHand::Hold(bool isLeftDown, bool isRightDown) {
  Then([=] { platform::HoldMouseButtons(isLeftDown, isRightDown); });
}

void RestlessHand::Click(Point at) {
  const bool isRight = dice_.OneIn(5);
  PointAt(at);
  if (dice_.OneIn(4)) {
    Hold(!isRight, isRight);
    Hold(false, false);
  }
  Hold(!isRight, isRight);
  Hold(false, false);
  BeforeNext(LetGo);
}

void RestlessHand::Drag(Point from, Point to, bool isRight) {
  PointAt(from);
  Hold(!isRight, isRight);
  PointAt({from.x + 5, from.y + 5});
  PointAt(to);
  if (dice_.OneIn(12)) return;  // the next gesture finds the hand full
  Hold(false, false);
  BeforeNext(LetGo);
}

void RestlessHand::Press(int key, int modifier) {
  Then([=] {
    LetGoOfKeys();
    if (modifier) platform::HoldKey(modifier, true);
    const bool isLetterToo = key == kKeyEnter || key == kKeyEsc || key == kKeyTab || key == kKeyBackspace ||
                             ((key == ' ' || std::isupper(key)) && (!modifier || modifier == kKeyShift));
    PushStroke(key, isLetterToo ? static_cast<char>(key) : '\0');
  });
  BeforeNext(LetGoOfKeys);
}

// What is beyond ASCII comes from an input method, which may be left in the middle of its last letter.
void RestlessHand::Type(std::string utf8) {
  Then([text = std::move(utf8), isLeftOpen = dice_.OneIn(5)] {
    constexpr int kOtherKey = 0xBF;
    LetGoOfKeys();
    for (std::size_t at = 0, end = 1; at < text.size(); at = end++) {
      while (end < text.size() && (text[end] & 0xC0) == 0x80) ++end;
      if (end == at + 1) {
        PushStroke(std::isalnum(text[at]) || text[at] == ' ' ? std::toupper(text[at]) : kOtherKey, text[at]);
        continue;
      }
      PushDesktopEvent(EventKind::CompositionStart);
      PushDesktopEvent(EventKind::CompositionChange, text.substr(at, end - at));
      if (isLeftOpen && end == text.size()) break;
      PushDesktopEvent(EventKind::CompositionResult, text.substr(at, end - at));
      PushDesktopEvent(EventKind::CompositionEnd);
    }
  });
}

void RestlessHand::MaybeHoldModifier() {
  if (dice_.OneIn(6)) BeforeNext([key = dice_.Pick(kModifiers)] { platform::HoldKey(key, true); });
}

void RestlessHand::LetGoOfKeys() {
  for (const int key : kModifiers) platform::HoldKey(key, false);
}

void RestlessHand::LetGo() {
  LetGoOfKeys();
  platform::HoldMouseButtons(false, false);
}
