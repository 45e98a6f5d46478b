// What the hub does beside sending: its refusals, drags, aiming and windows.
#include "actors/pc/player.h"
#include "data/guild_info.h"
#include "game/asking_run.h"
#include "game/input/targets.h"
#include "sample/texts/item_catalog.h"
#include "ui/signs/gage.h"
#include "world/view.h"

namespace {

using Hub = AskingRun;

TEST_F(Hub, RefusesWithAWord) {
  const auto refusal = [&](int message, MsgArg a, MsgArg b = 0) {
    Skip(3000);
    const std::string sent = Ask(message, a, b);
    return sent + TakeChat();
  };
  CClientContext& context = Context();
  CPlayer& player = Mode().GetPlayer();
  context.m_invenItemList.Add(MakeItem(5, 601, 1));  // one that nobody uses while he sits
  context.m_equipItems[1] = MakeItem(7, 1, 1);
  context.m_equipItems[1].m_isDamaged = 1;
  EXPECT_EQ(refusal(MM_WEAR_EQUIP, 5, 2), Line(699));

  player.m_stateId = kStateSit;
  EXPECT_EQ(refusal(MM_USE_ITEM, 5), Line(663));
  EXPECT_EQ(refusal(MM_USE_ON_ACTOR, 28, 1), "");
  player.m_stateId = kStateStand;

  context.m_sp = 39;
  EXPECT_EQ(refusal(MM_USE_ON_ACTOR, 154), Line(202));
  context.m_sp = 40;
  EXPECT_EQ(refusal(MM_USE_ON_ACTOR, 154), Line(660));

  player.m_isRiding = 1;
  EXPECT_EQ(refusal(MM_REQ_ACTION, 7), Line(1885));
  EXPECT_EQ(refusal(MM_USE_ON_ACTOR, 28), Line(1886));
  EXPECT_EQ(refusal(MM_USE_ON_ACTOR, 8002).substr(0, 4), "0862");  // the homunculus doesn't ride

  context.m_exchangeItems[0] = MakeItem(5, 1, 1);
  EXPECT_EQ(refusal(MM_EXCHANGE_OFFER, 5), Line(51));
  context.m_exchangeItems.fill(MakeItem(5, 1, 1));
  EXPECT_EQ(refusal(MM_EXCHANGE_OFFER, 6), Line(297));
  EXPECT_EQ(refusal(MM_EXCHANGE_OFFER, 0, 1), "00E8 000001000000|");

  OpenStandIn(kWndExchange);
  for (const int message : {MM_WEAR_EQUIP, MM_TAKEOFF_EQUIP, MM_USE_ITEM}) EXPECT_EQ(refusal(message, 1), Line(1699));

  EXPECT_EQ(refusal(MM_GUILD_CREATE, ToMsgArg("Pond folk")), "Can NOT use space in Guild Name !!|");
  context.m_isPartyForbidden = 1;
  EXPECT_EQ(refusal(MM_ORGANIZE_PARTY, ToMsgArg("Ducks")), Line(1387));
}

TEST_F(Hub, AsksForRightsAndProperNames) {
  const MsgArg tooLong = ToMsgArg("abcdefghijklmnopqrstuvwx"), name = ToMsgArg("ducks");
  const GuildMemberKey member;
  EXPECT_EQ(Ask(MM_PARTY_EXPEL, name) + Ask(MM_GUILD_DISBAND, name) + Ask(MM_GUILD_INVITE_BY_NAME, name) +
                Ask(MM_GUILD_EXPEL, ToMsgArg(&member), name) + Ask(MM_GUILD_POSITION_TABLE) + Ask(MM_PET_ACT, 20) +
                Ask(MM_NPC_NUMBER_ANSWER, kOtherId) + Ask(MM_REQ_EXCHANGE, kOtherId) + Ask(MM_SHORTCUT_CHANGED, 38),
            "");
  EXPECT_TRUE(boxes.empty());

  CGuildInfo& guild = CGuildInfo::GetInstance();
  guild.m_guildId = guild.m_isMaster = guild.m_rightFlag1 = 1, guild.m_guildName = "Ducks";
  for (const int message : {MM_ORGANIZE_PARTY, MM_PARTY_INVITE, MM_GUILD_CREATE, MM_GUILD_INVITE_BY_NAME}) {
    EXPECT_EQ(Ask(message, tooLong), "");
  }
  EXPECT_EQ(Ask(MM_GUILD_DISBAND, name), "");
  std::vector<std::string> expected(4, GetMsgString(531));
  expected.push_back(GetMsgString(366));
  EXPECT_EQ(boxes, expected);
}

TEST_F(Hub, EndsAVisitToAShopAndSendsNoListAboveItsLimit) {
  for (const int count : {511, 512}) {
    OpenStandIn(kWndItemSell);
    Mode().m_npcInteraction = 1;
    for (int i = 0; i < count; ++i) Context().m_sellItemList.Add(MakeItem(i + 2, 1, 1));
    Mode().SendMsg(MM_SELL_ITEMS);
    EXPECT_EQ(Sent().size(), count == 511);
    EXPECT_EQ(Context().GetSellItemCount(), count == 511 ? 0 : count);
    EXPECT_FALSE(Mode().m_npcInteraction || IsOpen(kWndItemSell));
  }
}

TEST_F(Hub, DropsWhatIsDraggedOntoTheGround) {
  const auto drop = [&](int count) {
    Mode().m_dropPending = 0;
    Mode().BeginItemDrag(kDragInventory, Context().GetItemByIndex(5), count, 0);
    return Ask(MM_DROP_DRAGGED, 500, 300);
  };
  Context().m_invenItemList.Add(MakeItem(5, goods::kApple, 9));
  StandIn({kWndItem, kWndEquip, kWndItemDropCnt});
  EXPECT_EQ(drop(1), "");
  EXPECT_EQ(TakeChat(), Line(690));

  Windows().MakeWindow(kWndItem);
  EXPECT_EQ(drop(1), "089E 05000100|");
  EXPECT_EQ(Mode().m_dragInfo.kind, 0);

  EXPECT_EQ(drop(9), "");
  EXPECT_EQ(windowCalls.back(), (WindowCall{kWndItemDropCnt, UM_SETSTATE}));
  Ask(MM_DROP_DRAGGED, 2, 2);  // a click into the window that asks
  EXPECT_EQ(Ask(MM_DROP_DRAGGED_COUNT, 4), "089E 05000400|");
  EXPECT_FALSE(Window(kWndItemDropCnt).IsShow());

  Windows().MakeWindow(kWndEquip);
  EXPECT_EQ(drop(1), "");
  EXPECT_EQ(TakeChat(), Line(189));
  EXPECT_EQ(Mode().m_dragInfo.kind, 0);
}

TEST_F(Hub, AsksBeforeAnItemBindsItself) {
  StandIn({kWndYourItem});
  ITEM_INFO item = MakeItem(5, goods::kCoat, 1);
  item.m_wearMark = 1;
  Context().m_invenItemList.Add(item);
  EXPECT_EQ(Ask(MM_WEAR_EQUIP, 5, 16), "");
  EXPECT_EQ(windowCalls, (std::vector<WindowCall>{{kWndYourItem, UM_ASKCONSENT, 5, 16}}));
}

TEST_F(Hub, GivesUpAMoveThatIsNeverAnswered) {
  Context().m_invenItemList.Add(MakeItem(5, goods::kApple, 9));
  ASSERT_TRUE(Mode().TakeItemMoveTurn());
  Ask(MM_INVEN_TO_CART, 5, 1);
  Wait(900);
  EXPECT_FALSE(Mode().TakeItemMoveTurn());
  EXPECT_TRUE(Context().GetItemByIndex(5).m_isMovePending);
  Wait(200);
  EXPECT_TRUE(Mode().TakeItemMoveTurn());
  EXPECT_FALSE(Context().GetItemByIndex(5).m_isMovePending);
}

TEST_F(Hub, AimsASkillAtALevelThatThePlayerHas) {
  SKILL_INFO skill;
  skill.m_isValid = 1, skill.m_skillId = 28, skill.m_level = 3, skill.m_targetType = 16, skill.m_attackRange = 9;
  ASSERT_TRUE(IsLevelUseSkill(skill.m_skillId));
  Context().m_skillList.push_back(skill);
  CGameMode& mode = Mode();
  const auto aim = [&] { return std::pair(mode.SendMsg(MM_GET_TARGET_MODE), mode.SendMsg(MM_GET_TARGET_LEVEL)); };
  using Aim = decltype(aim());
  EXPECT_EQ(Ask(MM_START_SKILL, ToMsgArg(&skill), 2), "");
  EXPECT_EQ(aim(), Aim(4, 2));
  Ask(MM_RAISE_TARGET_LEVEL, 5);
  EXPECT_EQ(aim(), Aim(4, 3));
  Ask(MM_LOWER_TARGET_LEVEL, 5);
  EXPECT_EQ(aim(), Aim(4, 1));
  Ask(MM_END_TARGETING);
  EXPECT_EQ(aim(), Aim(0, 0));
  EXPECT_EQ(Ask(MM_USE_ON_ACTOR, 28, 1), "0862 03001C0001000000|");

  StandIn({kWndPetTamingDeceive});
  EXPECT_EQ(Ask(MM_USE_ON_ACTOR, kAimTame, 77), "");
  EXPECT_EQ(windowCalls, (std::vector<WindowCall>{{kWndPetTamingDeceive, UM_SETRESULT, 0, 77}}));
}

TEST_F(Hub, KeepsPicturesShakesAndTheGauge) {
  CGameMode& mode = Mode();
  for (const auto& [given, kept] : {std::pair{"elder", "elder.bmp"}, {"elder.BMP", "elder.BMP"}}) {
    Ask(MM_ILLUSTRATION, ToMsgArg(given), 2);
    EXPECT_EQ(mode.m_illustName, kept);
  }
  for (const auto& [asked, lasts] : {std::pair{1, 200}, {0, 650}, {649, 650}, {1000, 1000}}) {
    Ask(MM_SHAKE_VIEW, asked);
    EXPECT_EQ(static_cast<int>(mode.m_view->m_shakeDuration), lasts);
  }
  EXPECT_TRUE(mode.m_playerGauge);  // from the start
  Ask(MM_TOGGLE_PLAYER_GAUGE);
  EXPECT_FALSE(mode.m_playerGauge);
}

}  // namespace
