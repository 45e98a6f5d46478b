// The player goes through windows by mouse and keys while he records; playback has to show each as it was.
#include "app/client_info.h"
#include "app/messages.h"
#include "base/clock.h"
#include "login/login_messages.h"
#include "quest/navi_mgr.h"
#include "replay/replay_mgr.h"
#include "sample/village/places.h"
#include "ui/edits/edit_ctrl.h"
#include "ui/lists/list_box.h"
#include "windows/goods_run.h"

namespace {

class WindowPlayback : public GoodsRun {
 protected:
  static constexpr int kRecorder = kWndReplayRECControl, kPanel = kWndReplayControl;
  static constexpr int kStart = 375, kStop = 376;

  struct Scene {
    const char* name;
    int time;
    std::string windows;
  };

  static CReplayMgr& Replay() { return CReplayMgr::GetInstance(); }

  static std::string DescribeItems(const ItemList& items) {
    std::string text;
    for (const ITEM_INFO& item : items) text += FormatToString(" %s x%d", item.m_itemName, item.m_count);
    return text;
  }

  // The standing windows are the viewer's own, and the notice of a new item goes by his clock.
  // A question's answer is shown as soon as it is asked, so its edit is left out.
  static std::string DescribeWindows() {
    constexpr int kQuestions[] = {kWndNpcEditDialog, kWndNpcTextEditDialog, kWndItemDropCnt};
    constexpr int kViewers[] = {kRecorder,   kPanel,       kWndItem,        kWndQuikSlot,
                                kWndNewChat, kWndShortCut, kWndTipOfTheDay, kWndNotifyItemObtain};
    std::string text = FormatToString("money %d,%s\n", Context().m_money, DescribeItems(Context().m_invenItemList));
    text += FormatToString("first shortcut %d, guide %d\n", Context().m_shortcutSlot[0].id,
                           +CNaviMgr::GetInstance().m_displayMode);
    for (const auto& [name, window] : Windows().m_whisperWnds) text += "whispers with " + name + '\n';
    for (int id = 0; id < kWindowIds; ++id) {
      UIWindow* window = Windows().GetWindow(id);
      if (!window || !window->IsShow() || std::ranges::count(kViewers, id)) continue;
      text += std::to_string(id) + ':';
      if (const auto* goods = dynamic_cast<UIItemBaseWnd*>(window)) {
        for (int i = 0; i < goods->CountShownItems(); ++i) {
          text += FormatToString(" %s x%d", goods->GetShownItem(i).m_itemName, goods->GetShownItem(i).m_count);
        }
      }
      for (UIWindow* control : window->m_children) {
        auto* edit = dynamic_cast<UIEditCtrl*>(control);
        if (edit && edit->IsShow() && !std::ranges::count(kQuestions, id)) text += " [" + edit->GetText() + ']';
        if (const auto* list = dynamic_cast<UIListBox*>(control)) {
          for (const std::string& row : list->m_items) text += ' ' + row + '|';
        }
      }
      text += '\n';
    }
    return text;
  }

  void Mark(const char* name) {
    Settle();
    scenes.push_back({name, static_cast<int>(ElapsedMs(Replay().m_startTime)), DescribeWindows()});
    Skip(200);
  }

  void Record() {
    Windows().Tell(kWndButtonsOfBasic, UM_COMMAND, kBtnRecord);
    Window(kRecorder).Move(820, 720);
    Push(kRecorder, kStart);
    Type("trip");
    Press(kKeyEnter);
    ASSERT_EQ(Replay().GetState(), CReplayMgr::kRecording);
  }

  void EnterViewer() {
    Push(kRecorder, kStop);
    Mode().ReturnToLogin(kStateViewerList);
    Step(2);
    Press(kKeyEnter);
    ASSERT_TRUE(StepUntil([] { return IsOpen(kWndSelectReplayData); }, 5));
    boxes.clear();
  }

  void Play() {
    ASSERT_TRUE(StepUntil([] { return IsOpen(kPanel) && GetGameMode() && Mode().m_loopCond; }, 5));
    Windows().Tell(kPanel, UM_COMMAND, kBtnReplayPlay);
  }

  // In long strides, so the test is short.
  void PlayTo(int time) {
    while (Replay().m_playTime < time && Replay().GetState() == CReplayMgr::kPlaying) {
      Skip(std::clamp(static_cast<int>((time - Replay().m_playTime) / Replay().m_speed) - kFrameMs, 0, 200));
      Step();
    }
    Step();
  }

  // At its own pace, then as fast as it goes.
  void Watch() {
    EnterViewer();
    Press(kKeyEnter);
    for (const int doublings : {0, 2}) {
      Play();
      for (int i = 0; i < doublings; ++i) Windows().Tell(kPanel, UM_COMMAND, kBtnReplayFaster);
      for (const Scene& scene : scenes) {
        PlayTo(scene.time);
        EXPECT_EQ(DescribeWindows(), scene.windows) << scene.name << " at speed " << Replay().m_speed;
      }
      Windows().Tell(kPanel, UM_COMMAND, kBtnReplayStop);
      Step(4);
    }
    EXPECT_EQ(boxes, std::vector<std::string>());
  }

  void TalkTo(places::Cell cell) {
    const auto& actors = server->zone->actors;
    const NpcContact contact{std::ranges::find_if(actors, [=](const auto& entry) {
                               const zone::Actor& actor = entry.second;
                               return actor.map == places::kVillage && actor.cell.x == cell.x && actor.cell.y == cell.y;
                             })->first};
    Mode().SendMsg(MM_CONTACTNPC, ToMsgArg(&contact));
    Settle();
  }

  void Choose(int row) {
    ASSERT_TRUE(IsOpen(kWndChoose));
    while (row-- > 0) Press(kKeyDown);
    Skip(600);
    Press(kKeyEnter);
    Settle();
  }

  void Say(std::string_view line) {
    Type(line);
    Press(kKeyEnter);
    Settle();
  }

  std::vector<Scene> scenes;
};

TEST_F(WindowPlayback, TalkAndGoods) {
  constexpr int kBtnSell = 179, kBtnBuy = 180, kBtnTrade = 500;
  static constexpr int kWares[] = {goods::kBread, goods::kApple};
  Record();
  Me().speaker = server->zone->actors.begin()->first;
  zone::Say(Me(), {"", "Good day."});
  zone::Next(Me(), [](zone::Player& guest) {
    zone::Say(guest, {"", "What will it be?"});
    zone::Ask(guest, {{{"", "Nothing"}, [](zone::Player& player) { zone::EndTalk(player); }},
                      {{"", "Loaves"}, [](zone::Player& player) {
                         zone::AskNumber(player, [](zone::Player& buyer, int) {
                           zone::AskText(buyer, [](zone::Player& named, const std::string&) {
                             zone::EndTalk(named, {"", "Thank you."});
                           });
                         });
                       }}});
  });
  Mark("greeting");
  Push(kWndSayDialog, kBtnNext);
  Mark("menu");
  Choose(1);
  Mark("number");
  Say("3");
  Mark("words");
  Say("Robin");
  Mark("farewell");
  Push(kWndSayDialog, kBtnNext);
  Mark("talk is over");

  zone::OpenShop(Me(), kWares);
  Mark("shopkeeper");
  Push(kWndChooseSellBuy, kBtnBuy);
  DragItem(kWndItemShop, goods::kApple, kWndItemPurchase);
  Mark("counting");
  Count("5");
  DragItem(kWndItemPurchase, goods::kApple, kWndItemShop, "2");
  Mark("purchase");
  Push(kWndItemPurchase, kBtnOk);
  Mark("bought");
  zone::OpenShop(Me(), kWares);
  Settle();
  Push(kWndChooseSellBuy, kBtnSell);
  DragItem(kWndItemShop, goods::kApple, kWndItemSell, "4");
  Mark("sale");
  Push(kWndItemSell, kBtnCancel);
  Mark("not sold");
  for (const int side : {kBtnBuy, kBtnSell}) {
    zone::OpenShop(Me(), kWares);
    Settle();
    Push(kWndChooseSellBuy, side);
    Press(kKeyEsc);
    Mark("left a shop by the key");
  }
  zone::ShowVillagersStall(Me(), false);
  Settle();
  Press(kKeyEsc);
  Mark("left a stall by the key");

  zone::OpenStorage(Me());
  Settle();
  DragItem(kWndItem, goods::kApple, kWndItemStore, "2");
  Mark("stored");
  Push(kWndItemStore, kBtnClose);
  Mark("storage closed");

  zone::ProposeTrade(server->zone->actors.begin()->second, Me());
  Mark("asked to trade");
  Push(kWndExchangeAccept, kBtnOk);
  DragItem(kWndItem, goods::kApple, kWndExchange, "4");
  Fill(kWndExchange, 0, "250");
  Press(kKeyEnter);
  Push(kWndExchange, kBtnOk);
  Me().Send(PacketBuilder(0x00EC).U8(1));  // the partner has locked
  Mark("offered");
  Push(kWndExchange, kBtnTrade);
  Mark("traded");

  Skip(3000);
  Drag(ItemAt(kWndItem, goods::kApple), {700, 300});
  Count("1");
  Mark("dropped");

  zone::ShowVillagersStall(Me(), false);
  Settle();
  DragItem(kWndMerchantItemShop, goods::kApple, kWndMerchantItemPurchase, "15");
  Push(kWndMerchantItemPurchase, kBtnOk);
  Mark("at a stall");
  Push(kWndMerchantItemPurchaseMSG, kBtnOk);
  Mark("bought at a stall");

  zone::Put(Me().own.cart, {goods::kBread, 6});
  zone::GiveCart(Me());
  zone::OfferVending(Me(), 3);
  Settle();
  Fill(kWndMerchantShopMake, 0, "Fresh");
  DragItem(kWndMerchantMirrorItem, goods::kBread, kWndMerchantShopMake, "5");
  Fill(kWndMerchantShopMake, 1, "1200");
  Press(kKeyEnter);
  Mark("laid out");
  Push(kWndMerchantShopMake, kBtnOk);
  Mark("own stall");
  Push(kWndMerchantItemMyShop, kBtnClose);
  Mark("own stall closed");

  zone::OfferBuyingStore(Me());
  Settle();
  DragItem(kWndMerchantMirrorItemBuyingStore, goods::kApple, kWndMerchantShopMakeBuyingStore);
  for (int field = 1; const char* text : {"900", "7", "30"}) Fill(kWndMerchantShopMakeBuyingStore, field++, text);
  Push(kWndMerchantShopMakeBuyingStore, kBtnOk);
  Mark("buying stall");
  Push(kWndMerchantItemMyShopBuyingStore, kBtnClose);
  Mark("buying stall closed");
  Watch();
}

TEST_F(WindowPlayback, CraftsAndCompany) {
  constexpr int kTame = 10000;
  for (const zone::Item& item : {zone::Item{goods::kIron, 4}, {goods::kRiverStone, 2}, {goods::kMossbackEgg}})
    Give(item);
  for (const int id : {goods::kCoat, goods::kBoots}) Give({.id = id, .isDamaged = true});
  Give({.id = goods::kCape, .isIdentified = false});
  zone::OfferRepair(Me());
  Settle();
  Record();
  Mark("repairs, from before the recording");
  Click(ItemAt(kWndItemRepair, goods::kBoots));
  Push(kWndItemRepair, kBtnOk);
  Mark("repaired");
  zone::OfferMaking(Me());
  Mark("recipes");
  DoubleClick(ItemAt(kWndMakeTargetList, goods::kHatchet));
  ShowTab(2);
  DragItem(kWndItem, goods::kRiverStone, kWndMakeTargetProcess);
  Mark("materials");
  Push(kWndMakeTargetProcess, kBtnOk);
  Mark("made");
  zone::OfferRefining(Me());
  Mark("weapons");
  Push(kWndWeaponRefine, kBtnOk);
  Mark("refined");
  zone::OfferIdentifying(Me());
  Mark("unknown things");
  Push(kWndItemIdentify, kBtnCancel);
  Mark("left unknown");

  zone::OfferEggs(Me());
  Mark("eggs");
  DoubleClick(Window(kWndPetEggList), 60, 40);
  Mark("hatched");
  zone::Adopt(Me(), zone::kHomunculus);
  zone::Adopt(Me(), zone::kMercenary);
  Mark("companions");

  for (const int trick : {0, 1}) {
    TalkTo(places::kShowman);
    Choose(4);
    Choose(trick);
    Mark("a skill's list");
    if (trick == 0) {
      Push(kWndChooseWarp, kBtnCancel);
    } else {
      DoubleClick(Window(kWndSpellList), 60, 40);
    }
    Mark("its end");
  }
  TalkTo(places::kShowman);
  Choose(3);
  Choose(0);
  Mark("invited");
  Push(kWndJoinPartyAccept, kBtnCancel);
  Mark("refused");

  Windows().ShowWindow(kWndShortCut, 1);
  ShowTab(0);
  Skip(600);
  Drag(ItemAt(kWndItem, goods::kApple), At(Window(kWndShortCut), 15, 15));
  ASSERT_EQ(Context().m_shortcutSlot[0].id, goods::kApple);
  Windows().m_chatText = "psst";
  Mode().SendMsg(MM_WHISPER, ToMsgArg("Wren"));
  Mark("a shortcut and a whisper");
  Me().Send(PacketBuilder(0x0097).Text("Jay", 24).U32(0).Raw("Good day.").U8(0));
  Mark("a whisper comes");
  ASSERT_TRUE(Windows().m_whisperWnds.contains("Jay"));
  Windows().m_whisperWnds["Jay"]->SendMsg(nullptr, UM_COMMAND, kBtnClose);
  Mark("whispered enough");
  Me().Send(PacketBuilder(0x00FA).U8(0));
  Mark("a party is formed");
  ASSERT_TRUE(IsOpen(kWndMessengerGroup));
  Push(kWndMessengerGroup, kBtnClose);
  Mark("its list closed");

  Windows().MakeWindow(kWndChatRoomMake);
  Say("Tea");
  ASSERT_TRUE(IsOpen(kWndChatRoom));
  Say("who would like a cup?");
  Mark("said in the room");
  Push(kWndChatRoom, kBtnClose);
  Mark("left the room");

  zone::Post(*server->zone, Context().m_charId, {.sender = "Wren", .title = "Meanwhile"});
  Me().Send(PacketBuilder(0x0260).U32(0));
  Mark("mail");
  DoubleClick(Window(kWndMailList), 100, 55);
  Settle();

  CNaviMgr::GetInstance().NavigateTo({.mapName = "meadow", .noWindow = 1, .x = 60, .y = 70});
  ASSERT_EQ(CNaviMgr::GetInstance().m_displayMode, CNaviMgr::kGuiding);
  Mark("a letter, and the guide");
  Push(kWndMailView, kBtnCancel);
  Mark("read");

  zone::StartTaming(Me());
  Settle();
  Mode().SendMsg(MM_USE_ON_ACTOR, kTame, Me().speaker);
  Mode().SendMsg(MM_END_TARGETING);
  Mark("taming");
  Watch();
}

TEST_F(WindowPlayback, KeepsToItsServerAndItsOptions) {
  Replay().m_options.fill(0);
  Record();
  Say("a secret");
  Windows().MakeWindow(kWndChatRoomMake);
  Say("Tea");
  Say("another secret");
  Mark("a room");
  Push(kWndChatRoom, kBtnClose);
  zone::OpenStorage(Me());
  Settle();
  DragItem(kWndItem, goods::kApple, kWndItemStore, "2");
  Mark("stored");
  EnterViewer();
  Replay().m_options.fill(1);

  const int ownServer = std::exchange(g_serverType, 4);
  Press(kKeyEnter);
  Step(3);
  EXPECT_EQ(boxes, std::vector<std::string>{GetMsgString(1970)});
  ASSERT_TRUE(IsOpen(kWndSelectReplayData));
  g_serverType = ownServer;

  Press(kKeyEnter);
  chat.clear();
  Play();
  PlayTo(scenes[0].time);
  ASSERT_TRUE(IsOpen(kWndChatRoom));
  EXPECT_EQ(DescribeWindows().find("secret"), std::string::npos);
  PlayTo(scenes[1].time);
  EXPECT_EQ(TakeChat().find("a secret"), std::string::npos);
  EXPECT_EQ(CountIn(Context().m_invenItemList, goods::kApple), 8);
  EXPECT_EQ(Context().m_storeItemList.Count(), 0);
  for (const int button : {148, 150, 152, 155}) Windows().Tell(kWndButtonsOfBasic, UM_COMMAND, button);
  for (const int id : {kWndNewChat, kWndShortCut, kWndItem, kWndEquip, kWndMessengerGroup}) {
    EXPECT_FALSE(IsOpen(id) && Window(id).IsShow()) << id;
  }
}

}  // namespace
