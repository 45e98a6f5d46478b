// Rings and flares at the feet of those who have reached the highest levels.
#include <algorithm>
#include <array>

#include "base/text.h"
#include "particles/makers.h"
#include "particles/placement.h"
#include "particles/strip.h"
#include "render/texture_mgr.h"

namespace fx {
namespace {

enum AuraGroup { kAuraGlow, kAuraBand };
constexpr int kBandSegments = 22;

// Of a band's segment: m_intParam1 is the band's sweep, m_angle its start.
int GetSegmentAngle(const CParticle& p) { return Whole(p.m_intParam1 / 20 * p.m_index + p.m_angle) % 360; }

float AdvanceGlowPulse(CParticle& p) {
  Wrap(p.m_intParam0 += 3);
  return Sin(p.m_intParam0);
}

// Two pulsing sparkles on the ground, and three turning rings.
class CLevel99Effect : public CEffect {
 public:
  void Init() override {
    for (int i = 0; i < 2; ++i) {
      CParticle* p = AddParticle(i, 0);
      if (!p) return;
      p->SetTexture("effect\\pikapika2.bmp");
      p->m_angle = 22 * i, p->m_size = 9, p->m_alpha = 200, p->m_intParam0 = 180 * i;
    }
    ParticleStrip strip;
    for (int k = 0; k < 3; ++k) {
      for (int i = 0; i < kBandSegments; ++i) {
        CParticle* p = AddParticle(i, k);
        if (!p) return;
        p->m_group = kAuraBand;
        p->SetTexture("effect\\ring_blue.tga");
        p->m_alpha = 120;
        p->SetColor(100, 100, 255);
        p->m_intParam1 = 315, p->m_intParam0 = 55 - 5 * k, p->m_angle = 90 * k;
        p->m_speed = 15 - 2 * k, p->m_size = 3.9f + 0.2f * k;
        strip.AddEdge(*p, GetSegmentAngle(*p), 0, Sin(9 * i) * p->m_speed);
      }
    }
  }

 private:
  void OnParticleUpdate(CParticle& p) override {
    if (p.m_group == kAuraGlow) {
      const float size = p.m_size + (AdvanceGlowPulse(p) + 1) * p.m_size * 0.1f;
      p.m_localMatrix = Placement().Size(size).TurnZ(p.m_angle).TurnX(90);
    } else {
      p.m_angle = Whole(p.m_subIndex + p.m_angle + 3) % 360;
      p.m_localMatrix = Placement().TurnY(p.m_angle);
    }
  }

  void OnParticleRender(CParticle& p) override {
    if (p.m_group == kAuraGlow) return p.Render({});
    if (p.m_index > 0) ParticleStrip::Render(p, p.m_index - 1);
  }
};

// Bands of bubbles that swell and sink, over four flares.
class CLevel150Effect : public CEffect {
 public:
  void Init() override {
    for (int number = 1; TextureRef & texture : m_bubbles) {
      texture = CTextureMgr::GetInstance().GetTexture(FormatToString("effect\\W_bubble%02d.tga", number++));
    }
    AddBubbleBands(180);
    AddBubbleBands(160);
    AddFlares("effect\\emp shock.tga", 105, 11);
    AddFlares("effect\\cir0002.tga", 35, 18);
  }

 private:
  static float GetBubbleWidth(const CParticle& p) { return p.m_speed * (1 + 0.15f * Sin(9 * p.m_index)); }

  void AddBubbleBands(int alpha) {
    ParticleStrip strip;
    for (int k = 0; k < 4; ++k) {
      for (int i = 0; i < kBandSegments; ++i) {
        CParticle* p = AddParticle(i, k);
        if (!p) return;
        p->m_group = kAuraBand;
        p->m_alpha = alpha - 45 * k;
        p->SetColor(100, 100, 255);
        p->m_intParam1 = 360, p->m_intParam0 = 80, p->m_angle = (180 + 90 * k) % 360;
        p->m_speed = 30 - k, p->m_size = 3.5f;
        strip.AddEdge(*p, GetSegmentAngle(*p), 5, GetBubbleWidth(*p));
      }
    }
  }

  void AddFlares(const char* texture, int paleness, float size) {
    for (int i = 0; i < 2; ++i) {
      CParticle* p = AddParticle(i, 0);
      if (!p) return;
      p->SetTexture(texture);
      p->m_alpha = 200;
      p->SetColor(paleness, paleness, 255);
      p->m_intParam0 = 180 * i, p->m_floatParam1 = size;
    }
  }

  void OnParticleUpdate(CParticle& p) override {
    if (p.m_group == kAuraBand) {
      PulseBubbles(p);
    } else {
      PulseFlare(p);
    }
  }

  static void PulseBubbles(CParticle& p) {
    int& phase = p.m_intParam0;
    if (--phase < 10) {
      phase = 10;
      p.m_alpha = 0;
    }
    p.m_size += 0.07f;
    if (p.m_size < 3.5f) {
      p.m_alpha += 10;
    } else if ((p.m_alpha -= 3) <= 0) {
      p.m_alpha = 0, p.m_size = 2.87f, phase = 74;
    }
    p.m_localMatrix = Placement().Stretch(p.m_size / 2, Sin(phase) * p.m_speed / GetBubbleWidth(p), p.m_size / 2);
  }

  // Turned against the camera, so that it keeps its heading in the world.
  static void PulseFlare(CParticle& p) {
    const float size = 1 + 0.8f * p.m_floatParam1 + 0.1f * p.m_floatParam1 * AdvanceGlowPulse(p);
    p.m_localMatrix = Placement().Size(size).TurnX(90).TurnY(23 * p.m_index - 160 - Whole(GetCameraLongitude()));
  }

  void OnParticleRender(CParticle& p) override {
    if (p.m_group == kAuraGlow) return p.Render({});
    if (p.m_index == 0) return;
    p.m_texture = m_bubbles[p.m_age % m_bubbles.size()];
    ParticleStrip::Render(p, p.m_index);
  }

  std::array<TextureRef, 27> m_bubbles;
};

// Four waves of growing rings. m_floatParam0 is a ring's width, m_floatParam1 its height above the ground.
class CLevel150SubEffect : public CEffect {
 public:
  void Init() override {
    for (int wave = 0; const int paleness : {105, 5, 55, 155}) {
      for (int i = 0; i < 2; ++i) {
        CParticle* p = AddParticle(i, wave);
        if (!p) return;
        p->SetTexture("effect\\emp shock.tga");
        p->SetColor(paleness, paleness, 255);
        Start(*p);
        p->m_floatParam1 = 10, p->m_age = -20 * wave;
      }
      ++wave;
    }
  }

 private:
  static void Start(CParticle& p) { p.m_floatParam0 = 10, p.m_alpha = 200, p.m_angle = Rand(360); }

  void OnParticleUpdate(CParticle& p) override {
    if (p.m_age <= 0) return;
    if ((p.m_floatParam0 *= 1.02f) > 20 && (p.m_alpha -= 3) <= 0) Start(p);
    p.m_localMatrix = Placement()
                          .Size(p.m_floatParam0 / 2)
                          .TurnY(Whole(p.m_angle) - Whole(GetCameraLongitude()))
                          .Move({0, -p.m_floatParam1, 0});
  }
};

// Four pillars of light, one in the other, that rise and sink once.
class CMappillarEffect : public CEffect {
 public:
  CMappillarEffect() : CEffect(kWithOwner, 247) {}

  void Init() override {
    for (int k = 0; k < 4; ++k) {
      for (int i = 0; i < kBandSegments; ++i) {
        if (CParticle* p = AddParticle(i, k)) p->SetTexture("effect\\ring_blue.tga");
      }
    }
  }

 private:
  void InitParticle(CParticle& p) override {
    const int k = p.m_subIndex;
    p.m_alpha = 70;
    p.SetColor(100, 100, 255);
    p.m_intParam1 = 360, p.m_intParam0 = 89, p.m_angle = 90 * k;
    p.m_speed = 120, p.m_size = 11 + 0.5f * k, p.m_age = 30 * k;
    m_strip.AddEdge(p, GetSegmentAngle(p), 0, p.m_speed);
    if (p.m_index < 1 || p.m_index > 20) p.SetUnitCorners();
  }

  void OnParticleUpdate(CParticle& p) override {
    if (m_particles.back()->m_age > 999) return;
    if (p.m_age > 800) p.m_speed = std::max(p.m_speed - 1, 0.f);
    const float height = p.m_speed * Sin(std::clamp(p.m_age - 200, 0, 90));
    p.m_localMatrix = Placement().TurnY(Whole(p.m_angle - p.m_age)).Stretch(1, height / 100 * 1.1f, 1);
  }

  void OnParticleRender(CParticle& p) override { ParticleStrip::Render(p, p.m_index - 1); }

  ParticleStrip m_strip;
};

}  // namespace

EffectPtr MakeLevel99Effect() { return std::make_unique<CLevel99Effect>(); }
EffectPtr MakeLevel150Effect() { return std::make_unique<CLevel150Effect>(); }
EffectPtr MakeLevel150SubEffect() { return std::make_unique<CLevel150SubEffect>(); }
EffectPtr MakeMappillarEffect() { return std::make_unique<CMappillarEffect>(); }

}  // namespace fx
