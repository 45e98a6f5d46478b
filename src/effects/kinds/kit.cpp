#include "effects/kinds/kit.h"

#include "render/renderer.h"

namespace fx {

void Fade(PrimBand& b, std::initializer_list<Ramp> ramps) {
  for (const Ramp& ramp : ramps) {
    if (b.m_frame < ramp.from || b.m_frame > ramp.to) continue;
    b.m_alpha = ramp.step > 0 ? std::min(b.m_alpha + ramp.step, ramp.cap) : std::max(b.m_alpha + ramp.step, 0);
  }
}

void FaceCamera(CEffectPrim& p) {
  const int pitch = 450 - Whole(GetCameraLatitude());
  p.m_band[0].m_viewAngle = 360 - Whole(GetCameraLongitude());  // 360 stays: the sides of some rings are told by it
  p.m_band[1].m_viewAngle = pitch >= 360 ? pitch - 360 : pitch;
}

void Wander(float& angle, float& goal, float up, float down) {
  if (angle < goal) {
    angle = std::min(angle + up, 359.0f);
    if (goal < angle) goal = Rand(Whole(angle));
  } else {
    angle = std::max(angle - down, 0.0f);
    if (goal >= angle) goal = 359 - Rand(Whole(angle));
  }
}

void Lag(CEffectPrim& p, int frame, int firstLoss) {
  for (int index = std::min(frame - 1, 3); index > 0; --index) {
    CopyHead(p.m_band[index], p.m_band[index - 1], index == 1 ? firstLoss : 25);
  }
}

void CopyHead(PrimBand& copy, const PrimBand& ahead, int loss) {
  copy.m_ringRadius = ahead.m_ringRadius;
  copy.m_segHeight[kThrobSlot] = ahead.m_segHeight[kThrobSlot];
  copy.m_arc = ahead.m_arc;
  copy.m_point[0] = ahead.m_point[0];
  copy.m_segDone[kPictureSlot] = ahead.m_segDone[kPictureSlot];
  copy.m_alpha = std::max(ahead.m_alpha - loss, 0);
}

bool SpriteTail(CEffectPrim& p) {
  p.UpdateAlpha();
  p.ShiftTrail();
  return p.AdvanceActFrame();
}

Corners Disc(float radius, int degrees, int second, int third, int fourth) {
  return {Around(degrees, radius), Around(degrees + second, radius), Around(degrees + third, radius),
          Around(degrees + fourth, radius)};
}

void RotateCorners(Corners& corners, int yaw, int pitch) {
  const float sinYaw = Sin(yaw), cosYaw = Cos(yaw), sinPitch = Sin(pitch), cosPitch = Cos(pitch);
  for (Vec3& point : corners) {
    const float z = point.z * cosPitch - point.y * sinPitch;
    point = {point.x * cosYaw - z * sinYaw, point.z * sinPitch + point.y * cosPitch, point.x * sinYaw + z * cosYaw};
  }
}

Corners Facing(const CEffectPrim& p, Corners corners) {
  RotateCorners(corners, p.m_band[0].m_viewAngle, p.m_band[1].m_viewAngle);
  return corners;
}

Edge Wall(int degrees, float radius, float height, int tilt, float y) {
  const Vec3 foot = Around(degrees, radius, y);
  return {foot, foot + Around(degrees, Cos(tilt) * height, -Sin(tilt) * height)};
}

SpritePlace::SpritePlace(const Vec3& position, float size, const Matrix& view) {
  const CRenderer& renderer = *CRenderer::GetInstance();
  renderer.ProjectPoint(position, view, x, y, oow);
  scale = size * renderer.GetPixelRatio(oow);
}

std::optional<LayerQuad> SpritePlace::Place(const CSprRes& sprite, const CActLayer& layer) const {
  const SprImage* image = sprite.GetImage(layer.imageType, layer.image);
  if (!image || !(oow > 0)) return {};
  const float width = image->width * (image->isHalfWidth ? 2 : 1),
              height = image->height * (image->isHalfHeight ? 2 : 1);
  const auto depthAt = [&](float screenY) { return CalcDepthRhw(screenY, y, 1 / oow) + 0.0001f; };
  const auto [red, green, blue, alpha] = layer.color;
  LayerQuad quad;
  quad.top = y + layer.y * layer.scaleY * scale;
  quad.bottom = y + (layer.y + height) * layer.scaleY * scale;
  quad.left = x + layer.x * layer.scaleX * scale;
  quad.right = x + (layer.x + width) * layer.scaleX * scale;
  if (layer.isMirrored) std::swap(quad.left, quad.right);
  if (!quad.IsOnScreen()) return {};
  quad.topDepth = depthAt(quad.top);
  quad.bottomDepth = depthAt(quad.bottom);
  quad.color = Pack(alpha, {red, green, blue});
  quad.angle = layer.angle;
  quad.image = image;
  quad.palette = &sprite.m_palette;
  quad.paletteSerial = sprite.m_paletteSerial;
  return quad;
}

}  // namespace fx
