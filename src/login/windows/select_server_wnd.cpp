#include "login/windows/select_server_wnd.h"

#include "app/client_info.h"
#include "app/messages.h"
#include "app/modes/mode.h"
#include "app/modes/mode_messages.h"
#include "data/client_context.h"
#include "login/login_boxes.h"
#include "login/login_messages.h"
#include "platform/settings_store.h"
#include "replay/replay_file_list.h"
#include "replay/replay_mgr.h"
#include "res/wave.h"
#include "ui/controls/scroll_bar.h"
#include "ui/interface_bitmap.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"

using platform::SettingsStore;

namespace {

constexpr int kScrollBarX = 234;

void TellMode(int message, MsgArg value = 0) {
  if (CMode* mode = CModeController::GetInstance().GetMode()) mode->SendMsg(message, value);
}

}  // namespace

WindowSpec UISelectServerWnd::GetSpec() {
  return {.id = kWndSelectServer,
          .make = New<UISelectServerWnd>,
          .size = {280, 200},
          .place =
              [](Size screen, Size) {
                return Point{185 + (screen.width - 640) / 2, 300 * screen.height / 480 - 80};
              },
          .flags = WindowSpec::kAlwaysNew | WindowSpec::kClosesItself};
}

void UISelectServerWnd::OnCreate(int cx, int cy) {
  m_listBox = new UIServerListBox;
  m_listBox->Create(12, 22, cx - 24, cy - 55, false);
  m_listBox->m_bgR = m_listBox->m_bgG = m_listBox->m_bgB = 240;
  m_listBox->m_id = kBtnOk;
  AddChild(m_listBox);
  MakeButton(*this, "btn_ok", kBtnOk, 189, cy - 24);
  MakeButton(*this, "btn_cancel", kBtnCancel, 234, cy - 24);
  // Out of sight: nothing brings them in.
  MakeButton(*this, "login_interface\\btn_exit", kBtnExit, -100, -100);
  MakeButton(*this, "replay_interface\\btn_replay", kBtnReplay, -100, -100);
  m_enterId = kBtnOk;
}

void UISelectServerWnd::OnDraw() {
  const CMode* mode = CModeController::GetInstance().GetMode();
  CBitmapRes* picture = nullptr;
  if (mode && mode->m_state == kStateZoneList) {
    picture = GetInterfaceBitmap("유저인터페이스\\login_interface\\win_selectmap.bmp");
  }
  if (!picture) picture = GetInterfaceBitmap("유저인터페이스\\login_interface\\win_service.bmp");
  DrawBitmap(0, 0, picture, false);
}

MsgArg UISelectServerWnd::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  switch (message) {
    case UM_COMMAND:
      RunCommand(static_cast<int>(val1));
      return 0;
    case UM_ARROWUP:
    case UM_ARROWDOWN:
      return m_listBox->SendMsg(sender, message, val1, val2, val3, val4);
    case UM_SETCURSEL:  // the list follows by one line only
      m_listBox->SendMsg(sender, UM_VSCROLL, m_savedIndex - m_listBox->GetVisibleCount() + 1);
      return m_listBox->SendMsg(sender, message, m_savedIndex);
    case UM_SETOKMSG:
      m_okMessage = static_cast<int>(val1);
      m_regValueName = FromMsgArg<const char>(val2);
      ReadSavedIndex();
      return 0;
    case UM_PLACESCROLLBAR:
      m_listBox->m_vScrollBar->Move(kScrollBarX, m_listBox->m_vScrollBar->m_y);
      return 0;
    default:
      return UIFrameWnd::SendMsg(sender, message, val1, val2, val3, val4);
  }
}

void UISelectServerWnd::RunCommand(int id) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  switch (id) {
    case kBtnOk:
      Choose();
      break;
    case kBtnCancel:
      windows.DeferDelete(this);
      TellMode(LM_CANCEL);
      break;
    case kBtnExit:
      if (!AskYesNo(GetMsgString(kTextReallyQuit))) break;
      TellMode(MM_QUIT);
      break;
    case kBtnReplay: {
      CReplayFileList& files = CReplayFileList::GetInstance();
      files.SetReplayMgr(&CReplayMgr::GetInstance());
      files.m_savedAccountId = CClientContext::GetInstance().m_accountId;
      files.m_savedSex = CClientContext::GetInstance().GetSex();
      windows.DeferDelete(this);
      TellMode(LM_REPLAY_LIST);
      break;
    }
  }
}

void UISelectServerWnd::Choose() {
  const int index = m_listBox->m_curSel;
  if (index < 0 || index >= m_listBox->GetCount()) return;
  SaveIndex(index);
  UIWindowMgr::GetInstance().DeferDelete(this);
  PlayWave("버튼소리.wav");
  TellMode(m_okMessage, index);
}

// At first the service's own line.
void UISelectServerWnd::ReadSavedIndex() {
  const auto saved = SettingsStore::GetInstance().GetNumber(SettingsStore::Root::LocalMachine,
                                                            GetClientInfo().registryKey, m_regValueName);
  m_savedIndex = saved ? static_cast<int>(*saved) : g_serviceType;
}

void UISelectServerWnd::SaveIndex(int index) {
  m_savedIndex = index;
  SettingsStore::GetInstance().SetNumber(SettingsStore::Root::LocalMachine, GetClientInfo().registryKey, m_regValueName,
                                         index);
}
