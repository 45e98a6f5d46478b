#include "sample/ui/icons.h"
#include "sample/ui/makers.h"
#include "sample/ui/theme.h"

// Items have a small picture for lists and a large one for their description; skills only the small one.
namespace art {
namespace {

constexpr int kIconSize = 24;

struct Item {
  const char* resource;
  const char* icon;
};

constexpr Item kItems[] = {
    {"산딸기주스", "red bottle"},
    {"꿀물", "honey"},
    {"사과", "apple"},
    {"귀환의깃털", "feather"},
    {"솔방울", "pine cone"},
    {"철", "ingot"},
    {"연습용검", "sword"},
    {"과도", "knife"},
    {"느릅나무지팡이", "staff"},
    {"사냥꾼의활", "bow"},
    {"나무방패", "shield"},
    {"밀짚모자", "hat"},
    {"여행자의외투", "coat"},
    {"이름없는카드", "card"},
    {"마을의역사", "book"},
    {"발뭉", "sword"},
    {"불의주문서", "scroll"},
    {"빈병", "empty bottle"},
    {"돌", "stone"},
    {"상자", "box"},
    {"하얀허브", "herb"},
    {"화염병", "red bottle"},
    {"염산병", "green bottle"},
};

struct Skill {
  const char* idName;
  const char* icon;
  Color ground;
};

constexpr Color kWarm = 0xFFE98B4B, kCool = 0xFF5B95D6, kFresh = 0xFF6DAF5B, kProud = 0xFF9A78C8;

constexpr Skill kSkills[] = {
    {"BASIC_SKILL", "book", kFresh},    {"FIRST_AID", "cross", kWarm},    {"PLAY_DEAD", "sleep", kProud},
    {"SWORD_PRACTICE", "sword", kCool}, {"MIGHTY_BLOW", "axe", kWarm},    {"STAND_FIRM", "shield", kFresh},
    {"FROST_ARROW", "snow", kCool},     {"FLAME_ARROW", "flame", kProud}, {"SPARK_ARROW", "spark", kProud},
    {"HEALING_LIGHT", "heart", kFresh}, {"LIGHT_STEPS", "wing", kCool},   {"HAGGLE", "coin", kFresh},
    {"KEEN_EYES", "eye", kWarm},        {"TWIN_ARROWS", "arrow", kFresh}, {"QUICK_FINGERS", "hand", kProud},
    {"SPEAR_THRUST", "spear", kWarm},   {"STOUT_HEART", "heart", kCool},
};

// A tile, so that skills and items are told apart.
Canvas MakeSkillIcon(const Skill& skill) {
  Canvas tile(kIconSize, kIconSize);
  tile.Fill(Block(0, 0, kIconSize, kIconSize, 5), Shade(skill.ground, -0.45f))
      .Fill(Block(1, 1, kIconSize - 2, kIconSize - 2, 4),
            Linear({0, 1}, Shade(skill.ground, 0.45f), {0, kIconSize}, skill.ground));
  return tile.Draw(DrawIcon(*FindIcon(skill.icon), 20), 2, 2);
}

Canvas MakeLargePicture(const Icon& icon) {
  constexpr int kWidth = 75, kHeight = 100, kSize = 72;
  Canvas picture(kWidth, kHeight);
  picture.Fill(Ellipse(kWidth / 2.0f, 84, 26, 5), 0xFFE3D3B3);
  return picture.Draw(DrawIcon(icon, kSize), 1, 12);
}

}  // namespace

void AddItemPictures(SampleFiles& files) {
  for (const Item& item : kItems) {
    const Icon& icon = *FindIcon(item.icon);
    AddPicture(files, std::string("item\\") + item.resource, DrawIcon(icon, kIconSize));
    AddPicture(files, std::string("collection\\") + item.resource, MakeLargePicture(icon));
  }
  for (const Skill& skill : kSkills) AddPicture(files, std::string("item\\") + skill.idName, MakeSkillIcon(skill));
}

}  // namespace art
