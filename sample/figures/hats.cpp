#include "sample/figures/hats.h"

#include <cmath>

#include "sample/figures/doll_files.h"
#include "sample/figures/heads.h"

namespace art {
namespace {

void AddStrawHat(Doll& doll) {
  doll.Ball(Row::Cloth, {0, 18, -1.5f}, {19.5f, 1.9f, 19}).Ball(Row::Cloth, {0, 21, -1.5f}, {14.5f, 9, 14.5f});
  doll.Ball(Row::Trim, {0, 19.8f, -1.5f}, {15.1f, 1.7f, 15.1f});
}

void AddWreath(Doll& doll) {
  for (int i = 0; i < 12; ++i) {
    const float angle = static_cast<float>(i) * 0.5236f;
    const Vec3 place{std::sin(angle) * 11.4f, 17.5f - std::cos(angle) * 1.2f, std::cos(angle) * 10.8f - 1.4f};
    doll.Ball(i % 3 == 0 ? Row::Trim : i % 3 == 1 ? Row::Light : Row::Cloth, place, i % 3 == 2 ? 2.7f : 3);
  }
}

struct Hat {
  const char* name;
  void (*add)(Doll& doll);
  Color cloth, trim;
};
constexpr Hat kHats[] = {
    {"_밀짚모자", AddStrawHat, 0xFFE8C870, 0xFFC8574A},
    {"_화관", AddWreath, 0xFF6FA848, 0xFFF08AA8},
    {"_병아리모자",  // what nobody has named
     [](Doll& doll) {
       doll.Ball(Row::Cloth, {0, 25, -1}, {7, 6, 7.5f}).Ball(Row::Cloth, {0, 31, 2}, 4.6f);
       doll.Limb(Row::Trim, {0, 30.4f, 6}, {0, 30, 8.6f}, 1.5f, 0.6f);
       for (const float side : {-1.0f, 1.0f}) doll.Ball(Row::Dark, {side * 2.3f, 32, 5.7f}, 0.9f);
     },
     0xFFFFD858, 0xFFF0903A},
};

}  // namespace

void AddHats(SampleFiles& files) {
  for (const bool isMale : {false, true}) {
    for (const Hat& hat : kHats) {
      DollSprite sprite(MakeRows(
          {{Row::Cloth, hat.cloth}, {Row::Trim, hat.trim}, {Row::Light, 0xFFFFFAF0}, {Row::Dark, 0xFF3A2A3C}}));
      HeadViews views;
      for (int mood = 0; mood < static_cast<int>(views.size()); ++mood) {
        const Joint neck = GetNeck(static_cast<HeadMood>(mood));
        Doll doll(neck);
        hat.add(doll);
        doll.Hide(Doll(neck).Ball(Row::Hair, {0, 12.4f, -1.6f}, {11.9f, 11.6f, 11.2f}));
        views[mood] = sprite.Add(doll);
      }
      const std::string sex = isMale ? "남" : "여";
      AddSprite(files, "악세사리\\" + sex + "\\" + sex + hat.name, sprite, MakeHeadActions(sprite, views, 0));
    }
  }
}

}  // namespace art
