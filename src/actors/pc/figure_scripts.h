#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <unordered_map>

#include "actors/sprite_layer.h"
#include "base/rect.h"

// What the data says about the frames of players' figures. Each question is put to the scripts once, and the answer is
// kept as long as there is a figure.
class FigureScripts {
 public:
  // How a rider is fitted to his mount.
  struct Seat {
    Point bodyOffset, headOffset;
    std::optional<float> bodyDepth, headDepth;  // away from the camera
  };

  static std::shared_ptr<FigureScripts> Share();
  const Seat& GetSeat(int job, int action, int motion);
  bool IsRobeOnTop(int robe, int sex, int job, int action, int motion);
  const SpriteFiles& GetOrcFace();

 private:
  std::unordered_map<std::uint64_t, Seat> m_seats;
  std::unordered_map<std::uint64_t, bool> m_robesOnTop;
  std::optional<SpriteFiles> m_orcFace;
};
