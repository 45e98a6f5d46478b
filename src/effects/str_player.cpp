#include "effects/str_player.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "actors/sprite_layer.h"
#include "base/trunc_int.h"
#include "render/renderer.h"
#include "render/texture.h"

namespace {

enum TextureMode : int { kAddTexture = 1, kStopAtLast, kLoopForwards, kLoopBackwards, kBackAndForth };

// `age` counts the frames since the key on which the layer stood.
float GetNextTexture(float texture, const StrKeyState& key, int count, int age) {
  if (key.textureMode == kAddTexture) return texture + key.texture;
  if (key.textureMode < kStopAtLast || key.textureMode > kBackAndForth) return texture;
  if (count <= 1) return 0;
  const auto all = static_cast<float>(count);
  switch (key.textureMode) {
    case kStopAtLast:
      return texture + key.textureSpeed >= all ? all - 1 : texture + key.textureSpeed;
    case kLoopForwards:
      return std::fmod(texture + key.textureSpeed, all);
    case kLoopBackwards:
      texture = std::fmod(texture - key.textureSpeed, all);
      return texture < 0 ? texture + all : texture;
    default:
      const auto [turns, rest] = std::div(TruncInt(texture + key.textureSpeed * static_cast<float>(age)), count - 1);
      return static_cast<float>(turns % 2 ? count - 1 - rest : rest);
  }
}

// Where an animation hangs on the screen.
struct StrFrame {
  Vec2 anchor;
  float ownerY = 0, oow = 0, scale = 0;
};

void DrawStrLayer(AniClipLayer& clip, const StrKeyState& state, const StrFrame& frame) {
  constexpr float kDepth = 3.1021220e-05f;
  constexpr int kCorners[] = {3, 0, 2, 1};  // of the strip: bottom left, top left, bottom right, top right
  const bool isMirrored = !(state.cornerX[1] > state.cornerX[0]), isFlipped = !(state.cornerY[2] > state.cornerY[1]);
  const float radians = state.angle / 2.8444444444444f / 180 * 3.141592f;
  const float sine = std::sin(radians), cosine = std::cos(radians);
  const auto channel = [](float value) { return static_cast<std::uint32_t>(TruncInt(value)) & 0xFF; };

  CRenderer& renderer = *CRenderer::GetInstance();
  RPQuad* quad = renderer.BorrowQuadRP();
  CTexture* texture = clip.GetTexture(std::max(0, TruncInt(state.texture)));
  for (int i = 0; i < 4; ++i) {
    const int across = isMirrored ? kCorners[i] ^ 1 : kCorners[i], down = isFlipped ? 3 - kCorners[i] : kCorners[i];
    const float x = state.cornerX[across], y = state.cornerY[down];
    TLVertex& vertex = quad->quad[i];
    vertex.x = frame.anchor.x + frame.scale * (x * cosine - y * sine + state.x - 320);
    vertex.y = frame.anchor.y + frame.scale * (x * sine + y * cosine + state.y - 240);
    if (IsCountdownKind2Running()) vertex.y = 2 * frame.ownerY - vertex.y;
    if (!std::isfinite(vertex.x + vertex.y)) return;
    vertex.z = kDepth;
    vertex.rhw = frame.oow;
    vertex.color =
        channel(state.alpha) << 24 | channel(state.red) << 16 | channel(state.green) << 8 | channel(state.blue);
    vertex.specular = 0xFFFFFFFF;
    vertex.u =
        (across == 1 || across == 2 ? state.u + state.uWidth : state.u) * texture->m_imageWidth / texture->m_width;
    vertex.v = (down >= 2 ? state.v + state.vHeight : state.v) * texture->m_imageHeight / texture->m_height;
  }
  quad->texture = texture;
  quad->srcBlend = state.sourceBlend;
  quad->destBlend = state.destBlend;
  quad->stageMode = state.stageMode;
  renderer.AddRP(quad, kRenderBlend | kRenderEffect);
}

}  // namespace

void StrPlayer::Load(std::string_view name) {
  m_strRes = ResRef<CEZeffectRes>(CResourceCache::GetInstance().Get<CEZeffectRes>(name));
  m_layers.assign(m_strRes ? m_strRes->m_layers.size() : 0, {});
  Restart();
}

void StrPlayer::Restart() {
  m_endedLayers = 0;
  m_layerTarget = static_cast<int>(m_layers.size());
  if (!m_layers.empty() && m_strRes->m_layers[0].keys.empty()) --m_layerTarget;
  for (Layer& layer : m_layers) layer.keyIndex = 0;
}

void StrPlayer::Step(int frame) {
  for (std::size_t i = 0; i < m_layers.size(); ++i) StepLayer(m_layers[i], m_strRes->m_layers[i], frame);
}

void StrPlayer::StepLayer(Layer& layer, const AniClipLayer& clip, int frame) {
  const std::vector<StrKey>& keys = clip.keys;
  const int last = static_cast<int>(keys.size()) - 1;
  layer.isActive = last >= 0 && layer.keyIndex != -1 && frame >= keys[layer.keyIndex].frame;
  if (!layer.isActive) return;

  int index = layer.keyIndex;
  const int age = frame - std::max(keys[index].frame, 0);
  if (frame != keys[index].frame && index < last && keys[index + 1].frame == frame) {
    layer.keyIndex = ++index == last ? -1 : index;
    if (index == last) ++m_endedLayers;
  }
  const StrKey& key = keys[index];
  if (key.kind == StrKey::kReplaces) {
    layer.state = key.state;
    if (layer.keyIndex != -1 && index < last && keys[index + 1].frame == key.frame) ++layer.keyIndex;
  } else {
    layer.state.Add(key.state);
    layer.state.texture =
        GetNextTexture(layer.state.texture, key.state, static_cast<int>(clip.textureNames.size()), age);
  }
}

// The first layer is the file's background, which is never shown.
void StrPlayer::Draw(Vec2 anchor, const Vec3& position, const Matrix& view) const {
  if (m_layers.empty()) return;
  const CRenderer& renderer = *CRenderer::GetInstance();
  StrFrame frame{anchor};
  float ownerX;
  renderer.ProjectPoint(position, view, ownerX, frame.ownerY, frame.oow);
  frame.scale = renderer.GetPixelRatio(frame.oow);
  for (std::size_t i = 1; i < m_layers.size() && frame.oow > 0; ++i) {
    if (m_layers[i].isActive) DrawStrLayer(m_strRes->m_layers[i], m_layers[i].state, frame);
  }
}
