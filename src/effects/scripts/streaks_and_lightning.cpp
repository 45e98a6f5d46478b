// White streaks and electric bolts that run out from their owner, four to a primitive.
#include "effects/scripts/routines.h"

namespace fx {
namespace {

struct RunningStreaks {
  int firstFrame, lastFrame;
  Draw delay;
  float radius;
  Draw alpha, width;
  float leastBend;
  int length;
  ArchColor color;
  int ticksAhead = 0;    // it is under way already
  bool isAimed = false;  // away from the launch point
};

void SendRunningStreaks(Fx& f, const RunningStreaks& row) {
  if (!f.Follow().In(row.firstFrame, row.lastFrame)) return;
  CEffectPrim& p = f.Layered(kPrimArchingTubes, "effect\\white02.bmp");
  if (row.isAimed) p.m_offset = f.effect.m_launchArg;
  FillBands(p, 4, [&](PrimBand& b, int) {
    b.m_frame = -Whole(row.delay()), b.m_radius = row.radius, b.m_alpha = Whole(row.alpha());
    Wrap(b.m_tilt = row.isAimed ? Aim(f.effect.m_launchArg, f.effect.m_pos) + Rand(121) - 60 : Rand(360));
    b.m_ringRadius = row.width();
    b.m_point[1].x = Rand(7) * 0.1f + row.leastBend;
    b.m_point[1].y = row.length;
    b.m_point[0] = f.effect.m_pos, b.m_viewAngle = row.color;
    for (int tick = 0; tick < row.ticksAhead; ++tick) {
      b.m_segHeight[0] += 6;
      for (int k = row.length; k > 0; --k) b.m_segHeight[k] = b.m_segHeight[k - 1];
    }
  });
}

// To both sides.
void ElectricBolts(Fx& f, int firstFrame, float raise = 0, std::uint32_t flags = 0) {
  if (!f.Follow().In(firstFrame, firstFrame + 3)) return;
  for (const int turn : {0, 180}) {
    CEffectPrim& p = f.Layered(kPrimLightningArch, "effect\\elec1.tga");
    p.m_flags |= flags;
    FillBands(p, 4, [&](PrimBand& b, int i) {
      b.m_radius = 0.1f, b.m_tilt = 45 * i + turn, b.m_point[1].x = Rand(11) * 0.01f, b.m_point[1].y = 20;
      b.m_point[0] = f.effect.m_pos - Vec3{0, raise, 0};
    });
  }
}

void ElectricRibbons(Fx& f) {
  if (!f.Follow().At(0)) return;
  for (int pair = 0; pair < 2; ++pair) {
    FillBands(f.Layered(kPrimLightningRibbon, "effect\\elec1.tga"), 4, [&](PrimBand& b, int i) {
      b.m_radius = 0.1f, b.m_tilt = f.GoalHeading(), b.m_segHeight[0] = i % 2 * 180;
      b.m_point[1].x = Rand(6) * 0.01f + 0.2f, b.m_point[1].y = 20;
      b.m_point[0] = f.effect.m_pos;
    });
  }
}

// clang-format off
constexpr Script kStreakAndLightningScripts[] = {
    {kEffectGoldenStreaks, [](Fx& f) { BouncingStreaks(f, kGoldenTube); }},
    {428, [](Fx& f) { f.Follow(); }},
    {429, [](Fx& f) { SendRunningStreaks(f, {6, 9, {31}, 0.05f, {121, 125}, {6, 6}, 0.8f, 4, kWhiteArch}); }},
    {430, [](Fx& f) { SendRunningStreaks(f, {0, 2, {21, 25}, 0.06f, {121, 125}, {7, 6}, 0.8f, 3, kWhiteArch, 0, true}); }},
    {431, [](Fx& f) { SendRunningStreaks(f, {0, 4, {41, 30}, 0.07f, {121, 125}, {6, 6}, 0.6f, 4, kWhiteArch}); }},
    {kEffectElectricBolts, [](Fx& f) { ElectricBolts(f, 20); }},
    {433, ElectricRibbons},
    {kEffectBlueStreaks,
     [](Fx& f) { SendRunningStreaks(f, {0, 1, {11}, 0.1f, {51, 125}, {5, 5}, 0.6f, 3, kBlueArch, 10}); }},
    {781, [](Fx& f) { ElectricBolts(f, 0, 5, kLightningIsViolet); }},
    {887, [](Fx& f) { BouncingStreaks(f, kBlueTube); }},
    {kEffectBriefElectricBolts, [](Fx& f) { ElectricBolts(f, 11); }},
};
// clang-format on

}  // namespace

void BouncingStreaks(Fx& f, TubeColor color) {
  if (!f.Follow().In(0, 3)) return;
  FillBands(f.Layered(kPrimBouncingTube, "effect\\white02.bmp"), 4, [&](PrimBand& b, int) {
    b.m_frame = -Rand(26);
    b.m_radius = 0.1f;
    b.m_alpha = Rand(51) + 125;
    b.m_tilt = Rand(360);
    b.m_ringRadius = Rand(8) + 6;
    b.m_point[0] = f.effect.m_pos, b.m_viewAngle = color;
  });
}

Scripts GetStreakAndLightningScripts() { return kStreakAndLightningScripts; }

}  // namespace fx
