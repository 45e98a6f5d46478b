#include "game/notices.h"

#include <string>

#include "app/home_text.h"
#include "ui/messages.h"
#include "ui/window.h"
#include "ui/window_mgr.h"

namespace {

void SendChatLine(int kind, std::string_view text, std::uint32_t color, int category, const char* sender) {
  UIWindowMgr::GetInstance().SendMsg(kind, ToMsgArg(std::string(text).c_str()), color, category, ToMsgArg(sender));
}

}  // namespace

void Chat(std::string_view text, std::uint32_t color, int category, const char* sender) {
  SendChatLine(kChatLine, text, color, category, sender);
}

void ChatSecond(std::string_view text, std::uint32_t color, int category, const char* sender) {
  SendChatLine(kChatLine2, text, color, category, sender);
}

void ChatBoth(std::string_view text, std::uint32_t color, int category) {
  Chat(text, color, category);
  ChatSecond(text, color, category);
}

void ChatRaised(std::string_view text, std::uint32_t color, int category) {
  UIWindowMgr::GetInstance().SendMsg(kShowChat);
  Chat(text, color, category);
}

int NoticeBox(std::string_view text, int kind) {
  return UIWindowMgr::GetInstance().ErrorMsg(text, kind, true, false, 0, HomeText("메시지", "Message"));
}

// What the player reads beside it shouldn't say that he has to wait.
int LastNoticeBox(std::string_view text) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (UIWindow* wait = windows.GetWindow(kWndWait)) wait->SetShow(0);
  return windows.ErrorMsg(text, 0, true, true, 0, HomeText("메시지", "Message"));
}
