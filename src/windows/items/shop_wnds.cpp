// A shopkeeper's goods, and beside them what the player has chosen to buy, to sell or to hand in.
#include <algorithm>
#include <optional>

#include "app/home_text.h"
#include "app/messages.h"
#include "app/modes/mode_messages.h"
#include "app/playback.h"
#include "base/tagged_chunk.h"
#include "data/client_context.h"
#include "game/notices.h"
#include "ui/ask_mode.h"
#include "ui/make_controls.h"
#include "ui/window_ref.h"
#include "windows/items/item_base_wnd.h"
#include "windows/items/item_drops.h"
#include "windows/items/windows.h"

namespace {

constexpr Size kLeastShopSize{280, 120};
enum ShopSide { kShopSells, kShopBuys };

// No answer of the server ends the visit, and the player can't walk while it lasts.
void LeaveShop() {
  CClientContext::GetInstance().ClearShopItemLists();
  AskMode(MM_CLOSE_NPC_WINDOWS);
}

void CompareWithWorn(const ITEM_INFO& item) {
  UIWindowMgr::GetInstance().Tell(kWndItemParamChangeDisplay, UM_COMPAREITEM, ToMsgArg(item.m_itemName.c_str()),
                                  item.m_isIdentified);
}

void RestoreShopWnd(int windowId, ShopSide side) {
  UIWindowMgr::GetInstance().MakeWindow(windowId);
  UIWindowMgr::GetInstance().Tell(windowId, UM_SETMODE, side);
}

class UIItemShopWnd : public UIItemBaseWnd {
 public:
  void OnCreate(int /*cx*/, int cy) override {
    MakeCloseButton();
    m_dragAll = Pinned(MakeCheckBox(*this, HomeText("묻지 않고 모두 옮기기", "Move whole piles"), kCheckBox, 8, cy - 20,
                                    UIWindowMgr::GetInstance().m_isDragAll),
                       kMovesDown);
    ShowItems(CClientContext::GetInstance().m_shopItemList,
              {.form = HasPrices() ? kPricedRows : kRows, .dragKind = kDragShopGoods, .comparesWithWorn = HasPrices()},
              kLeastShopSize);
    SetSide(kShopSells, false);
  }

 private:
  bool HasPrices() const { return m_id == kWndItemShop; }

  void SetSide(ShopSide side, bool takesPoints) {
    m_side = side;
    m_takesPoints = takesPoints;
    m_title = side == kShopSells ? HomeText("상점", "Shop") : HomeText("내놓을 수 있는 것", "What you can offer");
    m_dragAll->SetShow(side == kShopBuys);
    RefreshItems();
  }

  std::string GetFooterText() const override {
    const CClientContext& context = CClientContext::GetInstance();
    if (!m_takesPoints) return {};
    return FormatToString(HomeText("포인트: %s   무료 포인트: %s", "Points: %s   Free points: %s"),
                          FormatMoney(context.m_cashPoints), FormatMoney(context.m_freePoints));
  }

  void OnItemSelected(const ITEM_INFO& item) override { CompareWithWorn(item); }

  void OnItemChosen(const ITEM_INFO& /*item*/, int number) override {
    DropOn(!HasPrices() ? kWndItemSell2 : m_side == kShopBuys ? kWndItemSell : kWndItemPurchase, number);
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id == UM_SETMODE) SetSide(message.a == kShopBuys ? kShopBuys : kShopSells, message.b == 1);
    return UIItemBaseWnd::OnMessage(message);
  }

  void OnCommand(const Command& command) override {
    if (command.id == kCheckBox) {
      UIWindowMgr::GetInstance().m_isDragAll = command.value != 0;
      m_dragAll->SetState(command.value != 0);
    } else if (command.id == kBtnClose) {
      Close();
    }
  }

  void Undo() override {
    if (HasPrices()) LeaveShop();
  }

  ShopSide m_side = kShopSells;
  bool m_takesPoints = false;
  UICheckBox* m_dragAll = nullptr;
};

using UIItemShopWnd2 = UIItemShopWnd;  // its id tells it apart

class UIItemPurchaseWnd : public UIItemBaseWnd {
 public:
  void OnCreate(int cx, int /*cy*/) override {
    constexpr int kDigits = 10;
    m_title = HomeText("살 물건", "To buy");
    MakeFooterButtons("btn_buy");
    m_freePoints = Pinned(MakeEdit(*this, cx - 66, 1, 60, 15, kDigits), kMovesRight);
    m_freePoints->SetShow(0);
    ShowItems(CClientContext::GetInstance().m_purchaseItemList,
              {.form = kPricedRows, .dragKind = kDragPurchase, .comparesWithWorn = true}, kLeastShopSize);
  }

  void OnDraw() override {
    UIItemBaseWnd::OnDraw();
    const std::string_view label = HomeText("쓸 무료 포인트", "Free points to use");
    if (m_takesPoints) TextOut(m_freePoints->m_x - GetTextWidth(label) - 4, 3, label);
  }

  Bytes GetWndState() override { return ChunkWriter(20700).Take(); }

 private:
  void RestoreWndState(ByteSpan /*state*/) override { RestoreShopWnd(kWndItemShop, kShopSells); }
  std::string GetFooterText() const override { return FormatTotal(CClientContext::GetInstance().GetPurchaseTotal()); }
  void OnItemSelected(const ITEM_INFO& item) override { CompareWithWorn(item); }
  void OnItemChosen(const ITEM_INFO& /*item*/, int number) override { DropOn(kWndItemShop, number); }

  MsgArg OnMessage(const Message& message) override {
    if (message.id == UM_SETMODE) {
      m_takesPoints = message.a == 1;
      m_freePoints->SetShow(m_takesPoints);
      Invalidate();
    }
    return UIItemBaseWnd::OnMessage(message);
  }

  void OnCommand(const Command& command) override {
    if (command.id == kBtnOk && !m_takesPoints) AskServer(MM_BUY_ITEMS);
    if (command.id == kBtnOk && m_takesPoints && !BuyWithPoints()) return;
    if (command.id == kBtnOk || command.id == kBtnCancel) Close();
  }

  // Paid points would stand in for the free ones that he hasn't got.
  bool BuyWithPoints() {
    const CClientContext& context = CClientContext::GetInstance();
    const std::optional<std::int64_t> typed = ReadTypedSum(m_freePoints->GetText());
    if (!typed) return false;
    const std::int64_t freePoints = std::min(*typed, context.GetPurchaseTotal());
    if (freePoints > context.m_freePoints) {
      ChatRaised(HomeText("무료 포인트가 모자랍니다.", "You don't have so many free points."), kChatRed);
      return false;
    }
    AskServer(MM_BUY_WITH_POINTS, freePoints);
    return true;
  }

  void Undo() override { LeaveShop(); }

  bool m_takesPoints = false;
  UIEditCtrl* m_freePoints = nullptr;
};

class UIItemSellWnd : public UIItemBaseWnd {
 public:
  void OnCreate(int /*cx*/, int /*cy*/) override {
    m_title = HomeText("팔 물건", "To sell");
    MakeFooterButtons("btn_sell");
    ShowItems(CClientContext::GetInstance().m_sellItemList, {.form = kPricedRows, .dragKind = kDragSale},
              kLeastShopSize);
  }

  Bytes GetWndState() override { return ChunkWriter(20750).Take(); }

 private:
  void RestoreWndState(ByteSpan /*state*/) override { RestoreShopWnd(kWndItemShop, kShopBuys); }
  void OnItemChosen(const ITEM_INFO& /*item*/, int number) override { DropOn(kWndItemShop, number); }

  std::string GetFooterText() const override {
    return FormatTotal(CClientContext::GetInstance().m_sellItemList.GetTotalPrice());
  }

  void OnCommand(const Command& command) override {
    if (command.id == kBtnOk) {
      if (CClientContext::GetInstance().IsSellListValid()) {
        AskServer(MM_SELL_ITEMS);
      } else {
        ChatRaised(GetMsgString(kTextDealFailed), kChatRed);
      }
    }
    if (command.id == kBtnOk || command.id == kBtnCancel) Close();
  }

  void Undo() override { LeaveShop(); }
};

// What is handed in to be mixed. The server waits for an answer, however the window closes.
class UIItemSellWnd2 : public UIItemBaseWnd {
 public:
  void OnCreate(int /*cx*/, int /*cy*/) override {
    m_title = HomeText("맡길 물건", "To hand in");
    MakeFooterButtons();
    ShowItems(CClientContext::GetInstance().m_sellItemList, {.form = kRows, .dragKind = kDragSale}, kLeastShopSize);
  }

  Bytes GetWndState() override { return ChunkWriter(kState).I32(kKindTag, m_kind).Take(); }

 private:
  static constexpr std::uint16_t kState = 20800, kKindTag = 20802;

  void RestoreWndState(ByteSpan state) override {
    for (ChunkReader reader(state, kState); const auto chunk = reader.Next();) {
      if (chunk->tag == kKindTag) m_kind = chunk->Reader().I32();
    }
    RestoreShopWnd(kWndItemShop2, kShopBuys);
  }

  void OnItemChosen(const ITEM_INFO& /*item*/, int number) override { DropOn(kWndItemShop2, number); }

  MsgArg OnMessage(const Message& message) override {
    if (message.id == UM_REFRESHITEM && message.a != 0) m_kind = static_cast<int>(message.a);
    return UIItemBaseWnd::OnMessage(message);
  }

  void OnCommand(const Command& command) override {
    constexpr int kReallyMix = 1584, kQuestion = 2;
    const CClientContext& context = CClientContext::GetInstance();
    if (command.id == kBtnCancel) Close();
    if (command.id != kBtnOk || context.m_sellItemList.IsEmpty()) return;
    const WindowRef self(this);
    const bool isSure = g_isReplayPlayback || NoticeBox(GetMsgString(kReallyMix), kQuestion) == kBtnYes;
    if (!self || !isSure) return;
    m_isAnswered = context.IsSellListValid();
    if (m_isAnswered) {
      AskServer(MM_MIX_ACCEPT, m_kind);
    } else {
      ChatRaised(GetMsgString(kTextDealFailed), kChatRed);
    }
    Close();
  }

  void Undo() override { AskServer(MM_MIX_CANCEL, m_kind); }

  int m_kind = 0;
};

}  // namespace

void AddShopWnds() {
  AddWindowSpec({.id = kWndItemShop, .make = New<UIItemShopWnd>, .info = kItemShopInfo});
  AddWindowSpec({.id = kWndItemPurchase,
                 .make = New<UIItemPurchaseWnd>,
                 .info = kItemPurchaseInfo,
                 .closeAfter = {kWndItemParamChangeDisplay},
                 .afterMake = [](UIWindow*) { UIWindowMgr::GetInstance().MakeWindow(kWndItemParamChangeDisplay); }});
  AddWindowSpec({.id = kWndItemSell, .make = New<UIItemSellWnd>, .info = kItemSellInfo});
  AddWindowSpec(
      {.id = kWndItemShop2, .make = New<UIItemShopWnd2>, .info = kItemShopInfo, .closeAfter = {kWndItemSell2}});
  AddWindowSpec({.id = kWndItemSell2,
                 .make = New<UIItemSellWnd2>,
                 .info = kItemSellInfo,
                 .closeAfter = {kWndItemShop2},
                 .afterClose = [] { CClientContext::GetInstance().ClearShopItemLists(); }});
}
