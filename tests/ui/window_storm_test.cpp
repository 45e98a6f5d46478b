#include <gtest/gtest.h>

#include <algorithm>
#include <random>
#include <set>
#include <span>

#include "app/mouse_device.h"
#include "platform/window/window.h"
#include "render/renderer.h"
#include "render/screen.h"
#include "ui/buttons/button.h"
#include "ui/buttons/check_box.h"
#include "ui/control_id.h"
#include "ui/dialogs/dialogs.h"
#include "ui/edits/edit_ctrl.h"
#include "ui/input/keys.h"
#include "ui/lists/list_box.h"
#include "ui/manager/input_windows.h"
#include "ui/run_in_mode.h"
#include "ui/signs/balloon_text.h"
#include "ui/test_wnd.h"

// A player who clicks, types and turns the wheel at random, among windows that close, open and ask at random, also in
// answer to him: nobody may keep a window that is gone.
namespace {

// The first ones show one of each control, the others are the client's own.
constexpr int kTestWindows = 13;
constexpr int kIds[] = {kWndItem,     kWndEquip,   kWndOption,  kWndMenu,          kWndNewSkillList, kWndNewChat,
                        kWndShortCut, kWndEmotion, kWndPetInfo, kWndMessenger,     kWndBasicInfo,    kWndNpcEditDialog,
                        kWndBook,     kWndQuit,    kWndRestart, kWndEscOption,     kWndComboBox,     kWndToolTip,
                        kWndWait,     kWndIllust,  kWndLoading, kWndNoticeConfirm, kWndTipOfTheDay,  kWndComposition};

class Storm : public WindowMgrFixture {
 public:
  static inline Storm* s_storm = nullptr;
  Storm();
  ~Storm() { CMouseDevice::GetInstance() = CMouseDevice(); }

  void Frame();
  void Meddle(UIWindow* window, UIWindow* sender);
  int m_boxes = 0, m_closed = 0;

 private:
  int Roll(int sides) { return static_cast<int>(m_random() % sides); }
  UIWindow* PickWindow();
  UIWindow* PickControl();
  void MoveMouse();
  void PressKey();
  void Check() const;

  std::mt19937 m_random{20};
};

class StormWnd : public UIFrameWnd {
 public:
  void OnCreate(int cx, int cy) override {
    MakeChild<UIButton>(5, 20, 40, 16)->m_id = kBtnOk;
    MakeChild<UICheckBox>(50, 20, 12, 12);
    MakeChild<UIRadioBtn>(70, 20, 12, 12);
    MakeChild<UIEditCtrl>(90, 20, 60, 16);
    MakeChild<UIEditCtrl>(90, 40, 60, 16);
    auto* list = new UIListBox;
    list->Create(5, 60, cx - 10, cy - 65, false);
    for (int i = 0; i < 20; ++i) list->AddItem("line");
    list->UpdateScrollBar();
    AddChild(list);
    m_enterId = kBtnOk, m_escId = kBtnCancel;
  }
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg a, MsgArg b, MsgArg c, MsgArg d) override {
    if (message != UM_SETINFO) Storm::s_storm->Meddle(this, sender);
    return UIFrameWnd::SendMsg(sender, message, a, b, c, d);
  }
};

Storm::Storm() {
  s_storm = this;
  AddDialogs();
  AddInputWindows();
  for (const int id : std::span(kIds).first(kTestWindows)) {
    const Point at{Roll(400), Roll(300)};
    windows.AddWindowSpecs({{.id = static_cast<WindowId>(id),
                             .make = New<StormWnd>,
                             .size = {220, 160},
                             .place = PlaceAt(at.x, at.y),
                             .flags = id == kWndBasicInfo ? WindowSpec::kAnchor : WindowSpec::kSnaps}});
  }
  windows.m_makeSubChatWnd = [](int) { return New<StormWnd>(); };
  windows.m_makeWhisperWnd = [](std::string_view, std::string_view) { return New<StormWnd>(); };
}

UIWindow* Storm::PickWindow() {
  const auto& all = windows.m_windowList;
  return all.empty() ? nullptr : *std::next(all.begin(), Roll(static_cast<int>(all.size())));
}

UIWindow* Storm::PickControl() {
  UIWindow* window = PickWindow();
  if (!window || window->m_children.empty()) return window;
  return *std::next(window->m_children.begin(), Roll(static_cast<int>(window->m_children.size())));
}

void Storm::Meddle(UIWindow* window, UIWindow* sender) {
  const int id = kIds[Roll(std::size(kIds))];
  switch (Roll(24)) {
    case 0:
    case 1:
    case 2:
    case 3:
      m_closed += windows.DeleteWindow(id);
      break;
    case 4:
      windows.DeferDelete(window);
      break;
    case 5:
      if (sender && sender->m_parent == window) window->RemoveChild(sender);
      break;
    case 6:
      if (UIWindow* control = PickControl(); control && dynamic_cast<StormWnd*>(control->m_parent)) {
        control->m_parent->RemoveChild(control);
      }
      break;
    case 7:
      if (UIWindow* control = PickControl(); control && control->CanFocus()) windows.SetFocusEdit(control);
      break;
    case 8:
      windows.SetCapture(PickControl());
      break;
    case 9:
      windows.BringToFront(PickWindow());
      break;
    case 10:
      m_boxes += windows.ErrorMsg("?", 2) != 141;
      break;
    case 11:
      if (UIWindow* control = PickControl()) windows.AddPendingInvalidate(control);
      break;
    case 12:
      windows.ToggleInterface();
      break;
    case 13:
      windows.SendMsg(kOpenWhisper, ToMsgArg(Roll(2) ? "a" : "b"));
      break;
    case 14:
      windows.MakeSubChatHisWnd(Roll(3), -1, -1, 0, 0);
      windows.DeleteNamedWindow(Roll(3));
      break;
    case 15: {
      auto* balloon = new UITransBalloonText;
      balloon->Create(50, 20);
      windows.AddWindow(balloon);
      if (Roll(2)) windows.DeleteWindowNow(balloon);
      break;
    }
    default:
      windows.MakeWindow(id);
  }
}

void Storm::MoveMouse() {
  CMouseDevice& mouse = CMouseDevice::GetInstance();
  if (UIWindow* control = PickControl(); control && Roll(3)) {
    Point at{Roll(std::max(control->m_w, 1)), Roll(std::max(control->m_h, 1))};
    control->GetGlobalPos(at.x, at.y);
    mouse.m_x = at.x, mouse.m_y = at.y;
  }
  mouse.m_leftState = Roll(5), mouse.m_rightState = Roll(5);
  mouse.m_wheel = Roll(4) ? 0 : 120 * (Roll(3) - 1);
}

void Storm::PressKey() {
  constexpr int kKeys[] = {kKeyTab, kKeyEnter, kKeyEsc, kKeyUp, kKeyDown, kKeyLeft, 'A'};
  const int modifier = Roll(3) ? 0 : kKeyShift;
  platform::HoldKey(kKeyShift, modifier != 0);
  windows.ProcessKeyDown(kKeys[Roll(std::size(kKeys))], 0, true);
  platform::HoldKey(kKeyShift, false);
}

void Storm::Frame() {
  if (windows.m_windowList.size() < 8) windows.MakeWindow(kIds[Roll(std::size(kIds))]);
  if (Roll(3) == 0) PressKey();
  MoveMouse();
  windows.ProcessInput();
  Check();
  windows.ProcessWindows();
  if (Roll(10) == 0) windows.InvalidatePending();
  if (!windows.m_modalWnd && Roll(100) == 0) {
    if (Roll(2)) {
      windows.RemoveAllWindows();
    } else {
      windows.RemoveAllWindowsExceptChat();
    }
  }
  CModeController::GetInstance().GetMode()->UpdateBalloonText();
  if (Roll(20) == 0) {
    windows.Render();
    CRenderer::GetInstance()->ResetDrawLists();
  }
  Check();
}

void Storm::Check() const {
  std::set<const UIWindow*> alive{nullptr};
  const auto add = [&](const auto& self, const UIWindow* window) -> void {
    alive.insert(window);
    for (const UIWindow* child : window->m_children) self(self, child);
  };
  for (const auto* list : {&windows.m_windowList, &windows.m_deleteList}) {
    for (const UIWindow* window : *list) add(add, window);
  }
  for (const UIWindow* window :
       {windows.m_captureWnd, windows.m_focusEdit, windows.m_hoverWnd, windows.m_modalWnd, windows.m_openMsgBox}) {
    ASSERT_TRUE(alive.contains(window));
  }
  for (const UIWindow* window : windows.m_invalidateList) ASSERT_TRUE(alive.contains(window));
  for (const auto& [id, window] : windows.m_windowById) ASSERT_TRUE(alive.contains(window));
  for (const auto& [index, window] : windows.m_subChatWnds) ASSERT_TRUE(alive.contains(window));
  for (const auto& [name, window] : windows.m_whisperWnds) ASSERT_TRUE(alive.contains(window));
}

using WindowStorm = ScreenTest;  // hover texts ask for its size

}  // namespace

TEST_F(WindowStorm, NobodyKeepsAWindowThatIsGone) {
  Storm storm;
  RunInMode(
      kGameMode,
      [&] {
        for (int i = 0; i < 2000 && !testing::Test::HasFatalFailure(); ++i) storm.Frame();
      },
      [&] { storm.Frame(); });
  EXPECT_GT(storm.m_boxes, 10);
  EXPECT_GT(storm.m_closed, 10);
}
