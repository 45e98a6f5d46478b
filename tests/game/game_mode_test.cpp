#include <algorithm>

#include "actors/pc/player.h"
#include "app/client_info.h"
#include "app/messages.h"
#include "app/modes/frame_timer.h"
#include "app/options.h"
#include "base/clock.h"
#include "game/game_run.h"
#include "game/map_looks.h"
#include "net/packet_builder.h"
#include "platform/files.h"
#include "render/renderer.h"
#include "sample/server/server.h"
#include "ui/dialogs/esc_option_wnd.h"
#include "ui/manager/player_settings.h"
#include "world/view.h"
#include "world/world.h"

namespace {

class GameLife : public GameRun {
 protected:
  void GoTo(const std::string& map) {
    Receive(ServerPacket(0x0091).Text(2, map + ".gat").U16(18, 60).U16(20, 60));
    Step();
  }
  int CountSent(int id) {
    return static_cast<int>(std::ranges::count(Sent(), id, [](const Bytes& packet) { return Packet(packet).Id(); }));
  }
  static void GiveItem(int itemId) {
    ITEM_INFO item;
    item.SetItemId(itemId);
    item.m_itemIndex = 2;
    item.m_count = 1;
    Context().AddOrRemoveItem(item);
  }
};

}  // namespace

TEST_F(GameLife, TellsTheServerThatTheMapStandsAndAsksForItsTime) {
  std::vector<int> ids;
  for (const Bytes& packet : sentOnEntering) ids.push_back(Packet(packet).Id());
  EXPECT_NE(std::find(std::ranges::find(ids, 0x007D), ids.end(), 0x0364), ids.end());
  EXPECT_EQ(Mode().GetLocationText(), "Location: pondvillage ( 100 , 92 )");

  Skip(12000 - ElapsedMs(Mode().m_timeRequestTime) - kFrameMs);
  Step();
  EXPECT_EQ(CountSent(0x0364), 0);
  Step(3);
  EXPECT_EQ(CountSent(0x0364), 1);
}

TEST_F(GameLife, RaisesEachAttributeOnceAFrameWhileAlive) {
  Mode().m_statusUpPending = {2, 0, 1, 0, 0, 1};
  Mode().m_playerDead = 1;
  Step();
  EXPECT_EQ(SentHex(), "");
  Mode().m_playerDead = 0;
  Step();
  EXPECT_EQ(SentHex(), "00BB 0D0001|00BB 120001|00BB 110001|");
  Step(2);
  EXPECT_EQ(SentHex(), "00BB 0D0001|");
}

TEST_F(GameLife, RepeatsSoundsOfThoseWhoAreThere) {
  Mode().m_loopSounds = {{"everywhere.wav", 0, 160, NowMs()}, {"absent.wav", 999, 160, NowMs()}};
  Step(21);
  const auto count = [&](const char* name) { return std::ranges::count(sounds, name, &Sound::name); };
  EXPECT_EQ(count("everywhere.wav"), 3);
  EXPECT_EQ(count("absent.wav"), 0);
  EXPECT_EQ(Mode().m_loopSounds[1].nextTime, Mode().m_loopSounds[0].nextTime);
}

TEST_F(GameLife, TakesCameraAndBalloonPlaceToTheNextMapWhichHasItsOwnFog) {
  EXPECT_FALSE(CRenderer::GetInstance()->m_fogEnabled);
  Mode().m_view->m_destLatitude = -60;
  Mode().m_view->m_destDistance = 900;
  Mode().m_nameBalloonPos = 1;
  GoTo("meadow");
  EXPECT_EQ(Mode().m_view->m_latitude, -60);
  EXPECT_EQ(Mode().m_view->m_distance, 400);
  EXPECT_EQ(Mode().m_nameBalloonPos, 1);
  EXPECT_TRUE(CRenderer::GetInstance()->m_fogEnabled);
  EXPECT_EQ(g_fogColor, Argb(0xFFD8E6D0));
  EXPECT_EQ(g_fogNear, 0.25f);

  PlayerSettings("NameBaloon\\Quorvane").SetNumber("POS", 2);
  Mode().LoadNameBalloonPos();
  EXPECT_EQ(Mode().m_nameBalloonPos, 0);
}

TEST_F(GameLife, AMapsOwnViewLeavesThePlayersAlone) {
  const auto getView = [] { return std::pair(Mode().m_view->m_distance, Mode().m_view->m_latitude); };
  Mode().m_view->m_destDistance = 380, Mode().m_view->m_destLatitude = -60;
  Context().m_viewPointTable = {{"meadow.rsw", {"150", "100", "200", "-10", "30", "20", "-30", "-70", "-40"}}};
  GoTo("meadow");
  EXPECT_EQ(getView(), std::pair(200.0f, -40.0f));
  GoTo("pondvillage");
  EXPECT_EQ(getView(), std::pair(380.0f, -60.0f));
}

TEST_F(GameLife, AMapThatCannotBeLoadedEndsTheGameAndSpoilsNoOption) {
  Mode().m_view->m_destDistance = 390;
  Mode().m_nameBalloonPos = 1;
  GoTo("..\\meadow");
  EXPECT_EQ(boxes.size(), 1u);
  EXPECT_FALSE(GetGameMode());
  EXPECT_FALSE(CQrvConnection::GetInstance().IsOpen());
  EXPECT_EQ(g_options.outdoorDistance, 390);
  EXPECT_EQ(PlayerSettings("NameBaloon\\Quorvane").GetNumber("POS"), 1);
}

TEST_F(GameLife, TheDeadHaveTheirOwnMenu) {
  const auto openMenu = [] {
    Windows().DeleteWindow(kWndEscOption);
    return dynamic_cast<UIEscOptionWnd&>(*Windows().MakeWindow(kWndEscOption)).m_menuKind;
  };
  EXPECT_EQ(openMenu(), UIEscOptionWnd::kAlive);
  Mode().m_playerDead = 1;
  EXPECT_EQ(openMenu(), UIEscOptionWnd::kDead);
  GiveItem(7621);
  EXPECT_EQ(openMenu(), UIEscOptionWnd::kCanRise);
  Receive(ServerPacket(0x0199).U16(2, 2));
  EXPECT_EQ(openMenu(), UIEscOptionWnd::kDead);
}

TEST_F(GameLife, FindsFreeCellsOnTheWay) {
  const auto text = [](Point cell) { return std::to_string(cell.x) + " " + std::to_string(cell.y); };
  const auto block = [&](int x, int y) { Receive(ServerPacket(0x0192).U16(2, x).U16(4, y).U16(6, 1)); };
  const Vec3 target = Mode().GetWorldPos(100, 80), source = Mode().GetWorldPos(100, 70);
  EXPECT_EQ(target.x, 2.5f);
  EXPECT_EQ(text(Mode().FindCellTowards(source, target, 3)), "100 77");
  EXPECT_EQ(text(Mode().FindCellTowards(target, target, 3)), "100 80");
  EXPECT_EQ(text(Mode().FindCellNextTo({102, 79}, {100, 80})), "101 79");
  block(100, 77);
  block(101, 77);
  block(101, 79);
  block(200, 79);
  EXPECT_EQ(text(Mode().FindCellTowards(source, target, 3)), "101 78");
  EXPECT_EQ(text(Mode().FindCellNextTo({102, 79}, {100, 80})), "101 80");
}

TEST_F(GameLife, ASkillsRangeIsTheScriptsWithTheServersBonus) {
  platform::WriteFile("range.lua", "function GetSkillAttackRange(_, level, learned) return 2 * level, 2 * learned end");
  ASSERT_TRUE(Context().m_luaHost->LoadFile("range", false, true));
  SKILL_INFO skill;
  skill.m_isValid = 1, skill.m_skillId = 19, skill.m_level = 4, skill.m_attackRange = 9;
  Context().AddOrUpdateAddedSkill(skill);
  EXPECT_EQ(Mode().QuerySkillAttackRange(19, 2), 5);
  EXPECT_EQ(Mode().QuerySkillAttackRange(19, 4), 9);
  EXPECT_EQ(Mode().QuerySkillAttackRange(20, 4), 1);
}

TEST(MapLooks, InstanceCopiesHaveTheSkyOfTheirMap) {
  const std::pair<const char*, std::uint32_t> kCases[] = {
      {"sela.rsw", 0xFF99CCFF},    {"Sela.rsw", 0},    {"1@mist.rsw", 0xFF290086},     {"0071@mist.rsw", 0xFF290086},
      {"5@tower.rsw", 0xFF330033}, {"6@tower.rsw", 0}, {"0015@tower.rsw", 0xFF330033}, {"", 0}};
  for (const auto& [map, color] : kCases) EXPECT_EQ(GetBackgroundColor(map).value, color) << map;
}

TEST_F(ServedGameRun, EntersTheVillageAndGoesBackToTheCharacters) {
  const auto isLoaded = [](const Bytes& packet) { return Packet(packet).Id() == 0x007D; };
  ASSERT_TRUE(StepUntil([&] { return std::ranges::any_of(server->zoneRequests, isLoaded); }));
  Step(10);
  Context().m_isTimerShown = Context().m_cartState = Context().m_petId = 1;
  Context().m_memorialDungeon.wndX = 70;
  PacketBuilder(0x00B2).U8(1).Send();
  ASSERT_TRUE(StepUntil([] { return IsOpen(kWndSelectChar); })) << testing::PrintToString(boxes);
  EXPECT_FALSE(Context().m_isTimerShown || Context().m_cartState);
  EXPECT_EQ(Context().m_petId, -1);
  EXPECT_EQ(Context().m_memorialDungeon.wndX, 70) << "the window's place is the player's";
}
