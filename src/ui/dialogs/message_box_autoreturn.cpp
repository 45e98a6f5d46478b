#include "base/clock.h"
#include "ui/controls/bar_graph.h"
#include "ui/dialogs/message_box.h"
#include "ui/interface_bitmap.h"
#include "ui/make_controls.h"
#include "ui/manager/skin_mgr.h"
#include "ui/text/dialog_text.h"

void UIMessageBoxAutoreturn::Create(std::string_view text, std::uint32_t timeout) {
  SetText(text, timeout);
  m_totalSeconds = m_secondsLeft;
  UIWindow::Create(280, 120);
  PlaceOnScreen();

  m_viewer = MakeDialogText(*this, 10, 22, 260, 48);
  m_viewer->AddText(m_shownText, kDialogLineLength);
  m_bar = MakeChild<UIBarGraph2>(20, m_h - 50, 240, 15);
  m_bar->SetBackColor(CSkinMgr::GetInstance().GetColorChip(18, 2));
  m_bar->SetFillColor(CSkinMgr::GetInstance().GetColorChip(22, 2));
  MakeButton(*this, "btn_cancel", kBtnCancel, 234, 96);
  m_enterId = kBtnCancel;
}

// The bar counts from the start of the whole seconds.
void UIMessageBoxAutoreturn::OnProcess() {
  UICountdownBox::OnProcess();
  if (!m_countdown) return;
  const std::uint32_t total = 1000u * m_totalSeconds;
  m_bar->SetPercent(static_cast<float>((NowMs() + total - m_endTime) * 100ull / total));
}

MsgArg UIMessageBoxAutoreturn::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3,
                                       MsgArg val4) {
  if (message != UM_COMMAND) return UIFrameWnd::SendMsg(sender, message, val1, val2, val3, val4);
  Answer(static_cast<int>(val1));
  return 0;
}

void UIMessageBoxAutoreturn::OnDraw() { DrawBitmap(0, 0, GetInterfaceBitmap("유저인터페이스\\win_msgbox.bmp"), false); }
