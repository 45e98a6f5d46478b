// Somebody has used a skill on a cell.
#include "data/client_context.h"
#include "effects/effect_id.h"
#include "packets/skills/stage.h"
#include "res/wave.h"

namespace stage {
namespace {

// The middle cell gets none.
void ShootVolley(CGameMode& mode, const Vec3& from, int x, int y) {
  constexpr float kDelay = 18;
  constexpr Point kAround[] = {{1, 0}, {1, 1}, {1, -1}, {-1, 0}, {-1, 1}, {-1, -1}, {0, 1}, {0, -1}};
  mode.CreateArrowEffect(from, from, kDelay);
  for (const Point step : kAround) mode.CreateArrowEffect(from, mode.GetWorldPos(x + step.x, y + step.y), kDelay);
}

void SpreadCloud(CGameMode& mode, const Vec3& middle) {
  constexpr float kOffsets[] = {-10, -6, -2, 2, 6, 10};
  for (const float z : kOffsets) {
    for (const float x : kOffsets)
      mode.SpawnDummyEffectLauncher({middle.x + x, middle.y, middle.z + z}, kEffectPoisonBubbles, 400);
  }
}

void ShowOnGround(CGameMode& mode, CGameActor* source, const GroundSkillInfo& skill) {
  const Vec3 place = mode.GetWorldPos(skill.x, skill.y);
  const auto lay = [&](int effectId, int lifetime) { mode.SpawnDummyEffectLauncher(place, effectId, lifetime); };
  switch (skill.skillId) {
    case 47:
      if (source) ShootVolley(mode, source->m_pos, skill.x, skill.y);
      break;
    case 362:
      return PlayWave("effect\\바실리카.wav");
    case 369:
      return PlayWave("effect\\가스펠.wav");
    case 541:
      return lay(kEffectThunderStormSprite, 200);
    case 2301:
      return PlayWave("effect\\chaospanic.wav");
    case 2302:
      return PlayWave("effect\\maelstrom.wav");
    case 2303:
      return PlayWave("effect\\bloodylust.wav");
    case 2317:
      Launch(source, kEffectBlueRings);
      for (int i = 0; i < 3; ++i) lay(kEffectRedRays, 210);
      return PlayWave("effect\\LG_OVERBRAND.wav");
    case 2417:
      if (!LaunchAt(source, kEffectWhitePointer, place)) break;
      Shake();
      return PlayWave("effect\\invisibility.wav");
    case 2422:
      PlayWave("effect\\안식의자장가.wav");
      LaunchAt(source, kEffectSong, place);
      break;
    case 2446:
      PlayWave("effect\\G가시나무덫.wav");
      Launch(source, kEffectBlueRings);
      return lay(kEffectPitcherPlants, 150);
    case 2449:
      PlayWave("effect\\S사이킥웨이브.wav");
      Launch(source, kEffectBlueRings);
      return lay(kEffectGinsengs, 150);
    case 2450:
      Launch(source, kEffectBlueRings);
      PlayWave("effect\\S클라우드킬.wav");
      return SpreadCloud(mode, place);
    case 2483:
      PlayWave("effect\\G가시나무덫.wav");
      return lay(kEffectGardenKeepers, 150);
    case 2518:
      Launch(source, kEffectBlueRings);
      lay(kEffectBlueRings, 300);
      lay(kEffectBlueRays, 200);
      lay(kEffectBluePillars, 999);
      return PlayWave("effect\\SR_RIDEINLIGHTNING.wav");
  }
}

}  // namespace
}  // namespace stage

void CGameMode::OnGroundSkill(Packet packet) {
  const GroundSkillInfo skill{.skillId = packet.U16(2),
                              .startTime = packet.U32(14),
                              .x = packet.I16(10),
                              .y = packet.I16(12),
                              .level = packet.I16(8)};
  CGameActor* source = FindActorOrPlayer(packet.U32(4));
  if (source) source->SendMsg(nullptr, AM_GROUND_SKILL, ToMsgArg(&skill));
  if (CClientContext::IsMonsterActor(source)) return stage::CheckMonsterAction(*source, skill.skillId);
  stage::Shout(*this, skill.skillId, source, skill.level);
  stage::ShowOnGround(*this, source, skill);
}
