// What the mode's life means for a replay, and what the replay's windows ask of it.
#include <utility>

#include "actors/pc/player.h"
#include "app/client_info.h"
#include "app/home_text.h"
#include "app/messages.h"
#include "app/playback.h"
#include "base/clock.h"
#include "base/errors.h"
#include "base/time_value.h"
#include "data/client_context.h"
#include "data/guild_info.h"
#include "game/game_mode.h"
#include "game/notices.h"
#include "login/login_messages.h"
#include "login/replay_viewer.h"
#include "platform/files.h"
#include "quest/navi_mgr.h"
#include "replay/replay_file_list.h"
#include "replay/replay_mgr.h"
#include "ui/window.h"
#include "ui/window_mgr.h"
#include "world/world.h"

namespace {

constexpr std::uint32_t kRecorderColor = kChatAmber;

std::string_view GetWriteFailureText() {
  return HomeText("리플레이 파일을 쓸 수 없습니다.", "The replay's file could not be written.");
}

ReplayHeader GatherReplayFacts(Point cell) {
  CClientContext& context = CClientContext::GetInstance();
  CTimeValue now;
  now.SetNow();
  return {.m_dateWord = static_cast<std::uint32_t>(now.GetYear() | now.GetMonth() << 16 | now.GetDay() << 24),
          .m_timeWord = static_cast<std::uint32_t>(now.GetHour() << 8 | now.GetMinute() << 16 | now.GetSecond() << 24),
          .m_serviceType = g_serviceType,
          .m_serverType = g_serverType,
          .m_sex = context.GetSex(),
          .m_charName = context.GetCharName(),
          .m_mapName = context.m_mapName,
          .m_mapType = context.m_mapPropertyIndex,
          .m_cellX = cell.x,
          .m_cellY = cell.y,
          .m_startDir = context.m_dir};
}

// The snapshot has only the others sit, lie and wear their guild's emblem.
void AppendOwnState(CReplayMgr& replay, const CGameActor& player) {
  const CGuildInfo& guild = CGuildInfo::GetInstance();
  const auto append = [&](const ByteWriter& packet) {
    replay.AppendReplayRecord(packet.Data(), CReplayMgr::kUnstamped);
  };
  if (guild.m_guildId != 0) {
    append(
        ByteWriter().U16(0x016C).I32(guild.m_guildId).I32(guild.m_emblemId).U32(0).U8(guild.m_isMaster).Text("", 28));
  }
  if (player.m_stateId == kStateSit) {
    append(ByteWriter().U16(0x008A).U32(player.m_gid).Text("", 20).U8(kActSit).U16(0));
  } else if (player.m_stateId == kStateDead) {
    append(ByteWriter().U16(0x0080).U32(player.m_gid).U8(1));
  }
}

}  // namespace

void CGameMode::OnReplayMessage(int message) {
  CReplayMgr& replay = CReplayMgr::GetInstance();
  if (message == MM_REPLAY_REC_START) return StartReplayRecording();
  if (message == MM_REPLAY_REC_STOP) return StopReplayRecording();
  if (!g_isReplayPlayback || replay.GetState() == CReplayMgr::kPlayingMapChange) return;
  switch (message) {
    case MM_REPLAY_PLAY:
    case MM_REPLAY_PAUSE:
      replay.SetState(UpdateReplayPauseTime(message == MM_REPLAY_PLAY) ? CReplayMgr::kPlaying : CReplayMgr::kPaused);
      break;
    case MM_REPLAY_STOP:
    case MM_REPLAY_END:
      replay.SetState(message == MM_REPLAY_STOP ? CReplayMgr::kPaused : CReplayMgr::kIdle);
      replay.m_speed = 1;
      CNaviMgr::GetInstance().ClearRoute();  // else the next map would go on with this guide
      ReturnToLogin(message == MM_REPLAY_STOP ? kStateReplayOpen : kStateReplayReturn);
      break;
    case MM_REPLAY_FASTER:
    case MM_REPLAY_SLOWER:
      if (message == MM_REPLAY_FASTER) {
        replay.SpeedUp();
      } else {
        replay.SpeedDown();
      }
      ApplyReplaySpeed();
      break;
  }
}

void CGameMode::StepReplay() {
  CReplayMgr& replay = CReplayMgr::GetInstance();
  if (replay.m_hasWriteFailed) StopReplayRecording();
  if (replay.AdvanceClock()) return;
  UIWindowMgr::GetInstance().Tell(kWndReplayControl, UM_REPLAYREFRESH);
  if (std::exchange(replay.m_isCutShort, false)) NoticeBox(GetDamagedReplayText());
}

// Recording and playback go on after a change of map.
void CGameMode::OpenReplayWindows() {
  CReplayMgr& replay = CReplayMgr::GetInstance();
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (g_isReplayPlayback) windows.MakeWindow(kWndReplayControl);
  if (replay.GetState() == CReplayMgr::kPlayingMapChange) {
    windows.Tell(kWndReplayControl, UM_REPLAYREFRESH);
    replay.SetState(CReplayMgr::kPlaying);
  } else if (replay.GetState() == CReplayMgr::kRecordingMapChange) {
    replay.SetState(CReplayMgr::kRecording);
    if (UIWindow* control = windows.MakeWindow(kWndReplayRECControl)) control->Move(replay.m_recWndX, replay.m_recWndY);
    windows.Tell(kWndReplayRECControl, UM_SETWNDSTATE);
  }
}

// ---- Recording ----

void CGameMode::StartReplayRecording() {
  constexpr int kFileExists = 1989, kRecordStart = 1990;
  CReplayMgr& replay = CReplayMgr::GetInstance();
  CReplayFileList& files = CReplayFileList::GetInstance();
  if (replay.GetState() != CReplayMgr::kIdle || !m_loopCond) return;
  replay.ResetHeader();
  UIWindowMgr::GetInstance().ResetReplayPolicy();
  replay.SetHeaderInfo(GatherReplayFacts(GetPlayerCellPos()));
  files.SetReplayMgr(&replay);
  if (const int result = files.OpenFile(CReplayFileList::kOpenNew); result != CReplayFileList::kDone) {
    NoticeBox(result == CReplayFileList::kNameExists ? GetMsgString(kFileExists) : GetWriteFailureText());
    return;
  }
  Chat(GetMsgString(kRecordStart), kRecorderColor);
  replay.SetState(CReplayMgr::kRecording);
  WriteSnapshot();
  replay.WriteFileHeader(CReplayMgr::kFirstHeader);
  replay.MarkRecordStart();
  replay.AppendRecordVector(MakeMapPropertyRecord(), CReplayMgr::kUnstamped);
  for (const int packetId : {0x010F, 0x0235, 0x029D}) {
    replay.AppendRecordVector(CClientContext::GetInstance().MakeSkillListPacket(packetId), CReplayMgr::kUnstamped);
  }
  AppendOwnState(replay, GetPlayer());
  replay.RestartClock();
}

void CGameMode::WriteSnapshot() {
  CReplayMgr& replay = CReplayMgr::GetInstance();
  CClientContext& context = CClientContext::GetInstance();
  const UIWindowMgr& windows = UIWindowMgr::GetInstance();
  replay.WriteChunkVector(CReplayMgr::kNavigation, CNaviMgr::GetInstance().SaveState());
  replay.WriteChunkVector(CReplayMgr::kStatus, context.WriteReplayStatus());
  replay.WriteChunkVector(CReplayMgr::kStatusExtra, context.WriteReplayStatusExtra());
  replay.WriteChunkVector(CReplayMgr::kQuests, context.WriteReplayQuests());
  replay.WriteChunkVector(CReplayMgr::kParty, context.WriteReplayParty());
  replay.WriteChunkVector(CReplayMgr::kItems, context.WriteReplayItems());
  replay.WriteChunkVector(CReplayMgr::kCompanions, context.WriteReplayCompanions());
  replay.WriteChunkVector(CReplayMgr::kMemorialDungeon, context.WriteReplayMemorialDungeon());
  replay.WriteChunkVector(CReplayMgr::kEmpty, WriteReplayEmpty());
  replay.WriteChunkVector(CReplayMgr::kEntryQueue, WriteReplayEntryQueue());
  replay.WriteChunkVector(CReplayMgr::kShortcuts, context.WriteReplayShortcuts());
  replay.WriteChunkVector(CReplayMgr::kSection13000, WriteSection13000());
  replay.WriteChunkVector(CReplayMgr::kActiveStatuses, WriteStatusSnapshot());
  replay.WriteChunkVector(CReplayMgr::kActors, WriteActorSnapshot());
  replay.WriteChunkVector(CReplayMgr::kGroundItems, WriteItemSnapshot());
  replay.WriteChunkVector(CReplayMgr::kSkillUnits, WriteSkillUnitSnapshot());
  replay.WriteChunkVector(CReplayMgr::kNpcState, WriteNpcStateSnapshot());
  replay.WriteChunkVector(CReplayMgr::kDragAll, windows.MakeDragAllChunks());
  replay.WriteChunkVector(CReplayMgr::kWindowStates, windows.MakeWindowStateChunks());
  replay.WriteChunkVector(CReplayMgr::kSection26000, windows.MakeEmptyChunks26000());
}

void CGameMode::StopReplayRecording() {
  constexpr int kIsSaved = 1991;
  CReplayMgr& replay = CReplayMgr::GetInstance();
  if (replay.GetState() != CReplayMgr::kRecording) return;
  const bool isSaved = replay.FinishRecording();
  UIWindowMgr::GetInstance().Tell(kWndReplayRECControl, UM_REFRESH);
  if (!m_loopCond) {  // the chat goes with the mode
    if (!isSaved) ShowErrorMessage(GetWriteFailureText());
  } else if (isSaved) {
    Chat(platform::ShownPath(CReplayFileList::GetInstance().m_path) + GetMsgString(kIsSaved), kRecorderColor);
  } else {
    ChatRaised(GetWriteFailureText(), kChatRed);
  }
}

// ---- Playback ----

void CGameMode::RestoreSnapshot() {
  CReplayMgr& replay = CReplayMgr::GetInstance();
  CClientContext& context = CClientContext::GetInstance();
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  replay.m_speed = 1;
  context.ReadReplayQuests(replay.ReadChunk(CReplayMgr::kQuests));
  context.ReadReplayStatusExtra(replay.ReadChunk(CReplayMgr::kStatusExtra));
  context.ReadReplayItems(replay.ReadChunk(CReplayMgr::kItems));
  context.ReadReplayCompanions(replay.ReadChunk(CReplayMgr::kCompanions));
  context.ReadReplayParty(replay.ReadChunk(CReplayMgr::kParty));
  context.ReadReplayMemorialDungeon(replay.ReadChunk(CReplayMgr::kMemorialDungeon));
  ReadReplayEmpty(replay.ReadChunk(CReplayMgr::kEmpty));
  ReadReplayEntryQueue(replay.ReadChunk(CReplayMgr::kEntryQueue));
  context.ReadReplayShortcuts(replay.ReadChunk(CReplayMgr::kShortcuts));
  ReadSection13000(replay.ReadChunk(CReplayMgr::kSection13000));
  ReadActorSnapshot(replay.ReadChunk(CReplayMgr::kActors));
  ReadItemSnapshot(replay.ReadChunk(CReplayMgr::kGroundItems));
  ReadSkillUnitSnapshot(replay.ReadChunk(CReplayMgr::kSkillUnits));
  ReadNpcStateSnapshot(replay.ReadChunk(CReplayMgr::kNpcState));
  CNaviMgr::GetInstance().RestoreState(replay.ReadChunk(CReplayMgr::kNavigation));
  windows.ReadDragAllChunks(replay.ReadChunk(CReplayMgr::kDragAll));
  windows.RestoreWindowStates(replay.ReadChunk(CReplayMgr::kWindowStates));
  windows.SkipChunks26000(replay.ReadChunk(CReplayMgr::kSection26000));
  replay.RewindRecords();
  m_replayPauseTime = 0;
  windows.ShowWindow(kWndNewChat, replay.m_options[CReplayMgr::kChattingOption]);
  // The standing windows were made before there was anything to show.
  if (context.m_memorialDungeon.isWndShown) windows.MakeWindow(kWndMemorialDun);
  context.RefreshBasicInfoWnd();
  context.RefreshQuestWnds();
  windows.RefreshItemWindows();
  windows.InvalidateAllWindows();
  RefreshPlayerGauge();
  // On a small screen the chat reaches as far.
  if (UIWindow* panel = windows.GetWindow(kWndReplayControl)) windows.BringToFront(panel);
}

bool CGameMode::UpdateReplayPauseTime(bool isResumed) {
  CReplayMgr& replay = CReplayMgr::GetInstance();
  const bool isPlaying = replay.GetState() == CReplayMgr::kPlaying;
  if (isResumed && m_replayPauseTime != 0) {
    if (!isPlaying) replay.m_startTime += ElapsedMs(m_replayPauseTime);
  } else if (isPlaying) {
    m_replayPauseTime = NowMs();
  }
  if (m_replayPauseTime == 0) replay.RestartClock();
  return isResumed;
}

// In playback each actor multiplies his factor by the replay's.
void CGameMode::ApplyReplaySpeed() {
  GetPlayer().ScaleMotionSpeed(1);
  for (CGameActor* actor : m_world->m_actors) actor->ScaleMotionSpeed(1);
}
