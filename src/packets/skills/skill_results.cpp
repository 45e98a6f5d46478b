// What the server answers to skills: why they failed, what they won, how long they rest, and what they are now.
#include <algorithm>
#include <string>

#include "actors/objects/ground_scope.h"
#include "actors/pc/player.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "effects/effect_id.h"
#include "game/input/targets.h"
#include "packets/item_steps.h"
#include "packets/result_lines.h"
#include "packets/routes.h"
#include "packets/skills/skill_delays.h"
#include "replay/replay_mgr.h"
#include "ui/window_mgr.h"
#include "world/world.h"

namespace {

// ---- Failures ----

struct FailureText {
  std::uint32_t code;
  int message;
};

// clang-format off
constexpr FailureText kFailureCauses[] = {
    {1, 202},   {2, 203},   {3, 808},   {5, 233},   {6, 239},   {7, 246},   {8, 247},   {9, 580},
    {11, 1396}, {12, 1397}, {13, 1398}, {14, 1399}, {15, 1400}, {16, 1401},
    {17, 1411}, {18, 1412}, {19, 1413}, {20, 1414}, {21, 1415}, {22, 1416}, {23, 1417},
    {24, 1425}, {25, 1864}, {26, 1427}, {27, 1428}, {28, 1929}, {29, 1932}, {30, 1937},
    {31, 1433}, {32, 1434}, {33, 1435}, {34, 1948}, {35, 1952}, {36, 1951}, {37, 1439},
    {40, 1450}, {43, 1453}, {50, 1462}, {51, 1474}, {52, 1475}, {53, 1476}, {54, 1477},
    {57, 1519}, {60, 1522}, {79, 1748}, {80, 1823}, {81, 1824}, {82, 1825}, {83, 1954},
};
// What the player tried without enough of the basic skill.
constexpr FailureText kMissingBasics[] = {
    {0, 159}, {1, 160}, {2, 161}, {3, 162}, {4, 163}, {5, 164}, {6, 165}, {7, 383}, {7, 1304}, {8, 1304},
};
constexpr FailureText kFailedSkills[] = {{27, 214}, {50, 205}, {52, 207}};
constexpr FailureText kMissingGear[] = {{4, 1863}, {11, 1691}, {13, 1692}, {14, 1692}, {22, 1994}};
// clang-format on

void TellFailure(std::string_view text) { Chat(text, kChatRed, kChatSkillFailure); }

// Everyday failures can be switched off.
void TellFailureIfWanted(std::string_view text) {
  if (CClientContext::GetInstance().m_isSkillFailMsgOn == 1) TellFailure(text);
}

bool TellFailures(std::span<const FailureText> texts, std::uint32_t code) {
  bool isKnown = false;
  for (const FailureText& text : texts) {
    if (text.code != code) continue;
    TellFailure(GetMsgString(text.message));
    isKnown = true;
  }
  return isKnown;
}

void TellPlainFailure(CGameMode& mode, int skillId, std::uint32_t detail) {
  constexpr int kBasicSkill = 1, kEmotions = 1;
  UIWindowMgr::GetInstance().SendMsg(kShowChat);
  if (skillId == kBasicSkill) {
    if (detail == kEmotions) mode.m_emotionPending = 0;
    TellFailures(kMissingBasics, detail);
  } else if (!TellFailures(kFailedSkills, skillId)) {
    TellFailureIfWanted(GetMsgString(kTextSkillFailed));
  }
}

void OnSkillResult(CGameMode& mode, Packet packet) {
  const int skillId = packet.U16(2), cause = packet.U8(9);
  const std::uint32_t detail = packet.U32(4);
  CPlayer& player = mode.GetPlayer();
  player.EndHeldPose();
  if (packet.U8(8) != 0) return;
  switch (cause) {
    case 0:
      return TellPlainFailure(mode, skillId, detail);
    case 4:
      return TellFailureIfWanted(FormatMsg(kTextSkillNotReady, GetSkillName(skillId)));
    case 10:
      if (skillId >= 2217 && skillId <= 2221) {
        for (int orb = kEffectFireOrb; orb <= kEffectStoneOrb; ++orb)
          player.SendMsg(nullptr, AM_FORWARD_TO_EFFECT, orb);
      }
      return TellFailureIfWanted(GetMsgString(kTextSkillNotUsed));
    case 71:
      return TellFailure(FormatMsg(kTextSkillNeedsItems, GetUnidentifiedItemName(packet.U16(6)), packet.U16(4)));
    case 72:
      return TellFailure(FormatMsg(kTextSkillNeedsItem, GetIdentifiedItemName(packet.U16(6))));
    case 73:
      return TellFailure(detail == 0 ? GetMsgString(kTextUseOtherSkillFirst)
                                     : FormatMsg(kTextUseThatSkillFirst, GetSkillName(packet.I32(4))));
    case 74:
      return TellFailure(detail == 0 ? GetMsgString(kTextGatherMorePower) : FormatMsg(kTextSkillNeedsCharges, detail));
    case 78:
      TellFailures(kMissingGear, detail);
      break;
    default:
      TellFailures(kFailureCauses, cause);
  }
}

// What he has aimed at loses its mark.
void EndAim(const CGameMode& mode, const CGameActor& actor) {
  CGameActor* target = mode.FindActorOrPlayer(actor.m_targetGid);
  if (target) target->SendMsg(nullptr, AM_END_SLOT_EFFECT_B);
  for (const auto& object : mode.m_world->m_objects) {
    auto* scope = dynamic_cast<CGroundScope*>(object.get());
    if (scope && scope->m_casterGid == actor.m_gid) scope->SendMsg(nullptr, AM_SET_END_TIME, NowMs() - 2);
  }
}

void OnCastCancelled(CGameMode& mode, Packet packet) {
  CGameActor* actor = mode.FindActorOrPlayer(packet.U32(2));
  if (!actor) return;
  for (const int message : {AM_END_SLOT_EFFECT_A, AM_END_SLOT_EFFECT_B, AM_HIDE_CAST_GAUGE}) {
    actor->SendMsg(nullptr, message);
  }
  EndAim(mode, *actor);
  actor->EndHeldPose();
  actor->m_castEndTick = NowMs();
  const int state = actor->m_stateId;
  const bool hasPose = state == kStateAim || state == kStateOnGuard || state == kStateCast || state >= kFirstStatePose;
  if (hasPose) actor->SetState(kStateStand);
}

// ---- Notices ----

void OnSkillMessage(CGameMode&, Packet packet) {
  Chat(FormatToString("[%s] %s", GetSkillName(packet.U16(2)), GetMsgString(packet.I32(4))), kSkillMessageColor,
       kChatSkillFailure);
}

constexpr std::uint32_t kSkillNoticeColor = kChatRose;

void OnBlessingNotice(CGameMode&, Packet packet) {
  const int kind = packet.I32(2);
  const auto tell = [](int message) { Chat(GetMsgString(message), kSkillNoticeColor, kChatStatus); };
  if (kind >= 21 && kind <= 25) tell(kTextBlessings + kind - 21);
  if (kind >= 28 && kind <= 32) tell(kTextLaterBlessings + kind - 28);
  if (kind == 40) tell(kTextLastBlessing);
}

void OnSkillOutcome(CGameMode&, Packet packet) {
  constexpr ResultLine kLines[] = {{0, kTextSkillSucceeded, kSkillNoticeColor},
                                   {1, kTextSkillWithoutSuccess, kSkillNoticeColor},
                                   {2, kTextSkillHadNoEffect, kSkillNoticeColor}};
  ShowResult(kLines, packet.I32(2));
}

void OnWarpPointSaved(CGameMode&, Packet packet) {
  constexpr ResultLine kLines[] = {
      {0, kTextPlaceRemembered, kChatCyan}, {1, kTextCantWarpThere}, {2, kTextPlaceNotRemembered}};
  const int result = packet.U8(2);
  if (ShowResult(kLines, result)) ChatSecond(GetMsgString(kLines[result].message), kLines[result].color);
}

// ---- What isn't a skill, but is aimed at an actor like one ----

template <int kSkillId>
void OnAimAtActor(CGameMode& mode, Packet) {
  mode.m_targetSkillId = kSkillId;
  mode.m_targetSkillRange = 5;
  mode.m_targetSkillLevel = 0;
  mode.m_targetMode = kAimOthers;
}

// ---- Delays ----

void OnSkillDelay(CGameMode&, Packet packet) {
  AddSkillDelay({packet.U16(2), GameNow() + packet.U32(4), packet.U32(4)});
}

void OnSkillDelays(CGameMode&, Packet packet) {
  for (const Packet record : packet.Records(4, 6)) AddSkillDelay({record.U16(0), NowMs() + record.U32(2), 0});
}

void OnRunningSkillDelays(CGameMode&, Packet packet) {
  for (const Packet record : packet.Records(4, 10)) {
    AddSkillDelay({record.U16(0), GameNow() + record.U32(6), record.U32(2)});
  }
}

// ---- A skill has changed ----

struct SkillOwner {
  int packetId;
  SKILL_INFO (CClientContext::*get)(int) const;
  bool (CClientContext::*put)(const SKILL_INFO&, bool);
};
constexpr SkillOwner kSkillOwners[] = {
    {0x010E, &CClientContext::GetSkillBySkillId, &CClientContext::AddOrUpdateSkill},
    {0x0239, &CClientContext::GetHomunSkillById, &CClientContext::AddOrUpdateHomunSkill},
    {0x029E, &CClientContext::GetMerSkillById, &CClientContext::AddOrUpdateMerSkill},
};

constexpr Route kSkillRoutes[] = {
    {0x010E, ModeHandler<&CGameMode::OnSkillUpdate>},
    {0x0110, OnSkillResult},
    {0x011E, OnWarpPointSaved},
    {0x019E, OnAimAtActor<kAimTame>},
    {0x01B9, OnCastCancelled},
    {0x01E4, OnAimAtActor<kAimMarry>},
    {0x01F8, OnAimAtActor<kAimAdopt>},
    {0x0215, OnBlessingNotice},
    {0x0216, OnSkillOutcome},
    {0x0239, ModeHandler<&CGameMode::OnSkillUpdate>},
    {0x029E, ModeHandler<&CGameMode::OnSkillUpdate>},
    {0x043D, OnSkillDelay},
    {0x043E, OnSkillDelays},
    {0x07E6, OnSkillMessage},
    {0x0985, OnRunningSkillDelays},
};

}  // namespace

void AddSkillDelay(const SkillDelay& delay) {
  constexpr std::size_t kMostDelays = 512;
  std::list<SkillDelay>& delays = CClientContext::GetInstance().m_skillDelayList;
  const std::uint32_t now = GameNow();
  delays.remove_if([now](const SkillDelay& old) { return static_cast<std::int32_t>(old.endTime - now) <= 0; });
  if (delays.size() >= kMostDelays) delays.pop_front();
  delays.push_back(delay);
}

void CGameMode::OnSkillUpdate(Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  const SkillOwner& owner = *std::ranges::find(kSkillOwners, packet.Id(), &SkillOwner::packetId);
  m_skillUpSent = 0;
  SKILL_INFO skill = (context.*owner.get)(packet.U16(2));
  skill.m_skillId = packet.U16(2);
  skill.m_level = packet.I16(4);
  skill.m_spCost = packet.I16(6);
  skill.m_attackRange = packet.I16(8);
  skill.m_upgradable = packet.U8(10);
  context.OnSkillRecordChanged(skill);
  (context.*owner.put)(skill, true);
}

Routes GetSkillRoutes() { return kSkillRoutes; }
