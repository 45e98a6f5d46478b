#pragma once

#include <array>
#include <span>
#include <vector>

#include "sample/figures/doll.h"

namespace art {

// How a person holds itself, in degrees. Of each pair, the right side comes first.
struct Pose {
  struct Arm {
    float swing = 0, away = 12, elbow = 15;
  };
  struct Leg {
    float swing = 0, knee = 0, away = 4;
  };
  float lean = 0, twist = 0;
  std::array<Arm, 2> arms{};
  std::array<Leg, 2> legs{};
  bool isSeated = false, isLying = false;
};

// One action: its poses, and which of them it shows one after the other. An empty order shows each once.
struct Act {
  std::vector<Pose> poses;
  std::vector<int> order = {};
  float delay = 4;

  int FrameCount() const { return static_cast<int>(order.empty() ? poses.size() : order.size()); }
  int PoseAt(int frame) const { return order.empty() ? frame : order[frame]; }
};

// What players do, by action group: stand, walk, sit, pick up, ready, skill, hurt, frozen, dead, fallen, two ways to
// attack, cast.
std::span<const Act> GetPlayerActs();

struct Clothes {
  Color cloth, trim, leather;
  enum Hem { Shorts, Skirt, Gown } hem = Shorts;
  bool hasArmour = false, hasCape = false, hasApron = false, hasScarf = false;
};

// The body without its head, and where that belongs.
struct Body {
  Doll doll;
  Joint neck;
  struct Hand {
    Vec3 place, blade;  // where what it holds points to
  } hands[2];
};
Body MakeBody(const Pose& pose, const Clothes& clothes, bool isMale);

}  // namespace art
