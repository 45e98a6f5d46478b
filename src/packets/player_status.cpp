// The player's own values, which the server names by number.
#include <algorithm>
#include <array>
#include <cstdint>
#include <iterator>

#include "actors/pc/player.h"
#include "app/messages.h"
#include "app/playback.h"
#include "data/client_context.h"
#include "data/jobs/job_rules.h"
#include "effects/effect_id.h"
#include "game/notices.h"
#include "packets/item_steps.h"
#include "packets/own_value.h"
#include "packets/pet_remark.h"
#include "packets/routes.h"
#include "res/wave.h"
#include "ui/control_id.h"
#include "ui/window_mgr.h"

namespace {
namespace own_status {

using enum OwnValue::Id;

constexpr int kAttributes = 6;

// In the order of their numbers.
constexpr CClientContext::CombatValue kCombatValues[] = {
    CClientContext::kAttack,         CClientContext::kAttackBonus,       CClientContext::kMagicAttackMax,
    CClientContext::kMagicAttackMin, CClientContext::kDefence,           CClientContext::kDefenceBonus,
    CClientContext::kMagicDefence,   CClientContext::kMagicDefenceBonus, CClientContext::kHit,
    CClientContext::kFlee,           CClientContext::kFleeBonus,         CClientContext::kCritical,
    CClientContext::kAttackDelay,    CClientContext::kAttackDelayBonus,
};

CClientContext& Context() { return CClientContext::GetInstance(); }
UIWindowMgr& Windows() { return UIWindowMgr::GetInstance(); }

void Store(int& field, int value) {
  field = value;
  Context().InvalidateAllWindows();
}

// These two do nothing for a parameter of another group.
bool StoreAttribute(std::array<int, kAttributes>& values, std::uint32_t position, int value) {
  if (position >= values.size()) return false;
  Store(values[position], value);
  return true;
}

void StoreCombatValue(std::uint32_t position, int value) {
  if (position < std::size(kCombatValues)) Store(Context().m_combatValues[kCombatValues[position]], value);
}

void RefreshStatusWnd() { Windows().Tell(kWndStatus, UM_REFRESHSTATUS); }

void SetManner(CGameMode& mode, int value) {
  if (value < 0) {
    mode.GetPlayer().SendMsg(nullptr, AM_EMOTION, kSilencedEmotion);
    Chat(FormatMsg(kTextMutedForMinutes, -std::int64_t{value}), kChatYellow);
  } else {
    mode.GetPlayer().SendMsg(nullptr, AM_REMOVE_EMOTION34);
    Chat(GetMsgString(kTextNoLongerMuted), kChatYellow);
  }
  Store(Context().m_param4, value);
}

void SetHp(CGameMode& mode, int hp) {
  constexpr int kInDanger = 2;
  const bool isLow = Context().m_maxHp > 0 && std::int64_t{hp} * 100 / Context().m_maxHp < 25;
  if (isLow) LetPetRemark(mode, kInDanger, 50);
  Context().SetHp(hp);
}

int GetLevelUpEffect(int job) {
  if (IsSuperNoviceJobEx(job) || IsPetKeeperJob(job)) return kEffectAngelWithFeathers;
  return HasKickersSigns(job) ? kEffectAngelInSilk : kEffectAngel;
}

void SetBaseLevel(CGameMode& mode, int level) {
  constexpr int kLevelUp = 6;
  Store(Context().m_baseLevel, level);
  PlayWave("levelup.wav");
  mode.GetPlayer().LaunchEffect(GetLevelUpEffect(Context().GetEffectiveJob()));
  if (!g_isReplayPlayback) Windows().MakeWindow(kWndNotifyLevelUp);
  LetPetRemark(mode, kLevelUp);
  if (!g_isReplayPlayback) Windows().Tell(kWndBasicInfo, UM_LAYOUT);
}

void SetJobLevel(CGameMode& mode, int level) {
  Store(Context().m_jobLevel, level);
  mode.GetPlayer().LaunchEffect(level > 50 ? kEffectGreenSpikes : kEffectJobLevelUp);
  if (g_isReplayPlayback) return;
  Windows().MakeWindow(kWndNotifyJobLevelUp);
  Windows().Tell(kWndBasicInfo, UM_LAYOUT);
}

std::int64_t GetLoadPercent() { return std::int64_t{Context().m_weight} * 100 / std::max(Context().m_maxWeight, 1); }

void TellLoadChange(std::int64_t before) {
  struct Mark {
    int percent, reached, left;
  };
  constexpr Mark kMarks[] = {{50, kTextLoadedHalf, kTextNoLongerLoadedHalf},
                             {90, kTextTooLoadedToFight, kTextLightEnoughToFight}};
  const std::int64_t now = GetLoadPercent();
  for (const Mark& mark : kMarks) {
    if (before < mark.percent && now >= mark.percent) ChatRaised(GetMsgString(mark.reached), kChatRed, kChatStatus);
    if (before >= mark.percent && now < mark.percent) ChatRaised(GetMsgString(mark.left), kChatCyan, kChatStatus);
  }
}

void SetWeight(int weight) {
  const std::int64_t before = GetLoadPercent();
  Store(Context().m_weight, weight);
  if (Context().m_maxWeight != 0) TellLoadChange(before);
}

void SetMaxWeight(int limit) {
  const std::int64_t before = GetLoadPercent();
  const bool hasGrown = Context().m_maxWeight != 0 && Context().m_maxWeight < limit;
  Store(Context().m_maxWeight, limit);
  if (hasGrown) TellLoadChange(before);
}

void OnValue(CGameMode& mode, Packet packet) {
  CClientContext& context = Context();
  const int parameter = packet.U16(2), value = packet.I32(4);
  switch (parameter) {
    case kSpeed:
      if (value != context.m_speed) Store(context.m_speed, value);
      break;
    case kKarma:
      return Store(context.m_param3, value);
    case kManner:
      return SetManner(mode, value);
    case kHp:
      return SetHp(mode, value);
    case kMaxHp:
      context.SetMaxHp(value);
      Windows().Tell(kWndMessengerGroup, UM_COMMAND, kCmdMemberHp, context.m_accountId);
      break;
    case kSp:
      return context.SetSp(value);
    case kMaxSp:
      return context.SetMaxSp(value);
    case kStatusPoints:
      Store(context.m_statusPoint, value);
      return RefreshStatusWnd();
    case kBaseLevel:
      return SetBaseLevel(mode, value);
    case kSkillPoints:
      Store(context.m_skillPoint, value);
      return context.RefreshSkillWnds();
    case kWeight:
      return SetWeight(value / 10);
    case kMaxWeight:
      return SetMaxWeight(value / 10);
    case kJobLevel:
      return SetJobLevel(mode, value);
    case kBanNotice:
      if (value < -60) Chat(GetMsgString(kTextConductWarning), kChatYellow);
      break;
    default:
      StoreAttribute(context.m_attr, parameter - kFirstAttribute, value);
      StoreCombatValue(parameter - kFirstCombatValue, value);
  }
}

// Testers are told how many more such gains the next level takes.
void SetBaseExp(int experience) {
  CClientContext& context = Context();
  const std::int64_t gain = std::int64_t{experience} - context.m_baseExp;
  if (experience != 0 && gain != 0 && context.IsSpecialAccount(CClientContext::kCountsExperience)) {
    const std::int64_t more = (std::int64_t{context.m_nextBaseExp} - context.m_baseExp) / gain;
    Chat(FormatToString("%d : %d/%d More : %d", gain, experience, context.m_nextBaseExp, more), kExperienceCountColor);
  }
  Store(context.m_baseExp, experience);
}

void OnLargeValue(CGameMode& mode, Packet packet) {
  const int value = packet.I32(4);
  switch (packet.U16(2)) {
    case kBaseExp:
      return SetBaseExp(value);
    case kJobExp:
      return Store(Context().m_jobExp, value);
    case kMoney:
      FinishExchange(mode);
      return Store(Context().m_money, value);
    case kNextBaseExp:
      return Store(Context().m_nextBaseExp, value);
    case kNextJobExp:
      return Store(Context().m_nextJobExp, value);
  }
}

void OnRaiseAnswer(CGameMode& mode, Packet packet) {
  mode.m_statusRequestPending = 0;
  if (!packet.U8(4)) return;
  const int parameter = packet.U16(2), value = packet.U8(5);
  if (StoreAttribute(Context().m_attr, parameter - kFirstAttribute, value)) RefreshStatusWnd();
  StoreCombatValue(parameter - kFirstCombatValue, value);
  if (parameter == kJobLevel) {
    Store(Context().m_jobLevel, value);
    Windows().MakeWindow(kWndNotifyJobLevelUp);
  }
}

void OnAllValues(CGameMode&, Packet packet) {
  for (int i = 0; i < kAttributes; ++i) {
    StoreAttribute(Context().m_attr, i, packet.U8(4 + 2 * i));
    StoreAttribute(Context().m_attrRaiseCost, i, packet.U8(5 + 2 * i));
  }
  Store(Context().m_statusPoint, packet.I16(2));
  for (std::size_t i = 0; i < std::size(kCombatValues); ++i) StoreCombatValue(i, packet.I16(16 + 2 * i));
  RefreshStatusWnd();
}

void OnRaiseCost(CGameMode&, Packet packet) {
  StoreAttribute(Context().m_attrRaiseCost, packet.U16(2) - kFirstRaiseCost, packet.U8(4));
  RefreshStatusWnd();
}

void OnAttributeWithBonus(CGameMode&, Packet packet) {
  const std::uint32_t position = packet.U32(2) - kFirstAttribute;
  StoreAttribute(Context().m_attr, position, packet.I32(6));
  StoreAttribute(Context().m_attrBonus, position, packet.I32(10));
}

// Somebody's values, for an operator to read.
void OnValuesToRead(CGameMode&, Packet packet) {
  constexpr std::uint32_t kGreen = 0x00FF37;
  const auto byte = [=](int i) -> int { return packet.U8(2 + i); };
  const auto word = [=](int i) -> int { return packet.I16(14 + 2 * i); };
  Chat(FormatToString("             STR=%3d      AGI=%3d      VIT=%3d      INT=%3d      DEX=%3d      LUK=%d", byte(0),
                      byte(2), byte(4), byte(6), byte(8), byte(10)),
       kChatYellow);
  Chat(FormatToString("standard STR=%3d      AGI=%3d      VIT=%3d      INT=%3d      DEX=%3d      LUK=%2d", byte(1),
                      byte(3), byte(5), byte(7), byte(9), byte(11)),
       kGreen);
  Chat(FormatToString("    attPower=%3d    refiningPow=%3d    MAXmatPow=%3d    MINmatPower=%3d       ASPD=%3d", word(0),
                      word(1), word(2), word(3), word(12)),
       kChatYellow);
  Chat(FormatToString("itemdefPow=%3d     plusdefPow=%3d    mdefPower=%3d    plusmdefPow=%3d    plusASPD=%3d", word(4),
                      word(5), word(6), word(7), word(13)),
       kGreen);
  Chat(FormatToString("hitSuccessVal=%3d    avoidSuccessVal=%3d    plusAvoidSuccessValue=%3d", word(8), word(9),
                      word(10)),
       kChatYellow);
}

constexpr Route kRoutes[] = {
    {0x00B0, OnValue},     {0x00B1, OnLargeValue},         {0x00BC, OnRaiseAnswer},  {0x00BD, OnAllValues},
    {0x00BE, OnRaiseCost}, {0x0141, OnAttributeWithBonus}, {0x0214, OnValuesToRead},
};

}  // namespace own_status
}  // namespace

Routes GetPlayerStatusRoutes() { return own_status::kRoutes; }
