#include "windows/mail/counter_wnd.h"

#include <algorithm>

#include "app/messages.h"
#include "base/date_text.h"
#include "data/items/item_info.h"
#include "game/notices.h"
#include "ui/controls/tab_control.h"
#include "ui/edits/edit_ctrl2.h"
#include "ui/make_controls.h"
#include "ui/manager/skin_mgr.h"
#include "ui/window_mgr.h"
#include "windows/info/show_info.h"

namespace {

ColorRef GetCounterChip(int column, int row) { return CSkinMgr::GetInstance().GetColorChip(column, row); }

bool MayOpenMail() {
  constexpr int kCloseTheCart = 1173;
  if (!UIWindowMgr::GetInstance().GetWindow(kWndMerchantItem)) return true;
  ChatRaised(GetMsgString(kCloseTheCart), kChatRed);
  return false;
}

// On the smallest screen it moves up, or its buttons would be out of reach.
Point PlaceMail(Size screen, Size window) {
  const Point at = PlaceScaled(100, 100)(screen, window);
  return {at.x, std::min(at.y, screen.height - window.height)};
}

}  // namespace

WindowSpec GetMailWndSpec(WindowId id, UIWindow* (*make)()) {
  return {.id = id, .make = make, .size = {300, 400}, .place = PlaceMail, .mayOpen = MayOpenMail};
}

// ---- Pages ----

void UICounterWnd::MakeTabs(std::initializer_list<std::string_view> names) {
  m_tabs = new UITabControl;
  m_tabs->CreateInSkinColors(UITabControl::kTop, 19, 24, true);
  for (const std::string_view name : names) m_tabs->AddTab(name);
  m_tabs->Move(6, kPageTop - m_tabs->m_h);
  AddChild(m_tabs);
}

void UICounterWnd::ShowPage(int page) {
  m_page = m_tabs->m_curTab = page;
  for (const auto& [itsPage, control] : m_pageControls) {
    control->SetShow(itsPage == page);
    if (auto* edit = dynamic_cast<UIEditCtrl*>(control)) edit->m_disabled = itsPage != page;
  }
  InvalidateAll();
}

MsgArg UICounterWnd::OnMessage(const Message& message) {
  if (message.id == UM_TABCHANGED && message.sender == m_tabs) OnPageChosen(static_cast<int>(message.a));
  return UIFrameWnd::OnMessage(message);
}

UIEditCtrl* UICounterWnd::MakeField(int x, int y, int width, int maxBytes) {
  return MakeEdit<DropThrough<UIEditCtrl2>>(*this, x, y, width, 16, maxBytes, 236);
}

// ---- Drawing ----

void UICounterWnd::DrawCounter(std::string_view title) {
  DrawBody(DrawTitleBar(true, title));
  DrawButtonBar(2);
  if (m_tabs) DrawBox(1, kPageTop - 1, m_w - 2, 1, GetCounterChip(14, 6));
}

void UICounterWnd::DrawCutText(int x, int y, int width, std::string_view text, ColorRef color) {
  TextOut(x, y, GetEllipsisText(text, width), 0, 0, 12, color);
}

void UICounterWnd::DrawRowBack(int y, int height, bool isSelected) {
  if (isSelected) DrawBox(4, y, m_w - 21, height - 1, GetCounterChip(6, 2));
  DrawBox(4, y + height - 1, m_w - 21, 1, GetCounterChip(10, 2));
}

void UICounterWnd::DrawSlot(Point at, const ITEM_INFO& item, int nameWidth) {
  DrawItemSlotBack(at.x, at.y);
  if (!IsThere(item)) return;
  DrawItemIconWithCount(at.x + 4, at.y + 4, item, false, false);
  DrawItemNameText(at.x + kSlotSide + 6, at.y + 10, nameWidth, item);
}

void UICounterWnd::DescribeSlot(Point at, const ITEM_INFO& item, Point mouse) {
  const Rect slot{at.x, at.y, at.x + kSlotSide, at.y + kSlotSide};
  if (IsThere(item) && slot.Contains(mouse.x, mouse.y)) ShowItemInfo(item);
}

bool UICounterWnd::IsThere(const ITEM_INFO& item) {
  return item.m_count > 0 && !item.m_itemName.empty() && item.m_itemName != "0";
}

std::string UICounterWnd::FormatMoment(std::uint32_t time) { return FormatDate("%m-%d %H:%M", time); }
