#include "ui/buttons/check_box.h"
#include "ui/interface_bitmap.h"

void UIRadioBtn::OnDraw() {
  constexpr ColorRef kBlack(0), kGrey(0xB5B5B5);
  ClearDC(ToColorRef(kColorKey));
  const char* bullet = !m_state        ? "유저인터페이스\\radiobtn_off.bmp"
                       : m_altOnBitmap ? "유저인터페이스\\radiobtn_on1.bmp"
                                       : "유저인터페이스\\radiobtn_on.bmp";
  DrawBitmap(0, 0, GetInterfaceBitmap(bullet), false);
  TextOut(13, 0, m_text, 0, 0, 12, m_enabled ? kBlack : kGrey);
}

void UIRadioBtn::OnLBtnDown(int /*x*/, int /*y*/) {
  if (m_enabled && m_parent) m_parent->SendMsg(this, UM_COMMAND, m_id);
}

MsgArg UIRadioBtn::SendMsg(UIWindow* /*sender*/, int message, MsgArg val1, MsgArg /*val2*/, MsgArg /*val3*/,
                           MsgArg /*val4*/) {
  if (message == UM_SETSTATE) SetState(static_cast<int>(val1));
  return 0;
}

void UIRadioBtn::SetText(std::string_view text) {
  m_text = text;
  Invalidate();
}
