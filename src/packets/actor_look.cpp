// One thing changes about an actor in sight: his place, his look, his state or a mark that he bears.
#include <algorithm>

#include "actors/actor/actor_scene.h"
#include "actors/game_actor.h"
#include "actors/objects/skill.h"
#include "data/client_context.h"
#include "data/jobs/job_rules.h"
#include "packets/own_value.h"
#include "packets/routes.h"
#include "ui/signs/actor_mark_wnd.h"
#include "ui/window_mgr.h"
#include "world/world.h"

namespace {

// All packets here begin with the actor's id.
CGameActor* FindSubject(const CGameMode& mode, Packet packet) { return mode.FindActorOrPlayer(packet.U32(2)); }

bool IsAboutPlayer(Packet packet) { return packet.U32(2) == CClientContext::GetInstance().m_accountId; }

// ---- Place and bearing ----

void OnActorTurned(CGameMode& mode, Packet packet) {
  CGameActor* actor = FindSubject(mode, packet);
  if (!actor) return;
  actor->m_roty = static_cast<float>((packet.U8(8) * 45 + 180) % 360);
  actor->SendMsg(nullptr, AM_SET_HEAD_DIR, packet.U16(6));
}

void OnActorStopped(CGameMode& mode, Packet packet) {
  if (CGameActor* actor = FindSubject(mode, packet)) {
    actor->SendMsg(nullptr, AM_STOP_AT, packet.I16(6), packet.I16(8), 0, packet.Id() == 0x08CD);
  }
}

void OnActorPlaced(CGameMode& mode, Packet packet) {
  CGameActor* actor = FindSubject(mode, packet);
  if (!actor) return;
  actor->SetPlace(mode.GetWorldPos(packet.I16(6), packet.I16(8)));
  actor->m_moveDestX = packet.I16(6);
  actor->m_moveDestY = packet.I16(8);
  if (actor->m_stateId == kStateWalk) actor->SetState(kStateStand);  // his way began elsewhere
}

void OnActorEmotion(CGameMode& mode, Packet packet) {
  if (CClientContext::GetInstance().IsInIdList(packet.U32(2))) return;
  if (CGameActor* actor = FindSubject(mode, packet)) actor->SendMsg(nullptr, AM_EMOTION, packet.U8(6));
}

// ---- Look ----

enum LookPart {
  kLookJob,
  kLookHead,
  kLookWeapon,
  kLookAccessory1,
  kLookAccessory2,
  kLookAccessory3,
  kLookHeadPalette,
  kLookBodyPalette,
  kLookShield,  // the old packet's last
  kLookValue28,
  kLookUndressed = 11,
  kLookRobe,
};

// The parts that are one value, in both packets.
struct PlainLook {
  int part;
  int CClientContext::*kept;
  void (CGameActor::*show)(int);
};
constexpr PlainLook kPlainLooks[] = {
    {kLookHead, &CClientContext::m_headStyle, &CGameActor::SetHead},
    {kLookWeapon, &CClientContext::m_weapon, &CGameActor::SetWeapon},
    {kLookAccessory1, &CClientContext::m_accessory1, &CGameActor::SetAccessory1},
    {kLookAccessory2, &CClientContext::m_accessory2, &CGameActor::SetAccessory2},
    {kLookAccessory3, &CClientContext::m_accessory3, &CGameActor::SetAccessory3},
    {kLookHeadPalette, &CClientContext::m_headPalette, &CGameActor::SetHeadPalette},
    {kLookBodyPalette, &CClientContext::m_bodyPalette, &CGameActor::SetBodyPalette},
    {kLookShield, &CClientContext::m_shield, &CGameActor::SetShield},
};

const PlainLook* FindPlainLook(int part) {
  const auto look = std::ranges::find(kPlainLooks, part, &PlainLook::part);
  return look == std::end(kPlainLooks) ? nullptr : look;
}

void KeepPlainLook(int part, int value) {
  if (const PlainLook* look = FindPlainLook(part)) CClientContext::GetInstance().*look->kept = value;
}

void ShowPlainLook(CGameActor& actor, int part, int value) {
  if (const PlainLook* look = FindPlainLook(part)) (actor.*look->show)(value);
  if (part != kLookHead) return;
  actor.UpdateImf();
  actor.ApplyHeadPalette();
}

void FitToNewJob(CGameActor& actor) {
  actor.SendMsg(nullptr, AM_CHANGE_JOB);
  actor.SetBodyPalette(actor.m_isPalette);  // some jobs have colours of their own
}

// A unit on the ground has a job too: its kind.
void ChangeUnitLook(const CGameMode& mode, std::uint32_t id, int part, int value) {
  CSkill* unit = mode.m_world->FindSkillById(id);
  if (unit && part == kLookJob) unit->SendMsg(nullptr, AM_SKILL_UNIT_47, value);
}

void OnOldLookChange(CGameMode& mode, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  const int part = packet.U8(6), value = packet.U8(7);
  if (IsAboutPlayer(packet)) {
    KeepPlainLook(part, value);
    if (part == kLookJob) {
      if (context.m_bodyPalette < 2) context.m_bodyPalette = 0;
      context.SetJob(value);
    }
  }
  CGameActor* actor = FindSubject(mode, packet);
  if (!actor) return ChangeUnitLook(mode, packet.U32(2), part, value);
  if (part != kLookJob) return ShowPlainLook(*actor, part, value);
  actor->SetJob(value);
  FitToNewJob(*actor);
}

// The newer weapon value holds the items of both hands.
int GetRightHandItem(int value) { return value & 0xFFFF; }
int GetLeftHandItem(int value) { return value >> 16 & 0xFFFF; }
bool HoldsShield(int value) { return CClientContext::GetItemViewId(GetLeftHandItem(value)) == -1; }

void KeepOwnLook(int part, int value) {
  CClientContext& context = CClientContext::GetInstance();
  switch (part) {
    case kLookJob:
      if (context.m_bodyPalette < 2) context.m_bodyPalette = IsRepaintedJob(value);
      if (value != context.m_job) context.SetJob(value);
      break;
    case kLookWeapon:
      context.m_weapon = value;
      if (GetRightHandItem(value) != 0 && HoldsShield(value)) context.m_shield = GetLeftHandItem(value);
      break;
    case kLookUndressed:
      context.m_accessory1 = context.m_accessory2 = context.m_accessory3 = context.m_robe = 0;
      break;
    case kLookRobe:
      context.m_robe = value;
      break;
    default:
      KeepPlainLook(part, value);
  }
}

void ShowHands(CGameActor& actor, int value) {
  actor.SetWeaponItems(HoldsTwoWeapons(actor.GetEffectiveJob()) ? value : GetRightHandItem(value));
  if (HoldsShield(value) || GetLeftHandItem(value) == 0) actor.SetShield(GetLeftHandItem(value));
}

void OnLookChange(CGameMode& mode, Packet packet) {
  const int part = packet.U8(6), value = packet.I32(7);
  if (part == kLookShield) return;  // it comes with the weapon
  if (IsAboutPlayer(packet)) KeepOwnLook(part, value);
  CGameActor* actor = FindSubject(mode, packet);
  if (!actor) return ChangeUnitLook(mode, packet.U32(2), part, value);
  switch (part) {
    case kLookJob:
      actor->SetJob(value);
      return FitToNewJob(*actor);
    case kLookWeapon:
      return ShowHands(*actor, value);
    case kLookValue28:
      return actor->SetLookValue28(value);
    case kLookUndressed:
      actor->SetAccessory1(0);
      actor->SetAccessory2(0);
      actor->SetAccessory3(0);
      return actor->SetLookValue41(0, 0);
    case kLookRobe:
      return actor->SetLookValue41(value, 0);
    default:
      return ShowPlainLook(*actor, part, value);
  }
}

void OnNpcLookChange(CGameMode& mode, Packet packet) {
  if (CGameActor* actor = FindSubject(mode, packet)) actor->InitLook(packet.I32(7), 0, 0);
}

void OnActorValue(CGameMode& mode, Packet packet) {
  CGameActor* actor = FindSubject(mode, packet);
  if (actor && packet.U16(6) == OwnValue::kManner) actor->SetLookValue39(packet.I32(8));
}

// ---- State ----

void OnActorOptions(CGameMode& mode, Packet packet) {
  const bool isWide = packet.Id() == 0x0229;
  const ActorOptions options{.bodyState = packet.I16(6),
                             .effectState = isWide ? packet.I32(10) : packet.I16(10),
                             .healthState = packet.I16(8),
                             .petActKind = packet.U8(isWide ? 14 : 12)};
  if (IsAboutPlayer(packet)) {
    CClientContext& context = CClientContext::GetInstance();
    UIWindowMgr& windows = UIWindowMgr::GetInstance();
    context.m_bodyState = options.bodyState;
    context.m_healthState = options.healthState;
    context.m_option = options.effectState;
    windows.Tell(kWndEquip, UM_REFRESH);
    if (context.m_cartState <= 0) {
      context.ClearCartItemList();
      windows.DeleteWindow(kWndMerchantItem);
    }
  }
  if (CGameActor* actor = FindSubject(mode, packet)) actor->SendMsg(nullptr, AM_SET_OPTION, ToMsgArg(&options));
}

void OnActorRisen(CGameMode& mode, Packet packet) {
  if (CGameActor* actor = FindSubject(mode, packet)) actor->SendMsg(nullptr, AM_RESURRECT);
  if (!IsAboutPlayer(packet)) return;
  if (mode.m_playerDead) UIWindowMgr::GetInstance().DeleteWindow(kWndEscOption);  // it has the choices of the dead
  mode.m_npcInteraction = mode.m_playerDead = 0;
}

void OnActorDelay(CGameMode& mode, Packet packet) {
  CClientContext::GetInstance().SetActorDelay(packet.U32(2), packet.I32(6));
  if (CGameActor* actor = FindSubject(mode, packet)) actor->SetSeqEndDelay(packet.I32(6));
}

// ---- Marks ----

// The player and his companions have gauges of their own.
void OnActorHp(CGameMode& mode, Packet packet) {
  if (IsAboutPlayer(packet) || CClientContext::GetInstance().IsMyCompanionId(packet.I32(2))) return;
  if (CGameActor* actor = FindSubject(mode, packet)) {
    actor->SendMsg(nullptr, AM_SHOW_HP_GAUGE, packet.I16(30), packet.I16(32));
  }
}

// Who fights on another side than the player bears a sign.
void ShowBattleSide(CGameMode& mode, CGameActor& actor) {
  if (actor.m_battleSide != CClientContext::GetInstance().m_battleSide) return mode.AttachWordDisplayWnd(actor);
  CloseActorWindow(actor.m_wordDisplayWnd);
}

void OnBattleSide(CGameMode& mode, Packet packet) {
  const std::uint8_t side = packet.U8(30);
  if (IsAboutPlayer(packet)) {  // the others' sides may have been told before his
    CClientContext::GetInstance().m_battleSide = side;
    for (CGameActor* actor : mode.m_world->m_actors) {
      if (actor->m_battleSide != 0 || side == 0) ShowBattleSide(mode, *actor);
    }
  } else if (CGameActor* actor = FindSubject(mode, packet)) {
    actor->m_battleSide = side;
    ShowBattleSide(mode, *actor);
  }
}

void OnBalloonStyle(CGameMode& mode, Packet packet) {
  if (IsAboutPlayer(packet)) {
    CClientContext::GetInstance().m_balloonStyle = packet.U8(6);
  } else if (CGameActor* actor = FindSubject(mode, packet)) {
    actor->m_actorValue = packet.I16(6);
  }
}

// ---- Windows about an actor ----

void OnNpcAsksForText(CGameMode& mode, Packet packet) {
  if (packet.U32(2) != 0 && !FindSubject(mode, packet)) {
    mode.SendMsg(MM_CLOSE_NPC_WINDOWS);
    return;
  }
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (windows.MakeWindow(kWndNpcTextEditDialog)) windows.Tell(kWndNpcTextEditDialog, UM_SETNAID, packet.U32(2));
}

void OnMonsterInfo(CGameMode&, Packet packet) {
  constexpr int kWithoutSheet[] = {1285, 1286, 1287, 1829, 1830};
  if (std::ranges::count(kWithoutSheet, packet.I16(2))) return;
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (windows.MakeWindow(kWndMonsterInfo)) windows.Tell(kWndMonsterInfo, UM_SHOWMONSTER, ToMsgArg(&packet));
}

constexpr Route kActorLookRoutes[] = {
    {0x0088, OnActorStopped},   {0x009C, OnActorTurned},
    {0x00C0, OnActorEmotion},   {0x00C3, OnOldLookChange},
    {0x0119, OnActorOptions},   {0x0148, OnActorRisen},
    {0x018C, OnMonsterInfo},    {0x01AB, OnActorValue},
    {0x01B0, OnNpcLookChange},  {0x01D2, OnActorDelay},
    {0x01D4, OnNpcAsksForText}, {0x01D7, OnLookChange},
    {0x01FF, OnActorPlaced},    {0x0220, ModeHandler<&CGameMode::OnMarkedIdUpdate>},
    {0x0229, OnActorOptions},   {0x028A, ModeHandler<&CGameMode::OnActorEffectState>},
    {0x02DD, OnBattleSide},     {0x02E0, OnActorHp},
    {0x02EF, OnBalloonStyle},   {0x08CD, OnActorStopped},
};

}  // namespace

void CGameMode::OnMarkedIdUpdate(Packet packet) {
  const std::uint32_t id = packet.U32(2);
  if (packet.U32(6) == 0) {
    std::erase(m_markedIds, id);
  } else if (!IsMarkedId(id)) {
    m_markedIds.push_back(id);
  }
}

void CGameMode::OnActorEffectState(Packet packet) {
  ApplyEffectState(packet.U32(2), packet.U32(6), packet.I32(10), packet.U32(14));
}

Routes GetActorLookRoutes() { return kActorLookRoutes; }
