// Sprites that are a whole effect: their script only shows them at somebody's feet, and all movement is theirs.
#include <algorithm>
#include <cmath>
#include <numbers>

#include "sample/effects/effects.h"
#include "sample/effects/motifs.h"
#include "sample/figures/doll_files.h"

namespace art::motif::show {
namespace {

constexpr float kPi = std::numbers::pi_v<float>;
constexpr float kKnees = -18, kBody = -42, kHead = -70, kOverhead = -108, kSky = -170;
constexpr float kGroundSquash = 0.6f;

// What one of a role's copies is asked to do.
struct Cue {
  float time, share;  // from 0 to 1: through the show, and through the copies
  float heading;      // degrees on the screen, towards the target

  float Phase() const { return std::fmod(time + share, 1.0f); }
  float Whim(float salt) const { return std::sin(997 * (share + salt) * (share + 1)); }  // -1 to 1, its own
};

struct Pose {
  float x = 0, y = 0, scale = 1, opacity = 1, angle = 0, squash = 1;
};
using Move = std::function<Pose(const Cue&)>;

float Bump(float t) { return std::sin(kPi * std::clamp(t, 0.0f, 1.0f)); }
float FadeLate(float t) { return std::clamp(2.5f * (1 - t), 0.0f, 1.0f); }

Move Stays(float y, float squash = 1) {
  return [=](const Cue&) { return Pose{.y = y, .squash = squash}; };
}
Move Swells(float y, float squash = 1) {
  return [=](const Cue& c) { return Pose{0, y, 0.3f + 0.8f * std::sqrt(c.Phase()), FadeLate(c.Phase()), 0, squash}; };
}
Move Closes(float y) {
  return [=](const Cue& c) { return Pose{0, y, 1 + std::max(0.0f, 1 - 2 * c.time)}; };
}
Move Drifts(float from, float to, float spread) {
  return [=](const Cue& c) {
    return Pose{spread * c.Whim(1), std::lerp(from, to, c.Phase()), 1, 1.5f * Bump(c.Phase())};
  };
}
Move Circles(float y, float radius) {
  return [=](const Cue& c) {
    const float turn = 2 * kPi * c.Phase();
    return Pose{radius * std::cos(turn), y + 0.4f * radius * std::sin(turn), 0.9f + 0.2f * std::sin(turn)};
  };
}
// One after the other, here and there.
Move Pops(float y, float spread, float squash = 1) {
  return [=](const Cue& c) {
    const float age = (c.time - 0.7f * c.share) / 0.3f;
    return Pose{spread * c.Whim(1), y + spread * squash * c.Whim(2), 0.5f + 0.6f * Bump(age), 2 * Bump(age)};
  };
}
Move Shoots(float reach, float fanDegrees) {
  return [=](const Cue& c) {
    const float degrees = c.heading + fanDegrees * (c.share - 0.5f), way = 14 + reach * c.time;
    return Pose{way * std::cos(degrees * kPi / 180), kBody + way * std::sin(degrees * kPi / 180), 1, 1, degrees};
  };
}
Move Points() {
  return [](const Cue& c) { return Pose{.angle = c.heading}; };
}
Move Cuts(float y) {
  return [=](const Cue& c) { return Pose{0, y, 1, 2 * Bump(c.time), 180 * c.share - 70 + 150 * c.time}; };
}
Move Flips() {
  return [](const Cue& c) { return Pose{0, 30 - 45 * Bump(c.time), 1, 1, 0, 0.1f + std::abs(std::cos(kPi * c.time))}; };
}
// A rocket for the first third of the time, and then its stars.
Move Soars() {
  return [](const Cue& c) { return Pose{0, kSky * 3 * c.time, 1, c.time < 0.33f ? 1.0f : 0}; };
}
Move Scatters(float radius) {
  return [=](const Cue& c) {
    const float age = std::max(1.5f * c.time - 0.5f, 0.0f), way = radius * std::sqrt(age), turn = 2 * kPi * c.share;
    return Pose{way * std::cos(turn), kSky + way * std::sin(turn) + 25 * age * age, 1, 12 * age};
  };
}

struct Role {
  Motif motif;
  float scale;
  Move move;
  int copies = 1;
};

enum Run { kOnce, kLooped };
struct Show {
  const char* names;
  Run run;
  int motions;  // so many that the script's pace fills the effect's life
  std::vector<Role> roles;
};

Show Fireworks(const char* name, Color color, const Motif& star) {
  return {name,
          kOnce,
          24,
          {{Glow(kGold), 0.3f, Soars()}, {star, 0.3f, Scatters(70), 12}, {Spark(color), 0.4f, Scatters(38), 8}}};
}
Show Sphere(const char* name, Color color, const Motif& shine) {
  return {name, kLooped, 12, {{shine, 0.8f, Stays(-16)}, {Orb(color), 0.4f, Stays(-16)}}};
}
Show Trap(const char* name, Color color) {
  return {name, kLooped, 12, {{Seal(color, 3), 0.7f, Stays(0, kGroundSquash)}, {Orb(color), 0.25f, Stays(-4)}}};
}
Show Aura(const char* names, Color color, const Motif& mote, const Move& move) {
  return {names, kLooped, 24, {{Halo(color), 1.2f, Swells(0, kGroundSquash), 2}, {mote, 0.45f, move, 6}}};
}

std::vector<Show> GetShows() {
  const Role cloud{Smoke(kGrey), 0.9f, Circles(kOverhead, 10), 3};
  const Move rises = Drifts(-5, kHead, 30), whirls = Circles(kBody, 32);
  return {
      {"item_cloud", kOnce, 40, {cloud}},
      {"item_rain", kOnce, 40, {{Ray(kBlue), 0.14f, Drifts(kOverhead, 0, 24), 14}, cloud}},
      {"item_thunder", kOnce, 40, {{Lightning(kGold), 0.9f, Pops(kHead - 8, 16, 0), 4}, cloud}},
      {"item_curse",
       kOnce,
       40,
       {{Smoke(kDark), 1.3f, Stays(kOverhead)}, {Ghost(kViolet), 0.35f, Circles(kOverhead, 22), 3}}},
      {"item_zzz", kOnce, 40, {{Thing("sleep"), 0.5f, Drifts(kHead - 15, kOverhead - 20, 14), 2}}},
      {"vallentine|05vallentine", kOnce, 40, {{Thing("heart"), 0.35f, Drifts(kBody, kOverhead - 20, 32), 6}}},
      {"wink", kOnce, 16, {{Thing("heart"), 0.7f, Swells(kHead)}}},
      {"fvoice", kOnce, 16, {{Tune(kPink), 0.5f, Drifts(kKnees, kOverhead, 26), 4}}},
      {"합격_", kOnce, 40, {{Thing("star"), 0.7f, Closes(kOverhead)}}},
      {"스톱", kLooped, 8, {{Thing("hand"), 0.6f, Stays(kOverhead)}}},
      {"cconfine", kOnce, 6, {{Seal(kRed, 4), 1.3f, Stays(0, kGroundSquash)}, {Web(kRed), 1.3f, Closes(kBody)}}},
      {"트래킹", kOnce, 30, {{Seal(kRed, 4), 0.9f, Closes(kBody)}}},
      {"soule", kOnce, 20, {{Glow(kIce), 1.6f, Swells(kBody)}, {Ghost(kWhite), 0.5f, Drifts(kBody, kOverhead, 30), 3}}},
      {"qv2effect", kOnce, 20, {{Spark(kWhite), 0.6f, Pops(kBody, 34), 9}}},
      {"charEffect", kLooped, 16, {{Spark(kIce), 0.4f, rises, 6}}},
      {"fast|캐슬링", kOnce, 20, {{Swirl(kGreen), 1.2f, Stays(0, kGroundSquash)}, {Spark(kGreen), 0.4f, rises, 7}}},
      {"블러드러스트|mashofa", kOnce, 20, {{Burst(kRed), 1.5f, Swells(kBody)}, {Spark(kRed), 0.4f, rises, 6}}},

      {"m_ef01", kOnce, 16, {{Flame(kFire), 1.8f, Swells(kBody)}}},
      {"m_ef02", kOnce, 12, {{Burst(kFire), 2, Swells(kBody)}, {Smoke(kGrey), 0.8f, Pops(kBody, 30), 5}}},
      {"m_ef04", kLooped, 16, {{Glow(kViolet), 0.5f, whirls, 4}}},
      {"m_ef05|mobile_ef04", kOnce, 12, {{Halo(kGold), 1.2f, Swells(kBody)}, {Spark(kGold), 0.8f, Swells(kBody)}}},
      {"m_ef06", kOnce, 16, {{Plasma(kIce), 1.8f, Swells(kBody)}}},
      {"m_ef07", kOnce, 16, {{Smoke(kViolet), 0.9f, rises, 6}}},

      {"침투경_", kLooped, 8, {{Burst(kGold), 0.8f, Swells(kKnees)}}},
      {"헌드레드스피어",
       kOnce,
       16,
       {{Thing("spear"), 0.7f, Pops(kBody, 28), 8}, {Spark(kGold), 0.7f, Pops(kKnees, 24), 7}}},
      {"그림자베기", kOnce, 8, {{Crescent(kViolet), 1.7f, Cuts(kBody)}}},
      {"안개베기", kOnce, 8, {{Smoke(kWhite), 1.8f, Swells(kBody)}, {Crescent(kIce), 1.7f, Cuts(kBody)}}},
      {"일섬", kOnce, 14, {{Crescent(kWhite), 2, Cuts(0), 2}, {Spark(kWhite), 1.4f, Swells(0)}}},
      {"다다미", kOnce, 12, {{Rock(kEarth), 0.6f, Flips()}, {Smoke(kEarth), 0.7f, Pops(28, 24, 0.3f), 5}}},
      {"데스페라도", kOnce, 24, {{Burst(kGold), 0.6f, Pops(kKnees, 80, kGroundSquash), 16}}},
      {"래피드샤워", kOnce, 16, {{Burst(kGold), 0.7f, Pops(kBody, 20), 5}}},
      {"트리플액션", kOnce, 20, {{Burst(kFire), 0.9f, Pops(kBody, 16), 3}}},
      {"매지컬불릿", kOnce, 14, {{Halo(kIce), 1.2f, Swells(kBody)}, {Spark(kIce), 1.3f, Swells(kBody)}}},
      {"스프레드", kOnce, 8, {{Dart(kGold), 0.35f, Shoots(100, 60), 6}}},
      {"남_로켓트펀치", kLooped, 20, {{Dart(kFire), 1.2f, Points()}, {Turned(Thing("hand"), 90), 0.75f, Points()}}},
      {"어스퀘이크",
       kOnce,
       24,
       {{Halo(kEarth), 4, Swells(0, kGroundSquash), 3}, {Shard(kEarth), 0.5f, Pops(-8, 90, kGroundSquash), 14}}},
      {"데몬스트레이션|화염진",
       kLooped,
       8,
       {{Glow(kRed), 1.2f, Stays(0, kGroundSquash)}, {Flame(kFire), 1.2f, Stays(-28)}}},
      {"magma_flow",
       kOnce,
       20,
       {{Halo(kFire), 2, Swells(0, kGroundSquash)}, {Flame(kFire), 0.9f, Pops(kKnees, 45, 0.4f), 9}}},

      Fireworks("폭죽_러브", kRed, Thing("heart")),
      Fireworks("폭죽_발렌타인", kPink, Thing("heart")),
      Fireworks("폭죽_화이트데이", kWhite, Spark(kIce)),
      Fireworks("폭죽_생일", kGold, Thing("star")),
      Fireworks("폭죽_크리스마스", kGreen, Thing("snow")),
      Sphere("라이트닝스피어", kGold, Plasma(kGold)),
      Sphere("블라인드스피어", kDark, Smoke(kDark)),
      Sphere("포이즌스피어", kViolet, Smoke(kViolet)),
      Sphere("프리징스피어", kIce, Swirl(kIce)),
      Sphere("플레어스피어", kFire, Burst(kFire)),
      Trap("기본트랩", kGrey),
      Trap("담황색트랩", kGold),
      Trap("암청색트랩", kBlue),
      Trap("자홍색트랩", kPink),
      Trap("청록색트랩", kGreen),
      Aura("거스트|블래스트|와일드스톰", kGreen, Swirl(kGreen), whirls),
      Aura("쿨러|칠리에어|silent_brz", kIce, Spark(kIce), whirls),
      Aura("아쿠아플레이", kBlue, Bubble(kBlue), rises),
      Aura("업히벌|페트롤로지", kEarth, Shard(kEarth), rises),
      Aura("커즈드소일", kViolet, Smoke(kDark), rises),
      Aura("히터|파이로테크닉|트로픽", kFire, Flame(kFire), rises),
  };
}

void AddShow(SampleFiles& files, const Show& show) {
  constexpr int kMoments = 4;
  constexpr float kHeadings[] = {150, 150, 210, 210, 330, 330, 30, 30};  // by action
  SpriteFile sprite;
  for (const Role& role : show.roles) {
    for (int i = 0; i < kMoments; ++i) sprite.trueColor.push_back(role.motif(static_cast<float>(i) / kMoments));
  }
  ActionFile actions;
  for (const float heading : kHeadings) {
    CActAction& action = actions.actions.emplace_back(show.motions);
    for (int motion = 0; motion < show.motions; ++motion) {
      const float time = (motion + 0.5f) / show.motions;
      const float presence = show.run == kOnce ? std::min(4 * Bump(time), 1.0f) : 1;
      for (int image = 0; const Role& role : show.roles) {
        for (int copy = 0; copy < role.copies; ++copy) {
          const Pose pose = role.move({time, static_cast<float>(copy) / role.copies, heading});
          const auto alpha = static_cast<std::uint8_t>(255 * presence * std::clamp(pose.opacity, 0.0f, 1.0f));
          if (alpha == 0) continue;
          action[motion].layers.push_back({.x = static_cast<int>(pose.x),
                                           .y = static_cast<int>(pose.y),
                                           .image = image + (motion + copy) % kMoments,
                                           .color = {255, 255, 255, alpha},
                                           .scaleX = role.scale * pose.scale,
                                           .scaleY = role.scale * pose.scale * pose.squash,
                                           .angle = static_cast<int>(pose.angle),
                                           .imageType = 1});
        }
        image += kMoments;
      }
    }
  }
  AddSpriteWithAliases(files, "이팩트\\", show.names, sprite, actions);
}

}  // namespace
}  // namespace art::motif::show

void art::AddEffectShows(SampleFiles& files) {
  for (const motif::show::Show& show : motif::show::GetShows()) motif::show::AddShow(files, show);
}
