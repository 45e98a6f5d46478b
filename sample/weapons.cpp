#include "sample/weapons.h"

#include <array>

#include "sample/doll_files.h"
#include "sample/person.h"

using namespace art;

namespace {

constexpr int kReady = 4, kAttack = 10, kSecondAttack = 11;  // the only acts that show weapons

Vec3 Across(const Vec3& blade) {
  Vec3 across;
  across.Cross(blade, {0, 0.2f, 1});
  across.Normalize();
  return across;
}

struct Weapon {
  const char* name;
  float reach;
  void (*add)(Doll& doll, const Body::Hand& hand);
  bool hasLight = true;
};

void AddBlade(Doll& doll, const Body::Hand& hand, float length, float width) {
  const auto& [place, blade] = hand;
  doll.Limb(Row::Leather, place - blade * 3, place + blade * 2, 1.4f, 1.4f);
  doll.Limb(Row::Trim, place + blade * 3 - Across(blade) * 3.4f, place + blade * 3 + Across(blade) * 3.4f, 1.4f, 1.4f);
  doll.Limb(Row::Metal, place + blade * 4, place + blade * length, width, width * 0.55f);
}

const Weapon kWeapons[] = {
    {"_단검", 15, [](Doll& doll, const Body::Hand& hand) { AddBlade(doll, hand, 14, 1.9f); }},
    {"_검", 25, [](Doll& doll, const Body::Hand& hand) { AddBlade(doll, hand, 25, 2.3f); }},
    {"_롯드", 20,
     [](Doll& doll, const Body::Hand& hand) {
       const auto& [place, blade] = hand;
       doll.Limb(Row::Leather, place - blade * 11, place + blade * 17, 1.4f, 1.7f);
       doll.Ball(Row::Trim, place + blade * 17, 2.6f).Ball(Row::Extra, place + blade * 21, 3.4f);
     },
     false},
    {"_활", 0,
     [](Doll& doll, const Body::Hand& hand) {
       const Vec3 up{0, 1, 0}, front = Across(Across(hand.blade));
       for (const float side : {-1.0f, 1.0f}) {
         const Vec3 middle = hand.place + up * (side * 9) - front * 1.5f,
                    end = hand.place + up * (side * 16) - front * 6;
         doll.Limb(Row::Leather, hand.place, middle, 1.7f, 1.6f).Limb(Row::Leather, middle, end, 1.6f, 1);
         doll.Limb(Row::Light, end, hand.place - front * 6, 0.7f, 0.7f);
       }
     },
     false},
};

// The way of the tip from one pose to the next, growing thinner to where it came from.
Doll MakeLight(const Body::Hand& from, const Body::Hand& to, float reach) {
  Doll light;
  constexpr int kSteps = 14;
  for (int i = 0; i <= kSteps; ++i) {
    const float t = static_cast<float>(i) / kSteps;
    Vec3 blade = from.blade + (to.blade - from.blade) * t + Vec3{0, 0, 0.3f};
    blade.Normalize();
    const Vec3 place = from.place + (to.place - from.place) * t;
    light.Limb(Row::Light, place + blade * (reach * (1 - 0.35f * t)), place + blade * reach, 0.8f, 0.9f + 1.3f * t);
  }
  return light;
}

struct Made {
  Bytes sprite, actions;
};

Made Make(const Weapon& weapon, bool isMale, bool isLight) {
  DollSprite sprite(MakeRows({{Row::Leather, 0xFF8A5A36},
                              {Row::Metal, 0xFFC3CCDD},
                              {Row::Trim, 0xFFE0B450},
                              {Row::Light, isLight ? 0xFFE8F4FF : 0xFFF2EEE0},
                              {Row::Extra, 0xFF66B8E0}}));
  ActionFile actions;
  const std::span<const Act> acts = GetPlayerActs();
  for (int group = 0; group < static_cast<int>(acts.size()); ++group) {
    const Act& act = acts[group];
    const bool isShown = group == kAttack || group == kSecondAttack || (group == kReady && !isLight);
    std::vector<Views> pictures;
    Body::Hand last;
    for (const Pose& pose : act.poses) {
      Views& views = pictures.emplace_back();
      views.fill(-1);
      if (!isShown) continue;
      const Body body = MakeBody(pose, {}, isMale);
      const Body::Hand& hand = body.hands[0];
      const bool isBlow = &pose == &act.poses.back() || &pose == &act.poses.back() - 1;
      if (!isLight || (isBlow && pictures.size() > 1)) {
        Doll doll = isLight ? MakeLight(last, hand, weapon.reach) : Doll();
        if (!isLight) {
          weapon.add(doll, hand);
          doll.Hide(body.doll);
        }
        views = sprite.Add(doll);
      }
      last = hand;
    }
    for (int direction = 0; direction < 8; ++direction) {
      CActAction& action = actions.actions.emplace_back();
      for (int frame = 0; frame < act.FrameCount(); ++frame) {
        action.push_back(sprite.Show(pictures[act.PoseAt(frame)], direction));
        if (isLight) action.back().layers[0].color[3] = 150;
      }
      actions.delays.push_back(act.delay);
    }
  }
  return {WriteSprite(sprite.GetSprite()), WriteActions(actions, sprite.GetSprite())};
}

}  // namespace

void AddWeapons(SampleFiles& files) {
  for (const bool isMale : {false, true}) {
    for (const Weapon& weapon : kWeapons) {
      for (const bool isLight : {false, true}) {
        if (isLight && !weapon.hasLight) continue;
        const Made made = Make(weapon, isMale, isLight);
        for (const char* job : {"초보자", "검사", "마법사", "궁수", "성직자", "상인", "도둑"}) {
          const std::string name = std::string("sprite\\인간족\\") + job + "\\" + job + (isMale ? "_남" : "_여") +
                                   weapon.name + (isLight ? "_검광" : "");
          files.Add(name + ".spr", made.sprite);
          files.Add(name + ".act", made.actions);
        }
      }
    }
  }
}
