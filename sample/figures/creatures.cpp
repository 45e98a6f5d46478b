#include "sample/figures/creatures.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "sample/figures/doll_files.h"

namespace art {
namespace {

// What moves a creature, each from 0 to 1; the step is a place in its round of steps.
struct Move {
  float step = 0, stride = 0, breath = 0, lunge = 0, hurt = 0, fall = 0;

  float Swing(float shift = 0) const { return stride * std::sin((step + shift) * 2 * std::numbers::pi_v<float>); }
  float Lift(float shift = 0) const {
    return stride * std::max(0.0f, std::cos((step + shift) * 2 * std::numbers::pi_v<float>));
  }
};

void AddEyes(Doll& doll, const Vec3& right, float size, bool isShut) {
  for (const float side : {-1.0f, 1.0f}) {
    const Vec3 eye{side * right.x, right.y, right.z};
    if (isShut) {
      doll.Limb(Row::Dark, eye + Vec3{-size, 0, 0}, eye + Vec3{size, 0, 0}, 0.8f, 0.8f);
    } else {
      doll.Ball(Row::Dark, eye, {size, size * 1.5f, size * 0.9f});
      doll.Ball(Row::Light, eye + Vec3{size * 0.3f, size * 0.7f, size * 0.8f}, size * 0.5f);
    }
  }
}

Joint Fallen(const Move& move, float height) {  // over on its back
  return Joint::Turned({0, height * move.fall, 0}, 0, 0, 172 * move.fall);
}

// A tortoise with a garden of moss on its shell.
Doll MakeMossback(const Move& move) {
  const float lunge = move.lunge * 6 - move.hurt * 4;
  Doll doll(Fallen(move, 25) * Joint{{0, move.breath * 0.6f, lunge}});
  for (const float side : {-1.0f, 1.0f}) {
    for (const float end : {-1.0f, 1.0f}) {
      const float shift = side * end > 0 ? 0 : 0.5f;
      const Vec3 hip{side * 10, 8, end * 9};
      doll.Limb(Row::Skin, hip, {side * 12, 3 + move.Lift(shift) * 4, end * 10 + move.Swing(shift) * 7}, 4.4f, 3.8f);
    }
  }
  const float tuck = move.hurt * 7;
  const Vec3 head{0, 14 + move.breath + move.lunge * 2, 20 - tuck + move.lunge * 5};
  doll.Limb(Row::Skin, {0, 10, 10}, head, 5, 5.5f).Ball(Row::Skin, head, {6.6f, 6, 6.6f});
  AddEyes(doll, head + Vec3{3.6f, 2, 5}, 1.4f, move.hurt > 0.5f || move.fall > 0.5f);
  doll.Ball(Row::Blush, head + Vec3{0, -1.8f, 6}, {2.2f, 0.8f, 1});
  doll.Limb(Row::Skin, {0, 7, -14}, {0, 6, -20}, 2.6f, 1);
  doll.Ball(Row::Leather, {0, 10, 0}, {16, 5, 17.5f}).Ball(Row::Cloth, {0, 12, -0.5f}, {14.6f, 13.5f, 16});
  for (int i = 0; i < 11; ++i) {
    const float angle = static_cast<float>(i) * 2.4f, away = 3 + static_cast<float>(i) * 0.85f;
    const float x = std::sin(angle) * away, z = std::cos(angle) * away;
    const float y = 12 + 13.5f * std::sqrt(std::max(0.0f, 1 - x * x / 213 - z * z / 256));
    doll.Ball(i % 3 == 0 ? Row::Trim : Row::Cloth, {x, y, z}, {3.6f, 2.2f, 3.6f});
  }
  doll.Limb(Row::Light, {3, 24, -2}, {3, 30 + move.breath, -2}, 1.5f, 1.3f);
  doll.Ball(Row::Extra, {3, 31 + move.breath, -2}, {4.6f, 3, 4.6f});
  doll.Ball(Row::Light, {4.5f, 33 + move.breath, 0.5f}, 1).Ball(Row::Light, {1, 33 + move.breath, 0.2f}, 0.9f);
  return doll;
}

// An acorn that has grown legs, and a leaf.
Doll MakeAcornling(const Move& move) {
  const float hop = move.Lift() + move.Lift(0.5f), lunge = move.lunge * 8 - move.hurt * 5;
  const Joint ground{{0, hop * 2.5f + move.lunge * 5, lunge}};
  Doll doll(Fallen(move, 20) * ground);
  for (const float side : {-1.0f, 1.0f}) {
    const float shift = side > 0 ? 0 : 0.5f;
    const Vec3 foot{side * 4, 2.2f + move.Lift(shift) * 3, 1 + move.Swing(shift) * 7};
    doll.Limb(Row::Leather, {side * 3.4f, 8, 0}, foot, 1.8f, 1.7f)
        .Ball(Row::Leather, foot + Vec3{0, 0, 1.2f}, {2.8f, 2, 3.6f});
  }
  const float squash = move.breath * 0.5f + move.hurt * 2;
  doll.Within(Fallen(move, 20) * ground *
              Joint::Turned({0, 0, 0}, move.lunge * 24 - move.hurt * 18, 0, move.Swing() * 7));
  doll.Ball(Row::Cloth, {0, 14, 0}, {9 + squash * 0.5f, 9.6f - squash, 8.6f + squash * 0.5f});
  doll.Limb(Row::Cloth, {0, 8, 0}, {0, 5, 0}, 3.4f, 1.4f);
  AddEyes(doll, {3.4f, 14, 7.6f}, 1.5f, move.hurt > 0.5f || move.fall > 0.5f);
  doll.Ball(Row::Blush, {-5.8f, 11.4f, 5.9f}, 1.5f).Ball(Row::Blush, {5.8f, 11.4f, 5.9f}, 1.5f);
  doll.Ball(Row::Dark, {0, 11, 8.2f}, {1.2f, 0.7f + move.lunge, 0.8f});
  const float top = 20 - squash;
  doll.Ball(Row::Leather, {0, top, 0}, {10.8f, 5.6f, 10.6f});
  for (int i = 0; i < 10; ++i) {
    const float angle = static_cast<float>(i) * 0.628f;
    doll.Ball(Row::Leather, {std::sin(angle) * 8.6f, top + 0.4f, std::cos(angle) * 8.4f}, 2.8f);
  }
  doll.Limb(Row::Leather, {0, top + 4, 0}, {1, top + 9, 0}, 1.5f, 1.1f);
  doll.Ball(Row::Trim, {5, top + 9.5f + move.breath, 0}, {4.8f, 1.4f, 2.8f});
  return doll;
}

// A frog that wears a lily on its head.
Doll MakePondhopper(const Move& move) {
  const float hop = move.stride * std::max(0.0f, std::sin(move.step * 2 * std::numbers::pi_v<float>));
  const float leap = std::max(hop, move.lunge), lunge = move.lunge * 9 - move.hurt * 5;
  const Joint ground = Fallen(move, 20) * Joint{{0, leap * 10, lunge}};
  Doll doll(ground);
  for (const float side : {-1.0f, 1.0f}) {
    const Vec3 knee{side * (11.5f - leap * 3), 8 - leap * 3, -3 - leap * 3};
    const Vec3 foot{side * (11 - leap * 2), 2 - leap * 2, 4 - leap * 15};
    doll.Limb(Row::Cloth, {side * 6, 7, -5}, knee, 4.4f, 3.6f).Limb(Row::Cloth, knee, foot, 3, 1.9f);
    doll.Ball(Row::Trim, foot + Vec3{0, -0.4f, 1.5f}, {3.4f, 1.4f, 4});
    const Vec3 hand{side * 7.5f, 2 + leap * 3, 9 + leap * 4};
    doll.Limb(Row::Cloth, {side * 6.5f, 8, 5}, hand, 2.4f, 1.9f).Ball(Row::Trim, hand, {2.9f, 1.5f, 2.9f});
  }
  doll.Within(ground * Joint::Turned({0, 0, 0}, leap * -16 + move.hurt * -14));
  const float breath = move.breath;
  doll.Ball(Row::Cloth, {0, 10, -1}, {10.6f, 8 + breath * 0.5f, 11});
  doll.Ball(Row::Light, {0, 7.6f, 3}, {8.6f, 6, 8}).Ball(Row::Cloth, {0, 14, 3}, {9.6f, 6.4f, 8.4f});
  doll.Limb(Row::Dark, {-5.6f, 11.2f, 9.2f}, {0, 10.2f, 11}, 0.7f, 0.7f)
      .Limb(Row::Dark, {0, 10.2f, 11}, {5.6f, 11.2f, 9.2f}, 0.7f, 0.7f);
  for (const float side : {-1.0f, 1.0f})
    doll.Ball(Row::Cloth, {side * 5.6f, 19, 5}, 4.2f).Ball(Row::Light, {side * 5.9f, 19.3f, 6.6f}, 3.2f);
  AddEyes(doll, {6, 19.3f, 9.4f}, 1.5f, move.hurt > 0.5f || move.fall > 0.5f);
  for (int i = 0; i < 6; ++i) {
    const float angle = static_cast<float>(i) * 1.047f;
    doll.Ball(Row::Extra, {std::sin(angle) * 3.4f, 21.5f + breath * 0.4f, std::cos(angle) * 3.4f - 1},
              {2.3f, 2.6f, 2.3f});
  }
  doll.Ball(Row::Metal, {0, 23 + breath * 0.4f, -1}, 2);
  return doll;
}

struct Creature {
  const char* name;
  Doll (*make)(const Move& move);
  std::vector<std::pair<Row, Color>> colors;
  float pace;  // the delay of its steps: its feet should go as far as it does
};

const Creature kCreatures[] = {
    {"mossback",
     MakeMossback,
     {{Row::Skin, 0xFFB9B074},
      {Row::Cloth, 0xFF5F9A4A},
      {Row::Trim, 0xFFA6C85A},
      {Row::Leather, 0xFF8A6A44},
      {Row::Extra, 0xFFD8584A}},
     1.5f},
    {"acornling", MakeAcornling, {{Row::Cloth, 0xFFD9A05A}, {Row::Leather, 0xFF8A5632}, {Row::Trim, 0xFF7DB84E}}, 1.3f},
    {"pondhopper",
     MakePondhopper,
     {{Row::Cloth, 0xFF4FA88E}, {Row::Trim, 0xFFE9B85A}, {Row::Extra, 0xFFF2A8C8}, {Row::Metal, 0xFFF2D45A}},
     2},
};

// Stand, walk, attack, hurt, dead.
std::vector<std::vector<Move>> GetMoves() {
  std::vector<std::vector<Move>> moves(5);
  for (const float breath : {0.0f, 0.5f, 1.0f, 0.5f}) moves[0].push_back({0, 0, breath});
  for (int i = 0; i < 8; ++i) moves[1].push_back({static_cast<float>(i) / 8, 1});
  for (const float lunge : {-0.35f, -0.5f, 0.6f, 1.0f, 0.5f, 0.0f}) moves[2].push_back({0, 0, 0, lunge});
  for (const float hurt : {0.6f, 1.0f, 0.5f}) moves[3].push_back({0, 0, 0, 0, hurt});
  for (const float fall : {0.25f, 0.65f, 1.0f}) moves[4].push_back({0, 0, 0, 0, 1 - fall, fall});
  return moves;
}

}  // namespace

void AddCreatures(SampleFiles& files) {
  for (const Creature& creature : kCreatures) {
    std::vector<std::pair<Row, Color>> colors = creature.colors;
    colors.insert(colors.end(), {{Row::Dark, 0xFF3A2A3C}, {Row::Light, 0xFFF8F2E0}, {Row::Blush, 0xFFE98C78}});
    DollSprite sprite(MakeRows(colors));
    ActionFile actions;
    for (const std::vector<Move>& moves : GetMoves()) {
      std::vector<Views> pictures;
      for (const Move& move : moves) pictures.push_back(sprite.Add(creature.make(move)));
      const bool isWalk = actions.actions.size() == 8, isStand = actions.actions.empty();
      for (int direction = 0; direction < 8; ++direction) {
        CActAction& action = actions.actions.emplace_back();
        for (const Views& views : pictures) action.push_back(sprite.Show(views, direction));
        actions.delays.push_back(isStand ? 9 : isWalk ? creature.pace : 4);
      }
    }
    AddSprite(files, std::string("몬스터\\") + creature.name, sprite, actions);
  }
}

}  // namespace art
