#pragma once

#include "sample/doll.h"

namespace art {

constexpr int kHeadCount = 27;  // the heads' files are named by the numbers from 1

constexpr Color kSkinColor = 0xFFF6CBA6;

// A head that sits on its neck, with closed eyes for those who are hurt or worse.
Doll MakeHead(int number, bool isMale, const Joint& neck, bool isAsleep);
Color GetHairColor(int number, bool isMale);

}  // namespace art
