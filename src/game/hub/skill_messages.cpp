// Skills and their aiming, actions, walking, emotions and status points.
#include <algorithm>
#include <utility>

#include "actors/objects/graffiti.h"
#include "actors/pc/player.h"
#include "app/client_info.h"
#include "app/playback.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "data/jobs/job_rules.h"
#include "game/game_mode.h"
#include "game/hub/hub.h"
#include "game/input/targets.h"
#include "game/notices.h"
#include "net/packed_pos.h"
#include "net/packet_builder.h"
#include "ui/window.h"
#include "ui/window_mgr.h"

namespace {

bool IsCompanionSkill(int skillId) {
  return CClientContext::IsHomunSkillId(skillId) || CClientContext::IsMerSkillId(skillId);
}

bool RefuseSkillOnMount(const CGameMode& mode, int skillId, int category = kChatSystem) {
  constexpr int kNoSkillsOnMount = 1886;
  if (!mode.GetPlayer().m_isRiding || IsCompanionSkill(skillId)) return false;
  Refuse(kNoSkillsOnMount, category);
  return true;
}

int GetLearnedLevel(int skillId) { return CClientContext::GetInstance().GetSkillById(skillId).m_level; }

// ---- Aiming ----

void BeginTargeting(CGameMode& mode, int kind, const SKILL_INFO* skill, int level) {
  if (IsWindowOpen(kWndCollectionSystem) || IsWindowOpen(kWndMerchantItemMyShop)) return;
  mode.m_targetMode = static_cast<AimMode>(kind);
  if (!skill) return;
  mode.m_targetSkillId = skill->m_skillId;
  mode.m_targetSkillRange = skill->m_attackRange;
  mode.m_targetSkillLevel = IsLevelUseSkill(skill->m_skillId) ? level : GetLearnedLevel(skill->m_skillId);
  g_isShiftTargeting = IsShiftTargetSkill(skill->m_skillId);
}

void ChangeTargetLevel(CGameMode& mode, int step) {
  const SKILL_INFO skill = CClientContext::GetInstance().GetSkillBySkillId(mode.m_targetSkillId);
  if (!skill.m_isValid || !IsLevelUseSkill(mode.m_targetSkillId)) return;
  mode.m_targetSkillLevel = std::max(std::min(mode.m_targetSkillLevel + step, skill.m_level), 1);
}

// ---- Using ----

// What the player aims like a skill though it is none.
bool UsePseudoSkill(int skillId, int targetId) {
  switch (skillId) {
    case kAimTame:
    case kAimCollect: {
      if (targetId == CClientContext::GetInstance().m_petId) return true;
      const WindowId id = skillId == kAimTame ? kWndPetTamingDeceive : kWndCollectionSystem;
      UIWindowMgr::GetInstance().DeleteWindow(id);  // it may still show how the last try has ended
      if (UIWindow* machine = UIWindowMgr::GetInstance().MakeWindow(id)) {
        machine->SendMsg(nullptr, UM_SETRESULT, 0, targetId);
      }
      return true;
    }
    case kAimMarry:
      PacketBuilder(PACKET_CZ_REQ_MARRIAGE).U32(targetId).Send();
      return true;
    case kAimAdopt:
      Chat("[ (val1 == 20001) ]", kChatSalmon);
      PacketBuilder(PACKET_CZ_REQ_ADOPTION).U32(targetId).Send();
      return true;
    default:
      return false;
  }
}

bool OfferCarts(const CPlayer& player) {
  constexpr int kSpCost = 40, kNotInThisMount = 1462, kTooLittleSp = 202, kNoCart = 660;
  const CClientContext& context = CClientContext::GetInstance();
  const int refusal = IsBodyOptionBit22(player.m_effectState) ? kNotInThisMount
                      : context.m_sp < kSpCost                ? kTooLittleSp
                      : context.m_cartState <= 0              ? kNoCart
                                                              : 0;
  if (refusal) {
    Refuse(refusal, kChatSkillFailure);
    return false;
  }
  UIWindowMgr::GetInstance().MakeWindow(kWndSelectCart);
  return true;
}

void UseOnActor(CGameMode& mode, int skillId, std::uint32_t targetId, int level, bool isAllowedOnMount) {
  constexpr int kChangeCart = 154;
  const CClientContext& context = CClientContext::GetInstance();
  if (IsWindowOpen(kWndCollectionSystem)) return;
  if (!isAllowedOnMount && RefuseSkillOnMount(mode, skillId, kChatSkillFailure)) return;
  mode.RecordPetTamingForReplay(MM_USE_ON_ACTOR, skillId, targetId, level);
  if (UsePseudoSkill(skillId, targetId) || IsWindowOpen(kWndMerchantItemMyShop)) return;
  if (!level) {
    const SKILL_INFO learned = context.GetSkillById(skillId);
    level = learned.m_isValid ? learned.m_level : context.GetAddedSkillById(skillId).m_level;
  }
  if ((!IsCompanionSkill(skillId) && mode.GetPlayer().m_stateId == kStateSit) || IsWindowOpen(kWndChatRoom)) return;
  if (skillId == kChangeCart && !OfferCarts(mode.GetPlayer())) return;
  PacketBuilder(PACKET_CZ_USE_SKILL).U16(level).U16(skillId).U32(targetId).Send();
}

PacketBuilder MakeCellSkillPacket(std::uint16_t packetId, const CellSkill& skill) {
  const int level = skill.level ? skill.level : GetLearnedLevel(skill.skillId);
  return PacketBuilder(packetId).U16(level).U16(skill.skillId).U16(skill.x).U16(skill.y);
}

void UseOnCell(const CGameMode& mode, const CellSkill& skill) {
  if (!RefuseSkillOnMount(mode, skill.skillId)) MakeCellSkillPacket(PACKET_CZ_GROUND_SKILL, skill).Send();
}

void WriteOnCell(const CellSkill& skill) {
  if (!RefuseBannedWord(skill.text))
    MakeCellSkillPacket(PACKET_CZ_GROUND_SKILL_TEXT, skill).Text(skill.text, CGraffiSkill::kTextField).Send();
}

// A skill chosen in a list or a bar is aimed, or used at once when it works on its owner.
void StartSkill(CGameMode& mode, const SKILL_INFO& skill, int level, bool isAllowedOnMount) {
  constexpr int kOnOneself = 4;
  constexpr std::pair<int, int> kTargetModeByType[] = {{1, 2}, {2, 1}, {8, 3}, {16, 4}, {32, 5}};
  const CClientContext& context = CClientContext::GetInstance();
  if (g_isReplayPlayback || (!isAllowedOnMount && RefuseSkillOnMount(mode, skill.m_skillId))) return;
  for (const auto& [type, targetMode] : kTargetModeByType) {
    if (type == skill.m_targetType) BeginTargeting(mode, targetMode, &skill, level);
  }
  if (skill.m_targetType != kOnOneself) return;
  const std::uint32_t ownerId = context.IsHomunSkillId(skill.m_skillId) ? context.m_homunId
                                : context.IsMerSkillId(skill.m_skillId) ? context.m_merId
                                                                        : context.m_accountId;
  UseOnActor(mode, skill.m_skillId, ownerId, level, isAllowedOnMount);
  BeginTargeting(mode, 0, nullptr, 0);
}

// ---- Actions ----

void RequestAction(const CGameMode& mode, int action, std::uint32_t targetId) {
  constexpr int kNoAttacksOnMount = 1885;
  if (mode.GetPlayer().m_isRiding && (action == kActBlow || action == kActKeepStriking))
    return Refuse(kNoAttacksOnMount);
  PacketBuilder(PACKET_CZ_REQ_ACTION).U32(targetId).U8(action).Send();
}

void RequestEmotion(CGameMode& mode, int emotion) {
  constexpr std::uint32_t kSpacing = 2500;
  if (emotion < 0 || emotion >= kEmotionCount || mode.m_emotionPending || IsSoonAfter(mode.m_emotionTime, kSpacing))
    return;
  mode.m_emotionTime = NowMs();
  mode.m_emotionPending = 1;
  PacketBuilder(PACKET_CZ_EMOTION).U8(emotion).Send();
}

bool TakeStatusTurn(CGameMode& mode) {
  if (mode.m_statusRequestPending || mode.m_playerDead) return false;
  mode.m_statusRequestPending = 1;
  return true;
}

bool IsUserCountSecret() {
  return g_serviceType == kServiceChina || g_serviceType == kServiceMalaysia || g_serviceType == kServiceSingapore;
}

}  // namespace

bool OnSkillMessage(CGameMode& mode, const ModeCall& call) {
  const auto [message, a, b, c, d] = call;
  switch (message) {
    case MM_START_SKILL:
      StartSkill(mode, *FromMsgArg<const SKILL_INFO>(a), b, c != 0);
      break;
    case MM_BEGIN_TARGETING:
      BeginTargeting(mode, a, FromMsgArg<const SKILL_INFO>(b), c);
      break;
    case MM_END_TARGETING:
      mode.m_targetMode = kAimNothing;
      mode.m_targetSkillId = mode.m_targetSkillLevel = g_isShiftTargeting = 0;
      break;
    case MM_RAISE_TARGET_LEVEL:
      ChangeTargetLevel(mode, a);
      break;
    case MM_LOWER_TARGET_LEVEL:
      ChangeTargetLevel(mode, -a);
      break;
    case MM_USE_ON_ACTOR:
      UseOnActor(mode, a, b, c, d != 0);
      break;
    case MM_USE_GROUND_SKILL:
      UseOnCell(mode, *FromMsgArg<const CellSkill>(a));
      break;
    case MM_GROUND_SKILL_TEXT:
      WriteOnCell(*FromMsgArg<const CellSkill>(a));
      break;
    case MM_SKILL_UP:
      mode.m_skillUpSent = 1;
      PacketBuilder(PACKET_CZ_SKILL_UP).U16(a).Send();
      break;
    case MM_REQ_ACTION:
      RequestAction(mode, a, b);
      break;
    case MM_REQ_MOVE:
      PacketBuilder(PACKET_CZ_REQ_MOVE).Span(EncodeMovePos(a, b, 0)).Send();
      break;
    case MM_EMOTION:
      RequestEmotion(mode, a);
      break;
    case MM_EMOTION_ANSWERED:
      mode.m_emotionPending = 0;
      break;
    case MM_REQ_STATUS:
      if (TakeStatusTurn(mode)) PacketBuilder(PACKET_CZ_REQ_STATUS).Send();
      break;
    case MM_STATUS_UP:
      if (TakeStatusTurn(mode)) PacketBuilder(PACKET_CZ_STATUS_UP).U16(a).U8(b).Send();
      break;
    case MM_REQ_USER_COUNT:
      if (!IsUserCountSecret()) PacketBuilder(PACKET_CZ_REQ_USER_COUNT).Send();
      break;
    default:
      return false;
  }
  return true;
}
