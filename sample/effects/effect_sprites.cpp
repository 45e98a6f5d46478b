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
      {Spark(kWhite), 0.5f, "particle7|charEffect|qv2effect"},
      {Glow(kWhite), 0.3f, "ef_snow"},
      {Burst(kFire), 0.9f, "fireball|플레어스피어"},
      {Glow(kFire), 0.35f, "Sight"},
      {Flame(kFire), 1, "torch_01|데몬스트레이션|화염진|magma_flow|히터|파이로테크닉|트로픽", kLoops, -20},
      {Smoke(kGrey), 0.8f, "굴뚝연기|item_cloud"},
      {Smoke(kDark), 1.3f, "DarkBreath|item_curse|블라인드스피어|커즈드소일"},
      {Smoke(kViolet), 1, "PoisonHit|포이즌스피어", kSwells},
      {Bubble(kBlue), 0.7f, "Waterball|성수뜨기|item_rain|아쿠아플레이"},
      {Plasma(kGold), 1, "썬더스톰|item_thunder|라이트닝스피어"},
      {Swirl(kIce), 1.3f, "쿨러|칠리에어|프리징스피어|silent_brz"},
      {Swirl(kGreen), 1.3f, "거스트|블래스트|와일드스톰|fast|캐슬링"},
      {Burst(kEarth), 1.8f, "어스퀘이크|업히벌|페트롤로지|다다미", kSwells},
      {Burst(kGold), 1.3f, "데스페라도|래피드샤워|매지컬불릿|스프레드|트리플액션|침투경_|헌드레드스피어", kSwells},
      {Burst(kRed), 1.3f, "블러드러스트|mashofa", kSwells},
      {Burst(kPink), 2.4f, "폭죽_러브|폭죽_발렌타인|폭죽_화이트데이", kSwells},
      {Burst(kGreen), 2.4f, "폭죽_생일|폭죽_크리스마스|크리스마스", kSwells},
      {Crescent(kViolet), 1.6f, "그림자베기|안개베기|일섬", kSwells},
      {Halo(kGold), 1.2f, "m_ef01|m_ef02|m_ef03|m_ef04|m_ef05|m_ef06|m_ef07|mobile_ef04|축복", kSwells},
      {Seal(kRed, 4), 1, "트래킹|cconfine"},
      {Seal(kGrey, 3), 0.6f, "기본트랩"},
      {Seal(kGold, 3), 0.6f, "담황색트랩"},
      {Seal(kBlue, 3), 0.6f, "암청색트랩"},
      {Seal(kPink, 3), 0.6f, "자홍색트랩"},
      {Seal(kGreen, 3), 0.6f, "청록색트랩"},
      {Petal(kPink), 0.3f, "sakura01"},
      {Petal(kFire), 0.35f, "단풍"},
      {Petal(kWhite), 0.35f, "깃털1|깃털2"},
      {Ghost(kWhite), 0.7f, "유령|soule"},
      {Ghost(kGold), 0.9f, "천사|한복천사"},
      {Bat(kWhite), 1.3f, "천사날개|한복천사(날개)"},
      {Bat(kDark), 0.6f, "박쥐"},
      {Tune(kPink), 0.6f, "fvoice"},
      {Ray(kGold), 0.7f, "창"},
      {Thing("heart"), 0.6f, "vallentine|05vallentine|wink"},
      {Thing("coin"), 0.25f, "동전"},
      {Thing("sleep"), 0.6f, "item_zzz"},
      {Thing("hand"), 0.7f, "스톱|남_로켓트펀치"},
      {Thing("star"), 0.9f, "합격_"},
  };
}

// Some spells call up the shape of a monster, or what it throws.
std::vector<Sprite> GetApparitions() {
  return {
      {Flame(kFire), 1.5f, "ifrit|imp", kLoops, -30},
      {Ghost(kIce), 1.2f, "frostulla|garm|breeze", kLoops, -30},
      {Ghost(kGreen), 1.2f, "Ancient_tree|garden_keeper|geographer|mavka", kLoops, -30},
      {Ghost(kPink), 1.2f, "succubus|violy|yamato_dollie", kLoops, -30},
      {Shard(kEarth), 0.7f, "stapo|mineral"},
      {Petal(kGreen), 0.5f, "nepenthes2_bullet"},
  };
}

void AddMotifSprite(SampleFiles& files, const std::string& folder, const Sprite& row) {
  constexpr int kMoments = 4, kMotions = 8, kActions = 40;
  SpriteFile sprite;
  for (int i = 0; i < kMoments; ++i) sprite.trueColor.push_back(row.motif(static_cast<float>(i) / kMoments));
  CActAction action(kMotions);
  for (int i = 0; i < kMotions; ++i) {
    CActLayer layer{.y = row.y, .image = i % kMoments, .scaleX = row.scale, .imageType = 1};
    if (row.course == kSwells) layer.scaleX *= 0.5f + 0.1f * i, layer.color[3] = std::min(255, 60 * (kMotions - i));
    layer.scaleY = layer.scaleX;
    action[i].layers = {layer};
  }
  ActionFile actions;
  actions.actions.assign(kActions, action);
  const std::vector<std::string> names = SplitNames(row.names);
  AddSprite(files, folder + names[0], sprite, actions);
  for (std::size_t i = 1; i < names.size(); ++i) {
    for (const char* ending : {".spr", ".act"}) AddAlias(files, folder + names[i] + ending, folder + names[0] + ending);
  }
}

}  // namespace
}  // namespace art::motif

void art::AddEffectSprites(SampleFiles& files) {
  for (const motif::Sprite& row : motif::GetEffectSprites()) AddMotifSprite(files, "이팩트\\", row);
  for (const motif::Sprite& row : motif::GetApparitions()) AddMotifSprite(files, "몬스터\\", row);
}
