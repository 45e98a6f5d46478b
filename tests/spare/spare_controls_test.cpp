#include <gtest/gtest.h>

#include "spare/controls/combo_box_def_wnd.h"
#include "spare/controls/show_and_edit_time_ctrl.h"
#include "ui/edits/edit_ctrl_var_id.h"
#include "ui/listener.h"
#include "ui/lists/combo_box_ex.h"

TEST(UIComboBoxDefWnd, DropsDownInItsPlace) {
  Listener owner;
  auto* control = owner.MakeChild<UIComboBoxDefWnd>(10, 10, 120, 20);
  for (const char* item : {"one", "two", "three"}) control->AddItem(item);
  control->SelectItem(7);
  EXPECT_EQ(control->GetText(), "");
  EXPECT_EQ(control->m_list->m_curSel, 2);
  EXPECT_TRUE(owner.Take().empty());

  control->OnLBtnUp(5, 5);
  EXPECT_EQ(control->m_h, 60);
  EXPECT_EQ(owner.Take(), std::vector<Listener::Heard>({{UM_REFRESHITEM}}));
  control->m_list->OnLBtnUp(5, 5);  // the second line: the list has scrolled
  EXPECT_EQ(control->m_h, 20);
  EXPECT_EQ(control->GetText(), "two");
  EXPECT_EQ(owner.Take(), std::vector<Listener::Heard>({{UM_REFRESHITEM}, {UM_COMBOBOX_SELECTED, 1}}));
}

TEST(UIShowAndEditTimeCtrl, KeepsWithinAnHour) {
  UIShowAndEditTimeCtrl time;
  time.Create();
  time.m_secEdit->SetText("75");
  time.SendMsg(time.m_secEdit, UM_COMMAND, kBtnOk);
  EXPECT_EQ(time.m_secEdit->GetText(), "60");
  EXPECT_EQ(time.m_minEdit->GetText(), "0");
}
