#include "spare/controls/show_and_edit_time_ctrl.h"

#include <algorithm>
#include <string>

#include "ui/edits/edit_ctrl_var_id.h"
#include "ui/text/tag_text.h"

void UIShowAndEditTimeCtrl::OnCreate(int /*cx*/, int /*cy*/) {
  const auto addEdit = [this](int x) {
    auto* edit = MakeChild<UIEditCtrlVarId>(x, 0, 20, 18);
    edit->SetBackColor(232, 232, 232);
    edit->SetFrameColor(192, 192, 192);
    edit->SetLimit(2);
    edit->SetText("0");
    edit->m_id = kBtnOk;
    return edit;
  };
  m_minEdit = addEdit(0);
  m_secEdit = addEdit(38);
}

void UIShowAndEditTimeCtrl::OnDraw() {
  ClearDC(ToColorRef(kColorKey));
  TextOut(22, 3, "m");
  TextOut(60, 3, "s");
}

MsgArg UIShowAndEditTimeCtrl::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg /*val2*/, MsgArg /*val3*/,
                                      MsgArg /*val4*/) {
  constexpr int kMost = 60;
  if (message != UM_COMMAND || val1 != kBtnOk) return 0;
  for (UIEditCtrlVarId* edit : {m_minEdit, m_secEdit}) {
    if (edit == sender) edit->SetText(std::to_string(std::clamp(ParseNumber(edit->GetText()), 0, kMost)));
  }
  return 0;
}

void UIShowAndEditTimeCtrl::SetMinutes(int minutes) {
  m_minutes = minutes;
  m_minEdit->SetText(std::to_string(minutes));
}

void UIShowAndEditTimeCtrl::SetSeconds(int seconds) {
  m_seconds = seconds;
  m_secEdit->SetText(std::to_string(seconds));
}
