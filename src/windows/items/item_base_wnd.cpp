#include "windows/items/item_base_wnd.h"

#include <algorithm>

#include "app/home_text.h"
#include "app/messages.h"
#include "data/client_context.h"
#include "game/game_mode.h"
#include "game/notices.h"
#include "ui/controls/control_mouse.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"
#include "windows/info/show_info.h"
#include "windows/items/item_drops.h"

// ---- The list ----

void UIItemBaseWnd::ShowItems(const ItemList& list, const Look& look, Size leastSize) {
  constexpr Size kGreatestSize{640, 480};
  m_list = &list;
  m_look = look;
  m_scrollBar = Pinned(MakeScrollBar(*this, m_w - kScrollBarWidth, look.top, m_h - look.top - look.bottom),
                       kMovesRight | kLengthens);
  if (leastSize.width != 0) MakeResizer(leastSize, kGreatestSize);
  RefreshItems();
}

void UIItemBaseWnd::MakeFooterButtons(const char* okPicture) {
  constexpr int kPins = kMovesRight | kMovesDown;
  if (okPicture) Pinned(MakeButton(*this, okPicture, kBtnOk, m_w - 104, m_h - 24), kPins);
  Pinned(MakeButton(*this, "btn_cancel", kBtnCancel, m_w - 59, m_h - 24), kPins);
}

void UIItemBaseWnd::RefreshItems() {
  Invalidate();
  if (!m_list) return;
  m_positions.clear();
  for (int position = 0; const ITEM_INFO& item : *m_list) {
    if (IsListed(item)) m_positions.push_back(position);
    ++position;
  }
  if (!IsFolded()) m_visibleRows = std::max((m_h - m_look.top - m_look.bottom) / kCell, 1);
  const int columns = CountColumns(), rows = (CountShownItems() + columns - 1) / columns;
  m_canScroll = rows > m_visibleRows;
  m_scrollBar->SetRows(rows, m_visibleRows);
  m_scrollBar->SetPos(std::clamp(m_scrollBar->GetPos(), 0, m_scrollBar->m_range));
  m_scrollBar->Invalidate();
  OnScrolled();
}

ITEM_INFO UIItemBaseWnd::GetShownItem(int number) const {
  return number >= 0 && number < CountShownItems() ? m_list->ByPos(m_positions[number]) : ITEM_INFO();
}

// A shopkeeper's goods all have one index, so the id counts too.
bool UIItemBaseWnd::IsMarked(const ITEM_INFO& item) const {
  return m_selected && m_selected->m_itemIndex == item.m_itemIndex && m_selected->m_itemName == item.m_itemName;
}

int UIItemBaseWnd::GetSelectedNumber() const {
  for (int number = 0; m_selected && number < CountShownItems(); ++number) {
    if (UIItemBaseWnd::IsMarked(GetShownItem(number))) return number;
  }
  return -1;
}

void UIItemBaseWnd::Select(int number) {
  if (number < 0 || number >= CountShownItems()) return;
  m_selected = GetShownItem(number);
  const int row = number / CountColumns(), top = m_scrollBar->GetPos();
  SendMsg(this, UM_VSCROLL, row - std::clamp(row, top, top + m_visibleRows - 1));
  Invalidate();
  OnItemSelected(GetShownItem(number));
}

MsgArg UIItemBaseWnd::OnMessage(const Message& message) {
  if (message.id == UM_REFRESHITEM) RefreshItems();
  if (m_list && message.id == UM_ENTER) UIWindowMgr::GetInstance().LeaveWindow(*this);
  if (m_list && message.id == UM_COMMAND && message.sender && message.a != kNoControl) {
    RecordEditTexts();
    RecordCommand({message.sender, static_cast<int>(message.a), message.b, message.c, message.d});
  }
  return UIFrameWnd::OnMessage(message);
}

// ---- Places ----

int UIItemBaseWnd::CountColumns() const {
  return m_look.form == kGrid ? std::max((GetItemsRight() - m_look.left) / kCell, 1) : 1;
}

Rect UIItemBaseWnd::GetItemRect(int number) const {
  const int columns = CountColumns(), cell = number - m_firstItem;
  const int x = m_look.left + cell % columns * kCell, y = m_look.top + 2 + cell / columns * kCell;
  return {x, y, m_look.form == kGrid ? x + kCell : GetItemsRight(), y + kCell};
}

int UIItemBaseWnd::FindItemAt(int x, int y) const {
  const int end = std::min(CountShownItems(), m_firstItem + m_visibleRows * CountColumns());
  for (int number = m_firstItem; number < end && !IsFolded(); ++number) {
    if (GetItemRect(number).Contains(x, y)) return number;
  }
  return -1;
}

void UIItemBaseWnd::Resize(int cx, int cy) {
  UIFrameWnd::Resize(cx, cy);
  if (m_list) RefreshItems();
}

void UIItemBaseWnd::OnScrolled() {
  m_firstItem = m_scrollBar->GetPos() * CountColumns();
  Invalidate();
}

void UIItemBaseWnd::MoveOntoScreen() {
  const UIWindowMgr& windows = UIWindowMgr::GetInstance();
  Move(std::max(std::min(m_x, windows.m_screenWidth - m_w), 0),
       std::max(std::min(m_y, windows.m_screenHeight - m_h), 0));
}

void UIItemBaseWnd::StepAside(int windowId) {
  const UIWindow* other = UIWindowMgr::GetInstance().GetWindow(windowId);
  if (other && m_x < other->m_x + other->m_w && other->m_x < m_x + m_w && m_y < other->m_y + other->m_h &&
      other->m_y < m_y + m_h) {
    Move(other->m_x + other->m_w, m_y);
  }
  MoveOntoScreen();
}

// ---- The mouse ----

bool UIItemBaseWnd::BeginDrag(int number) {
  const ITEM_INFO item = GetShownItem(number);
  CGameMode* mode = GetGameMode();
  if (!mode || m_look.dragKind == kDragNothing || item.m_isMovePending) return false;
  mode->BeginItemDrag(m_look.dragKind, item, item.m_count, m_positions[number]);
  return true;
}

void UIItemBaseWnd::DropOn(int windowId, int number) {
  if (!BeginDrag(number)) return;
  const DragInfo& drag = GetGameMode()->m_dragInfo;
  RecordUIItemAction(0, 0, drag, windowId);
  DropItemOn(windowId, drag);
}

void UIItemBaseWnd::DragAndDrop(int /*x*/, int /*y*/, DragInfo* drag) { DropItemOn(m_id, *drag); }

void UIItemBaseWnd::OnLBtnDown(int x, int y) {
  const int number = FindItemAt(x, y);
  if (number < 0) return UIFrameWnd::OnLBtnDown(x, y);
  Select(number);
  BeginDrag(number);
}

void UIItemBaseWnd::OnLBtnDblClk(int x, int y) {
  if (const int number = FindItemAt(x, y); number >= 0) OnItemChosen(GetShownItem(number), number);
}

void UIItemBaseWnd::OnRBtnDown(int x, int y) {
  const int number = FindItemAt(x, y);
  if (number < 0) return;
  const ITEM_INFO item = GetShownItem(number);
  ShowItemInfo(item, m_look.comparesWithWorn);
  // A second click on the same item closes its description.
  if (UIWindowMgr::GetInstance().GetWindow(kWndItemCollection)) OnItemDescribed(item);
}

void UIItemBaseWnd::OnMouseHover(int x, int y) {
  const int number = FindItemAt(x, y);
  if (number < 0) return;
  const ITEM_INFO item = GetShownItem(number);
  const std::string name = item.GetDisplayName();
  const Rect place = GetItemRect(number);
  ShowHoverText(*this, item.m_count > 0 ? FormatMsg(kTextNameAndCount, name, item.m_count) : name, place.left,
                place.top - 18);
}

void UIItemBaseWnd::OnMouseMove(int x, int y) {
  UIFrameWnd::OnMouseMove(x, y);
  if (!UIWindowMgr::GetInstance().GetCapture()) OnMouseHover(x, y);
}

void UIItemBaseWnd::OnWheel(int delta) {
  if (m_canScroll) UIFrameWnd::OnWheel(delta);
}

// ---- Drawing ----

void UIItemBaseWnd::OnDraw() {
  const int top = DrawTitleBar(true, GetEllipsisText(m_title, m_w - 50));
  if (IsFolded()) return;
  DrawBody(top);
  if (m_look.form == kGrid) {
    DrawGrid();
  } else {
    const int end = std::min(CountShownItems(), m_firstItem + m_visibleRows);
    for (int number = m_firstItem; number < end; ++number) DrawRow(GetShownItem(number), GetItemRect(number));
  }
  if (m_look.bottom < kFooterHeight) return;
  DrawButtonBar();
  TextOut(8, m_h - 20, GetFooterText());
}

void UIItemBaseWnd::DrawGrid() {
  for (int number = m_firstItem; number < m_firstItem + m_visibleRows * CountColumns(); ++number) {
    const Rect place = GetItemRect(number);
    DrawItemSlotBack(place.left, place.top);
  }
  for (int number = m_firstItem; number < m_firstItem + m_visibleRows * CountColumns(); ++number) {
    if (number >= CountShownItems()) return;
    const ITEM_INFO item = GetShownItem(number);
    const Rect place = GetItemRect(number);
    if (item.m_isNew && m_look.dragKind == kDragInventory) DrawNewItemMark(place.left, place.top);
    DrawItemIconWithCount(place.left + 4, place.top + 3, item, false, false);
  }
}

void UIItemBaseWnd::DrawRowBack(const ITEM_INFO& item, const Rect& place) {
  if (IsMarked(item)) {
    DrawBox(place.left + kCell, place.top + 1, place.right - place.left - kCell, kCell - 2, Rgb(214, 226, 246));
  }
  DrawItemSlotBack(place.left, place.top);
  DrawItemIconWithCount(place.left + 4, place.top + 3, item, false, false);
}

void UIItemBaseWnd::DrawRow(const ITEM_INFO& item, const Rect& place) {
  constexpr int kNameX = 40;
  DrawRowBack(item, place);
  int nameEnd = place.right - 4;
  if (m_look.form == kPricedRows) {
    // A bargain shows the usual price above the one that is paid.
    const bool isBargain = item.m_price != item.m_secondPrice;
    const std::string usual = isBargain ? FormatMoney(item.m_price) : "";
    if (isBargain) TextOut(nameEnd - GetTextWidth(usual), place.top + 3, usual, 0, 0, 12, Rgb(150, 150, 150));
    DrawPrice(nameEnd, place.top + (isBargain ? 17 : 10), item.m_secondPrice);
    nameEnd -= std::max(GetTextWidth(usual), GetTextWidth(FormatMoney(item.m_secondPrice))) + 4;
  }
  // A line may run a character beyond its width.
  const int width = nameEnd - place.left - kNameX - 12;
  if (item.m_isDamaged) {
    TextOut(place.left + kNameX, place.top + 10, GetEllipsisText(item.GetDisplayName(), width), 0, 0, 12,
            Rgb(255, 0, 0));
  } else {
    DrawItemNameText(place.left + kNameX, place.top + 10, width, item);
  }
}

void UIItemBaseWnd::DrawPrice(int right, int y, std::int64_t price) {
  const std::string text = FormatMoney(price);
  TextOutDena(price, text, right - GetTextWidth(text), y);
}

// ---- For all windows of goods ----

namespace {

// Commas and blanks may part the digits. Beyond what anything here counts, the number stays the same.
std::optional<std::int64_t> ReadDigits(std::string_view text) {
  constexpr std::int64_t kLargest = std::int64_t{1} << 40;
  std::int64_t number = 0;
  for (const char c : text) {
    if (c == ',' || c == ' ') continue;
    if (c < '0' || c > '9') return {};
    number = std::min(number * 10 + (c - '0'), kLargest);
  }
  return number;
}

}  // namespace

std::string FormatMoney(std::int64_t amount) { return FormatNumberWithCommas64(amount, false); }

std::string FormatTotal(std::int64_t amount) {
  return std::string(HomeText("합계: ", "Total: ")) + FormatMoney(amount);
}

int ReadTypedNumber(std::string_view text, std::int64_t greatest) {
  const std::int64_t number = ReadDigits(text).value_or(0);
  return static_cast<int>(std::min(number, std::clamp<std::int64_t>(greatest, 0, INT32_MAX)));
}

std::optional<std::int64_t> ReadTypedSum(std::string_view text) {
  const std::optional<std::int64_t> sum = ReadDigits(text);
  if (!sum) ChatRaised(HomeText("금액은 숫자로만 적어 주세요.", "Please write the sum in digits only."), kChatRed);
  return sum;
}

std::optional<int> ReadTypedPayment(std::string_view text) {
  const std::optional<std::int64_t> sum = ReadTypedSum(text);
  if (!sum) return {};
  if (*sum > CClientContext::GetInstance().m_money) {
    ChatRaised(GetMsgString(kTextTooLittleMoney), kChatRed);
    return {};
  }
  return static_cast<int>(*sum);
}
