#include "sample/figures/weapons.h"

#include "sample/figures/doll_files.h"
#include "sample/figures/heads.h"
#include "sample/figures/person.h"

namespace art {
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
  float reach;  // of the light that its blows leave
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
    {"_주머니칼", 15, [](Doll& doll, const Body::Hand& hand) { AddBlade(doll, hand, 14, 1.9f); }},
    {"_긴칼", 25, [](Doll& doll, const Body::Hand& hand) { AddBlade(doll, hand, 25, 2.3f); }},
    {"_작살", 30,
     [](Doll& doll, const Body::Hand& hand) {
       const auto& [place, blade] = hand;
       doll.Limb(Row::Leather, place - blade * 15, place + blade * 23, 1.4f, 1.4f);
       doll.Limb(Row::Metal, place + blade * 23, place + blade * 31, 2.6f, 0.8f);
     }},
    {"_손도끼", 19,
     [](Doll& doll, const Body::Hand& hand) {
       const auto& [place, blade] = hand;
       const Vec3 head = place + blade * 15;
       doll.Limb(Row::Leather, place - blade * 4, place + blade * 18, 1.5f, 1.5f);
       doll.Limb(Row::Metal, head, head + Across(blade) * 5, 1.8f, 3.8f);
     }},
    {"_떡메", 18,
     [](Doll& doll, const Body::Hand& hand) {
       const auto& [place, blade] = hand;
       doll.Limb(Row::Leather, place - blade * 3, place + blade * 9, 1.4f, 1.8f);
       doll.Limb(Row::Metal, place + blade * 11, place + blade * 17, 2.8f, 3.8f);
     },
     false},
    {"_지팡이", 20,
     [](Doll& doll, const Body::Hand& hand) {
       const auto& [place, blade] = hand;
       doll.Limb(Row::Leather, place - blade * 11, place + blade * 17, 1.4f, 1.7f);
       doll.Ball(Row::Trim, place + blade * 17, 2.6f).Ball(Row::Extra, place + blade * 21, 3.4f);
     },
     false},
    {"_사냥활", 0,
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

struct Shield {
  const char* name;
  Vec3 size;
  Color face, rim;
};
const Shield kShields[] = {
    {"_가드", {5.6f, 5.6f, 1.6f}, 0xFFB98350, 0xFF8A8FA4},
    {"_버클러", {6.4f, 6.4f, 2}, 0xFFAEB8CC, 0xFFD8A23C},
    {"_쉴드", {7.2f, 10, 2}, 0xFF4A78B8, 0xFFD8DCE8},
    {"_미러쉴드", {7.2f, 10, 2}, 0xFFBFE6F2, 0xFFE0B450},
};

void AddShield(Doll& doll, const Shield& shield, const Vec3& hand) {
  const Vec3& size = shield.size;
  doll.Ball(Row::Trim, hand + Vec3{1, 1, 2.5f}, size + Vec3{1.4f, 1.4f, -0.4f});
  doll.Ball(Row::Extra, hand + Vec3{1, 1, 3.3f}, size).Ball(Row::Trim, hand + Vec3{1, 1, 4.9f}, 1.9f);
}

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

// Weapons are drawn over body and head: what those hide of them is left out of their pictures.
Doll HideBehindBearer(Doll held, const Body& body, bool isMale) {
  Joint neck = GetNeck(HeadMood::Awake);
  neck.place = body.neck.place;
  return held.Hide(body.doll).Hide(MakeHead(1, isMale, neck, false));
}

struct Made {
  Bytes sprite, actions;
};

// What hands hold is drawn by pose, and seen in a few acts only: the others stay empty.
template <class MakeDoll>
Made Make(const ColorTable& colors, bool isMale, std::uint8_t opacity, const MakeDoll& makeDoll) {
  DollSprite sprite(colors);
  ActionFile actions;
  const std::span<const Act> acts = GetPlayerActs();
  for (int group = 0; group < static_cast<int>(acts.size()); ++group) {
    const Act& act = acts[group];
    if (group != kReady && group != kAttack && group != kSecondAttack) {
      actions.actions.resize(actions.actions.size() + 8);
      continue;
    }
    std::vector<Views> pictures;
    for (std::size_t i = 0; i < act.poses.size(); ++i) {
      pictures.push_back(sprite.Add(makeDoll(act, i, isMale)));
    }
    for (int direction = 0; direction < 8; ++direction) {
      CActAction& action = actions.actions.emplace_back();
      for (int frame = 0; frame < act.FrameCount(); ++frame) {
        action.push_back(sprite.Show(pictures[act.PoseAt(frame)], direction));
        action.back().layers[0].color[3] = opacity;
      }
    }
  }
  return {WriteSprite(sprite.GetSprite()), WriteActions(actions, sprite.GetSprite())};
}

Made MakeWeapon(const Weapon& weapon, bool isMale) {
  const ColorTable colors = MakeRows({{Row::Leather, 0xFF8A5A36},
                                      {Row::Metal, 0xFFC3CCDD},
                                      {Row::Trim, 0xFFE0B450},
                                      {Row::Light, 0xFFF2EEE0},
                                      {Row::Extra, 0xFF66B8E0}});
  return Make(colors, isMale, 255, [&](const Act& act, std::size_t pose, bool male) {
    const Body body = MakeBody(act.poses[pose], {}, male);
    Doll doll;
    weapon.add(doll, body.hands[0]);
    return HideBehindBearer(doll, body, male);
  });
}

Made MakeLightOf(const Weapon& weapon, bool isMale) {
  return Make(MakeRows({{Row::Light, 0xFFE8F4FF}}), isMale, 150, [&](const Act& act, std::size_t pose, bool male) {
    const bool isBlow = &act != &GetPlayerActs()[kReady] && pose > 1 && pose + 2 >= act.poses.size();
    if (!isBlow) return Doll();
    const Body before = MakeBody(act.poses[pose - 1], {}, male), body = MakeBody(act.poses[pose], {}, male);
    return HideBehindBearer(MakeLight(before.hands[0], body.hands[0], weapon.reach), body, male);
  });
}

Made MakeShield(const Shield& shield, bool isMale) {
  const ColorTable colors = MakeRows({{Row::Extra, shield.face}, {Row::Trim, shield.rim}});
  return Make(colors, isMale, 255, [&](const Act& act, std::size_t pose, bool male) {
    const Body body = MakeBody(act.poses[pose], {}, male);
    Doll doll;
    AddShield(doll, shield, body.hands[1].place);
    return doll.Hide(body.doll);
  });
}

void AddForAll(SampleFiles& files, const std::string& folder, const std::string& ending, const Made& made) {
  for (const std::string job : {"초보자", "검사", "마법사", "궁수", "성직자", "상인", "도둑"}) {
    const std::string name = "sprite\\" + folder + "\\" + job + "\\" + job + ending;
    files.Add(name + ".spr", made.sprite);
    files.Add(name + ".act", made.actions);
  }
}

}  // namespace

void AddWeapons(SampleFiles& files) {
  for (const bool isMale : {false, true}) {
    const std::string sex = isMale ? "_남" : "_여";
    for (const Weapon& weapon : kWeapons) {
      AddForAll(files, "인간족", sex + weapon.name, MakeWeapon(weapon, isMale));
      if (weapon.hasLight) AddForAll(files, "인간족", sex + weapon.name + "_검광", MakeLightOf(weapon, isMale));
    }
    for (const Shield& shield : kShields) AddForAll(files, "방패", sex + shield.name, MakeShield(shield, isMale));
  }
}

}  // namespace art
