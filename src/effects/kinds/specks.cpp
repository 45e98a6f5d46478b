// Sparks, swarms, motes and orbs: small squares that face the camera. And the beam between two actors.
#include <cmath>

#include "actors/game_actor.h"
#include "effects/kinds/families.h"
#include "effects/kinds/kind_table.h"
#include "game/game_mode.h"

namespace fx {
namespace {

void StepCirclingSparks(CEffectPrim& p) {
  FaceCamera(p);
  Follow(p);
  Live(p, [](PrimBand& b) {
    const float x = WanderPair(b, 0, 1, 1), z = WanderPair(b, 1, 1, 1);
    for (int i = 0; i < 4; ++i) {
      float& degrees = b.m_segHeight[4 + i];
      Wrap(degrees -= 1);
      Vec3& point = b.GroupPoint(i);
      point = {20 * Sin(degrees), point.y, 20 * Cos(degrees)};
      if (point.y < 0) Swing(point, kSwingSigns[i], 2.5f, x, z);
    }
  });
}

void DrawCirclingSparks(CEffectPrim& p, PrimPen& pen) {
  Live(p, [&](PrimBand& b) {
    const bool isGreen = b.m_segDone[kSecondStyleSlot] == 2;
    const Corners square = Facing(p, Disc(b.m_ringRadius, 45));
    for (int i = 0; i < 4; ++i) {
      const Corners at = Moved(square, b.GroupPoint(i));
      const float y = at[0].y;
      const int alpha = y < -1 ? std::max(Whole((y + 1) * 4 + 130), 0) : isGreen ? 150 : 130;
      if (y <= 0) pen.AddQuad({.alpha = alpha, .at = at, .color = isGreen ? Color{155, 255, 155} : Color{}});
    }
  });
}

enum SwarmMode : int { kSmokeSwarm = 11, kFallingSwarm = 14, kHoveringSwarm = 15, kRainingSwarm = 16 };

void MoveSwarmSpeck(PrimBand& b, int index, float x, float z) {
  const int mode = static_cast<std::int8_t>(b.m_segDone[kStyleSlot]);
  Vec3& point = b.GroupPoint(index);
  std::uint8_t& straying = b.m_segDone[1 + index];
  switch (mode) {
    case kFallingSwarm:
      if (point.y > -40) Swing(point, kSwingSigns[index < 3 ? 2 : 3], 0.1f, x, z);
      if (point.y > 0) point = {0, -40, 0};
      point.y += b.m_radius;
      break;
    case kRainingSwarm:
      if (point.y > 0) point = {Rand(35) - 17.0f, -40, 0};
      point.y += b.m_radius;
      break;
    case kHoveringSwarm: {
      Swing(point, kSwingSigns[index], 0.1f, x, z);
      const int across = std::abs(Whole(point.x)), distance = across < 10 ? std::abs(Whole(point.z)) : across;
      if (distance > 10 && (straying += 5) >= 120) point.x = point.z = straying = 0;
      break;
    }
    default:
      if (point.y < 0) Swing(point, kSwingSigns[index], 0.15f, x, z);
      if (point.y < (mode == kSmokeSwarm && index == 0 ? -50 : -30)) {
        point.x = mode == kSmokeSwarm ? Rand(15) - 8 : 0;
        point.z = mode == kSmokeSwarm ? Rand(15) - 8 : 0;
        point.y = Rand(100);
      }
      point.y -= b.m_radius;
  }
}

void StepSwarm(CEffectPrim& p) {
  FaceCamera(p);
  Follow(p);
  Live(p, [](PrimBand& b) {
    float swings[8];
    for (int pair = 0; pair < 8; ++pair) swings[pair] = WanderPair(b, pair, 3, 2);
    for (int i = 0; i < 4; ++i) MoveSwarmSpeck(b, i, swings[2 * i], swings[2 * i + 1]);
  });
}

float GetSwarmAlpha(int mode, float y, int straying) {
  if (mode <= 1) return y < -20 ? (y + 20) * 25 + 250 : 250;
  if (mode == kSmokeSwarm) return y < -40 ? (y + 40) * 25 + 250 : 250;
  if (mode == kFallingSwarm || mode == kRainingSwarm) return y > -10 ? (y + 10) * -15 + 150 : y >= -40 ? 100 : 0;
  if (mode == kHoveringSwarm) return 255 - 2 * straying;
  return y > -0.5f ? -100 * y : y < -4 ? (y + 4) * 15 + 50 : 50;
}

Color GetSwarmColor(int mode, int hoveringColor) {
  constexpr Look kLooks[] = {{0}, {1, {80, 80, 255}}, {3, {255, 255, 55}}, {10}, {11, {155, 155, 155}}, {14}};
  constexpr Look kHovering[] = {{7, {250, 70, 100}}, {8, {250, 250, 10}}};
  const Look* look = mode == kHoveringSwarm ? FindLook(kHovering, hoveringColor) : FindLook(kLooks, mode);
  return look ? look->color : Color{70, 120, 100};
}

// The heights 6, 7 and 8 are its angle round the owner, its height and its shimmer.
void StepSpiritOrb(CEffectPrim& p) {
  FaceCamera(p);
  Follow(p);
  PrimBand& b = p.m_band[0];
  if (b.m_state != 1) return;
  if (++b.m_frame <= 200) ++b.m_alpha;
  const float x = WanderPair(b, 0, 1, 1), z = WanderPair(b, 1, 1, 1), y = WanderPair(b, 2, 1, 1);
  const int mode = static_cast<std::int8_t>(b.m_segDone[kStyleSlot]);
  const bool isCalm = mode != 0 && mode < 20, isSmall = b.m_segHeight[kIsSmallSlot] == 1;
  float &degrees = b.m_segHeight[kOrbitAngleSlot], &height = b.m_segHeight[kOrbitHeightSlot];
  if (mode < 10 || mode >= 20) {
    if (!isCalm || Every(b.m_frame, 2)) degrees += 1;
  } else if (p.m_phase == 0) {
    if (Every(b.m_frame, mode - 9)) degrees += 1;
    b.m_ringRadius = 6;
    height = -15;
  } else if (p.m_phase == 1) {
    if (Every(b.m_frame, mode - 9)) degrees += 15;
    height = std::max(height - 0.1f, -30.0f);
    b.m_ringRadius = std::min(b.m_ringRadius + 0.02f, 10.0f);
  }
  Wrap(degrees);
  const float wobble = isSmall ? 0.7f : isCalm ? 0.5f : 1, orbit = isSmall ? 5.5f : 7;
  b.m_point[0] = Vec3{x, y, z} * wobble + Vec3{orbit * Sin(degrees), height, orbit * Cos(degrees)};
  Wrap(b.m_segHeight[kThrobSlot] += 5 + Rand(5));
}

void DrawSpiritOrb(CEffectPrim& p, PrimPen& pen) {
  struct OrbLook {
    int mode;
    Color glow, core;
  };
  constexpr OrbLook kLooks[] = {
      {1, {68, 42, 30}, {255, 255, 255}},     {10, {255, 50, 50}, {255, 50, 50}},
      {11, {200, 200, 50}, {200, 200, 50}},   {12, {50, 50, 255}, {50, 50, 255}},
      {13, {255, 255, 255}, {100, 150, 100}}, {20, {40, 40, 255}, {150, 150, 255}},
      {21, {40, 40, 255}, {250, 250, 255}},
  };
  constexpr Color kBlue{0, 0, 255};
  const PrimBand& b = p.m_band[0];
  if (b.m_state != 1 || b.m_alpha <= 0) return;
  const int mode = b.m_segDone[kStyleSlot];
  const OrbLook* found = std::ranges::find(kLooks, mode, &OrbLook::mode);
  const OrbLook look = found != std::end(kLooks) ? *found : OrbLook{mode, kBlue, {255, 255, 0}};
  const auto layer = [&](float scale, int alpha, Color color, Blend blend = kAdd) {
    const float radius = scale * b.m_ringRadius + Sin(b.m_segHeight[kThrobSlot]) * b.m_ringRadius * 0.05f;
    pen.AddQuad(
        {.alpha = alpha, .at = Moved(Facing(p, Disc(radius, 0)), b.m_point[0]), .color = color, .blend = blend});
  };
  if (mode == 21) {
    layer(3, b.m_alpha / 2, kBlue);
    layer(1.7f, b.m_alpha, kBlue);
  }
  if (mode == 20) layer(1.3f, b.m_alpha, kBlue);
  layer(1, b.m_alpha, look.glow, mode >= 10 && mode <= 13 && p.m_phase != 1 ? kSolid : kAdd);
  layer(0.5f, b.m_alpha, look.core);
}

void RestartMote(const CEffectPrim& p, PrimBand& b, float mode) {
  Vec3& point = b.m_point[0];
  b.m_alpha = 0;
  b.m_frame = mode == 0 && b.m_segHeight[kCloudHeightSlot] < p.m_pos.y ? 300 : 0;
  if (mode == 0 || mode == 2 || mode == 3 || mode == 5) {
    point.x = Rand(300) - 150;
    point.z = Rand(300) - 150;
  } else {
    const int spread = GetGameMode()->m_rswName == "hol_fild01.rsw" ? 400 : 200;
    point.x = Rand(spread) + 25;
    point.z = Rand(spread) + 25;
    if (Rand(2) != 1) point.x = -point.x;
    if (Rand(2) != 1) point.z = -point.z;
  }
  point.x += p.m_pos.x;
  point.z += p.m_pos.z;
  if (mode == 3) point.y = GetGroundHeight(point.x, point.z) - 20 - Rand(5);
}

// Its start angle is how long it stays.
void MoveMote(const CEffectPrim& p, PrimBand& b, float mode) {
  ++b.m_frame;
  if (b.m_segDone[kLookSlot] == 23 && Every(b.m_frame, 14) && ++b.m_segDone[kPictureSlot] > 5)
    b.m_segDone[kPictureSlot] = 0;
  const int fadeIn = mode == 0                ? (b.m_segHeight[kCloudHeightSlot] > p.m_pos.y ? 2 : 0)
                     : mode == 2 || mode == 5 ? 2
                     : mode == 3              ? 1
                                              : 3;
  if (b.m_frame < (mode == 3 ? 170 : 80)) b.m_alpha += fadeIn;
  if (b.m_frame > b.m_startAngle && --b.m_alpha <= 0) RestartMote(p, b, mode);
  const float x = WanderPair(b, 0, 1, 1), z = WanderPair(b, 1, 1, 1);
  const float drift = mode == 3 ? 0.015f : mode == 5 ? 0.035f : 0.05f;
  b.m_point[0].x += mode == 4 ? 0.2f * std::abs(x) : drift * x;
  b.m_point[0].z += drift * z;
}

void StepMotes(CEffectPrim& p) {
  FaceCamera(p);
  Follow(p);
  Live(p, [&](PrimBand& b) {
    if (const float mode = b.m_segHeight[kWeatherSlot]; mode < 99) MoveMote(p, b, mode);
    Wrap(b.m_segHeight[kThrobSlot] += 1);
  });
}

void DrawBlueSparks(CEffectPrim& p, PrimPen& pen) { DrawSparks(p, pen, 1, {100, 100, 255}); }

void StepBeam(CEffectPrim& p) {
  constexpr Vec3 kChest{0, -8, 0};
  Follow(p);
  PrimBand& b = p.m_band[0];
  ++b.m_frame;
  b.m_point[1] = p.m_pos + kChest;
  if (const float mode = b.m_segHeight[kModeSlot]; mode == 2) {
    Fade(b, {{kStart, 19, +6}, {41, kEnd, -3}});
  } else if (mode == 3) {
    Fade(b, {{kStart, 80, +1}});
    b.m_radius += Sin(b.m_frame) * 0.005f;
  } else {
    b.m_alpha += b.m_frame % 10 < 5 ? 2 : -2;
  }
  if (const CGameActor* target = FindEffectActor(p.m_targetId)) {
    b.m_point[3] = target->m_pos + kChest;
  } else {
    b.m_alpha = b.m_state = 0;
  }
}

void DrawBeam(CEffectPrim& p, PrimPen& pen) {
  const PrimBand& b = p.m_band[0];
  if (b.m_state != 1 || b.m_alpha < 1) return;
  const Vec3 &from = b.m_point[1], &target = b.m_point[3];
  const Vec3 to = b.m_frame > 14 ? target : from + (target - from) * Sin(6 * b.m_frame);
  const auto tube = [&](float scale, int alpha, Color color, Blend blend = kAdd) {
    Tube(from, to, Aim(target, from), scale * b.m_radius, 10, [&](const Corners& at) {
      pen.AddQuad({.alpha = alpha, .at = at, .color = color, .blend = blend, .isWorld = true});
    });
  };
  const int alpha = b.m_alpha;
  if (const float mode = b.m_segHeight[kModeSlot]; mode == 2) {
    tube(1, alpha, {0, 100, 150});
    tube(2, 2 * alpha, {255, 50, 0});
  } else if (mode == 3) {
    tube(1, alpha, {255, 89, 182});
    tube(2, 2 * alpha, {255, 89, 182});
  } else if (mode == 4) {
    tube(1, alpha / 2, {50, 50, 50}, kMix);
    tube(2, alpha / 2, {50, 50, 50}, kMix);
  } else {
    tube(1, alpha, {255, 255, 0});
    tube(2, 2 * alpha, {0, 0, 255});
  }
}

constexpr PrimKind kSpeckKinds[] = {
    {27, StepCirclingSparks, DrawCirclingSparks},        {29, StepSwarm, DrawSwarm, kFollows},
    {32, StepSpiritOrb, DrawSpiritOrb, kFollows},        {33, StepMotes, DrawBillboards},
    {35, StepTwinklingSparks, DrawBlueSparks, kFollows}, {38, StepBeam, DrawBeam},
};

}  // namespace

void DrawSwarm(CEffectPrim& p, PrimPen& pen) {
  Live(p, [&](PrimBand& b) {
    const int mode = static_cast<std::int8_t>(b.m_segDone[kStyleSlot]);
    const Corners square = Facing(p, Disc(b.m_ringRadius, 45));
    for (int i = 0; i < (mode == kSmokeSwarm ? 1 : 4); ++i) {
      const Corners at = Moved(square, b.GroupPoint(i));
      if (at[0].y > 0 && mode != kHoveringSwarm) continue;
      const int alpha = std::max(Whole(GetSwarmAlpha(mode, at[0].y, b.m_segDone[1 + i])), 0);
      const Quad quad{.alpha = alpha, .at = at, .color = GetSwarmColor(mode, b.m_segDone[kSpeckColorSlot])};
      pen.AddQuad(quad);
      if (mode == 0 || mode == 1) pen.AddQuad(quad);
    }
  });
}

void StepTwinklingSparks(CEffectPrim& p) {
  FaceCamera(p);
  Follow(p);
  Ticked(p, [](PrimBand& b) {
    for (int i = 0; i < 4; ++i) {
      const auto spark = b.Group(i);
      if (++spark[kSparkAge] < 10) {
        spark[kSparkBrightness] += 25;
      } else if ((spark[kSparkBrightness] -= 12) < 12) {
        spark[kSparkAge] = spark[kSparkBrightness] = 0;
        spark[kSparkAngle] = Rand(360);
        spark[kSparkTexture] = Rand(5);
        b.GroupPoint(i).y = -3 - Rand(8);
      }
    }
  });
}

void DrawSparks(CEffectPrim& p, PrimPen& pen, float scale, Color color) {
  Live(p, [&](PrimBand& b) {
    const Corners square = Facing(p, Disc(b.m_ringRadius * scale, 45));
    for (int i = 0; i < 4; ++i) {
      const auto spark = b.Group(i);
      Vec3& point = b.GroupPoint(i);
      point = Around(Whole(spark[kSparkAngle]), 4, point.y);
      const int side = Whole(spark[kSparkAngle] - p.m_band[0].m_viewAngle), texture = Whole(spark[kSparkTexture]);
      const bool isMirrored = ((side > -80 && side < 70) || std::abs(side) > 270) != (texture == 0 || texture == 2);
      pen.AddQuad({.alpha = Whole(spark[kSparkBrightness]),
                   .at = Moved(isMirrored ? Mirrored(square) : square, point),
                   .color = b.m_segDone[kModeSlot] == 1 ? Color{255, 20, 20} : color,
                   .texture = texture});
    }
  });
}

PrimKinds GetSpeckKinds() { return kSpeckKinds; }

}  // namespace fx
