#pragma once

#include <string_view>
#include <vector>

#include "base/math3d.h"
#include "res/ezeffect_res.h"

// Plays an effect animation: flat layers of key frames that hang at a point of the screen.
class StrPlayer {
 public:
  void Load(std::string_view name);
  bool IsLoaded() const { return static_cast<bool>(m_strRes); }
  bool IsRunning() const { return m_endedLayers < m_layerTarget; }
  void Restart();
  void Step(int frame);
  // Around `anchor`, as large as things are at `position` of the world.
  void Draw(Vec2 anchor, const Vec3& position, const Matrix& view) const;

  struct Layer {
    StrKeyState state;
    int keyIndex = 0;  // -1: it has ended
    bool isActive = false;
  };
  std::vector<Layer> m_layers;

 private:
  void StepLayer(Layer& layer, const AniClipLayer& clip, int frame);

  ResRef<CEZeffectRes> m_strRes;
  int m_endedLayers = 0, m_layerTarget = 0;
};
