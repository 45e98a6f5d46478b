#pragma once

#include <array>

#include "sample/figures/doll.h"

namespace art {

constexpr int kHeadCount = 27;  // the heads' files are named by the numbers from 1

constexpr Color kSkinColor = 0xFFF6CBA6;

// A head that sits on its neck, with closed eyes for those who are hurt or worse.
Doll MakeHead(int number, bool isMale, const Joint& neck, bool isAsleep);
Color GetHairColor(int number, bool isMale);

// A head, and what it wears, is drawn once for each mood and follows the neck.
enum class HeadMood { Awake, Hurt, Lying };
using HeadViews = std::array<Views, 3>;
Joint GetNeck(HeadMood mood);
ActionFile MakeHeadActions(const DollSprite& sprite, const HeadViews& views, int layer);

}  // namespace art
