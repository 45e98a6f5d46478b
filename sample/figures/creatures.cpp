#include "sample/figures/creatures.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "sample/figures/doll_files.h"
#include "sample/sounds/voices.h"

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

// A toadstool on two feet that bows to let its dust fly.
Doll MakePuffcap(const Move& move) {
  const Joint ground =
      Fallen(move, 26) * Joint{{0, (move.Lift() + move.Lift(0.5f)) * 1.5f, move.lunge * 5 - move.hurt * 4}};
  Doll doll(ground);
  for (const float side : {-1.0f, 1.0f}) {
    const float shift = side > 0 ? 0 : 0.5f;
    doll.Ball(Row::Skin, {side * 4.6f, 2.4f + move.Lift(shift) * 3, 1.5f + move.Swing(shift) * 6}, {3.6f, 2.5f, 4.6f});
  }
  const Joint stem = ground * Joint::Turned({0, 3, 0}, move.lunge * 34 - move.hurt * 16, 0, move.Swing() * 8);
  doll.Within(stem).Limb(Row::Skin, {0, 7, 0}, {0, 17, 0}, 8, 6.4f);
  AddEyes(doll, {3.2f, 10.5f, 6.8f}, 1.4f, move.hurt > 0.5f || move.fall > 0.5f);
  doll.Ball(Row::Dark, {0, 7, 7.6f}, {1.3f, 0.8f + move.lunge, 0.8f});
  for (const float side : {-1.0f, 1.0f}) {
    doll.Ball(Row::Blush, {side * 5.4f, 7.8f, 5.4f}, 1.5f);
    doll.Limb(Row::Skin, {side * 7, 10, 0}, {side * 11, 7 + move.breath + move.lunge * 6, 1.5f}, 2.2f, 1.9f);
  }
  doll.Within(stem * Joint::Turned({0, 22 + move.breath, -2}, -20));
  doll.Ball(Row::Trim, {0, -1, 0}, {14, 2.6f, 14}).Ball(Row::Cloth, {0, 1, 0}, {15.5f, 3.6f, 15.5f});
  doll.Ball(Row::Cloth, {0, 3, 0}, {13, 7.5f, 13});
  for (int i = 0; i < 10; ++i) {
    const float angle = static_cast<float>(i) * 2.4f, away = 2 + static_cast<float>(i) * 1.05f;
    const Vec3 spot{std::sin(angle) * away, 2.6f + 7.5f * std::sqrt(1 - away * away / 169), std::cos(angle) * away};
    doll.Ball(Row::Light, spot, {2.4f, 1.5f, 2.4f});
    if (move.lunge > 0.4f) doll.Ball(Row::Extra, spot * (1.2f + move.lunge * 0.7f), 1.7f);
  }
  return doll;
}

// A bee with a thistle for a tail, whose prickles it shoots.
Doll MakeThistlebee(const Move& move) {
  const float beat = move.stride > 0 ? std::sin(move.step * 4 * std::numbers::pi_v<float>) : move.breath * 2 - 1;
  const Joint body = Fallen(move, 12) * Joint::Turned({0, (20 + move.breath * 2) * (1 - move.fall), -move.hurt * 5},
                                                      move.stride * 12 - move.lunge * 40 - move.hurt * 20);
  Doll doll(body);
  doll.Ball(Row::Cloth, {}, {7.6f, 7.4f, 9});
  for (const float z : {-4.2f, 0.6f})
    doll.Ball(Row::Leather, {0, 0, z}, {7.9f - std::abs(z) * 0.2f, 7.7f - std::abs(z) * 0.2f, 2.2f});
  doll.Ball(Row::Cloth, {0, 3, 9}, 6.4f).Ball(Row::Trim, {0, -2, -9}, 4.6f);
  AddEyes(doll, {3, 4, 14}, 1.5f, move.hurt > 0.5f || move.fall > 0.5f);
  for (int i = 0; i < 12; ++i) {
    const float angle = static_cast<float>(i) * 2.4f, away = 1.5f + static_cast<float>(i) * 0.42f;
    doll.Limb(Row::Extra, {0, -2, -11}, {std::sin(angle) * away, std::cos(angle) * away - 3, -19}, 2, 0.9f);
  }
  for (const float side : {-1.0f, 1.0f}) {
    doll.Ball(Row::Blush, {side * 4.6f, 1.2f, 12.6f}, 1.4f);
    doll.Limb(Row::Dark, {side * 2, 8, 10}, {side * 4.5f, 14, 12}, 0.7f, 0.7f)
        .Ball(Row::Extra, {side * 4.5f, 14, 12}, 1.6f);
    for (const float z : {-1.0f, 4.0f}) doll.Limb(Row::Leather, {side * 3, -6, z}, {side * 4, -10, z - 1}, 1.2f, 1);
  }
  for (const float side : {-1.0f, 1.0f}) {
    doll.Within(body * Joint::Turned({side * 3, 6, -1}, 0, 0, side * (42 + beat * 22)));
    doll.Ball(Row::Light, {side * 7.5f, 0, -1}, {8, 1, 4.4f});
  }
  return doll;
}

// A bud with teeth on a swaying stalk.
Doll MakeSnapweed(const Move& move) {
  Doll doll;
  for (int i = 0; i < 6; ++i) {
    doll.Within(Joint::Turned({0, 1.5f, 0}, -16 + move.fall * 14, static_cast<float>(i) * 60 + 30));
    doll.Ball(i % 2 ? Row::Cloth : Row::Trim, {0, 0, 9}, {4.6f, 1.4f, 9});
  }
  const float sway = (move.breath - 0.5f) * 3 + move.Swing() * 3,
              forth = move.lunge * 11 - move.hurt * 6 + move.fall * 14;
  const Vec3 knee{-sway * 0.5f, 12 - move.fall * 6, forth * 0.2f - 3}, top{sway, 26 - move.fall * 19, forth};
  doll.Within({}).Limb(Row::Cloth, {0, 1, 0}, knee, 3.2f, 2.4f).Limb(Row::Cloth, knee, top, 2.4f, 2.6f);
  const float gape = move.lunge < 0 ? 34 : 14 * (1 - move.lunge) * (1 - move.fall);
  for (const float jaw : {-1.0f, 1.0f}) {
    doll.Within(Joint::Turned(top, -jaw * gape));
    doll.Ball(Row::Extra, {0, jaw * 3.2f, 5}, {8.6f, 4.4f, 9.6f})
        .Ball(Row::Blush, {0, jaw * 0.9f, 5}, {7.4f, 2.4f, 8.4f});
    for (int i = -2; i <= 2; ++i) {
      const float angle = static_cast<float>(i) * 0.55f + jaw * 0.12f;
      const Vec3 root{std::sin(angle) * 7, jaw * 1.4f, 5 + std::cos(angle) * 8};
      doll.Limb(Row::Light, root, root + Vec3{0, -jaw * 3, 0}, 1.3f, 0.6f);
    }
  }
  for (const float side : {-1.0f, 1.0f}) doll.Ball(Row::Light, {side * 3.8f, 7.6f, 5}, 2.9f);
  AddEyes(doll, {3.8f, 7.8f, 7.4f}, 1.3f, move.hurt > 0.5f || move.fall > 0.5f);
  return doll;
}

// A young dog with a bushy tail and a collar.
Doll MakePup(const Move& move) {
  const Joint ground = Fallen(move, 22) * Joint{{0, move.Lift() * 2, move.lunge * 8 - move.hurt * 4}};
  Doll doll(ground);
  for (const float side : {-1.0f, 1.0f}) {
    for (const float end : {-1.0f, 1.0f}) {
      const float shift = side * end > 0 ? 0 : 0.5f;
      const Vec3 paw{side * 4.4f, 2.2f + move.Lift(shift) * 3, end * 7.5f + move.Swing(shift) * 6};
      doll.Limb(Row::Cloth, {side * 4, 12, end * 7}, paw, 3.4f, 2.1f)
          .Ball(Row::Light, paw + Vec3{0, 0, 1}, {2.6f, 2.2f, 3.2f});
    }
  }
  doll.Limb(Row::Cloth, {0, 14, -6}, {0, 15, 5}, 6, 6.8f).Ball(Row::Light, {0, 13.5f, 9}, {4.6f, 5.4f, 3.8f});
  const Vec3 tail{(move.breath - 0.5f) * 7, 24, -16};
  doll.Limb(Row::Cloth, {0, 16, -10}, tail, 2.2f, 4).Ball(Row::Light, tail + Vec3{0, 3, -1}, 3);
  doll.Within(ground * Joint::Turned({0, 23 + move.breath * 0.6f, 10}, move.lunge * 22 - move.hurt * 22));
  doll.Ball(Row::Extra, {0, -4.6f, -1.5f}, {6.4f, 2, 6}).Ball(Row::Cloth, {}, {7.6f, 6.6f, 6.8f});
  doll.Limb(Row::Light, {0, -2, 4}, {0, -2.2f, 8.4f}, 3.6f, 2.6f).Ball(Row::Dark, {0, -1, 10.8f}, 1.4f);
  AddEyes(doll, {3.4f, 1.6f, 5.6f}, 1.3f, move.hurt > 0.5f || move.fall > 0.5f);
  for (const float side : {-1.0f, 1.0f})
    doll.Limb(Row::Trim, {side * 4.4f, 4.6f, -1}, {side * 6, 11.5f, -1.5f}, 3, 0.9f);
  return doll;
}

Doll MakeMossbackWithRibbon(const Move& move) {
  Doll doll = MakeMossback(move);
  const Vec3 knot{-4, 23, 9};
  for (const float side : {-1.0f, 1.0f}) doll.Limb(Row::Blush, knot, knot + Vec3{side * 5.5f, 1.5f, 0}, 1.4f, 3.2f);
  return doll.Ball(Row::Extra, knot + Vec3{0, 0, 1}, 2);
}

struct Creature {
  const char* name;
  const char* voice;
  Doll (*make)(const Move& move);
  std::vector<std::pair<Row, Color>> colors;
  float pace;                                       // the delay of its steps: its feet should go as far as it does
  Doll (*makeDressed)(const Move& move) = nullptr;  // a pet's: other actions on the same sprite
};

const Creature kCreatures[] = {
    {"몬스터\\mossback",
     "mossback",
     MakeMossback,
     {{Row::Skin, 0xFFB9B074},
      {Row::Cloth, 0xFF5F9A4A},
      {Row::Trim, 0xFFA6C85A},
      {Row::Leather, 0xFF8A6A44},
      {Row::Extra, 0xFFD8584A}},
     1.5f,
     MakeMossbackWithRibbon},
    {"몬스터\\acornling",
     "acornling",
     MakeAcornling,
     {{Row::Cloth, 0xFFD9A05A}, {Row::Leather, 0xFF8A5632}, {Row::Trim, 0xFF7DB84E}},
     1.3f},
    {"몬스터\\pondhopper",
     "pondhopper",
     MakePondhopper,
     {{Row::Cloth, 0xFF4FA88E}, {Row::Trim, 0xFFE9B85A}, {Row::Extra, 0xFFF2A8C8}, {Row::Metal, 0xFFF2D45A}},
     2},
    {"몬스터\\puffcap",
     "puffcap",
     MakePuffcap,
     {{Row::Skin, 0xFFEEDDBC}, {Row::Cloth, 0xFFD8504A}, {Row::Trim, 0xFFC8A888}, {Row::Extra, 0xFFF2D45A}},
     1.4f},
    {"몬스터\\thistlebee",
     "thistlebee",
     MakeThistlebee,
     {{Row::Cloth, 0xFFF2C444}, {Row::Leather, 0xFF5A4034}, {Row::Trim, 0xFF6FA848}, {Row::Extra, 0xFFB070D8}},
     1.5f},
    {"몬스터\\snapweed",
     "snapweed",
     MakeSnapweed,
     {{Row::Cloth, 0xFF4E9444}, {Row::Trim, 0xFF86BC52}, {Row::Extra, 0xFF9A58B8}},
     2},
    {"몬스터\\워그",
     "pup",
     MakePup,
     {{Row::Cloth, 0xFF8A92A8}, {Row::Trim, 0xFF5A6078}, {Row::Extra, 0xFFC8574A}},
     1.5f},
    {"homun\\emberkit",
     "pup",
     MakePup,
     {{Row::Cloth, 0xFFE8883C}, {Row::Trim, 0xFF7A4630}, {Row::Extra, 0xFF58B0C8}},
     1.5f},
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

// Which of a group's pictures is heard, from the second on.
int GetCry(int group, std::size_t picture) {
  constexpr int kAttack = 2, kHurt = 3, kDead = 4;
  if (group == kAttack && picture == 2) return kStrikes;
  if (group == kHurt && picture == 1) return kIsHurt;
  return group == kDead && picture == 1 ? kFalls : -1;
}

ActionFile DrawMoves(DollSprite& sprite, Doll (*make)(const Move& move), const Creature& creature) {
  std::vector<std::vector<Views>> pictures;
  for (const std::vector<Move>& moves : GetMoves()) {
    pictures.emplace_back();
    for (const Move& move : moves) pictures.back().push_back(sprite.Add(make(move)));
  }
  ActionFile actions;
  actions.events = GetCries(creature.voice);
  // The last four are the tricks of pets and companions.
  for (const int group : {0, 1, 2, 3, 4, 1, 2, 1, 3}) {
    const bool isWalk = actions.actions.size() == 8, isStand = actions.actions.empty();
    for (int direction = 0; direction < 8; ++direction) {
      CActAction& action = actions.actions.emplace_back();
      for (const Views& views : pictures[group]) {
        CActMotion& motion = action.emplace_back(sprite.Show(views, direction));
        motion.event = GetCry(group, action.size() - 1);
      }
      actions.delays.push_back(isStand ? 9 : isWalk ? creature.pace : 4);
    }
  }
  return actions;
}

}  // namespace

void AddCreatures(SampleFiles& files) {
  for (const Creature& creature : kCreatures) {
    std::vector<std::pair<Row, Color>> colors = creature.colors;
    colors.insert(colors.end(), {{Row::Dark, 0xFF3A2A3C}, {Row::Light, 0xFFF8F2E0}, {Row::Blush, 0xFFE98C78}});
    DollSprite sprite(MakeRows(colors));
    const ActionFile actions = DrawMoves(sprite, creature.make, creature);
    if (creature.makeDressed) {
      const ActionFile dressed = DrawMoves(sprite, creature.makeDressed, creature);
      files.Add(std::string("sprite\\") + creature.name + "_리본.act", WriteActions(dressed, sprite.GetSprite()));
    }
    AddSprite(files, creature.name, sprite, actions);
  }
}

}  // namespace art
