#include <algorithm>
#include <climits>

#include "base/text.h"
#include "render/renderer.h"
#include "render/texture_mgr.h"
#include "world/env_effect.h"
#include "world/ground.h"

constexpr int kWaterTextures = 32;

void C3dGround15::SetWater(float level, int type, int animSpeed, int wavePitch, int waveSpeed, float waveHeight) {
  m_waterLevel = level;
  m_waterType = type;
  m_waterAnimSpeed = std::clamp(animSpeed, 1, INT_MAX / kWaterTextures);  // ticks a texture
  m_wavePitch = wavePitch % 360;
  m_waveSpeed = waveSpeed % 360;
  m_waveHeight = waveHeight;
}

void C3dGround15::AnimateWater() {
  if (++m_waterFrame >= m_waterAnimSpeed * kWaterTextures) m_waterFrame = 0;
  const int number = m_waterFrame / m_waterAnimSpeed % kWaterTextures;
  m_waterTexture = CTextureMgr::GetInstance().GetTexture(FormatToString("워터\\water%d%02d.jpg", m_waterType, number));
  m_wavePhase += m_waveSpeed;
  if (m_wavePhase > 180) m_wavePhase -= 360;
}

CTexture* C3dGround15::GetWaterTexture() {
  if (!m_waterTexture) AnimateWater();
  return m_waterTexture;
}

// Waves run along the diagonal: all cells of equal column + row rise together.
float C3dGround15::GetWaveHeight(int step) const {
  if (m_waveHeight == 0) return m_waterLevel;
  return GetSinByDeg(m_wavePitch * step + m_wavePhase) * m_waveHeight + m_waterLevel;
}

void C3dGround15::RenderWater(const Matrix& view, GroundCell& cell, int col, int row) {
  const int step = col + row;
  const float middle = GetWaveHeight(step);
  const auto isUnderWater = [middle](const GroundVertex& corner) { return middle < corner.y; };
  if (std::none_of(std::begin(cell.top->corner), std::end(cell.top->corner), isUnderWater)) return;

  const float heights[4] = {GetWaveHeight(step - 1), middle, middle, GetWaveHeight(step + 1)};
  CRenderer& renderer = *CRenderer::GetInstance();
  TLVertex s[4];
  for (int i = 0; i < 4; ++i) {
    cell.corner[i].y = heights[i];
    renderer.ProjectVertex(cell.corner[i], view, s[i]);
  }
  if (!IsFrontFace(s[0], s[1], s[2])) return;  // seen from below

  std::uint32_t color = 0x90FFFFFF;
  if (m_waterType == 4 && !g_isPlayerBlind) {
    // This one glows in the map's own light.
    const auto& ambient = CEnvEffectMgr::GetInstance().m_ambientColor;
    const auto channel = [&](int i) { return static_cast<std::uint32_t>(static_cast<int>(ambient[i] * 255)) & 0xFF; };
    color = 0xFF000000 | channel(0) << 16 | channel(1) << 8 | channel(2);
  }
  // The texture covers 4 x 4 cells.
  const float u = static_cast<float>(col % 4) * 0.25f, v = static_cast<float>(row % 4) * 0.25f;
  RPQuad* quad = renderer.BorrowQuadRP();
  for (int i = 0; i < 4; ++i) {
    quad->SetVertexPosition(i, s[i].x, s[i].y, s[i].z, s[i].rhw);
    quad->quad[i].color = color;
    quad->quad[i].u = i % 2 ? u + 0.25f : u;
    quad->quad[i].v = i / 2 ? v + 0.25f : v;
  }
  quad->texture = GetWaterTexture();
  renderer.AddRP(quad, kRenderBlend);
}
