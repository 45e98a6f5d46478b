// The server gives a free index to the next thing at once. While a dialog is open, what it shows makes room for
// another: the answer must not go to that one.
#include <functional>
#include <utility>

#include "base/text.h"
#include "net/packet.h"
#include "windows/goods_run.h"

namespace {

struct Swap {
  const char* what = "";
  zone::Item shown{}, other{};  // the second comes into the index of the first
  std::function<void()> choose{}, answer{};
  int request = 0;
  const char* cancel = "";  // what the server hears in its place; empty: nothing
  bool isInCart = false;
};

class SwappedGoods : public GoodsRun {
 protected:
  static constexpr int kCardIndex = 2, kIndex = 4;

  void SetUp() override {
    GoodsRun::SetUp();
    zone::GiveCart(Me());
  }

  void LayOut(const Swap& swap) {
    const auto& [inBag, inCart] = swap.isInCart ? std::pair(swap.other, swap.shown) : std::pair(swap.shown, swap.other);
    Me().own.items = {{kCardIndex, {goods::kOwletCard}}, {3, {goods::kCoat}}, {kIndex, inBag}};
    Me().own.cart = {{2, {goods::kFeather}}, {3, {goods::kLens}}, {kIndex, inCart}};
    Context().ClearInvenAndEquip();
    Context().ClearCartItemList();
    zone::SendInventory(Me());
    zone::SendCart(Me());
    Skip(3000);
    Settle();
  }

  void Move(ModeMessage message, const ItemList& from, const zone::Item& item) {
    Mode().SendMsg(message, from.ByName(std::to_string(item.id)).m_itemIndex, item.count);
    Settle();
  }

  void Exchange(const Swap& swap) {
    const ItemList &bag = Context().m_invenItemList, &cart = Context().m_cartItemList;
    const auto take = [&](const zone::Item& item) { Move(MM_CART_TO_INVEN, cart, item); };
    const auto stow = [&](const zone::Item& item) { Move(MM_INVEN_TO_CART, bag, item); };
    if (swap.isInCart) {
      take(swap.shown);
      stow(swap.other);
    } else {
      stow(swap.shown);
      take(swap.other);
    }
  }

  std::string TakeHeard(int id) {
    std::string heard;
    for (const Bytes& request : std::exchange(server->zoneRequests, {})) {
      if (Packet(request).Id() != id) continue;
      const ByteSpan fields = Packet(request).Slice(2).Data();
      for (const std::uint8_t byte : fields) heard += FormatToString("%02X", byte);
      heard += '|';
    }
    return heard;
  }

  void OfferForSale() {
    zone::OpenShop(Me(), {});
    Settle();
    Windows().DeleteWindow(kWndChooseSellBuy);
    Mode().SendMsg(MM_CHOOSE_SELL);
    Settle();
  }

  void TradeWithVillager() {
    zone::ProposeTrade(server->zone->actors.begin()->second, Me());
    Settle();
    Push(kWndExchangeAccept, kBtnOk);
  }

  void PickFirst(int windowId) {
    Settle();
    Click(Window(windowId), 60, 50);
  }
};

TEST_F(SwappedGoods, GetNoAnswerThatWasMeantForOthers) {
  const auto push = [this](int windowId) { return [=, this] { Push(windowId, kBtnOk); }; };
  const auto pick = [this](int windowId, void (*offer)(zone::Player&)) {
    return [=, this] {
      offer(Me());
      PickFirst(windowId);
    };
  };
  const auto askForTargets = [this](int cardIndex) {
    return [=, this] {
      Mode().SendMsg(MM_CARD_TARGETS_REQ, cardIndex);
      PickFirst(kWndItemComposition);
    };
  };
  answerBox = [] { return kBtnYes; };

  const Swap kSwaps[] = {
      {"a sale",
       {goods::kHatchet},
       {goods::kHuntersBow},
       [this] {
         OfferForSale();
         DragItem(kWndItemShop, goods::kHatchet, kWndItemSell);
       },
       push(kWndItemSell),
       0x00C9},
      {"a barter",
       {goods::kRiverStone},
       {goods::kOldCoin},
       [this] {
         zone::OpenBarter(Me());
         Settle();
         DragItem(kWndItemShop2, goods::kRiverStone, kWndItemSell2);
       },
       push(kWndItemSell2),
       0x0867,
       "0C000100000000000000|"},
      {"what is identified",
       {.id = goods::kHatchet, .isIdentified = false},
       {.id = goods::kMallet, .isIdentified = false},
       pick(kWndItemIdentify, [](zone::Player& player) { zone::OfferIdentifying(player); }),
       push(kWndItemIdentify),
       0x0178,
       "FFFF|"},
      {"what takes a card",
       {goods::kPracticeSword},
       {goods::kFruitKnife},
       askForTargets(kCardIndex),
       push(kWndItemComposition),
       0x017C,
       "FFFFFFFF|"},
      {"the card",
       {goods::kMossbackCard},
       {goods::kIron},
       askForTargets(kIndex),
       push(kWndItemComposition),
       0x017C,
       "FFFFFFFF|"},
      {"an egg",
       {goods::kMossbackEgg},
       {goods::kStrawHat},
       pick(kWndPetEggList, zone::OfferEggs),
       push(kWndPetEggList),
       0x01A7},
      {"what is repaired",
       {.id = goods::kBoots, .isDamaged = true},
       {.id = goods::kCape, .isDamaged = true},
       pick(kWndItemRepair, zone::OfferRepair),
       push(kWndItemRepair),
       0x01FD,
       "FFFF0000000000000000000000|"},
      {"what is refined",
       {.id = goods::kHatchet, .refinement = 4},
       {goods::kHatchet},
       pick(kWndWeaponRefine, zone::OfferRefining),
       push(kWndWeaponRefine),
       0x0222,
       "FFFFFFFF|"},
      {"what binds itself",
       {goods::kStrawHat},
       {goods::kWreath},
       [this] {
         Context().m_invenItemList.Find(kIndex)->m_wearMark = 1;
         Mode().SendMsg(MM_WEAR_EQUIP, kIndex, goods::kHead);
       },
       push(kWndYourItem),
       0x00A9},
      {"what is dropped by the pile",
       {goods::kApple, 9},
       {goods::kBread, 9},
       [this] {
         Drag(ItemAt(kWndItem, goods::kApple), {700, 300});
       },
       [this] { Count("4"); },
       0x089E},
      {"what is dragged",
       {goods::kApple},
       {goods::kBread},
       [this] {
         MoveMouse(ItemAt(kWndItem, goods::kApple));
         HoldButtons(true);
         MoveMouse({700, 300});
       },
       [this] { HoldButtons(false); },
       0x089E},
      {"a buying stall",
       {goods::kApple, 9},
       {goods::kBread, 9},
       [this] {
         zone::ShowVillagersStall(Me(), true);
         Settle();
         DragItem(kWndMerchantMirrorItemBuyingStoreSell, goods::kApple, kWndMerchantItemPurchaseBuyingStore, "3");
       },
       push(kWndMerchantItemPurchaseBuyingStore),
       0x0883},
      {"the own stall",
       {goods::kBread, 6},
       {goods::kPracticeSword},
       [this] {
         zone::OfferVending(Me(), 3);
         Settle();
         Fill(kWndMerchantShopMake, 0, "Fresh");
         DragItem(kWndMerchantMirrorItem, goods::kBread, kWndMerchantShopMake, "1");
         Fill(kWndMerchantShopMake, 1, "70");
       },
       push(kWndMerchantShopMake),
       0x01B2,
       "",
       true},
  };
  for (const Swap& swap : kSwaps) {
    SCOPED_TRACE(swap.what);
    LayOut(swap);
    swap.choose();
    Exchange(swap);
    const ItemList& list = swap.isInCart ? Context().m_cartItemList : Context().m_invenItemList;
    ASSERT_EQ(list.ByIndex(kIndex).GetItemId(), swap.other.id);
    TakeChat();
    TakeHeard(0);
    swap.answer();
    Settle();
    EXPECT_EQ(TakeHeard(swap.request), swap.cancel);
    EXPECT_NE(TakeChat(), "") << "the player has to be told";
  }
}

// Two piles are marked; then the first makes room for a knife.
TEST_F(SwappedGoods, AreNotJoined) {
  LayOut({.shown = {goods::kApple}, .other = {goods::kFruitKnife}});
  zone::Lose(Me(), kIndex, 1);
  zone::OfferMerging(Me());
  Settle();
  for (const int pile : {0, 1}) Click(ItemAt(kWndMergeItem, goods::kAcornCap, pile));
  Exchange({.shown = {goods::kAcornCap, 3}, .other = {goods::kFruitKnife}});
  EXPECT_EQ(Windows().Get<UIItemBaseWnd>(kWndMergeItem)->CountShownItems(), 1);
  ItemAt(kWndMergeItem, goods::kAcornCap);
  TakeHeard(0);
  Push(kWndMergeItem, kBtnOk);
  EXPECT_EQ(TakeHeard(0x096E), "");
}

TEST_F(SwappedGoods, AreNotTakenForAmmunition) {
  LayOut({.shown = {goods::kReedArrow}, .other = {goods::kIron}});
  Mode().SendMsg(MM_WEAR_EQUIP_ARROW, kIndex, goods::kQuiver);
  Settle();
  ASSERT_EQ(Context().m_ammoIndex, kIndex);
  zone::Lose(Me(), kIndex, 1);
  Give({goods::kApple});
  Skip(3000);
  Drag(ItemAt(kWndItem, goods::kApple), {700, 300});
  EXPECT_EQ(Carried(goods::kApple), 0);
}

// Shops, stalls and their set-ups use common lists, and the post common marks: the first gives way, and the second
// shows its own goods.
TEST_F(SwappedGoods, AreNotMixedWithAnotherDialogs) {
  enum Name { kShop, kShopkeeper, kBarter, kTrade, kStall, kBuyersStall, kSetup, kBuyersSetup, kMail, kAuction };
  const struct {
    std::function<void()> open;
    int window, goods, cancel = 0;  // the request that calls it off
  } kDialogs[] = {
      {[this] { OfferForSale(); }, kWndItemSell, kWndItemShop},
      {[this] { zone::OpenShop(Me(), {}); }, kWndChooseSellBuy, kWndChooseSellBuy},
      {[this] { zone::OpenBarter(Me()); }, kWndItemSell2, kWndItemShop2, 0x0867},
      {[this] { TradeWithVillager(); }, kWndExchange, kWndExchange},
      {[this] { zone::ShowVillagersStall(Me(), false); }, kWndMerchantItemPurchase, kWndMerchantItemShop},
      {[this] { zone::ShowVillagersStall(Me(), true); }, kWndMerchantItemPurchaseBuyingStore,
       kWndMerchantMirrorItemBuyingStoreSell},
      {[this] { zone::OfferVending(Me(), 3); }, kWndMerchantShopMake, kWndMerchantMirrorItem, 0x01B2},
      {[this] { zone::OfferBuyingStore(Me()); }, kWndMerchantShopMakeBuyingStore, kWndMerchantMirrorItemBuyingStore,
       0x092C},
      {[this] { Me().Send(PacketBuilder(0x0260).U32(0)); }, kWndMailList, kWndMailList},
      {[this] { zone::OpenAuction(Me()); }, kWndAuction, kWndAuction},
  };
  constexpr std::pair<Name, Name> kPairs[] = {
      {kShop, kBarter},
      {kBarter, kShop},
      {kBarter, kShopkeeper},
      {kBarter, kTrade},
      {kStall, kBuyersStall},
      {kBuyersStall, kStall},
      {kSetup, kBuyersStall},
      {kBuyersStall, kSetup},
      {kBuyersSetup, kBuyersStall},
      {kBuyersStall, kBuyersSetup},
      {kBuyersSetup, kSetup},
      {kMail, kAuction},
      {kAuction, kMail},
  };
  for (const auto& [earlier, later] : kPairs) {
    SCOPED_TRACE(std::to_string(earlier) + " and " + std::to_string(later));
    LayOut({.shown = {goods::kRiverStone, 3}, .other = {goods::kHatchet}});
    Give({goods::kApple, 9});
    const auto &first = kDialogs[earlier], &second = kDialogs[later];
    first.open();
    Settle();
    ASSERT_TRUE(IsOpen(first.window) && IsOpen(first.goods));
    TakeHeard(0);
    second.open();
    Settle();
    EXPECT_FALSE(IsOpen(first.window) || IsOpen(first.goods));
    EXPECT_EQ(!TakeHeard(first.cancel).empty(), first.cancel != 0);
    ASSERT_TRUE(IsOpen(second.window) && IsOpen(second.goods));
    const auto* goods = Windows().Get<UIItemBaseWnd>(second.goods);
    EXPECT_TRUE(!goods || goods->CountShownItems() > 0);
    for (const int id : {second.window, second.goods}) Windows().DeleteWindow(id);
    Mode().SendMsg(MM_CLOSE_NPC_WINDOWS);
  }
}

}  // namespace
