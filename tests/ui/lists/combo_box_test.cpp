#include "ui/lists/combo_box.h"

#include <gtest/gtest.h>

#include "res/register_types.h"
#include "ui/listener.h"
#include "ui/lists/combo_box_wnd.h"
#include "ui/lists/drop_down.h"
#include "ui/lists/new_combo_box_ctrl.h"
#include "ui/window_mgr.h"

namespace {

using Heard = std::vector<Listener::Heard>;

constexpr int kOwner = 77;

class ComboBox : public testing::Test {
 protected:
  ComboBox() {
    RegisterResourceTypes();
    windows_.AddWindowSpecs({UIComboBoxWnd::GetSpec(), {.id = WindowId(kOwner), .make = New<Listener>}});
    owner_ = dynamic_cast<Listener*>(windows_.MakeWindow(kOwner));
    owner_->Take();
  }

  UIComboBoxWnd* OpenPopUp(int lines, int height) {
    auto* popUp = dynamic_cast<UIComboBoxWnd*>(windows_.MakeWindow(kWndComboBox));
    for (int i = 0; i < lines; ++i) popUp->SendMsg(nullptr, UM_ADDITEM, ToMsgArg("line"));
    popUp->SendMsg(nullptr, UM_SETCURSEL, 0);
    popUp->Resize(100, height);
    popUp->SendMsg(nullptr, UM_SETOWNERID, kOwner);
    return popUp;
  }

  UIWindowMgr& windows_ = UIWindowMgr::GetInstance();
  Listener* owner_;
};

}  // namespace

TEST_F(ComboBox, PopUpKeepsTheSelectionInView) {
  UIComboBoxWnd* popUp = OpenPopUp(10, 80);
  const struct {
    int message, value, curSel, topLine;
  } kSteps[] = {{UM_SETCURSEL, 4, 4, 0}, {UM_ARROWDOWN, 0, 5, 1}, {UM_SETCURSEL, 9, 9, 5}, {UM_ARROWDOWN, 0, 9, 5},
                {UM_SETCURSEL, 2, 2, 2}, {UM_ARROWUP, 0, 1, 1},   {UM_SETCURSEL, -3, 0, 0}};
  for (const auto& step : kSteps) {
    popUp->SendMsg(nullptr, step.message, step.value);
    EXPECT_EQ(popUp->m_list->m_curSel, step.curSel) << &step - kSteps;
    EXPECT_EQ(popUp->m_list->m_topLine, step.topLine) << &step - kSteps;
  }
}

// Never over what has opened it, which is 20 pixels high.
TEST_F(ComboBox, PopUpOpensWhereItHasRoom) {
  windows_.SetScreenSize(640, 480);
  const struct {
    Point under;
    int lines;
    Rect place;  // left, top, right, bottom
  } kCases[] = {{{10, 400}, 5, {10, 400, 110, 480}},
                {{10, 401}, 5, {10, 301, 110, 381}},
                {{600, 100}, 5, {540, 100, 640, 180}},
                {{10, 200}, 40, {10, 200, 110, 472}},
                {{10, 300}, 40, {10, 8, 110, 280}}};
  for (const auto& [under, lines, place] : kCases) {
    UIComboBoxWnd* popUp = OpenPopUp(lines, 16 * lines);
    popUp->Move(under.x, under.y);
    EXPECT_EQ((Rect{popUp->m_x, popUp->m_y, popUp->m_x + popUp->m_w, popUp->m_y + popUp->m_h}), place) << under.y;
    EXPECT_EQ(popUp->m_list->m_h, popUp->m_h);
    windows_.DeleteWindow(kWndComboBox);
  }
}

TEST_F(ComboBox, PopUpTellsTheChoiceAndCloses) {
  const struct {
    Point release;
    int choice;
  } kCases[] = {{{5, 20}, 1}, {{5, 60}, -1}};
  for (const auto& test : kCases) {
    OpenPopUp(3, 70)->m_list->OnLBtnUp(test.release.x, test.release.y);
    EXPECT_EQ(owner_->Take(), Heard({{UM_COMBOBOX_SELECTED, test.choice}}));
    EXPECT_EQ(windows_.GetWindow(kWndComboBox), nullptr);
  }
  UIComboBoxWnd* popUp = OpenPopUp(3, 48);
  popUp->m_list->OnMouseMove(5, 40);
  popUp->SendMsg(nullptr, UM_ENTER);
  EXPECT_EQ(owner_->Take(), Heard({{UM_COMBOBOX_SELECTED, 2}}));
  OpenPopUp(3, 48)->m_list->SendMsg(nullptr, UM_ESCAPE);
  EXPECT_TRUE(owner_->Take().empty());
  EXPECT_EQ(windows_.GetWindow(kWndComboBox), nullptr);
}

TEST_F(ComboBox, ControlsOwnTheirPopUp) {
  auto* control = owner_->MakeChild<UINewComboBoxCtrl>(10, 10, 120, 20);
  for (const char* item : {"one", "two"}) control->AddItem(item);
  control->SendMsg(nullptr, UM_COMMAND, kDropButton);
  auto* popUp = windows_.Get<UIComboBoxWnd>(kWndComboBox);
  ASSERT_NE(popUp, nullptr);
  EXPECT_EQ(popUp->m_h, 32);
  popUp->m_list->OnLBtnUp(5, 20);
  EXPECT_EQ(owner_->Take(), Heard({{UM_COMBOBOX_SELECTED, 1}}));
  EXPECT_EQ(control->m_curSel, 1);

  control->SendMsg(nullptr, UM_COMMAND, kDropButton);
  windows_.DeleteWindow(kWndComboBox);  // by a press elsewhere
  control->SendMsg(nullptr, UM_COMMAND, kDropButton);
  popUp = windows_.Get<UIComboBoxWnd>(kWndComboBox);
  ASSERT_NE(popUp, nullptr);
  popUp->SendMsg(nullptr, UM_ARROWUP);
  popUp->SendMsg(nullptr, UM_ENTER);
  EXPECT_EQ(owner_->Take(), Heard({{UM_COMBOBOX_SELECTED, 0}}));

  control->SendMsg(nullptr, UM_COMMAND, kDropButton);
  popUp = windows_.Get<UIComboBoxWnd>(kWndComboBox);
  owner_->RemoveAllChildren();
  windows_.ProcessWindows();
  EXPECT_EQ(popUp->m_owner, nullptr) << "the control has gone";
  EXPECT_EQ(windows_.GetWindow(kWndComboBox), nullptr);
}
