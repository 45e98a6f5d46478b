#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"
#include "windows/info/windows.h"

namespace {

// News at the screen's edge: a button that opens the window where the player can see to it.
class UINoticeButtonWnd : public UIFrameWnd {
 public:
  static constexpr int kSide = 43;

  UINoticeButtonWnd(ButtonArt art, WindowId target) : m_art(art), m_target(target) {}

 private:
  static constexpr int kButton = 148;

  void OnCreate(int /*cx*/, int /*cy*/) override { MakeButton(*this, m_art, kButton, 0, 0); }
  void OnDraw() override { ClearDC(ToColorRef(kColorKey)); }

  void OnCommand(const Command& command) override {
    if (command.id != kButton) return;
    UIWindowMgr& windows = UIWindowMgr::GetInstance();
    UIWindow* window = windows.MakeWindow(m_target);
    if (!window) return;
    if (auto* frame = dynamic_cast<UIFrameWnd*>(window); frame && frame->IsFolded()) frame->ToggleFolded();
    windows.BringToFront(window);
    Close();
  }

  const ButtonArt m_art;
  const WindowId m_target;
};

constexpr ButtonEndings kNoticeEndings{"_off", "_off", "_on"};

struct UINotifyLevelUpWnd : UINoticeButtonWnd {
  explicit UINotifyLevelUpWnd(WindowId target = kWndEquip)
      : UINoticeButtonWnd({"basic_interface\\lv_up", kNoticeEndings}, target) {}
};

struct UINotifyJobLevelUpWnd : UINotifyLevelUpWnd {
  UINotifyJobLevelUpWnd() : UINotifyLevelUpWnd(kWndNewSkillList) {}
};

struct UINotifyQuestWnd : UINoticeButtonWnd {
  UINotifyQuestWnd() : UINoticeButtonWnd({"basic_interface\\quest", kNoticeEndings}, kWndNewQuest) {}
};

struct UInQuest_CallWnd : UINoticeButtonWnd {
  UInQuest_CallWnd() : UINoticeButtonWnd({"basic_interface\\nc_quest_On", kOnePicture}, kWndNewQuest) {}
};

}  // namespace

void AddNoticeButtonWnds() {
  constexpr Size kSize{UINoticeButtonWnd::kSide, UINoticeButtonWnd::kSide};
  const auto lowerLeft = [](Size screen, Size own) { return Point{0, screen.height - own.height}; };
  const auto lowerRight = [](Size screen, Size own) {
    return Point{screen.width - own.width, screen.height - own.height};
  };
  AddWindowSpec({.id = kWndNotifyLevelUp, .make = New<UINotifyLevelUpWnd>, .size = kSize, .place = lowerRight});
  AddWindowSpec({.id = kWndNotifyJobLevelUp, .make = New<UINotifyJobLevelUpWnd>, .size = kSize, .place = lowerLeft});
  AddWindowSpec({.id = kWndNotifyQuest, .make = New<UINotifyQuestWnd>, .size = kSize, .place = lowerRight});
  AddWindowSpec(
      {.id = kWndInQuestCall, .make = New<UInQuest_CallWnd>, .size = kSize, .place = PlaceFromRight(187, 59)});
}
