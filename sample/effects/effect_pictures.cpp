#include <algorithm>
#include <cmath>

#include "base/text.h"
#include "sample/alias.h"
#include "sample/effects/effects.h"
#include "sample/effects/motifs.h"
#include "sample/formats/picture_file.h"

namespace art::motif {
namespace {

// One painting answers to all its names. With numbers, each name is the pattern of a series that loops.
struct Picture {
  Motif motif;
  const char* names;
  int first = 0, last = 0;
};

// For what is added to the screen without regard to its opacity.
Motif OnBlack(const Motif& motif) {
  return [=](float moment) {
    Canvas picture = motif(moment);
    for (int y = 0; y < picture.Height(); ++y) {
      for (int x = 0; x < picture.Width(); ++x) {
        const Color color = picture.Get(x, y);
        picture.Set(x, y, Shade(color, static_cast<float>(color >> 24) / 255 - 1));
      }
    }
    return picture;
  };
}

// Layered squares show their picture from behind.
Motif Letter(const char* letter) {
  return [=](float) { return Word(letter, kIce)(0).Mirrored(); };
}

Motif Runes(const std::vector<Color>& colors) {
  return [=](float moment) { return Rune(colors[std::lround(moment * colors.size())])(moment); };
}

std::vector<Picture> GetPictures() {
  return {
      {Curtain(kBlue), "ring_blue.tga|magic_blue.tga"},
      {Curtain(kRed), "ring_red.tga|magic_red.tga"},
      {Curtain(kGold), "ring_yellow.tga"},
      {Curtain(kWhite), "ring_white.tga"},
      {Curtain(kGreen), "magic_green.tga"},
      {Curtain(kViolet), "ring_purple.tga|magic_violet.tga"},
      {Curtain(kPink), "ring_jadu.tga"},
      {Curtain(kEarth), "ring_brown.tga"},
      {Curtain(kDark), "ring_black.tga"},
      {Veil(kWhite), "alpha_down.tga"},
      {Veil(kWhite, true), "alpha_upper.tga"},
      {Band(kWhite), "line3.tga|alpha_center.tga"},
      {Band(kGold), "line3y.tga"},
      {Ray(kWhite), "ac_center2.tga|safeline.bmp"},
      {Ray(kGold), "lens1.tga"},
      {Ray(kIce), "lens2.tga"},
      {Plain(kWhite), "white01.bmp|white02.bmp|white03.bmp|elec1.tga"},
      {Gloom(kBlack), "fullb.tga"},
      {Rock(kViolet), "poison_f.bmp"},
      {Facet(kIce), "ice.tga"},
      {Facet(0xFF8C6444), "stone.bmp"},
      {Torrent(kIce), "waterfall%d.tga", 11, 13},
      {Torrent(kBlue), "waterfall%d.tga", 31, 33},
      {OnBlack(Bubble(kBlue)), "water_out_%c.bmp", 'a', 'c'},
      {Torrent(kBlue), "pond_water.bmp"},

      {Glow(kWhite), "glow01.bmp|glow02.bmp|glow03.bmp|glow04.bmp|glow11.bmp|glow12b .bmp|b.bmp|bbbb.bmp|a01.bmp"},
      {Glow(kWhite), "E9_snow.tga|E9_snow01.tga|E9_snow02.tga|E9_snow03.tga"},
      {Glow(kIce), "waterp1.tga"},
      {Spark(kWhite), "pok1.tga|pok2.tga|pok3.tga|fashasha.tga|mpa3.tga|마법진1-2.bmp|마법진2-2.bmp"},
      {OnBlack(Core(kIce)), "thunder_center.bmp"},
      {OnBlack(Spark(kWhite)), "pokjuk_d.bmp"},
      {Spark(kGold), "썬더스톰파티클.tga|priest_spell.bmp"},
      {Shrunk(Spark(kGold), 0.35f), "star%02d.bmp", 1, 6},
      {Spark(kWhite), "super%d.bmp", 1, 5},
      {Burst(kWhite), "aaa copy.bmp|explosive_1_128.bmp"},
      {OnBlack(Burst(kGold)), "thunder_pang.bmp"},
      {Embers(kFire), "대폭발.tga"},
      {Burst(kFire), "폭발%d.tga", 1, 8},
      {Burst(kWhite), "peong%d.tga", 1, 3},
      {Halo(kWhite), "cir0002.bmp|party.tga"},
      {Halo(kWhite), "ring_liner.tga"},
      {Halo(kFire), "FireRing.tga"},
      {OnBlack(Swirl(kIce)), "twirl_soft.bmp"},
      {Swirl(kWhite), "twirl.bmp|storm2.tga|270바람.tga"},
      {Turned(Ray(kWhite), 90), "slash01.tga"},
      {Dart(kIce), "icearrow.tga"},
      {Dart(kFire), "불화살%d.tga", 1, 6},
      {Flame(kFire), "발화_상태.bmp"},
      {Flame(kFire), "torch_red%02d.bmp", 1, 13},
      {Flame(kGreen), "torch_green%02d.bmp", 1, 13},
      {Flame(kViolet), "torch_violet%02d.bmp", 1, 13},
      {Flame(kGold), "YBfire_%02d.bmp", 1, 4},
      {Lightning(kIce), "번개1.bmp"},
      {OnBlack(Plasma(kIce)), "thunder_ball_%c.bmp", 'a', 'f'},
      {OnBlack(Plasma(kGold)), "thunder_ball_%04d.bmp", 1, 6},
      {OnBlack(Plasma(kBlue)), "thunder_plazma_blast_%c.bmp", 'a', 'b'},

      {Smoke(kWhite), "smoke.tga|cloud1.tga|cloud2.tga|cloud4.tga"},
      {Smoke(Fade(kWhite, 0.2f)), "fog%d.tga", 2, 3},
      {Smoke(kIce), "freeze_a_small.bmp"},
      {Smoke(0xFFF8E4B0), "sand1.bmp"},
      {Smoke(kEarth), "dust%02d.bmp", 1, 9},
      {Smoke(kViolet), "베놈_상태.bmp"},
      {Smoke(kIce), "W_A_top%02d.tga|W_Comp_%02d.tga", 0, 29},
      {Swirl(kBlue), "W_c_%02d.tga", 0, 50},
      {Bubble(kWhite), "구체2.bmp|구체12.bmp"},
      {Swirl(Fade(kIce, 0.35f)), "구체4.bmp|구체14.bmp"},
      {Plasma(Fade(kIce, 0.6f)), "구체5.bmp|구체15.bmp"},
      {Glow(Fade(kWhite, 0.4f)), "구체3.bmp"},
      {Shard(kEarth), "stone_part.bmp"},
      {Shard(kRed), "레드젬스톤.bmp"},
      {Shard(kBlue), "블루젬스톤.bmp"},
      {Shard(kGold), "옐로우젬스톤.bmp"},

      {Seal(kWhite), "mjin.tga|mjin2.tga|마법진1-1.bmp|마법진1-3.bmp"},
      {Seal(kWhite, 5), "마법진2-1.bmp|마법진2-3.bmp"},
      {Seal(kWhite, 4), "LockOn128.tga"},
      {Seal(kRed, 4), "target3.bmp"},
      {Seal(kGold, 3), "spell_%02d.bmp", 1, 8},
      {Frame(kWhite), "guardK.tga|guardK2.tga"},
      {Web(kWhite), "spiderweb.tga"},
      {Tune(kGold), "melody_a.bmp"},
      {Tune(kIce), "melody_b.bmp"},
      {Footprint(kWhite, true), "foot_l2.tga"},
      {Footprint(kDark, true), "foot_l_b.tga"},
      {Footprint(kWhite, false), "foot_r2.tga"},
      {Footprint(kDark, false), "foot_r_b.tga"},
      {Ghost(kWhite), "ghost.bmp"},
      {Ghost(kViolet), "curse.bmp"},
      {Thing("snow"), "얼음결정체1.tga|빙결_상태.bmp"},
      {Cards({"hat", "staff", "book", "cart", "sword", "heart", "coin"}), "Tarot%02d.tga", 1, 7},
      {Cards({"lock", "eye", "honey", "flame", "house", "star", "spark"}), "Tarot%02d.tga", 8, 14},
      {Runes({kEarth, kGreen, kBlue, kFire, kDark, kGold, kWhite}), "hanmoon%d.tga", 1, 7},
      {Thing("cross"), "cross_old.bmp"},
      {Thing("apple"), "idun_apple.bmp"},
      {Thing("heart"), "kiss.bmp|kiss2.bmp"},
      {Thing("box"), "pocket.bmp"},
      {Thing("shield"), "shield.bmp|shield_boomerang.bmp|endure.tga"},
      {Thing("sword"), "sword.bmp"},
      {Thing("axe"), "토마.bmp"},
      {Thing("sleep"), "zz.bmp"},
      {Word("AGI UP", kWhite), "agi_up.bmp"},
      {Word("DEX AGI", kGold), "dex_agi_up.bmp"},
      {Word("SLOW", kPink), "slow.bmp"},
      {Word("SUCCESS", kGold), "success.bmp"},
      {Word("FAILED", kGrey), "failed.bmp"},
      {Letter("S"), "soul_s.tga"},
      {Letter("O"), "soul_o.tga"},
      {Letter("U"), "soul_u.tga"},
      {Letter("L"), "soul_l.tga"},
      {Letter("I"), "soul_i.tga"},
      {Letter("N"), "soul_n.tga"},
      {Letter("K"), "soul_k.tga"},
      {Count(kGold, 10), "회전카운터%d.tga", 1, 10},
      {Rune(kWhite), "asura%d.tga", 1, 6},
      {Rune(kWhite), "asura%d.tga", 11, 16},

      {Plasma(kIce), "blue_ivy.bmp"},
      {OnBlack(Plasma(kFire)), "fire_ivy.bmp"},
      {Turned(Ray(kWhite), 90), "throw.bmp"},
      {Wisp(kWhite), "shockwave_c.bmp"},
      {Turned(Crescent(kViolet), -90), "purpleslash.tga"},
      {Turned(Crescent(kIce), -90), "sonic_wave%d.tga", 1, 4},
      {Turned(Petal(kWhite), 60), "wing003.bmp"},
      {Vortex(kWhite), "tv-%d.bmp", 1, 8},
      {Cascade(kBlue), "W_A_water_%02d.tga|W_B_water_%02d.tga|W_C_water_%02d.tga", 0, 29},
      {Icicle(kIce), "freezing_stick.bmp"},
      {Snowflake(kIce), "freeze_a.bmp"},
      {Tree(kGreen), "ef_epitree.tga"},
      {Bead(kWhite), "fire-1.bmp|water-1.bmp|lightning-1.bmp"},
      {Bead(kEarth), "stone-1.bmp"},
  };
}

}  // namespace
}  // namespace art::motif

// All are painted with opacity, whatever their names end in.
void art::AddEffectPictures(SampleFiles& files) {
  constexpr int kMostMoments = 10;
  int painted = 0;
  const auto fileOf = [](int number) { return FormatToString("effect\\sample\\%d.tga", number); };
  for (const auto& [motif, names, first, last] : motif::GetPictures()) {
    const int count = last - first + 1, moments = std::min(count, kMostMoments);
    for (const std::string& name : motif::SplitNames(names)) {
      for (int i = 0; i < count; ++i) {
        AddAlias(files, "effect\\" + FormatToString(name.c_str(), first + i), fileOf(painted + i * moments / count));
      }
    }
    for (int i = 0; i < moments; ++i) {
      files.Add("texture\\" + fileOf(painted++), WriteTga(motif(static_cast<float>(i) / moments)));
    }
  }
  // This one lies outside the effects' folder.
  files.Add("texture\\effect\\sample\\puff.tga", WriteTga(motif::Smoke(kWhite)(0)));
  AddAlias(files, "pe_fur1_01.bmp", "effect\\sample\\puff.tga");
  // The table of aliases parts its names by this sign.
  files.Add("texture\\effect\\blast_mine##clock.bmp", WriteBmp(motif::Seal(motif::kRed, 12)(0)));
}
