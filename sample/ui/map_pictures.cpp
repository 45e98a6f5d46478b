#include <algorithm>
#include <cmath>
#include <numbers>

#include "base/text.h"
#include "sample/ui/icons.h"
#include "sample/ui/makers.h"
#include "sample/ui/pictures.h"
#include "sample/ui/theme.h"
#include "sample/village/village.h"

// The map in the corner of the screen, the marks on it, and the trail on the ground that shows the way.
namespace art {
namespace {

// From above, north at the top.
Canvas MakeSmallMap(const village::Land& land) {
  constexpr int kSize = 256;
  const float scale = 2 * land.GetHalfSize() / kSize;
  const auto toPicture = [&](village::Place place) {
    return Vec2{place.x / scale + kSize / 2.0f, kSize / 2.0f - place.z / scale};
  };
  Canvas map(kSize, kSize, [&](float px, float py) {
    const float x = (px - kSize / 2.0f) * scale, z = (kSize / 2.0f - py) * scale;
    const float pond = land.toPond(x, z);
    if (pond < 0) return Mix(0xFF6FB4DE, 0xFF3F86BE, -pond / 70);
    Color color = Mix(0xFF8FBE68, 0xFF7FAE58, Clouds(px, py, kSize, 24, 5));
    if (pond < 10) color = 0xFFE6D6A2;
    if (land.toField(x, z) < 0) color = static_cast<int>(py) % 5 < 2 ? 0xFFC9A767 : 0xFFB8935A;
    if (land.toRoad(x, z) < 11) color = 0xFFDCC08C;
    if (land.toPavement(x, z) < 0) color = 0xFFD9CDB8;
    // Slopes in the shade of the north-east.
    const float rise = land.GetHeight(x + 8, z + 8) - land.GetHeight(x, z);
    return Shade(color, std::clamp(rise / 26, -0.28f, 0.28f));
  });
  for (const village::Tree& tree : land.trees) {
    const Vec2 at = toPicture(tree.at);
    const float radius = tree.crown / scale + 0.6f;
    map.Fill(Circle(at.x, at.y, radius), tree.kind == 0 ? 0xFF4F8A3E : 0xFF37704A)
        .Fill(Circle(at.x - 0.6f, at.y - 0.6f, radius * 0.55f), tree.kind == 0 ? 0xFF6CA850 : 0xFF4C8A5C);
  }
  const auto addRoof = [&](village::Place at, float turn, float width, float depth, Color color) {
    const Vec2 p = toPicture(at);
    const float w = width / scale + 2, d = depth / scale + 2;
    const auto roof = [&](float height) { return Block(p.x - w / 2, p.y - d / 2, w, height).Turned(turn, p); };
    map.Fill(roof(d).Grown(1), 0xFF5A3424).Fill(roof(d), color).Fill(roof(d / 2), Shade(color, 0.2f));
  };
  for (const village::House& house : land.houses) {
    addRoof(house.at, house.turn, house.width, house.depth, 0xFFC2583C);
  }
  for (const village::Gate& gate : land.gates) addRoof(gate.at, gate.turn, 2 * village::kGateRadius, 6, 0xFF5A86C8);
  for (const village::Rock& rock : land.rocks) {
    const Vec2 at = toPicture(rock.at);
    map.Fill(Circle(at.x, at.y, rock.radius / scale + 1), 0xFF5E6266)
        .Fill(Circle(at.x, at.y, rock.radius / scale), 0xFFB4B2AC);
  }
  if (land.bridge) {
    const Vec2 from = toPicture(land.bridge->from), to = toPicture(land.bridge->to);
    map.Fill(Line(from, to, 6), 0xFF6B4526).Fill(Line(from, to, 4), 0xFFB98550);
  }
  if (land.well) {
    const Vec2 well = toPicture(*land.well);
    map.Fill(Circle(well.x, well.y, 4), 0xFF5E6C78).Fill(Circle(well.x, well.y, 2.5f), 0xFF7FC4E6);
  }
  if (land.windmill) {
    const Vec2 mill = toPicture(*land.windmill);
    map.Fill(Circle(mill.x, mill.y, 6), 0xFF5A3424).Fill(Circle(mill.x, mill.y, 5), 0xFFF0E6D2);
    for (float turn : {45.0f, 135.0f}) map.Fill(Block(mill.x - 9, mill.y - 1, 18, 2).Turned(turn, mill), 0xFF8A5A2C);
  }
  return map;
}

// A small texture with a dark edge.
Canvas MakeMark(int size, const Shape& shape, const Paint& paint) {
  Canvas mark(size, size);
  return mark.Fill(shape.Grown(1.5f), 0xFF2A2A3A).Fill(shape, paint);
}

void AddMarks(SampleFiles& files) {
  AddPicture(
      files, "map\\map_arrow",
      MakeMark(32, Polygon({{16, 3}, {27, 27}, {16, 21}, {5, 27}}), Linear({0, 3}, kWhite, {0, 27}, 0xFFFFB84A)));
  AddPicture(files, "map\\bossmonster",
             MakeMark(16, Polygon({{2, 3}, {6, 7}, {10, 7}, {14, 3}, {13, 12}, {8, 14}, {3, 12}}), 0xFFE0503E));
  // Beyond the map's edge: left, right, up, down.
  constexpr float kTurns[] = {180, 0, 270, 90};
  for (int i = 0; i < 4; ++i) {
    AddPicture(files, FormatToString("basic_interface\\quest_arrow%d", i + 1),
               MakeMark(16, Polygon({{14, 8}, {4, 14}, {7, 8}, {4, 2}}).Turned(kTurns[i], {8, 8}), kHoney));
  }
  // What somebody on the map has for the player, with the sign and in the colour that he has over his head.
  constexpr Color kColors[] = {0xFFFFD23E, 0xFF7ED05C, 0xFF7ED05C, 0xFFD98BE8, 0xFFD98BE8, 0xFFF2F2F2};
  for (int i = 0; i < 6; ++i) {
    const Shape sign = i % 2 == 0 ? (Circle(8, 5, 3.4f).Outline(2.4f) - Block(2, 5.5f, 5, 5)) +
                                        Block(7, 8, 2.2f, 2.5f) + Circle(8, 13, 1.5f)
                                  : Line({8, 2.5f}, {8, 9}, 3) + Circle(8, 13, 1.7f);
    AddPicture(files, FormatToString("basic_interface\\quest_%d", i + 1), MakeMark(16, sign, kColors[i]));
  }
  AddPicture(files, "basic_interface\\search_store", DrawIcon(*FindIcon("coin"), 16));

  struct Shop {
    const char* name;
    const char* icon;
  };
  for (const Shop& shop :
       {Shop{"Store", "red bottle"}, Shop{"Weaponshop", "sword"}, Shop{"ArmorShops", "shield"}, Shop{"Smithy", "ingot"},
        Shop{"Guide", "speech"}, Shop{"Inn", "sleep"}, Shop{"vuruv", "box"}}) {
    Canvas sign(16, 16);
    sign.Fill(Circle(8, 8, 7.8f), 0xFF7A5226).Fill(Circle(8, 8, 6.8f), kPaper);
    AddPicture(files, std::string("Information\\") + shop.name, sign.Draw(DrawIcon(*FindIcon(shop.icon), 12), 2, 2));
  }
}

// Around the map in the corner: nearer, farther, shops on or off, fold.
void AddMapButtons(SampleFiles& files) {
  static const Sign kPlus = {"..#..", "..#..", "#####", "..#..", "..#.."}, kMinus = {"#####"};
  static const Sign kInfo = {".##", ".##", "...", "###", ".##", ".##", ".##"};
  constexpr const char* kEndings[] = {"", "_a", "_b"};
  for (int state = 0; state < 3; ++state) {
    const Push push = static_cast<Push>(state);
    const auto add = [&](const char* name, const Sign& sign) {
      Canvas button = DrawPlate(13, 13, push, 3);
      DrawSignCentered(button, sign, kText, GetSink(push));
      AddPicture(files, FormatToString("map\\map_%s%s", name, kEndings[state]), button);
    };
    add("plus", kPlus);
    add("minus", kMinus);
    add("info", kInfo);
    add("viewon", GetArrow('v', true));
  }
}

// Tiles for the ground, by direction: north first, then on to the west. A tile's top row lies in the south.
void AddTrail(SampleFiles& files) {
  constexpr int kSize = 32;
  for (int direction = 0; direction < 8; ++direction) {
    const float turn = 180 + 45 * static_cast<float>(direction);
    Canvas tile(kSize, kSize);
    const Shape arrow = Polygon({{16, 4}, {26, 16}, {20, 16}, {20, 27}, {12, 27}, {12, 16}, {6, 16}});
    tile.Fill(arrow.Turned(turn, {16, 16}).Grown(1), 0x90FFFFFF).Fill(arrow.Turned(turn, {16, 16}), kWhite);
    AddPicture(files, FormatToString("navigation_interface\\Navi_grid_%d.tga", direction), tile);
  }
}

// Where there is no map to show.
Canvas MakeNoMap(const char* icon) {
  constexpr int kSize = 126;
  Canvas page(kSize, kSize, kShade);
  for (int i = 0; i < 6; ++i) {
    const auto at = static_cast<float>(21 * i);
    page.Fill(Block(at, 0, 1, kSize), 0xFFE9D9B8).Fill(Block(0, at, kSize, 1), 0xFFE9D9B8);
  }
  return page.Draw(DrawIcon(*FindIcon(icon), 64), 31, 31, 0.8f);
}

// At half the size of the table of positions, which tells where the lands lie on it.
Canvas MakeWorld() {
  constexpr int kWidth = 640, kHeight = 512;
  const auto height = [](float x, float y) {
    return 1 - std::hypot((x - 320) / 270, (y - 262) / 215) + (Clouds(x, y, kWidth, 64, 3) - 0.5f) * 0.5f;
  };
  Canvas world(kWidth, kHeight, [&](float x, float y) {
    const float above = height(x, y);
    if (above < 0) return Mix(0xFF9CD0E6, 0xFF4F90C4, std::min(-above * 5, 1.0f));
    return Mix(0xFFE6D6A2, Mix(0xFFA2C878, 0xFF7FAE58, std::min(above * 2, 1.0f)), std::min(above * 14, 1.0f));
  });
  // Woods in the south-west, mountains in the north.
  for (int i = 0; i < 70; ++i) {
    const auto n = static_cast<float>(i);
    const Vec2 at{225 + std::cos(n * 2.4f) * std::sqrt(n) * 9.5f, 345 + std::sin(n * 2.4f) * std::sqrt(n) * 6};
    world.Fill(Circle(at.x, at.y, 6), 0xFF4F8A3E).Fill(Circle(at.x - 1, at.y - 1, 3.5f), 0xFF6CA850);
  }
  for (const auto [x, y] : {Vec2{285, 112}, {345, 108}, {250, 128}, {315, 126}, {380, 126}, {470, 190}, {498, 208}}) {
    const Shape peak = Polygon({{x - 24, y}, {x, y - 34}, {x + 24, y}});
    world.Relief(peak, 0xFF9A9488, 8).Fill(peak & Circle(x, y - 36, 14), 0xFFF6F6F2);
  }
  // From each gate of the village to its gate of the meadow: the two roads cross.
  world.Fill(Curve({{255, 265}, {275, 292}, {320, 270}, {365, 238}, {390, 270}}, 4) +
                 Curve({{315, 212}, {340, 226}, {325, 268}, {298, 305}, {335, 325}}, 4),
             0xFFDCC08C);
  world.Draw(MakeSmallMap(village::Village()).Resized(130, 130), 190, 140);
  return world.Draw(MakeSmallMap(village::Meadow()).Resized(120, 120), 330, 265);
}

}  // namespace

void AddWorldMap(SampleFiles& files) { AddPicture(files, "map\\world", MakeWorld().Resized(1280, 1024)); }

void AddMapPictures(SampleFiles& files) {
  for (const village::Land* land : {&village::Village(), &village::Meadow()}) {
    AddPicture(files, "map\\" + land->name, MakeSmallMap(*land));
  }
  AddMarks(files);
  AddMapButtons(files);
  AddTrail(files);
  AddPicture(files, "navigation_interface\\Interior", MakeNoMap("house"));
  AddPicture(files, "navigation_interface\\NoImage", MakeNoMap("unknown"));
}

}  // namespace art
