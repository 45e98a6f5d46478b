#include "sample/ui/luck_wheels.h"

#include <string>
#include <vector>

#include "sample/figures/doll_files.h"
#include "sample/ui/theme.h"

namespace art {
namespace {

// The game stops the wheel at the fourth field for bad luck and at the last for good.
constexpr int kWheelFields = 8, kWheelSide = 168;
constexpr Vec2 kWheelHub{84, 92};

Canvas MakeLuckWheel(int upperField, const Shape& prize, Color prizeColor, bool isWaiting) {
  const Shape cross = Line({76, 36}, {92, 52}, 5) + Line({92, 36}, {76, 52}, 5);
  const Shape pointer = Polygon({{73, 5}, {95, 5}, {84, 28}});
  Canvas wheel(kWheelSide, kWheelSide);
  wheel.Relief(Circle(kWheelHub.x, kWheelHub.y, 75), kBrown, 6).Fill(Circle(kWheelHub.x, kWheelHub.y, 68), kPaper);
  for (int field = 0; field < kWheelFields; ++field) {
    const float degrees = static_cast<float>(field - upperField) * 360 / kWheelFields;
    const bool isPrize = field % 4 == 1 || field == kWheelFields - 1;
    wheel.Fill(Line(kWheelHub, {84, 24}, 2).Turned(degrees + 180.0f / kWheelFields, kWheelHub), kEdge);
    wheel.Fill((isPrize ? prize : cross).Turned(degrees, kWheelHub), isPrize ? prizeColor : kRim);
  }
  wheel.Relief(Circle(kWheelHub.x, kWheelHub.y, 20), isWaiting ? kLeaf : kHoney, 6);
  if (isWaiting) wheel.Fill(Block(77, 85, 14, 14, 2), kWhite);
  wheel.Fill(pointer.Grown(2), kText).Fill(pointer, kHoney);
  return wheel;
}

// Indexed pictures have hard edges, which the see-through window needs.
void AddLuckWheel(SampleFiles& files, const std::string& name, const Shape& prize, Color prizeColor) {
  std::vector<Canvas> pictures;
  ActionFile actions;
  for (const bool isWaiting : {true, false}) {
    CActAction& action = actions.actions.emplace_back(kWheelFields);
    for (int field = 0; field < kWheelFields; ++field) {
      action[field].layers.emplace_back().image = static_cast<int>(pictures.size());
      action[field].event = -1;
      pictures.push_back(MakeLuckWheel(field, prize, prizeColor, isWaiting));
    }
  }
  AddSprite(files, name, MakeSprite(pictures), actions);
}

}  // namespace

void AddLuckWheels(SampleFiles& files) {
  const Shape heart = Circle(78.5f, 40, 6.5f) + Circle(89.5f, 40, 6.5f) + Polygon({{73, 43}, {95, 43}, {84, 56}});
  AddLuckWheel(files, "SlotMachine", heart, kRose);
  AddLuckWheel(files, "collection_slotmachine", Star(84, 44, 14, 6.5f, 5), kSky);
}

}  // namespace art
