#include "app/modes/mode.h"
#include "app/mouse_device.h"
#include "base/clock.h"
#include "base/math3d.h"
#include "data/client_context.h"
#include "render/renderer.h"
#include "render/texture.h"
#include "render/texture_mgr.h"
#include "res/act_res.h"
#include "res/spr_res.h"

namespace {

constexpr float kScreenZ = 0.000001f, kScreenRhw = 0.999999f;

Vec2 Turn(float x, float y, int degrees) {
  const float sine = GetSinByDeg(degrees), cosine = GetCosByDeg(degrees);
  return {x * cosine - y * sine, x * sine + y * cosine};
}

// How many frames the pointer's motions last, in ticks of 24 ms.
std::uint32_t GetCursorDelay(int action) {
  switch (action) {
    case kCursorAttack:
      return 20;
    case kCursorPortal:
      return 10;
    case kCursorPickUp:
      return 1;
    case kCursorAimAtNothing:
      return 6;
    case kCursorAimAtTarget:
      return 3;
    default:
      return 4;
  }
}

}  // namespace

void CMode::DrawTexture(const Rect& rect, int angle, float depth, Argb color, CTexture* texture, float u0, float v0,
                        float u1, float v1) {
  CRenderer* renderer = CRenderer::GetInstance();
  RPQuad* quad = renderer->BorrowQuadRP();
  quad->texture = texture;
  const float halfWidth = static_cast<float>(rect.Width()) / 2, halfHeight = static_cast<float>(rect.Height()) / 2;
  const float middleX = static_cast<float>(rect.left) + halfWidth, middleY = static_cast<float>(rect.top) + halfHeight;
  const float scaleU = texture ? static_cast<float>(texture->m_imageWidth) / static_cast<float>(texture->m_width) : 1;
  const float scaleV = texture ? static_cast<float>(texture->m_imageHeight) / static_cast<float>(texture->m_height) : 1;
  for (int i = 0; i < 4; ++i) {
    const bool isRight = i & 1, isBottom = i & 2;
    const Vec2 corner = Turn(isRight ? halfWidth : -halfWidth, isBottom ? halfHeight : -halfHeight, angle);
    TLVertex& vertex = quad->quad[i];
    vertex.x = middleX + corner.x;
    vertex.y = middleY + corner.y;
    vertex.z = CalcZBufferDepth(depth);
    vertex.rhw = depth;
    vertex.color = color.value;
    vertex.u = (isRight ? u1 : u0) * scaleU;
    vertex.v = (isBottom ? v1 : v0) * scaleV;
  }
  renderer->AddRP(quad, kRenderScreen);
}

int CMode::DrawSprite(int x, int y, const CActRes& actions, const CSprRes& sprite, int action, int motion, float zoom,
                      float angle, Argb color) {
  CRenderer* renderer = CRenderer::GetInstance();
  const CActMotion& frame = actions.GetMotion(action, motion);
  for (int i = 0; i < frame.layerCount; ++i) {
    const CActLayer& layer = frame.GetLayer(i);
    const SprImage* image = sprite.GetImage(layer.imageType, layer.image);
    if (!image) continue;
    const SpriteTexture place = renderer->GetSpriteTexture(*image, sprite.m_palette, sprite.m_paletteSerial);
    const int width = image->width << image->isHalfWidth, height = image->height << image->isHalfHeight;
    const float nearX = static_cast<float>(layer.x) * zoom * layer.scaleX;
    const float nearY = static_cast<float>(layer.y) * zoom * layer.scaleY;
    const float farX = static_cast<float>(width + layer.x - 1) * zoom * layer.scaleX;
    const float farY = static_cast<float>(height + layer.y - 1) * zoom * layer.scaleY;
    const bool isMirrored = angle == 0 && (layer.isMirrored & 1);

    RPQuad* quad = renderer->BorrowQuadRP();
    quad->texture = place.texture;
    for (int j = 0; j < 4; ++j) {
      const bool isRight = j & 1, isBottom = j & 2;
      const Vec2 corner = Turn(isRight != isMirrored ? farX : nearX, isBottom ? farY : nearY, static_cast<int>(angle));
      TLVertex& vertex = quad->quad[j];
      vertex.x = static_cast<float>(x) + corner.x + 0.5f;
      vertex.y = static_cast<float>(y) + corner.y + 0.5f;
      vertex.z = kScreenZ;
      vertex.rhw = kScreenRhw;
      vertex.color = color.value;
      vertex.u = isRight ? place.u1 : place.u0;
      vertex.v = isBottom ? place.v1 : place.v0;
    }
    renderer->AddRP(quad, kRenderScreen);
  }
  return frame.layerCount;
}

void CMode::SetCursor(int action) {
  if (action == m_cursorAction) return;
  m_cursorAction = action;
  m_cursorMotion = 0;
  m_cursorTime = NowMs();
}

void CMode::DrawCursor() {
  CResourceCache& cache = CResourceCache::GetInstance();
  const auto* actions = cache.Get<CActRes>("cursors.act");
  const auto* sprite = cache.Get<CSprRes>("cursors.spr");
  if (!actions || !sprite) return;
  const CMouseDevice& mouse = CMouseDevice::GetInstance();
  const bool isButtonUp = (mouse.m_isSwapped ? mouse.m_rightState : mouse.m_leftState) == CMouseDevice::kUp;
  const bool playsWithButton = m_cursorAction == kCursorHand || m_cursorAction == kCursorPickUp;
  if (playsWithButton && isButtonUp) m_cursorTime = NowMs();

  const int count = actions->GetMotionCount(m_cursorAction);
  const int passed = static_cast<int>(ElapsedMs(m_cursorTime) / 24 / GetCursorDelay(m_cursorAction));
  const bool playsOnce = m_cursorAction == kCursorTalk || playsWithButton;
  m_cursorMotion = playsOnce ? std::min(passed, count - 1) : passed % count;
  DrawSprite(static_cast<int>(m_cursorOffsetX) + mouse.m_x, static_cast<int>(m_cursorOffsetY) + mouse.m_y, *actions,
             *sprite, m_cursorAction, m_cursorMotion, 1, 0, Argb(0xFAFFFFFF));
}

// Shown while single letters use the shortcut bar.
void CMode::DrawLetterKeyIcon() {
  const CClientContext& context = CClientContext::GetInstance();
  if (!context.m_isLetterKeyMode || context.m_isLetterKeySuspended) return;
  const int bottom = CRenderer::GetInstance()->m_height;
  DrawTexture({113, bottom - 24, 136, bottom - 1}, 0, 0.0999f, Argb(0xEEFFFFFF),
              CTextureMgr::GetInstance().GetTexture("유저인터페이스\\item\\발뭉.bmp"), 0, 0, 1, 1);
}
