// Marks on the ground that a skill covers.
#include <algorithm>

#include "actors/objects/skill.h"
#include "particles/makers.h"
#include "particles/particle.h"
#include "particles/placement.h"

namespace fx {
namespace {

// One dark square of seven cells.
class CSquareRangeEffect : public CEffect {
 public:
  void Init() override {
    constexpr float kRange = 7;
    CParticle* p = AddParticle(0, 0);
    if (!p) return;
    p->SetTexture("effect\\SquareRange.tga");
    p->m_size = kRange * 2.5f;
  }

 private:
  void InitParticle(CParticle& p) override {
    m_lifeMode = kTimed, m_lifetime = 300;
    p.SetColor(92, 92, 92);
    p.m_destBlend = kBlendInvSrcAlpha;
  }

  void OnParticleUpdate(CParticle& p) override { p.m_localMatrix = Placement().Size(p.m_size).TurnX(90); }
};

// Caltrops on every cell of a unit's range; m_index and m_subIndex count cells from its middle.
class CCellRangeEffect : public CEffect {
 public:
  void Init() override {
    constexpr int kLargestRange = 20;
    const CGameActor* owner = FindEffectActor(m_ownerId);
    if (!owner) return;
    const auto* unit = dynamic_cast<const CSkill*>(owner);
    const int range = unit ? std::clamp(unit->m_unitRange, -1, kLargestRange) : 0;
    for (int z = -range; z <= range; ++z) {
      for (int x = -range; x <= range; ++x) {
        CParticle* p = AddParticle(AllocParticle(m_pos, -1), x, z);
        if (!p) return;
        p->SetTexture("effect\\makibishi.bmp");
        p->m_size = 8, p->m_destBlend = kBlendInvSrcAlpha;
      }
    }
  }

 private:
  void OnParticleUpdate(CParticle& p) override {
    constexpr float kCellSize = 5;
    const float x = p.m_index * kCellSize + m_pos.x, z = p.m_subIndex * kCellSize + m_pos.z;
    p.m_pos = {x, GetGroundHeight(x, z) - 1.2f, z};
    p.m_localMatrix = Placement().Size(p.m_size).TiltToCamera().TurnX(180);
  }

  // They land large, for one frame.
  void OnParticleRender(CParticle& p) override {
    p.m_size = 2.5f;
    p.Render({});
  }
};

}  // namespace

EffectPtr MakeSquareRangeEffect() { return std::make_unique<CSquareRangeEffect>(); }
EffectPtr MakeCellRangeEffect() { return std::make_unique<CCellRangeEffect>(); }

}  // namespace fx
