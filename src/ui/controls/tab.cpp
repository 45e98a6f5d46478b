#include "ui/controls/tab.h"

#include <algorithm>

#include "base/text.h"
#include "ui/interface_bitmap.h"

void UITab::OnLBtnDown(int /*x*/, int y) {
  if (!m_parent || m_tabCount < 1 || m_h < m_tabCount) return;
  const int tab = std::clamp(y / (m_h / m_tabCount), 0, m_tabCount - 1);
  if (tab == m_state) return;
  SetState(tab);
  m_parent->SendMsg(this, UM_TABCHANGED, tab);
}

MsgArg UITab::SendMsg(UIWindow* /*sender*/, int message, MsgArg val1, MsgArg /*val2*/, MsgArg /*val3*/,
                      MsgArg /*val4*/) {
  if (message == UM_SETSTATE) SetState(static_cast<int>(val1));
  return 0;
}

void UITab::OnDraw() {
  constexpr const char* kNames[] = {"tab_itm", "tab_cmd", "tab_que", "tab_itm_ex"};
  if (m_tabSet < kItems || m_tabSet > kItemsEx) return;
  const std::string name =
      FormatToString("유저인터페이스\\basic_interface\\%s_%02d.bmp", kNames[m_tabSet], m_state + 1);
  DrawBitmap(0, 0, GetInterfaceBitmap(name), false);
}
