// The effects by which a unit of a skill shows itself for as long as it lies there.
#include <algorithm>

#include "actors/objects/skill.h"
#include "base/random.h"
#include "data/client_context.h"
#include "effects/effect_duration.h"
#include "effects/effect_id.h"
#include "effects/qrv_effect.h"
#include "game/game_mode.h"
#include "particles/effect_mgr.h"
#include "res/wave.h"
#include "world/world.h"

namespace {

enum LoopRule {
  kKept,     // one effect that never runs out
  kRenewed,  // launched again `margin` ticks before its end
  kCounted,  // nothing is launched
  kRaining,  // all over the unit's range
};

struct UnitLoop {
  int kind;
  LoopRule rule;
  int effect, margin = 0;
  const char* wave = nullptr;
  std::optional<std::array<int, 3>> color{};
};

constexpr char kFireWave[] = "effect\\EF_FireWall.wav";

// clang-format off
constexpr UnitLoop kUnitLoops[] = {
    {131, kKept, 319}, {132, kKept, 318}, {135, kKept, 138}, {197, kKept, 138}, {141, kKept,  74}, {195, kKept,  74},
    {196, kKept,  74}, {146, kKept, 171}, {224, kKept, 171}, {154, kKept, 239}, {155, kKept, 240}, {156, kKept, 241},
    {157, kKept, 242}, {158, kKept, 278}, {159, kKept, 279}, {160, kKept, 280}, {161, kKept, 281}, {162, kKept, 282},
    {163, kKept, 283}, {164, kKept, 284}, {165, kKept, 285}, {166, kKept, 277}, {167, kKept, 286}, {168, kKept, 287},
    {169, kKept, 288}, {170, kKept, 289}, {171, kKept, 290}, {172, kKept, 291}, {173, kKept, 292}, {174, kKept, 293},
    {175, kKept, 294}, {177, kKept, 302}, {179, kKept, 370}, {180, kKept, 374}, {182, kKept, 405}, {183, kKept, 404},
    {184, kKept, 522}, {185, kKept, 517}, {187, kKept, 620}, {188, kKept, 631}, {199, kKept, 674}, {200, kKept, 671},
    {201, kKept, 672}, {203, kKept, 142}, {204, kKept, 822}, {225, kKept, 772}, {226, kKept, 783}, {227, kKept, 784},
    {238, kKept, 939},

    {126, kRenewed, 315, 7}, {127, kRenewed,  25, 7}, {237, kRenewed,  25, 7}, {128, kRenewed,  36, 8},
    {129, kRenewed, 316, 8}, {130, kRenewed,  91, 8}, {136, kRenewed,  97, 8}, {142, kRenewed,  95, 20},
    {178, kRenewed, 341, 8}, {189, kRenewed, 634, 1}, {190, kRenewed, 638, 1}, {191, kRenewed, 639, 1},
    {192, kRenewed, 640, 1}, {193, kRenewed, 641, 1}, {194, kRenewed, 642, 1}, {202, kRenewed, 883, 7},
    {205, kRenewed, 825, 8}, {206, kRenewed, 827, 8}, {207, kRenewed, 828, 8}, {208, kRenewed, 829, 8},
    {218, kRenewed, 856, 8, "effect\\REVERBERATION.wav"},
    {219, kRenewed, 857, 8, "effect\\rainstorm.wav"},
    {220, kRenewed, 920, 7}, {221, kRenewed, 926, 7},
    {222, kRenewed, 860, 8, "effect\\POEMOFNETHERWORLD.wav"},
    {228, kRenewed, 929, 1, "effect\\S워머.wav"},
    {230, kRenewed, 912, 1},
    {231, kRenewed, 916, 1, kFireWave}, {240, kRenewed, 916, 1, kFireWave}, {241, kRenewed, 916, 1, kFireWave},
    {232, kRenewed, 917, 1, kFireWave}, {233, kRenewed, 918, 1, kFireWave},
    {234, kRenewed, 919, 1, "effect\\G가시나무덫.wav"},
    {235, kRenewed, 921, 1, "effect\\S스펠피스트.wav"},
    {239, kRenewed, 465, 1},
    {242, kRenewed, 916, 1, kFireWave, {{20, 20, 180}}},
    {243, kRenewed, 916, 1, kFireWave, {{20, 180, 20}}},
    {244, kRenewed, 916, 1, kFireWave, {{40, 40, 40}}},

    {210, kCounted, 739, 1}, {211, kCounted, 740, 1}, {212, kCounted, 741, 1}, {213, kCounted, 742, 1},
    {214, kCounted, 743, 1}, {215, kCounted, 743, 1}, {216, kCounted, 743, 1}, {217, kCounted, 743, 1},

    {245, kRaining, 959}, {246, kRaining, 964}, {247, kRaining, 975}, {248, kRaining, 992},
    {249, kRaining, 993}, {250, kRaining, 994}, {251, kRaining, 995}, {252, kRaining, 1007},
};
// clang-format on

float DrawFifths() { return static_cast<float>(GameRand() % 11) * 0.2f; }

}  // namespace

bool CSkill::OnProcess() {
  constexpr int kQuakeKind = 203;
  UpdateAttachedWindows();
  ProcessDelayedMsgs();
  ShowShockWave();
  if (m_isEffectMissing && CClientContext::GetInstance().m_isEffectOn) {
    m_isEffectMissing = false;
    m_effectCounter = kLongAgo;
  }
  const int kind = GetEffectiveJob();
  if (const auto* loop = std::ranges::find(kUnitLoops, kind, &UnitLoop::kind); loop != std::end(kUnitLoops)) {
    const int effectId =
        kind == kOpenPortalKind && CClientContext::GetInstance().m_isEffectOn ? kEffectCloudyPortal : loop->effect;
    if (loop->rule == kKept) {
      KeepEffect(effectId);
      if (kind == kQuakeKind && m_loopEffect) GetGameMode()->SendMsg(MM_SHAKE_VIEW);
    } else if (loop->rule == kRaining) {
      Rain(effectId);
    } else if (IsDue(effectId, loop->margin) && loop->rule == kRenewed) {
      CQrvEffect* effect = LaunchEffect(effectId);
      m_isEffectMissing = !effect;
      if (loop->wave) PlayWave(loop->wave);
      if (const auto& color = loop->color; effect && color)
        effect->SetColorOverride((*color)[0], (*color)[1], (*color)[2]);
    }
  }
  ++m_effectCounter;
  return true;
}

void CSkill::KeepEffect(int effectId) {
  constexpr int kReprieve = 21, kLongEnough = 1 << 30;
  if (!m_loopEffect) m_loopEffect = LaunchEffect(effectId);
  if (m_loopEffect && m_loopEffect->m_duration < kLongEnough) m_loopEffect->m_duration += kReprieve;
}

// Starts the count again when it is.
bool CSkill::IsDue(int effectId, int margin) {
  if (std::cmp_less(m_effectCounter, GetEffectDuration(effectId) - margin)) return false;
  m_effectCounter = 0;
  return true;
}

void CSkill::Rain(int effectId) {
  constexpr int kMargin = 20, kLargestRange = 20;
  constexpr float kSpacing = 6;
  CEffectMgr* particles = CEffectMgr::GetInstance();
  if (particles && particles->IsRegistered(effectId)) particles->SpawnEffect(m_unitGid, effectId, {});
  if (!IsDue(effectId, kMargin)) return;
  CGameMode& mode = *GetGameMode();
  const int range = std::clamp(m_unitRange, 0, kLargestRange);
  const float lift = effectId == 959 || effectId == 975 ? 20 : 0;
  for (int i = -range; i <= range; ++i) {
    for (int j = -range; j <= range; ++j) {
      Vec3 place;
      place.x = m_pos.x + kSpacing * static_cast<float>(i) + DrawFifths() - 1;
      place.z = m_pos.z + kSpacing * static_cast<float>(j) + DrawFifths() - 1;
      place.y = mode.m_world->m_attr->GetHeight(place.x, place.z) + lift - 2 * DrawFifths();
      mode.SpawnDummyEffectLauncher(place, effectId, GetEffectDuration(effectId));
    }
  }
}
