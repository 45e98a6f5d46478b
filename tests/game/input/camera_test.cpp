#include "actors/pc/player.h"
#include "app/mouse_device.h"
#include "base/keys.h"
#include "game/game_run.h"
#include "platform/sound/sound.h"
#include "platform/window/window.h"
#include "ui/window.h"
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

TEST_F(GameCamera, LeavesPressesOverWindowsToThem) {
  Enter(kOutdoors);
  Windows().MakeWindow(kWndOption)->Move(500, 300);
  Drag({520, 320}, {700, 320}, true);
  EXPECT_EQ(GetAim()[0], 0);
  Drag({420, 320}, {520, 320}, true);
  EXPECT_EQ(GetAim()[0], 100) << "the mouse may go on over a window";
}

// What stands to the right on the screen is heard from there.
TEST_F(GameCamera, TurnsTheEarsToo) {
  const platform::Samples sound{44100, std::vector<std::int16_t>(4410, 20000)};
  ASSERT_TRUE(platform::OpenSound(16, 44100, platform::SoundOutput::Memory));
  const auto isHeardWhereItIs = [&] {
    Wait(3000);  // the view follows
    const Vec3 ear = Mode().GetPlayer().m_pos;
    const bool isAcross = std::abs(ToScreen(ear + Vec3{20, 0, 0}).x - ToScreen(ear).x) > 10;
    const Vec3 away = isAcross ? Vec3{20, 0, 0} : Vec3{0, 0, 20};
    platform::PlayVoice(sound, 1, {away.x, 0, away.z});
    int left = 0, right = 0;
    const std::vector<std::int16_t> heard = platform::RenderSound(8820);
    for (std::size_t i = 0; i + 1 < heard.size(); i += 2) left += std::abs(heard[i]), right += std::abs(heard[i + 1]);
    return (ToScreen(ear + away).x > ToScreen(ear).x) == (right > left);
  };
  Enter(kOutdoors);
  for (int turn = 0; turn < 4; ++turn) {
    EXPECT_TRUE(isHeardWhereItIs()) << GetAim()[0];
    Drag({600, 400}, {690, 400}, true);
  }
  Drag({600, 400}, {420, 400}, true);
  CMouseDevice::GetInstance().m_rightState = CMouseDevice::kDoubleClick;  // over before the next look at the buttons
  Mode().ProcessCameraButton();
  EXPECT_EQ(GetAim()[0], 0);
  EXPECT_TRUE(isHeardWhereItIs());
  platform::CloseSound();
}
