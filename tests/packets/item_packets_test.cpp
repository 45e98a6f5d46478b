#include <string>
#include <utility>

#include "actors/actor/actor_stage.h"
#include "actors/pc/player.h"
#include "app/messages.h"
#include "base/clock.h"
#include "effects/qrv_effect.h"
#include "game/game_run.h"
#include "game/notices.h"
#include "packets/window_notes.h"
#include "particles/effect_mgr.h"
#include "sample/server/server.h"
#include "sample/texts/item_catalog.h"
#include "ui/window.h"
#include "windows/items/window_faces.h"

namespace {

// Stands in for a window and notes what it is told.
class NotingWindow : public UIWindow, public AuctionFace, public MailListFace, public ShopMakeFace {
 public:
  explicit NotingWindow(std::string& notes) : notes_(notes) {}

  MsgArg SendMsg(UIWindow*, int message, MsgArg a, MsgArg b, MsgArg c, MsgArg) override {
    std::string values[] = {std::to_string(a), std::to_string(b), std::to_string(c)};
    const auto isTold = [&](int id, int what) { return m_id == id && message == what; };
    if (message == UM_SAY || message == UM_SETPARTNER || isTold(kWndChoose, UM_ADDCHOICE) ||
        isTold(kWndChooseWarp, UM_ADDCHOICE) || isTold(kWndItemIdentify, UM_ADDITEM) ||
        isTold(kWndItemComposition, UM_ADDITEM)) {
      values[0] = FromMsgArg<const char>(a);
    }
    if (isTold(kWndNotifyItemObtain, UM_SETMODE)) values[2] = FromMsgArg<const char>(c);
    if (isTold(kWndNotifyItemObtain, UM_SETINFO)) {
      values[0] = FromMsgArg<ITEM_INFO>(a)->m_itemName + 'x' + std::to_string(FromMsgArg<ITEM_INFO>(a)->m_count);
    }
    if (isTold(kWndMakingArrowList, UM_ADDITEM)) values[0] = std::to_string(*FromMsgArg<std::uint16_t>(a));
    if (isTold(kWndItemRepair, UM_ADDITEM)) values[0] = std::to_string(FromMsgArg<RepairEntry>(a)->last);
    std::string note = std::to_string(message) + ' ' + values[0] + ' ' + values[1] + ' ' + values[2];
    while (note.ends_with(" 0")) note.resize(note.size() - 2);
    Note(note);
    return 0;
  }
  void ClearRegisterItem() override { Note("clear item"); }
  bool IsToRegister(int) const override { return true; }
  void OnAttached() override {}
  void ClearSendForm(int) override { Note("clear form"); }
  void PrintBuyList() override { Note("print"); }

 private:
  void Note(const std::string& note) { notes_ += std::to_string(m_id) + ':' + note + '|'; }

  std::string& notes_;
};

class ItemPackets : public ActorStage {
 protected:
  static constexpr int kJuice = goods::kBerryJuice, kKnife = goods::kFruitKnife, kCard = goods::kOwletCard;

  void SetUp() override {
    ActorStage::SetUp();
    for (int id = 0; id < kWindowIds; ++id) {
      if (Windows().GetWindow(id)) continue;  // the game itself has opened it
      AddWindowSpec({.id = static_cast<WindowId>(id), .make = [this] { return new NotingWindow(notes_); }});
    }
    chat.clear();
  }

  // What the windows are told because of it.
  std::string Told(const Bytes& packet) {
    notes_.clear();
    Receive(packet);
    return notes_;
  }

  static void Carry(int index, int id, int count, int type = 0) {
    ITEM_INFO item;
    item.m_itemIndex = index, item.m_count = count, item.m_itemType = type, item.m_isIdentified = 1;
    item.SetItemId(id);
    Context().AddOrRemoveItem(item);
  }
  static int CountOf(int index) { return Context().GetItemByIndex(index).m_count; }
  static std::string NameOf(int index) { return Context().GetItemByIndex(index).GetDisplayName(); }
  static std::string Said(int message) { return GetMsgString(message) + std::string("|"); }
  static ServerPacket Value(int parameter, int value, int id = 0x00B0) {
    return ServerPacket(id).U16(2, parameter).U32(4, value);
  }
  static std::ptrdiff_t CountEffects(int id) {
    return std::ranges::count(Mode().GetPlayer().m_effectList, id, &CQrvEffect::m_effectId);
  }

  static std::string Describe(const ITEM_INFO& item) {
    return FormatToString("#%d %s type %d x%d known %d broken %d at %d +%d cards %d-%d until %d mark %d look %d tab %d",
                          item.m_itemIndex, item.m_itemName, item.m_itemType, item.m_count, +item.m_isIdentified,
                          +item.m_isDamaged, item.m_location, item.m_refine, item.m_cards[0], item.m_cards[3],
                          item.m_expireTime, +item.m_wearMark, item.m_lookId, +item.m_isOnLastTab);
  }

 private:
  std::string notes_;
};

TEST_F(ItemPackets, ValuesReachTheirFields) {
  CClientContext& context = Context();
  const std::pair<int, int*> fields[] = {{0, &context.m_speed},
                                         {3, &context.m_param3},
                                         {5, &context.m_hp},
                                         {6, &context.m_maxHp},
                                         {7, &context.m_sp},
                                         {8, &context.m_maxSp},
                                         {9, &context.m_statusPoint},
                                         {12, &context.m_skillPoint},
                                         {13, &context.m_attr[0]},
                                         {18, &context.m_attr[5]},
                                         {41, &context.m_combatValues[CClientContext::kAttack]},
                                         {52, &context.m_combatValues[CClientContext::kCritical]},
                                         {54, &context.m_combatValues[CClientContext::kAttackDelayBonus]}};
  for (const auto& [parameter, field] : fields) {
    Receive(Value(parameter, 700 + parameter));
    EXPECT_EQ(*field, 700 + parameter);
  }
  Receive(Value(20, 5000, 0x00B1));
  Receive(Value(20, 1));
  EXPECT_EQ(context.m_money, 5000);

  Windows().MakeWindow(kWndStatus);
  EXPECT_EQ(Told(ServerPacket(0x00BD).U16(2, 48).U8(14, 200).U8(15, 11).U16(18, -3).U16(40, 600)),
            To(kWndStatus, UM_REFRESHSTATUS));
  EXPECT_EQ(context.m_statusPoint, 48);
  EXPECT_EQ(context.m_attr[5], 200);
  EXPECT_EQ(context.m_attrRaiseCost[5], 11);
  EXPECT_EQ(context.m_combatValues[CClientContext::kAttackBonus], -3);
  EXPECT_EQ(context.m_combatValues[CClientContext::kAttackDelay], 600);

  Mode().m_statusRequestPending = 1;
  EXPECT_EQ(Told(ServerPacket(0x00BC).U16(2, 14).U8(4, 0).U8(5, 9)), "");
  EXPECT_EQ(Mode().m_statusRequestPending, 0);
  EXPECT_EQ(Told(ServerPacket(0x00BC).U16(2, 14).U8(4, 1).U8(5, 9)), To(kWndStatus, UM_REFRESHSTATUS));
  Receive(ServerPacket(0x00BE).U16(2, 33).U8(4, 3));
  Receive(ServerPacket(0x0141).U32(2, 15).U32(6, 20).U32(10, -4));
  Receive(ServerPacket(0x0141).U32(2, 0x80000000).U32(6, 1));
  EXPECT_EQ(context.m_attr, (std::array{0, 9, 20, 0, 0, 200}));
  EXPECT_EQ(context.m_attrRaiseCost[1], 3);
  EXPECT_EQ(context.m_attrBonus[2], -4);

  Receive(ServerPacket(0x0214).U16(30, 7).U16(32, 8).U16(34, 9));
  ASSERT_EQ(chat.size(), 5u);
  EXPECT_EQ(chat[4].text, "hitSuccessVal=  7    avoidSuccessVal=  8    plusAvoidSuccessValue=  9");
}

TEST_F(ItemPackets, LoadsBansAndLevelsAreTold) {
  Receive(Value(24, 4900));
  Receive(Value(25, 10000));
  EXPECT_EQ(TakeChat(), "");
  Receive(Value(24, 9000));
  EXPECT_EQ(TakeChat(), Said(306) + Said(307));
  Receive(Value(25, 20000));
  EXPECT_EQ(TakeChat(), Said(308) + Said(309));
  Receive(Value(24, 2000000000));
  EXPECT_EQ(TakeChat(), Said(306) + Said(307));
  Receive(Value(4, -5));
  Receive(Value(4, 0));
  EXPECT_EQ(TakeChat(), FormatMsg(664, 5) + '|' + Said(665));

  sounds.clear();
  Receive(Value(11, 2));
  Receive(Value(55, 51));
  EXPECT_EQ(Context().m_baseLevel, 2);
  EXPECT_TRUE(IsOpen(kWndNotifyLevelUp) && IsOpen(kWndNotifyJobLevelUp));
  EXPECT_EQ(CountEffects(371) + CountEffects(337), 2);
  ASSERT_FALSE(sounds.empty());
  EXPECT_EQ(sounds[0].name, "levelup.wav");
}

TEST_F(ItemPackets, EveryGenerationOfListFillsEveryPlace) {
  struct Generation {
    int inventory, storage, cart;
    Bytes record;
    const char* item;
  };
  const Bytes pile{7, 0, 0x56, 2, 3, 1, 9, 0, 0, 0, 1, 0, 2, 0, 3, 0, 4, 0, 99, 0, 0, 0};
  const Bytes gear{7, 0, 0x0F, 0x33, 4, 1, 2, 0, 0, 0, 1, 5, 1, 0, 2, 0, 3, 0, 4, 0, 99, 0, 0, 0, 2, 0, 6, 0};
  const auto cut = [](Bytes bytes, std::size_t size) { return bytes.resize(size), bytes; };
  const Generation generations[] = {
      {0x00A3, 0x00A5, 0x0123, cut(pile, 10),
       "#7 598 type 3 x9 known 1 broken 0 at 0 +0 cards 0-0 until 0 mark 0 look 0 tab 0"},
      {0x01EE, 0x01F0, 0x01EF, cut(pile, 18),
       "#7 598 type 3 x9 known 1 broken 0 at 0 +0 cards 1-4 until 0 mark 0 look 0 tab 0"},
      {0x02E8, 0x02EA, 0x02E9, pile,
       "#7 598 type 3 x9 known 1 broken 0 at 0 +0 cards 1-4 until 99 mark 0 look 0 tab 0"},
      {0x0900,
       0x0904,
       0x0902,
       {7, 0, 0x56, 2, 3, 9, 0, 0, 0, 1, 0, 2, 0, 3, 0, 4, 0, 99, 0, 0, 0, 2},
       "#7 598 type 3 x9 known 0 broken 0 at 0 +0 cards 1-4 until 99 mark 0 look 0 tab 1"},
      {0x00A4, 0x00A6, 0x0122, cut(gear, 20),
       "#7 13071 type 4 x1 known 1 broken 1 at 2 +5 cards 1-4 until 0 mark 0 look 0 tab 0"},
      {0x0295, 0x0296, 0x0297, cut(gear, 24),
       "#7 13071 type 4 x1 known 1 broken 1 at 2 +5 cards 1-4 until 99 mark 0 look 0 tab 0"},
      {0x02D0, 0x02D1, 0x02D2, gear,
       "#7 13071 type 4 x1 known 1 broken 1 at 2 +5 cards 1-4 until 99 mark 2 look 6 tab 0"},
      {0x0901,
       0x0905,
       0x0903,
       {7, 0, 0x0F, 0x33, 4, 2, 0, 0, 0, 5, 1, 0, 2, 0, 3, 0, 4, 0, 99, 0, 0, 0, 2, 0, 6, 0, 5},
       "#7 13071 type 4 x1 known 1 broken 0 at 2 +5 cards 1-4 until 99 mark 2 look 6 tab 1"},
  };
  CClientContext& context = Context();
  for (const Generation& generation : generations) {
    const std::pair<int, ItemList*> places[] = {{generation.inventory, &context.m_invenItemList},
                                                {generation.storage, &context.m_storeItemList},
                                                {generation.cart, &context.m_cartItemList}};
    for (const auto& [id, list] : places) {
      const std::size_t size = generation.record.size();
      list->Clear();
      // Two whole records, and all but a byte of a third.
      Receive(
          ServerPacket(id).Span(4, generation.record).U16(4, 6).Span(4 + size, generation.record).Grow(3 + 3 * size));
      EXPECT_EQ(list->Count(), 2) << std::hex << id;
      EXPECT_EQ(Describe(list->ByPos(1)), generation.item) << std::hex << id;
    }
  }
}

TEST_F(ItemPackets, GearIsWornTakenOffAndLookedAt) {
  CClientContext& context = Context();
  Carry(2, kJuice, 3);
  Carry(3, kKnife, 1, 4);
  ServerPacket list(0x02D0);
  list.U16(4, 4).U16(6, kKnife).U8(8, 4).U16(12, 2);
  list.U16(32, 5).U16(34, 2201).U8(36, 5).U16(40, 1024);
  list.U16(60, 6).U16(62, 9071).U8(64, 7).U8(70, 1).Grow(88);
  Receive(list);
  EXPECT_EQ(context.GetEquipItem(1).m_itemIndex, 4);
  EXPECT_EQ(context.GetCostumeEquipItem(8).m_itemIndex, 5);
  EXPECT_EQ(context.m_petEggIndex, 6);
  EXPECT_EQ(context.GetInvenItemCount(), 2) << "the potions and the egg";

  for (const auto& [takeOff, offDone, wear, onDone] : {std::array{0x00AC, 1, 0x00AA, 1}, {0x08D1, 0, 0x08D0, 0}}) {
    Mode().m_itemActionTime = Mode().m_unequipTime = NowMs();
    Receive(ServerPacket(takeOff).U16(2, 4).U16(4, 2).U8(6, !offDone));
    EXPECT_EQ(CountOf(4), 0);
    EXPECT_EQ(ElapsedMs(Mode().m_unequipTime), 2000u);
    Receive(ServerPacket(takeOff).U16(2, 4).U16(4, 2).U8(6, offDone));
    Receive(ServerPacket(wear).U16(2, 4).U16(4, 2).U8(8, !onDone));
    EXPECT_EQ(CountOf(4), 1);
    EXPECT_EQ(ElapsedMs(Mode().m_itemActionTime), 2000u);
    Receive(ServerPacket(wear).U16(2, 4).U16(4, 2).U16(6, 9).U8(8, onDone));
    EXPECT_EQ(CountOf(4), 0);
    EXPECT_EQ(context.GetEquipItem(1).m_lookId, 9);
  }
  Receive(ServerPacket(0x08D1).U16(4, 1024));
  EXPECT_EQ(CountOf(5), 1);
  Receive(ServerPacket(0x013C).U16(2, 2));
  EXPECT_EQ(context.m_ammoIndex, 2);

  const ServerPacket view =
      ServerPacket(0x0859).Text(4, "Wren").U16(28, 3).U8(44, 1).U16(47, kKnife).U16(53, 2).Grow(73);
  Receive(view);
  EXPECT_TRUE(IsOpen(kWndEquipOther));
  EXPECT_EQ(context.m_otherPlayer.name, "Wren");
  EXPECT_EQ(context.GetOtherEquipItem(1).GetItemId(), kKnife);
  Receive(view);
  EXPECT_FALSE(IsOpen(kWndEquipOther));
}

TEST_F(ItemPackets, ItemsAreGainedUsedAndLost) {
  const auto gain = [](int id, int count, int result) {
    return ServerPacket(id).U16(2, 2).U16(4, count).U16(6, kJuice).U8(8, 1).U8(22, result);
  };
  Mode().m_pickupRequests = {8, 9};
  Receive(ServerPacket(0x00A1).U32(2, 8));
  EXPECT_EQ(Mode().m_pickupRequests.size(), 1u);
  EXPECT_EQ(Told(gain(0x00A0, 5, 0)), To(kWndNotifyItemObtain, UM_SETIDENTIFIED, 1) +
                                          To(kWndNotifyItemObtain, UM_SETMODE, 0, 5, 598) +
                                          To(kWndNotifyItemObtain, UM_SETINFO, "598x5"));
  EXPECT_TRUE(Mode().m_pickupRequests.empty());
  EXPECT_EQ(Told(gain(0x02D4, 8, 3).U32(23, 77)), To(kWndNotifyItemObtain, UM_SETIDENTIFIED, 1) +
                                                      To(kWndNotifyItemObtain, UM_SETMODE, 0, 3, 598) +
                                                      To(kWndNotifyItemObtain, UM_SETINFO, "598x3"));
  Receive(gain(0x029A, 50, 7));
  const std::string name = NameOf(2);
  EXPECT_EQ(TakeChat(), name + ": 5 obtained|" + name + ": 3 obtained|");
  EXPECT_EQ(CountOf(2), 8);
  EXPECT_TRUE(Context().GetItemByIndex(2).m_isNew);
  EXPECT_EQ(Context().GetItemByIndex(2).m_expireTime, 77u);
  Receive(gain(0x00A0, 1, 0).U16(2, 3).U8(21, 10));
  EXPECT_EQ(Context().GetItemByIndex(3).m_wearState, 0x8000u);
  chat.clear();

  Mode().m_dropPending = Mode().m_itemUsePending = 1;
  Receive(ServerPacket(0x00AF).U16(2, 2).U16(4, 1));
  Receive(ServerPacket(0x07FA).U16(4, 2).U16(6, 1));
  Receive(ServerPacket(0x00A8).U16(2, 2).U16(4, 1).U8(6, 0));
  EXPECT_EQ(TakeChat(), FormatMsg(1609, name, 1) + '|');
  EXPECT_EQ(CountOf(2), 6);
  EXPECT_EQ(Mode().m_dropPending + Mode().m_itemUsePending, 0);
  Receive(ServerPacket(0x00A8).U16(2, 2).U16(4, 5).U8(6, 1));
  EXPECT_EQ(CountOf(2), 5);

  const auto use = [](int itemId, std::uint32_t actorId, int left) {
    return ServerPacket(0x01C8).U16(2, 2).U16(4, itemId).U32(6, actorId).U16(10, left).U8(12, 1);
  };
  Receive(use(kJuice, kAccountId, 4));
  Receive(use(kJuice, kAccountId, 3));
  Receive(use(kJuice, 12345, 0));
  EXPECT_EQ(CountOf(2), 3);
  EXPECT_TRUE(CEffectMgr::GetInstance()->HasEffect(kAccountId, 204));
  sounds.clear();
  for (const int itemId : {522, 12218, 12031, 12563, 400}) Receive(use(itemId, kAccountId, 3));
  ASSERT_FALSE(sounds.empty());
  EXPECT_EQ(sounds[0].name, "_heal_effect.wav");
  EXPECT_EQ(CountEffects(375) + CountEffects(440) + CountEffects(579), 3);
  EXPECT_EQ(TakeChat(), Said(1795));

  Receive(ServerPacket(0x0908).U16(2, 2));
  EXPECT_TRUE(Context().GetItemByIndex(2).m_isOnLastTab);
  Receive(ServerPacket(0x0298).U16(2, kJuice).U32(4, 119));
  Receive(ServerPacket(0x0299).U16(2, 2).U16(4, kJuice));
  ASSERT_EQ(chat.size(), 6u);
  EXPECT_EQ(chat[3], (ChatLine{FormatMsg(1257, name), 0x00FFFF, 0, true}));
  EXPECT_EQ(CountOf(2), 2);
}

TEST_F(ItemPackets, ResultsHaveTheirLines) {
  struct Case {
    int id, offset, result, message;
    std::uint32_t color = kChatRed;
  };
  constexpr Case kCases[] = {
      {0x00A0, 22, 2, 52},
      {0x00AA, 8, 2, 372},
      {0x08D0, 8, 1, 1953},
      {0x08D1, 6, 1, 1953},
      {0x013B, 2, 0, 242},
      {0x00CA, 2, 9, 1940},
      {0x00CB, 2, 1, 57},
      {0x00E7, 2, 4, 69},
      {0x01F5, 2, 1, 71},
      {0x00EA, 4, 3, 1938},
      {0x012C, 2, 1, 221},
      {0x0135, 6, 7, 1797},
      {0x0179, 4, 1, 492},
      {0x017D, 6, 1, 494},
      {0x01FE, 4, 1, 814},
      {0x0245, 2, 1, 1030},
      {0x0249, 2, 1, 1032},
      {0x0255, 4, 1, 1126},
      {0x0274, 6, 1, 1177},
      {0x0250, 2, 9, 1104},
      {0x025D, 2, 2, 1098},
      {0x0289, 10, 9, 1572},
      {0x0812, 2, 8, 1797},
      {0x081A, 2, 4, 1744},
      {0x0824, 2, 7, 1745},
      {0x013B, 2, 3, 245, 0xFFFF64},
      {0x0188, 2, 2, 1537, 0xFFFF00},
  };
  for (const Case& row : kCases) {
    chat.clear();
    Receive(ServerPacket(row.id).U8(row.offset, row.result));
    ASSERT_EQ(chat.size(), 1u) << std::hex << row.id;
    EXPECT_EQ(chat[0].text, GetMsgString(row.message));
    EXPECT_EQ(chat[0].color, row.color) << std::hex << row.id;
    Receive(ServerPacket(row.id).U8(row.offset, 77));
    EXPECT_EQ(chat.size(), row.id == 0x0274 ? 2u : 1u) << std::hex << row.id;
  }
  Receive(ServerPacket(0x00E7).U8(2, 5));
  EXPECT_EQ(chat.size(), 1u) << "only the newer answer knows this reason";
}

TEST_F(ItemPackets, PeopleTalk) {
  EXPECT_EQ(Told(ServerPacket(0x00B4).U32(4, 70).Span(8, Bytes{'H', 'i'})), To(kWndSayDialog, UM_SAY, "Hi", 70));
  EXPECT_EQ(Mode().m_npcInteraction, 1);
  EXPECT_EQ(Told(ServerPacket(0x00B4).Text(8, std::string(5000, 'a'))).size(), 2047u + 7);
  EXPECT_EQ(Told(ServerPacket(0x00B5).U32(2, 70)), To(kWndSayDialog, UM_SHOWNEXT));
  const ServerPacket menu = ServerPacket(0x00B7).U32(4, 70).Text(8, "a::b:");
  EXPECT_EQ(Told(menu), To(kWndChoose, UM_ADDCHOICE, "a") + To(kWndChoose, UM_ADDCHOICE, "b") +
                            To(kWndChoose, UM_SETNAID, 70) + To(kWndSayDialog, UM_HIDEBUTTON));
  EXPECT_EQ(Told(ServerPacket(0x00B6).U32(2, 70)), To(kWndSayDialog, UM_HIDEBUTTON) + To(kWndSayDialog, UM_SHOWCLOSE));
  EXPECT_EQ(Told(ServerPacket(0x011C).U16(2, 27).Text(20, "sixteen_letters_").Text(36, "b")),
            To(kWndChooseWarp, UM_SETSKILLID, 27) + To(kWndChooseWarp, UM_ADDCHOICE, "sixteen_letters_") +
                To(kWndChooseWarp, UM_ADDCHOICE, "b") + To(kWndChooseWarp, UM_ADDCHOICE, "cancel"));

  std::string underBox;
  answerBox = [&] { return underBox = Told(menu), kBtnOk; };
  NoticeBox("Wait");
  EXPECT_TRUE(underBox.starts_with(To(kWndChoose, UM_CLEAR) + To(kWndChoose, UM_ADDCHOICE, "a"))) << underBox;

  Windows().DeleteWindow(kWndSayDialog);
  Receive(ServerPacket(0x00B6).U32(2, 71));
  EXPECT_FALSE(IsOpen(kWndChoose));
  EXPECT_EQ(Mode().m_npcInteraction, 0);
}

TEST_F(ItemPackets, ShopsOffer) {
  CClientContext& context = Context();
  Carry(2, kJuice, 5), Carry(3, goods::kRiverStone, 1), Carry(4, 990, 1);
  EXPECT_EQ(Told(ServerPacket(0x00C6).U32(4, 50).U32(8, 45).U8(12, 3).U16(13, kJuice)),
            To(kWndItemShop, UM_SETMODE) + To(kWndItemShop, UM_REFRESHITEM) + To(kWndItemPurchase, UM_SETMODE) +
                To(kWndItemPurchase, UM_REFRESHITEM));
  EXPECT_EQ(context.GetShopItemByPos(0).m_secondPrice, 45);
  EXPECT_EQ(context.GetShopItemByPos(0).GetItemId(), kJuice);
  EXPECT_EQ(Told(ServerPacket(0x00C4).U32(2, 70)), To(kWndChooseSellBuy, UM_SETNAID, 70));
  EXPECT_FALSE(IsOpen(kWndItemShop) || IsOpen(kWndItemPurchase));

  EXPECT_EQ(Told(ServerPacket(0x00C7).U16(4, 9).U16(14, 2).U32(16, 25).U32(20, 30)),
            To(kWndItemShop, UM_SETMODE, 1) + To(kWndItemShop, UM_REFRESHITEM) + To(kWndItemSell, UM_REFRESHITEM));
  ASSERT_EQ(context.GetShopItemCount(), 1);
  EXPECT_EQ(context.GetShopCountByIndex(2), 5);
  Receive(ServerPacket(0x00CB));
  EXPECT_FALSE(IsOpen(kWndItemShop) || IsOpen(kWndItemSell) || context.GetShopItemCount());

  const ServerPacket points = ServerPacket(0x0287).U32(4, 100).U32(8, 20).U16(21, kJuice);
  EXPECT_EQ(Told(points), To(kWndItemShop, UM_SETMODE, 0, 1) + To(kWndItemShop, UM_REFRESHITEM) +
                              To(kWndItemPurchase, UM_SETMODE, 1) + To(kWndItemPurchase, UM_REFRESHITEM));
  Receive(ServerPacket(0x0289).U32(2, 60).U32(6, 5).U16(10, 8));
  Receive(ServerPacket(0x0289).U16(10, 6));
  EXPECT_EQ(std::pair(context.m_cashPoints, context.m_freePoints), std::pair(60, 5));
  context.m_channelCopId = 1;
  EXPECT_EQ(Told(points), "");
  EXPECT_EQ(context.GetShopItemCount(), 0);

  context.m_ammoIndex = 2;
  for (const auto& [kind, first, count] : {std::array{1, 3, 1}, {2, 4, 1}, {3, 3, 2}}) {
    EXPECT_EQ(
        Told(ServerPacket(0x07E3).U32(2, kind)),
        To(kWndItemShop2, UM_SETMODE, 1) + To(kWndItemShop2, UM_REFRESHITEM) + To(kWndItemSell2, UM_REFRESHITEM, kind));
    EXPECT_EQ(context.GetShopItemByPos(0).m_itemIndex, first);
    EXPECT_EQ(context.GetShopItemCount(), count);
  }
}

TEST_F(ItemPackets, TradeRunsItsCourse) {
  CClientContext& context = Context();
  Carry(2, kJuice, 5);
  context.m_money = 1000;
  context.m_partnerExchangeMoney = 1;
  EXPECT_EQ(Told(ServerPacket(0x01F4).Text(2, "Wren").U32(26, 8).U16(30, 12)),
            To(kWndExchangeAccept, UM_SETPARTNER, "Wren", 8, 12));
  Mode().m_tradePartnerName = "Wren";  // he agrees
  EXPECT_EQ(Told(ServerPacket(0x00E7).U8(2, 3)), To(kWndExchange, UM_SETPARTNER, "Wren"));
  EXPECT_EQ(context.m_partnerExchangeMoney, 0);

  Mode().m_tradeItemAmount = 2;
  for (const int index : {2, 9, 0, 0}) Receive(ServerPacket(0x00EA).U16(2, index));
  EXPECT_EQ(CountOf(2), 3);
  EXPECT_EQ(context.GetExchangeItemCount(), 1);
  EXPECT_EQ(std::pair(context.m_money, context.m_exchangeMoney), std::pair(996, 4));
  EXPECT_EQ(Told(ServerPacket(0x00EC).U8(2, 1)), To(kWndExchange, UM_LOCKPARTNERSIDE));

  Receive(ServerPacket(0x00F0));
  EXPECT_FALSE(IsOpen(kWndExchange));
  EXPECT_EQ(Mode().m_exchangeOpen, 1);
  Receive(Value(20, 996, 0x00B1));
  EXPECT_EQ(Mode().m_exchangeOpen + context.GetExchangeItemCount(), 0);

  Receive(ServerPacket(0x01F5).U8(2, 3));
  Receive(ServerPacket(0x00EE));
  EXPECT_FALSE(IsOpen(kWndExchange) || Mode().m_exchangeOpen);
  EXPECT_EQ(TakeChat(), Said(75) + Said(74));
}

TEST_F(ItemPackets, StorageAndCartTakeAndGive) {
  CClientContext& context = Context();
  EXPECT_EQ(Told(ServerPacket(0x00F2).U16(2, 4).U16(4, 300)), To(kWndItemStore, UM_SETCOUNT, 4, 300));
  Receive(ServerPacket(0x01C4).U16(2, 1).U32(4, 70000).U16(8, kJuice).U8(10, 3).U8(11, 1).U8(13, 2).U16(20, 4));
  Mode().m_itemMoveReady = false;
  Receive(ServerPacket(0x00F6).U16(2, 1).U32(4, 1));
  EXPECT_EQ(Describe(context.GetStoreItemByIndex(1)),
            "#1 598 type 3 x69999 known 1 broken 0 at 0 +2 cards 0-4 until 0 mark 0 look 0 tab 0");
  EXPECT_TRUE(Mode().m_itemMoveReady);
  Receive(ServerPacket(0x00F8));
  EXPECT_FALSE(IsOpen(kWndItemStore) || context.GetStoreItemCount());

  Windows().MakeWindow(kWndMerchantItem);
  EXPECT_EQ(Told(ServerPacket(0x0121).U16(2, 1).U32(6, 12345)), To(kWndMerchantItem, UM_SETCOUNT));
  EXPECT_EQ(context.m_cartWeight, 1234);
  Receive(ServerPacket(0x0124).U16(2, 1).U32(4, 5).U16(8, kJuice).U8(10, 1).U8(12, 2).U16(19, 4));
  Receive(ServerPacket(0x01C5).U16(2, 1).U32(4, 5));
  Receive(ServerPacket(0x0125).U16(2, 1).U32(4, 3));
  EXPECT_EQ(Describe(context.GetCartItemByIndex(1)),
            "#1 598 type 0 x7 known 1 broken 0 at 0 +2 cards 0-4 until 0 mark 0 look 0 tab 0");
  Receive(ServerPacket(0x012B));
  EXPECT_FALSE(IsOpen(kWndMerchantItem) || context.GetCartItemCount());
}

TEST_F(ItemPackets, StallsSell) {
  CClientContext& context = Context();
  Carry(2, kJuice, 1);
  Receive(ServerPacket(0x012D).U16(2, 20));
  EXPECT_EQ(context.m_vendingSlotCount, 13);
  EXPECT_TRUE(IsOpen(kWndMerchantShopMake));
  const auto goods = [](int id, std::size_t at) {
    return ServerPacket(id).U32(at, 80).U16(at + 4, 3).U16(at + 6, 5).U16(at + 9, kJuice).U8(at + 11, 1).Grow(at + 22);
  };
  EXPECT_EQ(Told(goods(0x0136, 8)),
            To(kWndMerchantItemMyShop, UM_REFRESHITEM) + To(kWndMerchantItemMyShop, UM_SETMODE));
  EXPECT_FALSE(IsOpen(kWndMerchantShopMake));
  EXPECT_EQ(Told(ServerPacket(0x0137).U16(2, 5).U16(4, 2)), To(kWndMerchantItemMyShop, UM_REFRESHITEM));
  EXPECT_EQ(Told(ServerPacket(0x0137).U16(2, 5).U16(4, 1)),
            To(kWndMerchantItemMyShop, UM_REFRESHITEM) + To(kWndMerchantItemMyShop, UM_COMMAND, kBtnClose));
  EXPECT_EQ(TakeChat(), FormatMsg(231, NameOf(2), 2) + '|' + FormatMsg(231, NameOf(2), 1) + '|' + Said(311));

  EXPECT_EQ(Told(goods(0x0800, 12).U32(4, 70).U32(8, 6)),
            To(kWndMerchantItemShop, UM_REFRESHITEM) + To(kWndMerchantItemShop, UM_SETNAID, 70) +
                To(kWndMerchantItemPurchase, UM_REFRESHITEM) + To(kWndMerchantItemPurchase, UM_SETNAID, 70, 6));
  EXPECT_EQ(context.GetMerchantShopPriceById(kJuice), 80);
  context.m_merchantItemListCopy = context.m_merchantShopItemList;
  for (const int result : {1, 4}) Receive(ServerPacket(0x0135).U16(2, 5).U16(4, 2).U8(6, result));
  EXPECT_EQ(TakeChat(), NameOf(2) + Said(55) + FormatMsg(240, NameOf(2), 2) + '|');
  Receive(ServerPacket(0x0133));
  EXPECT_EQ(context.GetMerchantShopItemCount(), 0);
}

TEST_F(ItemPackets, StallsBuy) {
  CClientContext& context = Context();
  Carry(2, kJuice, 30000);
  Receive(ServerPacket(0x0810).U8(2, 0));
  EXPECT_EQ(context.m_buyingStoreSlotCount, 2);
  context.m_weight = 100, context.m_maxWeight = 500;
  Receive(ServerPacket(0x0812).U16(2, 2).U32(4, 5000));
  EXPECT_EQ(boxes, std::vector{FormatMsg(1742, 150)});
  EXPECT_EQ(Told(ServerPacket(0x0813).U32(8, 900).U32(12, 40).U16(16, 5).U16(19, kJuice)),
            To(kWndMerchantShopMakeBuyingStore, "print") + To(kWndMerchantItemMyShopBuyingStore, UM_REFRESHITEM) +
                To(kWndMerchantItemMyShopBuyingStore, UM_SETMODE) +
                To(kWndMerchantItemMyShopBuyingStore, UM_SETMONEYLIMIT, 900));
  EXPECT_EQ(Told(ServerPacket(0x081B).U16(2, kJuice).U16(4, 2).U32(6, 820)),
            To(kWndMerchantItemMyShopBuyingStore, UM_SETMONEYLIMIT, 820) +
                To(kWndMerchantItemMyShopBuyingStore, UM_REFRESHITEM));
  EXPECT_EQ(context.GetMerchantMyShopCountByIndex(1), 3);
  Receive(ServerPacket(0x081A));
  EXPECT_FALSE(IsOpen(kWndMerchantShopMakeBuyingStore) || IsOpen(kWndMerchantItemMyShopBuyingStore));

  EXPECT_EQ(Told(ServerPacket(0x0818).U32(4, 70).U32(8, 6).U32(12, 900).U32(25, 40).U16(29, 5).U16(32, kJuice)),
            To(kWndMerchantItemShopBuyingStore, UM_REFRESHITEM) + To(kWndMerchantItemShopBuyingStore, UM_SETNAID, 70) +
                To(kWndMerchantItemShopBuyingStore, UM_SETMONEYLIMIT, 900) +
                To(kWndMerchantItemPurchaseBuyingStore, UM_REFRESHITEM) +
                To(kWndMerchantItemPurchaseBuyingStore, UM_SETNAID, 70, 6) +
                To(kWndMerchantMirrorItemBuyingStoreSell, UM_REFRESHITEM));
  EXPECT_EQ(context.GetMerchantShopCountByIndex(2), 5);
  Receive(ServerPacket(0x081C).U16(2, 2).U16(4, 20000).U32(6, 1000000));
  EXPECT_EQ(TakeChat(), "Sold: " + NameOf(2) + " (20000) for 20000000000 Dena|");
  EXPECT_EQ(CountOf(2), 10000);
  Receive(ServerPacket(0x0824).U16(2, 6).U16(4, kJuice));
  EXPECT_EQ(TakeChat(), FormatMsg(1747, NameOf(2)) + '|');
  EXPECT_FALSE(IsOpen(kWndMerchantItemShopBuyingStore) || IsOpen(kWndMerchantItemPurchaseBuyingStore) ||
               IsOpen(kWndMerchantMirrorItemBuyingStoreSell));
}

TEST_F(ItemPackets, CraftsAreOfferedAndDone) {
  Carry(2, kKnife, 1, 4), Carry(3, kCard, 2, 6);
  Mode().m_cardTargetIndex = 3;
  const std::pair<Bytes, std::string> offers[] = {
      {ServerPacket(0x0177).U16(4, 9).U16(6, 2),
       To(kWndItemIdentify, UM_CLEAR) + To(kWndItemIdentify, UM_ADDITEM, kKnife, 2) + To(kWndItemIdentify, UM_REFRESH)},
      {ServerPacket(0x017B).U16(4, 2), To(kWndItemComposition, UM_CLEAR) + To(kWndItemComposition, UM_SETCARDINDEX, 3) +
                                           To(kWndItemComposition, UM_ADDITEM, kKnife, 2) +
                                           To(kWndItemComposition, UM_REFRESH)},
      {ServerPacket(0x018D).U16(4, 5).U16(12, 6).Grow(20),
       To(kWndMakeTargetList, UM_ADDITEM, 5) + To(kWndMakeTargetList, UM_ADDITEM, 6)},
      {ServerPacket(0x01FC).U8(16, 7), To(kWndItemRepair, UM_ADDITEM, 7)},
      {ServerPacket(0x0221).U16(4, 2).U16(6, kKnife).Grow(17), To(kWndWeaponRefine, UM_ADDITEM, kKnife, 2)},
      {ServerPacket(0x01AD).U16(4, 5), To(kWndMakingArrowList, UM_CLEAR) + To(kWndMakingArrowList, UM_ADDITEM, 5) +
                                           To(kWndMakingArrowList, UM_SETINFO, 2)},
      {ServerPacket(0x025A).U16(4, 1).U16(6, 5), To(kWndMakingArrowList, UM_CLEAR) +
                                                     To(kWndMakingArrowList, UM_SETINFO, 1) +
                                                     To(kWndMakingArrowList, UM_ADDITEM, 5)},
      {ServerPacket(0x01CD), ""},
      {ServerPacket(0x01CD).U32(6, 14).U32(26, 19),
       To(kWndSpellList, UM_ADDITEM, 14) + To(kWndSpellList, UM_ADDITEM, 19)},
      {ServerPacket(0x0442).U32(4, 1), ""},
      {ServerPacket(0x0442).U32(4, 1).U16(8, 14),
       To(kWndSpellList, UM_SETLISTKIND, 1) + To(kWndSpellList, UM_ADDITEM, 14)},
      {ServerPacket(0x018D), ""},
  };
  for (const auto& [packet, told] : offers) EXPECT_EQ(Told(packet), told);
  EXPECT_EQ(boxes, std::vector<std::string>{GetMsgString(424)});

  Context().m_invenItemList.Find(2)->m_isIdentified = 0;
  for (const int index : {2, 9}) {
    Receive(ServerPacket(0x0179).U16(2, index));
    Receive(ServerPacket(0x017D).U16(2, index).U16(4, 3));
    Receive(ServerPacket(0x0188).U16(2, 5).U16(4, index).U16(6, 7));
    Receive(ServerPacket(0x018F).U16(2, 2));
  }
  EXPECT_EQ(Describe(Context().GetItemByIndex(2)),
            "#2 13071 type 4 x1 known 1 broken 0 at 0 +7 cards 24001-0 until 0 mark 0 look 0 tab 0");
  EXPECT_EQ(CountOf(3), 1);
  EXPECT_EQ(Context().GetInvenItemCount(), 2);
  EXPECT_EQ(CountEffects(305), 1);
  Receive(ServerPacket(0x0188).U16(2, 1));
  EXPECT_EQ(CountEffects(155), 1);
}

TEST_F(ItemPackets, PostAndAuctionAnswer) {
  CClientContext& context = Context();
  Carry(2, kJuice, 9);
  context.m_money = 100, context.m_mailAttachments = {{2, 4}, {0, 4}}, context.m_isMailRequestPending = 1;
  Receive(ServerPacket(0x0260));
  Receive(ServerPacket(0x025F));
  Windows().MakeWindow(kWndMailView);
  const std::pair<Bytes, std::string> answers[] = {
      {ServerPacket(0x0255).U16(2, 2), ""},
      {ServerPacket(0x0255), ""},
      {ServerPacket(0x0255).U8(4, 1), To(kWndMailList, UM_MAIL_ATTACHREFUSED)},
      {ServerPacket(0x0245), To(kWndMailView, UM_REFRESHITEM)},
      {ServerPacket(0x0245).U8(2, 2), To(kWndMailView, UM_COMMAND, kBtnCancel)},
      {ServerPacket(0x0249).U8(2, 1), To(kWndMailList, "clear form")},
      {ServerPacket(0x0249), To(kWndMailList, UM_REFRESH)},
      {ServerPacket(0x0256).U16(2, 2), ""},
      {ServerPacket(0x0256).U16(2, 2).U8(4, 1), To(kWndAuction, "clear item")},
      {ServerPacket(0x0250).U8(2, 6), To(kWndAuction, UM_REFRESH)},
  };
  for (const auto& [packet, told] : answers) EXPECT_EQ(Told(packet), told);
  EXPECT_EQ(std::pair(CountOf(2), context.m_money), std::pair(4, 96));
  EXPECT_FALSE(IsOpen(kWndMailView) || context.m_isMailRequestPending);

  Receive(ServerPacket(0x024A).U32(2, 3).Text(6, std::string(40, 't')).Text(46, "Wren"));
  EXPECT_EQ(context.m_newMail.title + context.m_newMail.sender, std::string(40, 't') + "Wren");
  Receive(ServerPacket(0x0260).U32(2, 1));
  Receive(ServerPacket(0x025F).U32(2, 1));
  EXPECT_FALSE(IsOpen(kWndMailList) || IsOpen(kWndAuction));
}

TEST_F(ItemPackets, SomeAreAnsweredWithARequest) {
  Context().m_isNoTradeOn = 1;
  Windows().MakeWindow(kWndChatRoom);
  const std::pair<int, int> requests[] = {{0x00E5, 0x00E6}, {0x012D, 0x012E}, {0x0260, 0x023F}, {0x025F, 0x0251}};
  for (const auto& [id, request] : requests) {
    Sent();
    Receive(ServerPacket(id));
    EXPECT_EQ(SentHex().substr(0, 4), FormatToString("%04X", request));
  }
  EXPECT_FALSE(IsOpen(kWndExchangeAccept) || IsOpen(kWndMerchantShopMake));

  Receive(ServerPacket(0x01B3).Text(2, "hunter").U8(66, 2));
  Receive(ServerPacket(0x0145).Text(2, "..\\..\\x").U8(18, 1));
  EXPECT_EQ(Mode().m_illustPos, 2);
  Receive(ServerPacket(0x0145).U8(18, 255));
  EXPECT_EQ(Mode().m_illustPos, -1);
}

TEST_F(ItemPackets, OthersInSightTakePart) {
  BareActor& other = Add(70);
  for (const int id : {0x0131, 0x0132, 0x0814, 0x0816}) Receive(ServerPacket(id).U32(2, 70));
  EXPECT_EQ(other.told, (std::vector<int>{AM_SHOW_SHOP_TITLE, AM_HIDE_SHOP_TITLE, AM_SHOW_BUYING_SHOP_TITLE,
                                          AM_HIDE_BUYING_SHOP_TITLE}));
  EXPECT_EQ(Told(ServerPacket(0x0142).U32(2, 70)), To(kWndNpcEditDialog, UM_SETNAID, 70));
  Receive(ServerPacket(0x01C8).U16(4, 684).U32(6, 70).U8(12, 1));
  EXPECT_EQ(Effects(other), (std::vector{261, 220}));

  Context().m_petId = 70, Context().m_petClass = kMonsterJob;
  Context().m_petIntimacy = 1000, Context().m_petEmotion[4][4][6] = 5;
  Sent();
  Receive(Value(11, 2));
  const std::vector<Bytes> remarks = Sent();
  ASSERT_EQ(remarks.size(), 2u);
  EXPECT_EQ(Packet(remarks[0]).I32(2), 1002640 + Context().GetSex());
  EXPECT_EQ(Packet(remarks[1]).I32(2), 52);
}

using ItemPacketsServed = ServedGameRun;

TEST_F(ItemPacketsServed, ANewcomerGetsHisThings) {
  CClientContext& context = Context();
  ASSERT_TRUE(StepUntil([&] { return context.m_money == 1500 && context.m_maxWeight > 0; }));
  EXPECT_GE(context.GetInvenItemCount(), 3);
  EXPECT_TRUE(context.GetEquipItem(1).IsEquipType()) << "the knife";
  EXPECT_GT(context.m_maxHp, 50);
  EXPECT_GT(context.m_combatValues[CClientContext::kAttack], 0);
}

}  // namespace
