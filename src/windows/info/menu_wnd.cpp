#include "windows/info/menu_wnd.h"

#include <algorithm>

#include "app/modes/mode.h"
#include "app/modes/mode_messages.h"
#include "ui/manager/skin_mgr.h"
#include "ui/menu_back.h"
#include "ui/text/text_rise.h"
#include "windows/info/windows.h"

// Near an edge of the screen it opens on the mouse's other side.
void UIMenuWnd::Move(int x, int y) {
  const UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (x > windows.m_screenWidth - m_w) x -= m_w + 2;
  if (y > windows.m_screenHeight - m_h) y -= m_h + 2;
  UIWindow::Move(x, y);
}

// It goes with the window that has opened it.
void UIMenuWnd::OnProcess() {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (m_ownerId != kModeIsOwner && !windows.GetWindow(m_ownerId)) windows.DeleteWindow(kWndMenu);
}

int UIMenuWnd::HitTestEntry(int x, int y) const {
  if (x < 0 || y < 0 || x >= m_w || y >= m_h || m_entries.empty()) return -1;
  return std::min(y / (m_rowHeight / 2), static_cast<int>(m_entries.size()) - 1);
}

void UIMenuWnd::OnMouseHover(int x, int y) {
  const int hovered = HitTestEntry(x, y);
  if (hovered == m_hovered) return;
  m_hovered = hovered;
  Invalidate();
}

void UIMenuWnd::OnLBtnUp(int x, int y) {
  m_hovered = HitTestEntry(x, y);
  if (m_hovered < 0 || IsSeparator(m_hovered)) return;
  const auto before = m_entries.begin() + m_hovered;
  const auto item = (m_hovered - std::count(m_entries.begin(), before, "-")) / 2;
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  const int owner = m_ownerId;
  windows.DeleteWindow(kWndMenu);
  if (UIWindow* window = windows.GetWindow(owner)) {
    window->SendMsg(this, UM_IMGMENU_SELECTED, item);
  } else if (CMode* mode = CModeController::GetInstance().GetMode(); mode && owner == kModeIsOwner) {
    mode->SendMsg(MM_RUN_MENU_ENTRY, item);
  }
}

MsgArg UIMenuWnd::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  switch (message) {
    case UM_ADDITEM:
      m_entries.insert(m_entries.end(), 2, FromMsgArg<const char>(val1));
      break;
    case UM_ADDSEPARATOR:
      m_entries.emplace_back("-");
      break;
    case UM_SETOWNERID:
      m_ownerId = static_cast<int>(val1);
      return 0;
    case UM_FITMENU:
      FitToEntries();
      break;
    default:
      return UIWindow::SendMsg(sender, message, val1, val2, val3, val4);
  }
  Invalidate();
  return 0;
}

void UIMenuWnd::FitToEntries() {
  int width = 20;
  for (const std::string& entry : m_entries) width = std::max(width, GetTextWidth(entry));
  Resize(width + 6, static_cast<int>(m_entries.size()) * m_rowHeight / 2);
}

void UIMenuWnd::OnDraw() {
  DrawMenuBack(*this);
  const CSkinMgr& skin = CSkinMgr::GetInstance();
  const int halfRow = m_rowHeight / 2, count = static_cast<int>(m_entries.size());
  for (int i = 0; i < count; i += IsSeparator(i) ? 1 : 2) {
    const int y = halfRow * i;
    if (IsSeparator(i)) {
      DrawBox(0, y + 2, m_w, 1, skin.GetColorChip(14, 6));
      continue;
    }
    if (m_hovered == i || m_hovered == i + 1) DrawBox(3, y + 1, m_w - 6, 12, skin.GetColorChip(6, 2));
    TextOut(3, y + 1 - GetTextRise(*this), m_entries[i]);
  }
}

void AddMenuWnd() {
  AddWindowSpec({.id = kWndMenu, .make = New<UIMenuWnd>, .size = {4, 4}, .place = PlaceScaled(200, 300)});
}
