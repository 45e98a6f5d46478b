#include <algorithm>
#include <cmath>

#include "actors/render_object.h"
#include "render/renderer.h"
#include "render/texture.h"
#include "res/palette_res.h"
#include "world/ground.h"
#include "world/world.h"

namespace {

// Where a sprite stands: the middle of its screen picture, and how far away that is.
struct Standpoint {
  float x = 0, y = 0, viewDepth = 0, pixelRatio = 0;
};

Standpoint Project(const Vec3& position, const Matrix& view) {
  const CRenderer& renderer = *CRenderer::GetInstance();
  Standpoint at;
  float oow;
  renderer.ProjectPoint(position, view, at.x, at.y, oow);
  at.viewDepth = 1 / oow;
  at.pixelRatio = renderer.GetPixelRatio(oow);
  return at;
}

struct LayerQuad {
  float left, top, right, bottom;
  float topDepth, bottomDepth;  // 1 / view depth
  std::uint32_t color;
  int angle;
};

bool PlaceLayer(const CActLayer& layer, const SprImage& image, const Standpoint& at, float scale, LayerQuad& quad) {
  const float scaleX = layer.scaleX * scale, scaleY = layer.scaleY * scale;
  const int width = image.width * (image.isHalfWidth ? 2 : 1), height = image.height * (image.isHalfHeight ? 2 : 1);
  quad.top = at.y + scaleY * layer.y;
  quad.bottom = at.y + scaleY * (layer.y + height) + 1;
  quad.left = at.x + scaleX * (layer.isMirrored ? layer.x + width : layer.x);
  quad.right = at.x + scaleX * (layer.isMirrored ? layer.x : layer.x + width) + 1;
  quad.angle = layer.angle;
  const CRenderer& renderer = *CRenderer::GetInstance();
  return quad.top < renderer.m_height && quad.bottom > 0 && std::min(quad.left, quad.right) < renderer.m_width &&
         std::max(quad.left, quad.right) > 0;
}

void Draw(const LayerQuad& quad, const SpriteTexture& image, int flags) {
  CRenderer& renderer = *CRenderer::GetInstance();
  RPQuad* primitive = renderer.BorrowQuadRP();
  const float middleX = (quad.left + quad.right) / 2, middleY = (quad.top + quad.bottom) / 2;
  const float sine = GetSinByDeg(quad.angle), cosine = GetCosByDeg(quad.angle);
  for (int i = 0; i < 4; ++i) {
    const bool isRight = i % 2 == 1, isBottom = i >= 2;
    const float x = (isRight ? quad.right : quad.left) - middleX, y = (isBottom ? quad.bottom : quad.top) - middleY;
    const float depth = isBottom ? quad.bottomDepth : quad.topDepth;
    TLVertex& vertex = primitive->quad[i];
    vertex.x = middleX + x * cosine - y * sine + 0.5f;
    vertex.y = middleY + x * sine + y * cosine + 0.5f;
    vertex.z = CalcZBufferDepth(depth);
    vertex.rhw = depth;
    vertex.color = quad.color;
    vertex.u = isRight ? image.u1 : image.u0;
    vertex.v = isBottom ? image.v1 : image.v0;
  }
  primitive->texture = image.texture;
  primitive->srcBlend = kBlendSrcAlpha;
  primitive->destBlend = kBlendInvSrcAlpha;
  renderer.AddRP(primitive, flags);
}

// The light that the map has at a place, as factors.
LightColor GetGroundLight(const Vec3& position) {
  LightColor light;
  const CWorld* world = CWorld::GetInstance();
  if (!g_lightmapOn || !world || !world->m_ground) return light;
  int x, z;
  world->m_attr->WorldToCell(position.x, position.z, x, z);
  world->m_ground->GetAttrLight(x, z, light.r, light.g, light.b);
  return light;
}

}  // namespace

void CRenderObject::Render(const Matrix& view) {
  if (!m_isVisible) return;
  RenderShadow(view, m_zoom);
  RenderBody(view, false);
}

void CRenderObject::RenderBody(const Matrix& view, bool /*allowDisguise*/) {
  if (!m_sprRes || !m_actRes) return;
  CRenderer& renderer = *CRenderer::GetInstance();
  const Standpoint at = Project(m_pos, view);
  m_lastPixelRatio = at.pixelRatio / g_screenHeightFactor;
  const LightColor light = GetGroundLight(m_pos);
  const Argb own(m_argb);
  Rect drawn{renderer.m_width, renderer.m_height, 0, 0};
  const CActMotion& body = m_actRes->GetMotion(m_curAction, m_curMotion);
  int layersDrawn = 0;

  for (const SpritePart& part : GetParts()) {
    const CActMotion& motion =
        part.actions->GetMotion(m_curAction, m_curMotion % part.actions->GetMotionCount(m_curAction));
    const Point shift = part.actions == m_actRes.get() ? Point{} : GetAttachShift(&body, &motion);
    const float scale = at.pixelRatio * m_zoom;
    Standpoint place = at;
    place.x += static_cast<float>(shift.x) * scale;
    place.y += static_cast<float>(shift.y) * scale;
    for (int i = 0; i < motion.layerCount; ++i, ++layersDrawn) {
      const CActLayer& layer = motion.GetLayer(i);
      const SprImage* image = part.sprite->GetImage(layer.imageType, layer.image);
      LayerQuad quad;
      if (!image || !PlaceLayer(layer, *image, place, scale, quad)) continue;

      // An upright picture comes nearer to the camera from its feet to its head; each layer lies before the last.
      const auto depth = [&](float y) {
        const float slope = m_isLieOnGround ? -g_viewScaleY : g_viewScaleX;
        return 1 / (at.viewDepth + (y - at.y) * slope) +
               g_spriteLayerDepth * static_cast<float>(m_depthShift + layersDrawn + 3) +
               m_lastPixelRatio * g_spriteDepthScale;
      };
      quad.topDepth = depth(quad.top);
      quad.bottomDepth = depth(quad.bottom);
      const auto channel = [](int layerPart, float objectPart) {
        return static_cast<std::uint32_t>(static_cast<float>(layerPart) * objectPart / 255);
      };
      quad.color = channel(layer.color[3], own.A()) << 24 | channel(layer.color[0], own.R() * light.r) << 16 |
                   channel(layer.color[1], own.G() * light.g) << 8 | channel(layer.color[2], own.B() * light.b);
      const bool isTranslucent = quad.color >> 24 < 255;
      const Palette& palette = part.palette ? part.palette->m_palette : part.sprite->m_palette;
      const std::uint32_t serial = part.palette ? part.palette->m_serial : part.sprite->m_paletteSerial;
      Draw(quad, renderer.GetSpriteTexture(*image, palette, serial),
           isTranslucent ? kRenderBlend : kRenderBlend | kRenderDepth);

      drawn.left = std::min(drawn.left, static_cast<int>(std::min(quad.left, quad.right)));
      drawn.right = std::max(drawn.right, static_cast<int>(std::max(quad.left, quad.right)));
      drawn.top = std::min(drawn.top, static_cast<int>(quad.top));
      drawn.bottom = std::max(drawn.bottom, static_cast<int>(quad.bottom));
    }
  }
  if (drawn.left < drawn.right && m_isPickable) AddPickRect(drawn, at.x, at.y);
  SetTlvert(at.x, at.y);
  m_isDrawn = 1;
}

void CRenderObject::RenderShadow(const Matrix& view, float zoom) {
  const CWorld* world = CWorld::GetInstance();
  if (!m_hasShadow || m_shadowZoom == 0 || zoom == 0 || !world || !world->m_attr) return;
  CResourceCache& cache = CResourceCache::GetInstance();
  if (!cache.IsExist("shadow.spr") || !cache.IsExist("shadow.act")) return;  // else each frame would say so
  const CSprRes* sprite = cache.Get<CSprRes>("shadow.spr");
  const CActRes* actions = cache.Get<CActRes>("shadow.act");
  if (!sprite || !actions) return;
  const CActLayer& layer = actions->GetMotion(0, 0).GetLayer(0);
  const SprImage* image = sprite->GetImage(layer.imageType, 0);
  const Standpoint at = Project({m_pos.x, world->m_attr->GetHeight(m_pos.x, m_pos.z), m_pos.z}, view);
  LayerQuad quad;
  if (!image || !PlaceLayer(layer, *image, at, zoom * m_shadowZoom * at.pixelRatio, quad)) return;
  const auto depth = [&](float y) { return 1 / (at.viewDepth - (y - at.y) * g_viewScaleY) + 0.00001f; };
  quad.topDepth = depth(quad.top);
  quad.bottomDepth = depth(quad.bottom);
  const auto& [red, green, blue, alpha] = layer.color;
  quad.color = static_cast<std::uint32_t>(alpha) << 24 | red << 16 | green << 8 | blue;
  Draw(quad, CRenderer::GetInstance()->GetSpriteTexture(*image, sprite->m_palette, sprite->m_paletteSerial),
       kRenderBlend | kRenderDepth);
}
