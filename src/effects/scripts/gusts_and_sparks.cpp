// Gusts, slashes and sparks: each band is one of them.
#include "effects/scripts/routines.h"
#include "res/wave.h"

namespace fx {
namespace {

constexpr const char* kWindGust = "effect\\270바람.tga";
constexpr Paint kBlueGust{{80, 80, 255}};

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

void SetRisingSparks(CEffectPrim& p, const Vec3& place, int spread, float size, float sizeStep, BillboardLook look) {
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
  SetRisingSparks(p, f.effect.m_launchArg - Vec3{0, 6, 0}, 4, 1.2f, 0.08f, kLookPaleBlueLight);
}

// Two fly round to the other actor and on; the sound sinks as they do.
void WhirlingBlades(Fx& f, const char* texture, const Paint& paint, float size, int flightTime) {
  if (f.At({5, 20, 35, 50, 65})) PlayWave("effect\\T_날라차기.wav", 0, f.frame <= 50 ? 5 - f.frame : -50, 0);
  if (!f.Follow().At(0)) return;
  for (const int side : {0, 1}) {
    for (int k = 0; PrimBand & b : SentToLinkedActor(f, f.Layered(kPrimReturningMissile, texture, paint)).m_band) {
      b.m_state = 1, b.m_ringRadius = size, b.m_point[0] = f.Above(10), b.m_tilt = k++, b.m_segHeight[kSpeedSlot] = 2;
      b.m_segDone[kSideSlot] = side, b.m_segDone[kTravelTimeSlot] = flightTime;
    }
  }
}

void WindPulses(Fx& f) {
  if (!f.Follow().At(0)) return;
  for (int i = 0; i < f.effect.m_repeatCount; ++i) {
    CEffectPrim& p = SentToLinkedActor(f, f.Layered(kPrimCurvingMissile, kWindGust, {{80, 255, 80}}));
    for (int k = 0; PrimBand & b : p.m_band) {
      b.m_state = 1, b.m_ringRadius = 10 + 0.5f * Rand(11), b.m_point[0] = f.Above(10), b.m_tilt = k++;
      b.m_segHeight[kSpeedSlot] = 1 + 0.1f * Rand(21), b.m_segDone[kSideSlot] = i % 2;
    }
  }
}

void WindGust(Fx& f) {
  if (!f.Follow().At(0)) return;
  SetGusts(f, SentToLaunchPoint(f, f.Layered(kPrimHasteningSquares, kWindGust, kBlueGust)), -3,
           [](PrimBand& b, int k) { b.m_tilt = k; });
}

void WindCircle(Fx& f) {
  static constexpr Vec3 kShifts[] = {{}, {5, 0, 0}, {-5, 0, 0}, {0, 0, 5}, {0, 0, -5}};
  if (!f.Follow().In(0, 4)) return;
  SetGusts(f, SentToLaunchPoint(f, f.Layered(kPrimHasteningBlades, kWindGust)), -3, [&](PrimBand& b, int k) {
    b.m_point[0] += kShifts[f.frame];
    b.m_startAngle = Rand(360), b.m_tilt = k, b.m_segHeight[kSpeedSlot] = 1.5f;
  });
}

// Nothing is seen of it but what it leaves behind.
void UnseenGust(Fx& f, WakeStyle wake) {
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = SentToLaunchPoint(f, f.Lasting(kPrimLaunchingHead));
  p.m_texCount = 0;
  SetGusts(f, p, -3, [&](PrimBand& b, int) { b.m_ringRadius = 0, b.m_segDone[kStyleSlot] = wake; });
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
    b.m_segDone[kLookSlot] = kLookBlueLight;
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
    b.m_segDone[kLookSlot] = kLookYellowLight;
  }
}

constexpr Script kGustAndSparkScripts[] = {
    {264, [](Fx& f) { Times(5, ThunderSparksAtLaunchPoint, f); }},
    {275, [](Fx& f) { Times(20, ThunderSparksAtLaunchPoint, f); }},
    {310, [](Fx& f) { Times(20, ThunderSparks, f); }},
    {kEffectPoppingBlueSparks, [](Fx& f) { PoppingSparks(f, kLookPaleBlueLight, 40); }},
    {547, WindGust},
    {551, [](Fx& f) { UnseenGust(f, kRingWake); }},
    {553, [](Fx& f) { WhirlingBlades(f, kWindGust, kBlueGust, 25, 140); }},
    {555, [](Fx& f) { UnseenGust(f, kSparkWake); }},
    {556, PointSparks},
    {kEffectPoppingRedSparks, [](Fx& f) { PoppingSparks(f, kLookRedLight); }},
    {621, WindPulses},
    {624, WindCircle},
    {769, [](Fx& f) { WhirlingBlades(f, "유저인터페이스\\item\\마사무네.bmp", kUnpainted, 6, 90); }},
};

}  // namespace

void AimedGusts(Fx& f, GustStyle style) {
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = SentToLaunchPoint(f, f.Banded(kPrimAimedDiamonds));
  if (style == kSonicWaves) {
    p.SetTextureSeries("effect\\sonic_wave%d.tga", 1, 4);
  } else {
    p.SetTexture("effect\\purpleslash.tga");
  }
  SetGusts(f, p, -28, [&](PrimBand& b, int) { b.m_segDone[kSecondStyleSlot] = style; });
}

void AngledSlash(Fx& f, int angle) {
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = f.Layered(kPrimStraightDiamonds, "effect\\purpleslash.tga");
  SetGusts(f, p, -Rand(6) - 28, [&](PrimBand& b, int) { b.m_startAngle = angle; });
}

void PoppingSparks(Fx& f, BillboardLook look, int firstFrame) {
  if (!f.Follow().Every(4) || !f.In(firstFrame, firstFrame + 80)) return;
  CEffectPrim& p = f.Banded(kPrimBlinkingSparks).SetTextures({"effect\\pok1.tga", "effect\\pok3.tga"});
  SetRisingSparks(p, f.Above(6), 5, 2, 0.1f, look);
}

Scripts GetGustAndSparkScripts() { return kGustAndSparkScripts; }

}  // namespace fx
