#include "login/windows/name_edit.h"

#include "login/name_rules.h"
#include "ui/window_mgr.h"

NameEdit* NameEdit::Make(UIWindow& window, int x, int y) {
  auto* edit = new NameEdit;
  edit->SetBitmap("유저인터페이스\\login_interface\\name-edit.bmp");
  edit->Create(edit->m_w, edit->m_h);
  edit->Move(x, y);
  edit->SetLimit(kCharNameSize);
  edit->m_id = kBtnOk;
  window.AddChild(edit);
  UIWindowMgr::GetInstance().SetFocusEdit(edit);
  return edit;
}

// Other edits are empty after Enter.
MsgArg NameEdit::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  return UIWindow::SendMsg(sender, message, val1, val2, val3, val4);
}
