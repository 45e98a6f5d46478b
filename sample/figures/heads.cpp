#include "sample/figures/heads.h"

#include <cmath>

namespace art {
namespace {

enum Fringe { Parted, Straight, Swept, Spiky, Open };
enum Extra { None, Pony, Twins, Bun, Braid, Spikes, Curls, Band, Sprout, Quiff, Crest, Wings };

struct Hair {
  Color color;
  Fringe fringe;
  float back, sides;  // how far it falls
  Extra extra;
};

constexpr Color kChestnut = 0xFF9A5630, kGold = 0xFFE9B44C, kRed = 0xFFC4472F, kInk = 0xFF4A4458, kSilver = 0xFFB9BDD0,
                kTeal = 0xFF3E9C98, kRose = 0xFFE27FA0, kViolet = 0xFF8660B8, kOlive = 0xFF7D8A46;

// clang-format off
constexpr Hair kWomen[kHeadCount] = {
    {kChestnut, Straight, 9, 8, None},  {kGold, Swept, 3, 7, Pony},         {kRose, Parted, 4, 6, Twins},
    {kInk, Straight, 20, 14, None},     {kRed, Swept, 12, 9, Curls},        {kViolet, Parted, 2, 5, Bun},
    {kTeal, Spiky, 5, 6, Wings},        {kSilver, Swept, 17, 10, Braid},    {kGold, Parted, 14, 12, Band},
    {kChestnut, Spiky, 7, 7, Sprout},   {kRose, Straight, 16, 12, Bun},     {kOlive, Swept, 17, 11, Pony},
    {kRed, Straight, 16, 12, Twins},    {kInk, Parted, 4, 5, Band},         {kGold, Straight, 16, 10, Wings},
    {kTeal, Parted, 3, 4, Crest},       {kViolet, Swept, 5, 8, Quiff},      {kSilver, Open, 2, 3, None},
    {kChestnut, Parted, 4, 5, Braid},   {kRose, Spiky, 16, 10, Quiff},      {kOlive, Straight, 3, 3, Curls},
    {kRed, Parted, 18, 12, Sprout},     {kInk, Swept, 3, 4, Spikes},        {kGold, Spiky, 16, 10, Crest},
    {kViolet, Open, 3, 4, Twins},       {kTeal, Swept, 16, 10, Spikes},     {kSilver, Open, 18, 11, None},
};
constexpr Hair kMen[kHeadCount] = {
    {kChestnut, Spiky, 2, 3, Quiff},    {kGold, Swept, 3, 4, None},         {kRed, Spiky, 1, 3, Spikes},
    {kInk, Parted, 3, 4, Pony},         {kTeal, Swept, 2, 3, Wings},        {kSilver, Open, 3, 2, None},
    {kOlive, Straight, 4, 5, Crest},    {kViolet, Spiky, 13, 9, Spikes},    {kRose, Swept, 4, 4, Sprout},
    {kChestnut, Straight, 2, 3, Band},  {kGold, Open, 1, 2, Spikes},        {kInk, Swept, 13, 9, Pony},
    {kRed, Parted, 3, 4, Curls},        {kTeal, Spiky, 13, 9, Band},        {kSilver, Swept, 13, 9, None},
    {kViolet, Parted, 13, 9, Quiff},    {kOlive, Open, 2, 2, Braid},        {kGold, Spiky, 13, 9, Sprout},
    {kChestnut, Swept, 13, 9, Curls},   {kInk, Open, 2, 3, Bun},            {kRed, Straight, 13, 9, Wings},
    {kSilver, Spiky, 13, 9, Crest},     {kRose, Parted, 13, 9, Braid},      {kTeal, Open, 2, 3, Wings},
    {kGold, Straight, 13, 9, Bun},      {kViolet, Swept, 2, 4, Twins},      {kOlive, Open, 13, 9, None},
};
// clang-format on

const Hair& GetHair(int number, bool isMale) {
  const int index = (number - 1) % kHeadCount;
  if (isMale) return kMen[index];
  return kWomen[index];
}

void AddFringe(Doll& doll, Fringe fringe) {
  const auto lock = [&](float fromX, float toX, float toY, float width) {
    const float z = 9.4f - toX * toX * 0.055f;
    doll.Limb(Row::Hair, {fromX, 17.2f, 6}, {toX, toY, z}, width, width * 0.45f);
  };
  switch (fringe) {
    case Parted:
      for (const float side : {-1.0f, 1.0f}) {
        lock(side, side * 5, 15, 2.6f);
        lock(side * 2, side * 8.4f, 12.5f, 2.8f);
      }
      break;
    case Straight:
      for (int i = -3; i <= 3; ++i) lock(static_cast<float>(i) * 2, static_cast<float>(i) * 2.7f, 14.6f, 2.1f);
      break;
    case Swept:
      for (int i = 0; i < 5; ++i) {
        lock(-4, -5 + static_cast<float>(i) * 3.2f, 15.2f - static_cast<float>(i) * 0.7f, 2.5f);
      }
      break;
    case Spiky:
      for (int i = -2; i <= 2; ++i) {
        lock(static_cast<float>(i) * 2.4f, static_cast<float>(i) * 3.6f + 0.8f, i % 2 ? 13 : 15.2f, 2.4f);
      }
      break;
    case Open:
      for (int i = -2; i <= 2; ++i) {
        const auto x = static_cast<float>(i);
        doll.Strand(Row::Hair, {x * 3, 15.5f, 8.6f}, {x * 3.3f, 23.5f - x * x * 0.9f, -3}, 2.4f);
      }
  }
}

void AddExtra(Doll& doll, Extra extra) {
  switch (extra) {
    case None:
      break;
    case Pony:
      doll.Ball(Row::Extra, {-8, 19, -6}, 2.2f).Strand(Row::Hair, {-8, 23, -6}, {-18, 0, -9}, 3.8f);
      break;
    case Twins:
      for (const float side : {-1.0f, 1.0f}) {
        doll.Ball(Row::Extra, {side * 10.5f, 16, -3}, 2);
        doll.Strand(Row::Hair, {side * 10, 19, -3.5f}, {side * 15.5f, -1, -3}, 3.8f);
      }
      break;
    case Bun:
      doll.Ball(Row::Hair, {0, 21.5f, -6}, 4.8f).Ball(Row::Extra, {0, 19.3f, -4.8f}, {4.2f, 1.6f, 4});
      break;
    case Braid:
      for (int i = 0; i < 6; ++i) {
        const auto t = static_cast<float>(i);
        doll.Ball(Row::Hair, {9.5f - t * 0.3f, 5 - t * 3.2f, 3 + t * 0.9f}, 3 - t * 0.22f);
      }
      doll.Ball(Row::Extra, {7.7f, -13, 8}, 1.7f);
      break;
    case Spikes:
      for (int i = 0; i < 7; ++i) {
        const float angle = static_cast<float>(i) * 0.9f, x = std::sin(angle) * 6, z = std::cos(angle) * 5 - 2;
        doll.Strand(Row::Hair, {x * 0.7f, 15, z * 0.7f}, {x * 1.7f, 27, z * 1.5f}, 2.4f);
      }
      break;
    case Curls:
      for (int i = 0; i < 9; ++i) {
        const float angle = 0.9f + static_cast<float>(i) * 0.56f;
        doll.Ball(Row::Hair, {std::sin(angle) * 11, 6 + static_cast<float>(i % 2) * 3, std::cos(angle) * 10.5f - 1},
                  3.6f);
      }
      break;
    case Band:
      doll.Limb(Row::Extra, {-11, 13.5f, 0.5f}, {-7.5f, 20.6f, 0.8f}, 1.6f, 1.6f);
      doll.Limb(Row::Extra, {-7.5f, 20.6f, 0.8f}, {0, 23.2f, 1}, 1.6f, 1.6f);
      doll.Limb(Row::Extra, {0, 23.2f, 1}, {7.5f, 20.6f, 0.8f}, 1.6f, 1.6f);
      doll.Limb(Row::Extra, {7.5f, 20.6f, 0.8f}, {11, 13.5f, 0.5f}, 1.6f, 1.6f);
      break;
    case Sprout:
      doll.Limb(Row::Hair, {0, 22, 0}, {1.5f, 27, 1}, 1.5f, 1.1f);
      doll.Limb(Row::Hair, {1.5f, 27, 1}, {5, 28, 3}, 1.1f, 0.6f);
      break;
    case Quiff:
      doll.Limb(Row::Hair, {-4, 19.5f, 6}, {1, 25, 8}, 3.6f, 3.2f);
      doll.Limb(Row::Hair, {1, 25, 8}, {7, 24, 8}, 3.2f, 1.2f);
      break;
    case Crest:
      for (const float z : {7.0f, 3.0f, -1.0f, -5.0f, -9.0f}) {
        doll.Strand(Row::Hair, {0, 15, z * 0.8f}, {0, 30 - std::abs(z) * 0.6f, z * 1.3f}, 2.4f);
      }
      break;
    case Wings:
      for (const float side : {-1.0f, 1.0f}) {
        doll.Limb(Row::Hair, {side * 9, 13, 1}, {side * 16, 11.5f, 0}, 3, 0.9f);
        doll.Limb(Row::Hair, {side * 9, 8.5f, 1}, {side * 15, 5, 0}, 3, 0.9f);
      }
  }
}

}  // namespace

Color GetHairColor(int number, bool isMale) { return GetHair(number, isMale).color; }

Doll MakeHead(int number, bool isMale, const Joint& neck, bool isAsleep) {
  const Hair& hair = GetHair(number, isMale);
  Doll doll(neck);
  doll.Ball(Row::Skin, {0, 10.5f, 0.5f}, {10.4f, 10, 10}).Ball(Row::Skin, {0, 5.6f, 2.6f}, {7, 5.2f, 6.6f});
  for (const float side : {-1.0f, 1.0f}) {
    if (isAsleep) {
      doll.Limb(Row::Dark, {side * 3, 8.8f, 9.9f}, {side * 5.6f, 9, 9.2f}, 0.8f, 0.8f);
    } else {
      doll.Ball(Row::Dark, {side * 4.1f, 9.4f, 9.3f}, {1.5f, isMale ? 2.3f : 2.7f, 1.2f});
      doll.Ball(Row::Light, {side * 4.1f + 0.5f, 10.5f, 10.4f}, 0.75f);
    }
    doll.Ball(Row::Blush, {side * 6.3f, 6.3f, 7.6f}, {1.9f, 1.1f, 1.1f});
  }
  doll.Ball(Row::Blush, {0, 4.6f, 9}, {1.1f, 0.6f, 0.8f});

  doll.Ball(Row::Hair, {0, 12.4f, -1.6f}, {11.9f, 11.6f, 11.2f});
  AddFringe(doll, hair.fringe);
  // The back falls from ear to ear and draws together below the neck, the sides fall before the ears.
  const float narrow = 1 - std::min(hair.back * 0.022f, 0.34f);
  for (int i = -4; i <= 4; ++i) {
    const auto t = static_cast<float>(i);
    const float angle = t * 0.33f, x = std::sin(angle), z = -std::cos(angle);
    const float length = hair.back * (1 - t * t * 0.022f) + (i % 2 ? 1.2f : 0);
    doll.Strand(Row::Hair, {x * 8.4f, 16, z * 7 - 1.4f}, {x * 9 * narrow, 4.5f - length, z * 7 - 1.6f}, 3.3f);
  }
  for (const float side : {-1.0f, 1.0f}) {
    doll.Strand(Row::Hair, {side * 9.4f, 16, 2}, {side * 8.8f, 10 - hair.sides, 3.6f}, 2.4f);
  }
  AddExtra(doll, hair.extra);
  return doll;
}

}  // namespace art
