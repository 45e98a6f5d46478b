// Gusts, slashes and sparks: each band is one of them.
#include "effects/scripts/routines.h"

namespace fx {
namespace {

CEffectPrim& SentToLaunchPoint(Fx& f, CEffectPrim& p) {
  p.m_offset = f.effect.m_launchArg;
  return p;
}

CEffectPrim& SentToLinkedActor(Fx& f, CEffectPrim& p) {
  p.m_targetId = f.effect.m_linkTargetId;
  return p;
}

// One a frame, from the height of the chest. dress(band, k) finishes each.
void SetGusts(Fx& f, CEffectPrim& p, int firstFrame, auto dress) {
  for (int k = 0; PrimBand & b : p.m_band) {
    b.m_state = 1, b.m_frame = firstFrame + k, b.m_ringRadius = 20;
    b.m_point[0] = f.Above(10 - Rand(5)), b.m_segHeight[kSpeedSlot] = 0.8f;
    dress(b, k++);
  }
}

void SetRisingSparks(CEffectPrim& p, const Vec3& place, int spread, float size, float sizeStep, int look) {
  for (PrimBand& b : p.m_band) {
    b.m_state = 1;
    b.m_ringRadius = size + sizeStep * Rand(10);
    b.m_point[0] = Scattered(place, spread);
    b.m_segHeight[kRiseSlot] = 0.1f + 0.01f * Rand(20), b.m_segDone[kBlinksSlot] = 1, b.m_segDone[kLookSlot] = look;
  }
}

void PointSparks(Fx& f) {
  if (!f.At(0)) return;
  CEffectPrim& p =
      f.Banded(kPrimBlinkingSparks).SetTextures({"effect\\thunder_ball_0002.bmp", "effect\\thunder_ball_0003.bmp"});
  SetRisingSparks(p, f.effect.m_launchArg - Vec3{0, 6, 0}, 4, 1.2f, 0.08f, 1);
}

constexpr Script kGustAndSparkScripts[] = {
    {546, [](Fx& f) { PoppingSparks(f, 2); }},
    {551, [](Fx& f) { PlainWind(f, 0); }},
    {556, PointSparks},
};

}  // namespace

void SlashOrSonicWave(Fx& f, int mode) {
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = SentToLaunchPoint(f, f.Banded(kPrimAimedDiamonds));
  if (mode == 1) {
    p.SetTextureSeries("effect\\sonic_wave%d.tga", 1, 4);
  } else {
    p.SetTexture("effect\\purpleslash.tga");
  }
  SetGusts(f, p, -28, [&](PrimBand& b, int) { b.m_segDone[kSecondStyleSlot] = mode; });
}

void AngledSlash(Fx& f, int angle) {
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = f.Layered(kPrimStraightDiamonds, "effect\\purpleslash.tga");
  SetGusts(f, p, -Rand(6) - 28, [&](PrimBand& b, int) { b.m_startAngle = angle; });
}

void WindPicture(Fx& f, const char* texture) {
  if (!f.Follow().At(0)) return;
  SetGusts(f, SentToLaunchPoint(f, f.Layered(kPrimHasteningSquares, texture)), -3,
           [](PrimBand& b, int k) { b.m_tilt = k; });
}

void WindCircle(Fx& f, const char* texture) {
  static constexpr Vec3 kShifts[] = {{}, {5, 0, 0}, {-5, 0, 0}, {0, 0, 5}, {0, 0, -5}};
  if (!f.Follow().In(0, 4)) return;
  SetGusts(f, SentToLaunchPoint(f, f.Layered(kPrimHasteningBlades, texture)), -3, [&](PrimBand& b, int k) {
    b.m_point[0] += kShifts[f.frame];
    b.m_startAngle = Rand(360), b.m_tilt = k, b.m_segHeight[kSpeedSlot] = 1.5f, b.m_segDone[kTintSlot] = 1;
  });
}

void WindBlade(Fx& f, const char* texture, int mode) {
  if (!f.Follow().At(0)) return;
  for (int k = 0; PrimBand & b : SentToLinkedActor(f, f.Layered(kPrimReturningMissile, texture)).m_band) {
    b.m_state = 1, b.m_ringRadius = mode < 2 ? 25 : 6, b.m_segDone[kTintSlot] = mode < 2 ? 0 : 2;
    b.m_point[0] = f.Above(10), b.m_tilt = k++, b.m_segHeight[kSpeedSlot] = 2;
    b.m_segDone[kSideSlot] = mode % 2, b.m_segDone[kModeSlot] = mode >= 2;
  }
}

void WindPulse(Fx& f, const char* texture, int parity) {
  if (!f.Follow().At(0)) return;
  for (int k = 0; PrimBand & b : SentToLinkedActor(f, f.Layered(kPrimCurvingMissile, texture)).m_band) {
    b.m_state = 1, b.m_ringRadius = 10 + 0.5f * Rand(11), b.m_point[0] = f.Above(10), b.m_tilt = k++;
    b.m_segHeight[kSpeedSlot] = 1 + 0.1f * Rand(21), b.m_segDone[kSideSlot] = parity, b.m_segDone[kTintSlot] = 1;
  }
}

void PlainWind(Fx& f, int mode) {
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = SentToLaunchPoint(f, f.Lasting(kPrimLaunchingHead));
  p.m_texCount = 0;
  SetGusts(f, p, -3, [&](PrimBand& b, int) { b.m_ringRadius = 0, b.m_segDone[kStyleSlot] = mode; });
}

void ThunderSparksAtLaunchPoint(Fx& f) {
  if (!f.Follow().At(0)) return;
  for (PrimBand& b : SentToLaunchPoint(f, f.Layered(kPrimThrownSparks, "effect\\thunder_center.bmp")).m_band) {
    b.m_state = 1;
    b.m_frame = Rand(10) - 40;
    b.m_ringRadius = 0.1f + 0.05f * Rand(16);
    b.m_point[0] = f.effect.m_launchArg - Vec3{0, 8, 0};
    b.m_segHeight[kSpeedSlot] = 0.75f + 0.01f * Rand(50);
    b.m_segHeight[kRiseSlot] = 0.01f * Rand(200) - 1;
    b.m_segDone[kLookSlot] = 2;
  }
}

void ThunderSparks(Fx& f) {
  if (!f.Follow().At(0)) return;
  for (PrimBand& b : f.Layered(kPrimBlinkingSparks, "effect\\thunder_center.bmp").m_band) {
    b.m_state = 1;
    b.m_frame = Rand(10) - 10;
    b.m_ringRadius = 0.1f + 0.03f * Rand(16);
    b.m_point[0] = Scattered(f.effect.m_pos, 4);
    b.m_segHeight[kSpeedSlot] = 0.01f * Rand(10);
    b.m_segHeight[kRiseSlot] = 0.2f + 0.01f * Rand(40);
    b.m_segDone[kLookSlot] = 10;
  }
}

void PoppingSparks(Fx& f, int mode) {
  if (!f.Follow().Every(4) || !(mode == 2 ? f.In(40, 120) : f.In(0, 80))) return;
  CEffectPrim& p = f.Banded(kPrimBlinkingSparks).SetTextures({"effect\\pok1.tga", "effect\\pok3.tga"});
  SetRisingSparks(p, f.Above(6), 5, 2, 0.1f, mode == 3 ? 13 : 1);
}

Scripts GetGustAndSparkScripts() { return kGustAndSparkScripts; }

}  // namespace fx
