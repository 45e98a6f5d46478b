// Ribbons of cloud that turn and widen, and the storms that are made with them.
#include <algorithm>

#include "effects/effect_id.h"
#include "particles/makers.h"
#include "particles/placement.h"
#include "particles/strip.h"
#include "render/primitives.h"

namespace fx {
namespace {

constexpr int kDarkRibbonsId = 986, kBlueRibbonsId = 1000;

// Four ribbons (m_subIndex) of 21 segments. m_intParam0 is a ribbon's lean, m_intParam1 its sweep, m_floatParam0 its
// height, m_floatParam1 how far its outer edge hangs down.
class CRotateLineEffect : public CEffect {
 public:
  CRotateLineEffect() : CEffect(kTimed) {}
  void Init() override { AddRibbons(50, 3); }

 protected:
  void AddRibbons(int alpha, float sag) {
    for (int k = 0; k < 4; ++k) {
      const int lean = 80 + Rand(21);
      for (int i = 0; i < 21; ++i) {
        CParticle* p = AddParticle(i, k);
        if (!p) return;
        p->SetTexture("effect\\cloud11.tga");
        p->m_intParam1 = 30, p->m_alpha = alpha, p->m_angle = 90 * k, p->m_intParam0 = lean;
        p->m_size = 7 - k, p->m_floatParam0 = 28 - 5 * k, p->m_floatParam1 = sag;
      }
    }
  }

  void InitParticle(CParticle& p) override {
    if (m_effectId == kDarkRibbonsId) {
      p.SetColor(50, 50, 50);
      p.m_destBlend = kBlendInvSrcAlpha;
    }
    if (m_effectId == kBlueRibbonsId) {
      p.SetColor(100, 100, 255);
      p.m_size += 3;
    }
  }

  void OnParticleUpdate(CParticle& p) override {
    if (p.m_index == 0) {
      m_segAngle = Whole(p.m_angle), m_segSweep = p.m_intParam1, m_segAlpha = p.m_alpha, m_segSize = p.m_size;
    }
    p.m_angle = (m_segAngle += 5) % 360;
    p.m_intParam1 = m_segSweep = std::min(m_segSweep + 3, 180);
    if (p.m_age <= 12) {
      p.m_alpha = ++m_segAlpha;
    } else {
      p.m_size = m_segSize += 0.1f;
      if (p.m_age > 50) p.m_alpha = m_segAlpha = std::max(m_segAlpha - 1, 0);
    }
    const int angle = Whole(p.m_intParam1 / 21 * p.m_index + p.m_angle) % 360;
    m_strip.AddEdge(p, angle, -p.m_floatParam0, 1, p.m_floatParam1);
  }

  void OnParticleRender(CParticle& p) override { ParticleStrip::Render(p, p.m_index - 1); }

 private:
  // What each segment of a ribbon hands to the next.
  float m_segSize = 0;
  int m_segAngle = 0, m_segSweep = 0, m_segAlpha = 0;
  ParticleStrip m_strip;
};

// Two funnels of ten turning discs among the ribbons. Of a disc, m_floatParam0 and 1 are its funnel's width and height,
// m_floatParam2 the step to the next one, m_intParam0 the funnel's angle.
class CRotateBgEffect : public CRotateLineEffect {
 public:
  void Init() override {
    for (int funnel = 0; funnel < 2; ++funnel) {
      const int angle = Rand(360);
      for (int i = 0; i < 10; ++i) {
        CParticle* p = AddParticle(i, funnel);
        if (!p) return;
        p->m_group = kSwirl;
        p->SetTexture("effect\\storm2.tga");
        p->m_size = 2;
        p->SetColor(50, 50, 255);
        p->m_alpha = 0;
        p->m_floatParam0 = 40, p->m_floatParam1 = 30, p->m_floatParam2 = 5, p->m_intParam0 = angle;
      }
    }
    AddRibbons(0, 0);
  }

 private:
  static constexpr int kSwirl = 1;

  void OnParticleUpdate(CParticle& p) override {
    if (p.m_group != kSwirl) return CRotateLineEffect::OnParticleUpdate(p);
    if (m_frame < 41) ++p.m_alpha;
    if (m_frame > 60) p.m_alpha = std::max(p.m_alpha - 1, 0);
    if (p.m_alpha < 1) return;
    if (p.m_index == 0) {
      m_swirlHeight = -p.m_floatParam1, m_swirlSize = p.m_floatParam0;
      m_swirlAngle = p.m_intParam0 += 3 + Rand(3);
    } else {
      m_swirlHeight += p.m_floatParam2, m_swirlSize -= (2.2f - 0.2f * p.m_index) * p.m_size;
    }
    p.m_localMatrix = Placement()
                          .Size(m_swirlSize / 2)
                          .TurnZ((m_swirlAngle + 45 * p.m_index) % 360)
                          .TurnX(90)
                          .Move({0, m_swirlHeight, 0});
  }

  void OnParticleRender(CParticle& p) override {
    if (p.m_group == kSwirl) {
      p.Render({});
    } else {
      CRotateLineEffect::OnParticleRender(p);
    }
  }

  float m_swirlHeight = 0, m_swirlSize = 0;
  int m_swirlAngle = 0;
};

// Two pieces of ice that jump up and stay.
class CStormGustEffect : public CEffect {
 public:
  CStormGustEffect() : CEffect(kWithOwner, kEffectStormGust) {}

  void Init() override {
    if (IsMinEffect()) return;
    for (int i = 0; i < 2; ++i) AddParticle(AllocParticle(m_pos, kRenderBlend), i);
  }

 private:
  void InitParticle(CParticle& p) override {
    p.SetTexture("effect\\ice.tga");
    p.m_alpha = 250;
    const int radius = 3 + Rand(25);
    const int heading = Rand(360);
    p.m_offset = {Sin(heading) * radius, 20, -Cos(heading) * radius};
    p.m_size = (400 + Rand(100)) / 100.f;
    p.m_speed = 1.5f;
    p.m_orientation = Placement().TurnX(100).TurnY(Rand(360));
  }

  void OnParticleUpdate(CParticle& p) override {
    if (p.m_age == 3) p.m_speed = 0;
    p.m_offset += Transformed({0, 0, p.m_speed}, p.m_orientation);
    p.m_localMatrix = Placement().Size(p.m_size).Move(p.m_offset);
  }
};

}  // namespace

EffectPtr MakeRotateLineEffect() { return std::make_unique<CRotateLineEffect>(); }
EffectPtr MakeRotateBgEffect() { return std::make_unique<CRotateBgEffect>(); }
EffectPtr MakeStormGustEffect() { return std::make_unique<CStormGustEffect>(); }

}  // namespace fx
