// Small lights that sway as they go. m_floatParam0 and 1 are the angles of the sway in x and z, 2 and 3 their goals.
#include <algorithm>
#include <cstdlib>

#include "base/text.h"
#include "effects/effect_id.h"
#include "particles/makers.h"
#include "particles/particle.h"
#include "particles/placement.h"

namespace fx {
namespace {

void StartSway(CParticle& p) {
  for (float* angle : {&p.m_floatParam0, &p.m_floatParam1, &p.m_floatParam2, &p.m_floatParam3}) *angle = Rand(360);
}

void SwayAngle(float& angle, float& goal, int up, int down) {
  const int now = Whole(angle), gap = Whole(goal) - now;
  angle = gap > 0 ? now + up : now - down;
  if (std::abs(gap) >= 3) return;
  const int draw = Rand(std::abs(now));
  goal = gap > 0 ? draw : 359 - draw;
}

void Sway(CParticle& p, int up, int down, float speed) {
  SwayAngle(p.m_floatParam0, p.m_floatParam2, up, down);
  SwayAngle(p.m_floatParam1, p.m_floatParam3, up, down);
  p.m_offset += {speed * Sin(p.m_floatParam0), 0, speed * Sin(p.m_floatParam1)};
}

struct RisingLight {
  const char* texture;
  float size;
  Color color;
  int flip;  // degrees about x
};
constexpr RisingLight kLevel99Orb1{"effect\\whitelight.tga", 1.8f, {80, 80, 255}, 0};
constexpr RisingLight kLevel99Orb2{"effect\\freezing_circle.bmp", 0.55f, {}, 180};
constexpr RisingLight kCherryBlossom{"effect\\cherry_circle.bmp", 0.55f, {}, 180};

// Sixteen of them rise round their owner. Each waits for its turn by climbing, unseen, from some depth.
class CRisingLightsEffect : public CEffect {
 public:
  explicit CRisingLightsEffect(const RisingLight& light) : m_light(light) {}

  void Init() override {
    for (int i = 0; i < 16; ++i) {
      CParticle* p = AddParticle(i % 4, i / 4);
      if (!p) return;
      p->SetTexture(m_light.texture);
      p->SetColor(m_light.color.red, m_light.color.green, m_light.color.blue);
      p->m_size = m_light.size, p->m_speed = 0.15f;
      Start(*p);
    }
  }

 private:
  static void Start(CParticle& p) {
    p.m_offset = {0, static_cast<float>(Rand(100)), 0};
    StartSway(p);
    p.m_alpha = 0;
  }

  void OnParticleUpdate(CParticle& p) override {
    if (p.m_offset.y < -30) {
      Start(p);
    } else if (p.m_offset.y < 0) {
      Sway(p, 3, 2, p.m_speed);
      p.m_alpha = p.m_offset.y >= -20 ? 255 : std::max(p.m_alpha - 4, 0);
    }
    p.m_offset.y -= p.m_speed;
    p.m_localMatrix = Placement().Size(p.m_size).TurnX(m_light.flip).TiltToCamera().Move(p.m_offset);
  }

  // Upright, and twice to be twice as bright.
  void OnParticleRender(CParticle& p) override {
    const bool isTurned = m_light.flip != 0;
    for (int i = 0; i < 2; ++i) p.Render({.vTop = isTurned ? 0.f : 1.f, .vBottom = isTurned ? 1.f : 0.f});
  }

  const RisingLight& m_light;
};

// A field of twinkling stars far below. m_intParam0 is the age at which one fades, m_intParam1 its picture, m_angle the
// phase of its pulse.
class CStarEffect : public CEffect {
 public:
  CStarEffect() : CEffect(kWithOwner, kEffectStars) {}

  void Init() override {
    for (int i = 0; i < 65 * 4; ++i) {
      if (CParticle* p = AddParticle(i % 4, i / 4)) Start(*p);
    }
  }

 private:
  static void ShowPicture(CParticle& p, int number) {
    p.m_intParam1 = number;
    p.SetTexture(FormatToString("effect\\star%02d.bmp", number));
  }

  static void Start(CParticle& p) {
    p.m_age = 0, p.m_alpha = 0;
    StartSway(p);
    p.m_intParam0 = 300 + Rand(200);
    ShowPicture(p, 1);
    p.m_size = 20 + Rand(20);
    p.m_angle = Rand(360);
    p.m_offset.z = 25 + Rand(200);
    p.m_offset.y = 80 + Rand(10);
    p.m_offset.x = 25 + Rand(200);
    if (Rand(2)) p.m_offset.x = -p.m_offset.x;
    if (Rand(2)) p.m_offset.z = -p.m_offset.z;
  }

  void OnParticleUpdate(CParticle& p) override {
    if (Every(p.m_age, 14)) ShowPicture(p, p.m_intParam1 % 6 + 1);
    if (p.m_age < 80) p.m_alpha += 3;
    if (p.m_age > p.m_intParam0 && --p.m_alpha <= 1) Start(p);
    Sway(p, 1, 1, 0.05f);
    p.m_pos = Vec3{m_pos.x, 0, m_pos.z} + p.m_offset;
    Wrap(p.m_angle += 1);
    p.m_localMatrix = Placement().Size(p.m_size + p.m_size * Sin(p.m_angle) * 0.05f).TiltToCamera();
  }
};

}  // namespace

EffectPtr MakeLevel99Orb1Effect() { return std::make_unique<CRisingLightsEffect>(kLevel99Orb1); }
EffectPtr MakeLevel99Orb2Effect() { return std::make_unique<CRisingLightsEffect>(kLevel99Orb2); }
EffectPtr MakeCherryBlossomEffect() { return std::make_unique<CRisingLightsEffect>(kCherryBlossom); }
EffectPtr MakeStarEffect() { return std::make_unique<CStarEffect>(); }

}  // namespace fx
