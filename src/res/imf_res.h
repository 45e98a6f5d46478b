#pragma once

#include <vector>

#include "base/rect.h"
#include "res/resource.h"

// Which layer of a player's sprite lies on which, frame by frame.
class CImfRes : public CRes {
 public:
  static constexpr int kMaxLayers = 15, kMaxActions = 104;

  std::unique_ptr<CRes> Clone() const override { return std::make_unique<CImfRes>(); }
  bool Load(const std::string& fullName) override;

  int GetLayerCount() const { return static_cast<int>(m_layers.size()); }
  int GetActionCount(int layer) const;
  int GetFrameCount(int layer, int action) const;
  int GetMaxFrameCount(int layer) const;
  int GetLayerAt(int position, int action, int frame) const;  // -1 when none lies there
  int GetPosition(int layer, int action, int frame) const;
  Point GetOffset(int layer, int action, int frame) const;
  int DebugSum() const;

 private:
  struct Frame {
    int position = 0, x = 0, y = 0;
  };
  const Frame* FindFrame(int layer, int action, int frame) const;
  std::vector<std::vector<std::vector<Frame>>> m_layers;
};
