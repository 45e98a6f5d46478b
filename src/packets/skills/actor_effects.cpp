// Effects and numbers that the server puts on an actor.
#include <algorithm>
#include <limits>

#include "actors/pc/player.h"
#include "data/client_context.h"
#include "data/jobs/job_rules.h"
#include "effects/effect_id.h"
#include "packets/own_value.h"
#include "packets/routes.h"
#include "packets/skills/stage.h"
#include "world/world.h"

namespace stage {
namespace {

// ---- Numbers ----

struct NumberedEffect {
  int effectId;
  std::uint32_t argb;
};
constexpr NumberedEffect kNumberedEffects[] = {
    {kEffectHealingPuffs, kHpColor},
    {kEffectBluePuffs, kSpColor},
    {657, 0xFF00FF00},
    {658, 0xFF0000FF},
    {659, 0xFFFF0000},
    {660, 0xFFFF00FF},
    {661, 0xFF000000},
    {662, 0xFFFFFFFF},
    {663, 0xFFFFFF00},
    {664, 0xFFFF55B1},
};

int AddWithinInt(std::int64_t a, int b) {
  return static_cast<int>(
      std::clamp<std::int64_t>(a + b, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
}

void ShowNumberedEffect(CGameActor& actor, int effectId, int number) {
  CClientContext& context = CClientContext::GetInstance();
  if (actor.IsPlayer() && effectId == kEffectHealingPuffs) context.SetHp(AddWithinInt(context.m_hp, number));
  if (actor.IsPlayer() && effectId == kEffectBluePuffs) context.SetSp(AddWithinInt(context.m_sp, number));
  const auto row = std::ranges::find(kNumberedEffects, effectId, &NumberedEffect::effectId);
  if (row != std::end(kNumberedEffects)) ShowNumber(actor, number, row->argb);
  Launch(&actor, effectId);
}

void OnRecovery(CGameMode& mode, Packet packet) {
  const int kind = packet.I16(2);
  if (kind == OwnValue::kHp || kind == OwnValue::kSp)
    ShowNumberedEffect(mode.GetPlayer(), kind == OwnValue::kHp ? kEffectHealingPuffs : kEffectBluePuffs, packet.I16(4));
}

void OnNumberedEffect(CGameMode& mode, Packet packet) {
  if (CGameActor* actor = mode.FindActorOrPlayer(packet.U32(2)))
    ShowNumberedEffect(*actor, packet.I32(6), packet.I32(10));
}

// ---- Plain effects ----

// The player's own come with the values that cause them.
void OnEffectOfKind(CGameMode& mode, Packet packet) {
  constexpr int kEffects[] = {
      kEffectAngel,  kEffectJobLevelUp, kEffectRefiningFailed,    kEffectRefiningDone, 0,
      kEffectBrewed, kEffectBrewSpoilt, kEffectAngelWithFeathers, kEffectGreenSpikes,  kEffectAngelInSilk};
  const std::uint32_t kind = packet.U32(6);
  if (kind < std::size(kEffects) && kEffects[kind] != 0)
    Launch(mode.m_world->FindActorById(packet.U32(2)), kEffects[kind]);
}

void OnEffect(CGameMode& mode, Packet packet) { Launch(mode.FindActorOrPlayer(packet.U32(2)), packet.I32(6)); }

// The packet's actor, unless the player has switched effects off.
CGameActor* FindEffectBearer(const CGameMode& mode, Packet packet) {
  return CClientContext::GetInstance().m_isEffectOn ? mode.FindActorOrPlayer(packet.U32(2)) : nullptr;
}

void OnCongratulation(CGameMode& mode, Packet packet) {
  if (packet.U32(2) != 0) Launch(FindEffectBearer(mode, packet), kEffectWeddingShower);
}

void OnLinks(CGameMode& mode, Packet packet) {
  constexpr int kMostLinks = 5;
  CGameActor* source = FindEffectBearer(mode, packet);
  if (!source) return;
  for (int i = 0; i < kMostLinks; ++i) source->SendMsg(nullptr, AM_STOP_EFFECT, kEffectFlickeringBeam);
  for (int i = 0; i < kMostLinks; ++i) {
    if (const std::uint32_t targetId = packet.U32(6 + 4 * i)) LaunchLinked(*source, kEffectFlickeringBeam, targetId);
  }
}

// ---- Spheres that circle an actor ----

int GetSphereEffect(const CGameActor& actor) {
  const int job = actor.GetEffectiveJob();
  return job == 4038 ? kEffectSmallSpheres : job == 24 ? kEffectWhiteSpheres : kEffectSpiritSpheres;
}

// They would give a hidden actor away.
void ShowSpheres(CGameActor& actor, int effectId, int count, bool isOnlyWhenAbsent) {
  if (IsBodyOptionBit1(actor.m_effectState) || IsBodyOptionBit2(actor.m_effectState)) {
    actor.SendMsg(nullptr, AM_STOP_EFFECT, effectId);
  } else if (actor.m_gid != 0 && !(isOnlyWhenAbsent && actor.HasEffect(effectId))) {
    LaunchCounted(actor, effectId, count);
  }
}

void OnPlainSpheres(CGameMode& mode, Packet packet) {
  CGameActor* actor = FindEffectBearer(mode, packet);
  if (!actor) return;
  actor->SendMsg(nullptr, AM_STOP_EFFECT, kEffectSpiritSpheres);
  ShowSpheres(*actor, kEffectSpiritSpheres, packet.I16(6), packet.U16(8) != 0);
}

void OnSphereCount(CGameMode& mode, Packet packet) {
  CGameActor* actor = FindEffectBearer(mode, packet);
  if (!actor) return;
  actor->SendMsg(nullptr, AM_STOP_EFFECT, GetSphereEffect(*actor));
  ShowSpheres(*actor, GetSphereEffect(*actor), packet.I16(6), false);
}

void OnSpheresInSight(CGameMode& mode, Packet packet) {
  if (CGameActor* actor = FindEffectBearer(mode, packet))
    ShowSpheres(*actor, GetSphereEffect(*actor), packet.I16(6), true);
}

// ---- One catches the other's blade, and neither can move ----

void OnHold(CGameMode& mode, Packet packet) {
  constexpr int kUntilReleased = 99999999;
  CGameActor* source = mode.FindActorOrPlayer(packet.U32(2));
  CGameActor* target = mode.FindActorOrPlayer(packet.U32(6));
  const bool isHeld = packet.U32(10) != 0;
  if (isHeld && !(source && target)) return;
  if (source) {
    Pose(*source, 96, 4, 4, isHeld ? kUntilReleased : 1);
    source->SetHold(CGameActor::kCatchesBlade, isHeld);
  }
  if (target) target->SetHold(CGameActor::kBladeIsCaught, isHeld);
}

constexpr Route kActorEffectRoutes[] = {
    {0x013D, OnRecovery},       {0x019B, OnEffectOfKind},   {0x01CF, OnLinks},          {0x01D0, OnSphereCount},
    {0x01D1, OnHold},           {0x01E1, OnSpheresInSight}, {0x01EA, OnCongratulation}, {0x01F3, OnEffect},
    {0x0284, OnNumberedEffect}, {0x0440, OnPlainSpheres},
};

}  // namespace
}  // namespace stage

Routes GetActorEffectRoutes() { return stage::kActorEffectRoutes; }
