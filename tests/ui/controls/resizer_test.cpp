#include "ui/controls/resizer.h"

#include <gtest/gtest.h>

#include "ui/controls/tab.h"
#include "ui/listener.h"

namespace {

class SizeListener : public UIWindow {
 public:
  MsgArg SendMsg(UIWindow*, int message, MsgArg type, MsgArg width, MsgArg height, MsgArg) override {
    heard = {message, static_cast<int>(type), static_cast<int>(width), static_cast<int>(height)};
    return 0;
  }
  void OnMove() override { heard = {-1}; }
  std::vector<int> heard;
};

}  // namespace

TEST(Resizer, AsksForSizesFromWhereItWasGrabbed) {
  const Size kSizes[] = {{190, 100}, {210, 100}, {200, 95}, {200, 105}, {190, 95}, {210, 95}, {190, 105}, {210, 105}};
  for (int type = 0; type < 8; ++type) {
    SizeListener window;
    window.Create(200, 100);
    auto* handle = window.MakeChild<UIResizer>(190, 90, 10, 10);
    handle->SetType(type);
    handle->OnMouseMove(50, 50);
    EXPECT_TRUE(window.heard.empty());
    handle->OnLBtnDown(5, 5);
    window.Resize(300, 300);  // as the parent may do at each step
    handle->OnMouseMove(15, 10);
    EXPECT_EQ(window.heard, std::vector<int>({UM_RESIZE, type, kSizes[type].width, kSizes[type].height}));
    handle->OnLBtnUp(0, 0);
    EXPECT_EQ(window.heard, std::vector<int>{-1}) << "the window may snap now";
    handle->OnMouseMove(50, 50);
    EXPECT_EQ(window.heard.size(), 1u);
  }
}

TEST(Tab, TellsWhichIsChosen) {
  using Heard = std::vector<Listener::Heard>;
  Listener window;
  auto* tabs = window.MakeChild<UITab>(0, 0, 20, 83);
  tabs->OnLBtnDown(5, 82);
  EXPECT_EQ(window.Take(), Heard({{UM_TABCHANGED, 2}})) << "the lowest row of pixels belongs to the last one";
  tabs->OnLBtnDown(5, 60);
  EXPECT_EQ(window.Take(), Heard());
  tabs->SendMsg(nullptr, UM_SETSTATE, 0);
  tabs->OnLBtnDown(5, 30);
  EXPECT_EQ(window.Take(), Heard({{UM_TABCHANGED, 1}}));
  tabs->m_tabCount = 0;
  tabs->OnLBtnDown(5, 5);
  EXPECT_EQ(window.Take(), Heard());
}
