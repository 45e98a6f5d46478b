// The orbs that a character has gathered, circling it; and a ring of fog that moves the same way.
#include <algorithm>
#include <utility>

#include "actors/game_actor.h"
#include "effects/effect_id.h"
#include "particles/makers.h"
#include "particles/particle.h"
#include "particles/placement.h"

namespace fx {
namespace {

struct OrbLook {
  int effectId;
  const char* texture;
  float size;
};
constexpr OrbLook kOrbLooks[] = {
    {kEffectSpiritSpheres, "effect\\thunder_center.bmp", 0.8f},
    {kEffectFireOrb, "effect\\FireOrb.bmp", 2.3f},
    {kEffectLightningOrb, "effect\\LightningOrb.bmp", 2.3f},
    {kEffectWaterOrb, "effect\\WaterOrb.bmp", 1.3f},
    {kEffectStoneOrb, "effect\\StoneOrb.bmp", 2.3f},
    {kEffectFogRing, "effect\\fog1.tga", 6},
};

// An orb (m_subIndex) is a body and its glow. m_intParam0 is the phase of its bobbing, m_floatParam0 the circle's
// radius, m_floatParam1 how much and how fast it bobs, m_floatParam2 its height.
class CEnergyOrbEffect : public CEffect {
 public:
  void SetOrbCount(int count) override {
    count = std::clamp(count, 0, kMostOrbs);
    if (std::exchange(m_orbCount, count) != count) Init();
  }

  void Init() override {
    for (int orb = 0; orb < m_orbCount; ++orb) {
      const int phase = Rand(360);
      const int bob = Rand(3);
      for (const int half : {kBody, kGlow}) {
        CParticle* p = AddParticle(half, orb);
        if (!p) return;
        p->m_angle = orb * (360 / m_orbCount);
        p->m_alpha = 0, p->m_speed = 0.15f;
        p->m_floatParam0 = 8, p->m_intParam0 = phase, p->m_floatParam1 = bob, p->m_floatParam2 = -12;
        if (half == kBody) p->m_destBlend = kBlendInvSrcAlpha;
      }
    }
  }

 private:
  static constexpr int kMostOrbs = 100, kBody = 0, kGlow = 1;

  void InitParticle(CParticle& p) override {
    const auto look = std::ranges::find(kOrbLooks, m_effectId, &OrbLook::effectId);
    if (look == std::end(kOrbLooks)) return;
    p.SetTexture(look->texture);
    p.m_size = look->size;
    if (m_effectId == kEffectSpiritSpheres) {
      if (p.m_index == kBody) {
        p.SetColor(0, 0, 255);
      } else {
        p.SetColor(255, 255, 0);
      }
    }
    if (m_effectId == kEffectFogRing) {
      p.m_speed = 0.05f, p.m_floatParam0 = 4, p.m_floatParam1 = 0, p.m_floatParam2 = -8;
      p.m_destBlend = kBlendInvSrcAlpha;
    }
  }

  void RenderParticles() override {
    const CGameActor* owner = FindEffectActor(m_ownerId);
    if (!owner || !owner->IsUnseen()) CEffect::RenderParticles();  // they would betray who hides
  }

  void OnParticleUpdate(CParticle& p) override {
    if (p.m_age <= 200) ++p.m_alpha;
    if ((p.m_angle += p.m_speed * 5) > 360) p.m_angle -= 360;
    p.m_intParam0 = Whole(p.m_intParam0 + p.m_floatParam1) % 360;
    const float pulse = Sin(p.m_intParam0);
    const float size = p.m_size + pulse * p.m_size * 0.1f + (p.m_index == kBody ? p.m_size * 0.1f : 0);
    const float bob = 0.6f * pulse, radius = p.m_floatParam0 + bob;
    const Vec3 offset{radius * Cos(p.m_angle), bob * p.m_floatParam1 + p.m_floatParam2, radius * Sin(p.m_angle)};
    p.m_localMatrix = Placement().Stretch(size, size, size).TiltToCamera().TurnX(180).Move(offset);
  }

  int m_orbCount = 0;
};

}  // namespace

EffectPtr MakeEnergyOrbEffect() { return std::make_unique<CEnergyOrbEffect>(); }

}  // namespace fx
