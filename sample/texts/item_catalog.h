#pragma once

#include <algorithm>
#include <iterator>

// The goods of the sample world, for its tables, its pictures and its server.
namespace goods {

// Where the client goes by an item's number, ours lie in its ranges: food in the five hundreds, blades for two hands
// in the thirteen thousands, shields, the smith's stones, eggs and what pets wear.
// clang-format off
enum Id {
  kApple = 582, kBread = 586, kBerryJuice = 598, kHoneyWater = 599,
  kRiverStone = 996, kOldCoin = 1000,
  kWoodenShield = 2171,
  kMossbackEgg = 9071, kPetRibbon = 10701,
  kFruitKnife = 13071, kPracticeSword = 13471,
  kFeather = 20001, kLens, kMossCake, kFireScroll, kToolBox,
  kPineCone = 21001, kIron, kMoss, kAcornCap, kWaterLily, kThistleDown,
  kFishingSpear = 22001, kHatchet, kMallet, kElmStaff, kHuntersBow, kReedArrow,
  kStrawHat = 23001, kWreath, kCoat, kCape, kBoots, kCopperRing,
  kOwletCard = 24001, kMossbackCard,
  kVillageHistory = 25001,
};
// clang-format on

// The type that packets carry.
enum Kind {
  kFood = 0,
  kUsable = 2,
  kLoot = 3,
  kWeapon = 4,
  kArmour = 5,
  kCard = 6,
  kEgg = 7,
  kPetGear = 8,
  kAmmo = 10
};

// Where an item is worn, as bits. A card's tells what it fits into.
enum Location {
  kNowhere = 0,
  kRightHand = 0x2,
  kBack = 0x4,
  kFingers = 0x88,  // one of the two
  kBody = 0x10,
  kLeftHand = 0x20,
  kBothHands = 0x22,
  kFeet = 0x40,
  kHead = 0x100,
  kQuiver = 0x8000,
};

struct Words {
  const char* name;
  const char* description;
};

struct Item {
  int id;
  Kind kind;
  int price, weight;  // the weight in tenths
  Location location;
  int slots;
  int view;              // of a weapon, a shield, a hat or a cape
  int attack, defence;   // of food: the HP and the SP that it gives back
  const char* resource;  // of its icon, picture and sprite
  const char* icon;      // what these show
  Words korean, english;
};

// clang-format off
inline constexpr Item kItems[] = {
    {kApple, kFood, 6, 15, kNowhere, 0, 0, 14, 0, "사과", "apple",
     {"사과", "아삭아삭한 빨간 사과. HP를 14 되찾습니다."}, {"Apple", "Red and crisp. Gives back 14 HP."}},
    {kBread, kFood, 70, 35, kNowhere, 0, 0, 120, 6, "보리빵", "bread",
     {"보리빵", "여관에서 아침마다 굽습니다. HP를 120, SP를 6 되찾습니다."},
     {"Barley Loaf", "The inn bakes it every morning. Gives back 120 HP and 6 SP."}},
    {kBerryJuice, kFood, 24, 40, kNowhere, 0, 0, 55, 0, "산딸기주스", "red bottle",
     {"산딸기 주스", "새콤달콤한 주스. HP를 55 되찾습니다."}, {"Berry Juice", "Sweet and sour. Gives back 55 HP."}},
    {kHoneyWater, kFood, 85, 40, kNowhere, 0, 0, 0, 32, "꿀물", "honey",
     {"꿀물", "따뜻한 꿀물. SP를 32 되찾습니다."}, {"Honey Water", "Warm and sweet. Gives back 32 SP."}},
    {kFeather, kUsable, 65, 2, kNowhere, 0, 0, 0, 0, "귀환의깃털", "feather",
     {"귀환의 깃털", "마을 우물가로 데려다줍니다."}, {"Feather of Return", "Carries you back to the village well."}},
    {kLens, kUsable, 18, 12, kNowhere, 0, 0, 0, 0, "할머니의안경", "glasses",
     {"할머니의 안경", "낯선 물건이 무엇인지 알려 줍니다."}, {"Granny's Glasses", "They tell what a strange thing is."}},
    {kMossCake, kUsable, 140, 25, kNowhere, 0, 0, 0, 0, "이끼떡", "cake",
     {"이끼떡", "이끼등은 이것을 주는 사람을 따라갑니다."}, {"Moss Cake", "A mossback follows whoever offers it one."}},
    {kFireScroll, kUsable, 110, 4, kNowhere, 0, 0, 0, 0, "불씨두루마리", "scroll",
     {"불씨 두루마리", "불꽃 화살을 할 줄 아는 것보다 하나 더 쏩니다."},
     {"Ember Scroll", "Sends one Fire Arrow more than you can."}},
    {kToolBox, kUsable, 95, 60, kNowhere, 0, 0, 0, 0, "연장통", "box",
     {"연장통", "철만 있으면 연장 하나를 만들 수 있습니다."}, {"Tool Box", "With some iron, enough to make one tool."}},
    {kPineCone, kLoot, 8, 3, kNowhere, 0, 0, 0, 0, "솔방울", "pine cone",
     {"솔방울", "불쏘시개로 그만입니다."}, {"Pine Cone", "Lights a fire like nothing else."}},
    {kIron, kLoot, 75, 45, kNowhere, 0, 0, 0, 0, "철", "ingot",
     {"철", "대장장이가 좋아하는 쇳덩이."}, {"Iron", "What smiths like."}},
    {kMoss, kLoot, 14, 2, kNowhere, 0, 0, 0, 0, "이끼뭉치", "herb",
     {"이끼 뭉치", "이끼등의 등에서 자랐습니다."}, {"Tuft of Moss", "It grew on a mossback."}},
    {kAcornCap, kLoot, 12, 2, kNowhere, 0, 0, 0, 0, "도토리깍정이", "acorn cap",
     {"도토리 깍정이", "도토링이 쓰던 모자."}, {"Acorn Cap", "An acornling wore it."}},
    {kWaterLily, kLoot, 26, 1, kNowhere, 0, 0, 0, 0, "수련꽃", "flower",
     {"수련꽃", "아직 연못 냄새가 납니다."}, {"Water Lily", "It still smells of the pond."}},
    {kThistleDown, kLoot, 34, 1, kNowhere, 0, 0, 0, 0, "엉겅퀴솜털", "wing",
     {"엉겅퀴 솜털", "베개 속으로 인기가 좋습니다."}, {"Thistledown", "Much liked in pillows."}},
    {kRiverStone, kLoot, 220, 22, kNowhere, 0, 0, 0, 0, "강돌", "stone",
     {"강돌", "푸르고 매끄럽습니다. 대장장이가 찾습니다."}, {"River Stone", "Green and smooth. Smiths ask for it."}},
    {kOldCoin, kLoot, 380, 6, kNowhere, 0, 0, 0, 0, "옛동전", "coin",
     {"옛 동전", "이제 아무도 받지 않지만 대장장이는 받습니다."},
     {"Old Coin", "Nobody takes it any more. Smiths do."}},
    {kFruitKnife, kWeapon, 45, 110, kRightHand, 1, 1, 9, 0, "과도", "knife",
     {"과도", "사과도 깎고 몸도 지킵니다."}, {"Fruit Knife", "For apples, and for hard times."}},
    {kPracticeSword, kWeapon, 160, 360, kRightHand, 2, 2, 16, 0, "연습용검", "sword",
     {"연습용 검", "날은 무디지만 손에 착 감깁니다."}, {"Old Sword", "Blunt, but it lies well in the hand."}},
    {kFishingSpear, kWeapon, 210, 440, kRightHand, 1, 4, 19, 0, "작살", "spear",
     {"작살", "연못의 큰 고기를 잡을 때 씁니다."}, {"Fishing Spear", "For the big ones in the pond."}},
    {kHatchet, kWeapon, 260, 520, kRightHand, 0, 6, 23, 0, "손도끼", "axe",
     {"손도끼", "겨울 장작은 모두 이것으로 팼습니다."}, {"Hatchet", "It split all of last winter's wood."}},
    {kMallet, kWeapon, 130, 480, kRightHand, 1, 8, 14, 0, "떡메", "mallet",
     {"떡메", "떡도 치고 말뚝도 박습니다."}, {"Mallet", "For dough, and for fence posts."}},
    {kElmStaff, kWeapon, 120, 230, kRightHand, 1, 10, 7, 0, "느릅나무지팡이", "staff",
     {"느릅나무 지팡이", "마법이 잘 깃드는 나무로 깎았습니다."}, {"Elm Staff", "Carved from a wood that magic likes."}},
    {kHuntersBow, kWeapon, 240, 270, kBothHands, 1, 11, 13, 0, "사냥꾼의활", "bow",
     {"사냥꾼의 활", "마을 사냥꾼들이 쓰는 활."}, {"Hunter's Bow", "As the village's hunters have them."}},
    {kReedArrow, kAmmo, 2, 2, kQuiver, 0, 0, 6, 0, "갈대화살", "arrow",
     {"갈대 화살", "연못가의 갈대로 만들었습니다."}, {"Reed Arrow", "Cut on the shore of the pond."}},
    {kWoodenShield, kArmour, 150, 340, kLeftHand, 1, 1, 0, 5, "나무방패", "shield",
     {"나무 방패", "가볍고 튼튼합니다."}, {"Wooden Shield", "Light and strong."}},
    {kStrawHat, kArmour, 55, 45, kHead, 0, 1, 0, 2, "밀짚모자", "hat",
     {"밀짚모자", "밭일할 때 없어서는 안 됩니다."}, {"Straw Hat", "Nobody works in the fields without one."}},
    {kWreath, kArmour, 90, 15, kHead, 1, 2, 0, 1, "화관", "wreath",
     {"화관", "들판의 꽃으로 엮었습니다."}, {"Wreath", "Wound from the meadow's flowers."}},
    {kCoat, kArmour, 230, 260, kBody, 1, 0, 0, 7, "여행자의외투", "coat",
     {"여행자의 외투", "비도 바람도 막아 줍니다."}, {"Traveller's Coat", "Keeps out rain and wind."}},
    {kCape, kArmour, 170, 130, kBack, 0, 1, 0, 3, "여행망토", "cape",
     {"여행 망토", "밤에는 이불이 됩니다."}, {"Travelling Cape", "At night it is a blanket."}},
    {kBoots, kArmour, 115, 170, kFeet, 0, 0, 0, 2, "장화", "boots",
     {"장화", "진흙길도 두렵지 않습니다."}, {"Mud Boots", "No road is too wet for them."}},
    {kCopperRing, kArmour, 310, 5, kFingers, 1, 0, 0, 1, "구리반지", "ring",
     {"구리 반지", "우물 바닥에서 건졌습니다."}, {"Copper Ring", "Fished out of the well."}},
    {kOwletCard, kCard, 450, 1, kRightHand, 0, 0, 0, 0, "그림카드", "card",
     {"올빼미 카드", "무기에 끼웁니다."}, {"Owlet Card", "It fits into a weapon."}},
    {kMossbackCard, kCard, 450, 1, kBody, 0, 0, 0, 0, "그림카드", "card",
     {"이끼등 카드", "옷에 끼웁니다."}, {"Mossback Card", "It fits into a coat."}},
    {kMossbackEgg, kEgg, 280, 30, kNowhere, 0, 0, 0, 0, "이끼등알", "egg",
     {"이끼등 알", "안에서 느릿느릿 움직입니다."}, {"Mossback Egg", "Something moves inside, slowly."}},
    {kPetRibbon, kPetGear, 60, 3, kNowhere, 0, 0, 0, 0, "이끼등리본", "scarf",
     {"이끼등 리본", "이끼등에게 매어 줍니다."}, {"Mossback Ribbon", "For a tame mossback to wear."}},
    {kVillageHistory, kLoot, 40, 55, kNowhere, 0, 0, 0, 0, "마을의역사", "book",
     {"마을의 역사", "연못 마을이 생긴 이야기."}, {"History of the Village", "How Pond Village came to be."}},
};
// clang-format on

constexpr const Item* Find(int id) {
  const Item* item = std::ranges::find(kItems, id, &Item::id);
  return item == std::end(kItems) ? nullptr : item;
}

}  // namespace goods
