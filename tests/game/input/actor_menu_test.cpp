#include "app/client_info.h"
#include "data/guild_info.h"
#include "game/mouse_play.h"
#include "ui/dialogs/esc_option_wnd.h"
#include "windows/info/cnt_wnd.h"
#include "windows/info/menu_wnd.h"

namespace {

class ActorMenuPlay : public MousePlay {
 public:
  // Empty when none opens.
  std::vector<int> OpenOn(const CGameActor& actor) {
    ClickAt(On(actor), true);
    return IsOpen(kWndMenu) ? Mode().m_menuEntries : std::vector<int>();
  }
  void Choose(const CGameActor& actor, const std::string& line) {
    OpenOn(actor);
    const auto* menu = Windows().Get<UIMenuWnd>(kWndMenu);
    ASSERT_TRUE(menu) << line;
    const auto row = std::ranges::find(menu->m_entries, line);
    ASSERT_NE(row, menu->m_entries.end()) << line;
    Click({menu->m_x + 8, menu->m_y + static_cast<int>(row - menu->m_entries.begin()) * 7 + 5});
    EXPECT_FALSE(IsOpen(kWndMenu));
  }
};

TEST_F(ActorMenuPlay, OffersWhatThePlayerMayDo) {
  using Lines = std::vector<int>;
  CGameActor& other = Spawn(13, kNovice, -4, 0);
  EXPECT_EQ(OpenOn(other), Lines());
  TellName(13, {"Wren", "", "", ""});
  PointAt(On(other));
  Drag(On(other), {On(other).x, On(other).y + 1}, true);
  EXPECT_FALSE(IsOpen(kWndMenu));
  EXPECT_EQ(OpenOn(Mode().GetPlayer()), Lines());
  EXPECT_EQ(OpenOn(other), (Lines{42, 4, 20, 10, 12}));

  CGuildInfo& guild = CGuildInfo::GetInstance();
  guild.m_guildId = 7, guild.m_rightFlag1 = guild.m_isMaster = Context().m_isPartyLeader = 1;
  Context().AddToStringList("Wren");
  EXPECT_EQ(OpenOn(other), (Lines{42, 4, 5, 22, 25, 26, 20, 10, 13}));

  FriendInfo member;
  member.m_accountId = 13, member.m_name = "Wren";
  Context().m_partyList = Context().m_friendList = {member};
  Context().m_baseLevel = 70, Context().m_canAdopt = 1;
  other.m_lookId1 = 7;
  EXPECT_EQ(OpenOn(other), (Lines{42, 4, 36, 20, 13}));

  GetClientInfo().adminAccounts = {kAccountId};
  Mode().m_world->m_mapFlags[CWorld::kRankingMap] = other.m_isStatus672 = 1;
  EXPECT_EQ(OpenOn(other), (Lines{28, 42, 4, 36, 20, 13, 44, 23, 24, 35, 34}));
  EXPECT_EQ(Windows().Get<UIMenuWnd>(kWndMenu)->m_entries[0], "Disconnect ??????");
  g_serverType = kServerGuild;
  EXPECT_EQ(OpenOn(other), (Lines{28, 42, 4, 36, 20, 13, 44, 34}));
}

TEST_F(ActorMenuPlay, LinesSendTheirRequests) {
  const CGameActor& other = Spawn(13, kNovice, -4, 0);
  TellName(13, {"Wren", "", "", ""});
  GetClientInfo().adminAccounts = {kAccountId};
  const std::pair<const char*, const char*> lines[] = {{"View the equipment of (Wren)", "02D6 0D000000|"},
                                                       {"Trade with (Wren)", "00E4 0D000000|"},
                                                       {"Take off all equipment", "07F5 0D000000|"},
                                                       {"Disconnect Wren", "00CC 0D000000|"},
                                                       {"Shorten chat ban", ""}};
  for (const auto& [line, request] : lines) {
    Choose(other, line);
    EXPECT_EQ(SentHex(), request) << line;
  }
  Choose(other, "Refuse whispers");
  EXPECT_TRUE(Context().IsNameInStringList("Wren") && Context().IsInIdList(13));
  Choose(other, "Accept whispers");
  EXPECT_FALSE(Context().IsNameInStringList("Wren") || Context().IsInIdList(13));
  Sent();

  Spawn(14, kNovice, 4, 0);
  TellName(14, {"Lark", "", "", ""});
  Choose(other, "Extend chat ban");
  OpenOn(*Mode().m_world->FindActorById(14));  // another one's menu
  Type("30");
  Press(kKeyEnter);
  EXPECT_EQ(SentHex(), "0149 0D000000011E00|");
  Choose(other, "Extend chat ban");
  Press(kKeyEsc);
  Step();
  EXPECT_EQ(SentHex(), "");
  EXPECT_TRUE(std::ranges::none_of(Windows().m_windowList, [](UIWindow* w) { return dynamic_cast<UICntWnd*>(w); }));
  Mode().SendMsg(MM_RUN_MENU_ENTRY, 99);
  EXPECT_EQ(SentHex(), "");
}

TEST_F(ActorMenuPlay, ThePetIsFedOnlyAfterAYesAndGoesBackIntoItsEgg) {
  CGameActor& pet = Spawn(31, kBeast, 4, 0);
  pet.m_clevel = CGameActor::kPetLevel;
  EXPECT_TRUE(OpenOn(pet).empty());
  Context().m_petId = 31;
  for (const auto& [answer, request] : {std::pair<int, const char*>(kBtnCancel, ""), {kBtnYes, "01A1 01|"}}) {
    answerBox = [id = answer] { return id; };
    Choose(pet, "Feed");
    EXPECT_EQ(SentHex(), request);
  }
  ITEM_INFO egg;
  egg.SetItemId(9001);
  egg.m_itemIndex = Context().m_petEggIndex = 5, egg.m_count = egg.m_isDamaged = 1;
  Context().AddOrRemoveItem(egg);
  Choose(pet, "Return to the egg");
  EXPECT_EQ(SentHex(), "01A1 03|");
  EXPECT_EQ(Context().GetItemByIndex(5).m_isDamaged, 0);
  EXPECT_EQ(Context().m_petId, -1);
}

TEST_F(ActorMenuPlay, TheEscapeMenuKnowsWhetherThePlayerCanRise) {
  const auto open = [&] {
    Windows().DeleteWindow(kWndEscOption);
    Press(kKeyEsc);
    const auto* menu = Windows().Get<UIEscOptionWnd>(kWndEscOption);
    return menu ? menu->m_menuKind : -1;
  };
  EXPECT_EQ(open(), UIEscOptionWnd::kAlive);
  Mode().m_playerDead = 1;
  EXPECT_EQ(open(), UIEscOptionWnd::kDead);
  Context().m_statusIconList = {{580}};
  EXPECT_EQ(open(), UIEscOptionWnd::kCanRise);
}

}  // namespace
