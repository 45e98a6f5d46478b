// What the mode's life means for a replay.
#include "actors/pc/player.h"
#include "data/client_context.h"
#include "game/game_mode.h"
#include "quest/navi_mgr.h"
#include "replay/replay_mgr.h"
#include "ui/window.h"
#include "ui/window_mgr.h"
#include "world/world.h"

void CGameMode::RestoreSnapshot() {
  CReplayMgr& replay = CReplayMgr::GetInstance();
  CClientContext& context = CClientContext::GetInstance();
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  replay.m_speed = 1;
  context.ReadReplayQuests(replay.ReadChunk(6));
  context.ReadReplayStatusExtra(replay.ReadChunk(4));
  context.ReadReplayItems(replay.ReadChunk(8));
  context.ReadReplayCompanions(replay.ReadChunk(9));
  context.ReadReplayParty(replay.ReadChunk(7));
  context.ReadReplayMemorialDungeon(replay.ReadChunk(10));
  ReadReplayEmpty(replay.ReadChunk(11));
  ReadReplayEntryQueue(replay.ReadChunk(12));
  context.ReadReplayShortcuts(replay.ReadChunk(13));
  ReadSection13000(replay.ReadChunk(21));
  ReadActorSnapshot(replay.ReadChunk(14));
  ReadItemSnapshot(replay.ReadChunk(15));
  ReadSkillUnitSnapshot(replay.ReadChunk(16));
  ReadNpcStateSnapshot(replay.ReadChunk(22));
  CNaviMgr::GetInstance().RestoreState(replay.ReadChunk(23));
  windows.ReadDragAllChunks(replay.ReadChunk(19));
  windows.RestoreWindowStates(replay.ReadChunk(18));
  windows.SkipChunks26000(replay.ReadChunk(20));
  replay.RewindRecords();
  m_replayPauseTime = 0;
  windows.ShowWindow(kWndNewChat, replay.m_options[CReplayMgr::kChattingOption]);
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

void CGameMode::StopReplayRecording() {
  CReplayMgr& replay = CReplayMgr::GetInstance();
  if (replay.GetState() != CReplayMgr::kRecording) return;
  replay.SetState(CReplayMgr::kIdle);
  replay.StopClock();
  replay.CloseFile();
}

// In playback each actor multiplies his factor by the replay's.
void CGameMode::ApplyReplaySpeed() {
  GetPlayer().ScaleMotionSpeed(1);
  for (CGameActor* actor : m_world->m_actors) actor->ScaleMotionSpeed(1);
}
