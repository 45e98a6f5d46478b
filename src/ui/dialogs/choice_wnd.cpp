#include "ui/dialogs/choice_wnd.h"

#include <string>

#include "ui/ask_mode.h"
#include "ui/interface_bitmap.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"

UIChoiceWnd::UIChoiceWnd(std::span<const Choice> choices, int defaultId, std::string_view background)
    : m_choices(choices), m_background(background) {
  m_enterId = defaultId;
}

void UIChoiceWnd::OnCreate(int /*cx*/, int /*cy*/) {
  for (const Choice& choice : m_choices) MakeButton(*this, {choice.bitmap, kChoiceEndings}, choice.id, 29, choice.y);
}

void UIChoiceWnd::OnDraw() { DrawBitmap(0, 0, GetInterfaceBitmap(m_background), false); }

MsgArg UIChoiceWnd::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  if (message != UM_COMMAND) return UIFrameWnd::SendMsg(sender, message, val1, val2, val3, val4);
  for (const Choice& choice : m_choices) {
    if (choice.id != val1) continue;
    UIWindowMgr::GetInstance().DeleteWindow(m_id);
    if (choice.message != 0) AskMode(choice.message, choice.value);
    break;
  }
  return 0;
}
