#include "ui/controls/static_bitmap.h"

#include "ui/controls/control_mouse.h"
#include "ui/interface_bitmap.h"
#include "ui/window_ref.h"

void UIStaticBitmap::OnDraw() {
  if (m_bitmapName.empty()) return;
  if (m_state == 0) DrawBitmap(0, 0, GetInterfaceBitmap(m_bitmapName), false);
  if (m_state == 1) ClearDC(ToColorRef(kColorKey));
}

void UIStaticBitmap::OnMouseHover(int x, int y) {
  if (m_forwardHover && m_parent) m_parent->OnMouseHover(x, y);
  ShowHoverText(*this, m_toolTip, 0, -20);
}

void UIStaticBitmap::SetBitmap(std::string_view name) {
  m_bitmapName = name;
  TakeSizeOf(name);
}

// ---- Slots ----

// The parent learns which slot it is before it learns of the click.
void UISlotBitmap::Choose(int value) {
  const WindowRef self(this);
  if (m_parent) m_parent->SendMsg(this, UM_SETSTATE, m_slotIndex);
  if (self && m_parent) m_parent->SendMsg(this, UM_COMMAND, m_id, value);
}

void UISlotBitmap::OnLBtnDown(int /*x*/, int /*y*/) { Choose(0); }

void UISlotBitmap::OnRBtnDown(int /*x*/, int /*y*/) { Choose(kCmdRightClick); }

void UISlotBitmap::OnLBtnDblClk(int /*x*/, int /*y*/) {
  if (m_parent) m_parent->SendMsg(this, UM_COMMAND, kBtnOk);
}

MsgArg UISlotBitmap::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  if (message != UM_SETSTATE) return UIWindow::SendMsg(sender, message, val1, val2, val3, val4);
  SetState(static_cast<int>(val1));
  return 0;
}
