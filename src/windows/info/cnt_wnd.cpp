#include "windows/info/cnt_wnd.h"

#include <cstdlib>

#include "ui/ask_mode.h"
#include "ui/control_id.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"

UICntWnd* UICntWnd::Open(int modeMessage, const std::string& prompt, std::uint32_t targetId) {
  auto* window = new UICntWnd;
  window->m_targetId = targetId;
  window->Create(182, 46);
  window->Move(CenterOnScreenX(200), ScaleToScreenHeight(200));
  UIWindowMgr::GetInstance().AddWindow(window);
  window->SendMsg(nullptr, UM_SETOKMSG, modeMessage);
  window->SendMsg(nullptr, UM_ADDTEXT, ToMsgArg(prompt.c_str()));
  window->SendMsg(nullptr, UM_SETNUMBER, 1);
  return window;
}

void UICntWnd::OnCreate(int cx, int cy) {
  m_edit = MakeEdit(*this, 15, 22, 80, 16, 6, 232);
  m_prompt = MakeLabel(*this, "", 15, 6, cx - 30);
  MakeButton(*this, "btn_ok", kBtnOk, cx - 55, cy - 32);
  m_enterId = kBtnOk;
  m_escId = kBtnCancel;
  UIWindowMgr::GetInstance().SetFocusEdit(m_edit);
}

MsgArg UICntWnd::OnMessage(const Message& message) {
  switch (message.id) {
    case UM_ADDTEXT:
      m_prompt->SetText(TextFromMsgArg(message.a));
      return 0;
    case UM_SETOKMSG:
      m_modeMsg = static_cast<int>(message.a);
      return 0;
    case UM_SETNUMBER:
      m_edit->SetText(std::to_string(message.a));
      m_edit->SelectAll();
      return 0;
    default:
      return UIFrameWnd::OnMessage(message);
  }
}

// It goes first: the mode may answer with a box.
void UICntWnd::OnCommand(const Command& command) {
  const int modeMessage = m_modeMsg, number = std::atoi(m_edit->GetText().c_str());
  const std::uint32_t targetId = m_targetId;
  UIWindowMgr::GetInstance().DeferDelete(this);
  if (command.id == kBtnOk) AskMode(modeMessage, number, targetId);
}
