#pragma once

#include "base/random.h"
#include "data/client_context.h"
#include "game/game_mode.h"
#include "world/world.h"

// The player's pet, when it is in sight, says and shows what it thinks of an event: so many times in a hundred.
inline void LetPetRemark(CGameMode& mode, int event, int chance = 100) {
  CClientContext& context = CClientContext::GetInstance();
  if (context.m_petId == -1 || !mode.m_world->FindActorById(context.m_petId)) return;
  if (chance < 100 && GameRand() % 100 >= chance) return;
  const int hunger = CClientContext::GetPetHungerGrade(context.m_petHunger);
  const int intimacy = CClientContext::GetPetIntimacyGrade(context.m_petIntimacy);
  mode.SendMsg(MM_PET_ACT, context.MakePetTalkId(context.m_petClass, event, hunger));
  mode.SendMsg(MM_PET_ACT, context.GetPetEmotionCode(hunger, intimacy, event));
}
