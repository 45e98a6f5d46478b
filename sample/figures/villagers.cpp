#include "sample/figures/villagers.h"

#include "sample/figures/doll_files.h"
#include "sample/figures/heads.h"
#include "sample/figures/person.h"

namespace art {
namespace {

struct Villager {
  const char* name;
  bool isMale;
  int head;
  Clothes clothes;
  Color extra;
  Pose pose;
  void (*equip)(Doll& doll, const Body& body);
};

const Villager kVillagers[] = {
    {"gardener",
     false,
     2,
     {0xFF8FBF6A, 0xFF7A6248, 0xFF6E5038, Clothes::Skirt, false, false, true},
     0xFFE8C870,
     {3, 0, {{{48, 12, 40}, {6, 14, 20}}}},
     [](Doll& doll, const Body& body) {
       // A straw hat, and a can that is always half full.
       doll.Within(body.neck)
           .Ball(Row::Extra, {0, 18, -1.5f}, {17, 1.8f, 16.5f})
           .Ball(Row::Extra, {0, 20.5f, -1.5f}, {9.8f, 6, 9.6f});
       doll.Ball(Row::Trim, {0, 19.6f, -1.5f}, {10.3f, 1.6f, 10.1f});
       const Vec3 can = body.hands[0].place + Vec3{0, -4, 2};
       doll.Within({})
           .Limb(Row::Metal, can, can + Vec3{0, -4, 0}, 4, 4.3f)
           .Limb(Row::Metal, can + Vec3{0, -4, 3}, can + Vec3{0, 2, 10}, 1.2f, 1);
       doll.Ball(Row::Metal, can + Vec3{0, 2.6f, 10.6f}, 2);
     }},
    {"innkeeper",
     true,
     7,
     {0xFFB5483E, 0xFF5A4A44, 0xFF5A4030, Clothes::Shorts, false, false, true},
     0xFF5A4A44,
     {0, 0, {{{34, 16, 78}, {10, 30, 60}}}},
     [](Doll& doll, const Body& body) {
       // Round from his own cooking.
       doll.Within(body.neck * Joint{{0, -18.5f, 0}})
           .Ball(Row::Cloth, {0, 5.5f, 1.5f}, {9, 7, 8})
           .Ball(Row::Light, {0, 4, 3.4f}, {7, 8, 7});
       doll.Within(body.neck)
           .Limb(Row::Hair, {-4, 4.6f, 9}, {0, 5.8f, 9.8f}, 1, 1.7f)
           .Limb(Row::Hair, {0, 5.8f, 9.8f}, {4, 4.6f, 9}, 1.7f, 1);
       const Vec3 mug = body.hands[0].place + Vec3{0, 1, 2};
       doll.Within({})
           .Limb(Row::Leather, mug, mug + Vec3{0, 4, 0}, 2.8f, 2.8f)
           .Ball(Row::Light, mug + Vec3{0, 6.6f, 0}, {3.1f, 1.7f, 3.1f});
     }},
    {"smith",
     true,
     10,
     {0xFF6E7690, 0xFF4E4650, 0xFF6A4630, Clothes::Shorts, false, false, true},
     0xFFC8573A,
     {4, 0, {{{30, 20, 70}, {4, 24, 30}}}, {{{4, 2, 9}, {-4, 2, 9}}}},
     [](Doll& doll, const Body& body) {
       const Body::Hand& hand = body.hands[0];
       const Vec3 top = hand.place + hand.blade * 13;
       doll.Within({}).Limb(Row::Leather, hand.place - hand.blade * 3, top, 1.4f, 1.4f);
       doll.Limb(Row::Metal, top + Vec3{-3.4f, 0, 0}, top + Vec3{3.4f, 0, 0}, 3, 3);
       doll.Within(body.neck)
           .Limb(Row::Hair, {-6, 3.5f, 5.6f}, {0, 0.5f, 7.5f}, 2.6f, 3.6f)
           .Limb(Row::Hair, {0, 0.5f, 7.5f}, {6, 3.5f, 5.6f}, 3.6f, 2.6f);
     }},
    {"shopkeeper",
     false,
     5,
     {0xFF4F86B8, 0xFFE9DDB6, 0xFF8A5A3A, Clothes::Skirt, false, false, true},
     0xFFD8483E,
     {0, 0, {{{8, 16, 24}, {26, 22, 70}}}},
     [](Doll& doll, const Body& body) {
       const Vec3 basket = body.hands[1].place + Vec3{1, -4, 1};
       doll.Within({}).Ball(Row::Leather, basket, {6, 4, 5});
       for (const float x : {-2.8f, 0.0f, 2.8f})
         doll.Ball(Row::Extra, basket + Vec3{x, 3.6f, x == 0 ? 1.5f : -1.0f}, 2.3f);
     }},
    {"storekeeper",
     true,
     4,
     {0xFF5E7A6A, 0xFF4A4650, 0xFF6E4A30},
     0xFFC8965A,
     {-3, 0, {{{34, 20, 52}, {34, 20, 52}}}},
     [](Doll& doll, const Body& body) {
       // A barrel that he never puts down.
       const Vec3 barrel = (body.hands[0].place + body.hands[1].place) * 0.5f + Vec3{0, -1, 2};
       doll.Within({}).Ball(Row::Extra, barrel, {7, 8.5f, 6.4f});
       for (const float y : {-4.0f, 4.0f}) doll.Ball(Row::Metal, barrel + Vec3{0, y, 0}, {6.8f, 1.2f, 6.3f});
     }},
    {"showman",
     true,
     12,
     {0xFF8A4AA8, 0xFFE6BE58, 0xFF3A2A3C, Clothes::Shorts, false, true},
     0xFFC8404A,
     {-4, 0, {{{30, 60, 70}, {6, 34, 50}}}, {{{6, 2, 10}, {-6, 2, 6}}}},
     [](Doll& doll, const Body& body) {
       doll.Within(body.neck)
           .Ball(Row::Cloth, {0, 20, -1.5f}, {14.5f, 1.8f, 14})
           .Ball(Row::Trim, {0, 23, -1.5f}, {9, 2.2f, 9});
       doll.Limb(Row::Cloth, {0, 22, -1.5f}, {0, 28, -1.5f}, 7.8f, 8.4f);
       const Body::Hand& hand = body.hands[0];
       doll.Within({})
           .Limb(Row::Dark, hand.place, hand.place + Vec3{-3, 12, 2}, 1, 1)
           .Ball(Row::Trim, hand.place + Vec3{-3, 13, 2}, 2.6f);
     }},
    {"hunter",
     false,
     9,
     {0xFF4E7A46, 0xFF8A7350, 0xFF6E4A30, Clothes::Shorts, false, true},
     0xFF7A5A3A,
     {0, 0, {{{24, 24, 50}, {4, 16, 20}}}},
     [](Doll& doll, const Body& body) {
       const Vec3 grip = body.hands[0].place;
       doll.Within({});
       for (const float side : {-1.0f, 1.0f}) {
         const Vec3 bend = grip + Vec3{0, side * 10, -1}, end = grip + Vec3{0, side * 18, -5};
         doll.Limb(Row::Leather, grip, bend, 1.6f, 1.5f).Limb(Row::Leather, bend, end, 1.5f, 1);
         doll.Limb(Row::Light, end, grip + Vec3{0, 0, -5}, 0.7f, 0.7f);
       }
       doll.Within(body.neck).Limb(Row::Light, {8, 18, -2}, {12, 29, -8}, 2, 1);
     }},
};

void AddStanding(SampleFiles& files, const std::string& name, const DollSprite& sprite,
                 const std::vector<Views>& pictures, const std::vector<int>& order) {
  ActionFile actions;
  for (int direction = 0; direction < 8; ++direction) {
    CActAction& action = actions.actions.emplace_back();
    for (const int picture : order) action.push_back(sprite.Show(pictures[picture], direction));
    actions.delays.push_back(10);
  }
  AddSprite(files, "NPC\\" + name, sprite, actions);
}

void AddSignpost(SampleFiles& files) {
  Doll post;
  post.Limb(Row::Leather, {0, 2, 0}, {0, 44, 0}, 2.6f, 2.3f);
  for (const float side : {-1.0f, 1.0f}) {
    const float y = side > 0 ? 38.0f : 29.0f;
    for (int i = 0; i < 5; ++i) {
      const float rise = static_cast<float>(i) * 1.6f - 3.2f, end = 17 - std::abs(rise) * 1.2f;
      post.Limb(Row::Cloth, {-side * 6, y + rise, 2.6f}, {side * end, y + rise, 2.6f}, 1.5f, 1.5f);
    }
    post.Limb(Row::Dark, {-side * 3, y, 4}, {side * 10, y, 4}, 0.7f, 0.7f);
  }
  for (int i = -2; i <= 2; ++i) {
    const auto x = static_cast<float>(i);
    post.Limb(Row::Trim, {x * 2, 0.5f, 1}, {x * 3.2f, 5.5f - std::abs(x), 2}, 1.2f, 0.6f);
  }
  DollSprite sprite(MakeRows(
      {{Row::Leather, 0xFF7E5636}, {Row::Cloth, 0xFFC8965A}, {Row::Trim, 0xFF6FA848}, {Row::Dark, 0xFF5A3C2A}}));
  AddStanding(files, "signpost", sprite, {sprite.Add(post)}, {0});
}

}  // namespace

void AddVillagers(SampleFiles& files) {
  AddSignpost(files);
  for (const Villager& villager : kVillagers) {
    const Clothes& clothes = villager.clothes;
    DollSprite sprite(MakeRows({{Row::Skin, kSkinColor},
                                {Row::Hair, GetHairColor(villager.head, villager.isMale)},
                                {Row::Cloth, clothes.cloth},
                                {Row::Trim, clothes.trim},
                                {Row::Leather, clothes.leather},
                                {Row::Metal, 0xFFAEB8CC},
                                {Row::Dark, 0xFF3A2A3C},
                                {Row::Light, 0xFFF8F4EA},
                                {Row::Extra, villager.extra},
                                {Row::Blush, 0xFFF0A08C}}));
    std::vector<Views> pictures;
    for (const bool isBlinking : {false, true}) {
      Body body = MakeBody(villager.pose, villager.clothes, villager.isMale);
      villager.equip(body.doll, body);
      body.doll.Add(MakeHead(villager.head, villager.isMale, body.neck, isBlinking));
      pictures.push_back(sprite.Add(body.doll));
    }
    AddStanding(files, villager.name, sprite, pictures, {0, 0, 0, 0, 0, 0, 0, 0, 0, 1});
  }
}

}  // namespace art
