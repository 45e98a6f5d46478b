#include "game/chat/chat_line.h"

#include "app/modes/mode_messages.h"
#include "app/playback.h"
#include "data/client_context.h"
#include "game/chat/chat_command.h"
#include "ui/ask_mode.h"
#include "ui/window_mgr.h"

TypedCommand ReadChatLine(std::string_view line) {
  // A replay types too, and its file may come from anybody: a command would act on the viewer's machine.
  if (g_isReplayViewer) return {kCommandNothing, {}};
  TypedCommand command;
  const int offset = CClientContext::GetInstance().ParseChatCommand(line, command.id, command.args);
  if (offset >= 0) UIWindowMgr::GetInstance().m_chatText = line.substr(offset);
  return command;
}

void RunChatCommand(const TypedCommand& command) { AskMode(MM_CHAT_COMMAND, command.id, ToMsgArg(&command.args)); }

void SubmitChatLine(std::string_view line) {
  if (!line.empty() && !CClientContext::GetInstance().TryChatEmotion(line)) RunChatCommand(ReadChatLine(line));
}
