#include "base/keys.h"
#include "game/game_run.h"
#include "platform/window/window.h"
#include "world/view.h"

namespace {

class GameCamera : public GameRun {
 protected:
  enum Place { kOutdoors, kIndoors, kWithViewPoint };
  enum Keys { kShift = 1, kCtrl = 2, kAlt = 4 };

  // The village's camera takes the rules of another kind of map.
  static void Enter(Place place) {
    Context().m_indoorRswTable.assign(place == kIndoors, "pondvillage.rsw");
    Context().m_viewPointTable.assign(
        place == kWithViewPoint, {"pondvillage.rsw", {"150", "100", "200", "-10", "30", "20", "-30", "-70", "-40"}});
    Mode().m_view->m_destLongitude = 0;
    Mode().InitCamera();
  }
  static void Hold(int keys) {
    platform::HoldKey(kKeyShift, keys & kShift);
    platform::HoldKey(kKeyCtrl, keys & kCtrl);
    platform::HoldKey(kKeyAlt, keys & kAlt);
  }
  static std::array<float, 3> GetAim() {
    const CView& view = *Mode().m_view;
    return {view.m_destLongitude, view.m_destLatitude, view.m_destDistance};
  }
};

}  // namespace

TEST_F(GameCamera, FollowsADragWithinTheMapsLimits) {
  const struct {
    Place place;
    int keys;
    Point by;
    std::array<float, 3> aim;  // longitude, latitude, distance
  } kCases[] = {
      {kOutdoors, 0, {100, 30}, {100, -45, 300}},
      {kOutdoors, kShift, {40, 21}, {0, -60, 300}},
      {kOutdoors, kShift, {0, 100}, {0, -65, 300}},
      {kOutdoors, kShift, {0, -100}, {0, -50, 300}},
      {kOutdoors, kShift | kCtrl, {0, -100}, {0, -25, 350}},
      {kOutdoors, kCtrl, {10, -250}, {10, -45, 400}},
      {kOutdoors, kAlt | kCtrl, {50, 200}, {0, -45, 230}},
      {kIndoors, 0, {100, 0}, {65, -45, 300}},
      {kIndoors, kShift, {0, 4}, {45, -60, 300}},
      {kIndoors, kShift | kCtrl, {0, -100}, {45, -35, 300}},
      {kWithViewPoint, kCtrl, {100, -200}, {30, -40, 250}},
      {kWithViewPoint, kShift, {0, 100}, {20, -70, 200}},
  };
  for (const auto& [place, keys, by, aim] : kCases) {
    Enter(place);
    Hold(keys);
    Drag({600, 400}, {600 + by.x, 400 + by.y}, true);
    EXPECT_EQ(GetAim(), aim) << "place " << place << ", keys " << keys;
  }
}

TEST_F(GameCamera, ADoubleClickTurnsItNorthOutdoors) {
  for (const auto& [place, longitude] : {std::pair{kOutdoors, 0}, {kIndoors, 30}, {kWithViewPoint, 30}}) {
    Enter(place);
    Mode().m_view->m_destLongitude = 30;
    Skip(1000);
    Click({700, 500}, true);
    Click({700, 500}, true);
    EXPECT_EQ(GetAim()[0], longitude) << place;
  }
}
