#include "sample/texts/item_catalog.h"
#include "sample/texts/skill_catalog.h"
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

// What the client shows by name, beside the goods.
constexpr Item kItems[] = {
    {"발뭉", "sword"}, {"불의주문서", "scroll"}, {"빈병", "empty bottle"}, {"돌", "stone"},
    {"상자", "box"},   {"하얀허브", "herb"},     {"화염병", "red bottle"}, {"염산병", "green bottle"},
};

// Effects throw these or let them rise, whether anybody owns one or not.
struct Shown {
  const char* icon;
  std::initializer_list<const char*> names;
};
const Shown kShown[] = {
    {"sword", {"item\\마사무네", "item\\바스타드소드", "item\\드래곤슬레이어", "item\\풍마_열화"}},
    {"knife", {"item\\아트로스의흉기", "item\\베넘나이프", "item\\쿠나이_독", "item\\쿠나이_화"}},
    {"spear", {"item\\스피어", "item\\파이크", "item\\글레이브", "item\\궁그닐"}},
    {"axe", {"item\\배틀액스", "item\\모닝스타", "item\\스패너"}},
    {"bow",
     {"item\\루드라의활", "item\\블레이드휩", "item\\골드룩스", "item\\더개리슨", "item\\더블샷건", "item\\더스크"}},
    {"star", {"item\\수리검"}},
    {"ring",
     {"item\\갈색반지", "item\\금반지", "item\\꽃반지", "item\\눈구슬반지", "item\\낡은펜던트", "item\\금방울"}},
    {"heart", {"item\\수제초콜렛"}},
    {"red bottle", {"레드슬림포션", "item\\버서크포션"}},
    {"yellow bottle", {"옐로우슬림포션"}},
    {"white bottle", {"화이트슬림포션", "item\\화이트슬림포션", "item\\알코올"}},
    {"empty bottle", {"item\\빈포션병"}},
    {"stone", {"item\\폭탄버섯포자"}},
    {"book", {"item\\Zero Skill"}},  // stands for the skills that this world lacks
};

Color GetGround(skills::Target target) {
  switch (target) {
    case skills::kEnemy:
      return 0xFFE98B4B;
    case skills::kGround:
      return 0xFF9A78C8;
    case skills::kPassive:
      return 0xFF6DAF5B;
    default:
      return 0xFF5B95D6;
  }
}

// A tile, so that skills and items are told apart.
Canvas MakeSkillIcon(const skills::Skill& skill) {
  const Color ground = GetGround(skill.target);
  Canvas tile(kIconSize, kIconSize);
  tile.Fill(Block(0, 0, kIconSize, kIconSize, 5), Shade(ground, -0.45f))
      .Fill(Block(1, 1, kIconSize - 2, kIconSize - 2, 4), Linear({0, 1}, Shade(ground, 0.45f), {0, kIconSize}, ground));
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
  const auto add = [&](const std::string& resource, const Icon& icon) {
    AddPicture(files, "item\\" + resource, DrawIcon(icon, kIconSize));
    AddPicture(files, "collection\\" + resource, MakeLargePicture(icon));
  };
  for (const goods::Item& item : goods::kItems) add(item.resource, *FindIcon(item.icon));
  for (const Item& item : kItems) add(item.resource, *FindIcon(item.icon));
  for (const Shown& shown : kShown) {
    for (const char* name : shown.names) AddPicture(files, name, DrawIcon(*FindIcon(shown.icon), kIconSize));
  }
  for (const skills::Skill& skill : skills::kSkills) {
    AddPicture(files, std::string("item\\") + skill.idName, MakeSkillIcon(skill));
  }
}

}  // namespace art
