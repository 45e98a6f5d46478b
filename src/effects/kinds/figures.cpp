// Sprites drawn more than once: ghosts, haloes and echoes.
#include "effects/kinds/families.h"
#include "effects/kinds/kind_table.h"

namespace fx {
namespace {

void EachTrailLayer(const CEffectPrim& p, PrimPen& pen, const Vec3& offset, auto visit) {
  for (const PrimTrail& record : p.m_trail) {
    EachLayer(p, {record.m_pos + offset, record.m_size, pen.GetView()}, [&](LayerQuad& quad) {
      quad.angle += p.m_roll;
      visit(quad, record);
    });
  }
}

Color GetLayerColor(const LayerQuad& quad) {
  const auto part = [&](int shift) { return static_cast<int>(quad.color >> shift & 0xFF); };
  return {part(16), part(8), part(0)};
}

void DrawLayerAs(LayerQuad quad, std::uint32_t argb, SpriteMode mode) {
  quad.color = argb;
  CRenderObject::RenderSprite(quad, mode);
}

void DrawLayerHalo(LayerQuad quad, std::uint32_t argb, float pixels) {
  quad.Grow(pixels);
  quad.Raise(0.0001f);
  DrawLayerAs(quad, argb, kSpriteAdditive);
}

void StepHaunting(CEffectPrim& p) {
  Ticked(p, [&](PrimBand& b) {
    const bool isBright = b.m_segDone[kStyleSlot] == kBrightGhosts;
    if (b.m_frame < 30) {
      p.m_alpha = isBright ? std::min(p.m_alpha + 3, 100.0f) : std::min(p.m_alpha + 1, 10.0f);
    } else if (b.m_frame > p.m_lifeTime - 30) {
      p.m_alpha = std::max(p.m_alpha - 3, 0.0f);
    }
    auto& angles = b.m_segHeight;  // six, and then their goals
    for (int i = 0; i < 6; ++i) {
      float &angle = angles[i], &goal = angles[6 + i];
      if (angle >= goal ? (angle -= 2) <= goal : (angle += 2) >= goal) goal = Rand(360);
      Wrap(angle);
    }
    b.GroupPoint(0) += Vec3{Cos(angles[0]), Sin(angles[1]), 0} * b.m_ringRadius;
    b.GroupPoint(1) += Vec3{-Cos(angles[2]), Sin(angles[3]), 0} * b.m_ringRadius;
    b.GroupPoint(2) += Vec3{-Cos(angles[4]), -Sin(angles[5]), 0} * b.m_ringRadius;
  });
  SpriteTail(p);
}

void DrawHaunting(CEffectPrim& p, PrimPen& pen) {
  if (p.m_alpha <= 0) return;
  const int alpha = Whole(p.m_alpha);
  Present(p, [&](PrimBand& b) {
    const int pale = b.m_segDone[kStyleSlot] == kBrightGhosts ? 10 : 100;
    EachTrailLayer(p, pen, {}, [&](const LayerQuad& layer, const PrimTrail&) {
      for (int i = 0; i < 3; ++i) {
        LayerQuad ghost = layer;
        ghost.Move(b.GroupPoint(i).x, b.GroupPoint(i).y);
        DrawLayerAs(ghost, Pack(i == 1 ? alpha / 2 : alpha, GetLayerColor(layer)), kSpriteOrdinary);
        DrawLayerHalo(ghost, Pack(alpha, {pale, 255, pale}), 2);
      }
    });
  });
}

void StepFadingFigure(CEffectPrim& p) {
  Ticked(p, [&](PrimBand& b) {
    if (b.m_frame < 50) {
      p.m_alpha = std::min(p.m_alpha + 5, 150.0f);
    } else if (b.m_frame > p.m_lifeTime - 50) {
      p.m_alpha = std::max(p.m_alpha - 5, 0.0f);
    }
  });
  SpriteTail(p);
}

void DrawFadingFigure(CEffectPrim& p, PrimPen& pen) {
  if (p.m_alpha <= 0) return;
  Present(p, [&](PrimBand& b) {
    EachTrailLayer(p, pen, {}, [&](LayerQuad& quad, const PrimTrail&) {
      Color color = GetLayerColor(quad);
      p.ApplyColorOverride(color.red, color.green, color.blue);
      quad.Raise(-0.0001f);
      DrawLayerAs(quad, Pack(Whole(p.m_alpha), color),
                  b.m_segDone[kGlowsSlot] == 1 ? kSpriteAdditive : kSpriteOrdinary);
      DrawLayerHalo(quad, Pack(Whole(p.m_alpha), color), 1);
    });
  });
}

bool StepSpreadingSprites(CEffectPrim& p) {
  Live(p, [](PrimBand& b) { Fly(b.m_point[0], b.m_startAngle, b.m_segHeight[kSpreadSpeedSlot]); });
  return StepSpriteParticle(p);
}

void DrawSpreadingSprites(CEffectPrim& p, PrimPen& pen) {
  for (const PrimBand& b : p.m_band) {
    EachTrailLayer(p, pen, b.m_point[0], [&](const LayerQuad& quad, const PrimTrail& record) {
      const int halo = b.m_segDone[kStyleSlot];
      const Color core = halo == kBlueSprites ? Color{55, 55, 255} : GetLayerColor(quad);
      const auto tint = [&](float strength, Color color) {
        return p.m_flags & CEffectPrim::kLayerColors ? Pack(Whole((quad.color >> 24) * strength), color)
                                                     : record.m_argb;
      };
      DrawLayerAs(quad, tint(0.85f, core), kSpriteAdditive);
      DrawLayerHalo(quad, tint(0.5f, halo == kRedSprites ? Color{core.red, 55, 55} : core), 4);
    });
  }
}

void StepFigureEcho(CEffectPrim& p) {
  Follow(p);
  p.m_curAction = p.m_master->m_curAction % 8;
  Ticked(p, [&](PrimBand&) { p.m_alpha = 255; });
  SpriteTail(p);
}

void DrawFigureEcho(CEffectPrim& p, PrimPen& pen) {
  if (p.m_alpha <= 0) return;
  Present(p, [&](PrimBand&) {
    EachTrailLayer(p, pen, {}, [&](LayerQuad& quad, const PrimTrail&) {
      quad.Raise(0.0009f);
      CRenderObject::RenderSprite(quad, static_cast<SpriteMode>(p.m_renderFlags));
    });
  });
}

constexpr PrimKind kFigureKinds[] = {
    {kPrimHaunting, StepHaunting, DrawHaunting},
    {kPrimFadingFigure, StepFadingFigure, DrawFadingFigure},
    {kPrimSpreadingSprites, StepSpreadingSprites, DrawSpreadingSprites},
    {kPrimFigureEcho, StepFigureEcho, DrawFigureEcho},
};

}  // namespace

PrimKinds GetFigureKinds() { return kFigureKinds; }

}  // namespace fx
