#include <algorithm>
#include <cmath>

#include "actors/pc/player.h"
#include "data/scripts/lua_host.h"
#include "effects/words.h"
#include "game/game_run.h"
#include "particles/effect_mgr.h"
#include "particles/emitter_effect.h"
#include "particles/emitter_script.h"
#include "particles/particle.h"
#include "render/draw_lists.h"
#include "world/world.h"

namespace {

class ParticleEffects : public GameRun {
 protected:
  static CEffectMgr& Effects() { return *CEffectMgr::GetInstance(); }
  static CPlayer& Robin() { return *Mode().m_world->m_player; }
  static int CountLent() { return CEffectMemoryMgr::GetInstance()->CountLent(); }
  static CEffect* Spawn(int effectId) { return Effects().SpawnEffect(kAccountId, effectId, Robin().m_pos); }
  static void Tick(int ticks) {
    for (int i = 0; i < ticks; ++i) Effects().Process();
  }
  static void Set(int setting, double value) {
    Context().m_luaHost->CallFunc("SetEffectInfo", "ddl", 0, setting, value);
  }
};

TEST_F(ParticleEffects, EveryIdShowsSomethingAndReturnsItsParticles) {
  Effects().DeleteAll();
  Robin().m_auraOrbKind = 3, Robin().m_auraOrbLevel = 2;
  int registered = 0;
  for (int id = -1; id < 1100; ++id) {
    CEffect* effect = Spawn(id);
    if (!effect) continue;
    SCOPED_TRACE(id);
    ++registered;
    effect->m_targetPos = Robin().m_pos + Vec3{40, 0, 0};
    effect->SetOrbCount(5);
    bool wasSeen = false;
    for (int tick = 0; tick < 320 && Effects().HasEffect(kAccountId, id); ++tick) {
      for (const ParticlePtr& p : effect->m_particles) {
        const bool hasPicture =
            p->m_poolKind != CParticle::kPoolKind || (p->m_texture && p->m_texture->m_imageWidth > 1);
        wasSeen |= tick > 12 && p->m_alpha > 0 && hasPicture;
        ASSERT_TRUE(std::isfinite(fx::Transformed(p->m_corners[0], p->m_localMatrix).Length()));
      }
      if (tick % 100 == 15) {
        Step();
      } else {
        Tick(1);
      }
    }
    EXPECT_TRUE(wasSeen);
    Effects().RemoveEffect(kAccountId, id);
    Step();
    EXPECT_EQ(CountLent(), 0);
  }
  EXPECT_EQ(registered, 58);
  EXPECT_EQ(boxes, std::vector<std::string>());
}

TEST_F(ParticleEffects, EndWhenTheirTimeOrTheirOwnerIsGone) {
  for (const auto& [id, ticks] : {std::pair{984, 60}, {990, 100}, {600, 200}, {298, 300}, {991, 300}, {1002, 300}}) {
    const CEffect* effect = Spawn(id);
    Tick(ticks);
    EXPECT_EQ(Spawn(id), effect) << id;
    Tick(1);
    EXPECT_FALSE(Effects().HasEffect(kAccountId, id)) << id;
  }
  Spawn(997), Spawn(998);
  Tick(200);
  EXPECT_FALSE(Effects().HasEffect(kAccountId, 997));
  EXPECT_TRUE(Effects().HasEffect(kAccountId, 998));

  constexpr std::uint32_t kNobody = 5;
  Effects().SpawnEffect(kNobody, 200, Robin().m_pos);
  EXPECT_FALSE(Effects().SpawnEffect(kNobody, 978, Robin().m_pos));
  Effects().SpawnEffect(kNobody, 298, Robin().m_pos + Vec3{130, 0, 0});
  Tick(2);
  EXPECT_FALSE(Effects().HasEffect(kNobody, 200) || Effects().HasEffect(kNobody, 298));
}

TEST_F(ParticleEffects, ABottleFliesInAnArcWithFainterCopies) {
  CEffect& bottle = *Spawn(298);
  bottle.m_targetPos = Robin().m_pos + Vec3{0, 0, -50};
  Tick(14);  // of 26
  const Vec3 place = fx::Transformed({}, bottle.m_particles[0]->m_localMatrix) - Robin().m_pos;
  EXPECT_NEAR(place.y, -8 - 30, 0.1);
  EXPECT_NEAR(place.z, -28, 0.1);
  for (int i = 0; const int alpha : {255, 105, 80, 55}) EXPECT_EQ(bottle.m_particles[i++]->m_alpha, alpha);
  Tick(28);
  for (const ParticlePtr& p : bottle.m_particles) EXPECT_EQ(p->m_alpha, 0);
}

TEST_F(ParticleEffects, ThingsAndLightsStandUpright) {
  static int upright, hanging;
  Effects().DeleteAll();
  for (const int id : {298, 984, 976, 977}) {
    Spawn(id)->m_targetPos = Robin().m_pos + Vec3{0, 0, -50};
    upright = hanging = 0;
    g_queueHook = [](const RPFace& face) {
      const auto [top, foot] = std::ranges::minmax(std::span(face.verts, face.numVerts), {}, &TLVertex::v);
      ++(top.y < foot.y ? upright : hanging);
    };
    for (int tick = 0; tick < 800 && upright + hanging == 0; ++tick) Tick(1), Effects().Render();
    g_queueHook = nullptr;
    EXPECT_TRUE(upright > 0 && hanging == 0) << id;
    Effects().RemoveEffect(kAccountId, id);
  }
}

TEST_F(ParticleEffects, TheMapsScriptSetsUpItsEmittersWithinBounds) {
  CEmitterEffect* fireflies = Effects().GetEmitter(0);
  ASSERT_TRUE(fireflies);
  Step(2);
  EXPECT_EQ(fireflies->m_textureName, "effect\\firefly.bmp");
  EXPECT_EQ(fireflies->m_particles.size(), 10u);
  EXPECT_GT(std::ranges::count(fireflies->m_particles, 255, &CParticle::m_alpha), 2);
  EXPECT_FALSE(Effects().GetEmitter(5));

  Set(14, 1e300);
  EXPECT_EQ(std::ssize(fireflies->m_particles), CEmitterEffect::kMostParticles);
  Set(1, 9);  // two numbers short
  EXPECT_EQ(fireflies->m_velocityMin.x, -2);
  const CEmitterEffect* second = Effects().GetEmitter(1);
  Effects().RemoveEffect(0, 974);
  EXPECT_FALSE(Effects().GetEmitter(0));
  EXPECT_EQ(Effects().GetEmitter(1), second);
}

TEST_F(ParticleEffects, AnEmptyPoolShowsLessAndGoesOn) {
  std::vector<ParticlePtr> all;
  while (ParticlePtr particle = AllocParticle({}, 0)) all.push_back(std::move(particle));
  all.resize(all.size() - 30);
  const CEffect *some = Spawn(978), *none = Spawn(986);
  Step(2);
  EXPECT_EQ(some->m_particles.size(), 30u);
  EXPECT_TRUE(none->m_particles.empty());
}

TEST(EmitterScript, IsNamedAfterItsMap) {
  EXPECT_EQ(GetMapBaseName("0041@tower.rsw"), "1@tower");
  EXPECT_EQ(GetMapBaseName("1@tower.rsw"), "1@tower");
  EXPECT_EQ(GetMapBaseName("a\\b.rsw"), "");
  EXPECT_EQ(MakeEmitterInfoName("1@tower"), "_1tower_emitterInfo");
}

}  // namespace
