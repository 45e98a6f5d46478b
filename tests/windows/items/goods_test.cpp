// Goods go by mouse through every window that moves them, to the sample's server and back.
#include "ui/text/text_viewer.h"
#include "windows/goods_run.h"

namespace {

class Goods : public GoodsRun {
 protected:
  void OpenShop(ModeMessage side) {
    static constexpr int kWares[] = {goods::kBread, goods::kApple, goods::kPracticeSword};
    zone::OpenShop(Me(), kWares);
    Settle();
    Windows().DeleteWindow(kWndChooseSellBuy);
    Mode().SendMsg(side);
    Settle();
  }
};

TEST_F(Goods, AreUsedWornAndDropped) {
  DoubleClick(ItemAt(kWndItem, goods::kApple));
  EXPECT_EQ(Carried(goods::kApple), 9);

  Skip(3000);
  Drag(ItemAt(kWndItem, goods::kApple), {700, 300});
  ASSERT_TRUE(IsCounting());
  Press(kKeyEsc);
  Press(kKeyEnter);
  EXPECT_EQ(Carried(goods::kApple), 9) << "Esc had called the drop off";

  const struct {
    const char* typed;
    int left;
  } kDrops[] = {{"0", 9}, {"x", 9}, {"4", 5}, {"9999999999", 0}};
  for (const auto& [typed, left] : kDrops) {
    Skip(3000);
    Drag(ItemAt(kWndItem, goods::kApple), {700, 300});
    Count(typed);
    EXPECT_EQ(Carried(goods::kApple), left) << typed;
    EXPECT_EQ(Mode().m_dragInfo.kind, kDragNothing);
  }

  Give({goods::kStrawHat});
  ShowTab(1);
  DoubleClick(ItemAt(kWndItem, goods::kStrawHat));
  EXPECT_EQ(Carried(goods::kStrawHat), 0);
  EXPECT_TRUE(zone::FindWorn(Me(), goods::kHead));

  Give({goods::kBread, 3});
  ShowTab(0);
  Skip(3000);
  Drag(ItemAt(kWndItem, goods::kBread), {700, 300});
  ASSERT_TRUE(IsCounting());
  Windows().ToggleInterface();
  EXPECT_FALSE(IsCounting());
  EXPECT_EQ(Mode().m_dragInfo.kind, kDragNothing);
}

TEST_F(Goods, AnEggTellsWhoLivesInIt) {
  Give({goods::kMossbackEgg});
  Context().m_petClass = 1234;
  ShowTab(Context().GetItemByIndex(Me().own.items.rbegin()->first).IsEquipType() ? 1 : 2);
  Click(ItemAt(kWndItem, goods::kMossbackEgg), true);
  Settle();
  const std::string text = Find<UITextViewer>(kWndItemCollection).GetAllText();
  EXPECT_NE(text.find("Level : 5"), std::string::npos) << text;
  EXPECT_EQ(Context().m_petClass, 1234) << "the pet that is out stays what it is";
}

TEST_F(Goods, AreBoughtAndSold) {
  const int money = Context().m_money, price = goods::Find(goods::kApple)->price;
  OpenShop(MM_CHOOSE_BUY);
  DragItem(kWndItemShop, goods::kApple, kWndItemPurchase, "5");
  DragItem(kWndItemPurchase, goods::kApple, kWndItemShop, "2");
  Press(kKeyEnter);
  EXPECT_EQ(Carried(goods::kApple), 10);
  Push(kWndItemPurchase, kBtnOk);
  EXPECT_EQ(Carried(goods::kApple), 13);
  EXPECT_EQ(Context().m_money, money - 3 * price);
  EXPECT_FALSE(IsOpen(kWndItemShop) || Mode().m_npcInteraction);

  for (const int button : {kBtnCancel, kBtnOk}) {
    OpenShop(MM_CHOOSE_SELL);
    DragItem(kWndItemShop, goods::kApple, kWndItemSell, "4");
    Push(kWndItemShop, kCheckBox);
    Push(kWndItemSell, button);
    EXPECT_EQ(Carried(goods::kApple), button == kBtnOk ? 9 : 13);
    EXPECT_FALSE(IsOpen(kWndItemShop) || Mode().m_npcInteraction);
    Windows().m_isDragAll = 0;
  }

  zone::OpenPointShop(Me());
  Settle();
  DoubleClick(ItemAt(kWndItemShop, goods::kFeather));
  Count("2");
  for (const char* freePoints : {"1.000", "1000"}) {  // he has none
    Fill(kWndItemPurchase, 0, freePoints);
    Push(kWndItemPurchase, kBtnOk);
    EXPECT_EQ(Carried(goods::kFeather), 0) << "paid with other points than he meant";
  }
  Fill(kWndItemPurchase, 0, "0");
  Push(kWndItemPurchase, kBtnOk);
  EXPECT_EQ(Carried(goods::kFeather), 2);

  Give({goods::kRiverStone, 3});
  zone::OpenBarter(Me());
  Settle();
  Windows().m_isDragAll = 1;
  DragItem(kWndItemShop2, goods::kRiverStone, kWndItemSell2);
  answerBox = [] { return kBtnYes; };
  Push(kWndItemSell2, kBtnOk);
  EXPECT_EQ(Carried(goods::kIron), 3);
  EXPECT_FALSE(IsOpen(kWndItemShop2) || IsOpen(kWndItemSell2));
}

TEST_F(Goods, GoRoundStorageAndCart) {
  constexpr int kBtnUsables = 500, kBtnSearch = 507;
  zone::Bag& stored = server->zone->records.storages[Me().id];
  for (const goods::Item& item : goods::kItems) {
    if (item.id != goods::kApple && item.kind != goods::kFood) zone::Put(stored, {item.id});
  }
  zone::GiveCart(Me());
  zone::OpenStorage(Me());
  Settle();
  Windows().MakeWindow(kWndMerchantItem)->Move(20, 400);
  Push(kWndItemStore, kBtnUsables);
  DragItem(kWndItem, goods::kApple, kWndItemStoreSub, "8");
  DragItem(kWndItemStoreSub, goods::kApple, kWndMerchantItem, "5");
  DragItem(kWndMerchantItem, goods::kApple, kWndItemStore, "1");
  DragItem(kWndMerchantItem, goods::kApple, kWndItem, "2");
  DragItem(kWndItem, goods::kApple, kWndMerchantItem, "1");
  Push(kWndItemStore, kBtnSearch);
  Window(kWndItemStoreFind).Move(700, 200);
  Fill(kWndItemStoreFind, 0, "APPLE");
  EXPECT_EQ(Windows().Get<UIItemBaseWnd>(kWndItemStoreFind)->CountShownItems(), 1);
  DragItem(kWndItemStoreFind, goods::kApple, kWndItem, "1");
  EXPECT_EQ(Carried(goods::kApple), 4);
  EXPECT_EQ(CountIn(Context().m_storeItemList, goods::kApple), 3);
  EXPECT_EQ(CountIn(Context().m_cartItemList, goods::kApple), 3);

  // A move that gets no answer blocks nothing for long.
  Me().isAtStorage = false;
  DragItem(kWndItem, goods::kApple, kWndItemStore, "1");
  Me().isAtStorage = true;
  Wait(1100);
  DragItem(kWndItem, goods::kApple, kWndItemStore, "1");
  EXPECT_EQ(Carried(goods::kApple), 3);

  Push(kWndItemStore, kBtnClose);
  EXPECT_FALSE(IsOpen(kWndItemStore) || IsOpen(kWndItemStoreSub) || IsOpen(kWndItemStoreFind));
  zone::OpenStorage(Me());
  Settle();
  EXPECT_TRUE(IsOpen(kWndItemStoreSub) && IsOpen(kWndItemStoreFind) && !IsOpen(kWndItemStoreSub + 1));

  // A change of map takes the windows away without closing them.
  Push(kWndItemStore, kBtnSearch);
  Windows().RemoveAllWindowsExceptChat();
  Windows().MakeWindow(kWndItemStore);
  EXPECT_TRUE(IsOpen(kWndItemStoreSub) && !IsOpen(kWndItemStoreFind));
}

TEST_F(Goods, AskHowManyOnlyWhileTheyMayGo) {
  OpenShop(MM_CHOOSE_SELL);
  DragItem(kWndItemShop, goods::kApple, kWndItemSell);
  ASSERT_TRUE(IsCounting());
  Push(kWndItemSell, kBtnCancel);
  EXPECT_FALSE(IsCounting());

  zone::Put(server->zone->records.storages[Me().id], {goods::kBread, 5});
  zone::OpenStorage(Me());
  Settle();
  DragItem(kWndItemStore, goods::kBread, kWndItem);
  ASSERT_TRUE(IsCounting());
  Push(kWndItemStore, kBtnClose);
  EXPECT_FALSE(IsCounting());
}

TEST_F(Goods, AWeaponJustStoredIsAmongTheWeapons) {
  constexpr int kArmour = kWndItemStoreSub + 3, kWeapons = kWndItemStoreSub + 4;
  Give({goods::kHatchet});
  zone::OpenStorage(Me());
  Settle();
  for (const int view : {kArmour, kWeapons}) Windows().MakeWindow(view);
  const auto shown = [this](int view) { return Windows().Get<UIItemBaseWnd>(view)->CountShownItems(); };
  const int armour = shown(kArmour), weapons = shown(kWeapons);
  const ITEM_INFO hatchet = Context().GetItemByIdText(std::to_string(goods::kHatchet), false);
  Mode().SendMsg(MM_INVEN_TO_STORE, hatchet.m_itemIndex, 1);
  Settle();
  EXPECT_EQ(shown(kArmour), armour);
  EXPECT_EQ(shown(kWeapons), weapons + 1);
}

TEST_F(Goods, AreTraded) {
  constexpr int kBtnTrade = 500, kAccept = 3;
  const int money = Context().m_money;
  for (const int lastButton : {+kBtnCancel, kBtnTrade}) {
    zone::ProposeTrade(server->zone->actors.begin()->second, Me());
    Settle();
    Windows().DismissWindow(kWndExchangeAccept);
    Mode().SendMsg(MM_TRADE_ANSWER, kAccept);
    Settle();
    EXPECT_TRUE(Context().m_isExchanging);
    DragItem(kWndItem, goods::kApple, kWndExchange, "4");
    Push(kWndExchange, kBtnTrade);  // too early
    Fill(kWndExchange, 0, "250");
    Press(kKeyEnter);
    Push(kWndExchange, kBtnOk);
    DragItem(kWndItem, goods::kApple, kWndExchange);
    EXPECT_FALSE(IsCounting());
    Me().Send(PacketBuilder(0x00EC).U8(1));  // the partner has locked
    Settle();
    Push(kWndExchange, lastButton);
    EXPECT_EQ(Carried(goods::kApple), lastButton == kBtnTrade ? 7 : 10);
    EXPECT_EQ(Context().m_money, lastButton == kBtnTrade ? money - 250 : money);
    EXPECT_FALSE(IsOpen(kWndExchange) || Context().m_isExchanging);
  }
}

TEST_F(Goods, AreLaidOutInOwnStalls) {
  zone::Put(Me().own.cart, {goods::kBread, 6});
  zone::GiveCart(Me());
  zone::OfferVending(Me(), 3);
  Settle();
  Fill(kWndMerchantShopMake, 0, "Fresh");
  DragItem(kWndMerchantMirrorItem, goods::kBread, kWndMerchantShopMake, "5");
  DragItem(kWndMerchantShopMake, goods::kBread, kWndMerchantMirrorItem, "1");
  Push(kWndMerchantShopMake, kBtnOk);
  EXPECT_FALSE(Me().stall) << "no price yet";
  Fill(kWndMerchantShopMake, 1, "1200");
  Press(kKeyEnter);
  Push(kWndMerchantShopMake, kBtnOk);
  ASSERT_TRUE(Me().stall);
  EXPECT_EQ(Me().stall->title, "Fresh");
  EXPECT_EQ(Me().stall->offers.at(0).count, 4);
  EXPECT_EQ(Me().stall->offers.at(0).price, 1200);
  Push(kWndMerchantItemMyShop, kBtnClose);
  EXPECT_FALSE(Me().stall || Mode().m_npcInteraction || IsOpen(kWndMerchantMirrorItem));

  zone::OfferBuyingStore(Me());
  Settle();
  DragItem(kWndMerchantMirrorItemBuyingStore, goods::kApple, kWndMerchantShopMakeBuyingStore);
  for (int field = 1; const char* text : {"900", "7", "30"}) Fill(kWndMerchantShopMakeBuyingStore, field++, text);
  Push(kWndMerchantShopMakeBuyingStore, kBtnOk);
  ASSERT_TRUE(Me().stall);
  EXPECT_EQ(Me().stall->moneyLimit, 900);
  EXPECT_EQ(Me().stall->offers.at(0).count, 30);
  EXPECT_NE(TakeChat().find("7 x 30|"), std::string::npos);
  Push(kWndMerchantItemMyShopBuyingStore, kBtnClose);
  EXPECT_FALSE(Me().stall || Mode().m_npcInteraction || IsOpen(kWndMerchantShopMakeBuyingStore));
}

TEST_F(Goods, AreBoughtAndSoldAtStalls) {
  const int money = Context().m_money;
  zone::ShowVillagersStall(Me(), false);
  Settle();
  DragItem(kWndMerchantItemShop, goods::kApple, kWndMerchantItemPurchase, "15");
  DragItem(kWndMerchantItemShop, goods::kApple, kWndMerchantItemPurchase, "15");  // it has only 20
  Push(kWndMerchantItemPurchase, kBtnOk);
  Press(kKeyEnter);
  EXPECT_EQ(Carried(goods::kApple), 10);
  Push(kWndMerchantItemPurchaseMSG, kBtnOk);
  EXPECT_EQ(Carried(goods::kApple), 30);
  EXPECT_FALSE(IsOpen(kWndMerchantItemShop) || Mode().m_npcInteraction);

  zone::ShowVillagersStall(Me(), true);
  Settle();
  DragItem(kWndMerchantMirrorItemBuyingStoreSell, goods::kApple, kWndMerchantItemPurchaseBuyingStore, "9");  // wants 5
  Push(kWndMerchantItemPurchaseBuyingStore, kBtnOk);
  EXPECT_EQ(Carried(goods::kApple), 25);
  EXPECT_EQ(Context().m_money, money - 20 * 5 + 5 * 4);
  EXPECT_FALSE(IsOpen(kWndMerchantItemShopBuyingStore) || Mode().m_npcInteraction);
}

TEST_F(Goods, AreTakenBackByADoubleClick) {
  const auto pick = [this](int windowId, std::string_view count) {
    DoubleClick(ItemAt(windowId, goods::kApple));
    Count(count);
  };
  OpenShop(MM_CHOOSE_SELL);
  pick(kWndItemShop, "10");
  pick(kWndItemSell, "7");
  EXPECT_EQ(CountIn(Context().m_shopItemList, goods::kApple), 7);
  Push(kWndItemSell, kBtnOk);
  EXPECT_EQ(Carried(goods::kApple), 7);

  zone::ShowVillagersStall(Me(), true);
  Settle();
  for (int twice = 0; twice < 2; ++twice) pick(kWndMerchantMirrorItemBuyingStoreSell, "3");  // it wants 5
  pick(kWndMerchantItemPurchaseBuyingStore, "1");
  EXPECT_EQ(CountIn(Context().m_merchantMirrorItemList, goods::kApple), 3);
  Push(kWndMerchantItemPurchaseBuyingStore, kBtnOk);
  EXPECT_EQ(Carried(goods::kApple), 3);
}

TEST_F(Goods, AreMadeRepairedAndRefined) {
  Give({goods::kIron, 4});
  Give({goods::kRiverStone, 2});
  Give({goods::kOldCoin, 1});
  zone::OfferMaking(Me());
  Settle();
  DoubleClick(ItemAt(kWndMakeTargetList, goods::kHatchet));
  ShowTab(2);
  for (const int stuff : {goods::kIron, goods::kRiverStone, goods::kRiverStone, goods::kOldCoin, goods::kOldCoin}) {
    DragItem(kWndItem, stuff, kWndMakeTargetProcess);
  }
  Push(kWndMakeTargetProcess, kBtnOk);
  EXPECT_EQ(Carried(goods::kRiverStone), 1);
  const auto getHatchet = [] { return Context().GetItemByIdText(std::to_string(goods::kHatchet), false); };
  EXPECT_EQ(getHatchet().m_refine, 2);

  zone::OfferRefining(Me());
  Settle();
  Push(kWndWeaponRefine, kBtnOk);
  EXPECT_EQ(getHatchet().m_refine, 3);

  for (const int id : {goods::kCoat, goods::kBoots}) Give({.id = id, .isDamaged = true});
  zone::OfferRepair(Me());
  Settle();
  Click(ItemAt(kWndItemRepair, goods::kBoots));
  Push(kWndItemRepair, kBtnOk);
  EXPECT_TRUE(Context().GetItemByIdText(std::to_string(goods::kCoat), false).m_isDamaged);
  EXPECT_FALSE(Context().GetItemByIdText(std::to_string(goods::kBoots), false).m_isDamaged);
}

TEST_F(Goods, AreJoinedAndSearchedFor) {
  zone::OfferMerging(Me());
  Settle();
  for (const int pile : {0, 1}) Click(ItemAt(kWndMergeItem, goods::kAcornCap, pile));
  Push(kWndMergeItem, kBtnOk);
  EXPECT_EQ(Carried(goods::kAcornCap), 6);
  EXPECT_EQ(Context().GetInvenItemCount(), 2);

  Me().speaker = 4711;
  zone::ListStalls(Me());
  Settle();
  Click(ItemAt(kWndSerachStoreInfo, goods::kApple));
  EXPECT_EQ(Context().m_storeSearch.ownerId, 4711);
  Push(kWndSerachStoreInfo, kBtnClose);
  EXPECT_FALSE(Context().m_storeSearch.isWndShown);
}

}  // namespace
