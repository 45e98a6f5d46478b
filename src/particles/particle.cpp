#include "particles/particle.h"

#include <algorithm>
#include <cmath>

#include "game/game_mode.h"
#include "particles/placement.h"
#include "render/renderer.h"
#include "render/texture_mgr.h"
#include "world/view.h"

void CParticle::SetTexture(std::string_view name) { m_texture = CTextureMgr::GetInstance().GetTexture(name); }

void CParticle::SetColor(int red, int green, int blue) {
  if (red != -1) m_red = red;
  if (green != -1) m_green = green;
  if (blue != -1) m_blue = blue;
}

void CParticle::FillCorners(std::span<TLVertex, 4> corners, const RenderArgs& args) const {
  for (int i = kTopLeft; i <= kBottomRight; ++i) {
    corners[i].color = fx::Pack(std::min(m_alpha, 255), {m_red, m_green, m_blue});
    corners[i].u = i == kTopLeft || i == kBottomLeft ? args.uLeft : args.uRight;
    corners[i].v = i <= kTopRight ? args.vTop : args.vBottom;
  }
}

void CParticle::Render(const RenderArgs& args) const {
  if (m_corners == std::array<Vec3, 4>{}) return;
  fx::Placement toWorld(m_localMatrix);
  if (!args.worldMatrix) toWorld.TurnY(fx::GetCameraLongitude()).Move(m_pos);
  QueueQuad(toWorld, m_texture, args);
}

// The draw lists copy what they are given.
void CParticle::QueueQuad(const Matrix& toWorld, CTexture* texture, const RenderArgs& args) const {
  if (m_alpha <= 0) return;
  CRenderer& renderer = *CRenderer::GetInstance();
  const Matrix toView = fx::Placement(toWorld).Then(GetGameMode()->m_view->m_viewMatrix);
  RPQuad quad;
  for (int i = kTopLeft; i <= kBottomRight; ++i) {
    TLVertex& vertex = quad.quad[i];
    renderer.ProjectVertex(m_corners[i], toView, vertex);
    if (!(vertex.rhw > 0) || !std::isfinite(vertex.x + vertex.y)) return;
  }
  FillCorners(quad.quad, args);
  quad.texture = texture;
  quad.srcBlend = m_srcBlend, quad.destBlend = m_destBlend;
  renderer.AddRP(&quad, m_renderFlags);
}

void CSpriteParticle::SetSprName(std::string_view name) {
  m_sprRes = ResRef<CSprRes>(CResourceCache::GetInstance().Get<CSprRes>(name));
}

void CSpriteParticle::SetActName(std::string_view name) {
  m_actRes = ResRef<CActRes>(CResourceCache::GetInstance().Get<CActRes>(name));
}

void CSpriteParticle::AdvanceMotion() {
  if (!m_actRes || !fx::Every(m_age, std::max(TruncInt(m_frameDelay), 1))) return;
  m_motionFrame = (m_motionFrame + 1) % std::max(m_actRes->GetMotionCount(m_action), 1);
}

void CSpriteParticle::Render() {
  if (!m_sprRes || !m_actRes) return;
  CRenderer& renderer = *CRenderer::GetInstance();
  const Vec2 pixel{m_size / 7, m_size / 7 * renderer.m_projScaleX / renderer.m_projScaleY};  // in the world
  m_srcBlend = kBlendSrcAlpha;
  m_destBlend = m_renderFlags == (kRenderBlend | kRenderEffect) ? kBlendOne : kBlendInvSrcAlpha;
  for (const CActLayer& layer : m_actRes->GetMotion(m_action, m_motionFrame).layers) {
    const SprImage* image = m_sprRes->GetImage(layer.imageType, layer.image);
    if (!image) continue;
    const SpriteTexture place = renderer.GetSpriteTexture(*image, m_sprRes->m_palette, m_sprRes->m_paletteSerial);
    if (!place.texture) continue;
    if (m_spriteFlags & kLayerColors) {
      SetColor(layer.color[0], layer.color[1], layer.color[2]);
      m_alpha = layer.color[3];
    }
    // An image that was halved to save memory is as large as ever.
    const int width = image->width << image->isHalfWidth, height = image->height << image->isHalfHeight;
    const float scaleX = pixel.x * layer.scaleX, scaleY = pixel.y * layer.scaleY;
    const Vec3 shift{(width / 2 + layer.x) * scaleX, (height / 2 + layer.y) * scaleY, 0};
    // The top corners hang below the others, so they get the foot of the picture.
    QueueQuad(fx::Placement()
                  .Stretch(0.5f * width * scaleX, 0.5f * height * scaleY, 1)
                  .TurnZ(layer.angle + m_angle)
                  .TiltToCamera()
                  .TurnY(fx::GetCameraLongitude())
                  .Move(m_pos + shift)
                  .Then(m_localMatrix),
              place.texture, {true, place.v1, place.v0, place.u0, place.u1});
  }
}

// A file that is missing has ended before it began.
bool CEZ2STRParticle::Advance() {
  if (!m_player.IsRunning()) {
    m_life = -1;
    return false;
  }
  m_player.Step(m_strFrame++);
  return true;
}

void CEZ2STRParticle::Render(Vec2 screenShift) const {
  const Vec3 onScreen = fx::ToScreen(m_pos);
  m_player.Draw({onScreen.x + screenShift.x, onScreen.y + screenShift.y}, m_pos, GetGameMode()->m_view->m_viewMatrix);
}
