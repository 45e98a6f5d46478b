#include <algorithm>
#include <cmath>

#include "platform/gpu/gpu.h"
#include "render/renderer.h"

// The camera sees from 10 to 1500 units, 15 degrees high.
namespace {

constexpr float kNear = 10, kFar = 1500, kRange = kFar - kNear;
constexpr float kDepthScale = 1.0067114093959733f;  // kFar / kRange

}  // namespace

void CRenderer::SetFog(int on) {
  m_vertexFog = 1;
  m_fogEnabled = on;
  m_fogDirty = 1;
}

void CRenderer::ApplyFogState() {
  if (m_fogDirty && m_fogEnabled) platform::SetFogColor(g_fogColor);
  m_fogDirty = 0;
}

std::uint32_t CalcVertexFog(float rhw) {
  float distance = (1 / rhw - kNear) / kRange;
  if (g_fogFar != g_fogNear) distance = (distance - g_fogNear) / (g_fogFar - g_fogNear);
  return static_cast<std::uint32_t>((1 - std::clamp(distance, 0.f, 1.f)) * 255) << 24;
}

void CRenderer::ProjectVertex(const Vec3& point, const Matrix& view, TLVertex& out) const {
  Vec3 v;
  v.Transform(point, view);
  out.rhw = 1 / v.z;
  out.x = v.x * out.rhw * m_projScaleX + static_cast<float>(m_halfWidth);
  out.y = v.y * out.rhw * m_projScaleY + static_cast<float>(m_halfHeight);
  out.z = (v.z - kNear) * kDepthScale * out.rhw;
}

void CRenderer::ProjectPoint(const Vec3& point, const Matrix& view, float& x, float& y, float& oow) const {
  Vec3 v;
  v.Transform(point, view);
  oow = 1 / v.z;
  x = v.x * oow * m_projScaleX + static_cast<float>(m_centerX);
  y = v.y * oow * m_projScaleY + static_cast<float>(m_centerY);
}

float CalcZBufferDepth(float oow) { return (1 / oow - kNear) * kDepthScale * oow; }

Ray CRenderer::UnprojectRay(float screenX, float screenY, const Vec3& eye, const Matrix& inverseView) const {
  const Vec3 view{(screenX - static_cast<float>(m_halfWidth)) / m_projScaleX,
                  (screenY - static_cast<float>(m_halfHeight)) / m_projScaleY, 1};
  const auto& m = inverseView.m;
  Ray ray{eye,
          {view.x * m[0][0] + view.y * m[1][0] + m[2][0], view.x * m[0][1] + view.y * m[1][1] + m[2][1],
           view.x * m[0][2] + view.y * m[1][2] + m[2][2]}};
  ray.dir.Normalize();
  return ray;
}

int SetProjectionMatrix(float out[4][4], float fieldOfView, float aspect, float near, float far) {
  constexpr int kInvalidArgument = static_cast<int>(0x80070057);
  const float sine = std::sin(fieldOfView / 2), cosine = std::cos(fieldOfView / 2);
  if (std::abs(far - near) < 0.01f || std::abs(sine) < 0.01f) return kInvalidArgument;
  std::fill_n(&out[0][0], 16, 0.f);
  out[0][0] = aspect * cosine / sine;
  out[1][1] = cosine / sine;
  out[2][2] = far / (far - near);
  out[2][3] = 1;
  out[3][2] = -near * far / (far - near);
  return 0;
}
