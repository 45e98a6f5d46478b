#include "ui/frame_window.h"

#include "app/modes/mode.h"
#include "ui/controls/resizer.h"
#include "ui/make_controls.h"
#include "windows/window_desk.h"

namespace {

// A window with everything that the base does for it.
class RowsWnd : public UIFrameWnd {
 public:
  static inline std::size_t s_childrenAtEnd = 0;

 private:
  void OnCreate(int cx, int cy) override {
    MakeCloseButton();
    MakeMiniButton();
    MakeCheckBox(*this, "Check", kCheckBox, 10, 24, true);
    MakeEdit(*this, 10, 44, 100, 16, 4, 232);
    MakeButton(*this, "btn_ok", kBtnOk, 10, 70);
    m_scrollBar = Pinned(MakeScrollBar(*this, cx - 15, 17, cy - 38), kMovesRight | kLengthens);
    m_scrollBar->SetRows(9, 4);
    MakeResizer({280, 120}, {344, 216}, {32, 32});
  }
  void OnDestroy() override { s_childrenAtEnd = m_children.size(); }
  void OnDraw() override {
    DrawBody(DrawTitleBar(true, "Rows"));
    DrawButtonBar();
  }
};

struct FrameWindow : WindowDesk {
  UIFrameWnd& OpenRows() {
    AddWindowSpec({.id = kWndItem, .make = New<RowsWnd>, .info = kItemInfo});
    return static_cast<UIFrameWnd&>(Open(kWndItem));
  }
  static std::vector<int> GetPlace(const UIWindow& window) { return {window.m_x, window.m_y, window.m_w, window.m_h}; }
};

TEST_F(FrameWindow, OpensAgainAsThePlayerLeftIt) {
  Drag(OpenRows(), 100, 5, 50, 30);
  Drag(Find<UIResizer>(kWndItem), 3, 3, 40, 200);
  EXPECT_EQ(GetPlace(OpenRows()), (std::vector{50, 150, 312, 216}));
  Hover(Find<UIResizer>(kWndItem), 3, 3);
  Hover(Find<UIResizer>(kWndItem), 100, 100);
  EXPECT_EQ(CModeController::GetInstance().GetMode()->m_cursorAction, 0) << "the hand stays on the handle";
  Push(kWndItem, kBtnMini);
  Push(kWndItem, kBtnClose);
  EXPECT_FALSE(IsOpen(kWndItem));
  DrawFrame();
  EXPECT_EQ(RowsWnd::s_childrenAtEnd, 7);

  EXPECT_EQ(GetPlace(OpenRows()), (std::vector{50, 150, 312, 17}));
  Push(kWndItem, kBtnMini);
  EXPECT_EQ(GetPlace(OpenRows()), (std::vector{50, 150, 312, 216}));
  EXPECT_EQ(GetPlace(Find<UIScrollBar>(kWndItem)), (std::vector{297, 17, 13, 178}));
  Click(Find<UIEditCtrl>(kWndItem));
  Type("ab 12");
  EXPECT_EQ(Find<UIEditCtrl>(kWndItem).GetText(), "ab 1");
  Look("frame_window");
}

TEST_F(FrameWindow, MendsRecordsThatDontFit) {
  WndInfo& record = windows.GetWndInfo(kItemInfo);
  record.x = 600;
  EXPECT_EQ(GetPlace(OpenRows()), (std::vector{0, 120, 280, 120}));
  windows.RemoveAllWindows();
  record = {.id = kItemInfo};
  EXPECT_EQ(GetPlace(OpenRows()), (std::vector{0, 0, 280, 120}));
  windows.Tell(kWndItem, UM_SETINFO, 5);  // no record at all
}

TEST_F(FrameWindow, ScrollsItsRows) {
  UIFrameWnd& window = OpenRows();
  Wheel(window, -1);
  EXPECT_EQ(window.m_scrollBar->GetPos(), 3);
  EXPECT_EQ(window.SendMsg(nullptr, UM_PAGEDOWN), 2);
  Click(*window.m_scrollBar, 5, 5);
  EXPECT_EQ(window.m_scrollBar->GetPos(), 4);
}

}  // namespace
