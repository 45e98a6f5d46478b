// Sparks, swarms, motes and orbs: small squares that face the camera. And the beam between two actors.
#include <cmath>

#include "actors/game_actor.h"
#include "effects/kinds/families.h"
#include "effects/kinds/kind_table.h"
#include "effects/weather.h"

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
    const Corners square = Facing(p, Disc(b.m_ringRadius, 45));
    for (int i = 0; i < 4; ++i) {
      const Corners at = Moved(square, b.GroupPoint(i));
      const float y = at[0].y;
      const int alpha = y < -1 ? std::max(Whole((y + 1) * 4 + 130), 0) : b.m_alpha;
      if (y <= 0) pen.AddQuad(alpha, at, p.m_paint);
    }
  });
}

constexpr int kStrayingSlot = 1;  // in m_segDone, this and the next three: for how long a speck has been too far off

void MoveSwarmSpeck(PrimBand& b, int index, float x, float z) {
  const int style = b.m_segDone[kStyleSlot];
  Vec3& point = b.GroupPoint(index);
  std::uint8_t& straying = b.m_segDone[kStrayingSlot + index];
  switch (style) {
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
      if (point.y < (style == kSmokeSwarm && index == 0 ? -50 : -30)) {
        point.x = style == kSmokeSwarm ? Rand(15) - 8 : 0;
        point.z = style == kSmokeSwarm ? Rand(15) - 8 : 0;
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

float GetSwarmAlpha(int style, float y, int straying) {
  switch (style) {
    case kRisingSwarm:
      return y < -20 ? (y + 20) * 25 + 250 : 250;
    case kSmokeSwarm:
      return y < -40 ? (y + 40) * 25 + 250 : 250;
    case kFallingSwarm:
    case kRainingSwarm:
      return y > -10 ? (y + 10) * -15 + 150 : y >= -40 ? 100 : 0;
    case kHoveringSwarm:
      return 255 - 2 * straying;
    default:
      return y > -0.5f ? -100 * y : y < -4 ? (y + 4) * 15 + 50 : 50;
  }
}

// m_phase of an element's orb.
enum OrbPhase : int { kOrbCircles = 0, kOrbWhirlsUp = 1 };

void StepSpiritOrb(CEffectPrim& p) {
  FaceCamera(p);
  Follow(p);
  PrimBand& b = p.m_band[0];
  if (b.m_state != 1) return;
  if (++b.m_frame <= 200) ++b.m_alpha;
  const float x = WanderPair(b, 0, 1, 1), z = WanderPair(b, 1, 1, 1), y = WanderPair(b, 2, 1, 1);
  const int style = static_cast<std::int8_t>(b.m_segDone[kStyleSlot]);
  const bool isElement = style >= kFireOrb && style < kBrightOrb, isCalm = style != kBlueOrb && style < kBrightOrb,
             isSmall = b.m_segHeight[kIsSmallSlot] == 1;
  const bool isStepDue = Every(b.m_frame, isElement ? style - kFireOrb + 1 : isCalm ? 2 : 1);
  float &degrees = b.m_segHeight[kOrbitAngleSlot], &height = b.m_segHeight[kOrbitHeightSlot];
  if (!isElement) {
    degrees += isStepDue ? 1 : 0;
  } else if (p.m_phase == kOrbCircles) {
    degrees += isStepDue ? 1 : 0;
    b.m_ringRadius = 6;
    height = -15;
  } else if (p.m_phase == kOrbWhirlsUp) {
    degrees += isStepDue ? 15 : 0;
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
    int style;
    Color glow, core;
    Blend blend = kAdd;  // of the glow, unless it whirls up
  };
  constexpr OrbLook kLooks[] = {
      {kWhiteOrb, {68, 42, 30}, {255, 255, 255}},
      {kFireOrb, {255, 50, 50}, {255, 50, 50}, kSolid},
      {kLightningOrb, {200, 200, 50}, {200, 200, 50}, kSolid},
      {kWaterOrb, {50, 50, 255}, {50, 50, 255}, kSolid},
      {kStoneOrb, {255, 255, 255}, {100, 150, 100}, kSolid},
      {kBrightOrb, {40, 40, 255}, {150, 150, 255}},
      {kDazzlingOrb, {40, 40, 255}, {250, 250, 255}},
  };
  constexpr Color kBlue{0, 0, 255};
  const PrimBand& b = p.m_band[0];
  if (b.m_state != 1 || b.m_alpha <= 0) return;
  const auto* owner = dynamic_cast<const CGameActor*>(p.m_master ? p.m_master->m_master : nullptr);
  if (owner && owner->IsUnseen()) return;  // it would betray who hides
  const int style = b.m_segDone[kStyleSlot];
  const OrbLook* found = std::ranges::find(kLooks, style, &OrbLook::style);
  const OrbLook look = found != std::end(kLooks) ? *found : OrbLook{style, kBlue, {255, 255, 0}};
  const auto layer = [&](float scale, int alpha, Color color, Blend blend = kAdd) {
    const float radius = scale * b.m_ringRadius + Sin(b.m_segHeight[kThrobSlot]) * b.m_ringRadius * 0.05f;
    pen.AddQuad(
        {.alpha = alpha, .at = Moved(Facing(p, Disc(radius, 0)), b.m_point[0]), .color = color, .blend = blend});
  };
  if (style == kDazzlingOrb) {
    layer(3, b.m_alpha / 2, kBlue);
    layer(1.7f, b.m_alpha, kBlue);
  }
  if (style == kBrightOrb) layer(1.3f, b.m_alpha, kBlue);
  layer(1, b.m_alpha, look.glow, p.m_phase == kOrbWhirlsUp ? kAdd : look.blend);
  layer(0.5f, b.m_alpha, look.core);
}

void RestartMote(const CEffectPrim& p, PrimBand& b, const WeatherTraits& weather) {
  b.m_alpha = 0;
  b.m_frame = IsWeatherHidden(weather, p.m_pos) ? kHiddenMoteAge : 0;
  PlaceInWeather(b.m_point[0], weather, p.m_pos);
}

// Its start angle is how long it stays.
void MoveMote(const CEffectPrim& p, PrimBand& b, const WeatherTraits& weather) {
  ++b.m_frame;
  if (weather.kind == kStars && Every(b.m_frame, 14) && ++b.m_segDone[kPictureSlot] > 5) b.m_segDone[kPictureSlot] = 0;
  if (b.m_frame < (weather.kind == kFog ? 170 : 80) && !IsWeatherHidden(weather, p.m_pos))
    b.m_alpha += weather.brightening;
  if (b.m_frame > b.m_startAngle && --b.m_alpha <= 0) RestartMote(p, b, weather);
  const float x = WanderPair(b, 0, 1, 1), z = WanderPair(b, 1, 1, 1);
  b.m_point[0].x += weather.kind == kDriftingCloudSea ? 0.2f * std::abs(x) : weather.drift * x;
  b.m_point[0].z += weather.drift * z;
}

void StepMotes(CEffectPrim& p) {
  FaceCamera(p);
  Follow(p);
  Live(p, [&](PrimBand& b) {
    MoveMote(p, b, GetWeatherTraits(b.m_segHeight[kWeatherSlot]));
    Wrap(b.m_segHeight[kThrobSlot] += 1);
  });
}

void DrawTwinklingSparks(CEffectPrim& p, PrimPen& pen) {
  Live(p, [&](PrimBand& b) {
    const Corners square = Facing(p, Disc(b.m_ringRadius, 45));
    for (int i = 0; i < 4; ++i) {
      const auto spark = b.Group(i);
      Vec3& point = b.GroupPoint(i);
      point = Around(Whole(spark[kSparkAngle]), 4, point.y);
      const int side = Whole(spark[kSparkAngle] - p.m_band[0].m_viewAngle), texture = Whole(spark[kSparkTexture]);
      const bool isMirrored = ((side > -80 && side < 70) || std::abs(side) > 270) != FacesOtherWay(texture);
      pen.AddQuad({.alpha = Whole(spark[kSparkBrightness]),
                   .at = Moved(isMirrored ? Mirrored(square) : square, point),
                   .color = p.m_paint.color,
                   .texture = texture});
    }
  });
}

void StepBeam(CEffectPrim& p) {
  constexpr Vec3 kChest{0, -8, 0};
  Follow(p);
  PrimBand& b = p.m_band[0];
  ++b.m_frame;
  b.m_point[1] = p.m_pos + kChest;
  if (const float style = b.m_segHeight[kModeSlot]; style == kRedBeam) {
    Fade(b, {{kStart, 19, +6}, {41, kEnd, -3}});
  } else if (style == kPinkBeam) {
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
  if (const float style = b.m_segHeight[kModeSlot]; style == kRedBeam) {
    tube(1, alpha, {0, 100, 150});
    tube(2, 2 * alpha, {255, 50, 0});
  } else if (style == kPinkBeam) {
    tube(1, alpha, {255, 89, 182});
    tube(2, 2 * alpha, {255, 89, 182});
  } else if (style == kDarkBeam) {
    tube(1, alpha / 2, {50, 50, 50}, kMix);
    tube(2, alpha / 2, {50, 50, 50}, kMix);
  } else {
    tube(1, alpha, {255, 255, 0});
    tube(2, 2 * alpha, {0, 0, 255});
  }
}

constexpr PrimKind kSpeckKinds[] = {
    {kPrimCirclingSparks, StepCirclingSparks, DrawCirclingSparks, kPainted},
    {kPrimSwarm, StepSwarm, DrawSwarm, kFollows | kPainted},
    {kPrimSpiritOrb, StepSpiritOrb, DrawSpiritOrb, kFollows},
    {kPrimMotes, StepMotes, DrawBillboards},
    {kPrimTwinklingSparks, StepTwinklingSparks, DrawTwinklingSparks, kFollows | kPainted},
    {kPrimBeam, StepBeam, DrawBeam},
};

}  // namespace

void DrawSwarm(CEffectPrim& p, PrimPen& pen) {
  Live(p, [&](PrimBand& b) {
    const int style = b.m_segDone[kStyleSlot];
    const Corners square = Facing(p, Disc(b.m_ringRadius, 45));
    for (int i = 0; i < (style == kSmokeSwarm ? 1 : 4); ++i) {
      const Corners at = Moved(square, b.GroupPoint(i));
      if (at[0].y > 0 && style != kHoveringSwarm) continue;
      const int alpha = std::max(Whole(GetSwarmAlpha(style, at[0].y, b.m_segDone[kStrayingSlot + i])), 0);
      pen.AddQuad(alpha, at, p.m_paint);
      if (style == kRisingSwarm) pen.AddQuad(alpha, at, p.m_paint);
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

PrimKinds GetSpeckKinds() { return kSpeckKinds; }

}  // namespace fx
