#include "login/replay_viewer.h"

#include <algorithm>
#include <optional>
#include <tuple>
#include <utility>

#include "app/client_info.h"
#include "app/home_text.h"
#include "app/playback.h"
#include "game/chat/command_switches.h"
#include "login/login_boxes.h"
#include "login/login_mode.h"
#include "login/shorthands.h"
#include "net/connection.h"
#include "platform/file_name.h"
#include "replay/replay_file_list.h"
#include "replay/replay_mgr.h"

namespace {

// A replay brings these settings of its recorder along. The viewer gets his own back when he leaves.
auto GetRecordedSettings() {
  CClientContext& context = Context();
  return std::tie(context.m_monsterSnapOn_NoSkill, context.m_chatMode, context.m_isBattleChatOn,
                  context.m_isShowNameOn);
}

std::optional<std::tuple<int, int, int, int>> g_viewersSettings;

void ApplyNameDisplay() { SetNameBalloonFlags(Context().m_isShowNameOn, Context().m_isShowNameOn); }

void RestoreViewersSettings() {
  if (!g_viewersSettings) return;
  GetRecordedSettings() = *std::exchange(g_viewersSettings, std::nullopt);
  ApplyNameDisplay();
}

void SetViewing(bool isOn) {
  g_isReplayViewer = isOn;
  CQrvConnection::GetInstance().SetDropPackets(isOn);
}

}  // namespace

std::string_view GetDamagedReplayText() {
  return HomeText("리플레이를 더 이상 재생할 수 없습니다. 파일이 손상되었거나 맵이 없습니다.",
                  "The replay ends here: its file is damaged, or its map is missing.");
}

bool GreetReplayViewer(CLoginMode& mode) {
  ResetNameDisplay();
  CReplayFileList::GetInstance().SetReplayMgr(&CReplayMgr::GetInstance());
  Windows().Tell(kWndNoticeConfirm, UM_SETOKMSG,
                 mode.m_state == kStateViewerFile ? LM_REPLAY_OPEN_FILE : LM_REPLAY_LIST);
  return true;
}

void EnterReplayViewer(CLoginMode& mode) {
  SetViewing(true);
  mode.GoTo(kStateReplayList);
}

void LeaveReplayViewer(CLoginMode& mode) {
  const CReplayFileList& files = CReplayFileList::GetInstance();
  Context().m_accountId = files.m_savedAccountId;
  mode.SetSex(files.m_savedSex);
  RestoreViewersSettings();
  SetViewing(false);
  Windows().LoadUIRectInfo();  // playback has shown and hidden windows in its own way
  mode.GoTo(kStateServerList);
}

void OpenGivenReplay(CLoginMode& mode) {
  CReplayFileList& files = CReplayFileList::GetInstance();
  SetViewing(true);
  if (files.OpenFile(CReplayFileList::kOpenPath) != CReplayFileList::kDone) {
    return mode.EndProgram(files.ExplainOpenFailure("No Replay File."));
  }
  if (files.IsOfOwnServer()) {
    mode.SendMsg(LM_REPLAY_START);
    return;
  }
  CReplayMgr::GetInstance().CloseFile();
  mode.EndProgram("Server No Matching");
}

bool ShowReplayList(CLoginMode& mode) {
  CReplayFileList& files = CReplayFileList::GetInstance();
  files.Refresh();
  for (const ReplayFileEntry& entry : files.m_entries) {
    Windows().Tell(kWndSelectReplayData, UM_ADDITEM, ToMsgArg(ShowFileName(entry.name).c_str()));
  }
  Windows().Tell(kWndSelectReplayData, UM_SETCURSEL);
  const auto& servers = mode.m_serverList;
  files.m_savedServers.assign(servers.begin(), servers.begin() + std::min(std::ssize(servers), ServerEntry::kMost));
  return true;
}

// The list itself comes with the next frame.
bool ReturnToReplayList(CLoginMode& mode) {
  CReplayMgr& replay = CReplayMgr::GetInstance();
  replay.SetState(CReplayMgr::kIdle);
  replay.CloseFile();
  mode.m_serverList = CReplayFileList::GetInstance().m_savedServers;
  mode.SendMsg(LM_REPLAY_LIST);
  if (std::exchange(replay.m_isCutShort, false)) ShowNotice(GetDamagedReplayText());
  return true;
}

// The file of the command line is in no list.
bool ReopenReplay(CLoginMode& mode) {
  CReplayFileList& files = CReplayFileList::GetInstance();
  const char command = files.m_selected < 0 ? CReplayFileList::kOpenPath : CReplayFileList::kOpenSelected;
  const bool isOpen = files.OpenFile(command) == CReplayFileList::kDone;
  mode.GoTo(isOpen ? kStateReplayStart : kStateReplayReturn);
  if (!isOpen) ShowNotice(HomeText("리플레이 파일을 찾지 못하였습니다.", "The replay's file was not found."));
  return isOpen;
}

bool StartPlayback(CLoginMode& /*mode*/) {
  CReplayMgr& replay = CReplayMgr::GetInstance();
  CClientContext& context = Context();
  replay.SetState(CReplayMgr::kPaused);
  context.SetCharName(replay.m_charName);
  context.m_mapName = platform::SafeFileName(replay.m_mapName);
  context.SetMapPropertyIndex(replay.m_mapType);
  context.SetPlayerPosition(static_cast<std::int16_t>(replay.m_cellX), static_cast<std::int16_t>(replay.m_cellY),
                            replay.m_startDir & 7);
  Windows().ResetShowFlags(replay.m_options[CReplayMgr::kChattingOption],
                           replay.m_options[CReplayMgr::kShortcutOption]);
  context.ResetForPlayback();
  if (!g_viewersSettings) g_viewersSettings = GetRecordedSettings();
  context.ReadReplayStatus(replay.ReadChunk(CReplayMgr::kStatus));
  ApplyNameDisplay();
  CModeController::GetInstance().ChangeMode(kGameMode, context.m_mapName + ".rsw");
  return true;
}
