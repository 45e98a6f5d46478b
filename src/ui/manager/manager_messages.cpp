#include <string>
#include <utility>
#include <vector>

#include "app/playback.h"
#include "replay/replay_mgr.h"
#include "ui/chat_wnd.h"
#include "ui/text/text_markup.h"
#include "ui/window_mgr.h"

namespace {

constexpr int kPendingLineLength = 94;
constexpr ColorRef kWhite = Rgb(255, 255, 255);

}  // namespace

MsgArg UIWindowMgr::Tell(int id, int message, MsgArg a, MsgArg b, MsgArg c, MsgArg d) {
  UIWindow* window = GetWindow(id);
  return window ? window->SendMsg(nullptr, message, a, b, c, d) : 0;
}

MsgArg UIWindowMgr::SendMsg(int kind, MsgArg a, MsgArg b, MsgArg c, MsgArg d) {
  switch (kind) {
    case kChatLine:
    case kChatLine2:
      AddChatLine(kind, FromMsgArg<const char>(a), ColorRef(static_cast<std::uint32_t>(b)), c, d);
      break;
    case kChatPush:
      Tell(kWndNewChat, UM_CHATTEXT, a);
      break;
    case kShowChat:
      // One that is seen stays below the dialogs, whose buttons it would cover.
      if (const UIWindow* chat = GetWindow(kWndNewChat); !chat || !chat->m_show) ShowWindow(kWndNewChat, 1);
      Tell(kWndNewChat, UM_CHATRAISE);
      break;
    case kLoadingProgress:
      Tell(kWndLoading, UM_SETPROGRESS, a);
      break;
    case kChatRoomLine:
      Tell(kWndChatRoom, UM_ADDCHATLINE, a, b);
      break;
    case kSaveChatLog:
      if (auto* log = Get<ChatLogKeeper>(kWndNewChat)) log->SaveChatLog();
      break;
    case kSaveChatRoomLog:
      if (auto* log = Get<ChatLogKeeper>(kWndChatRoom)) log->SaveChatLog();
      break;
    case kReportChatRoom:
      if (auto* log = Get<ChatLogKeeper>(kWndChatRoom)) log->SaveReportLog();
      break;
    case kOpenCandidates:
    case kChangeCandidates:
      MakeWindow(kWndCandidate);
      Tell(kWndCandidate, UM_IME_CANDIDATES, a, b);
      break;
    case kCloseCandidates:
      DeleteWindow(kWndCandidate);
      break;
    case kOpenWhisper:
      // The player asks for it, and writes there next.
      if (const auto open = m_whisperWnds.find(FromMsgArg<const char>(a)); open != m_whisperWnds.end()) {
        BringToFront(open->second);
        GoOnIn(FindTalkLine(*open->second));
        return 0;
      }
      return OpenWhisperWnd(FromMsgArg<const char>(a), b ? FromMsgArg<const char>(b) : "");
    default:
      break;
  }
  return 0;
}

void UIWindowMgr::AddChatLine(std::string_view text, ColorRef color) {
  AddChatLine(kChatLine, std::string(text).c_str(), color, 0, 0);
}

// Lines that come before there is a chat window wait for it.
void UIWindowMgr::AddChatLine(int kind, const char* text, ColorRef color, MsgArg category, MsgArg sender) {
  const std::uint8_t isChatReplayed = CReplayMgr::GetInstance().m_options[CReplayMgr::kChattingOption];
  if (!text || (g_isReplayPlayback && !isChatReplayed)) return;
  if (color == ColorRef()) color = kWhite;
  if (g_chatLineHook) g_chatLineHook(kind, text, color, static_cast<int>(category));
  if (const std::string_view line = text; line == "No Msg" || line == "NO MSG") return;
  if (UIWindow* chat = GetWindow(kWndNewChat)) {
    chat->SendMsg(nullptr, kind == kChatLine ? UM_ADDCHATLINE : UM_ADDCHATLINE2, ToMsgArg(text),
                  static_cast<MsgArg>(color.value), category, sender);
    return;
  }
  std::vector<std::string> lines;
  WrapText(text, lines, kPendingLineLength);
  for (std::string& line : lines) m_pendingChatLines.push_back({std::move(line), color});
}

void UIWindowMgr::SayPendingChatLines() {
  for (const ChatLine& line : std::exchange(m_pendingChatLines, {})) {
    Tell(kWndNewChat, UM_ADDCHATLINE, ToMsgArg(line.text.c_str()), line.color.value);
  }
}
