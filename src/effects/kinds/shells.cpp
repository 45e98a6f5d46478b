// Shells beside their owner, rings with a dome's outline, and what lies or floats flat.
#include "actors/able_to_make_effect.h"
#include "effects/kinds/families.h"
#include "effects/kinds/kind_table.h"
#include "game/game_mode.h"
#include "render/texture_mgr.h"
#include "world/ground.h"
#include "world/world.h"

namespace fx {
namespace {

void StepSquareStack(CEffectPrim& p) {
  Started(p, [](PrimBand& b) {
    Wrap(b.m_startAngle += 3 + Rand(3));
    const int stay = b.m_segDone[kStaySlot];
    if (stay != kEndlessStorm) Fade(b, {{stay == kLongStorm ? 121 : 61, kEnd, -1}});
    Fade(b, {{1, 40, +1}});
  });
}

void DrawSquareStack(CEffectPrim& p, PrimPen& pen) {
  constexpr Look kLooks[] = {
      {kBlueStorm, {50, 50, 255}},          {kBrownStorm, {164, 136, 55}, kMix},
      {kGreenStorm, {155, 255, 155}, kMix}, {kLightBlueStorm, {130, 130, 255}, kMix},
      {kRedStorm, {255, 50, 50}, kMix},     {kBlackStorm, {5, 5, 5}, kMix},
      {kWhiteStorm, {255, 255, 255}, kMix}, {kPinkStorm, {255, 125, 255}, kMix},
      {kFaintStorm, {225, 225, 255}, kMix}, {kBrightBlueStorm, {125, 125, 255}},
      {kBrightRedStorm, {255, 55, 55}},
  };
  Shown(p, [&](PrimBand& b) {
    const Look* look = FindLook(kLooks, b.m_segDone[kModeSlot]);
    float size = b.m_radius, y = -b.m_segHeight[kLiftSlot];
    for (int i = 0; look && i < static_cast<std::int8_t>(b.m_segDone[kCountSlot]); ++i) {
      if (i > 0) {
        size -= (2.2f - 0.2f * i) * b.m_ringRadius;
        y += b.m_segHeight[kGapSlot];
      }
      Corners at = Moved(Disc(size, 45 * i + b.m_startAngle), {0, y, 0});
      at[0].y -= 1, at[1].y -= 1;
      if (look->mode == kBrightRedStorm) pen.AddQuad({.alpha = b.m_alpha / 3, .at = at, .blend = kMix});
      pen.AddQuad(look->mode == kFaintStorm ? b.m_alpha / 10 : b.m_alpha, at, *look);
    }
  });
}

// It faces as its owner does, so far to his side.
void StandBesideOwner(const CEffectPrim& p, PrimBand& b, float distance) {
  if (const CAbleToMakeEffect* owner = p.m_master->m_master) Wrap(b.m_startAngle = Whole(owner->m_roty + 180));
  b.m_point[1] = Around(b.m_startAngle + 90, distance);
}

// A point of a circle that stands upright in the plane of the band's facing.
Vec3 OnUprightCircle(const PrimBand& b, int degrees, float radius) {
  return Around(b.m_startAngle, radius * Sin(degrees), radius * Cos(degrees) - b.m_radius);
}

void StepSideSphere(CEffectPrim& p) {
  Ticked(p, [&](PrimBand& b) {
    StandBesideOwner(p, b, 5);
    if (b.m_frame <= 50) Brighten(b, 5, 120);
  });
}

void DrawSideSphere(CEffectPrim& p, PrimPen& pen) {
  Live(p, [&](PrimBand& b) {
    const auto at = [&](int degrees, int latitude) {
      return b.m_point[1] +
             Around(degrees, b.m_ringRadius * Sin(latitude), b.m_ringRadius * Cos(latitude) - b.m_radius);
    };
    for (int latitude = 0; latitude < 180; latitude += 18) {
      Sweep(
          b.m_arc, 10, b.m_startAngle,
          [&](int, int degrees) {
            return Edge{at(degrees, latitude), at(degrees, latitude + 18)};
          },
          [&](int, const Corners& c) {
            pen.AddQuad({.alpha = b.m_alpha, .at = c, .color = {250, 250, 255}, .blend = kMix});
          });
    }
  });
}

void StepSideRing(CEffectPrim& p) {
  Started(p, [&](PrimBand& b, int index) {
    if (index < 2) Wrap(b.m_tilt += 1);
    StandBesideOwner(p, b, 5);
    Brighten(b, 5, 40);
  });
}

void DrawSideRing(CEffectPrim& p, PrimPen& pen) {
  Shown(p, [&](PrimBand& b) {
    const float widening = b.m_segHeight[kWideningSlot], outer = b.m_ringRadius + b.m_ringRadius * widening * 0.1f;
    Sweep(
        b.m_arc, 20, b.m_tilt,
        [&](int, int degrees) {
          return Edge{OnUprightCircle(b, degrees, b.m_ringRadius) + b.m_point[1],
                      OnUprightCircle(b, degrees, outer) - b.m_point[1] * widening};
        },
        [&](int i, const Corners& at) {
          pen.AddQuad({.alpha = b.m_alpha,
                       .at = at,
                       .color = {250, 250, 255},
                       .blend = kMix,
                       .uv = {.near = 0.9f, .left = i / 21.0f, .right = (i + 1) / 21.0f}});
        });
  });
}

void StepOpeningCone(CEffectPrim& p) {
  Started(p, [&](PrimBand& b) {
    float& opening = b.m_segHeight[kOpeningSlot];
    b.m_alpha = opening < 90 ? std::min(b.m_alpha + 10, 60) : 10;
    opening = opening < 90 ? opening + 1 : 0;
    if (b.m_frame > 30) b.m_alpha = std::max(std::min<int>(b.m_alpha, (45 - b.m_frame) * 4), 0);
    Wrap(b.m_tilt += 1);
    StandBesideOwner(p, b, 1);
  });
}

void DrawOpeningCone(CEffectPrim& p, PrimPen& pen) {
  Shown(p, [&](PrimBand& b) {
    const int inner = Whole(b.m_segHeight[kOpeningSlot]), outer = std::min(Whole(b.m_segHeight[kOpeningSlot] + 10), 90);
    const auto at = [&](int degrees, int opening) {
      return OnUprightCircle(b, degrees, b.m_ringRadius * Sin(opening)) +
             b.m_point[1] * (3 + Cos(opening) * b.m_radius);
    };
    Sweep(
        b.m_arc, 20, b.m_tilt,
        [&](int, int degrees) {
          return Edge{at(degrees, inner), at(degrees, outer)};
        },
        [&](int i, const Corners& c) {
          pen.AddColumnQuad(i, b.m_alpha, c);
          pen.AddColumnQuad(i, b.m_alpha, c);
        });
  });
}

void StepTiltingRing(CEffectPrim& p) {
  Follow(p);
  Ticked(p, [](PrimBand& b) {
    if ((b.m_ringRadius += 0.1f) >= 13) {
      b.m_ringRadius = 3, b.m_alpha = 0;
      if (b.m_frame > 50) b.m_state = 0;
    }
    const float spread = b.m_ringRadius - 3;
    b.m_radius = 2 * (spread > 5 ? 10 - spread : spread);
    b.m_alpha += spread <= 5 ? 2 : b.m_alpha > 0 ? -2 : 0;
    b.m_tilt = Whole(90 - 5 * spread);
    for (int i = 0; i < PrimBand::kSegments; ++i) {
      if (!b.m_segDone[i]) b.m_segHeight[i] = std::max(b.m_radius, 0.0f);
    }
  });
}

void StepPulsingDomeRing(CEffectPrim& p) {
  Ticked(p, [](PrimBand& b) {
    Wrap(b.m_startAngle);
    Wrap(b.m_tilt);
    b.m_radius = 2.5f * Sin(b.m_frame % 90 * 4) + b.m_point[1].y;
    Fade(b, {{kStart, 19, +5, 180}, {111, kEnd, -1}});
    for (int i = 0; i < PrimBand::kSegments && b.m_frame > 90; ++i) {
      if (!b.m_segDone[i]) b.m_segHeight[i] = b.m_radius * Sin(9 * i);
    }
    GrowDome(b);
  });
}

void StepMagicCircle(CEffectPrim& p) {
  Live(p, [](PrimBand& b) {
    Wrap(b.m_startAngle += 1);
    b.m_radius = 1.5f + 0.5f * Sin(b.m_startAngle);
  });
}

void DrawMagicCircle(CEffectPrim& p, PrimPen& pen) {
  const CGameMode* mode = GetGameMode();
  CTexture* texture = CTextureMgr::GetInstance().GetTexture("effect\\magic_target.tga");
  if (!mode || !texture) return;
  const Point middle = mode->GetCellPos(p.m_pos.x, p.m_pos.z);
  Live(p, [&](PrimBand& b) {
    const auto drawCell = [&](int row, int column, float scale, std::uint32_t color) {
      const auto turn = [&](int down, int right) {
        const float y = row + down - 3.5f, x = column + right - 3.5f, s = Sin(b.m_startAngle), c = Cos(b.m_startAngle);
        return Vec2{((y * s + x * c) * scale + 3.5f) / 7, ((y * c - x * s) * scale + 3.5f) / 7};
      };
      const Vec2 uv[] = {turn(0, 0), turn(0, 1), turn(1, 0), turn(1, 1)};
      mode->m_world->m_ground->DrawCellTexture(pen.GetView(), middle.x - 3 + column, middle.y - 3 + row, Argb(color),
                                               texture, uv);
    };
    for (int cell = 0; cell < 7 * 7; ++cell) {
      drawCell(cell / 7, cell % 7, b.m_radius, 0xAA9999FF);
      drawCell(cell / 7, cell % 7, b.m_radius + 0.1f, 0x559999FF);
    }
  });
}

void StepClosingDomeRing(CEffectPrim& p) {
  Follow(p);
  Ticked(p, [](PrimBand& b) {
    Wrap(b.m_startAngle += 4);
    Fade(b, {{kStart, 30, +8, 160}});
    b.m_ringRadius -= 0.2f;
    GrowDome(b);
  });
}

void StepFloatingBox(CEffectPrim& p) {
  Follow(p);
  PrimBand& b = p.m_band[0];
  Brighten(b, 2, 140);
  Wrap(b.m_tilt += 1);
  Wrap(b.m_startAngle += 1);
}

void DrawFloatingBox(CEffectPrim& p, PrimPen& pen) {
  Live(p, [&](PrimBand& b) {
    const float size = b.m_ringRadius;
    const Corners floor =
        Moved(Disc(GetBreath(b), b.m_startAngle), {0, b.m_segHeight[kLiftSlot] + 2 * Sin(b.m_startAngle), 0});
    constexpr int kBlues[] = {250, 220, 190, 130, 160, 250};
    const int* blue = kBlues;
    const auto put = [&](const Corners& at) {
      pen.AddQuad({.alpha = b.m_alpha, .at = at, .color = {b.m_segDone[kShadeSlot], b.m_segDone[kShadeSlot], *blue++}});
    };
    put(floor);
    EachWall(floor, size, put);
    put(Moved(floor, {0, -size, 0}));
  });
}

void StepGrowingDomeRing(CEffectPrim& p) {
  Follow(p);
  Ticked(p, [](PrimBand& b, int index) {
    Wrap(b.m_startAngle += index == 3 ? 2 + Rand(2) : 4 + Rand(3));
    Fade(b, {{kStart, 19, +5, 80}, {40, kEnd, -15}});
    b.m_radius *= index == 3 ? 1.025f : 1.005f;
    for (int i = 0; i < PrimBand::kSegments && b.m_frame <= 90; ++i) {
      b.m_segHeight[i] = std::max(Sin(b.m_frame) * Sin(9 * i) * b.m_radius, 0.0f);
    }
  });
}

void StepPanelRing(CEffectPrim& p) {
  Ticked(p, [&](PrimBand& b, int index) {
    Wrap(b.m_startAngle += index + 3);
    Fade(b, {b.m_frame >= p.m_lifeTime - 40 ? Ramp{kStart, kEnd, -5} : Ramp{kStart, 39, +5, 180}});
    const float distance = p.m_centerOffset.x;
    if (distance > 50) b.m_alpha = std::max(std::min<int>(b.m_alpha, Whole(200 - (distance - 50) * 5)), 0);
    GrowDome(b);
  });
}

void DrawPanelRing(CEffectPrim& p, PrimPen& pen) {
  Live(p, [&](PrimBand& b) {
    Sweep(
        b.m_arc, 20, b.m_startAngle,
        [&](int i, int degrees) { return Wall(degrees, b.m_ringRadius, b.m_segHeight[i], b.m_tilt); },
        [&](int i, const Corners& at) {
          pen.AddQuad({.alpha = b.m_alpha,
                       .at = Moved(at, p.m_offset),
                       .color = {90, 90, 255},
                       .isWorld = true,
                       .uv = {.left = i / 21.0f, .right = (i + 1) / 21.0f}});
        });
  });
}

void StepBreathingRings(CEffectPrim& p) {
  Present(p, [](PrimBand& b) {
    ++b.m_frame;
    Wrap(b.m_startAngle);
    if (b.m_segDone[kStyleSlot] == kColumnsFade) Fade(b, {{kStart, 40, +1}, {141, kEnd, -1}});
    b.m_radius = b.m_segHeight[kRadiusSlot] + 0.1f * Sin(b.m_frame % 360);
  });
}

void DrawBreathingRings(CEffectPrim& p, PrimPen& pen) {
  Shown(p, [&](PrimBand& b) {
    Sweep(
        360, 10, b.m_startAngle,
        [&](int, int degrees) {
          return Edge{b.m_point[1] + Around(degrees, 4 * b.m_radius), b.m_point[3] + Around(degrees, b.m_radius)};
        },
        [&](int, const Corners& at) {
          pen.AddQuad({.alpha = b.m_alpha, .at = at, .color = {230, 255, 230}, .isWorld = true});
        });
  });
}

constexpr PrimKind kShellKinds[] = {
    {kPrimSquareStack, StepSquareStack, DrawSquareStack},
    {kPrimSideSphere, StepSideSphere, DrawSideSphere, kFollows},
    {kPrimSideRing, StepSideRing, DrawSideRing, kFollows},
    {kPrimOpeningCone, StepOpeningCone, DrawOpeningCone, kFollows | kPainted},
    {kPrimTiltingRing, StepTiltingRing, DrawRingWall, kPainted},
    {kPrimPulsingDomeRing, StepPulsingDomeRing, DrawRingWall, kFollows | kPainted},
    {kPrimMagicCircle, StepMagicCircle, DrawMagicCircle},
    {kPrimClosingDomeRing, StepClosingDomeRing, DrawRingWall, kPainted},
    {kPrimFloatingBox, StepFloatingBox, DrawFloatingBox},
    {kPrimGrowingDomeRing, StepGrowingDomeRing, DrawRingWall, kPainted},
    {kPrimPanelRing, StepPanelRing, DrawPanelRing},
    {kPrimBreathingRings, StepBreathingRings, DrawBreathingRings},
};

}  // namespace

PrimKinds GetShellKinds() { return kShellKinds; }

}  // namespace fx
