#include "sample/figures/person.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace art {
namespace {

constexpr float kRadian = std::numbers::pi_v<float> / 180;
constexpr float kThigh = 10, kShin = 11, kUpperArm = 8, kForearm = 8, kFoot = 3;

Vec3 Hanging(float swing, float away, float side) {
  return {side * std::sin(away * kRadian), -std::cos(away * kRadian) * std::cos(swing * kRadian),
          std::cos(away * kRadian) * std::sin(swing * kRadian)};
}

struct LegPlace {
  Vec3 hip, knee, ankle;
};

LegPlace PlaceLeg(const Pose::Leg& leg, float side) {
  LegPlace at;
  at.hip = {side * 3.6f, 0, 0};
  at.knee = at.hip + Hanging(leg.swing, leg.away, side) * kThigh;
  at.ankle = at.knee + Hanging(leg.swing - leg.knee, leg.away, side) * kShin;
  return at;
}

Act MakeWalk() {
  Act walk;
  for (int i = 0; i < 8; ++i) {
    const float phase = static_cast<float>(i) / 8 * 2 * std::numbers::pi_v<float>;
    const float step = std::sin(phase), lift = std::cos(phase);
    Pose pose;
    pose.lean = 9;
    pose.twist = step * 11;
    pose.legs = {{{step * 44, 10 + std::max(0.0f, lift) * 66}, {-step * 44, 10 + std::max(0.0f, -lift) * 66}}};
    pose.arms = {{{-step * 42, 14, 52}, {step * 42, 14, 52}}};
    walk.poses.push_back(pose);
  }
  walk.delay = 1.9f;  // so that the feet go as far as the person does
  return walk;
}

std::vector<Act> MakePlayerActs() {
  const Pose stand;
  const Pose sit{8, 0, {{{22, 16, 30}, {22, 16, 30}}}, {{{78, 22, 14}, {78, 22, 14}}}, true};
  const Pose stoop{38, 0, {{{45, 8, 10}, {-10, 16, 20}}}, {{{42, 74, 8}, {14, 60, 8}}}};
  const Pose reach{62, 0, {{{64, 4, 0}, {-5, 16, 30}}}, {{{62, 108, 8}, {28, 96, 8}}}};
  const auto ready = [](float sway) {
    return Pose{8 + sway,
                -18,
                {{{30 + sway * 2, 24, 98}, {22 - sway, 22, 104}}},
                {{{-20, 18 + sway, 12}, {26, 26 + sway, 10}}}};
  };
  const Pose flinch{-16, 14, {{{30, 46, 50}, {10, 52, 40}}}, {{{18, 22, 8}, {-16, 12, 10}}}};
  const Pose stagger{-24, 22, {{{50, 58, 40}, {30, 60, 30}}}, {{{28, 30, 10}, {-20, 14, 12}}}};
  const Pose lie{0, 0, {{{8, 42, 14}, {-6, 52, 20}}}, {{{6, 12, 8}, {-4, 4, 12}}}, false, true};

  // The right hand draws back, strikes and comes home.
  const Pose wind{-10, 34, {{{-58, 34, 60}, {50, 14, 40}}}, {{{-22, 10, 8}, {24, 22, 8}}}};
  const Pose raise{-14, 26, {{{165, 22, 34}, {40, 20, 50}}}, {{{-26, 12, 8}, {26, 24, 8}}}};
  const Pose strike{18, -22, {{{92, 4, 8}, {-20, 26, 40}}}, {{{-36, 10, 8}, {42, 36, 8}}}};
  const Pose follow{30, -38, {{{46, -8, 10}, {-42, 26, 30}}}, {{{-42, 8, 8}, {48, 44, 8}}}};
  const Pose thrust{20, -38, {{{88, 2, 0}, {-38, 26, 40}}}, {{{-40, 6, 8}, {46, 42, 8}}}};

  const Pose pray{4, 0, {{{52, -8, 78}, {52, -8, 78}}}, {{{-6, 6, 8}, {6, 8, 8}}}};
  const auto call = [](float height) {
    return Pose{-6, 0, {{{150 + height, 26, 12}, {150 + height, 26, 12}}}, {{{-8, 6, 10}, {8, 10, 10}}}};
  };
  const Pose release{12, 0, {{{92, 12, 4}, {92, 12, 4}}}, {{{-26, 8, 8}, {28, 28, 8}}}};

  return {
      {{stand}, {0, 0, 0}},
      MakeWalk(),
      {{sit}, {0, 0, 0}},
      {{stoop, reach}, {0, 1, 0}, 5},
      {{ready(0), ready(2), ready(4)}, {0, 1, 2, 1}, 6},
      {{ready(0), pray, release}, {0, 1, 1, 2, 2, 0}, 4},
      {{flinch, stagger}, {0, 1, 0}, 4},
      {{flinch}},
      {{lie}},  // from the first frame on: who only plays dead is frozen there
      {{lie}},
      {{ready(0), wind, raise, strike, follow}, {0, 1, 2, 2, 3, 4, 4, 3, 0}, 3},
      {{ready(0), wind, thrust}, {0, 1, 1, 2, 2, 2, 1, 0, 0}, 3},
      {{pray, call(0), call(12), release}, {0, 1, 2, 1, 2, 3}, 5},
  };
}

}  // namespace

std::span<const Act> GetPlayerActs() {
  static const std::vector<Act> acts = MakePlayerActs();
  return acts;
}

Body MakeBody(const Pose& pose, const Clothes& clothes, bool isMale) {
  const LegPlace legs[] = {PlaceLeg(pose.legs[0], -1), PlaceLeg(pose.legs[1], 1)};
  // The lower foot stands on the ground; who sits has no foot to stand on.
  const float lowest = std::min(legs[0].ankle.y, legs[1].ankle.y);
  Joint ground;
  if (pose.isLying) ground = Joint::Turned({0, 5, 30}, -88);
  const Joint hips = ground * Joint{{0, pose.isSeated ? 6.5f : kFoot - lowest, 0}};
  const Joint chest = hips * Joint::Turned({0, 1, 0}, pose.lean, pose.twist);
  const float shoulder = isMale ? 7.4f : 6.4f;

  Doll doll(hips);
  const Row sleeves = clothes.hasArmour ? Row::Trim : Row::Cloth;
  for (int i = 0; i < 2; ++i) {
    const LegPlace& leg = legs[i];
    const Row legwear = clothes.hem == Clothes::Gown ? Row::Cloth : Row::Trim;
    doll.Limb(legwear, leg.hip, leg.knee, 4.1f, 3.4f);
    doll.Limb(clothes.hem == Clothes::Skirt ? Row::Skin : legwear, leg.knee, leg.ankle, 3, 2.6f);
    const Vec3 top = leg.knee + (leg.ankle - leg.knee) * 0.5f;
    doll.Limb(Row::Leather, top, leg.ankle, 3.5f, 3);
    const float toes = pose.legs[i].swing - pose.legs[i].knee;
    doll.Limb(Row::Leather, leg.ankle, leg.ankle + Vec3{0, std::sin(toes * kRadian) * 3 - 0.4f, 3.4f}, 3, 2.5f);
  }
  if (clothes.hem != Clothes::Shorts) {
    // The hem hangs between the knees, or lies over them.
    const bool isLong = clothes.hem == Clothes::Gown;
    const Vec3 knees = (legs[0].knee + legs[1].knee) * 0.5f, ankles = (legs[0].ankle + legs[1].ankle) * 0.5f;
    const Vec3 end = isLong ? knees + (ankles - knees) * 0.55f : knees * 0.8f;
    const float spread = (legs[0].knee - legs[1].knee).Length() / 2;
    const int rings = isLong ? 22 : 14;
    const Row cloth = isLong ? Row::Cloth : Row::Trim, edge = isLong ? Row::Trim : Row::Cloth;
    for (int ring = 0; ring <= rings; ++ring) {
      const float t = static_cast<float>(ring) / static_cast<float>(rings);
      const float width = 5.8f + t * (isLong ? 2.4f : 3.6f) + spread * 0.2f * t;
      const Vec3 place = Vec3{0, 1.5f, 0} + (end - Vec3{0, 1.5f, 0}) * t;
      doll.Ball(ring >= rings - 1 ? edge : cloth, place, {width, 3, width * 0.86f + spread * 0.3f * t});
    }
  }

  doll.Within(chest);
  doll.Ball(clothes.hem == Clothes::Shorts ? Row::Trim : Row::Cloth, {0, 0.5f, 0}, {6.4f, 4.5f, 5.6f});
  doll.Limb(Row::Cloth, {0, 5, 0}, {0, 11.5f, 0.2f}, isMale ? 5.9f : 5.1f, isMale ? 6.1f : 5.4f);
  doll.Ball(Row::Leather, {0, 3.9f, 0}, {isMale ? 6.5f : 5.9f, 1.4f, isMale ? 6.3f : 5.9f});
  doll.Ball(clothes.hasArmour ? Row::Metal : Row::Cloth, {0, 12.5f, 0.3f}, {shoulder, 5.4f, isMale ? 6 : 5.4f});
  if (!isMale) doll.Ball(clothes.hasArmour ? Row::Metal : Row::Cloth, {0, 11.6f, 2.4f}, {5, 2.9f, 3.7f});
  doll.Ball(Row::Trim, {0, 17, 0.4f}, {4.4f, 1.7f, 4});
  doll.Limb(Row::Skin, {0, 16, 0}, {0, 20, 0}, 2.6f, 2.6f);
  if (clothes.hasApron) {
    doll.Ball(Row::Light, {0, 9, 3.2f}, {4.2f, 6, 2.4f}).Ball(Row::Light, {0, 0, 3.4f}, {5.2f, 6, 2.6f});
  }
  if (clothes.hasScarf) {
    doll.Ball(Row::Extra, {0, 17.4f, 0.2f}, {5.6f, 2.5f, 5.2f});
    doll.Limb(Row::Extra, {2, 16, -4.5f}, {4, 6, -8}, 2.2f, 1.3f);
  }
  if (clothes.hasCape) {
    for (int i = 0; i <= 16; ++i) {
      const float t = static_cast<float>(i) / 16;
      doll.Ball(Row::Extra, {0, 16.5f - 20 * t, -3.6f - 3.2f * t}, {6.2f + 2.6f * t, 3, 2});
    }
  }
  Body body;
  for (int i = 0; i < 2; ++i) {
    const float side = i == 0 ? -1.0f : 1.0f;
    const Pose::Arm& arm = pose.arms[i];
    const Vec3 from{side * shoulder, 14.6f, 0};
    const Vec3 elbow = from + Hanging(arm.swing, arm.away, side) * kUpperArm;
    const Vec3 hand = elbow + Hanging(arm.swing + arm.elbow, arm.away * 0.3f, side) * kForearm;
    doll.Limb(sleeves, from, elbow, 3.6f, 3);
    doll.Limb(clothes.hem == Clothes::Gown ? sleeves : Row::Skin, elbow, hand, 2.6f,
              clothes.hem == Clothes::Gown ? 3.4f : 2.3f);
    if (clothes.hem != Clothes::Gown) doll.Ball(Row::Leather, elbow + (hand - elbow) * 0.72f, 2.6f);
    doll.Ball(Row::Skin, hand + (hand - elbow) * 0.12f, 2.5f);
    body.hands[i] = {chest.ToOuter(hand), chest.TurnOnly(Hanging(arm.swing + arm.elbow + 62, arm.away * 0.3f, side))};
    if (clothes.hasArmour) doll.Ball(Row::Metal, from + Vec3{side * 0.8f, 0.8f, 0}, {3.9f, 3.6f, 4});
  }
  body.doll = std::move(doll);
  body.neck = chest * Joint{{0, 18.5f, 0}};
  return body;
}

}  // namespace art
