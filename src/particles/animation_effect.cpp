// An animation file, played above its owner.
#include <algorithm>

#include "effects/effect_id.h"
#include "particles/makers.h"
#include "particles/particle.h"
#include "render/primitives.h"

namespace fx {
namespace {

struct OwnedAnimation {
  int effectId;
  const char* file;
  bool stays = false;  // on its last frame, as long as its owner
};
constexpr OwnedAnimation kOwnedAnimations[] = {
    {204, "빨간포션.str"},        {205, "주홍포션.str"},      {206, "노란포션.str"},
    {207, "하얀포션.str"},        {208, "파란포션.str"},      {209, "초록포션.str"},
    {210, "fruit.str"},           {211, "fruit_.str"},        {992, "술식전개3.str"},
    {993, "술식전개4.str"},       {994, "술식전개2.str"},     {995, "술식전개5.str"},
    {996, "jyumonjikiri.str"},    {997, "setsudan.str"},      {kEffectRedCross, "red_cross.str", true},
    {999, "ez_cure.str"},         {1001, "허무의그림자.str"}, {1008, "술식해방.str"},
    {1009, "불길한붉은달빛.str"}, {1010, "초승달2.str"},      {1011, "흐린달빛환상2.str"},
};

class CEZ2STREffect : public CEffect {
 public:
  CEZ2STREffect() : CEffect(kWithParticles) {}
  void Init() override { AddParticle(AllocStrParticle(m_pos, kRenderBlend)); }

 private:
  static CEZ2STRParticle& AsStr(CParticle& p) { return static_cast<CEZ2STRParticle&>(p); }

  void InitParticle(CParticle& p) override { BindStr(AsStr(p)); }
  void OnParticleUpdate(CParticle& p) override { AsStr(p).Advance(); }
  void OnParticleRender(CParticle& p) override { AsStr(p).Render({0, -80}); }

  // One that stays is emitted again and again, and must not start over.
  void BindStr(CEZ2STRParticle& p) {
    const auto row = std::ranges::find(kOwnedAnimations, m_effectId, &OwnedAnimation::effectId);
    if (row == std::end(kOwnedAnimations) || p.m_player.IsLoaded()) return;
    p.SetStr(row->file);
    if (row->stays && p.m_player.IsLoaded()) m_lifeMode = kWithOwner;
  }
};

}  // namespace

EffectPtr MakeEZ2STREffect() { return std::make_unique<CEZ2STREffect>(); }

}  // namespace fx
