// Water, frost, dust and lightning in four bands.
#include <iterator>

#include "effects/scripts/routines.h"

namespace fx {
namespace {

void SetGroundSpeck(PrimBand& b, const Vec3& place, float leastRise, BillboardLook look) {
  b.m_state = 1, b.m_point[0] = place, b.m_segHeight[kRiseSlot] = Rand(20) * 0.01f + leastRise;
  b.m_segDone[kBlinksSlot] = 1, b.m_segDone[kLookSlot] = look;
}

void AnimatedWaterWall(Fx& f) {
  if (!f.At(0)) return;
  const auto [width, degrees, third, fourth] = f.effect.m_makerParam;
  CEffectPrim& p = f.Follow().Layered(kPrimWaterColumn, "effect\\W_C_water_00.tga");
  std::vector<TextureRef> runs;
  const auto add = [&](const char* format, int first, int count) {
    std::ranges::move(p.SetTextureSeries(format, first, count).m_textures, std::back_inserter(runs));
  };
  add("effect\\W_C_water_%02d.tga", 0, 30);
  add("effect\\W_B_water_%02d.tga", 0, 30);
  add("effect\\W_bubble%02d.tga", 1, 27);
  add("effect\\W_A_water_%02d.tga", 0, 30);
  p.m_textures = std::move(runs), p.m_texCount = p.m_textures.size();
  SetRing(p.m_band[0], {0, degrees < 360 ? Whole(degrees) : 0, width >= 20 ? width : 40, 0, 230});
}

void SetTile(PrimBand& b, float size, int degrees) {
  SetRing(b, {0, degrees, size, Rand(360), 200});
  b.m_segHeight[kLiftSlot] = -2;
}

// The map gives its size and its turn.
void SetMapTile(const Fx& f, PrimBand& b) {
  const auto [size, degrees, third, fourth] = f.effect.m_makerParam;
  SetTile(b, size >= 5 ? size : 20, degrees >= 0 && degrees < 360 ? Whole(degrees) : 45);
}

void CompositeWater(Fx& f) {
  if (!f.Follow().At(0)) return;
  SetMapTile(f, f.Layered(kPrimCrossFadingTile, "effect\\W_Comp_00.tga")
                    .SetTextures({"effect\\W_Comp_00.tga", "effect\\W_Comp_24.tga"})
                    .m_band[0]);
}

void ThunderOrbs(Fx& f) {
  const float count = f.effect.m_launchArg.x;
  for (int orb = 0; f.Follow().At(0) && orb < std::min(Whole(count), 5); ++orb) {
    CEffectPrim& p = f.Layered(kPrimRingedOrb, "effect\\thunder_center.bmp")
                         .SetTextures({"effect\\thunder_center.bmp", "effect\\freeze_a.bmp"});
    PrimBand& core = p.m_band[0];
    for (const int i : {0, 1, 2, 3, 4, 5, 8}) core.m_segHeight[i] = Rand(360);
    core.m_state = 1, core.m_segHeight[kOrbitAngleSlot] = 360 * orb / count, core.m_segHeight[kOrbitHeightSlot] = -15;
    core.m_ringRadius = 1;
    for (int i = 0; PrimBand & b : p.m_band) {
      b.m_frame = -20 * i++;
      b.m_arc = Rand(360);
      b.m_radius = 3;
      b.m_startAngle = Rand(360);
      b.m_tilt = 200;
    }
  }
}

void FrozenSticks(Fx& f) {
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = f.Layered(kPrimStretchingBlades, "effect\\freezing_stick.bmp");
  for (int i = 0; i < 4; ++i) {
    SetRing(p.m_band[i], {0, 0, 20, 0, 255, 0, 215, -10 * i});
    p.m_band[i].m_point[0] = p.m_band[i].m_point[2] = f.effect.m_pos + Vec3{0, 10.0f * i - 30, 0};
  }
}

void FrostBurst(Fx& f, PaletteColor palette) {
  if (!f.Follow().At({0, 10})) return;
  CEffectPrim& p = f.Layered(kPrimPaletteSquares, "effect\\freeze_a.bmp");
  for (int i = 0; i < 4; ++i) {
    PrimBand& b = p.m_band[i];
    SetRing(b, {10, Rand(360), 0, 0, 100, 0, Rand(360), -20 * i});
    b.m_segHeight[kPaletteLiftSlot] = 10, b.m_segHeight[kPaletteShadeSlot] = i, b.m_segHeight[kPaletteSlot] = palette;
  }
}

struct Pillars {
  int alpha, height, heightStep = 0;
  Draw delay, distance;
};

void FourPillars(Fx& f, const char* texture, const Paint& paint, const Pillars& pillars, const Vec3& middle = {}) {
  CEffectPrim& p = f.Layered(kPrimLightPillars, texture, paint);
  for (int i = 0; i < 4; ++i) {
    PrimBand& b = p.m_band[i];
    SetRing(b, {1.0f * pillars.height + pillars.heightStep * i, 90 * i, Rand(11) * 0.015f + 0.15f, 90, pillars.alpha, 0,
                360, Whole(pillars.delay())});
    const int degrees = Rand(360);
    b.m_point[0] = Vec3{Cos(degrees), 0, Sin(degrees)} * pillars.distance(), b.m_point[3] = middle;
  }
}

void RedPillars(Fx& f) {
  if (f.At(0))
    FourPillars(f.Follow(), "effect\\ring_red.tga", kRedGlow,
                {.alpha = 150, .height = 120, .delay = {40, 60}, .distance = {0, 5}});
}

void BluePillars(Fx& f) {
  constexpr Paint kBlues[] = {kBlueGlow, {{70, 70, 255}}, {{30, 30, 255}}};
  if (f.At(0))
    FourPillars(f.Follow(), "effect\\ring_blue.tga", kBlues[Rand(3)],
                {.alpha = 130, .height = 30, .heightStep = 30, .delay = {50, 50}, .distance = {17}});
}

void GroundPuffs(Fx& f, BillboardLook look) {
  if (!f.Follow().In(0, 20) || !f.Every(4)) return;
  const Draw away{7, -3};
  for (PrimBand& b : f.Banded(kPrimBlinkingSparks).SetTextures({"effect\\pok1.tga", "effect\\pok3.tga"}).m_band) {
    b.m_ringRadius = Rand(10) * 0.1f + 1.5f;
    SetGroundSpeck(b, f.effect.m_pos + Vec3{away(), -6, away()}, 0.2f, look);
  }
}

void HealingPuffs(Fx& f) {
  if (f.Follow().At(0)) f.Wave("_heal_effect.wav", -40);
  GroundPuffs(f, kLookPaleGreenLight);
}

void RisingSpanners(Fx& f) {
  if (!f.Follow().In(0, 20) || !f.Every(4)) return;
  constexpr const char* kSpanner = "유저인터페이스\\item\\스패너.bmp";
  const Draw away{19, -9};
  CEffectPrim& p = f.Banded(kPrimBlinkingSparks).SetTextures({kSpanner, kSpanner});
  for (PrimBand& b : std::span(p.m_band).first(2)) {
    b.m_ringRadius = Rand(11) * 0.1f + 2;
    SetGroundSpeck(b, f.effect.m_pos + Vec3{away(), -6, away()}, 0.2f, kLookPaleGreenLight);
  }
}

// Its pictures run as it lies on the ground.
PrimBand& RunningTile(Fx& f, const char* pictures, int first, int count) {
  CEffectPrim& p = f.Lasting(kPrimTurningTile).SetTextureSeries(pictures, first, count);
  p.m_renderFlags = kRenderBlend | kRenderEffect;
  return p.m_band[0];
}

void WaterTile(Fx& f) {
  if (!f.Follow().At(0)) return;
  PrimBand& b = RunningTile(f, "effect\\W_c_%02d.tga", 0, 51);
  SetMapTile(f, b);
  b.m_segHeight[kIsStillSlot] = 1;
}

void TetraVortex(Fx& f, BillboardLook look) {
  constexpr Paint kGlows[] = {kBlueGlow, kWhiteGlow, kRedGlow, kGreenGlow, kYellowGlow};
  if (f.At({0, 40, 80})) f.Shake();
  if (f.Follow().At(0)) {
    f.Wave("effect\\wizard_meteo.wav");
    f.Wave("effect\\hunter_blastmine.wav");
  }
  if (f.At({10, 20, 50, 80})) f.Wave("effect\\wl_tetravortex.wav");
  if (f.At({0, 25, 50, 75})) {
    const float size = f.effect.m_makerParam[0];
    PrimBand& b = f.Banded(kPrimFadingFlipBook).SetTextureSeries("effect\\tv-%d.bmp", 1, 8).m_band[0];
    SetRing(b, {0, Rand(360), size > 0 ? size : 30, 0, 200, 0, 120});
    b.m_segDone[kLookSlot] = look, b.m_segHeight[kDropSlot] = look == kLookPlain ? 0 : 6;
    b.m_segHeight[kShapeSlot] = kTallShape, b.m_point[0] = f.effect.m_launchArg + Vec3{0, -35, 0};
  }
  for (int i = 0; i < 7 && f.At(0); ++i) {
    FourPillars(f, "effect\\ring_red.tga", kGlows[Rand(5)],
                {.alpha = 150, .height = 120, .delay = {100}, .distance = {41}}, f.effect.m_launchArg - f.owner.m_pos);
  }
}

void DustTile(Fx& f) {
  if (f.Follow().At(0)) SetTile(RunningTile(f, "effect\\dust%02d.bmp", 1, 9), 18, 0);
}

void TorchTile(Fx& f, int angle) {
  if (f.Follow().At(0)) SetTile(RunningTile(f, "effect\\torch_red%02d.bmp", 1, 13), 18, angle);
}

// The map gives its size, its turn, and its colour as three pairs of decimal digits.
void FrostCluster(Fx& f) {
  if (!f.At(0)) return;
  const auto [size, turn, third, code] = f.effect.m_makerParam;
  const int tenths = std::clamp<int>(Whole(size), 10, INT16_MAX), degrees = Whole(turn) % 360;
  const int color = static_cast<std::uint32_t>(Whole(code)) % 1000000;
  const bool isWater = Rand(10) == 0;
  for (PrimBand& b :
       f.Follow().Layered(kPrimRisingBubbles, isWater ? "effect\\waterp1.tga" : "effect\\freeze_a_small.bmp").m_band) {
    SetRing(b, {0.05f, 0, tenths / 10.0f * (isWater ? 7 : 4.5f), tenths, 0, 0, degrees});
    b.m_segDone[kRedPercentSlot] = color / 10000, b.m_segDone[kGreenPercentSlot] = color / 100 % 100,
    b.m_segDone[kBluePercentSlot] = color % 100;
    for (int i = 0; i < 4; ++i) {
      const Vec3 point = Vec3{Rand(45) - 22.0f, 1.0f * Rand(30), Rand(11) - 5.0f} * (tenths / 10.0f);
      b.GroupPoint(i) = {point.x * Cos(degrees) - point.z * Sin(degrees), point.y,
                         point.x * Sin(degrees) + point.z * Cos(degrees)};
      for (float& angle : b.Group(i)) angle = Rand(360);
    }
  }
}

void ElectricFan(Fx& f, int turnATick) {
  if (!f.Follow().At(0)) return;
  int heading = Whole(f.owner.m_roty - 90);
  Wrap(heading);
  for (int i = 0; PrimBand & b : f.Layered(kPrimArcFan, "effect\\elec1.tga").m_band) {
    SetRing(b, {0.1f, 0, 20, heading, i == 0 ? 250 : 140 - 30 * i, turnATick, 0});
    b.m_point[1] = {Rand(11) * 0.01f, 20, 0}, b.m_point[0] = f.effect.m_pos + Vec3{0, -10, 0};
    ++i;
  }
}

// clang-format off
constexpr Script kWaterScripts[] = {
    {kEffectHealingPuffs, HealingPuffs},
    {kEffectBluePuffs, BluePuffs},
    {785, RisingSpanners},
    {kEffectGroundPuffs, [](Fx& f) { GroundPuffs(f, kLookFaintLight); }},
    {794, [](Fx& f) { ElectricFan(f, -2); ElectricFan(f, 2); }},
    {800, [](Fx& f) { Times(3, RedPillars, f); }},
    {kEffectWhirl, [](Fx& f) { TetraVortex(f, kLookPlain); }},
    {811, FrozenSticks},
    {821, AnimatedWaterWall},
    {827, [](Fx& f) { DustTile(f); RippleRing(f, kYellowGlow); }},
    {829, [](Fx& f) { for (const int angle : {0, 120, 240}) TorchTile(f, angle); RippleRing(f, kRedGlow); }},
    {kEffectThunderOrbs, ThunderOrbs},
    {838, WaterTile},
    {839, CompositeWater},
    {846, [](Fx& f) { Times(40, FrostCluster, f); }},
    {861, [](Fx& f) { FrostBurst(f, kGreenPalette); }},
    {kEffectBlueFrost, [](Fx& f) { FrostBurst(f, kBluePalette); }},
    {kEffectYellowFrost, [](Fx& f) { FrostBurst(f, kYellowPalette); }},
    {kEffectRedFrost, [](Fx& f) { FrostBurst(f, kRedPalette); }},
    {kEffectMagentaFrost, [](Fx& f) { FrostBurst(f, kMagentaPalette); }},
    {kEffectCyanFrost, [](Fx& f) { FrostBurst(f, kCyanPalette); }},
    {877, [](Fx& f) { FrostBurst(f, kGreyPalette); }},
    {kEffectBluePillars, [](Fx& f) { Times(6, BluePillars, f); }},
    {kEffectRedWhirl, [](Fx& f) { TetraVortex(f, kLookDeepRedLight); }},
    {kEffectBlueWhirl, [](Fx& f) { TetraVortex(f, kLookDeepBlueLight); }},
    {kEffectWhiteWhirl, [](Fx& f) { TetraVortex(f, kLookWhiteLight); }},
    {kEffectGreenWhirl, [](Fx& f) { TetraVortex(f, kLookDeepGreenLight); }},
};
// clang-format on

}  // namespace

void BluePuffs(Fx& f) {
  if (f.Follow().At(0)) f.Wave("effect\\흡기.wav", -80);
  GroundPuffs(f, kLookPaleBlueLight);
}

void GroundSnowFlakes(Fx& f) {
  if (!f.Follow().In(0, 100) || !f.Every(8)) return;
  CEffectPrim& p = f.Banded(kPrimBlinkingSparks).SetTextures({"effect\\E9_snow03.tga", "effect\\E9_snow02.tga"});
  for (PrimBand& b : p.m_band) {
    b.m_ringRadius = Rand(6) * 0.1f + 1.5f;
    const int distance = Rand(41);
    const int degrees = Rand(360);
    SetGroundSpeck(b, f.effect.m_pos + Vec3{distance * Cos(degrees), -6.0f - Rand(31), distance * Sin(degrees)}, 0.1f,
                   kLookPaleBlueLight);
  }
}

void RippleRing(Fx& f, const Paint& paint) {
  if (f.Every(100)) RingsSpreading(f, "effect\\ring_white.tga", paint, 10, kSpreadsFaintly);
}

void BubbleArc(Fx& f, const Paint& paint) {
  if (!f.At(0)) return;
  CEffectPrim& p = f.Follow()
                       .Layered(kPrimDriftingWalls, "effect\\W_bubble02.tga", paint)
                       .SetTextureSeries("effect\\W_bubble%02d.tga", 2, 25);
  for (int i = 1; i < 13; ++i) p.m_textures[i] = std::move(p.m_textures[2 * i]);  // every second one
  p.m_textures.resize(p.m_texCount = 13);
  const int degrees = (f.GoalHeading() + 195) % 360;
  for (int i = 0; i < 4; ++i) SetRing(p.m_band[i], {30, degrees, 3 - 0.1f * i, (14 - i) * 5, 0, 0, 315, -8 * i});
}

void WhiteFlash(Fx& f) {
  if (!f.Follow().At(0)) return;
  PrimBand& b = f.Layered(kPrimHelix, "effect\\white01.bmp").m_band[0];
  b.m_state = 1, b.m_ringRadius = 1, b.m_point[0] = f.effect.m_pos, b.m_arc = 45;
}

void WhitePillars(Fx& f) {
  if (f.At(0))
    FourPillars(f.Follow(), "effect\\ring_white.tga", kWhiteGlow,
                {.alpha = 50, .height = 60, .heightStep = 20, .delay = {40, 60}, .distance = {31, 60, 10}});
}

Scripts GetWaterScripts() { return kWaterScripts; }

}  // namespace fx
