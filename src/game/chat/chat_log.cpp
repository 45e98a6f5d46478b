// An administrator's record of all that is said. It runs on from map to map.
#include <string>

#include "app/playback.h"
#include "base/text.h"
#include "data/client_context.h"
#include "game/game_mode.h"
#include "platform/files.h"

namespace {

std::string g_chatLogPath;  // empty: none could be chosen

bool MayLogChat() {
  return !g_isReplayViewer && CClientContext::GetInstance().IsSpecialAccount(CClientContext::kAdministrator);
}

}  // namespace

void CGameMode::OpenChatLog() {
  if (!MayLogChat()) return;
  m_chatLogLines = 0;
  g_chatLogPath.clear();
  if (!platform::MakeFolder("Chat")) return;
  g_chatLogPath = "Chat\\Chat.txt";
  for (int number = 1; platform::FileExists(g_chatLogPath); ++number) {
    g_chatLogPath = FormatToString("Chat\\Chat%03d.txt", number);
  }
}

void CGameMode::AppendChatLog(std::string_view text) {
  if (!MayLogChat() || g_chatLogPath.empty()) return;
  ++m_chatLogLines;
  platform::AppendFile(g_chatLogPath, BlankControlBytes(text) + "\r\n");
}
