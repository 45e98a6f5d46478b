#include <algorithm>

#include "ui/controls/resizer.h"
#include "ui/window_mgr.h"
#include "windows/hud/slot_bar_wnd.h"
#include "windows/hud/windows.h"

namespace {

// Up to four rows of nine slots. Their keys work whether they are seen or not.
class UIShortCutWnd : public UISlotBarWnd {
 public:
  static constexpr int kWidth = 280, kGreatestHeight = 4 * kRowHeight;
  UIShortCutWnd() : UISlotBarWnd(kDragShortcut) {}

 private:
  void OnCreate(int /*cx*/, int /*cy*/) override {
    MakeCloseButton();
    MakeResizer({kWidth, kRowHeight}, {kWidth, kGreatestHeight}, {1, kRowHeight});
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id != UM_RESIZE || message.a != UIResizer::kBottom) return UISlotBarWnd::OnMessage(message);
    TakeNextSize(message.b != 0);
    return 0;
  }

  // The hot key: one row, two, three, four, none.
  void TakeNextSize(bool isShown) {
    UIWindowMgr& windows = UIWindowMgr::GetInstance();
    const int height = isShown ? m_h + kRowHeight : kRowHeight;
    if (height <= kGreatestHeight) {
      Resize(m_w, height);
      Move(m_x, std::min(m_y, windows.m_screenHeight - height));
    }
    windows.ShowWindow(kWndShortCut, height <= kGreatestHeight);
  }

  void OnCommand(const Command& command) override {
    if (command.id != kBtnClose) return;
    RecordCommand(command);
    UIWindowMgr::GetInstance().ShowWindow(kWndShortCut, 0);
  }
};

// Two more slots, which come and go with that bar.
class UIQuikSlotWnd : public UISlotBarWnd {
 public:
  UIQuikSlotWnd() : UISlotBarWnd(kDragQuickSlot) {}

 private:
  void OnDraw() override {
    UISlotBarWnd::OnDraw();
    DrawPicture(m_w - 14, (m_h - 11) / 2, "basic_interface\\sys_base_off", true);  // to hold it by
  }
};

}  // namespace

void AddShortCutWnd() {
  constexpr std::uint32_t kFlags = WindowSpec::kHidden | WindowSpec::kKeepsShow | WindowSpec::kSnaps;
  AddWindowSpec({.id = kWndShortCut,
                 .make = New<UIShortCutWnd>,
                 .size = {UIShortCutWnd::kWidth, UISlotBarWnd::kRowHeight},
                 .place = PlaceLowDialog,
                 .info = kShortcutInfo,
                 .flags = kFlags | WindowSpec::kClosesItself,
                 .drawOnFrame = UISlotBarWnd::DrawWithCooldowns});
  AddWindowSpec({.id = kWndQuikSlot,
                 .make = New<UIQuikSlotWnd>,
                 .info = kQuickSlotInfo,
                 .flags = kFlags | WindowSpec::kScripted,
                 .drawOnFrame = UISlotBarWnd::DrawWithCooldowns});
}
