// Another player's stall, and what the visitor buys from it or sells to it.
#include <string>

#include "app/home_text.h"
#include "app/modes/mode_messages.h"
#include "base/tagged_chunk.h"
#include "base/text.h"
#include "data/client_context.h"
#include "game/gone_items.h"
#include "game/notices.h"
#include "ui/ask_mode.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"
#include "windows/items/item_base_wnd.h"
#include "windows/items/item_drops.h"
#include "windows/items/windows.h"

namespace {

void LeaveStall() {
  AskMode(MM_CLOSE_STORE_WINDOWS);
  CClientContext::GetInstance().ClearMerchantLists();
}

class UIMerchantItemShopWnd : public UIItemBaseWnd {
 public:
  explicit UIMerchantItemShopWnd(bool isBuying) : m_isBuying(isBuying) {}

  void OnCreate(int cx, int cy) override {
    m_title = m_isBuying ? HomeText("이 좌판이 사는 물건", "This stall buys")
                         : HomeText("이 좌판이 파는 물건", "This stall sells");
    MakeCloseButton();
    ShowItems(CClientContext::GetInstance().m_merchantShopItemList,
              {.form = kPricedRows, .dragKind = m_isBuying ? kDragNothing : kDragStallGoods}, {cx, cy});
  }

  Bytes GetWndState() override {
    if (!m_isBuying) return ChunkWriter(kVendingState).Take();
    return ChunkWriter(kBuyingState).I32(kOwnerTag, m_ownerId).I32(kLimitTag, m_moneyLimit).Take();
  }

  std::int64_t GetMoneyLimit() const { return m_moneyLimit; }

 private:
  enum Tag : std::uint16_t { kVendingState = 21200, kBuyingState = 21250, kOwnerTag = 21252, kLimitTag };

  void RestoreWndState(ByteSpan state) override {
    for (ChunkReader reader(state, kBuyingState); const auto chunk = reader.Next();) {
      if (chunk->tag == kOwnerTag) m_ownerId = chunk->Reader().U32();
      if (chunk->tag == kLimitTag) m_moneyLimit = chunk->Reader().U32();
    }
  }

  std::string GetFooterText() const override {
    return m_isBuying ? FormatToString(HomeText("남은 돈: %s", "Budget left: %s"), FormatMoney(m_moneyLimit)) : "";
  }

  void OnItemChosen(const ITEM_INFO& /*item*/, int number) override { DropOn(kWndMerchantItemPurchase, number); }

  MsgArg OnMessage(const Message& message) override {
    if (message.id == UM_SETNAID) m_ownerId = static_cast<std::uint32_t>(message.a);
    if (message.id == UM_SETMONEYLIMIT) {
      m_moneyLimit = static_cast<std::uint32_t>(message.a);
      Invalidate();
    }
    return UIItemBaseWnd::OnMessage(message);
  }

  void Undo() override { LeaveStall(); }

  const bool m_isBuying;
  std::uint32_t m_ownerId = 0, m_moneyLimit = 0;
};

class UIMerchantItemPurchaseWnd : public UIItemBaseWnd {
 public:
  explicit UIMerchantItemPurchaseWnd(bool isSelling) : m_isSelling(isSelling) {}

  void OnCreate(int cx, int cy) override {
    m_title = m_isSelling ? HomeText("팔 물건", "To sell") : HomeText("살 물건", "To buy");
    MakeFooterButtons(m_isSelling ? "btn_sell" : "btn_buy");
    ShowItems(CClientContext::GetInstance().m_merchantItemList, {.form = kPricedRows, .dragKind = kDragStallPurchase},
              {cx, cy});
  }

  Bytes GetWndState() override { return ChunkWriter(m_isSelling ? 21150 : 21100).Take(); }

 private:
  void OnTakeLayout(const WndInfo& /*info*/) override { StepAside(kWndMerchantItemShopBuyingStore); }
  std::string GetFooterText() const override { return FormatTotal(CClientContext::GetInstance().GetMerchantTotal()); }

  void OnItemChosen(const ITEM_INFO& /*item*/, int number) override {
    DropOn(m_isSelling ? kWndMerchantMirrorItemBuyingStoreSell : kWndMerchantItemShop, number);
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id == UM_SETNAID) {
      m_ownerId = message.a;
      m_shopId = message.b;
      CClientContext::GetInstance().ClearMerchantItemList();
      RefreshItems();
    }
    // The question was about another sum.
    if (message.id == UM_REFRESHITEM) UIWindowMgr::GetInstance().DeleteWindow(kWndMerchantItemPurchaseMSG);
    return UIItemBaseWnd::OnMessage(message);
  }

  void Sell() {
    const CClientContext& context = CClientContext::GetInstance();
    const auto* stall = UIWindowMgr::GetInstance().Get<UIMerchantItemShopWnd>(kWndMerchantItemShopBuyingStore);
    if (stall && context.GetMerchantTotal() > stall->GetMoneyLimit()) {
      return ChatRaised(HomeText("이 좌판에는 그만한 돈이 없습니다.", "This stall can't pay that much."), kChatRed);
    }
    if (!RefuseGoneItems(context.m_invenItemList, context.m_merchantItemList)) {
      AskServer(MM_SELL_TO_BUYING_STORE, m_ownerId, m_shopId);
    }
    Close();
  }

  void Undo() override { LeaveStall(); }

  void OnCommand(const Command& command) override {
    if (command.id == kBtnOk && CountShownItems() > 0) {
      if (m_isSelling) return Sell();
      UIWindowMgr::GetInstance().MakeWindow(kWndMerchantItemPurchaseMSG);
    }
    if (command.id == kBtnYes) AskServer(MM_BUY_FROM_STORE, m_ownerId, m_shopId);
    if (command.id == kBtnYes || command.id == kBtnCancel) Close();
  }

  const bool m_isSelling;
  MsgArg m_ownerId = 0, m_shopId = 0;
};

// Players set their own prices, so the sum is shown once more.
class UIMerchantItemPurchaseMSGWnd : public UIFrameWnd {
 public:
  void OnCreate(int /*cx*/, int /*cy*/) override { MakeOkCancel(*this); }

  void OnDraw() override {
    const CClientContext& context = CClientContext::GetInstance();
    DrawBody(DrawTitleBar(true, HomeText("구매 확인", "Your purchase")));
    DrawButtonBar();
    TextOut(20, 32, HomeText("이 값에 사시겠습니까?", "Do you want to buy at this price?"));
    DrawSum(62, HomeText("합계", "Total"), context.GetMerchantTotal());
    DrawSum(84, HomeText("가진 돈", "Your money"), context.m_money);
  }

 private:
  void DrawSum(int y, std::string_view label, std::int64_t amount) {
    const std::string sum = FormatMoney(amount);
    TextOut(20, y, label);
    TextOutDena(amount, sum, m_w - 20 - GetTextWidth(sum), y);
  }

  void OnCommand(const Command& command) override {
    if (command.id != kBtnOk && command.id != kBtnCancel) return;
    RecordCommand(command);
    Close();
    if (command.id == kBtnOk) UIWindowMgr::GetInstance().Tell(kWndMerchantItemPurchase, UM_COMMAND, kBtnYes);
  }
};

}  // namespace

void AddStallVisitWnds() {
  AddWindowSpec({.id = kWndMerchantItemShop, .make = New<UIMerchantItemShopWnd, false>, .info = kMerchantItemShopInfo});
  AddWindowSpec({.id = kWndMerchantItemShopBuyingStore,
                 .make = New<UIMerchantItemShopWnd, true>,
                 .size = {350, 120},
                 .info = kBuyingStoreItemShopInfo});
  AddWindowSpec({.id = kWndMerchantItemPurchase,
                 .make = New<UIMerchantItemPurchaseWnd, false>,
                 .info = kMerchantItemPurchaseInfo,
                 .closeAfter = {kWndMerchantItemPurchaseMSG}});
  AddWindowSpec({.id = kWndMerchantItemPurchaseBuyingStore,
                 .make = New<UIMerchantItemPurchaseWnd, true>,
                 .info = kBuyingStoreItemSellInfo});
  AddWindowSpec({.id = kWndMerchantItemPurchaseMSG,
                 .make = New<UIMerchantItemPurchaseMSGWnd>,
                 .size = {300, 150},
                 .place = PlaceCentre,
                 .closeWhenMade = {kWndMerchantItemPurchaseMSG}});
}
