// Cues of the server's scripts: a sound, a word over a head, a clock, a book, a way to go.
#include <algorithm>
#include <string>

#include "actors/objects/skill.h"
#include "actors/pc/player.h"
#include "app/sound.h"
#include "base/clock.h"
#include "base/code_page.h"
#include "data/client_context.h"
#include "game/input/targets.h"
#include "packets/routes.h"
#include "platform/files.h"
#include "quest/navi/option_number.h"
#include "quest/navi_mgr.h"
#include "res/wave.h"
#include "ui/control_id.h"
#include "ui/window_mgr.h"
#include "windows/info/show_info.h"
#include "world/world.h"

namespace {

// ---- Sounds ----

void OnNpcSound(CGameMode& mode, Packet packet) {
  enum { kOnce, kRepeat, kStop };
  const std::string name = packet.Text(2, 24);
  if (!platform::StaysInside(name)) return;
  const std::uint32_t action = packet.U8(26), period = packet.U32(27), npcId = packet.U32(31);
  if (action == kOnce) {
    const CGameActor* npc = mode.m_world->FindActorById(npcId);
    const Vec3 offset = npc ? npc->m_pos - mode.GetPlayer().m_pos : Vec3();
    PlayWave(name, offset.x, 0, offset.z);
  } else if (action == kRepeat) {
    mode.m_loopSounds.push_back({name, npcId, period, NowMs() + period});
    PlayWave(name);
  } else if (action == kStop) {
    const auto sound = std::ranges::find(mode.m_loopSounds, name, &LoopSound::waveName);
    if (sound != mode.m_loopSounds.end()) mode.m_loopSounds.erase(sound);
  }
}

void OnMusic(CGameMode& mode, Packet packet) {
  const std::string name = packet.Text(2, 24);
  if (!CClientContext::GetInstance().m_isBgmOn || !platform::StaysInside(name)) return;
  PlayBgm("bgm\\" + name + ".mp3", 1);
  mode.m_bgmReturnPending = true;
}

// ---- Actors ----

void OnWordsOverActor(CGameMode& mode, Packet packet) {
  const std::string text(CutText(packet.Lines(8), 255));
  CGameActor* actor = mode.FindActorOrPlayer(packet.U32(4));
  if (actor && !text.empty()) actor->SendMsg(nullptr, AM_SAY, ToMsgArg(text.c_str()));
}

void OnWordsOverTrap(CGameMode& mode, Packet packet) {
  if (CSkill* trap = mode.m_world->FindSkillById(packet.U32(2))) {
    trap->SendMsg(nullptr, AM_SAY, ToMsgArg(packet.Text(6, 80).c_str()));
  }
}

void OnActorJump(CGameMode& mode, Packet packet) {
  if (CGameActor* actor = mode.FindActorOrPlayer(packet.U32(2))) {
    actor->SendMsg(nullptr, AM_JUMP_TO, packet.I16(6), packet.I16(8));
  }
}

void OnActorOrbs(CGameMode& mode, Packet packet) {
  if (CGameActor* actor = mode.FindActorOrPlayer(packet.U32(2))) actor->SetOrbAura(packet.I16(6), packet.I16(8));
}

void OnMonsterHp(CGameMode& mode, Packet packet) {
  if (CGameActor* actor = mode.m_world->FindActorById(packet.U32(2))) {
    actor->SendMsg(nullptr, AM_SHOW_MONSTER_GAUGE, packet.I32(6), packet.I32(10));
  }
}

// ---- Collecting ----

void OnCollectionBegun(CGameMode& mode, Packet) {
  mode.m_targetSkillId = kAimCollect;
  mode.m_targetSkillRange = 1;
  mode.m_targetSkillLevel = 0;
  mode.m_targetMode = kAimOthers;
}

void OnCollectionResult(CGameMode&, Packet packet) {
  constexpr int kCaught = 7, kEscaped = 3;
  UIWindowMgr::GetInstance().Tell(kWndCollectionSystem, UM_SETRESULT, 1, packet.U8(2) ? kCaught : kEscaped);
}

// ---- The screen ----

void OnTimeCounter(CGameMode& mode, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  const std::uint32_t kind = packet.U8(2), count = packet.U32(3);
  // A time that stands, a moment ahead, a moment behind, frames.
  const std::uint32_t values[] = {count * 1000, NowMs() + count * 1000, NowMs() - count * 1000, count * 30 + 29};
  context.m_isTimerShown = 1;
  mode.m_timeCounterStart = 0;
  if (kind >= std::size(values)) return;
  context.m_timerKind = static_cast<int>(kind);
  context.m_timerValue = values[kind];
}

void OnBook(CGameMode&, Packet packet) { OpenBook(std::to_string(packet.I32(2)), kBtnRead, packet.I32(6)); }

void OnDialogCleared(CGameMode&, Packet) { UIWindowMgr::GetInstance().Tell(kWndSayDialog, UM_CLEAR); }

void OnWayToGo(CGameMode&, Packet packet) {
  CNaviMgr::GetInstance().NavigateTo({.mapName = packet.Text(5, 16),
                                      .kind = packet.U8(2),
                                      .options = DecodeNaviOptions(packet.U8(3)),
                                      .noWindow = packet.U8(4),
                                      .x = packet.I16(21),
                                      .y = packet.I16(23),
                                      .targetId = packet.I16(25)});
}

// ---- The gauge of a long work ----

void OnProgressStart(CGameMode& mode, Packet packet) {
  mode.GetPlayer().SendMsg(nullptr, AM_SHOW_CAST_GAUGE, packet.U32(6) * 1000);
  mode.m_isProgressGaugeOn = 1;
}

void OnProgressEnd(CGameMode& mode, Packet) { mode.GetPlayer().SendMsg(nullptr, AM_HIDE_CAST_GAUGE); }

constexpr Route kCueRoutes[] = {
    {0x01D3, OnNpcSound},         {0x07FE, OnMusic},       {0x08B3, OnWordsOverActor}, {0x0191, OnWordsOverTrap},
    {0x08D2, OnActorJump},        {0x08CF, OnActorOrbs},   {0x0977, OnMonsterHp},      {0x08B4, OnCollectionBegun},
    {0x08B6, OnCollectionResult}, {0x01B1, OnTimeCounter}, {0x0294, OnBook},           {0x08D6, OnDialogCleared},
    {0x08E2, OnWayToGo},          {0x096B, IgnorePacket},  {0x02F0, OnProgressStart},  {0x02F2, OnProgressEnd},
};

}  // namespace

Routes GetCueRoutes() { return kCueRoutes; }
