#include "windows/social/conversation_wnd.h"

#include "app/client_info.h"
#include "app/messages.h"
#include "app/modes/mode_messages.h"
#include "data/client_context.h"
#include "game/notices.h"
#include "ui/ask_mode.h"
#include "ui/edits/chat_edit_ctrl.h"
#include "ui/make_controls.h"
#include "ui/text/chat_his_box2.h"
#include "ui/text/save_log.h"
#include "ui/window_mgr.h"
#include "windows/social/placing.h"

namespace {

// A control without a ground of its own can't wipe out what it showed before: its window has to.
template <class Control>
class SeeThrough : public Control {
 public:
  void Invalidate() override {
    Control::Invalidate();
    if (this->m_parent) this->m_parent->Invalidate();
  }
};

}  // namespace

void ConversationWnd::MakeConversation(int historyWidth) {
  m_enterId = kBtnOk;
  MakeResizer({280, 120}, {512, 384}, {32, 32});
  m_inputEdit =
      Pinned(MakeEdit<SeeThrough<UIChatEditCtrl>>(*this, 3, m_h - 18, m_w - 30, 16, 70, 242), kWidens | kMovesDown);
  m_historyBox = MakeList<SeeThrough<UIChatHisBox2>>(*this, 1, kTitleBarHeight, historyWidth, m_h - 38, kBtnOk);
  MakeCloseButton("/q");
}

void ConversationWnd::OnTakeLayout(const WndInfo& /*info*/) { MoveOnScreen(*this, m_x, m_y); }

MsgArg ConversationWnd::OnMessage(const Message& message) {
  if (message.id != UM_KEYPAGEUP && message.id != UM_KEYPAGEDOWN) return UIFrameWnd::OnMessage(message);
  if (m_historyBox->m_isVScroll) m_historyBox->SendMsg(this, message.id == UM_KEYPAGEUP ? UM_PAGEUP : UM_PAGEDOWN);
  return 0;
}

void ConversationWnd::SaveReportLog() {
  SaveLog(*m_historyBox, "Report", CClientContext::GetInstance().GetCharName(), true);
}

bool ConversationWnd::RefuseForeignLetters(std::string_view line) {
  if (g_serviceType != kServiceAmerica || CClientContext::IsAsciiText(line)) return false;
  Chat(GetMsgString(kTextOnlyEnglish), kChatRed);
  return true;
}

void ConversationWnd::WhisperLine(const std::string& name, std::string_view line) {
  UIWindowMgr::GetInstance().m_chatText = line;
  AskMode(MM_WHISPER, ToMsgArg(name.c_str()));
}
