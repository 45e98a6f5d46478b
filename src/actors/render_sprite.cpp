// From an object's frame to quads on the screen.
#include <cmath>

#include "actors/common_sprites.h"
#include "actors/render_object.h"
#include "base/trunc_int.h"
#include "data/jobs/job_rules.h"
#include "render/renderer.h"
#include "world/ground.h"
#include "world/world.h"

static_assert(kSpriteTranslucent == +kRenderBlend && kSpriteAdditive == (kRenderBlend | kRenderEffect) &&
              kSpriteOrdinary == (kRenderBlend | kRenderDepth) && kSpriteOverlay == +kRenderScreen);

namespace {

Standpoint ProjectPlace(const Vec3& position, const Matrix& view) {
  const CRenderer& renderer = *CRenderer::GetInstance();
  Standpoint at;
  renderer.ProjectPoint(position, view, at.x, at.y, at.oow);
  at.viewDepth = 1 / at.oow;
  at.scale = renderer.GetPixelRatio(at.oow);
  return at;
}

// Picture and edges. The sums are floats, because a file may hold any offset.
LayerQuad PlaceQuad(const Standpoint& at, float zoom, const CSprRes& sprite, const SprImage& image,
                    const CActLayer& layer, Point offset) {
  const float scaleX = layer.scaleX * at.scale * zoom, scaleY = layer.scaleY * at.scale * zoom;
  const float width = image.width * (image.isHalfWidth ? 2.f : 1.f);
  const float height = image.height * (image.isHalfHeight ? 2.f : 1.f);
  const float x = static_cast<float>(layer.x) + static_cast<float>(offset.x);
  const float y = static_cast<float>(layer.y) + static_cast<float>(offset.y);
  return {.top = at.y + scaleY * y,
          .left = at.x + scaleX * (layer.isMirrored ? x + width : x),
          .bottom = at.y + scaleY * (y + height) + 1,
          .right = at.x + scaleX * (layer.isMirrored ? x : x + width) + 1,
          .angle = static_cast<float>(layer.angle),
          .image = &image,
          .palette = &sprite.m_palette,
          .paletteSerial = sprite.m_paletteSerial};
}

// What lies behind the eye would be projected onto the screen as well, inside out.
bool IsSeen(const LayerQuad& quad, const Standpoint& at) { return at.viewDepth > 0 && quad.IsOnScreen(); }

// `slope`: how much further away each lower row of pixels is.
void SetDepths(LayerQuad& quad, const Standpoint& at, float slope, float bias) {
  quad.topDepth = 1 / (at.viewDepth + (quad.top - at.y) * slope) + bias;
  quad.bottomDepth = 1 / (at.viewDepth + (quad.bottom - at.y) * slope) + bias;
}

std::uint32_t TintLayer(const CActLayer& layer, Argb tint, const Standpoint::Light& light) {
  const auto channel = [](std::uint8_t own, float factor) {
    return static_cast<std::uint32_t>(own * factor / 255) & 0xFF;
  };
  const auto& [red, green, blue, alpha] = layer.color;
  return channel(alpha, tint.A()) << 24 | channel(red, tint.R() * light.red) << 16 |
         channel(green, tint.G() * light.green) << 8 | channel(blue, tint.B() * light.blue);
}

void RenderRightWayUp(const LayerQuad& quad, SpriteMode mode, const Standpoint& at) {
  if (IsCountdownKind2Running()) return CRenderObject::RenderSpriteUpsideDown(quad, mode, {at.x, at.y});
  CRenderObject::RenderSprite(quad, mode);
}

}  // namespace

void CRenderObject::Render(const Matrix& view) {
  if (!m_isVisible) return;
  RenderShadow(view, m_zoom);
  RenderBody(view, false);
}

void CRenderObject::RenderBody(const Matrix& view, bool allowDisguise) {
  const SpriteFiles* disguise = allowDisguise && g_isDisguiseOn == 1 ? &m_commonSprites->GetDisguise() : nullptr;
  const CSprRes* sprite = (disguise ? disguise->sprite : m_sprRes).get();
  const CActRes* actions = (disguise ? disguise->actions : m_actRes).get();
  Standpoint at = Project(view);
  ApplySizeChange(at.scale);
  PickRect rect(at);
  bool isAnyDrawn = false;
  if (sprite && actions) {
    int order = 0;
    for (const CActLayer& clip : actions->GetMotion(m_curAction, m_curMotion).layers) {
      auto layer = ProjectLayer(at, *sprite, clip, {order++, {}});
      if (!layer) continue;
      isAnyDrawn = true;
      if (m_isPickable) rect.Add(layer->quad);
      layer->SetPalette(GetPalRes());
      RenderFlagEffects(*layer);
      if (m_npcSprJob == kFightingNpcJob) layer->quad.Raise(-0.0000003f);
      RenderLayer(*layer, at);
    }
  }
  ReportDrawn(isAnyDrawn, rect, at);
}

void CRenderObject::ReportDrawn(bool isAnyLayerDrawn, const PickRect& rect, const Standpoint& at) {
  if (isAnyLayerDrawn) {
    AddPickRect(rect, at.x, at.y);
  } else {
    SetTlvert(at.x, at.y);
  }
  m_isDrawn = 1;
}

Standpoint CRenderObject::Project(const Matrix& view) {
  Standpoint at = ProjectPlace(m_pos, view);
  m_lastPixelRatio = at.scale / g_screenHeightFactor;
  at.shift = static_cast<float>(m_sprShift) * m_zoom * CRenderer::GetInstance()->GetScreenXRatio() * m_lastPixelRatio;
  at.light = GetGroundLight();
  return at;
}

Standpoint::Light CRenderObject::GetGroundLight() const {
  Standpoint::Light light;
  const CWorld* world = CWorld::GetInstance();
  if (!g_lightmapOn || !world || !world->m_ground || !world->m_attr) return light;
  int x, z;
  world->m_attr->WorldToCell(m_pos.x, m_pos.z, x, z);
  world->m_ground->GetAttrLight(x, z, light.red, light.green, light.blue);
  return light;
}

std::optional<SpriteLayer> CRenderObject::ProjectLayer(const Standpoint& at, const CSprRes& sprite,
                                                       const CActLayer& layer, const LayerPlacement& placement) const {
  const SprImage* image = sprite.GetImage(layer.imageType, layer.image);
  if (!image) return {};
  LayerQuad quad = PlaceQuad(at, m_zoom, sprite, *image, layer, placement.offset);
  if (!IsSeen(quad, at)) return {};
  ApplyHopSquash(quad.top, quad.bottom);

  const auto steps = static_cast<float>(placement.order + m_depthShift);
  if (m_isOnTop) {
    quad.topDepth = quad.bottomDepth = 0.1f + g_spriteLayerDepth * (steps - 20);
  } else {
    const float slope = m_isLieOnGround ? -g_viewScaleY : placement.isGentleSlope ? 0.06f : g_viewScaleX;
    SetDepths(quad, at, slope, g_spriteLayerDepth * (steps + 3) + m_lastPixelRatio * g_spriteDepthScale);
  }
  const bool isOverridden = m_isOverrideArgb && m_overrideArgb != kNoOverride;
  quad.color = isOverridden ? m_overrideArgb : TintLayer(layer, Argb(m_argb), at.light);
  quad.angle += static_cast<float>(m_sprAngle);

  LayerQuad plain = quad;
  for (float* edge : {&plain.top, &plain.left, &plain.bottom, &plain.right}) *edge = std::trunc(*edge);
  plain.Move(at.shift, 0);
  quad.Move(at.shift, 0);
  ApplySpin(quad.angle);
  return SpriteLayer{quad, plain};
}

void CRenderObject::RenderLayer(const SpriteLayer& layer, const Standpoint& at) const {
  RenderRightWayUp(layer.quad, layer.mode, at);
  RenderFlash(layer.quad);
}

void CRenderObject::RenderSprite(const LayerQuad& quad, SpriteMode mode, Vec2 pivot) {
  CRenderer& renderer = *CRenderer::GetInstance();
  const SpriteTexture picture = renderer.GetSpriteTexture(*quad.image, *quad.palette, quad.paletteSerial);
  Vec2 corners[] = {{quad.left, quad.top}, {quad.right, quad.top}, {quad.left, quad.bottom}, {quad.right, quad.bottom}};
  if (quad.angle != 0) {
    const Vec2 middle{(quad.left + quad.right) / 2, (quad.top + quad.bottom) / 2};
    const float sine = GetSinByDeg(TruncInt(quad.angle)), cosine = GetCosByDeg(TruncInt(quad.angle));
    for (Vec2& corner : corners) {
      const float x = corner.x - middle.x, y = corner.y - middle.y;
      corner = {middle.x + pivot.x + x * cosine - y * sine, middle.y + pivot.y + x * sine + y * cosine};
    }
  }
  const float depths[] = {quad.topDepth, quad.bottomDepth};
  const float bufferDepths[] = {CalcZBufferDepth(quad.topDepth), CalcZBufferDepth(quad.bottomDepth)};
  RPQuad* primitive = renderer.BorrowQuadRP();
  for (int i = 0; i < 4; ++i) {
    const int column = i % 2, row = i / 2;
    primitive->quad[i] = {.x = corners[i].x + 0.5f,
                          .y = corners[i].y + 0.5f,
                          .z = bufferDepths[row],
                          .rhw = depths[row],
                          .color = quad.color,
                          .u = column ? picture.u1 : picture.u0,
                          .v = row ? picture.v1 : picture.v0};
  }
  primitive->texture = picture.texture;
  primitive->srcBlend = kBlendSrcAlpha;
  primitive->destBlend = mode == kSpriteAdditive ? kBlendOne : kBlendInvSrcAlpha;
  renderer.AddRP(primitive, mode);
}

void CRenderObject::RenderSpriteUpsideDown(LayerQuad quad, SpriteMode mode, Vec2 center) {
  quad.angle = 180;
  RenderSprite(quad, mode, {2 * center.x - quad.right - quad.left, 2 * center.y - quad.bottom - quad.top});
}

void CRenderObject::RenderShadow(const Matrix& view, float zoom) {
  if (m_npcSprJob == kFightingNpcJob || !m_hasShadow || m_shadowZoom == 0 || zoom == 0) return;
  const CWorld* world = CWorld::GetInstance();
  const SpriteFiles& shadow = m_commonSprites->m_shadow;
  if (!shadow || !world || !world->m_attr) return;
  const CActLayer& layer = shadow.actions->GetMotion(0, 0).GetLayer(0);
  const SprImage* image = shadow.sprite->GetImage(layer.imageType, 0);
  if (!image) return;
  const Standpoint at = ProjectPlace({m_pos.x, world->m_attr->GetHeight(m_pos.x, m_pos.z), m_pos.z}, view);
  LayerQuad quad = PlaceQuad(at, zoom * m_shadowZoom, *shadow.sprite.get(), *image, layer, {});
  quad.Move(static_cast<float>(m_sprShift), 0);
  if (!IsSeen(quad, at)) return;
  SetDepths(quad, at, -g_viewScaleY, 0.00001f);
  quad.color = TintLayer(layer, Argb(0xFFFFFFFF), {});
  RenderRightWayUp(quad, kSpriteOrdinary, at);
}
