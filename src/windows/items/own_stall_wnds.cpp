// The player's own stall: what he could lay out, how he sets it up, and what is left of it while it is open.
#include <algorithm>
#include <string>

#include "app/home_text.h"
#include "app/modes/mode_messages.h"
#include "app/playback.h"
#include "base/tagged_chunk.h"
#include "base/text.h"
#include "data/client_context.h"
#include "game/gone_items.h"
#include "game/notices.h"
#include "replay/replay_mgr.h"
#include "ui/ask_mode.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"
#include "windows/items/item_base_wnd.h"
#include "windows/items/item_drops.h"
#include "windows/items/window_faces.h"
#include "windows/items/windows.h"

namespace {

// The snapshot has brought the lists.
bool IsReplayRestored() { return CReplayMgr::GetInstance().GetState() == CReplayMgr::kPaused; }

class UIMerchantMirrorItemWnd : public UIItemBaseWnd {
 public:
  enum Kind { kToVend, kToAskFor, kToSell };

  explicit UIMerchantMirrorItemWnd(Kind kind) : m_kind(kind) {}

  void OnCreate(int cx, int cy) override {
    m_title = m_kind == kToAskFor ? HomeText("살 수 있는 물건", "What you can ask for")
                                  : HomeText("팔 수 있는 물건", "What you can sell");
    ShowItems(CClientContext::GetInstance().m_merchantMirrorItemList,
              {.dragKind = m_kind == kToSell ? kDragSellMirror : kDragMirror}, {cx, cy});
  }

  Bytes GetWndState() override { return m_kind == kToSell ? ChunkWriter(21400).Take() : Bytes(); }

  void Fill() {
    constexpr void (ClientItems::*kBuilders[])() = {
        &ClientItems::BuildMirrorFromCart, &ClientItems::BuildMirrorFromInven, &ClientItems::BuildMirrorForBuyingStore};
    if (!IsReplayRestored()) (CClientContext::GetInstance().*kBuilders[m_kind])();
    RefreshItems();
  }

 private:
  void OnTakeLayout(const WndInfo& /*info*/) override { StepAside(kWndMerchantItemShopBuyingStore); }

  std::string GetFooterText() const override {
    return std::string(HomeText("끌어 놓거나 두 번 누르세요.", "Drag an item over, or double-click it."));
  }

  void OnItemChosen(const ITEM_INFO& /*item*/, int number) override {
    constexpr WindowId kPartners[] = {kWndMerchantShopMake, kWndMerchantShopMakeBuyingStore,
                                      kWndMerchantItemPurchaseBuyingStore};
    DropOn(kPartners[m_kind], number);
  }

  const Kind m_kind;
};

class UIMerchantShopMakeWnd : public UIItemBaseWnd, public ShopMakeFace {
 public:
  explicit UIMerchantShopMakeWnd(bool isBuying) : m_isBuying(isBuying) {}

  void OnCreate(int cx, int cy) override {
    constexpr int kTitleBytes = 79, kDigits = 10, kGrey = 232;
    const CClientContext& context = CClientContext::GetInstance();
    m_title = m_isBuying ? HomeText("구매 좌판 열기", "Open a buying stall") : HomeText("좌판 열기", "Open a stall");
    m_name = MakeEdit(*this, kFieldX, 22, cx - kFieldX - 8, 16, kTitleBytes, kGrey);
    m_name->SetText(context.m_shopTitle);
    if (m_isBuying) m_limit = MakeEdit(*this, kFieldX, 42, 90, 16, kDigits, kGrey);
    m_price = MakeEdit(*this, kFieldX, cy - 47, 90, 16, kDigits, kGrey);
    if (m_isBuying) m_count = MakeEdit(*this, 220, cy - 47, 50, 16, kDigits, kGrey);
    MakeFooterButtons();
    ShowItems(context.m_merchantShopMakeItemList, {.form = kPricedRows,
                                                   .dragKind = m_isBuying ? kDragOwnBuyingStall : kDragOwnStall,
                                                   .top = m_isBuying ? 61 : 40,
                                                   .bottom = kFooterHeight + 22});
    UIWindowMgr::GetInstance().SetFocusEdit(m_name);
  }

  void OnDraw() override {
    UIItemBaseWnd::OnDraw();
    TextOut(8, m_name->m_y + 2, HomeText("이름", "Title"));
    TextOut(8, m_price->m_y + 2, HomeText("낱개 값", "Price"));
    if (!m_isBuying) return;
    TextOut(8, m_limit->m_y + 2, HomeText("쓸 돈", "Budget"));
    TextOut(m_count->m_x - 42, m_count->m_y + 2, HomeText("수량", "Count"));
  }

  // The fields write into the selected row as the player types.
  void OnProcess() override {
    const int number = GetSelectedNumber();
    if (number < 0 || g_isReplayPlayback) return;
    const ITEM_INFO item = GetShownItem(number);
    const int price = ReadTypedNumber(m_price->GetText());
    const int count = m_isBuying ? ReadTypedNumber(m_count->GetText(), kMostInOrder) : item.m_count;
    if (price == item.m_secondPrice && count == item.m_count) return;
    CClientContext::GetInstance().SetMerchantShopMakePrice(GetListPosition(number), price);
    CClientContext::GetInstance().SetMerchantShopMakeCount(GetListPosition(number), count);
    Invalidate();
  }

  Bytes GetWndState() override { return ChunkWriter(m_isBuying ? 21350 : 21300).Take(); }

  void PrintBuyList() override {
    const CClientContext& context = CClientContext::GetInstance();
    Chat("---------- BUY LIST ----------", kChatCyan);
    for (const ITEM_INFO& item : context.m_merchantShopMakeItemList) {
      Chat(FormatToString("%s: %s x %d", item.GetDisplayName(), FormatMoney(item.m_secondPrice), item.m_count),
           kChatCyan);
    }
    Chat(FormatToString(HomeText("가진 돈: %s", "Your money: %s"), FormatMoney(context.m_money)), kChatCyan);
    Chat("------------------------------", kChatCyan);
  }

  void Begin() {
    if (!IsReplayRestored()) CClientContext::GetInstance().ClearMerchantShopMakeList();
    RefreshItems();
    UIWindowMgr::GetInstance().MakeWindow(GetMirrorId());
  }

 private:
  static constexpr int kFieldX = 60;

  WindowId GetMirrorId() const { return m_isBuying ? kWndMerchantMirrorItemBuyingStore : kWndMerchantMirrorItem; }
  void OnItemChosen(const ITEM_INFO& /*item*/, int number) override { DropOn(GetMirrorId(), number); }

  std::string GetFooterText() const override {
    const CClientContext& context = CClientContext::GetInstance();
    return FormatToString("%d / %d", CountShownItems(),
                          m_isBuying ? context.m_buyingStoreSlotCount : context.m_vendingSlotCount);
  }

  void OnItemSelected(const ITEM_INFO& item) override {
    m_price->SetText(item.m_secondPrice > 0 ? std::to_string(item.m_secondPrice) : "");
    if (m_isBuying) m_count->SetText(std::to_string(item.m_count));
    UIWindowMgr::GetInstance().SetFocusEdit(m_price);
  }

  MsgArg OnMessage(const Message& message) override {
    const int before = CountShownItems();
    const MsgArg result = UIItemBaseWnd::OnMessage(message);
    if (message.id == UM_REFRESHITEM && CountShownItems() > before) Select(CountShownItems() - 1);
    return result;
  }

  // Empty when the stall may open.
  std::string_view FindFault(int limit) {
    const CClientContext& context = CClientContext::GetInstance();
    const ItemList& goods = context.m_merchantShopMakeItemList;
    if (m_name->GetText().empty()) return HomeText("좌판의 이름을 적으세요.", "Give your stall a title.");
    if (goods.IsEmpty()) return HomeText("물건을 하나 이상 올리세요.", "Put at least one item on the list.");
    for (const ITEM_INFO& item : goods) {
      if (item.m_secondPrice <= 0) return HomeText("값이 없는 물건이 있습니다.", "An item has no price yet.");
      if (item.m_count <= 0) return HomeText("수량이 없는 물건이 있습니다.", "An item has no count yet.");
    }
    if (m_isBuying && (limit <= 0 || limit > context.m_money)) {
      return HomeText("가진 돈 안에서 쓸 돈을 정하세요.", "Set a budget that you can pay.");
    }
    return {};
  }

  void OnCommand(const Command& command) override {
    if (command.id == kBtnCancel) return Close();
    if (command.id != kBtnOk || g_isReplayPlayback) return;
    OnProcess();
    const int limit = m_isBuying ? ReadTypedNumber(m_limit->GetText()) : 0;
    if (const std::string_view fault = FindFault(limit); !fault.empty()) return ChatRaised(fault, kChatRed);
    const CClientContext& context = CClientContext::GetInstance();
    if (!m_isBuying && RefuseGoneItems(context.m_cartItemList, context.m_merchantShopMakeItemList)) return;
    const std::string name = m_name->GetText();
    RecordUITextAction(kBtnOk, name);
    AskMode(GetRequest(), ToMsgArg(name.c_str()), 1, limit);
    if (m_isBuying) return;  // one that is refused may be set up differently
    m_isAnswered = true;
    Close();
  }

  void Undo() override { AskServer(GetRequest(), ToMsgArg(""), 0); }
  ModeMessage GetRequest() const { return m_isBuying ? MM_REQ_OPENBUYINGSTORE : MM_REQ_OPENSTORE; }

  const bool m_isBuying;
  UIEditCtrl *m_name = nullptr, *m_limit = nullptr, *m_price = nullptr, *m_count = nullptr;
};

class UIMerchantItemMyShopWnd : public UIItemBaseWnd {
 public:
  explicit UIMerchantItemMyShopWnd(bool isBuying) : m_isBuying(isBuying) {}

  void OnCreate(int cx, int cy) override {
    const CClientContext& context = CClientContext::GetInstance();
    m_title = context.m_shopTitle.empty() ? HomeText("내 좌판", "Your stall") : context.m_shopTitle;
    Pinned(MakeButton(*this, "btn_close", kBtnClose, cx - 59, cy - 24), kMovesRight | kMovesDown);
    ShowItems(context.m_merchantMyShopItemList, {.form = kPricedRows}, {cx, cy});
  }

  Bytes GetWndState() override { return ChunkWriter(m_isBuying ? 21050 : 21000).Take(); }

 private:
  std::string GetFooterText() const override {
    return m_isBuying ? FormatToString(HomeText("남은 돈: %s", "Budget left: %s"), FormatMoney(m_moneyLeft)) : "";
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id == UM_SETMONEYLIMIT) {
      m_moneyLeft = message.a;
      Invalidate();
    }
    return UIItemBaseWnd::OnMessage(message);
  }

  void OnCommand(const Command& command) override {
    if (command.id != kBtnClose) return;
    AskServer(m_isBuying ? MM_CLOSE_OWN_BUYING_STORE : MM_CLOSE_OWN_STORE);
    Close();
    CClientContext::GetInstance().ClearMerchantMyShopList();
    AskMode(MM_CLOSE_NPC_WINDOWS);
  }

  const bool m_isBuying;
  std::int64_t m_moneyLeft = 0;
};

}  // namespace

void AddOwnStallWnds() {
  using Mirror = UIMerchantMirrorItemWnd;
  const auto fill = [](UIWindow* window) { static_cast<Mirror*>(window)->Fill(); };
  const auto begin = [](UIWindow* window) { static_cast<UIMerchantShopMakeWnd*>(window)->Begin(); };
  AddWindowSpec({.id = kWndMerchantMirrorItem,
                 .make = New<Mirror, Mirror::kToVend>,
                 .info = kMerchantMirrorItemInfo,
                 .afterMake = fill});
  AddWindowSpec({.id = kWndMerchantMirrorItemBuyingStore,
                 .make = New<Mirror, Mirror::kToAskFor>,
                 .info = kBuyingStoreMirrorItemInfo,
                 .afterMake = fill});
  AddWindowSpec({.id = kWndMerchantMirrorItemBuyingStoreSell,
                 .make = New<Mirror, Mirror::kToSell>,
                 .info = kBuyingStoreMirrorSellListInfo,
                 .afterMake = fill});
  AddWindowSpec({.id = kWndMerchantShopMake,
                 .make = New<UIMerchantShopMakeWnd, false>,
                 .size = {280, 220},
                 .info = kMerchantShopMakeInfo,
                 .closeFirst = {kWndMerchantMirrorItem},
                 .afterMake = begin});
  AddWindowSpec({.id = kWndMerchantShopMakeBuyingStore,
                 .make = New<UIMerchantShopMakeWnd, true>,
                 .size = {330, 249},
                 .info = kBuyingStoreMakeInfo,
                 .closeAfter = {kWndMerchantMirrorItemBuyingStore},
                 .afterMake = begin});
  AddWindowSpec(
      {.id = kWndMerchantItemMyShop, .make = New<UIMerchantItemMyShopWnd, false>, .info = kMerchantItemMyShopInfo});
  AddWindowSpec({.id = kWndMerchantItemMyShopBuyingStore,
                 .make = New<UIMerchantItemMyShopWnd, true>,
                 .info = kBuyingStoreItemMyShopInfo});
}
