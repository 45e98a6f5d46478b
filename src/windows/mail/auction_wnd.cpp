// The auction house: search and bid, put an item up, watch the own sales and bids.
#include <algorithm>
#include <iterator>
#include <optional>

#include "app/home_text.h"
#include "app/modes/mode_messages.h"
#include "base/text.h"
#include "data/client_context.h"
#include "game/notices.h"
#include "ui/interface_bitmap.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"
#include "windows/info/show_info.h"
#include "windows/items/item_base_wnd.h"
#include "windows/items/item_drops.h"
#include "windows/items/window_faces.h"
#include "windows/mail/counter_wnd.h"
#include "windows/mail/windows.h"

namespace {

class UIAuctionWnd : public UICounterWnd, public AuctionFace {
 public:
  // The item that is to be sold lies with the server already.
  void TakeItemBack() {
    if (IsThere(m_item)) AskServer(MM_AUCTION_RESET);
    m_item = {};
  }

 private:
  enum Page { kSearch, kRegister, kOwnSales, kOwnBids };
  enum Kind { kAll, kByName = 4, kByNumber = 5 };
  enum Button { kBtnKind = 1, kBtnSearch, kBtnPrevious, kBtnFurther, kBtnBid, kBtnRegister, kBtnWithdraw, kBtnEnd };
  struct Words {
    const char *korean, *english;
  };
  static constexpr Words kKinds[] = {{"전체", "All"},    {"무기", "Weapons"}, {"방어구", "Armour"},
                                     {"기타", "Others"}, {"이름", "Name"},    {"경매 번호", "Number"}};
  static constexpr int kRows = 7, kPitch = 36, kRowsTop = 90;
  static constexpr int kPriceX = 210, kEndX = 376, kPersonX = 456;
  static constexpr Point kSlot{150, 70};

  struct Search {
    int kind = kAll, number = 0;
    std::string name{};
  };

  static CClientContext& Context() { return CClientContext::GetInstance(); }

  void OnCreate(int cx, int cy) override {
    const int footer = cy - 24;
    MakeCloseButton();
    MakeTabs({HomeText("찾기", "Search"), HomeText("등록", "Sell"), HomeText("내 경매", "My sales"),
              HomeText("내 입찰", "My bids")});
    m_scrollBar = MakeScrollBar(*this, cx - 15, kRowsTop, kRows * kPitch);

    On(kSearch, MakeButton(*this, {"basic_interface\\txtbox_btn", kEndingsAbc}, kBtnKind, 84, 46));
    m_wantedEdit = On(kSearch, MakeField(112, 48, 160, 23));
    On(kSearch, MakeButton(*this, "mail\\btn_search", kBtnSearch, 278, 46));
    On(kSearch, MakeButton(*this, "btn_back", kBtnPrevious, 4, footer));
    On(kSearch, MakeButton(*this, "btn_next", kBtnFurther, 106, footer));
    m_bidEdit = On(kSearch, MakeField(cx - 140, footer + 2, 90, 10));
    On(kSearch, MakeButton(*this, "mail\\btn_bid", kBtnBid, cx - 46, footer));

    m_priceEdit = On(kRegister, MakeField(150, 124, 100, 10));
    m_instantEdit = On(kRegister, MakeField(150, 150, 100, 10));
    m_hoursEdit = On(kRegister, MakeField(150, 176, 30, 2));
    m_hoursEdit->SetText("24");
    On(kRegister, MakeButton(*this, "mail\\btn_register", kBtnRegister, cx - 66, footer));

    On(kOwnSales, MakeButton(*this, "mail\\btn_withdraw", kBtnWithdraw, cx - 132, footer));
    On(kOwnSales, MakeButton(*this, "mail\\btn_end", kBtnEnd, cx - 66, footer));

    Context().m_auctionPage = {};
    Context().m_isMailRequestPending = 0;
    Open(kSearch);
  }

  // Its list is on the way.
  void Open(int page) {
    UIWindowMgr::GetInstance().DeleteWindow(kWndImgMenu);
    Context().m_auctionList.clear();
    m_scrollBar->SetRows(0, kRows);
    m_selectedId.reset();
    ShowPage(page);
  }

  void OnPageChosen(int page) override {
    if (page == m_page) return;
    TakeItemBack();
    Open(page);
    RequestList(1);
  }

  void OnCommand(const Command& command) override {
    switch (command.id) {
      case kBtnKind:
        return OfferKinds();
      case kBtnSearch:
        return BeginSearch();
      case kBtnPrevious:
        return TurnTo(m_listPage - 1);
      case kBtnFurther:
        return TurnTo(m_listPage + 1);
      case kBtnBid:
        return Bid();
      case kBtnRegister:
        return Register();
      case kBtnWithdraw:
        return CloseLot(MM_AUCTION_WITHDRAW);
      case kBtnEnd:
        return CloseLot(MM_AUCTION_END);
      default:
        return UICounterWnd::OnCommand(command);
    }
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id == UM_REFRESH && message.a) TakeList(static_cast<int>(message.b));
    if (message.id == UM_REFRESH) TakeVerdict();
    if (message.id == UM_IMGMENU_SELECTED) ChooseKind(message.a);
    if (message.id == UM_ENTER && message.sender == m_wantedEdit) BeginSearch();
    return UICounterWnd::OnMessage(message);
  }

  // ---- Searching ----

  void OfferKinds() {
    UIWindowMgr& windows = UIWindowMgr::GetInstance();
    if (windows.DeleteWindow(kWndImgMenu)) return;
    std::string strip = GetPicturePath("mail\\kinds");
    if (!GetInterfaceBitmap(strip)) {
      std::vector<std::string> names;
      for (const Words& kind : kKinds) names.emplace_back(HomeText(kind.korean, kind.english));
      return OpenMenu(names);
    }
    UIWindow* menu = windows.MakeWindow(kWndImgMenu);
    if (!menu) return;
    strip.resize(strip.rfind('.'));
    menu->SendMsg(this, UM_SETINFO, false, std::ssize(kKinds), ToMsgArg(strip.c_str()));
    menu->SendMsg(this, UM_SETOWNERID, m_id);
    menu->Move(m_x + 8, m_y + 67);
  }

  void ChooseKind(MsgArg kind) {
    if (kind < 0 || kind >= std::ssize(kKinds) || m_page != kSearch) return;
    m_kind = static_cast<int>(kind);
    m_wantedEdit->SetText({});
    if (m_kind < kByName) {
      BeginSearch();
    } else {
      UIWindowMgr::GetInstance().SetFocusEdit(m_wantedEdit);
    }
  }

  void BeginSearch() {
    const std::string& wanted = m_wantedEdit->GetText();
    if (!wanted.empty() && m_kind != kByNumber) m_kind = kByName;
    m_search = {m_kind, m_kind == kByNumber ? ReadTypedNumber(wanted) : 0, wanted};
    RequestList(1);
    Invalidate();
  }

  // One page at a time: the answer doesn't tell which one it is.
  void TurnTo(int listPage) {
    if (m_askedListPage == 0 && listPage >= 1 && listPage <= m_listPages) RequestList(listPage);
  }

  void RequestList(int listPage) {
    if (m_page == kRegister) return;
    m_askedListPage = listPage;
    if (m_page != kSearch) return AskServer(MM_AUCTION_OWN, m_page == kOwnBids);
    const bool isByName = m_search.kind == kByName;
    Context().m_auctionPage = {isByName ? kAll : m_search.kind, m_search.number};
    AskServer(MM_AUCTION_SEARCH, m_search.kind, isByName ? ToMsgArg(m_search.name.c_str()) : m_search.number, listPage);
  }

  // A bid that was taken brings the first page of a search unasked, and that without the name.
  void TakeList(int pages) {
    const bool isAsked = m_askedListPage != 0;
    m_listPage = isAsked ? m_askedListPage : 1;
    m_listPages = std::max(pages, 1);
    m_askedListPage = 0;
    if (!isAsked && (m_page != kSearch || m_search.kind == kByName)) {
      Context().m_auctionList.clear();
      RequestList(1);
    }
    m_scrollBar->SetRows(static_cast<int>(Context().m_auctionList.size()), kRows);
    m_scrollBar->SetPos(0);
  }

  // ---- The lots ----

  const AuctionRecord* GetLot(int row) const {
    const std::vector<AuctionRecord>& lots = Context().m_auctionList;
    const std::size_t index = m_scrollBar->GetPos() + row;
    return m_page != kRegister && row < kRows && index < lots.size() ? &lots[index] : nullptr;
  }
  const AuctionRecord* FindLotAt(int y) const { return y < kRowsTop ? nullptr : GetLot((y - kRowsTop) / kPitch); }

  bool RequireSelection() const {
    const auto isSelected = [this](const AuctionRecord& lot) { return lot.id == m_selectedId; };
    if (std::ranges::any_of(Context().m_auctionList, isSelected)) return true;
    ChatRaised(HomeText("먼저 경매를 골라 주세요.", "Choose an auction first."), kChatRed);
    return false;
  }

  // The field offers the least bid that has a chance.
  void OnLBtnDown(int x, int y) override {
    UIWindowMgr::GetInstance().DeleteWindow(kWndImgMenu);
    const AuctionRecord* lot = FindLotAt(y);
    if (!lot) return UICounterWnd::OnLBtnDown(x, y);
    m_selectedId = lot->id;
    m_bidEdit->SetText(std::to_string(std::int64_t{lot->price} + !lot->bidder.empty()));
  }

  void OnRBtnDown(int x, int y) override {
    if (m_page == kRegister) DescribeSlot(kSlot, m_item, {x, y});
    if (const AuctionRecord* lot = FindLotAt(y)) ShowItemInfo(lot->item);
  }

  void Bid() {
    if (!RequireSelection()) return;
    if (const auto bid = ReadTypedPayment(m_bidEdit->GetText())) AskServer(MM_AUCTION_BID, *m_selectedId, *bid);
  }

  void CloseLot(ModeMessage request) {
    if (!RequireSelection()) return;
    AskServer(request, *m_selectedId);
    RequestList(1);
  }

  // ---- Selling ----

  void DragAndDrop(int /*x*/, int /*y*/, DragInfo* drag) override {
    if (m_page != kRegister || Context().m_isMailRequestPending) return EndItemDrag();
    TakeOneFromInventory(m_id, *drag, [this](const ITEM_INFO& item) {
      TakeItemBack();
      m_item = item;
      AskServer(MM_AUCTION_ITEM, item.m_itemIndex, 1);
      Invalidate();
    });
  }

  void ClearRegisterItem() override {
    m_item = {};
    SendMsg(this, UM_REFRESH);
  }

  bool IsToRegister(int index) const override { return IsThere(m_item) && m_item.m_itemIndex == index; }

  void Register() {
    if (Context().m_isMailRequestPending) return;
    const int price = ReadTypedNumber(m_priceEdit->GetText()), instantPrice = ReadTypedNumber(m_instantEdit->GetText());
    const int hours = ReadTypedNumber(m_hoursEdit->GetText());
    if (!IsThere(m_item) || price == 0 || instantPrice < price || hours == 0) {
      return ChatRaised(HomeText("물건과 시작가, 그보다 낮지 않은 즉시 구매가, 시간을 정해 주세요.",
                                 "It takes an item, a first bid, an instant price not below it, and the hours."),
                        kChatRed);
    }
    m_isRegistering = true;
    Context().m_isMailRequestPending = 1;
    AskServer(MM_AUCTION_REGISTER, price, instantPrice, hours);
  }

  // Only the chat is told how it went. An item that was accepted can't be taken back, and a refused one comes home.
  void TakeVerdict() {
    if (m_isRegistering && !Context().m_isMailRequestPending) {
      m_isRegistering = false;
      TakeItemBack();
    }
    InvalidateAll();
  }

  // ---- Drawing ----

  void OnDraw() override {
    DrawCounter(HomeText("경매장", "Auction"));
    TextOut(170, m_h - 20, std::string(HomeText("가진 데나: ", "Your Dena: ")) + FormatMoney(Context().m_money));
    if (m_page == kRegister) return DrawForm();
    if (m_page == kSearch) {
      DrawBox(8, 48, 76, 16, Rgb(236, 236, 236));
      TextOut(12, 49, HomeText(kKinds[m_kind].korean, kKinds[m_kind].english));
      const std::string pages = GetEllipsisText(FormatToString("%d / %d", m_listPage, m_listPages), 58);
      TextOut(76 - GetTextWidth(pages) / 2, m_h - 20, pages);
    }
    DrawLots();
  }

  void DrawLots() {
    const auto drawTitle = [this](int x, std::string_view title) { DrawCutText(x, kRowsTop - 17, 160, title, kFaint); };
    drawTitle(46, HomeText("물건", "Item"));
    drawTitle(kPriceX, HomeText("현재가 / 즉시 구매가", "Bid / instant price"));
    drawTitle(kEndX, HomeText("마감", "Ends"));
    drawTitle(kPersonX, m_page == kOwnSales ? HomeText("입찰자", "Bidder") : HomeText("판매자", "Seller"));
    DrawRowBack(kRowsTop - 1, 1, false);
    for (int row = 0; const AuctionRecord* lot = GetLot(row); ++row) {
      const int y = kRowsTop + row * kPitch;
      DrawRowBack(y, kPitch, lot->id == m_selectedId);
      DrawSlot({8, y + 1}, lot->item, kPriceX - 62);
      DrawCutText(kPriceX, y + 11, kEndX - kPriceX - 4,
                  FormatToString("%s / %s", FormatMoney(lot->price), FormatMoney(lot->instantPrice)));
      DrawCutText(kEndX, y + 4, 78, FormatMoment(lot->endTime));
      DrawCutText(kEndX, y + 18, 78, "#" + std::to_string(lot->id), kFaint);
      DrawCutText(kPersonX, y + 11, m_w - kPersonX - 18, m_page == kOwnSales ? lot->bidder : lot->seller);
    }
  }

  void DrawForm() {
    TextOut(30, kSlot.y + 10, HomeText("물건", "Item"));
    DrawSlot(kSlot, m_item, 300);
    if (!IsThere(m_item)) {
      DrawCutText(kSlot.x + 38, kSlot.y + 10, 340,
                  HomeText("팔 물건을 여기에 끌어다 놓으세요.", "Drag here what you want to sell."), kFaint);
    }
    TextOut(30, 125, HomeText("시작가", "First bid"));
    TextOut(30, 151, HomeText("즉시 구매가", "Instant price"));
    TextOut(30, 177, HomeText("시간", "Hours"));
  }

  UIEditCtrl *m_wantedEdit = nullptr, *m_bidEdit = nullptr;
  UIEditCtrl *m_priceEdit = nullptr, *m_instantEdit = nullptr, *m_hoursEdit = nullptr;
  int m_kind = kAll;
  Search m_search;  // whose pages are turned
  int m_listPage = 1, m_listPages = 1, m_askedListPage = 0;
  std::optional<std::uint32_t> m_selectedId;
  ITEM_INFO m_item;
  bool m_isRegistering = false;
};

}  // namespace

void AddAuctionWnd() {
  AddWindowSpec({.id = kWndAuction,
                 .make = New<UIAuctionWnd>,
                 .size = {560, 377},
                 .place = PlaceCentre,
                 .closeWhenMade = {kWndMailList},
                 .closeAfter = {kWndImgMenu},
                 .beforeClose = [](UIWindow* window) { static_cast<UIAuctionWnd*>(window)->TakeItemBack(); }});
}
