#include "render/sky/lens_flare.h"

#include <algorithm>

#include "base/text.h"
#include "render/renderer.h"
#include "render/texture_mgr.h"

namespace {

constexpr std::array<CLensFlare::Element, 12> kElements = {{
    // texture, distance, size, red, green, blue
    {2, 181.8f, 0.45f, 0, 0, 1},
    {1, 98.1f, 0.3f, 0, 1, 0},
    {1, 95.4f, 0.67f, 1, 0, 0},
    {1, 92.7f, 0.06f, 0.6f, 0, 0},
    {3, 90, 0.15f, 0.4f, 0, 0},
    {1, 4.5f, 0.7f, 0.3f, 0, 0},
    {3, 1.8f, 0.07f, 0.3f, 0, 0},
    {0, 0, 0.06f, 0.3f, 0, 0},
    {4, -2.25f, 0.15f, 0.5f, 0, 0},
    {4, -3.6f, 0.03f, 0.6f, 0, 0},
    {4, -5.4f, 0.06f, 0.4f, 0, 0},
    {4, -90, 0.04f, 0.2f, 0, 0},
}};

Vec3 Normalized(Vec3 v) {
  v.Normalize();
  return v;
}

}  // namespace

void Vec4::Transform(const Vec3& p, const float (&m)[4][4]) {
  const auto column = [&](int c) { return p.x * m[0][c] + p.y * m[1][c] + p.z * m[2][c] + m[3][c]; };
  Set(column(0), column(1), column(2), column(3));
}

CLensFlare::CLensFlare() : m_elements(kElements) {
  std::ranges::transform(m_elements, m_colors.begin(), [](const Element& element) {
    const auto channel = [](float part) { return static_cast<std::uint32_t>(part * 255); };
    return 0xFF000000 | channel(element.red) << 16 | channel(element.green) << 8 | channel(element.blue);
  });
}

void CLensFlare::ResetPositions() {
  for (Element& element : m_elements) element.ResetPosition();
}

void CLensFlare::Place(const Vec3& eye, const Vec3& target, const Vec3& light) {
  const Vec3 sun{eye.x + light.x, light.y, eye.z + light.z};
  const Vec3 view = Normalized(target - eye), toSun = Normalized(sun - target);
  const Vec3 start = eye + view * 1.01f;
  const float across = view.x - view.y, along = view.x + view.y;
  const float scale = CalcSqrt(across * across + along * along);
  for (Element& element : m_elements) {
    element.position = start + toSun * element.distance;
    element.scaledSize = element.size * scale;
  }
}

void CLensFlare::Render(const Matrix& view, const Vec3& eye, const Vec3& target) {
  constexpr float kHalfSide = 290;  // of an element of size 1, in pixels
  CRenderer* renderer = CRenderer::GetInstance();
  for (std::size_t i = 0; i < m_elements.size(); ++i) {
    const Element& element = m_elements[i];
    if (Normalized(element.position).Dot(Normalized(target - eye)) >= 0) continue;
    TLVertex middle;
    renderer->ProjectVertex(element.position, view, middle);
    RPQuad* quad = renderer->BorrowQuadRP();
    for (int corner = 0; corner < 4; ++corner) {
      TLVertex& vertex = quad->quad[corner];
      const float right = corner & 1 ? 1 : 0, bottom = corner & 2 ? 1 : 0;
      vertex = middle;
      vertex.x += (2 * right - 1) * kHalfSide * element.size;
      vertex.y += (2 * bottom - 1) * kHalfSide * element.size;
      vertex.color = m_colors[i];
      vertex.u = right;
      vertex.v = bottom;
    }
    quad->texture = CTextureMgr::GetInstance().GetTexture(FormatToString("effect\\flare%d.bmp", element.texture));
    quad->srcBlend = quad->destBlend = kBlendOne;
    renderer->AddRP(quad, kRenderBlend | kRenderEffect);
  }
}
