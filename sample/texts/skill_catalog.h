#pragma once

#include <algorithm>
#include <iterator>

// The skills of the sample world, for its scripts, its pictures and its server.
namespace skills {

// The client picks motions and effects by these numbers. Those of the nine hundreds mean nothing to it;
// SkillEffectInfoList.lua tells it how they look.
// clang-format off
enum Id {
  kBasics = 1, kMightyBlow = 5, kStandFirm = 8, kFrostArrow = 14, kFireHedge = 18, kFlameArrow = 19, kSparkArrow = 20,
  kHealingLight = 28, kLightSteps = 29, kQuickFingers = 50, kSpearThrust = 56, kStoutHeart = 66, kBandage = 142,
  kChangeCart = 154, kChalk = 220,
  kLieLow = 901, kSwordPractice, kKeenEyes, kTwinArrows, kSnare, kHaggle, kOpenStall,
  kWarmNuzzle = 8001, kHiredBlow = 8201, kFellowship = 10000,
};
// clang-format on

enum Target { kPassive = 0, kEnemy = 1, kGround = 2, kSelf = 4, kFriend = 16 };  // as packets carry it

inline constexpr int kOfGuilds = -1;  // in place of a job

struct Words {
  const char* name;
  const char* description;
};

struct Skill {
  int id;
  const char* idName;  // of its icon too
  int job;             // that learns it
  Target target;
  int maxLevel;
  int firstSp, spPerLevel;  // where the cost grows, the player may choose a lower level
  int range;                // cells
  int neededSkill, neededLevel;
  const char* icon;
  Words korean, english;

  constexpr int GetSp(int level) const { return firstSp + spPerLevel * (std::clamp(level, 1, maxLevel) - 1); }
};

// clang-format off
inline constexpr Skill kSkills[] = {
    {kBasics, "BASIC_SKILL", 0, kPassive, 9, 0, 0, 1, 0, 0, "book",
     {"기본기", "앉기, 말하기, 거래하기처럼 누구나 할 줄 알아야 하는 것들입니다."},
     {"Basics", "What everybody must know: to sit, to talk, to trade."}},
    {kBandage, "BANDAGE", 0, kSelf, 3, 2, 2, 1, 0, 0, "cross",
     {"상처 싸매기", "작은 상처를 싸매어 HP를 조금 되찾습니다."}, {"Bandage", "Dresses small wounds: gives back a little HP."}},
    {kLieLow, "LIE_LOW", 0, kSelf, 1, 1, 0, 1, 0, 0, "sleep",
     {"드러눕기", "바닥에 누워 꼼짝하지 않습니다. 한 번 더 쓰면 일어납니다."},
     {"Lie Low", "You lie down and don't stir. Use it again to stand up."}},
    {kSwordPractice, "SWORD_PRACTICE", 1, kPassive, 6, 0, 0, 1, 0, 0, "sword",
     {"검술 수련", "검으로 주는 피해가 커집니다."}, {"Swordplay", "Swords hurt more."}},
    {kMightyBlow, "MIGHTY_BLOW", 1, kEnemy, 6, 4, 1, 2, 0, 0, "axe",
     {"힘껏 치기", "온 힘을 실어 한 번 내려칩니다."}, {"Mighty Blow", "One blow with all your strength."}},
    {kStandFirm, "STAND_FIRM", 1, kSelf, 4, 6, 0, 1, kMightyBlow, 2, "shield",
     {"버티기", "한동안 맞아도 걸음을 멈추지 않습니다."}, {"Stand Firm", "For a while, blows don't stop your steps."}},
    {kFrostArrow, "FROST_ARROW", 2, kEnemy, 6, 5, 3, 7, 0, 0, "snow",
     {"서리 화살", "차가운 화살을 레벨만큼 쏘아 보냅니다."}, {"Frost Arrow", "Sends one arrow of frost for each level."}},
    {kFlameArrow, "FLAME_ARROW", 2, kEnemy, 6, 6, 3, 8, 0, 0, "flame",
     {"불꽃 화살", "뜨거운 화살을 레벨만큼 쏘아 보냅니다."}, {"Fire Arrow", "Sends one arrow of fire for each level."}},
    {kSparkArrow, "SPARK_ARROW", 2, kEnemy, 6, 7, 3, 10, 0, 0, "spark",
     {"번개 화살", "찌릿한 화살을 레벨만큼 쏘아 보냅니다."}, {"Spark Arrow", "Sends one arrow of lightning for each level."}},
    {kFireHedge, "FIRE_HEDGE", 2, kGround, 3, 11, 4, 6, kFlameArrow, 2, "flame",
     {"불울타리", "땅에서 불길이 솟아 한동안 타오릅니다."}, {"Fire Hedge", "Flames rise from the ground and burn for a while."}},
    {kKeenEyes, "KEEN_EYES", 3, kPassive, 6, 0, 0, 1, 0, 0, "eye",
     {"밝은 눈", "활이 더 멀리 나갑니다."}, {"Keen Eyes", "Bows reach further."}},
    {kTwinArrows, "TWIN_ARROWS", 3, kEnemy, 6, 5, 1, 8, kKeenEyes, 2, "arrow",
     {"겹화살", "화살 두 대를 한꺼번에 쏩니다."}, {"Twin Shot", "Shoots two arrows at once."}},
    {kSnare, "SNARE", 3, kGround, 2, 7, 0, 4, 0, 0, "lock",
     {"올가미", "땅에 덫을 놓습니다."}, {"Snare", "Lays a trap on the ground."}},
    {kHealingLight, "HEALING_LIGHT", 4, kFriend, 6, 6, 4, 7, 0, 0, "heart",
     {"치유의 빛", "따뜻한 빛으로 HP를 되찾아 줍니다."}, {"Mending", "A warm light that gives back HP."}},
    {kLightSteps, "LIGHT_STEPS", 4, kFriend, 4, 9, 2, 5, kHealingLight, 2, "wing",
     {"가벼운 발걸음", "걸음과 손놀림이 빨라집니다."}, {"Light Steps", "Feet and hands move faster."}},
    {kHaggle, "HAGGLE", 5, kPassive, 4, 0, 0, 1, 0, 0, "coin",
     {"흥정", "상점에서 더 싸게 삽니다."}, {"Haggle", "Shops sell to you for less."}},
    {kOpenStall, "OPEN_STALL", 5, kSelf, 4, 3, 0, 1, 0, 0, "cart",
     {"좌판 펴기", "손수레에 실은 물건을 팝니다."}, {"Open Stall", "Offers what lies in your cart."}},
    {kQuickFingers, "QUICK_FINGERS", 6, kEnemy, 4, 4, 0, 2, 0, 0, "hand",
     {"잽싼 손", "상대의 주머니에서 물건을 슬쩍합니다."}, {"Pilfer", "Takes something out of another's pocket."}},
    {kChalk, "CHALK", 6, kGround, 1, 2, 0, 3, 0, 0, "speech",
     {"분필 글씨", "땅에 큼직하게 글을 씁니다."}, {"Chalk", "Writes large letters on the ground."}},
    {kSpearThrust, "SPEAR_THRUST", 7, kEnemy, 6, 9, 0, 4, kSwordPractice, 2, "spear",
     {"찌르기", "창을 멀리 내지릅니다."}, {"Thrust", "A long thrust of the spear."}},
    {kStoutHeart, "STOUT_HEART", 8, kFriend, 3, 8, 5, 6, 0, 0, "star",
     {"굳센 마음", "무기에 힘을 불어넣습니다."}, {"Stout Heart", "Puts strength into weapons."}},
    {kChangeCart, "CHANGE_CART", 5, kSelf, 1, 0, 0, 1, 0, 0, "cart",
     {"수레 바꾸기", "손수레의 모양을 고릅니다."}, {"New Cart", "Lets you choose how your cart looks."}},
    {kWarmNuzzle, "WARM_NUZZLE", 6001, kSelf, 1, 0, 0, 1, 0, 0, "heart",
     {"부비부비", "주인의 HP를 조금 되찾아 줍니다."}, {"Nuzzle", "Gives its owner back a little HP."}},
    {kHiredBlow, "HIRED_BLOW", 6037, kEnemy, 1, 0, 0, 2, 0, 0, "sword",
     {"품삯 값", "받은 만큼 세게 칩니다."}, {"Money's Worth", "Strikes as hard as it was paid for."}},
    {kFellowship, "FELLOWSHIP", kOfGuilds, kPassive, 1, 0, 0, 1, 0, 0, "star",
     {"한솥밥", "길드원이 서로 어디 있는지 압니다."}, {"Fellowship", "The members know where the others are."}},
};
// clang-format on

constexpr const Skill* Find(int id) {
  const Skill* skill = std::ranges::find(kSkills, id, &Skill::id);
  return skill == std::end(kSkills) ? nullptr : skill;
}

}  // namespace skills
