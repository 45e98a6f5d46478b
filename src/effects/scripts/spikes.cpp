// Ice and stone that break out of the ground.
#include "app/modes/mode_messages.h"
#include "base/text.h"
#include "effects/scripts/routines.h"
#include "ui/ask_mode.h"

namespace fx {
namespace {

constexpr const char *kIce = "effect\\ice.tga", *kStone = "effect\\stone.bmp";

// It stops in that frame.
CEffectPrim& Spike(Fx& f, int life, int stop, const char* texture) {
  CEffectPrim& p = f.Timed(kPrimPyramid, life).FadeLastFrames(10).SetTexture(texture);
  p.m_flags |= kPyramidStops, p.m_interval = stop;
  return p;
}

CEffectPrim& Lean(CEffectPrim& p, float angle, float pitch) {
  p.m_angle = angle, p.m_pitch = pitch;
  p.m_matrix2 = p.PitchThenTurn().m_matrix;
  return p;
}

CEffectPrim& LeanAtRandom(CEffectPrim& p, Draw pitch) {
  const int angle = Rand(360);
  return Lean(p, angle, pitch());
}

CEffectPrim& FrostShard(Fx& f, Draw distance, Draw size, Draw height, Draw pitch) {
  CEffectPrim& p = Spike(f, 40, 20, kIce).SetSpeed(3, -2);
  const int degrees = Rand(360);
  const float away = distance();
  p.m_centerOffset = {away * Sin(degrees), 30, -away * Cos(degrees)};
  p.m_size = size();
  p.m_height = height();
  return LeanAtRandom(p, pitch);
}

void FrostLine(Fx& f, std::uint32_t flags = 0) {
  if (IsMinEffect()) return;
  CQrvEffect& effect = f.effect;
  Vec3 &front = effect.m_workVec, &back = effect.m_launchArg2;
  const Vec3& target = effect.m_launchArg;
  if (f.At(0)) {
    effect.TurnTo(target.x, target.z);
    front = front - TurnedAboutY({0, 0, 5}, -effect.m_roty);
    back = TurnedAboutY({0, 0, 2}, -effect.m_roty);
  }
  if (effect.m_scriptState != 0) return;
  if (effect.GetDistanceTo(target.x - front.x, target.z - front.z) <= 2.5f) effect.m_scriptState = 1;
  CEffectPrim& p = FrostShard(f, {10, 5, 10}, {40, 60, 100}, {30, 150, 10}, {30, 75});
  p.m_centerOffset += front;
  p.m_flags |= flags;
  front = front - back;
}

void FrostBlock(Fx& f) {
  if (!f.At(0)) return;
  f.Wave("effect\\EF_FrostDiver2.wav");
  for (int i = 0; i < 8; ++i) FrostShard(f, {4, 1, 10}, {250, 100, 100}, {100, 200, 10}, {20, 80}).m_alpha = 200;
}

void IceBurst(Fx& f) {
  for (int i = 0; i < 9 && f.At(0); ++i) {
    const bool isLong = i % 3 == 0;
    CEffectPrim& p = f.Timed(kPrimDriftingKite, 15).FadeLastFrames(10).SetTexture(kIce);
    p.m_roll = 40 * i - 15 + Rand(60);
    p.m_height = isLong ? Rand(10) + 100 : Rand(5) + 45, p.m_width = isLong ? 10 : 4;
    p.SetSpeed(Rand(45) / 5 + (isLong ? 12.8f : 4.8f), 1 / -1.5f);
    const int distance = Rand(5);
    p.m_centerOffset = {Sin(40 * i) * distance, -Cos(40 * i) * distance - 20, 0};
    Lean(p, p.m_roll, 0).m_interval = 20;
    p.m_alpha = 200;
  }
  f.Anchor();
  if (!f.At({0, 7})) return;
  CEffectPrim& p = f.Timed(kPrimDriftingPicture, 25).FadeOverLast(3).SetTexture("effect\\smoke.tga");
  p.m_speed = 0.85f, p.m_angle = Rand(40) - 20;
  p.m_width = p.m_height = 1, p.m_heightSpeed = p.m_widthSpeed = 6;
  p.m_changeFrame = 10, p.m_changeValue4 = p.m_changeValue5 = 0.5f;
}

void WallPiece(Fx& f, const char* texture) {
  if (!f.At(0)) return;
  f.Wave("effect\\wizard_icewall.wav");
  f.effect.m_duration = 9999;
  for (const int side : {-2, 0, 2}) {
    CEffectPrim& p = Spike(f, 9999, 20, texture);
    p.m_centerOffset = {0, 30, -side * Cos(Rand(360))};
    p.m_size = 2.5f, p.m_height = (Rand(100) + 300) / 10.0f, p.m_alpha = 200;
    LeanAtRandom(p, {6, 87}).m_speed = 3;
    p.m_speedAccel = -0.15f;
  }
}

// It jumps up, drops back a little, and withdraws at its end.
CEffectPrim& JumpingSpike(CEffectPrim& p, const Vec3& place, float height, int turningFrame) {
  p.m_flags |= kPyramidWithdraws, p.m_centerOffset = place, p.m_size = (Rand(50) + 300) / 100.0f, p.m_height = height;
  p.m_speed = 1, p.m_speedAccel = 0.01f;
  p.m_changeFrame = turningFrame, p.m_changeValue1 = -1.2f, p.m_changeValue2 = 0;
  return LeanAtRandom(p, {20, 80});
}

void JoltGround() {
  constexpr float kShake[] = {1, 0.24f, 0.2f};
  Fx::Shake(Fx::kBriefly);
  AskMode(MM_SET_SHAKE_AMPLITUDES, ToMsgArg(&kShake[0]), ToMsgArg(&kShake[1]), ToMsgArg(&kShake[2]));
}

void DebrisBurst(Fx& f) {
  if (!f.At(0)) return;
  JoltGround();
  for (const char* texture : {kStone, kStone, kIce, kIce}) {
    CEffectPrim& p = f.Lasting(kPrimBurstingPyramid).FadeLastFrames(10).SetTexture(texture);
    p.m_centerOffset = {0, 10, 0}, p.m_size = (300 + Rand(50)) / 100.0f, p.m_height = 18;
    LeanAtRandom(p, {40, 60});
    p.m_speed = 1, p.m_speedAccel = 0.01f, p.m_alpha = 20, p.m_interval = 15;
    p.m_changeFrame = 12, p.m_changeValue1 = -1.2f, p.m_changeValue2 = 0;
  }
}

void SpikeCluster(Fx& f, const char* texture) {
  if (!f.At(0)) return;
  f.Wave(texture == std::string_view(kStone) ? "effect\\wizard_earthspike.wav"
                                             : FormatToString("effect\\EF_IceArrow%d.wav", Rand(3) + 1));
  JoltGround();
  JumpingSpike(Spike(f, 240, 15, texture), {0, 10, 0}, 18, 12).m_alpha = 250;
  for (int sector = 60; sector <= 360; sector += 60) {
    CEffectPrim& p = Lean(Spike(f, 240, 2, texture), std::min(sector - 60 + Rand(sector), 360), 100);
    const int degrees = Rand(360);
    p.m_centerOffset = {3.5f * Sin(degrees), 20, -3.5f * Cos(degrees)};
    p.m_size = (Rand(100) + 400) / 100.0f, p.m_height = 20, p.m_speed = 1.5f, p.m_alpha = 250;
  }
}

void StoneLine(Fx& f) {
  CQrvEffect& effect = f.effect;
  Vec3 &front = effect.m_workVec, &back = effect.m_launchArg2;
  const Vec3& target = effect.m_launchArg;
  if (f.At(0)) {
    f.Wave("effect\\EF_FrostDiver.wav");
    effect.TurnTo(target.x, target.z);
    back = TurnedAboutY({0, 0, 2}, -effect.m_roty);
    front = front - back;
  }
  if (effect.m_scriptState != 0) return;
  if (f.Every(3)) {
    if (effect.GetDistanceTo(target.x, target.z) <= 2.5f) effect.m_scriptState = 1;
    CEffectPrim& p = Spike(f, 40, 6, kStone).SetSpeed(3, -2);
    p.m_centerOffset = front + Vec3{0, 20, 0}, p.m_size = (Rand(40) + 60) / 100.0f, p.m_height = 10;
    LeanAtRandom(p, {30, 75});
  }
  front = front - back;
}

void StandingStones(Fx& f) {
  constexpr Vec3 kPlaces[] = {{0, 40, -12}, {12, 40, 6}, {-12, 40, 6}};
  for (int i = 0; i < 3 && f.At(0); ++i) {
    f.effect.m_duration = 1000;
    CEffectPrim& p = Lean(Spike(f, 1000, 10, kStone), 120 * (6 - i), 75);
    p.m_renderFlags |= kRenderOverlay, p.m_centerOffset = kPlaces[i];
    p.m_size = 0.9f, p.m_height = 25, p.m_speed = 3.5f, p.m_speedAccel = 0.001f;
  }
}

void StoneField(Fx& f) {
  if (!f.Follow().At(0)) return;
  f.Wave("effect\\wizard_earthspike.wav");
  f.Shake();
  f.effect.m_duration += 50;
  for (int i = 0; i < 25; ++i) {
    CEffectPrim& p = Spike(f, Rand(30) + f.effect.m_duration - 10, 14, kStone);
    JumpingSpike(p, {5.0f * (i % 5) - 10, 10, 5.0f * (i / 5) - 10}, (Rand(60) + 1) / 10.0f + 9, 11);
    p.m_changeVelocity.y = -1, p.m_changeAccel.y = -0.01f, p.m_fadeOutFrame = -1;
  }
}

constexpr Script kSpikeScripts[] = {
    {27, [](Fx& f) { FrostLine(f); }},
    {28, FrostBlock},
    {51, IceBurst},
    {74, [](Fx& f) { WallPiece(f, kIce); }},
    {79, [](Fx& f) { SpikeCluster(f, kStone); }},
    {123, StoneLine},
    {132, StandingStones},
    {142, StoneField},
    {522, DebrisBurst},
    {619, [](Fx& f) { SpikeCluster(f, kIce); }},
    {732, [](Fx& f) { WallPiece(f, kStone); }},
    {kEffectFrostLine, [](Fx& f) { FrostLine(f, kPyramidFlickers); }},
};

}  // namespace

Scripts GetSpikeScripts() { return kSpikeScripts; }

}  // namespace fx
