#include "ui/dialogs/tool_tip_wnd.h"

#include <algorithm>

#include "ui/lists/list_box.h"
#include "ui/make_controls.h"

WindowSpec UIToolTipWnd::GetSpec() {
  return {.id = kWndToolTip,
          .make = New<UIToolTipWnd>,
          .size = {200, 120},
          .place = PlaceDialog,
          .flags = WindowSpec::kAlwaysNew | WindowSpec::kClosesItself};
}

void UIToolTipWnd::OnCreate(int cx, int cy) {
  m_list = new UIListBox;
  m_list->Create(12, 22, std::max(cx - 24, 20), std::max(cy - 60, 30), true);
  m_list->m_id = kBtnOk;  // a double click on a line is an OK
  for (const char* line : {"__________", "**********"}) m_list->AddItem(line);
  AddChild(m_list);
  MakeButton(*this, "btn_ok", kBtnOk, cx - 91, cy - 24);
  MakeButton(*this, "btn_cancel", kBtnCancel, cx - 46, cy - 24);
}

MsgArg UIToolTipWnd::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  if (message != UM_COMMAND) return UIFrameWnd::SendMsg(sender, message, val1, val2, val3, val4);
  if (val1 == kBtnOk || val1 == kBtnCancel) UIWindowMgr::GetInstance().DeferDelete(this);
  return 0;
}
