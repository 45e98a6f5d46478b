#include <optional>
#include <string>

#include "app/home_text.h"
#include "app/modes/mode_messages.h"
#include "base/text.h"
#include "data/client_context.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"
#include "windows/items/item_base_wnd.h"
#include "windows/items/item_drops.h"
#include "windows/items/windows.h"

namespace {

// The stalls that a search has found.
class UISerachStoreInfoWnd : public UIItemBaseWnd {
 public:
  void OnCreate(int /*cx*/, int /*cy*/) override {
    m_title = HomeText("찾은 좌판", "Stalls found");
    MakeCloseButton();
    ShowItems(m_rows, {.form = kPricedRows});
    ReadResults();
  }

 private:
  using Search = CClientContext::StoreSearch;
  using Result = Search::Result;

  static Search& GetSearch() { return CClientContext::GetInstance().m_storeSearch; }

  // A row's index is its result's place, from 1.
  static Result GetResult(const ITEM_INFO& row) {
    const auto place = static_cast<std::size_t>(row.m_itemIndex - 1);
    return place < GetSearch().results.size() ? GetSearch().results[place] : Result();
  }

  void ReadResults() {
    m_rows.Clear();
    for (const Result& result : GetSearch().results) {
      ITEM_INFO row = result.item;
      row.m_itemIndex = m_rows.Count() + 1;
      m_rows.Add(row);
    }
    RefreshItems();
  }

  void DrawRow(const ITEM_INFO& item, const Rect& place) override {
    const int x = place.left + 40, width = place.right - x - GetTextWidth(FormatMoney(item.m_price)) - 12;
    DrawRowBack(item, place);
    TextOut(x, place.top + 3, GetEllipsisText(item.GetDisplayName(), width));
    TextOut(x, place.top + 17, GetEllipsisText(GetResult(item).shopName, width), 0, 0, 12, Rgb(110, 110, 110));
    DrawPrice(place.right - 4, place.top + 10, item.m_price);
  }

  std::string GetFooterText() const override {
    if (m_refusal)
      return FormatToString(HomeText("찾을 수 없습니다 (%d).", "The search was refused (%d)."), *m_refusal);
    return FormatToString(HomeText("남은 검색: %d", "Searches left: %d"), GetSearch().searchesLeft);
  }

  void OnItemSelected(const ITEM_INFO& item) override {
    GetSearch().ownerId = static_cast<int>(GetResult(item).accountId);
    UIWindowMgr::GetInstance().InvalidateAllWindows();  // the signs of the stalls
  }

  void OnItemChosen(const ITEM_INFO& item, int /*number*/) override {
    AskServer(MM_REQ_STORE_LIST, GetResult(item).accountId);
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id == UM_REFRESH) {
      const bool isRefused = message.b != Search::kNewSearch && message.b != Search::kMoreRows;
      m_refusal = isRefused ? std::optional(static_cast<int>(message.b)) : std::nullopt;
      if (message.b == Search::kNewSearch) m_scrollBar->SetPos(0);
      ReadResults();
    }
    return UIItemBaseWnd::OnMessage(message);
  }

  ItemList m_rows;
  std::optional<int> m_refusal;
};

}  // namespace

void AddStallSearchWnd() {
  AddWindowSpec({.id = kWndSerachStoreInfo,
                 .make = New<UISerachStoreInfoWnd>,
                 .flags = WindowSpec::kScripted,
                 .afterMake = [](UIWindow*) { CClientContext::GetInstance().m_storeSearch.isWndShown = 1; },
                 .afterClose = [] { CClientContext::GetInstance().ResetMapEnterState(); }});
}
