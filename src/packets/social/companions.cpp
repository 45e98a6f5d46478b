// The companions that fight beside the player: homunculus, mercenary, and the one that has only a gauge.
#include <initializer_list>
#include <string>
#include <utility>

#include "actors/game_actor.h"
#include "app/messages.h"
#include "data/client_context.h"
#include "data/context/tell_window.h"
#include "game/notices.h"
#include "packets/routes.h"
#include "packets/social/food.h"
#include "ui/window_id.h"
#include "world/world.h"

namespace {

// A packet of one parameter's number and its value.
void SetCompanionParameter(Packet packet, std::initializer_list<std::pair<int, int&>> parameters) {
  for (const auto& [number, value] : parameters) {
    if (number == packet.U16(2)) value = packet.I32(4);
  }
}

// ---- The homunculus ----

void WarnOfStarving() {
  CClientContext& context = CClientContext::GetInstance();
  const int hunger = context.m_homunHunger;
  if (hunger > 10) context.m_homunHungerShown = 0;  // it has been fed
  if ((hunger != 1 && hunger != 5 && hunger != 10) || hunger == context.m_homunHungerShown) return;
  context.m_homunHungerShown = hunger;
  Chat(GetMsgString(kTextHomunculusIsStarving), kChatRed);
}

void OnHomunSheet(CGameMode&, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  context.m_homunName = packet.Text(2, 24);
  context.m_homunRenamed = packet.U8(26) & 1;
  context.m_homunLevel = packet.U16(27);
  context.m_homunHunger = packet.U16(29);
  context.m_homunIntimacy = packet.U16(31);
  context.m_homunAccessory = packet.U16(33);
  for (std::size_t i = 0; i < context.m_homunStats.size(); ++i) context.m_homunStats[i] = packet.U16(35 + 2 * i);
  context.m_homunHp = packet.U16(51);
  context.m_homunMaxHp = packet.U16(53);
  context.m_homunSp = packet.U16(55);
  context.m_homunMaxSp = packet.U16(57);
  context.m_homunExp = packet.I32(59);
  context.m_homunNextExp = packet.I32(63);
  context.m_homunSkillPoint = packet.U16(67);
  context.m_homunAttackRange = packet.U16(69);
  context.RefreshHomunInfoWnd();
  context.InvalidateAllWindows();
  RefreshWindow(kWndSkillListHomun);
  WarnOfStarving();
}

void OnHomunFed(CGameMode& mode, Packet packet) {
  constexpr int kEat = 29, kDisappointed = 4;
  CClientContext& context = CClientContext::GetInstance();
  if (packet.U8(2) != 0) {
    context.m_homunPendingCommand = kEat;
    return;
  }
  TellOfMissingFood(packet.U16(3));
  if (CGameActor* homun = mode.m_world->FindActorById(context.m_homunId)) {
    homun->SendMsg(nullptr, AM_EMOTION, kDisappointed);
  }
}

void OnHomunState(CGameMode& mode, Packet packet) {
  enum { kIsOwn, kIntimacy, kHunger, kAccessory };
  CClientContext& context = CClientContext::GetInstance();
  const int kind = packet.U8(3), id = packet.I32(4), value = packet.I32(8);
  CGameActor* homun = mode.m_world->FindActorById(id);
  if (homun && kind <= kHunger) context.m_homunActorValue = homun->GetEffectiveJob();
  switch (kind) {
    case kIsOwn:
      context.m_homunId = id;
      if (homun) context.m_homunKnown = 1;
      break;
    case kIntimacy:
      context.m_homunIntimacy = value;
      context.RefreshHomunInfoWnd();
      if (context.IsSpecialAccount(CClientContext::kTestsCompanions)) Chat(std::to_string(value), kHomunIntimacyColor);
      break;
    case kHunger:
      context.m_homunHunger = value;
      context.RefreshHomunInfoWnd();
      if (context.IsSpecialAccount(CClientContext::kTestsCompanions))
        Chat(FormatToString("Full : %d", value), kHomunHungerColor);
      break;
    case kAccessory:
      if (!homun) break;
      context.m_homunAccessory = value;
      if (value == 0) homun->SetJobLook(homun->GetEffectiveJob());
      if (context.IsHomunId(id)) context.RefreshHomunInfoWnd();
      break;
  }
}

void OnHomunParameter(CGameMode&, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  SetCompanionParameter(packet, {{1, context.m_homunExp}, {5, context.m_homunHp}, {7, context.m_homunSp}});
  context.RefreshHomunInfoWnd();
}

// ---- The mercenary ----

void OnMercenarySheet(CGameMode& mode, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  context.m_merSkillList.clear();
  context.m_merId = packet.I32(2);
  context.m_merKnown = 1;
  if (const CGameActor* actor = mode.m_world->FindActorById(packet.U32(2))) {
    context.m_merActorValue = actor->GetEffectiveJob();
  }
  for (std::size_t i = 0; i < context.m_merStats.size(); ++i) context.m_merStats[i] = packet.I16(6 + 2 * i);
  context.m_merName = packet.Text(22, 24);
  context.m_merLevel = packet.I16(46);
  context.m_merHp = packet.I32(48);
  context.m_merMaxHp = packet.I32(52);
  context.m_merSp = packet.I32(56);
  context.m_merMaxSp = packet.I32(60);
  context.m_merExpireTime = packet.U32(64);
  context.m_merLoyalty = packet.I16(68);
  context.m_merSummons = packet.I32(70);
  context.m_merKills = packet.I32(74);
  context.m_merAttackRange = packet.I16(78);
  context.RefreshMerInfoWnd();
}

void OnMercenaryParameter(CGameMode&, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  if (context.m_merId == -1) return;  // he may be hurt out of sight
  SetCompanionParameter(packet, {{5, context.m_merHp},
                                 {6, context.m_merMaxHp},
                                 {7, context.m_merSp},
                                 {8, context.m_merMaxSp},
                                 {41, context.m_merStats[0]},
                                 {49, context.m_merStats[2]},
                                 {53, context.m_merStats[6]},
                                 {165, context.m_merStats[7]},
                                 {189, context.m_merKills},
                                 {190, context.m_merLoyalty}});
  context.RefreshMerInfoWnd();
}

// ---- The fourth ----

void ShowFourthCompanionGauge(CGameMode& mode) {
  const CClientContext& context = CClientContext::GetInstance();
  if (CGameActor* actor = mode.m_world->FindActorById(context.m_fourthCompanionId)) {
    actor->SendMsg(nullptr, AM_SHOW_HP_GAUGE, context.m_fourthCompanionHp, context.m_fourthCompanionMaxHp);
  }
}

void OnFourthCompanionSheet(CGameMode& mode, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  context.m_fourthCompanionId = packet.I32(2);
  context.m_fourthCompanionHp = packet.I32(6);
  context.m_fourthCompanionMaxHp = packet.I32(10);
  context.m_fourthCompanionSp = packet.I32(14);
  context.m_fourthCompanionMaxSp = packet.I32(18);
  ShowFourthCompanionGauge(mode);
}

void OnFourthCompanionParameter(CGameMode& mode, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  if (context.m_fourthCompanionId == -1) return;
  SetCompanionParameter(packet, {{5, context.m_fourthCompanionHp},
                                 {6, context.m_fourthCompanionMaxHp},
                                 {7, context.m_fourthCompanionSp},
                                 {8, context.m_fourthCompanionMaxSp}});
  ShowFourthCompanionGauge(mode);
}

constexpr Route kCompanionRoutes[] = {
    {0x022E, OnHomunSheet},           {0x022F, OnHomunFed},
    {0x0230, OnHomunState},           {0x07DB, OnHomunParameter},
    {0x029B, OnMercenarySheet},       {0x02A2, OnMercenaryParameter},
    {0x081D, OnFourthCompanionSheet}, {0x081E, OnFourthCompanionParameter},
};

}  // namespace

Routes GetCompanionRoutes() { return kCompanionRoutes; }
