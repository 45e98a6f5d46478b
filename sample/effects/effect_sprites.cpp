#include <algorithm>

#include "sample/alias.h"
#include "sample/effects/effects.h"
#include "sample/effects/motifs.h"
#include "sample/figures/doll_files.h"

namespace art::motif {
namespace {

enum Course { kLoops, kSwells };  // what swells also fades, and is mostly shown once

struct Sprite {
  Motif motif;
  float scale;
  const char* names;
  Course course = kLoops;
  int y = 0;
};

std::vector<Sprite> GetEffectSprites() {
  return {
      {Spark(kIce), 0.5f, "particle1"},
      {Spark(kGreen), 0.5f, "particle2"},
      {Glow(kViolet), 0.5f, "particle3"},
      {Glow(kFire), 0.5f, "particle4"},
      {Spark(kRed), 0.5f, "particle5"},
      {Spark(kGold), 0.5f, "particle6"},
      {Spark(kWhite), 0.5f, "particle7"},
      {Glow(kWhite), 0.3f, "ef_snow"},
      {Burst(kFire), 0.9f, "fireball"},
      {Flame(kFire), 0.55f, "Sight", kLoops, -6},
      {Flame(kFire), 1, "torch_01", kLoops, -20},
      {Smoke(kGrey), 0.8f, "굴뚝연기"},
      {Smoke(kDark), 1.3f, "DarkBreath"},
      {Smoke(kViolet), 1, "PoisonHit", kSwells, -26},
      {Bubble(kBlue), 0.7f, "Waterball|성수뜨기"},
      {Plasma(kGold), 1, "썬더스톰"},
      {Spark(kGold), 0.7f, "크리스마스"},
      {Halo(kGold), 1.2f, "축복", kSwells},
      {Petal(kPink), 1, "sakura01"},
      {Petal(kFire), 0.7f, "단풍"},
      {Petal(kWhite), 0.3f, "깃털1", kLoops, 330},
      {Petal(kWhite), 0.25f, "깃털2", kLoops, 480},
      {Ghost(kWhite), 0.7f, "유령"},
      {Angel(kIce), 1.3f, "천사", kLoops, 40},
      {Angel(kPink), 1.3f, "한복천사", kLoops, 10},
      {Wings(kWhite), 2.2f, "천사날개", kLoops, 20},
      {Wings(kWhite), 2.2f, "한복천사(날개)", kLoops, 2},
      {Bat(kBlack), 0.6f, "박쥐"},
      {Turned(Thing("spear"), -45), 0.9f, "창"},
      {Thing("coin"), 0.25f, "동전"},
  };
}

// Some spells call up the shape of a monster, or what it throws.
std::vector<Sprite> GetApparitions() {
  return {
      {Flame(kFire), 1.5f, "ifrit", kLoops, -30},
      {Ghost(kIce), 1.2f, "frostulla|garm", kLoops, -30},
      {Ghost(kGreen), 1.2f, "mavka", kLoops, -30},
      {Ghost(kPink), 1.2f, "succubus|violy|yamato_dollie", kLoops, -30},
      {Flame(kRed), 0.4f, "imp", kLoops, -10},
      {Vortex(kIce), 0.7f, "breeze", kLoops, -20},
      {Tree(kGreen), 4, "Ancient_tree", kLoops, -115},
      {Thing("flower"), 0.8f, "garden_keeper|geographer", kLoops, -20},
      {Shard(kEarth), 0.7f, "stapo|mineral"},
      {Petal(kGreen), 0.5f, "nepenthes2_bullet"},
  };
}

void AddMotifSprite(SampleFiles& files, const std::string& folder, const Sprite& row) {
  constexpr int kMoments = 4, kMotions = 8, kActions = 64;
  SpriteFile sprite;
  for (int i = 0; i < kMoments; ++i) sprite.trueColor.push_back(row.motif(static_cast<float>(i) / kMoments));
  CActAction action(kMotions);
  for (int i = 0; i < kMotions; ++i) {
    CActLayer layer{.y = row.y, .image = i % kMoments, .scaleX = row.scale, .imageType = 1};
    if (row.course == kSwells) {
      layer.scaleX *= 0.5f + 0.1f * i;
      layer.color[3] = std::min(255, 60 * (kMotions - i));
    }
    layer.scaleY = layer.scaleX;
    action[i].layers = {layer};
  }
  ActionFile actions;
  actions.actions.assign(kActions, action);
  AddSpriteWithAliases(files, folder, row.names, sprite, actions);
}

}  // namespace
}  // namespace art::motif

void art::AddSpriteWithAliases(SampleFiles& files, const std::string& folder, std::string_view allNames,
                               const SpriteFile& sprite, const ActionFile& actions) {
  const std::vector<std::string> names = motif::SplitNames(allNames);
  AddSprite(files, folder + names[0], sprite, actions);
  for (std::size_t i = 1; i < names.size(); ++i) {
    for (const char* ending : {".spr", ".act"}) AddAlias(files, folder + names[i] + ending, folder + names[0] + ending);
  }
}

void art::AddEffectSprites(SampleFiles& files) {
  for (const motif::Sprite& row : motif::GetEffectSprites()) AddMotifSprite(files, "이팩트\\", row);
  for (const motif::Sprite& row : motif::GetApparitions()) AddMotifSprite(files, "몬스터\\", row);
}
