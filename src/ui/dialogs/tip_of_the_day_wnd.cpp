#include "ui/dialogs/tip_of_the_day_wnd.h"

#include "app/messages.h"
#include "app/setup_settings.h"
#include "base/random.h"
#include "ui/buttons/check_box.h"
#include "ui/frame_window.h"
#include "ui/interface_bitmap.h"
#include "ui/make_controls.h"
#include "ui/manager/player_settings.h"
#include "ui/manager/skin_mgr.h"
#include "ui/text/dialog_text.h"

namespace {

constexpr int kTitle = 174, kHeading = 175, kOpenAtStartup = 176;  // texts
constexpr int kFrame = 38;                                         // title and button bar

}  // namespace

WindowSpec UITipOfTheDayWnd::GetSpec() {
  return {.id = kWndTipOfTheDay, .make = New<UITipOfTheDayWnd>, .place = PlaceDialog};
}

void UITipOfTheDayWnd::OnCreate(int cx, int cy) {
  MakeButton(*this, "btn_back", kBtnBack, 144, m_h - 24);
  MakeButton(*this, "btn_next", kBtnNext, 189, m_h - 24);
  MakeButton(*this, "btn_close", kBtnClose, 234, m_h - 24, "/tip");
  m_enterId = kBtnBack;
  m_viewer = MakeDialogText(*this, 10, 22, cx - 20, cy - 55);

  m_showAtStartup = g_showTipsAtStartup;
  MakeCheckBox(*this, GetMsgString(kOpenAtStartup), kCheckBox, 10, cy - 20, m_showAtStartup);

  if (const int count = CTipTable::GetTipsOfTheDay().GetCount()) {
    m_tipIndex = GameRand() % count;
    ShowTip(CTipTable::GetTipsOfTheDay().GetTip(m_tipIndex));
  }
}

void UITipOfTheDayWnd::ShowTip(const CTipTable::Tip& tip) {
  SetDialogText(*m_viewer, GetMsgString(kHeading));
  for (const std::string& line : tip) m_viewer->AddText(line, kDialogLineLength);
}

void UITipOfTheDayWnd::TurnPage(int by) {
  const int count = CTipTable::GetTipsOfTheDay().GetCount();
  if (count == 0) return;
  m_tipIndex = (m_tipIndex + by + count) % count;
  ShowTip(CTipTable::GetTipsOfTheDay().GetTip(m_tipIndex));
}

MsgArg UITipOfTheDayWnd::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  if (message == UM_ADDTEXT) {
    ShowTip(*FromMsgArg<const CTipTable::Tip>(val1));
    return 0;
  }
  if (message != UM_COMMAND) return UIFrameWnd::SendMsg(sender, message, val1, val2, val3, val4);
  switch (val1) {
    case kBtnClose:
      UIWindowMgr::GetInstance().DeleteWindow(kWndTipOfTheDay);
      break;
    case kCheckBox:
      m_showAtStartup = g_showTipsAtStartup = static_cast<int>(val2);
      SaveShowAtStartup();
      break;
    case kBtnNext:
      TurnPage(1);
      break;
    case kBtnBack:
      TurnPage(-1);
      break;
    default:
      break;
  }
  return 0;
}

void UITipOfTheDayWnd::SaveShowAtStartup() const {
  PlayerSettings settings;
  settings.SetNumber("SHOWTIPSATSTARTUP", m_showAtStartup);
  settings.Save();
}

void UITipOfTheDayWnd::OnDraw() {
  constexpr int kPiece = 8, kEdge = 20;
  DrawTitleBar(true, GetMsgString(kTitle));
  if (m_h == kTitleBarHeight) return;
  const CBitmapRes* left = GetInterfaceBitmap("유저인터페이스\\basic_interface\\itemwin_left.bmp");
  const CBitmapRes* right = GetInterfaceBitmap("유저인터페이스\\basic_interface\\itemwin_right.bmp");
  const int body = m_h - kFrame;
  for (int y = 0; y < body; y += kPiece) {
    DrawBitmap(0, kTitleBarHeight + y, left, false);
    DrawBitmap(m_w - kEdge, kTitleBarHeight + y, right, false);
  }
  DrawBox(kEdge, kTitleBarHeight, m_w - 2 * kEdge, body, CSkinMgr::GetInstance().GetColorChip(2, 2));
  DrawButtonBar(2);
}
