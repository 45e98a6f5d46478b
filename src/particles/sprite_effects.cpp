// Effects whose particles are sprites: one by itself, chimney smoke, falling petals.
#include <algorithm>
#include <string>

#include "particles/makers.h"
#include "particles/particle.h"
#include "particles/placement.h"
#include "render/primitives.h"

namespace fx {
namespace {

class SpriteParticleEffect : public CEffect {
 public:
  SpriteParticleEffect(LifeMode lifeMode, const char* sprite, int count, int renderFlags)
      : CEffect(lifeMode), m_sprite(sprite), m_count(count), m_renderFlags(renderFlags) {}

  void Init() override {
    for (int i = 0; i < m_count; ++i) AddParticle(AllocSpriteParticle(m_pos, m_renderFlags), i);
  }

 protected:
  virtual void Start(CSpriteParticle& p) = 0;
  virtual void Step(CSpriteParticle& /*p*/) {}
  virtual bool IsShown(const CSpriteParticle& /*p*/) const { return true; }

 private:
  static CSpriteParticle& AsSprite(CParticle& p) { return static_cast<CSpriteParticle&>(p); }

  void InitParticle(CParticle& p) final {
    AsSprite(p).SetSprName(m_sprite + ".spr");
    AsSprite(p).SetActName(m_sprite + ".act");
    Start(AsSprite(p));
  }
  void OnParticleUpdate(CParticle& p) final {
    Step(AsSprite(p));
    AsSprite(p).AdvanceMotion();
  }
  void OnParticleRender(CParticle& p) final {
    if (IsShown(AsSprite(p))) AsSprite(p).Render();
  }

  std::string m_sprite;
  int m_count, m_renderFlags;
};

class CSpriteEffect : public SpriteParticleEffect {
 public:
  CSpriteEffect() : SpriteParticleEffect(kTimed, "이팩트\\m_ef03", 1, kRenderOverlay) {}

 private:
  void Start(CSpriteParticle& p) override {
    m_lifetime = 100;
    p.m_spriteFlags |= CSpriteParticle::kLayerColors;
    p.m_frameDelay = 4, p.m_size = 1.5f;
  }
};

// Here and for the petals m_frameDelay is a speed too; being below 1, it shows a motion a tick.
class CSmokeEffect : public SpriteParticleEffect {
 public:
  CSmokeEffect() : SpriteParticleEffect(kWithOwner, "이팩트\\굴뚝연기", 4, kRenderBlend) {}

 private:
  void Start(CSpriteParticle& p) override {
    p.m_size = 1.5f, p.m_spin = 0.75f;
    p.m_frameDelay = (Rand(3) + 3) / 10.f;
    p.m_age = 0, p.m_drift = {}, p.m_alpha = 255;
    const int pitch = 75 + Rand(30);
    p.m_orientation = Placement().TurnX(pitch).TurnY(Rand(360));
  }

  void Step(CSpriteParticle& p) override {
    if (p.m_age >= 50) {
      Start(p);
      m_visibleCount = Whole(RandRange(1, m_particles.size()));
    } else {
      p.m_drift += Transformed({0, 0, p.m_frameDelay}, p.m_orientation);
      Wrap(p.m_angle += p.m_spin);
      if (p.m_age > 34) p.m_alpha = std::max(p.m_alpha - 15, 0);
    }
    p.m_localMatrix = Placement().Move(p.m_drift - Vec3{0, 9, 0});
  }

  bool IsShown(const CSpriteParticle& p) const override { return p.m_index < m_visibleCount; }

  int m_visibleCount = 1;
};

// m_intParam0 is the heading in which a petal drifts.
class CScatterEffect : public SpriteParticleEffect {
 public:
  CScatterEffect() : SpriteParticleEffect(kTimed, "이팩트\\sakura01", 50, kRenderBlend) {}

 private:
  void Start(CSpriteParticle& p) override {
    m_lifetime = 300;
    p.m_size = (22 + Rand(6)) / 70.f;
    p.m_frameDelay = (2 + Rand(3)) * 0.15f;
    p.m_angle = Rand(360);
    p.m_intParam0 = Rand(360);
    p.m_alpha = 250;
  }

  void Step(CSpriteParticle& p) override {
    p.m_alpha = std::max(p.m_alpha - 3, 0);
    p.m_drift += {Cos(p.m_intParam0) * 0.2f, p.m_frameDelay, Sin(p.m_intParam0) * 0.2f};
    p.m_localMatrix = Placement().Move(p.m_drift - Vec3{0, 40, 0});
  }
};

}  // namespace

EffectPtr MakeSpriteEffect() { return std::make_unique<CSpriteEffect>(); }
EffectPtr MakeSmokeEffect() { return std::make_unique<CSmokeEffect>(); }
EffectPtr MakeScatterEffect() { return std::make_unique<CScatterEffect>(); }

}  // namespace fx
