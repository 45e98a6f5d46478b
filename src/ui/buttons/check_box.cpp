#include "ui/buttons/check_box.h"

#include "app/playback.h"
#include "res/bitmap_res.h"
#include "ui/controls/control_mouse.h"
#include "ui/interface_bitmap.h"
#include "ui/window_ref.h"

void UICheckBox::OnDraw() {
  if (m_checkedBitmap.empty() || m_uncheckedBitmap.empty()) return;
  if (m_disabled) {
    ClearDC(ToColorRef(kColorKey));
    return;
  }
  const CBitmapRes* bitmap = GetInterfaceBitmap(m_state ? m_checkedBitmap : m_uncheckedBitmap);
  if (m_hide || !bitmap) return;
  DrawBitmap(0, (m_h - bitmap->m_height) / 2, bitmap, false);
  TextOut(bitmap->m_width + 3, 0, m_text);
}

void UICheckBox::OnLBtnDown(int /*x*/, int /*y*/) {
  if (m_disabled || g_isReplayPlayback) return;
  const WindowRef self(this);
  SetCheck(1 - m_state);
  if (self && m_sendExtraMsg && m_parent) m_parent->SendMsg(this, UM_CLICKVALUE, m_extraMsgValue);
}

void UICheckBox::OnMouseHover(int /*x*/, int /*y*/) {
  if (!m_disabled) ShowHoverText(*this, m_toolTip, 0, -20);
}

void UICheckBox::OnSetCursor(int /*x*/, int /*y*/) { SetHandCursor(!m_disabled); }

void UICheckBox::SetCheck(int state) {
  if (m_disabled) return;
  SetState(state);
  GetRoot()->Invalidate();
  if (m_parent) m_parent->SendMsg(this, UM_COMMAND, m_id, state);
}

void UICheckBox::SetHide(std::uint8_t isHidden) {
  m_hide = isHidden;
  SetShow(!isHidden);
  Invalidate();
}

void UICheckBox::SetBitmap(std::string_view checked, std::string_view unchecked) {
  m_checkedBitmap = checked;
  m_uncheckedBitmap = unchecked;
  TakeSizeOf(checked);
}

void UICheckBox::SetBitmapAndText(std::string_view checked, std::string_view unchecked, std::string_view text) {
  m_checkedBitmap = checked;
  m_uncheckedBitmap = unchecked;
  m_text = text;
}
