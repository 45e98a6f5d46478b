// Things that fly to a target or round their owner, each with fainter copies of itself.
#include <algorithm>

#include "actors/game_actor.h"
#include "effects/effect_id.h"
#include "particles/makers.h"
#include "particles/particle.h"
#include "particles/placement.h"

namespace fx {
namespace {

struct ThrowStyle {
  float arcHeight;
  int lifetime;
  float size;
  Color color;
  float spin;
  float speed;  // 0: a 25th of the way
  float startHeight = 8;
};
constexpr ThrowStyle kBottleThrow{30, 300, 1.5f, {135, 255, 135}, 0, 0};
constexpr ThrowStyle kPotionThrow{30, 300, 1.5f, {}, 0, 0};
constexpr ThrowStyle kStoneThrow{10, 300, 1, {}, 0, 2};
constexpr ThrowStyle kLobThrow{1, 300, 1.5f, {}, 0, 0};
constexpr ThrowStyle kFlatThrow{1, 200, 2, {255, 200, 255}, 330, 3};
constexpr ThrowStyle kSlowFlatThrow{1, 200, 2, {255, 200, 255}, 330, 1};
constexpr ThrowStyle kKnifeFanThrow{1, 200, 3, {255, 200, 255}, 330, 1.5f};
constexpr ThrowStyle kCoinThrow{10, 200, 2.5f, {255, 200, 0}, 330, 2};
constexpr ThrowStyle kOrbThrow{0, 200, 2, {}, 330, 1.5f, 15};

struct ThrownItem {
  int effectId;
  const char* texture;
  const ThrowStyle* style;
  int startDelay = 0;
};
constexpr int kKnifeFanId = 981, kCoinsId = 982, kThrownOrbsId = 989;
constexpr ThrownItem kThrownItems[] = {
    {298, "유저인터페이스\\item\\빈병.bmp", &kBottleThrow},
    {kEffectThrownPotion, "유저인터페이스\\item\\빈포션병.bmp", &kPotionThrow},
    {308, "유저인터페이스\\item\\돌.bmp", &kStoneThrow},
    {kEffectFireAndAcidBottles, "유저인터페이스\\item\\화염병.bmp", &kLobThrow, 5},
    {kEffectThrownBerserkPotion, "유저인터페이스\\item\\버서크포션.bmp", &kPotionThrow},
    {600, "유저인터페이스\\item\\베넘나이프.bmp", &kFlatThrow},
    {613, "유저인터페이스\\item\\수리검.bmp", &kFlatThrow},
    {614, "유저인터페이스\\item\\쿠나이_독.bmp", &kFlatThrow},
    {615, "유저인터페이스\\item\\풍마_열화.bmp", &kFlatThrow},
    {616, "effect\\coin_a.bmp", &kFlatThrow},
    {kEffectThrownMushroom, "유저인터페이스\\item\\폭탄버섯포자.bmp", &kPotionThrow},
    {kEffectAcidBottle, "유저인터페이스\\item\\염산병.bmp", &kLobThrow, 10},
    {kKnifeFanId, "유저인터페이스\\item\\쿠나이_독.bmp", &kKnifeFanThrow},
    {kCoinsId, "effect\\coin_a.bmp", &kCoinThrow},
    {983, "유저인터페이스\\item\\쿠나이_화.bmp", &kSlowFlatThrow},
};

// Both from 1 on: by the owner's kind of orbs, and by the potion's variant.
constexpr const char* kThrownOrbTextures[] = {"effect\\WaterOrb.bmp", "effect\\StoneOrb.bmp", "effect\\FireOrb.bmp",
                                              "effect\\LightningOrb.bmp"};
constexpr Color kPotionColors[] = {{255, 135, 135}, {255, 205, 135}, {255, 255, 135}, {255, 255, 255}, {135, 135, 255}};
constexpr int kShiningPotion = 6;

int GetCopyAlpha(int alphaBefore, int place) { return alphaBefore - (place == 1 ? 150 : 25); }

void SpinOwner(std::uint32_t ownerId, float degrees) {
  if (CGameActor* owner = FindEffectActor(ownerId)) owner->m_roty = Whole(owner->m_roty + degrees) % 360;
}

// A row (m_subIndex) is one throw: its leader (m_index 0) and the copies. m_offset is a place in the world,
// m_intParam0 the heading, m_floatParam0 the length of the way.
class CThrowItemEffect : public CEffect {
 public:
  CThrowItemEffect() : CEffect(kTimed) {}

  void Init() override {
    constexpr int kMostOrbs = 100;
    int rowLength = 4;
    if (m_effectId == kKnifeFanId) m_rowCount = 8;
    if (m_effectId == kCoinsId) m_rowCount = 10;
    if (const CGameActor* owner = m_effectId == kThrownOrbsId ? FindEffectActor(m_ownerId) : nullptr) {
      m_rowCount = std::min(owner->m_auraOrbLevel, kMostOrbs), rowLength = 1;
    }
    for (int row = 0; row < m_rowCount; ++row) {
      for (int place = 0; place < rowLength; ++place) AddParticle(place, row);
    }
  }

 private:
  void InitParticle(CParticle& p) override {
    const auto item = std::ranges::find(kThrownItems, m_effectId, &ThrownItem::effectId);
    if (item != std::end(kThrownItems)) {
      p.SetTexture(item->texture);
      p.m_destBlend = kBlendInvSrcAlpha;
      m_startDelay = item->startDelay;
      SetUp(p, *item->style);
      if (item->style == &kPotionThrow) ColorPotion(p, m_param == -1 ? 1 : m_param);
      if (m_effectId == kKnifeFanId && m_targetId == 0) m_targetPos = m_pos + Vec3{-8, 0, 0};
    } else if (const CGameActor* owner = FindEffectActor(m_ownerId)) {
      const int kind = owner->m_auraOrbKind;
      if (kind >= 1 && kind <= std::ssize(kThrownOrbTextures)) p.SetTexture(kThrownOrbTextures[kind - 1]);
      SetUp(p, kOrbThrow);
    }
    Aim(p);
  }

  void SetUp(CParticle& p, const ThrowStyle& style) {
    m_arcHeight = style.arcHeight, m_lifetime = style.lifetime;
    p.m_offset = m_pos - Vec3{0, style.startHeight, 0};
    p.m_size = style.size;
    p.SetColor(style.color.red, style.color.green, style.color.blue);
    p.m_angle = style.spin;
    p.m_speed = style.speed != 0 ? style.speed : GetDistance() / 25;
  }

  static void ColorPotion(CParticle& p, int variant) {
    if (variant == kShiningPotion) p.m_destBlend = kBlendOne;
    if (variant < 1 || variant > std::ssize(kPotionColors)) return;
    const Color& color = kPotionColors[variant - 1];
    p.SetColor(color.red, color.green, color.blue);
  }

  float GetDistance() const { return Vec2{m_targetPos.x - m_pos.x, m_targetPos.z - m_pos.z}.Length(); }

  void Aim(CParticle& p) {
    const Vec3 way = m_targetPos - m_pos;
    const int fan = m_effectId == kKnifeFanId ? 360 / m_rowCount * p.m_subIndex : 0;
    m_heightDiff = way.y;
    p.m_intParam0 = (Whole(GetVectorAngle(way.x, way.z)) + fan) % 360;
    p.m_floatParam0 = GetDistance();
    for (int frames = 0; frames < 100; ++frames) {
      if (frames * p.m_speed <= p.m_floatParam0) continue;
      m_flightFrames = frames;
      break;
    }
  }

  void OnParticleUpdate(CParticle& p) override {
    if (m_frame < m_startDelay) return;
    if (p.m_index == 0) {
      p.m_angle = Whole(p.m_angle + 45) % 360;
    } else {
      p.m_alpha = GetCopyAlpha(m_trailAlpha, p.m_index), p.m_offset = m_trailPos, p.m_angle = m_trailAngle;
    }
    const float t = Ratio(m_frame, m_flightFrames);
    float lift = 0;
    if (t > 1.05f || (m_flightFrames == 0 && m_frame > 0)) {
      p.m_alpha = std::max(p.m_alpha - 20, 0);
    } else {
      p.m_offset += {Cos(p.m_intParam0) * p.m_speed, Ratio(p.m_speed, p.m_floatParam0) * m_heightDiff,
                     Sin(p.m_intParam0) * p.m_speed};
      lift = Sin(180 * t) * m_arcHeight;
    }
    m_trailPos = p.m_offset, m_trailAngle = p.m_angle, m_trailAlpha = p.m_alpha;
    if (p.m_alpha <= 0) return;
    p.m_localMatrix = Placement().Size(p.m_size).TiltToCamera().TurnY(p.m_angle).Move(p.m_offset - Vec3{0, lift, 0});
    if (m_effectId == kKnifeFanId && p.m_index == 0 && p.m_subIndex == 0) SpinOwner(m_ownerId, 45);
  }

  // While it waits it has no place yet, and would show in the middle of the map. The top corners hang below
  // the others, so they get the foot of the picture.
  void OnParticleRender(CParticle& p) override {
    if (m_frame > m_startDelay) p.Render({.worldMatrix = true, .vTop = 1, .vBottom = 0});
  }

  int m_flightFrames = 0, m_startDelay = 0, m_rowCount = 1;
  float m_heightDiff = 0, m_arcHeight = 0;
  // What each particle of a row hands to the next.
  int m_trailAlpha = 0;
  float m_trailAngle = 0;
  Vec3 m_trailPos;
};

// A knife circles its owner, who turns with it. m_floatParam0 is the radius.
class CRotateItemEffect : public CEffect {
 public:
  CRotateItemEffect() : CEffect(kTimed) {}

  void Init() override {
    for (int i = 0; i < 4; ++i) {
      CParticle* p = AddParticle(i, 0);
      if (!p) return;
      p->SetTexture("유저인터페이스\\item\\쿠나이_독.bmp");
      p->m_size = 2.5f;
      p->SetColor(255, 200, 255);
      p->m_angle = 360, p->m_speed = 0.4f, p->m_floatParam0 = 13;
      p->m_destBlend = kBlendInvSrcAlpha;
    }
  }

 private:
  void OnParticleUpdate(CParticle& p) override {
    if (m_frame < 5) return;
    if (p.m_index == 0) {
      p.m_angle = Whole(p.m_speed * 45 + p.m_angle) % 360;
      SpinOwner(m_ownerId, p.m_speed * 45);
    } else {
      p.m_alpha = GetCopyAlpha(m_trailAlpha, p.m_index), p.m_angle = m_trailAngle;
    }
    p.m_offset = {Cos(p.m_angle) * p.m_floatParam0, -8, Sin(p.m_angle) * p.m_floatParam0};
    m_trailAngle = Whole(p.m_angle - 5) % 360, m_trailAlpha = p.m_alpha;
    if (p.m_alpha <= 0) return;
    p.m_localMatrix = Placement().Size(p.m_size).TiltToCamera().TurnY(Whole(p.m_angle + 45) % 360).Move(p.m_offset);
  }

  // Upright, as the thrown ones.
  void OnParticleRender(CParticle& p) override { p.Render({.vTop = 1, .vBottom = 0}); }

  int m_trailAlpha = 0;
  float m_trailAngle = 0;
};

}  // namespace

EffectPtr MakeThrowItemEffect() { return std::make_unique<CThrowItemEffect>(); }
EffectPtr MakeRotateItemEffect() { return std::make_unique<CRotateItemEffect>(); }

}  // namespace fx
