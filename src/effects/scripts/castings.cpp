// What marks a cast or a lasting state on its owner.
#include "base/text.h"
#include "effects/scripts/owner_copy.h"
#include "effects/scripts/routines.h"

namespace fx {
namespace {

constexpr const char *kBeginSpell = "effect\\EF_BeginSpell.wav", *kAgilityWave = "effect\\EF_IncAgility.wav";

struct AsuraSigns {
  int firstPicture;
  SignStyle style;
  float size, nearest, gap;
};

// Three signs to the one side, and then three to the other.
void AsuraCircle(Fx& f, const AsuraSigns& signs) {
  if (f.At(0)) f.effect.m_duration = std::max(f.effect.m_duration, 350);
  if (f.Follow().At(0)) f.Wave(kBeginSpell);
  SpellRings(f, "effect\\ring_white.tga", kWhiteGlow, 25);
  if (!f.At({1, 21})) return;
  const int side = f.At(1) ? -1 : 1;
  const auto name = [&](int i) {
    return FormatToString("effect\\asura%d.tga", signs.firstPicture + (side < 0 ? 2 - i : 3 + i));
  };
  CEffectPrim& p = f.Layered(kPrimLayeredSquares, name(0)).SetTextures({name(0), name(1), name(2)});
  for (int i = 0; i < 3; ++i) {
    PrimBand& b = p.m_band[i];
    b.m_state = 1, b.m_frame = -40 - side * 20 * i, b.m_segDone[kPictureSlot] = i, b.m_segDone[kModeSlot] = signs.style;
    b.m_ringRadius = signs.size, b.m_segHeight[kAsideSlot] = side * (signs.nearest + signs.gap * i);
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
void SetCrown(CEffectPrim& p, float height, int alpha, float ringRadius) {
  for (int i = 0; i < 4; ++i)
    SetRing(p.m_band[i], {height - i, (180 + 90 * i) % 360, ringRadius, 80, alpha + 135 - 45 * i});
}

CEffectPrim& BubblingWall(Fx& f, int kind, int leastDuration, const Paint& paint = kUnpainted) {
  f.effect.m_duration = std::max(f.effect.m_duration, leastDuration);
  return f.Layered(kind, "effect\\W_bubble01.tga", paint).SetTextureSeries("effect\\W_bubble%02d.tga", 1, 27);
}

void BubbleRings(Fx& f, int kind, float radius, const Paint& inner) {
  if (!f.Follow().At(0)) return;
  SetCrown(BubblingWall(f, kind, 100, kBlueGlow), 30, 45, radius);
  SetCrown(BubblingWall(f, kind, 100, inner), 30, 25, radius);
}

void GlowingCrown(Fx& f, CrownGlow style) {
  if (!f.Follow().At(0)) return;
  f.Wave(kBeginSpell, -100);
  CEffectPrim& p = BubblingWall(f, kPrimFireRings, 120);
  if (style == kBurningCrown) p.SetTextureSeries("effect\\YBfire_%02d.bmp", 1, 4);
  SetRings(p, {{23, 180, 4.3f, 75, 0, style},
               {23, 270, 4.3f, 63, 0, style},
               {23, 0, 4.3f, 52, 0, style},
               {23, 90, 4.3f, 40, 0, style}});
}

void CrownOnCircle(Fx& f) {
  GlowingCrown(f, kBlueCrown);
  if (!f.At(0)) return;
  CEffectPrim& p = f.Layered(kPrimTwinSquares, "effect\\cir0002.bmp", {{35, 35, 255}});
  SetRings(p, {{0, 0, 24, 0, 200}, {0, 23, 24, 180, 200}});
  p.m_band[0].m_segHeight[kLiftSlot] = p.m_band[1].m_segHeight[kLiftSlot] = -1;
}

void SignOverOwner(Fx& f, std::string_view texture, SignStyle style) {
  if (!f.Follow().At(0)) return;
  PrimBand& b = f.Layered(kPrimShrinkingLayers, texture).m_band[0];
  b.m_state = 1, b.m_ringRadius = style == kSmallBlueSign ? 13 : 21, b.m_segDone[kModeSlot] = style;
}

void SpinCounter(Fx& f, int count) {
  SignOverOwner(f, f.At(0) ? FormatToString("effect\\회전카운터%d.tga", count) : "", kSmallBlueSign);
}

// clang-format off
constexpr Script kCastingScripts[] = {
    {328, [](Fx& f) { AsuraCircle(f, {1, kBlackSign, 18, 6, 12}); }},
    {kEffectRisingSparks, [](Fx& f) { RisingSparks(f, kAgilityWave, kWideSparks); }},
    {510, [](Fx& f) { AsuraCircle(f, {11, kWideBlackSign, 24, 8, 16}); }},
    {kEffectBlueAfterImages, [](Fx& f) { AfterImages(f, {155, 155, 255}, 20); }},
    {kEffectPaleAfterImages, [](Fx& f) { AfterImages(f, {225, 225, 255}, 10); }},
    {kEffectSpinCounter, [](Fx& f) { SpinCounter(f, 1); }},
    {759, [](Fx& f) { SpinCounter(f, 2); }},
    {760, [](Fx& f) { SpinCounter(f, 3); }},
    {761, [](Fx& f) { SpinCounter(f, 4); }},
    {762, [](Fx& f) { SpinCounter(f, 5); }},
    {763, [](Fx& f) { SpinCounter(f, 6); }},
    {764, [](Fx& f) { SpinCounter(f, 7); }},
    {765, [](Fx& f) { SpinCounter(f, 8); }},
    {766, [](Fx& f) { SpinCounter(f, 9); }},
    {767, [](Fx& f) { SpinCounter(f, 10); }},
    {kEffectBlackCloaking, BlackCloaking},
    {830, [](Fx& f) { BubbleRings(f, kPrimSplashRing, 4.1f, kUnpainted); }},
    {831, CrownOnCircle},
    {840, [](Fx& f) { GlowingCrown(f, kRedCrown); }},
    {841, [](Fx& f) { GlowingCrown(f, kGreenCrown); }},
    {842, [](Fx& f) { GlowingCrown(f, kYellowCrown); }},
    {843, [](Fx& f) { GlowingCrown(f, kWhiteCrown); }},
    {844, [](Fx& f) { GlowingCrown(f, kMagentaCrown); }},
    {845, [](Fx& f) { GlowingCrown(f, kCyanCrown); }},
    {859, [](Fx& f) { SignOverOwner(f, "effect\\priest_spell.bmp", kBlueSign); }},
    {862, [](Fx& f) { SignOverOwner(f, "effect\\priest_spell.bmp", kRedSign); }},
    {kEffectKiss, [](Fx& f) { SignOverOwner(f, "effect\\kiss2.bmp", kRedSign); }},
    {kEffectBubbleRings, [](Fx& f) { BubbleRings(f, kPrimBubbleCrowns, 3.5f, kBlueGlow); }},
    {903, [](Fx& f) { GlowingCrown(f, kBurningCrown); }},
    {920, [](Fx& f) { f.Str(); }},
};
// clang-format on

}  // namespace

void RisingSparks(Fx& f, const char* wave, SparkForm form) {
  CEffectPrim* p = AuraSpark(f, 2, 0, 90, 60);
  if (f.At(0)) f.Wave(wave);
  if (!p) return;
  const int least = form == kWideSparks ? 20 : 40;
  p->m_speed = (Rand(50) + least) / 100.0f;
  p->m_width = (Rand(100) + least) / 10.0f;
  p->m_height = (form == kWideSparks ? Rand(4) * 0.1f : Rand(6) * 0.05f) + 0.1f;
}

void ManyColoredSparks(Fx& f) {
  CEffectPrim* p = AuraSpark(f, 3, -20, -90, 200);
  if (!p) return;
  p->m_speedAccel = 0.015f, p->m_width = (Rand(60) + 30) / 10.0f, p->m_height = 0.18f;
  for (int* channel : {&p->m_red, &p->m_green, &p->m_blue}) *channel = Rand(3) == 0 ? 255 : 140;
}

void PaleSparks(Fx& f, Color fullest) {
  CEffectPrim* p = AuraSpark(f, 3, -5, -90, 200);
  if (!p) return;
  p->m_speedAccel = -0.015f, p->m_width = (Rand(60) + 30) / 10.0f, p->m_height = 0.18f;
  const int pale = Rand(256);
  p->SetRgb(std::max(fullest.red, pale), std::max(fullest.green, pale), std::max(fullest.blue, pale));
}

void ColorCyclingRings(Fx& f) {
  if (!f.Follow().At(0)) return;
  f.effect.m_duration = std::max(f.effect.m_duration, 56);
  for (const int alpha : {25, 45}) {
    CEffectPrim& p = f.Layered(kPrimColorCyclingRing, "effect\\ring_white.tga", kBlueGlow);
    SetCrown(p, 20, alpha, 4.1f);
    for (int i = 0; i < 4 && f.effect.m_duration <= 60; ++i) {
      p.m_band[i].m_alpha = 0;
      p.m_band[i].m_frame = -5 * i;
    }
  }
}

Scripts GetCastingScripts() { return kCastingScripts; }

}  // namespace fx
