#include "ui/controls/img_menu.h"

#include <algorithm>

#include "ui/controls/control_mouse.h"
#include "ui/interface_bitmap.h"
#include "ui/window_mgr.h"

namespace {

constexpr int kFrame = 3;

}  // namespace

void UIImgMenu::SetEntries(bool isHorizontal, int count, std::string_view baseName) {
  m_horizontal = isHorizontal;
  m_entryCount = std::max(count, 0);
  m_hover = -1;
  m_baseName = baseName;
  m_backBitmap = m_baseName + ".bmp";
  m_marked.assign(m_entryCount, 0);
  m_disabled.assign(m_entryCount, 0);
}

void UIImgMenu::Create(int w, int h, bool isHorizontal, int count, std::string_view baseName) {
  SetEntries(isHorizontal, count, baseName);
  UIWindow::Create(w + kFrame, h + kFrame);
}

MsgArg UIImgMenu::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  const MsgArg entry = val1 - 1;
  switch (message) {
    case UM_SETINFO:
      SetEntries(val1 != 0, static_cast<int>(val2), FromMsgArg<const char>(val3));
      Invalidate();
      return 0;
    case UM_SETOWNERID:
      m_ownerId = static_cast<int>(val1);
      return 0;
    case UM_SETID:
      m_id = static_cast<int>(val1);
      return 0;
    case UM_IMGMENU_MARK:
    case UM_IMGMENU_DISABLE:
      if (entry >= 0 && entry < m_entryCount) (message == UM_IMGMENU_MARK ? m_marked : m_disabled)[entry] = val2 != 0;
      return 0;
    default:
      return UIWindow::SendMsg(sender, message, val1, val2, val3, val4);
  }
}

int UIImgMenu::HitTestEntry(int x, int y) {
  const int length = (m_horizontal ? m_w : m_h) - kFrame;
  if (length < m_entryCount || m_entryCount == 0) return -1;
  int& size = m_horizontal ? m_entryW : m_entryH;
  size = length / m_entryCount;
  if (x <= 0 || x >= m_w - kFrame || y <= 0 || y >= m_h - kFrame) return -1;
  return std::min((m_horizontal ? x : y) / size, m_entryCount - 1);
}

void UIImgMenu::OnMouseHover(int x, int y) {
  const int entry = HitTestEntry(x, y);
  if (entry != m_hover) Invalidate();
  m_hover = entry;
}

void UIImgMenu::OnSetCursor(int /*x*/, int /*y*/) { SetHandCursor(); }

void UIImgMenu::OnLBtnUp(int x, int y) {
  m_hover = HitTestEntry(x, y);
  if (m_hover == -1 || m_disabled[m_hover]) return;
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (UIWindow* owner = windows.GetWindow(m_ownerId)) owner->SendMsg(nullptr, UM_IMGMENU_SELECTED, m_hover, m_id);
  windows.DeleteWindow(kWndImgMenu);
}

void UIImgMenu::OnDraw() {
  constexpr int kMarkStep = 3;
  DrawBox(0, 0, m_w, m_h, Rgb(172, 168, 153));
  DrawBitmap(1, 1, GetInterfaceBitmap(m_backBitmap), false);
  if (m_hover < 0 || m_disabled[m_hover]) return;
  const int place = m_hover * (m_horizontal ? m_entryW : m_entryH) + (m_marked[m_hover] ? kMarkStep : 0) + 1;
  DrawBitmap(m_horizontal ? place : 1, m_horizontal ? 1 : place,
             GetInterfaceBitmap(m_baseName + "_" + std::to_string(m_hover) + ".bmp"), false);
}
