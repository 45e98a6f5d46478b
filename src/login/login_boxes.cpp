#include "login/login_boxes.h"

#include "app/home_text.h"
#include "ui/dialogs/message_box.h"
#include "ui/window_mgr.h"

namespace {

int Show(std::string_view text, int kind, bool isRefreshed) {
  return UIWindowMgr::GetInstance().ErrorMsg(text, kind, true, isRefreshed, 0, HomeText("메시지", "Message"));
}

}  // namespace

void ShowNotice(std::string_view text) { Show(text, UIMessageBox::kOk, false); }
bool Confirm(std::string_view text) { return Show(text, UIMessageBox::kOk, true) == kBtnOk; }
bool AskYesNo(std::string_view text) { return Show(text, UIMessageBox::kOkCancel, true) == kBtnYes; }
