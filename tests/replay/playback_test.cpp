// Games are recorded on the sample's server and watched in the viewer, by the player's own clicks.
#include <sys/resource.h>

#include <csignal>
#include <filesystem>
#include <limits>
#include <random>
#include <set>
#include <tuple>

#include "actors/game_actor.h"
#include "actors/objects/graffiti.h"
#include "actors/objects/item.h"
#include "actors/pc/player.h"
#include "app/messages.h"
#include "app/modes/mode_messages.h"
#include "base/clock.h"
#include "base/keys.h"
#include "game/game_run.h"
#include "login/login_mode.h"
#include "login/replay_viewer.h"
#include "net/packed_pos.h"
#include "quest/navi_mgr.h"
#include "replay/replay_file_list.h"
#include "replay/replay_mgr.h"
#include "res/bitmap_res.h"
#include "sample/formats/picture_file.h"
#include "sample/server/server.h"
#include "sample/server/zone/rules.h"
#include "ui/buttons/check_box.h"
#include "ui/controls/bar_graph.h"
#include "ui/signs/chat_room_title.h"
#include "ui/signs/merchant_shop_title.h"
#include "windows/items/item_base_wnd.h"
#include "world/world.h"

namespace {

class Playback : public ServedGameRun {
 protected:
  static constexpr int kRecorder = kWndReplayRECControl, kPanel = kWndReplayControl;
  static constexpr int kStart = 375, kStop = 376, kOpenOptions = 378, kCloseOptions = 379;
  static constexpr int kEnd = std::numeric_limits<int>::max();
  static constexpr char kPath[] = "Replay\\trip.qrf";

  Playback() { isEnglish = true; }

  void SetUp() override {
    ServedGameRun::SetUp();
    ASSERT_TRUE(StepUntil([] { return Context().GetInvenItemCount() > 0; }));
    Wait(600);
    boxes.clear();
    Windows().Tell(kWndButtonsOfBasic, UM_COMMAND, kBtnRecord);
  }

  static CReplayMgr& Replay() { return CReplayMgr::GetInstance(); }
  zone::Player& Me() { return *server->zone->FindPlayer(Context().m_accountId); }

  void Record(std::string_view name = "trip") {
    Push(kRecorder, kStart);
    Type(name);
    Look("naming");
    Press(kKeyEnter);
  }

  void EnterViewer() {
    Mode().ReturnToLogin(kStateViewerList);
    Step(2);
    Press(kKeyEnter);
    ASSERT_TRUE(StepUntil([] { return IsOpen(kWndSelectReplayData); }, 5));
  }

  bool Load() {
    Press(kKeyEnter);
    return StepUntil([] { return IsOpen(kPanel); }, 5);
  }

  void PlayTo(int time) {
    if (Replay().GetState() == CReplayMgr::kPaused) Push(kPanel, kBtnReplayPlay);
    StepUntil(
        [=] { return Replay().m_playTime >= time || Replay().GetState() == CReplayMgr::kPaused || !GetGameMode(); },
        5000);
  }

  void Leave() {
    if (IsOpen(kPanel)) Windows().Tell(kPanel, UM_COMMAND, kBtnReplayEnd);
    ASSERT_TRUE(StepUntil([] { return IsOpen(kWndSelectReplayData); }, 5));
  }

  // Who walks is on his way to the same cell.
  static std::string DescribeScene() {
    CClientContext& context = Context();
    const Point cell = Mode().GetPlayerCellPos();
    std::string scene = FormatToString("%s %d,%d job %d hp %d money %d skills %d\n", context.m_mapName, cell.x, cell.y,
                                       context.m_job, context.m_hp, context.m_money, context.m_skillList.size());
    for (const CGameActor* actor : Mode().m_world->m_actors) {
      if (actor->m_gid == CGameActor::kNoId) continue;
      scene += FormatToString("actor %d '%s' job %d at %d,%d\n", actor->m_gid, Mode().GetCachedName(actor->m_gid),
                              actor->m_job, actor->m_moveDestX, actor->m_moveDestY);
    }
    for (const CItem* item : Mode().m_world->m_items) scene += "lying " + item->m_itemText + '\n';
    for (const ItemList* list : {&context.m_invenItemList, &context.m_shopItemList, &context.m_purchaseItemList}) {
      for (const ITEM_INFO& item : *list) scene += FormatToString("%s x%d, ", item.m_itemName, item.m_count);
      scene += '\n';
    }
    for (const int id : {kWndItemShop, kWndItemPurchase, kWndSayDialog}) scene += IsOpen(id) ? "open " : "closed ";
    return scene;
  }

  // Keeps the scene for the time of the last frame's packets.
  void Mark() { scenes.emplace_back(ElapsedMs(Replay().m_startTime), DescribeScene()); }

  void RecordATrip() {
    static constexpr int kWares[] = {goods::kBread, goods::kApple};
    zone::HandOver(Me(), {goods::kApple, 30});
    Wait(2100);
    Mode().SendMsg(MM_DROP_ITEM, Context().GetItemByIdText(std::to_string(goods::kApple), false).m_itemIndex, 25);
    zone::OpenShop(Me(), kWares);
    ASSERT_TRUE(StepUntil([] { return IsOpen(kWndChooseSellBuy) && !Mode().m_world->m_items.empty(); }));
    Windows().DeleteWindow(kWndChooseSellBuy);
    Mode().SendMsg(MM_CHOOSE_BUY);
    ASSERT_TRUE(StepUntil([] { return IsOpen(kWndItemPurchase); }));
    Window(kRecorder).Move(800, 300);
    chat.clear();
    Record();
    ASSERT_EQ(Replay().GetState(), CReplayMgr::kRecording);
    Mark();

    const Rect ware = Windows().Get<UIItemBaseWnd>(kWndItemShop)->GetItemRect(0);
    Drag(At(Window(kWndItemShop), ware.left + 16, ware.top + 16), At(Window(kWndItemPurchase), 100, 75));
    Type("4");
    Press(kKeyEnter);
    Wait(100);
    ASSERT_EQ(Context().GetPurchaseItemByPos(0).m_count, 4);
    Mark();
    Look("recording");
    Push(kWndItemPurchase, kBtnOk);
    Windows().m_chatText = "off to the meadow";
    Mode().SendMsg(MM_CHAT);
    Mode().SendMsg(MM_REQ_MOVE, 103, 90);
    Wait(1200);
    Mark();

    for (const bool changesZone : {true, false}) {
      zone::Warp(Me(), changesZone ? places::kMeadow : places::kVillage, {changesZone ? 60 : 100, 70}, changesZone);
      const std::string before = Mode().m_rswName;
      ASSERT_TRUE(StepUntil([&] { return Mode().m_rswName != before && IsOpen(kRecorder); }));
      Wait(500);
      if (changesZone) Fight();
      Mark();
    }
    EXPECT_EQ(Window(kRecorder).m_x, 800);
    Push(kRecorder, kStop);
  }

  void Fight() {
    const auto isMonster = [](const auto& entry) {
      return entry.second.kind == zone::Actor::kMonster && entry.second.map == places::kMeadow;
    };
    const auto& [id, monster] = *std::ranges::find_if(server->zone->actors, isMonster);
    zone::Warp(Me(), places::kMeadow, monster.cell);
    Wait(200);
    Mode().SendMsg(MM_REQ_ACTION, 7, id);
    ASSERT_TRUE(StepUntil([&hurt = monster.info] { return hurt.hp < hurt.maxHp; }, 300));
    Mode().SendMsg(MM_STOP_ATTACK);
    Wait(600);
  }

  static std::set<std::string> ListFiles() {
    std::set<std::string> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(".")) {
      files.insert(entry.path().native() + std::to_string(entry.last_write_time().time_since_epoch().count()));
    }
    return files;
  }

  std::vector<std::pair<int, std::string>> scenes;
};

TEST_F(Playback, RepeatsWhatWasDoneInTheRouteGuide) {
  constexpr int kGuideButton = 1001, kResults = 1002;
  const CNaviMgr& guide = CNaviMgr::GetInstance();
  Record();
  Windows().MakeWindow(kWndNavigation);
  Type("meadow");
  Press(kKeyEnter);
  Windows().Tell(kWndNavigation, UM_COMMAND, kResults, 0);
  Push(kWndNavigation, kGuideButton);
  ASSERT_EQ(guide.m_displayMode, CNaviMgr::kGuiding);
  const NaviEntry target = guide.GetRouteTarget();
  const int guidedTime = static_cast<int>(ElapsedMs(Replay().m_startTime));
  Wait(1000);
  answerBox = [] { return kBtnYes; };
  Windows().Tell(kWndNavigation, UM_COMMAND, kBtnClose);
  Push(kRecorder, kStop);

  EnterViewer();
  ASSERT_TRUE(Load());
  boxes.clear();
  PlayTo(guidedTime + 200);
  EXPECT_TRUE(guide.m_showPath && guide.GetRouteTarget() == target);
  PlayTo(kEnd);
  EXPECT_FALSE(IsOpen(kWndNavigation));
  EXPECT_TRUE(boxes.empty());
}

TEST_F(Playback, TheRecordersSettingsHoldUntilTheViewerIsLeft) {
  CClientContext& context = Context();
  auto settings =
      std::tie(context.m_monsterSnapOn_NoSkill, context.m_chatMode, context.m_isBattleChatOn, context.m_isShowNameOn);
  const std::tuple recorders(0, 2, 1, 0), viewers(1, 0, 0, 1);
  settings = recorders;
  Record();
  Push(kRecorder, kStop);
  settings = viewers;

  EnterViewer();
  ASSERT_TRUE(Load());
  EXPECT_EQ(settings, recorders);
  Leave();
  CModeController::GetInstance().GetMode()->SendMsg(LM_REPLAY_SELECTED);
  EXPECT_EQ(settings, viewers);
}

TEST_F(Playback, ShowsWhatWasPlayed) {
  const auto isByChance = [](const ChatLine& line) { return line.color == 0xFAFAFA; };  // what monsters say
  RecordATrip();
  std::erase_if(chat, isByChance);
  ASSERT_GE(chat.size(), 3u);
  EXPECT_EQ(chat.front().text, GetMsgString(1990));
  EXPECT_EQ(chat.back().text, std::filesystem::absolute("Replay/trip.qrf").native() + GetMsgString(1991));
  const std::vector<ChatLine> said(chat.begin() + 1, chat.end() - 1);

  EnterViewer();
  Look("list");
  boxes.clear();
  const auto files = ListFiles();
  for (const char* run : {"first", "after the stop button"}) {
    SCOPED_TRACE(run);
    ASSERT_TRUE(IsOpen(kPanel) || Load());
    Step(20);
    EXPECT_EQ(Replay().m_playTime, 0) << "it waits for the button";
    chat.clear();
    for (const auto& [time, scene] : scenes) {
      PlayTo(time + kFrameMs);
      EXPECT_EQ(DescribeScene(), scene) << time;
      Look("playing" + std::to_string(time));
    }
    PlayTo(kEnd);
    std::erase_if(chat, isByChance);
    EXPECT_EQ(chat, said);
    EXPECT_GE(Control(kPanel, kBtnReplayPlay).m_x, 0);
    Push(kPanel, kBtnReplayStop);
    Step(4);
  }
  Leave();
  EXPECT_EQ(ListFiles(), files);
  EXPECT_FALSE(CQrvConnection::GetInstance().IsOpen());
  EXPECT_EQ(boxes, std::vector<std::string>());
}

TEST_F(Playback, TheFileOfTheCommandLineBeginsWithAllThatWasThere) {
  constexpr std::uint32_t kSeller = 777, kUnit = 778, kGraffiti = 779;
  const auto tell = [](const Bytes& packet) { Mode().DispatchPacket(Packet(packet)); };
  tell(ServerPacket(0x0857)
           .U32(5, kSeller)
           .U16(9, 150)
           .U16(21, 2)
           .U32(23, goods::kWoodenShield << 16)
           .U8(54, 1)
           .Span(55, EncodeMovePos(98, 90, 3))
           .U8(60, 2)
           .Text(65, "Robin"));
  tell(ServerPacket(0x0131).U32(2, kSeller).Text(6, "Apples"));
  tell(ServerPacket(0x00D7).U32(4, kSeller).U32(8, 5).U16(12, 9).U16(14, 2).U8(16, 1).Text(17, "Talk"));
  tell(ServerPacket(0x011F).U32(2, kUnit).U32(6, kSeller).U16(10, 101).U16(12, 90).U8(14, 126));
  tell(ServerPacket(0x01C9).U32(2, kGraffiti).U16(10, 99).U16(12, 91).U8(16, 1).Text(17, "Hello").Grow(97));
  CClientContext& context = Context();
  context.m_friendList.push_back({1, 5, 6, "Wren", "meadow", 1, 1, Argb(7)});
  context.m_questList.push_back({1002, 1, {2030, 1, 2, 3, 4}, 1, {{{1002, 2, 5, "Mossback"}}}});
  context.m_shortcutSlot[35] = {1, 28, 3};
  context.m_statusIconList.push_back({1, static_cast<int>(NowMs() + 9000), 0, 60000, 30000});
  context.m_homunName = "Pip";
  const auto describe = [&] {
    const CGameActor& seller = *Mode().m_world->FindActorById(kSeller);
    EXPECT_TRUE(seller.m_stateId == kStateSit && seller.m_shopTitle && seller.m_chatTitle);
    EXPECT_EQ(dynamic_cast<const CPc&>(seller).m_shield, CClientContext::GetItemTableViewId(goods::kWoodenShield));
    const auto* graffiti = dynamic_cast<const CGraffiSkill*>(Mode().m_world->m_skills.back());
    EXPECT_TRUE(graffiti && graffiti->m_text == "Hello" && graffiti->m_cellX == 99 && graffiti->m_cellY == 91);
    return std::vector{
        Mode().MakeActorAppearPacket(seller), Mode().WriteSkillUnitSnapshot(), context.WriteReplayStatus(),
        context.WriteReplayStatusExtra(),     context.WriteReplayQuests(),     context.WriteReplayParty(),
        context.WriteReplayItems(),           context.WriteReplayCompanions(), context.WriteReplayShortcuts()};
  };
  Record();
  const std::vector<Bytes> recorded = describe();
  EXPECT_EQ(recorded[4].size(), 3 * 6 + 204u);
  Push(kRecorder, kStop);
  context.ClearShortcutSlots();
  context.m_homunName.clear();
  context.m_money = context.m_hp = 1;

  CReplayFileList::GetInstance().SetUserFileName(kPath);
  Mode().ReturnToLogin(kStateViewerFile);
  Step(2);
  ASSERT_TRUE(Load());
  Push(kPanel, kBtnReplayStop);
  ASSERT_TRUE(StepUntil([] { return GetGameMode() && Mode().m_loopCond; }, 5));
  EXPECT_EQ(describe(), recorded);
  EXPECT_EQ(Mode().GetNameRecord(kSeller).name, "Robin") << "although no server answers";
  EXPECT_EQ(context.m_questList.front().hunts[0].goal, 5);
  EXPECT_NEAR(context.m_statusIconList.back().endTime, 9000 - 600, 200) << "when the button was pressed";
}

TEST_F(Playback, IsPausedHurriedAndSought) {
  Record();
  Skip(200000);
  zone::Warp(Me(), places::kMeadow, {60, 98});
  ASSERT_TRUE(StepUntil([] { return Mode().m_rswName == "meadow.rsw" && IsOpen(kRecorder); }));
  Wait(300);
  Skip(200000);
  Push(kRecorder, kStop);
  EnterViewer();
  ASSERT_TRUE(Load());
  PlayTo(100);
  const auto measure = [&] {
    const int before = Replay().m_playTime;
    Step(10);
    return Replay().m_playTime - before;
  };
  Push(kPanel, kBtnReplayFaster);
  EXPECT_EQ(measure(), 20 * kFrameMs);
  Push(kPanel, kBtnReplayPause);
  EXPECT_EQ(measure(), 0);
  Push(kPanel, kBtnReplayPlay);
  Click(Find<UIReplayBarGraph>(kPanel), 187, 5);
  Step(3);
  EXPECT_NEAR(Replay().m_playTime, Replay().m_totalTime * 0.99, 200);
  EXPECT_EQ(Mode().m_rswName, "meadow.rsw");
  EXPECT_GE(Control(kPanel, kBtnReplayPause).m_x, 0);
}

// By then the two clocks have nothing in common.
TEST_F(Playback, WalksLastAsLongAsTheyDid) {
  const auto isWalking = [] { return Mode().GetPlayer().m_stateId == kStateWalk; };
  const auto measureWalk = [&](const std::function<int()>& now) {
    EXPECT_TRUE(StepUntil(isWalking));
    const int start = now();
    EXPECT_TRUE(StepUntil([&] { return !isWalking(); }));
    return now() - start;
  };
  Record();
  std::vector<int> recorded;
  for (const int x : {106, 98, 106, 98}) {
    Mode().SendMsg(MM_REQ_MOVE, x, 92);
    recorded.push_back(measureWalk([] { return static_cast<int>(ElapsedMs(Replay().m_startTime)); }));
    Wait(1000);
  }
  Push(kRecorder, kStop);
  Skip(50'000'000);

  EnterViewer();
  ASSERT_TRUE(Load());
  Push(kPanel, kBtnReplayPlay);
  const auto measure = [&] { return measureWalk([] { return Replay().m_playTime; }); };
  EXPECT_NEAR(measure(), recorded[0], 2 * kFrameMs);
  ASSERT_TRUE(StepUntil(isWalking));
  const int start = Replay().m_playTime;
  Wait(300);
  Push(kPanel, kBtnReplayPause);
  const Vec3 place = Mode().GetPlayer().m_pos;
  Wait(5000);
  EXPECT_EQ(Mode().GetPlayer().m_pos, place);
  Push(kPanel, kBtnReplayPlay);
  ASSERT_TRUE(StepUntil([&] { return !isWalking(); }));
  EXPECT_NEAR(Replay().m_playTime - start, recorded[1], 3 * kFrameMs);
  Push(kPanel, kBtnReplaySlower);
  EXPECT_NEAR(measure(), recorded[2], 3 * kFrameMs);
  Push(kPanel, kBtnReplayFaster);
  EXPECT_NEAR(measure(), recorded[3], 3 * kFrameMs);
}

TEST_F(Playback, TheBarFollowsTheClock) {
  Record();
  Wait(2000);
  Push(kRecorder, kStop);
  EnterViewer();
  ASSERT_TRUE(Load());
  PlayTo(300);
  MoveMouse({500, 300});  // the button's hover text hides the bar's beginning
  for (int i = 0; i < 8; ++i) {
    Wait(170);
    const std::vector<std::uint32_t> frame = DrawFrame();
    const auto getColor = [&](int x) {
      const Point place = At(Find<UIReplayBarGraph>(kPanel), x, 5);
      return frame[static_cast<std::size_t>(place.y) * 1024 + place.x];
    };
    const int end = 188 * Replay().m_playTime / Replay().m_totalTime;
    EXPECT_EQ(getColor(end - 5), getColor(2)) << Replay().m_playTime;
    EXPECT_NE(getColor(end + 5), getColor(2)) << Replay().m_playTime;
  }
}

TEST_F(Playback, ThePlayerBeginsAsHeWas) {
  const auto describe = [] {
    const CPlayer& player = Mode().GetPlayer();
    return std::tuple(player.m_stateId, player.GetLookId1(), player.GetLookId2());
  };
  Mode().DispatchPacket(Packet(static_cast<const Bytes&>(ServerPacket(0x016C).U32(2, 7).U32(6, 3))));
  Mode().SendMsg(MM_REQ_ACTION, kActSit);
  ASSERT_TRUE(StepUntil([] { return Mode().GetPlayer().m_stateId == kStateSit; }, 100));
  Record();
  Wait(500);
  Push(kRecorder, kStop);
  EnterViewer();
  ASSERT_TRUE(Load());
  PlayTo(100);
  EXPECT_EQ(describe(), std::tuple(int{kStateSit}, 7, 3));
}

// Those that came while it was recorded, and those that any server has sent to the viewer before.
TEST_F(Playback, GuildsHaveTheirEmblems) {
  constexpr std::uint32_t kRed = 0xFFF82020, kBlue = 0xFF2040F8;
  const auto getColor = [](int guildId) {
    const auto* file = CResourceCache::GetInstance().Get<CEmblemRes>(Context().GetEmblemFileName(guildId, 1));
    return file ? file->m_emblem.GetPixel(12, 12) : 0;
  };
  Record();
  const Bytes red = WriteEmblem(art::Canvas(24, 24, kRed));
  Replay().AppendReplayRecord(ServerPacket(0x0152).U32(4, 7).U32(8, 1).Span(12, red).operator const Bytes&(),
                              CReplayMgr::kStamped);
  Wait(200);
  Push(kRecorder, kStop);
  platform::MakeFolder("_tmpEmblem");
  platform::WriteFile("_tmpEmblem\\Elsewhere_17_1.ebm", red);
  platform::WriteFile("_tmpEmblem\\Elsewhere_8_1.ebm", WriteEmblem(art::Canvas(24, 24, kBlue)));
  EnterViewer();
  const auto files = ListFiles();
  ASSERT_TRUE(Load());
  EXPECT_EQ(getColor(7), 0u);
  PlayTo(kEnd);
  EXPECT_EQ(getColor(7), kRed);
  EXPECT_EQ(getColor(8), kBlue);
  Push(kPanel, kBtnReplayStop);
  Step(4);
  EXPECT_EQ(getColor(7), 0u) << "the next playback begins without it";
  Leave();
  EXPECT_EQ(ListFiles(), files);
}

TEST_F(Playback, TheRecorderKeepsItsRulesAndTellsItsFailures) {
  enum Box { kBasicInfo, kItem = 2, kChatting = 6, kAll = 8 };
  Push(kRecorder, kOpenOptions);
  const std::pair<Box, const char*> kClicks[] = {{kItem, "110111110"},
                                                 {kBasicInfo, "000000000"},
                                                 {kChatting, "100000100"},
                                                 {kAll, "111111111"},
                                                 {kAll, "111111110"}};
  for (const auto& [box, options] : kClicks) {
    Click(Find<UICheckBox>(kRecorder, box));
    std::string set;
    for (int i = 0; i <= kAll; ++i) set += std::to_string(Replay().m_options[i]);
    EXPECT_EQ(set, options);
  }
  Look("options");
  Push(kRecorder, kCloseOptions);

  platform::WriteFile(kPath, "older");
  Record();
  EXPECT_EQ(boxes, std::vector<std::string>{GetMsgString(1989)});
  Type("other");
  Press(kKeyEnter);
  ASSERT_EQ(Replay().GetState(), CReplayMgr::kRecording);

  Mode().m_chatRoomTitle = "room", Mode().m_chatRoomPassword = "a long secret";
  const std::uint64_t size = std::filesystem::file_size("Replay/other.qrf");
  Mode().RecordChatRoomForReplay();
  EXPECT_EQ(std::filesystem::file_size("Replay/other.qrf") - size, 10u + 30 + 4);

  rlimit limit{};
  getrlimit(RLIMIT_FSIZE, &limit);
  const rlimit full{size, limit.rlim_max};
  std::signal(SIGXFSZ, SIG_IGN);
  setrlimit(RLIMIT_FSIZE, &full);
  Mode().RecordChatRoomForReplay();
  setrlimit(RLIMIT_FSIZE, &limit);
  chat.clear();
  Step();
  EXPECT_EQ(TakeChat(), "The replay's file could not be written.|");
  EXPECT_GE(Control(kRecorder, kStart).m_x, 0);
}

TEST_F(Playback, AFullDiskLeavesNoEmptyFile) {
  rlimit limit{};
  getrlimit(RLIMIT_FSIZE, &limit);
  const rlimit full{0, limit.rlim_max};
  std::signal(SIGXFSZ, SIG_IGN);
  setrlimit(RLIMIT_FSIZE, &full);
  chat.clear();
  Record();
  Step(2);
  setrlimit(RLIMIT_FSIZE, &limit);
  EXPECT_NE(TakeChat().find("The replay's file could not be written.|"), std::string::npos);
  EXPECT_FALSE(platform::FileExists(kPath));
}

TEST_F(Playback, AStrangersFileDoesNoHarm) {
  Record();
  const auto append = [](const ByteWriter& event) { Replay().AppendReplayRecord(event.Data(), CReplayMgr::kStamped); };
  const auto event = [](int kind) { return ByteWriter().U16(CReplayMgr::kEventRecord).U16(kind).U16(0); };
  Replay().AppendReplayRecord(ServerPacket(0x0152).U32(4, 1).U32(8, 1).Text(12, "emblem").operator const Bytes&(),
                              CReplayMgr::kStamped);
  for (int number = 0; number < 300; ++number) {
    append(event(905).I32(number).I32(8).I32(8).I32(8));
    append(event(909).I32(number));
    append(event(908).I32(kWndNavigation).I32(number).I32(8));
    append(event(902).I32(number).I32(5).I32(-1));
    append(event(901).I32(number).I32(-8).I32(1 << 30).I32(number % 23).I32(-1).I32(0).I32(0).I32(number % 3).I32(-9));
    for (int control = 0; control < 420; control += control < 5 || control >= 139 ? 1 : 134) {
      append(event(900).I32(number).I32(control).I32(8).I32(8).I32(MM_QUIT));
    }
  }
  append(event(904).I32(-1).I32(-1));
  Wait(200);
  Push(kRecorder, kStop);
  EnterViewer();
  const auto files = ListFiles();
  ASSERT_TRUE(Load());
  PlayTo(kEnd);
  ASSERT_TRUE(GetGameMode() && Mode().m_loopCond);
  EXPECT_TRUE(IsOpen(kPanel)) << "it closes nothing of the viewer's";
  Leave();
  EXPECT_EQ(ListFiles(), files);
}

// Each window gets each line typed, and then its OK.
TEST_F(Playback, WhatARecordingTypesIsNotObeyed) {
  constexpr std::string_view kLines[] = {"/savechat", "/report", "/traceai", "/mineffect", "/bgm", "/noshift", "words"};
  CClientContext& context = Context();
  const auto describeSettings = [&] {
    return std::tuple(context.m_isBgmOn, context.m_isNoShift, context.m_isMinEffectOn, context.m_isTraceAI);
  };
  Record();
  const auto append = [](const ByteWriter& event) { Replay().AppendReplayRecord(event.Data(), CReplayMgr::kStamped); };
  const auto event = [](int kind, int window) {
    return ByteWriter().U16(CReplayMgr::kEventRecord).U16(kind).U16(0).I32(window);
  };
  for (int window = 0; window < kWindowIds; ++window) {
    for (const std::string_view line : kLines) {
      append(event(909, window));
      append(event(902, window).U32(1).U32(line.size()).Raw(line));
      append(event(900, window).I32(kBtnOk).I32(0).I32(0).I32(0));
    }
  }
  Wait(200);
  Push(kRecorder, kStop);
  EnterViewer();
  const auto files = ListFiles();
  const auto settings = describeSettings();
  ASSERT_TRUE(Load());
  chat.clear();
  PlayTo(kEnd);
  EXPECT_EQ(describeSettings(), settings);
  EXPECT_EQ(TakeChat().find("Saved"), std::string::npos);
  Leave();
  EXPECT_EQ(ListFiles(), files);
  EXPECT_FALSE(IsOpen(kWndNewChat)) << "what was typed there would wait for the viewer's own Enter";
}

// A buyer wants less than nothing of what has been chosen for him already, more than there are numbers for.
TEST_F(Playback, CountsThatNoServerSendsOverflowNothing) {
  constexpr int kWanted = std::numeric_limits<int>::min(), kChosen = std::numeric_limits<int>::max();
  const auto makeItem = [](int index, int count) {
    ITEM_INFO item;
    item.SetItemId(goods::kApple);
    item.m_itemIndex = index, item.m_count = count;
    return item;
  };
  Context().m_merchantShopItemList.Add(makeItem(1, kWanted));
  for (const int index : {1, 2, 3}) Context().m_merchantItemList.Add(makeItem(index, kChosen));
  Context().m_merchantMirrorItemList.Add(makeItem(1, 5));
  Record();
  const auto append = [](const ByteWriter& event) { Replay().AppendReplayRecord(event.Data(), CReplayMgr::kStamped); };
  const auto event = [](int kind, int window) {
    return ByteWriter().U16(CReplayMgr::kEventRecord).U16(kind).U16(0).I32(window);
  };
  append(event(909, kWndMerchantItemPurchaseBuyingStore));
  ByteWriter drop = event(901, kWndMerchantItemPurchaseBuyingStore);
  drop.I32(20).I32(40).I32(kDragSellMirror).I32(1).I32(0).I32(0).I32(5).I32(0).I32(0).I32(0).U8(1);
  append(drop.Text("", 100).Text(std::to_string(goods::kApple), 100).Text("", 100).Raw(std::string(25, '\0')));
  Wait(200);
  Push(kRecorder, kStop);
  EnterViewer();
  ASSERT_TRUE(Load());
  PlayTo(kEnd);
  EXPECT_EQ(Context().GetMerchantCountByName(std::to_string(goods::kApple)), kChosen) << "nothing was added";
  EXPECT_EQ(Context().m_merchantShopItemList.ByIndex(1).m_count, 0);
}

// Scrambling keeps every bit in its place, so the file can be damaged from outside.
TEST_F(Playback, DamagedFilesAreRefusedOrEndEarly) {
  RecordATrip();
  const Bytes sound = *platform::ReadFile(kPath);
  const Packet file(sound);
  const std::size_t header = file.U32(112 + 20 + 6), records = file.U32(112 + 10 + 6);
  EnterViewer();
  const auto watch = [&](const Bytes& bytes) {
    platform::WriteFile(kPath, bytes);
    boxes.clear();
    if (!Load()) return;
    Replay().m_speed = 16;
    Windows().Tell(kPanel, UM_COMMAND, kBtnReplayPlay);
    PlayTo(kEnd);
    Leave();
  };

  watch({sound.begin(), sound.begin() + header + 100});
  ASSERT_EQ(boxes.size(), 1u);
  EXPECT_TRUE(boxes[0].starts_with(GetMsgString(1969)) && boxes[0].ends_with("damaged.")) << boxes[0];
  const std::vector<std::string> damaged{std::string(GetDamagedReplayText())};
  watch({sound.begin(), sound.end() - 100});
  EXPECT_EQ(boxes, damaged);
  Bytes elsewhere = sound;
  elsewhere[header + 112] ^= 1;  // the first letter of the map
  watch(elsewhere);
  ASSERT_FALSE(boxes.empty());
  EXPECT_EQ(boxes.back(), damaged[0]);

  std::vector<std::size_t> payloads;
  for (std::size_t at = records; at < sound.size(); at += 10 + file.U16(at + 8)) {
    for (int i = 2; i < file.U16(at + 8); ++i) payloads.push_back(at + 10 + i);
  }
  const char* first = std::getenv("REPLAY_SWEEP");  // asks for a longer one, from this seed on
  for (int seed = first ? std::atoi(first) : 0, end = seed + (first ? 30 : 4); seed < end; ++seed) {
    std::mt19937 dice(seed);
    Bytes bytes = sound;
    for (int i = 0; i < 150; ++i) {
      const std::size_t inSnapshot = 362 + dice() % (header - 362), inRecords = payloads[dice() % payloads.size()];
      bytes[i % 2 ? inSnapshot : inRecords] ^= i % 3 ? 0x80 : dice();
    }
    watch(bytes);
    ASSERT_TRUE(IsOpen(kWndSelectReplayData)) << seed;
  }
  flaws.clear();  // a damaged file may name a map that there isn't
}

}  // namespace
