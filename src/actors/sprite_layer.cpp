#include "actors/sprite_layer.h"

#include <algorithm>
#include <string>

#include "base/trunc_int.h"
#include "render/renderer.h"
#include "world/actor_pick.h"

SpriteFiles SpriteFiles::Load(std::string_view sprName, std::string_view actName) {
  CResourceCache& cache = CResourceCache::GetInstance();
  return {ResRef(cache.Get<CSprRes>(sprName)), ResRef(cache.Get<CActRes>(actName))};
}

SpriteFiles SpriteFiles::Load(std::string_view stem) {
  thread_local std::string sprName, actName;  // keep their storage: every spark of an effect comes this way
  return Load(sprName.assign(stem).append(".spr"), actName.assign(stem).append(".act"));
}

bool LayerQuad::IsOnScreen() const {
  const CRenderer& screen = *CRenderer::GetInstance();
  return top < static_cast<float>(screen.m_height) && bottom > 0 &&
         std::min(left, right) < static_cast<float>(screen.m_width) && std::max(left, right) > 0;
}

void LayerQuad::Grow(float pixels) {
  const float outwards = left <= right ? pixels : -pixels;
  left -= outwards;
  right += outwards;
  top -= pixels;
  bottom += pixels;
}

void LayerQuad::SetPalette(const CPaletteRes* resource) {
  if (resource) {
    palette = &resource->m_palette;
    paletteSerial = resource->m_serial;
  }
}

PickRect::PickRect(const Standpoint& at)
    : Rect{CRenderer::GetInstance()->m_width, CRenderer::GetInstance()->m_height, 0, 0}, oow(at.oow) {}

PickRect::PickRect(float x0, float y0, float x1, float y1, float depth)
    : Rect{TruncInt(x0), TruncInt(y0), TruncInt(x1), TruncInt(y1)}, oow(depth) {}

void PickRect::Add(const LayerQuad& quad) {
  left = std::min(left, TruncInt(std::min(quad.left, quad.right)));
  right = std::max(right, TruncInt(std::max(quad.left, quad.right)));
  top = std::min(top, TruncInt(quad.top));
  bottom = std::max(bottom, TruncInt(quad.bottom));
}

PickEntry PickRect::MakeEntry(float priority, int leastSize) const {
  const int size = TruncInt(CRenderer::GetInstance()->GetScreenXRatio() * static_cast<float>(leastSize));
  const auto [x0, x1] = std::minmax(left, right);
  const int wider = std::max(size - (x1 - x0), 0) / 2, higher = std::max(size - Height(), 0) / 2;
  PickEntry entry;
  entry.x0 = static_cast<float>(x0 - wider);
  entry.x1 = static_cast<float>(x1 + wider);
  entry.y0 = static_cast<float>(top - higher);
  entry.y1 = static_cast<float>(bottom + higher);
  entry.z0 = entry.z1 = oow + priority;
  return entry;
}

bool IsCountdownKind2Running() { return g_screenWaveCount != 0 && g_screenWaveMode == 2; }
