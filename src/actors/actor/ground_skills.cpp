// A caster's side of a skill that is cast on a cell.
#include <algorithm>

#include "actors/actor/actor_scene.h"
#include "actors/objects/msg_effect.h"
#include "app/client_info.h"
#include "base/random.h"
#include "data/client_context.h"
#include "effects/effect_duration.h"
#include "effects/effect_id.h"
#include "effects/qrv_effect.h"
#include "res/wave.h"

namespace {

struct GroundSkillLook {
  int skill;
  std::array<int, 3> launched;  // on the cell
  std::string_view wave{};
};
constexpr GroundSkillLook kGroundSkillLooks[] = {
    {21, {30}},
    {25, {141}},
    {69, {91}},
    {70, {83}},
    {79, {113}},
    {83, {92}},
    {85, {90}},
    {87, {74}},
    {89, {89}},
    {91, {142}},
    {92, {95}},
    {110, {102}},
    {111, {98}},
    {115, {69}},
    {130, {119}},
    {140, {124}},
    {285, {225}},
    {286, {236}},
    {287, {237}},
    {288, {238}},
    {459, {98}},
    {483, {223}, "effect\\EF_FireWall.wav"},
    {484, {}, "effect\\wizard_earthspike.wav"},
    {521, {}, "effect\\그라운드.wav"},
    {538, {}, "effect\\수둔.wav"},
    {694, {91}},
    {2321, {885, 377, 377}, "effect\\LG_RAYOFGENESIS.wav"},
    {2447, {}, "effect\\wl_jackfrost.wav"},
};

// A launcher counts in longer units than its effect, and so outlives it.
void LaunchOnGround(CGameMode& mode, const Vec3& place, int effect, int lastingLike = 0) {
  mode.SpawnDummyEffectLauncher(place, effect, GetEffectDuration(lastingLike ? lastingLike : effect) + 10);
}

void ThrowEffect(CGameActor& caster, int effectId, const Vec3& place) {
  if (CQrvEffect* effect = caster.LaunchEffect(effectId)) effect->SetPoint(place);
}

void ShowGroundSkillExtras(CGameMode& mode, CGameActor& caster, const GroundSkillInfo& info, const Vec3& place) {
  switch (info.skillId) {
    case 89:
      if (g_serviceType == kServiceKorea && CClientContext::GetInstance().m_mapEffectFlag) {
        LaunchOnGround(mode, place, kEffectPlainStormGust, kEffectStormGust);
      }
      break;
    case 130:
      if (CMsgEffect* falcon = caster.m_attached[CGameActor::kFalcon]) {
        falcon->SendMsg(&caster, AM_REQUEST_ATTACK, ToMsgArg(&place));
      }
      break;
    case 478:
      PlayWave("assulter_attack.wav", 0, -150, 0);
      LaunchOnGround(mode, place,
                     info.level < 6    ? kEffectFallingRedPotion
                     : info.level < 10 ? kEffectFallingYellowPotion
                                       : kEffectFallingWhitePotion);
      break;
    case 491:
      caster.LaunchEffect(kEffectWhiteCastingRings);
      break;
    case 2260:
      ThrowEffect(caster, kEffectFrostbite, place);
      break;
    case 2447:
      for (int i = 0; i < 10; ++i) {
        Vec3 near = place;
        near.x += static_cast<float>(GameRand() % 21 - 10);
        near.z += static_cast<float>(GameRand() % 21 - 10);
        ThrowEffect(caster, 928, near);
      }
      break;
  }
}

}  // namespace

void CGameActor::OnGroundSkill(const GroundSkillInfo& info) {
  CGameMode* mode = GetPlayedMode();
  if (!mode) return;
  CClientContext& context = CClientContext::GetInstance();
  int beginEffect = -1, state = -1;
  context.GetSkillBeginEffect(info.skillId, beginEffect, state);
  const Vec3 place = mode->GetWorldPos(info.x, info.y);
  m_targetGid = 0;
  if (info.skillId == 83) {
    m_curAction = 88;
    m_curMotion = GetMotionCount() - 1;
  } else {
    TurnTo(place.x, place.z);
    SetState(state);
  }
  if (context.PlayScriptedGroundEffects(info.skillId, place.x, place.y, place.z)) return;

  const auto* look = std::ranges::find(kGroundSkillLooks, info.skillId, &GroundSkillLook::skill);
  if (look != std::end(kGroundSkillLooks)) {
    if (!look->wave.empty()) PlayWave(look->wave);
    for (const int effect : look->launched) {
      if (effect) LaunchOnGround(*mode, place, effect);
    }
  }
  ShowGroundSkillExtras(*mode, *this, info, place);
}
