// The player's pet, its eggs, and what anybody's pet says and does.
#include <string>
#include <utility>

#include "actors/game_actor.h"
#include "app/messages.h"
#include "data/client_context.h"
#include "data/context/tell_window.h"
#include "data/jobs/job_rules.h"
#include "game/notices.h"
#include "packets/open_window.h"
#include "packets/routes.h"
#include "packets/social/food.h"
#include "windows/info/show_info.h"
#include "world/world.h"

namespace {

void SetPetHunger(int hunger) {
  CClientContext& context = CClientContext::GetInstance();
  context.m_petLastHunger = std::exchange(context.m_petHunger, hunger);
}

void OnPetSheet(CGameMode&, Packet packet) {
  constexpr int kEggMark = 10000;
  CClientContext& context = CClientContext::GetInstance();
  const std::string name = packet.Text(2, 24);
  const int isRenamed = packet.U8(26), level = packet.I16(27), hunger = packet.I16(29), intimacy = packet.I16(31),
            accessory = packet.U16(33);
  // A look into an egg leaves the pet that is out as it is.
  if (level >= kEggMark)
    return ShowPetEggInfo({name, level - kEggMark, hunger, intimacy, accessory != 0, isRenamed != 0});
  context.m_petClass = packet.I16(35);
  context.m_petName = name;
  context.m_petNameChanged = isRenamed;
  context.m_petLevel = level;
  SetPetHunger(hunger);
  context.m_petIntimacy = intimacy;
  context.m_petAccessory = accessory;
  RedrawWindow(kWndPetInfo);
}

// It is thankful as far as it was hungry before.
void OnPetFed(CGameMode& mode, Packet packet) {
  constexpr int kFeeding = 0;
  if (packet.U8(2) == 0) return TellOfMissingFood(packet.U16(3));
  CClientContext& context = CClientContext::GetInstance();
  const int hunger = CClientContext::GetPetHungerGrade(context.m_petLastHunger);
  const int intimacy = CClientContext::GetPetIntimacyGrade(context.m_petIntimacy);
  mode.SendMsg(MM_PET_ACT, context.MakePetTalkId(context.m_petClass, kFeeding, hunger));
  mode.SendMsg(MM_PET_ACT, context.GetPetEmotionCode(hunger, intimacy, kFeeding));
}

void SetPetIntimacy(int intimacy) {
  CClientContext& context = CClientContext::GetInstance();
  context.m_petIntimacy = intimacy;
  RedrawWindow(kWndPetInfo);
  const int job = context.GetEffectiveJob();
  if (IsPetKeeperJob(job) && intimacy < 100 && context.m_petHunger < 30)
    Chat(GetMsgString(kTextPetBearsGrudge), kPetGrudgeColor);
}

// The server tells this of every pet in sight.
void DressPet(CGameActor& pet, int accessory) {
  CClientContext& context = CClientContext::GetInstance();
  if (accessory != 0) {
    pet.SetActName(context.GetPetAccActName(accessory));
  } else {
    pet.SetJobLook(pet.GetEffectiveJob());
  }
  if (!context.IsPetId(static_cast<int>(pet.m_gid))) return;
  context.m_petAccessory = accessory;
  RedrawWindow(kWndPetInfo);
}

void OnPetState(CGameMode& mode, Packet packet) {
  enum { kIsOwn, kIntimacy, kHunger, kAccessory, kTrick, kIsPet };
  CClientContext& context = CClientContext::GetInstance();
  const int kind = packet.U8(2), value = packet.I32(7);
  if (kind == kIsOwn) context.m_petId = packet.I32(3);
  if (kind == kIntimacy) SetPetIntimacy(value);
  if (kind == kHunger) {
    SetPetHunger(value);
    RedrawWindow(kWndPetInfo);
  }
  CGameActor* pet = mode.m_world->FindActorById(packet.U32(3));
  if (!pet) return;
  if (kind <= kHunger) context.m_petClass = pet->GetEffectiveJob();
  if (kind == kIsOwn || kind == kHunger) pet->SendMsg(nullptr, AM_SHOW_HP_GAUGE);
  if (kind == kAccessory) DressPet(*pet, value);
  if (kind == kTrick) {
    pet->SetPetActKind(value);
    pet->SetState(kStateStand);
  }
  if (kind == kIsPet) pet->m_clevel = CGameActor::kPetLevel;
}

void OnPetEggs(CGameMode&, Packet packet) {
  const CClientContext& context = CClientContext::GetInstance();
  OpenAndTell(kWndPetEggList, UM_CLEAR);
  for (const Packet index : packet.Records(4, 2)) {
    if (!context.HasItemIndex(index.U16(0))) continue;
    const ITEM_INFO egg = context.GetItemByIndex(index.U16(0));
    UIWindowMgr::GetInstance().Tell(kWndPetEggList, UM_ADDITEM, ToMsgArg(egg.m_itemName.c_str()), egg.m_itemIndex);
  }
  TellWindow(kWndPetEggList, UM_REFRESH);
}

// The code's decimal digits are the pet's job, the event, its hunger, and how it is meant.
void OnPetPerformance(CGameMode& mode, Packet packet) {
  constexpr int kAsWritten = 1, kEmotion = 2;
  const CClientContext& context = CClientContext::GetInstance();
  CGameActor* pet = mode.m_world->FindActorById(packet.U32(2));
  if (!pet) return;
  const int code = packet.I32(6);
  if (code % 10 == kEmotion) {
    pet->SendMsg(nullptr, AM_EMOTION, code / 10);
    return;
  }
  const std::string talk = context.GetPetTalk(code / 1000, code / 10 % 10, code / 100 % 10);
  const std::string line = talk.empty() ? "" : context.FormatTalkLine(talk, packet.U32(2), code % 10 != kAsWritten);
  if (line.empty()) return;
  pet->SendMsg(nullptr, AM_SAY, ToMsgArg(line.c_str()));
  if (!context.m_isNoTalkMsgOn && !context.m_isNoTalkMsg2On) Chat(line, kChatOffWhite);
}

void OnTamingResult(CGameMode&, Packet packet) {
  UIWindowMgr::GetInstance().Tell(kWndPetTamingDeceive, UM_SETRESULT, 1, packet.U8(2) != 0 ? 7 : 3);
}

constexpr Route kPetRoutes[] = {
    {0x01A2, OnPetSheet}, {0x01A3, OnPetFed},         {0x01A4, OnPetState},
    {0x01A6, OnPetEggs},  {0x01AA, OnPetPerformance}, {0x01A0, OnTamingResult},
};

}  // namespace

Routes GetPetRoutes() { return kPetRoutes; }
