#include "actors/pc/player.h"
#include "base/clock.h"
#include "base/text.h"
#include "data/open_window.h"
#include "game/game_run.h"
#include "render/renderer.h"
#include "res/act_res.h"
#include "ui/dialogs/illust_wnd.h"
#include "world/world.h"

namespace {

constexpr int kScreenWidth = 1024, kScreenHeight = 768;

// Without windows, and after the map has faded in.
class Overlays : public GameRun {
 protected:
  void SetUp() override {
    GameRun::SetUp();
    Windows().RemoveAllWindows();
    Skip(300);
  }
  void Draw() { pixels_ = DrawFrame(); }
  std::uint32_t At(int x, int y) const { return pixels_[y * kScreenWidth + x]; }
  // Around all that has changed much within the area since the last look.
  Rect FindChange(const Rect& area) {
    const std::vector<std::uint32_t> now = DrawFrame();
    Rect change{kScreenWidth, kScreenHeight, 0, 0};
    for (int y = area.top; y < area.bottom; ++y) {
      for (int x = area.left; x < area.right; ++x) {
        const int difference =
            static_cast<int>(now[y * kScreenWidth + x] & 0xFF00) - static_cast<int>(At(x, y) & 0xFF00);
        if (std::abs(difference) < 0x4000) continue;
        change = {std::min(change.left, x), std::min(change.top, y), std::max(change.right, x),
                  std::max(change.bottom, y)};
      }
    }
    return change;
  }
  static void ShowTimer(int kind, std::uint32_t value) {
    Context().m_isTimerShown = 1;
    Context().m_timerKind = kind;
    Context().m_timerValue = value;
  }

 private:
  std::vector<std::uint32_t> pixels_;
};

}  // namespace

TEST_F(Overlays, TheTimerShowsAsManyGroupsAsItNeeds) {
  Draw();
  const std::pair<std::uint32_t, int> kGlyphsBySeconds[] = {{59, 2}, {60, 5}, {3605, 8}, {90000, 11}};
  for (const auto& [seconds, glyphs] : kGlyphsBySeconds) {
    ShowTimer(2, NowMs() - seconds * 1000);
    const Rect seen = FindChange({0, 0, kScreenWidth, 80});
    EXPECT_NEAR(seen.left, kScreenWidth / 2 - 20 * glyphs - 12, 12) << seconds;
    EXPECT_NEAR(seen.Width(), 40 * glyphs - 12, 14) << seconds;
  }
}

TEST_F(Overlays, TheScreenWavesOnlyWhileEffectsAreShown) {
  constexpr int kDizzy = 264, kFramesOfAWave = 8;
  Context().m_isEffectOn = 0;
  Receive(ServerPacket(0x0196).U16(2, kDizzy).U32(4, kAccountId).U8(8, 1));
  Draw();
  EXPECT_EQ(g_screenWavePhase, 0);
  ASSERT_EQ(g_screenWaveCount, 1);
  Context().m_isEffectOn = 1;
  for (int frame = 0; frame < kFramesOfAWave; ++frame) Draw();
  EXPECT_EQ(g_screenWaveCount, 0);
}

TEST_F(Overlays, EachKindOfTimerEndsInItsOwnWay) {
  const auto countFrames = [&](int kind, std::uint32_t value) {
    ShowTimer(kind, value);
    int frames = 0;
    for (; Context().m_isTimerShown && frames < 400; ++frames) Step();
    return frames;
  };
  EXPECT_EQ(countFrames(0, 99000), 5000 / kFrameMs + 2);
  EXPECT_EQ(countFrames(1, NowMs() + 160), 10);
  EXPECT_EQ(countFrames(2, NowMs() + kFrameMs), 400);
  EXPECT_EQ(countFrames(3, 2 * 30), 32);
}

TEST_F(Overlays, ASecondTimeStandsAsLongAsTheFirst) {
  const auto showTime = [this] { Receive(ServerPacket(0x01B1).U32(3, 9)); };
  showTime();
  Wait(4000);
  showTime();
  Wait(4000);
  EXPECT_TRUE(Context().m_isTimerShown);
}

TEST_F(Overlays, TheRankStandsInTheCornerAndTheFirstIsCheeredOnce) {
  const Rect corner{kScreenWidth - 220, kScreenHeight - 100, kScreenWidth, kScreenHeight};
  Draw();
  Receive(ServerPacket(0x0199).U16(2, 1));
  Receive(ServerPacket(0x019A).U32(2, kAccountId).U32(6, 123).U32(10, 456));
  const Rect seen = FindChange(corner);
  EXPECT_NEAR(seen.left, kScreenWidth - 155 - 8, 8);
  EXPECT_NEAR(seen.right, kScreenWidth - 5, 8);

  Receive(ServerPacket(0x019A).U32(2, kAccountId).U32(6, 1).U32(10, 456));
  Wait(2900);
  const int motions = CResourceCache::GetInstance().Get<CActRes>("이팩트\\TimeAttack.act")->GetMotionCount(0);
  EXPECT_EQ(CGameMode::s_timeAttackFrame, 3 * motions);
}

TEST_F(Overlays, TheAimedLevelStandsBesideTheCursor) {
  Mode().m_targetMode = kAimCell;
  MoveMouse({300, 600});
  Draw();
  Mode().m_targetSkillLevel = 12345;
  const Rect seen = FindChange({335, 570, 500, 630});
  EXPECT_NEAR(seen.right, 300 + 24 + 3 * 16 + 8, 8);
}

TEST_F(Overlays, TheIllustrationGoesWhereItIsAskedFor) {
  Mode().m_illustName = "mossback.bmp";
  const std::pair<int, Point> kMiddles[] = {
      {0, {200, -1}}, {1, {512, -1}}, {2, {824, -1}}, {3, {512, 384}}, {4, {512, 384}}};
  for (const auto& [position, middle] : kMiddles) {
    Mode().m_illustPos = position;
    Step();
    const auto& window = *Windows().Get<UIIllustWnd>(kWndIllust);
    EXPECT_EQ(window.m_x + window.m_w / 2, middle.x) << position;
    EXPECT_EQ(window.m_y, middle.y < 0 ? kScreenHeight - window.m_h : middle.y - window.m_h / 2) << position;
    EXPECT_EQ(window.m_hasTitleBar, position == 3);
  }
  Window(kWndIllust).Move(300, 300);
  Step();
  EXPECT_EQ(Window(kWndIllust).m_x, 300);
  Mode().m_illustPos = -1;
  Step();
  EXPECT_FALSE(IsOpen(kWndIllust));
}

// At a zoom of 4 the village's 200 cells are 2.56 pixels each, and the player is in the middle, at (944, 80).
TEST_F(Overlays, TheMinimapMarksMembersAndBlinksWhereThePlayerIsSent) {
  constexpr std::uint32_t kRed = 0xFF0000, kBlue = 0x0000FF, kGreen = 0x00FF00;
  const auto point = [&](int number, int kind, int x, std::uint32_t color) {
    Receive(ServerPacket(0x0144).U32(6, kind).U32(10, x).U32(14, 82).U8(18, number).U32(19, color));
  };
  Mode().m_partyMarks[1] = {{110, 102}, Argb(0xFF000000 | kGreen)};
  Mode().m_guildMarks = {{1, {{110, 102}, Argb(0xFF000000 | kRed)}}, {2, {{90, 102}, Argb(0xFF000000 | kRed)}}};
  Draw();
  EXPECT_NE(At(969, 54), kGreen);

  const OpenWindow minimap(kWndMinimapZoom);
  point(1, 0, 110, kRed);
  point(2, 1, 90, kBlue);
  point(3, 1, 70, kBlue);
  Draw();
  const std::uint32_t unmarked = At(944, 47);
  Receive(ServerPacket(0x0446).U32(2, 5).U16(6, 100).U16(8, 105).U16(10, 3));
  Draw();
  EXPECT_NE(At(944, 47), unmarked) << "somebody who has a quest";
  EXPECT_EQ(At(969, 54), kGreen);
  EXPECT_EQ(At(918, 54), kRed);
  EXPECT_EQ(At(969 + 3, 105), kRed);
  EXPECT_EQ(At(918, 105 - 3), kBlue);
  EXPECT_NE(At(881, 105), kBlue) << "outside, and not kept at the edge";
  Skip(500);
  Draw();
  EXPECT_NE(At(918, 105), kBlue);
  Skip(14500);
  Draw();
  EXPECT_NE(At(969, 105), kRed);
  EXPECT_EQ(At(918, 105), kBlue);
  point(2, 2, 0, 0);
  Draw();
  EXPECT_NE(At(918, 105), kBlue);
}

TEST_F(Overlays, TheMinimapTellsItsWindowOfTheTownsPlaces) {
  struct Listener : OpenWindow {
    using OpenWindow::OpenWindow;
    MsgArg SendMsg(UIWindow*, int, MsgArg command, MsgArg index, MsgArg left, MsgArg top) override {
      heard += FormatToString("%X %d %d %d|", int(command), int(index), int(left), int(top));
      return 0;
    }
    std::string heard;
  } minimap(kWndMinimapZoom);
  Step();
  // The inn lies beyond the upper edge.
  EXPECT_EQ(minimap.heard, "19A 0 938 16|198 1 981 30|198 2 899 17|198 3 945 61|");
  minimap.heard.clear();
  C3dAttr noCells;  // of a grid that is too old to be read
  C3dAttr* grid = std::exchange(Mode().m_world->m_attr, &noCells);
  Mode().DrawMinimapMarks();
  Mode().m_world->m_attr = grid;
  EXPECT_EQ(minimap.heard, "19A 0 996 16|19A 1 996 16|19A 2 996 16|19A 3 996 16|") << "within the picture";
  minimap.heard.clear();
  Windows().m_isTownInfoOn = 0;
  Step();
  EXPECT_EQ(minimap.heard, "");
}
