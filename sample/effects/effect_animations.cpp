#include <algorithm>
#include <cmath>

#include "base/text.h"
#include "effects/effect_files.h"
#include "render/primitives.h"
#include "sample/alias.h"
#include "sample/effects/effects.h"
#include "sample/effects/motifs.h"
#include "sample/formats/effect_file.h"
#include "sample/formats/picture_file.h"

namespace art::motif {
namespace {

// Pixels from the owner's feet, and half the picture's size.
struct Pose {
  float x, y, width, height, degrees = 0;
};

// Collects the layers of one animation.
struct Stage {
  // A picture glides from pose to pose between two fractions of the whole time; it fades in quickly and out slowly.
  void Show(const std::string& picture, float start, float end, const Pose& from, const Pose& to, bool shines = true);

  Color color;
  int frames;
  std::string icon;
  float lift;
  std::vector<EffectLayer> layers{1};
};

StrKeyState ToState(const Pose& pose, float alpha) {
  const float w = pose.width, h = pose.height;
  return {.x = 320 + pose.x,
          .y = 315 + pose.y,
          .cornerX = {-w, w, w, -w},
          .cornerY = {-h, -h, h, h},
          .angle = pose.degrees * 1024 / 360,
          .alpha = alpha};
}

Pose Between(const Pose& a, const Pose& b, float t) {
  return {std::lerp(a.x, b.x, t), std::lerp(a.y, b.y, t), std::lerp(a.width, b.width, t),
          std::lerp(a.height, b.height, t), std::lerp(a.degrees, b.degrees, t)};
}

StrKeyState GetIncrement(const StrKeyState& from, const StrKeyState& to, int frames) {
  const auto step = [&](float a, float b) { return (b - a) / static_cast<float>(frames); };
  StrKeyState by{.x = step(from.x, to.x),
                 .y = step(from.y, to.y),
                 .uWidth = 0,
                 .vHeight = 0,
                 .angle = step(from.angle, to.angle),
                 .red = 0,
                 .green = 0,
                 .blue = 0,
                 .alpha = step(from.alpha, to.alpha)};
  for (int i = 0; i < 4; ++i) {
    by.cornerX[i] = step(from.cornerX[i], to.cornerX[i]);
    by.cornerY[i] = step(from.cornerY[i], to.cornerY[i]);
  }
  return by;
}

void Stage::Show(const std::string& picture, float start, float end, const Pose& from, const Pose& to, bool shines) {
  constexpr struct { float moment, alpha; } kCourse[] = {{0, 0}, {0.15f, 250}, {0.6f, 220}, {1, 0}};
  EffectLayer& layer = layers.emplace_back(EffectLayer{{"sample\\" + picture + ".tga"}, {}});
  for (const auto& [moment, alpha] : kCourse) {
    StrKey key{static_cast<int>(std::lerp(start, end, moment) * frames), 0, ToState(Between(from, to, moment), alpha)};
    key.state.y -= lift;
    if (picture != icon) {
      key.state.red = color >> 16 & 255;
      key.state.green = color >> 8 & 255;
      key.state.blue = color & 255;
    }
    if (shines && color != kDark) key.state.destBlend = kBlendOne;
    if (!layer.keys.empty()) {
      const StrKey before = layer.keys.back();
      key.frame = std::max(key.frame, before.frame + 1);
      layer.keys.push_back({before.frame, 1, GetIncrement(before.state, key.state, key.frame - before.frame)});
    }
    layer.keys.push_back(key);
  }
}

// Calls with a share that grows from 0 towards 1, and a side from -1 to 1 that jumps about.
void Scatter(int count, auto show) {
  for (int i = 0; i < count; ++i) show(static_cast<float>(i) / count, std::sin(2.4f * i));
}

void Ripple(Stage& s, float start, float end, float radius) {
  s.Show("halo", start, end, {0, 0, radius / 3, radius / 6}, {0, 0, radius, radius / 2});
}

void Hit(Stage& s) {
  s.Show("burst", 0, 0.7f, {0, -40, 20, 20}, {0, -40, 60, 60, 30}, false);
  s.Show("halo", 0, 0.8f, {0, -40, 10, 10}, {0, -40, 55, 55});
  Scatter(8, [&](float share, float side) {
    const float x = std::cos(share * 6.28f), y = std::sin(share * 6.28f), reach = 60 + 15 * side;
    s.Show("spark", 0, 1, {0, -40, 14, 14}, {x * reach, y * reach - 40, 6, 6, 90});
  });
}

void Slash(Stage& s) {
  s.Show("crescent", 0, 0.6f, {0, -40, 45, 45, -110}, {0, -40, 70, 70, 70});
  s.Show("crescent", 0.25f, 0.9f, {0, -40, 45, 45, 250}, {0, -40, 70, 70, 70});
  s.Show("burst", 0.3f, 1, {0, -40, 15, 15}, {0, -40, 40, 40});
}

void Blast(Stage& s) {
  Ripple(s, 0, 0.7f, 130);
  Scatter(7, [&](float share, float side) {
    s.Show("smoke", share * 0.3f, 0.7f + share * 0.3f, {0, -15, 25, 25},
           {side * 65, -40 - 60 * share, 55, 55, 60 * side}, false);
  });
  s.Show("burst", 0, 0.6f, {0, -25, 30, 30}, {0, -45, 110, 110, 20});
}

void Glitter(Stage& s) {
  Ripple(s, 0, 0.7f, 55);
  s.Show("glow", 0, 0.8f, {0, -35, 25, 40}, {0, -45, 40, 65});
  Scatter(12, [&](float share, float side) {
    s.Show("spark", share / 2, 0.5f + share / 2, {side * 28, -10, 12, 12}, {side * 36, -105, 7, 7, 90});
  });
}

void Pillar(Stage& s) {
  s.Show("beam", 0, 1, {0, -100, 25, 130}, {0, -110, 50, 150});
  Glitter(s);
}

void Emblem(Stage& s) {
  Ripple(s, 0, 0.6f, 50);
  s.Show("burst", 0, 1, {0, -105, 35, 35}, {0, -125, 55, 55, 60});
  s.Show(s.icon, 0, 1, {0, -105, 20, 20}, {0, -125, 26, 26}, false);
}

void Fumes(Stage& s) {
  Scatter(8, [&](float share, float side) {
    s.Show("smoke", share / 2, 0.55f + share / 2, {side * 22, -8, 20, 16}, {side * 34, -55, 38, 34, 50 * side}, false);
  });
}

void Fizz(Stage& s) {
  Scatter(6, [&](float share, float side) {
    s.Show("bubble", share / 2, 0.55f + share / 2, {side * 14, -8, 4, 4}, {side * 22, -90, 9, 9}, false);
  });
}

void Blaze(Stage& s) {
  Scatter(10, [&](float share, float side) {
    s.Show("flame", share * 0.6f, 0.45f + share * 0.6f, {side * 16, -22, 26, 30}, {side * 12, -62, 24, 62}, side > 0);
  });
}

void Frost(Stage& s) {
  Ripple(s, 0, 0.7f, 60);
  Scatter(7, [&](float share, float side) {
    s.Show("shard", share * 0.2f, 1, {side * 18, -12, 8, 14, side * 35}, {side * 32, -32, 13, 40, side * 35}, false);
  });
}

void Thunder(Stage& s) {
  const int bolts = s.frames / 12;
  Scatter(bolts, [&](float share, float side) {
    const float x = side * s.frames * 0.7f, end = share + 1.4f / bolts;
    s.Show("lightning", share, end, {x, -150, 40, 155}, {x, -150, 30, 155});
    s.Show("burst", share, end, {x, -5, 25, 15}, {x, -5, 65, 40});
  });
}

void Hail(Stage& s) {
  Scatter(12, [&](float share, float side) {
    const float start = share * 0.7f, x = side * 90, y = 30 * std::sin(share * 40);
    s.Show("ray", start, start + 0.18f, {x + 90, y - 280, 9, 45, 18}, {x, y - 10, 9, 45, 18});
    s.Show("burst", start + 0.14f, start + 0.34f, {x, y, 15, 10}, {x, y, 50, 35});
  });
}

void Meteor(Stage& s) {
  s.Show("flame", 0, 0.5f, {170, -380, 45, 80, 25}, {-10, 0, 55, 90, 25}, false);
  s.Show("burst", 0.4f, 1, {0, -15, 50, 40}, {0, -35, 130, 110});
  Ripple(s, 0.4f, 1, 150);
}

void Firework(Stage& s) {
  s.Show("spark", 0, 0.35f, {0, -30, 8, 16}, {0, -170, 8, 16});
  s.Show("burst", 0.25f, 0.55f, {0, -160, 15, 15}, {0, -160, 45, 45});
  Scatter(14, [&](float share, float side) {
    const float x = std::cos(share * 6.28f), y = std::sin(share * 6.28f), reach = 75 + 20 * side;
    s.Show("spark", 0.25f, 1, {0, -160, 16, 16}, {x * reach, y * reach - 150, 10, 10, 180}, side > 0);
  });
}

void Whirl(Stage& s) {
  Scatter(6, [&](float share, float side) {
    const float size = 40 + s.frames * share * 0.7f;
    s.Show("swirl", share * 0.4f, 0.65f + share * 0.4f, {side * 10, -25, size / 2, size / 2}, {0, -55, size, size, 540},
           side > 0.5f);
  });
}

void Ward(Stage& s) {
  Ripple(s, 0, 1, 55);
  s.Show("bubble", 0, 1, {0, -40, 48, 58}, {0, -40, 56, 66});
}

struct Animation {
  void (*stage)(Stage&);
  Color color;
  int frames;
  const char* names;
  const char* icon = "";
  float lift = 0;  // pixels: a few scripts play theirs lower than the rest
};

constexpr Animation kAnimations[] = {
    {Hit, kFire, 25, "FireHit%d|yunta_1|yunta_2|yunta_3|yunta_4|yunta_5|tinder"},
    {Hit, kGreen, 25, "WindHit%d"},
    {Hit, kEarth, 25, "EarthHit|Bowling|CartRevolution"},
    {Hit, kEarth, 25, "shield_charge", "", 80},
    {Hit, kGold, 30,
     "HolyHit|ArrowShot|Pierce|SpearStab|SpearBoomerang|homing|연환|aimed|트랙킹|불스아이|Spring|SkidTrap"},
    {Hit, kViolet, 30, "Invenom|PoisonReact|MentalBreak|magical|ShockWaveHit|소울번|cwound"},
    {Slash, kIce, 35, "Brandish|Brandish2|SonicBlow|AutoCounter|eraser_cutter|sonic_claw"},
    {Blast, kFire, 60,
     "FirePillarBomb|BlastMine|Claymore|sui_explosion|suicide|이그니션브레이크|crimson_r|fire "
     "dragon"},
    {Blast, kFire, 23, "dragon_h"},
    {Blast, kEarth, 60, "CrashEarth|powerswing"},
    {Blast, kPink, 70, "Pong%d"},
    {Firework, kPink, 68, "itempokjuk|pokjuk_jap"},
    {Glitter, kRed, 40, "빨간포션|버서크|mid_frenzy|enc_fire"},
    {Glitter, kFire, 40, "주홍포션|fruit"},
    {Glitter, kFire, 62, "각성"},
    {Glitter, kGold, 40, "노란포션|Concentration|TwoHand|Maemor|enc_earth|사람효과"},
    {Glitter, kGold, 52, "집중"},
    {Glitter, kWhite, 45, "하얀포션|Cure|Recovery|찹쌀떡|laulamus|lauagnus|디스펠"},
    {Glitter, kBlue, 40, "파란포션|fruit_|enc_ice|spell|매직로드"},
    {Glitter, kBlue, 170, "Aspersio"},
    {Glitter, kGreen, 40, "초록포션|enc_wind|slowp"},
    {Glitter, kPink, 80, "flower_leaf|moonlight_1|moonlight_2|moonlight_3|mobile_ef01|mobile_ef02|mobile_ef03"},
    {Pillar, kGold, 100, "LevelUP|JobLvUP|JobChange|h_levelup|Resurrection|Impositio|ramadan|zmt2011|zmt2011_2|100"},
    {Pillar, kWhite, 100, "Sanctuary|Magnus|Benedictio|ado|asum"},
    {Pillar, kPink, 80, "SafetyWall"},
    {Ward, kIce, 60, "Kyrie|EnergyCoat|Deffender|Keeping|defense|Guardian|mil_shield"},
    {Emblem, kGold, 70, "Cross|holy_cross|Gloria|providence|Suffragium", "cross"},
    {Emblem, kGold, 80, "Angelus|Magnificat|angel", "wing"},
    {Emblem, kRed, 50, "Provoke|loud", "call"},
    {Emblem, kGold, 80, "Mvp|stun|mapae|bs_RefineSuccess|p_success", "star"},
    {Emblem, kViolet, 80, "LexDivina|silence|ignorance", "speech"},
    {Emblem, kGold, 75, "LexAeterna|WeaponPerfection|MaximizePower|sword", "sword"},
    {Emblem, kFire, 75, "RepairWeapon|melt", "mallet"},
    {Emblem, kPink, 60, "TamingSuccess", "heart"},
    {Emblem, kPink, 60, "devotion", "heart", 60},
    {Emblem, kBlue, 60, "sleep|SandMan|laziness", "sleep"},
    {Emblem, kGold, 50, "steal_coin", "coin"},
    {Emblem, kDark, 50, "strip_weapon", "sword"},
    {Emblem, kDark, 50, "strip_shield", "shield"},
    {Emblem, kDark, 50, "strip_armor", "coat"},
    {Emblem, kDark, 50, "strip_helm", "hat"},
    {Emblem, kDark, 60, "devil|wideb|hell_in", "eye"},
    {Emblem, kDark, 27, "dfear", "eye"},
    {Emblem, kDark, 60, "enervation|groomy|unlucky|weakness", "weight"},
    {Emblem, kGold, 50, "cart", "cart"},
    {Emblem, kGold, 60, "food_str|food_int|food_vit|food_agi|food_dex|food_luk|cook_suc", "cake"},
    {Fumes, kGrey, 60, "StoneCurse|bs_RefineFailed|TamingFailed|p_failed|cook_fail"},
    {Fumes, kViolet, 70, "VenomDust|PoisonReact_1st|VenomSplasher|poison|GasPush"},
    {Fumes, kViolet, 56, "poison_mist"},
    {Fumes, kGrey, 38, "vash00"},
    {Fumes, 0xFF54401C, 90, "Quagmire"},
    {Fumes, kGreen, 90, "Pneuma%d"},
    {Fizz, kIce, 60, "Bubble%d"},
    {Blaze, kFire, 60, "Firewall%d|Firewall_per"},
    {Blaze, kFire, 38, "lava_slide"},
    {Blaze, kFire, 100, "FirePillar"},
    {Frost, kIce, 50, "Freezing|Freeze|Freezed|IceCrash|icy"},
    {Thunder, kGold, 26, "Lightning|chainlight"},
    {Thunder, kGold, 90, "ThunderStorm"},
    {Hail, kGold, 260, "Lord"},
    {Hail, kWhite, 50, "arrowstorm"},
    {Meteor, kFire, 90, "Meteor%d"},
    {Whirl, kIce, 215, "StormGust|storm_min"},
    {Whirl, kBlue, 40, "ShockWave|hunter_shockwave_blue"},
};

// Also under the names of its variants, and of the one for small effects.
void AddAnimationNames(SampleFiles& files, const std::string& name, const std::string& animation) {
  const auto all = GetEffectFiles();
  const auto file = std::ranges::find(all, name, &EffectFile::name);
  if (file == all.end()) return;
  if (file->minimal) AddAlias(files, file->minimal, animation);
  for (int i = 1; i <= std::max(file->variants, 1); ++i) AddAlias(files, FormatToString(file->name, i), animation);
}

}  // namespace
}  // namespace art::motif

void art::AddEffectAnimations(SampleFiles& files) {
  using namespace motif;
  const auto paint = [&](const std::string& name, const Motif& motif) {
    files.Add("texture\\effect\\sample\\" + name + ".tga", WriteTga(motif(0)));
  };
  constexpr std::pair<const char*, Motif (*)(Color)> kTinted[] = {
      {"glow", Glow},           {"spark", Spark},       {"burst", Burst},   {"halo", Halo},
      {"swirl", Swirl},         {"crescent", Crescent}, {"ray", Ray},       {"flame", Flame},
      {"lightning", Lightning}, {"smoke", Smoke},       {"bubble", Bubble}, {"shard", Shard}};
  for (const auto& [name, motif] : kTinted) paint(name, motif(kWhite));
  paint("beam", Ray(Fade(kWhite, 0.4f)));
  for (int number = 0; const Animation& row : kAnimations) {
    Stage stage{row.color, row.frames, row.icon, row.lift};
    row.stage(stage);
    if (*row.icon) paint(row.icon, Thing(row.icon));
    const std::string animation = FormatToString("sample\\%d.str", number++);
    files.Add("texture\\effect\\" + animation, WriteEffect(stage.layers));
    for (const std::string& name : SplitNames(row.names)) AddAnimationNames(files, name + ".str", animation);
  }
}
