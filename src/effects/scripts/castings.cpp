// What marks a cast or a lasting state on its owner.
#include "base/text.h"
#include "effects/scripts/owner_copy.h"
#include "effects/scripts/routines.h"

namespace fx {
namespace {

constexpr const char* kBeginSpell = "effect\\EF_BeginSpell.wav";

void SpellRingPair(Fx& f, const char* outer, const char* inner, int mode) {
  if (!f.Follow().At(0)) return;
  SpellRings(f, 45, outer, mode);
  SpellRings(f, 25, inner, mode);
}

void SoundingRingPair(Fx& f, float height, const char* texture, int mode) {
  if (f.Follow().At(0)) f.Wave(kBeginSpell, height);
  SpellRingPair(f, texture, texture, mode);
}

// Three signs to the one side, and then three to the other.
void AsuraCircle(Fx& f, bool isWide) {
  if (f.At(0)) f.effect.m_duration = std::max(f.effect.m_duration, 350);
  SoundingRingPair(f, 0, "effect\\ring_white.tga", 2);
  if (!f.At({1, 21})) return;
  const int side = f.At(1) ? -1 : 1;
  const auto name = [&](int i) {
    return FormatToString("effect\\asura%d.tga", (isWide ? 10 : 0) + (side < 0 ? 3 - i : 4 + i));
  };
  CEffectPrim& p = f.Layered(kPrimLayeredSquares, name(0)).SetTextures({name(0), name(1), name(2)});
  for (int i = 0; i < 3; ++i) {
    PrimBand& b = p.m_band[i];
    b.m_state = 1, b.m_frame = -40 - side * 20 * i, b.m_segDone[kPictureSlot] = i,
    b.m_segDone[kModeSlot] = isWide ? 3 : 0;
    b.m_ringRadius = isWide ? 24 : 18, b.m_segHeight[kAsideSlot] = side * (isWide ? 8 + 16 * i : 6 + 12 * i);
  }
}

// The spark of this frame, if there is one.
CEffectPrim* AuraSpark(Fx& f, int nearest, float y, int pitch, float alpha) {
  f.Follow().Anchor();
  if (!f.Every(2)) return nullptr;
  CEffectPrim& p =
      f.Timed(kPrimCrossedQuads, 50).FadeIn(20, alpha).FadeLastFrames(20).SetTexture("effect\\ac_center2.tga");
  const int degrees = Rand(360);
  p.m_centerOffset = TurnedAboutY({0, y, 1.0f * (Rand(7) + nearest)}, degrees);
  p.m_matrix.MakeXRotation(Rad(pitch));
  return &p;
}

void AfterImages(Fx& f, Color tint, int period) {
  f.Tint(tint.red, tint.green, tint.blue);
  if (f.At(9998)) f.effect.m_stateCnt = 0;
  CBlurPC* copy = f.Every(period) ? CopyOwner<CBlurPC>(f) : nullptr;
  if (copy) copy->SendMsg(&f.effect, CPcCopy::AM_BLUR_SET_COLOR, tint.red, tint.green, tint.blue);
}

void BlackCloaking(Fx& f) {
  if (f.At(0)) f.Wave("effect\\assasin_cloaking.wav");
  f.owner.SetArgb(50, 0, 0, 0);
}

// Four walls, each a little lower and fainter than the one before.
void SetCrown(CEffectPrim& p, float height, int alpha, float ringRadius, int style) {
  for (int i = 0; i < 4; ++i)
    SetRing(p.m_band[i], {height - i, (180 + 90 * i) % 360, ringRadius, 80, alpha + 135 - 45 * i, style});
}

CEffectPrim& BubblingWall(Fx& f, int kind, int leastDuration, const Paint& paint = kUnpainted) {
  f.effect.m_duration = std::max(f.effect.m_duration, leastDuration);
  return f.Layered(kind, "effect\\W_bubble01.tga", paint).SetTextureSeries("effect\\W_bubble%02d.tga", 1, 27);
}

void SignOverOwner(Fx& f, std::string_view texture, int mode) {
  if (!f.Follow().At(0)) return;
  PrimBand& b = f.Layered(kPrimShrinkingLayers, texture).m_band[0];
  b.m_state = 1, b.m_ringRadius = mode == 0 ? 13 : 21, b.m_segDone[kModeSlot] = 5 + mode;
}

void SpinCounter(Fx& f) { SignOverOwner(f, f.At(0) ? FormatToString("effect\\회전카운터%d.tga", f.id - 757) : "", 0); }

void TintedSpellColumn(Fx& f) { SpellColumn(f, f.id - 837); }

constexpr Script kCastingScripts[] = {
    {328, [](Fx& f) { AsuraCircle(f, false); }},
    {367, [](Fx& f) { SpellRingPair(f, "effect\\ring_white.tga", "effect\\ring_yellow.tga", 22); }},
    {441, BlueCastingRing},
    {454, [](Fx& f) { SoundingRingPair(f, 0, "effect\\ring_black.tga", 6); }},
    {456, [](Fx& f) { RisingSparks(f, 0); }},
    {510, [](Fx& f) { AsuraCircle(f, true); }},
    {617,
     [](Fx& f) {
       AfterImages(f, {155, 155, 255}, 20);
     }},
    {752,
     [](Fx& f) {
       AfterImages(f, {225, 225, 255}, 10);
     }},
    {758, SpinCounter},
    {759, SpinCounter},
    {760, SpinCounter},
    {761, SpinCounter},
    {762, SpinCounter},
    {763, SpinCounter},
    {764, SpinCounter},
    {765, SpinCounter},
    {766, SpinCounter},
    {767, SpinCounter},
    {809, BlackCloaking},
    {826, [](Fx& f) { SpellRingPair(f, "effect\\ring_black.tga", "effect\\ring_black.tga", 6); }},
    {840, TintedSpellColumn},
    {841, TintedSpellColumn},
    {842, TintedSpellColumn},
    {843, TintedSpellColumn},
    {844, TintedSpellColumn},
    {845, TintedSpellColumn},
    {859, [](Fx& f) { SignOverOwner(f, "effect\\priest_spell.bmp", 1); }},
    {862, [](Fx& f) { SignOverOwner(f, "effect\\priest_spell.bmp", 2); }},
    {879, [](Fx& f) { SignOverOwner(f, "effect\\kiss2.bmp", 2); }},
    {903, [](Fx& f) { SpellColumn(f, 10); }},
    {911, [](Fx& f) { SoundingRingPair(f, -100, "effect\\ring_white.tga", 15); }},
    {920, [](Fx& f) { f.Str(); }},
};

}  // namespace

void BlueCastingRing(Fx& f) { SoundingRingPair(f, -100, "effect\\ring_blue.tga", 5); }

void RisingSparks(Fx& f, int variant) {
  CEffectPrim* p = AuraSpark(f, 2, 0, 90, 60);
  if (f.At(0)) f.Wave(variant == 3 ? "effect\\소울 체인지.wav" : "effect\\EF_IncAgility.wav");
  if (!p) return;
  const int least = variant < 2 ? 20 : 40;
  p->m_speed = (Rand(50) + least) / 100.0f;
  p->m_width = (Rand(100) + least) / 10.0f;
  p->m_height = (variant < 2 ? Rand(4) * 0.1f : Rand(6) * 0.05f) + 0.1f;
}

void ManyColoredSparks(Fx& f) {
  CEffectPrim* p = AuraSpark(f, 3, -20, -90, 200);
  if (!p) return;
  p->m_speedAccel = 0.015f, p->m_width = (Rand(60) + 30) / 10.0f, p->m_height = 0.18f;
  for (int* channel : {&p->m_red, &p->m_green, &p->m_blue}) *channel = Rand(3) == 0 ? 255 : 140;
}

void TintedSparks(Fx& f, int variant) {
  CEffectPrim* p = AuraSpark(f, 3, -5, -90, 200);
  if (!p) return;
  p->m_speedAccel = -0.015f, p->m_width = (Rand(60) + 30) / 10.0f, p->m_height = 0.18f;
  const int pale = Rand(256);
  if (variant == 2) {
    p->SetRgb(pale, pale, 255);
  } else {
    p->SetRgb(255, pale, pale);
  }
}

void BubbleRings(Fx& f, int a, int mode) {
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = BubblingWall(f, kPrimSplashRing, 100, mode % 2 == 1 ? kBlueGlow : kUnpainted);
  if (mode >= 2) p.SetTextureSeries("effect\\W_A_top%02d.tga", 1, 29);
  SetCrown(p, 30, a, 4.1f, mode);
}

void NarrowBubbleRings(Fx& f, int a, int mode) {
  if (f.Follow().At(0))
    SetCrown(BubblingWall(f, kPrimBubbleCrowns, 100, mode == 1 ? kBlueGlow : kUnpainted), 30, a, 3.5f, mode);
}

void SpellColumn(Fx& f, int mode) {
  if (!f.Follow().At(0)) return;
  f.Wave(kBeginSpell, -100);
  CEffectPrim& p = BubblingWall(f, kPrimFireRings, 120);
  if (mode == 10) p.SetTextureSeries("effect\\YBfire_%02d.bmp", 1, 4);
  SetRings(p, {{23, 180, 4.3f, 75, 0, mode},
               {23, 270, 4.3f, 63, 0, mode},
               {23, 0, 4.3f, 52, 0, mode},
               {23, 90, 4.3f, 40, 0, mode}});
}

void CastingRings(Fx& f, int a, const char* texture) {
  if (!f.Follow().At(0)) return;
  f.effect.m_duration = std::max(f.effect.m_duration, 56);
  CEffectPrim& p = f.Layered(kPrimColorCyclingRing, texture, kBlueGlow);
  SetCrown(p, 20, a, 4.1f, 0);
  for (int i = 0; i < 4 && f.effect.m_duration <= 60; ++i) {
    p.m_band[i].m_alpha = 0;
    p.m_band[i].m_frame = -5 * i;
  }
}

void CirclePair(Fx& f, const char* texture) {
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = f.Layered(kPrimTwinSquares, texture, {{35, 35, 255}});
  SetRings(p, {{0, 0, 24, 0, 200}, {0, 23, 24, 180, 200}});
  p.m_band[0].m_segHeight[kLiftSlot] = p.m_band[1].m_segHeight[kLiftSlot] = -1;
}

Scripts GetCastingScripts() { return kCastingScripts; }

}  // namespace fx
