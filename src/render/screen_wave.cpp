#include <algorithm>
#include <vector>

#include "base/random.h"
#include "render/renderer.h"

namespace {

// From the bottom up, rows take the picture of the last one that was left alone.
void WaveRows(std::uint32_t* pixels, int width, int height, int period, bool isShifted) {
  const std::uint32_t* kept = pixels + static_cast<std::size_t>(height - 1) * width;
  std::vector<std::uint32_t> row(kept, kept + width);
  for (int y = height - 1; y >= 0; --y) {
    std::uint32_t* line = pixels + static_cast<std::size_t>(y) * width;
    if (y % period == 0) {
      std::copy_n(line, width, row.begin());
    } else {
      const int shift = isShifted ? std::min(GameRand() % 8 * 4, width) : 0;
      std::copy(row.begin(), row.end() - shift, line + shift);
    }
  }
}

}  // namespace

void CRenderer::DrawScreenWave() {
  if (!g_screenEffectOn || g_screenWaveCount <= 0 || g_screenWaveMode == 2 || !LockBackBuffer()) return;
  g_screenWavePhase = std::clamp<std::int16_t>(g_screenWavePhase, 2, 16);
  const int period = g_screenWavePhase <= 10 ? g_screenWavePhase : 20 - g_screenWavePhase;
  WaveRows(m_lockedBits, m_lockPitch, m_height, period, g_screenWaveMode == 1);
  g_screenWavePhase += 2;
  if (g_screenWavePhase > 16) {
    --g_screenWaveCount;
    g_screenWavePhase = 2;
  }
  UnlockBackBuffer();
}
