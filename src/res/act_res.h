#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "base/rect.h"
#include "res/resource.h"

struct CActLayer {
  int x = 0, y = 0;
  int image = 0;  // -1 shows nothing
  int isMirrored = 0;
  std::array<std::uint8_t, 4> color{255, 255, 255, 255};
  float scaleX = 1, scaleY = 1;
  int angle = 0;
  int imageType = 0;  // 0 indexed, 1 32-bit
};

struct ActAttachPoint {
  int x = 0, y = 0, attribute = 0;
};

struct CActMotion {
  std::array<int, 4> rect1{}, rect2{};
  std::vector<CActLayer> layers;
  int layerCount = 0;  // as the file claims it
  int event = 0;       // -1 none
  std::vector<ActAttachPoint> attachPoints;

  // Beyond the layers held: an ordinary layer that shows image 0.
  const CActLayer& GetLayer(int layer) const;
};

// How far a picture moves so that the point that it hangs on meets its bearer's.
Point GetAttachShift(const CActMotion* bearer, const CActMotion* motion);

using CActAction = std::vector<CActMotion>;

class CActRes : public CRes {
 public:
  std::unique_ptr<CRes> Clone() const override { return std::make_unique<CActRes>(); }
  bool Load(const std::string& fullName) override;
  void Reset() override;

  // Numbers out of range give an empty action or motion, a count of 1, an empty name, a delay of 4.
  const CActAction& GetAction(int action) const;
  const CActMotion& GetMotion(int action, int motion) const;
  int GetMotionCount(int action) const;
  const std::string& GetEventName(int event) const;
  float GetDelay(int action) const;
  int GetActionCount() const { return static_cast<int>(m_actions.size()); }

  std::vector<CActAction> m_actions;
  std::vector<std::string> m_events;
  std::vector<float> m_delays;
  std::uint32_t m_maxLayerCount = 0;
};
