#include "app/client_info.h"
#include "app/messages.h"
#include "login/ask_login.h"
#include "login/windows/windows.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"

namespace {

// Asks for the text that confirms a deletion; see UIWindowMgr::EmailAddressBox.
class UIEmailAddressWnd : public UIFrameWnd {
  static constexpr int kHomePrompt = 1815, kPrompt = 299;  // texts

  void OnCreate(int cx, int cy) override {
    m_edit = MakeEdit(*this, 15, 22, cx - 77, 16, 49, 232);
    m_edit->m_maskChar = '*';
    UIWindowMgr::GetInstance().SetFocusEdit(m_edit);
    MakeButton(*this, "btn_ok", kBtnOk, cx - 55, cy - 28);
    m_enterId = kBtnOk;
  }

  void OnDraw() override {
    DrawSysBox();
    TextOut(15, 6, GetMsgString(g_serviceType == kServiceKorea ? kHomePrompt : kPrompt));
  }

  void OnCommand(const Command& command) override {
    if (command.id == kBtnOk) AskLogin(LM_SET_EMAIL, ToMsgArg(m_edit->GetText().c_str()));
    UIWindowMgr::GetInstance().m_modalResult = command.id;
  }

  UIEditCtrl* m_edit = nullptr;
};

}  // namespace

void AddEmailAddressWnd() { UIWindowMgr::GetInstance().m_makeEmailAddressWnd = New<UIEmailAddressWnd>; }
