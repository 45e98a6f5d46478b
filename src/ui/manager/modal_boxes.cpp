#include <string>
#include <utility>

#include "app/app_window.h"
#include "app/modes/frame_timer.h"
#include "app/modes/mode.h"
#include "base/code_page.h"
#include "base/errors.h"
#include "base/log.h"
#include "ui/control_id.h"
#include "ui/dialogs/message_box.h"
#include "ui/window_mgr.h"
#include "ui/window_ref.h"

namespace {

constexpr std::size_t kMostBoxes = 6;

// Between two modes no frame would ever draw a box: the desktop shows it.
int AskDesktop(std::string_view text, std::string_view caption, int kind) {
  if (kind != UIMessageBox::kOkCancel) {
    ShowBox(text, caption);
    return kind == UIMessageBox::kOk ? kBtnOk : kBtnCancel;
  }
  return ShowBox(text, caption, BoxButtons::YesNo) == BoxResult::Yes ? kBtnYes : kBtnNo;
}

}  // namespace

int UIWindowMgr::ErrorMsg(std::string_view text, int kind, bool isFirstDefault, bool isRefreshed,
                          std::uint32_t countdown, std::string_view caption, int width, int height) {
  LogLine("windowMgr.ErrorMsg==" + ToUtf8(text));
  if (m_modalWnd) {
    if (isRefreshed) m_modalWnd->SendMsg(nullptr, UM_MSGBOX_TEXT, ToMsgArg(std::string(text).c_str()));
    return kBtnCancel;
  }
  if (!CModeController::GetInstance().GetMode()) return AskDesktop(text, caption, kind);
  auto* box = new UIMessageBox;
  box->Create(text, kind, isFirstDefault, countdown, caption, width, height, 1);
  return RunBox(box);
}

int UIWindowMgr::MsgBoxAutoreturn(std::string_view text, int value) {
  if (m_modalWnd) return kBtnCancel;
  auto* box = new UIMessageBoxAutoreturn;
  box->Create(text, value);
  return RunBox(box);
}

int UIWindowMgr::EmailAddressBox() {
  if (m_modalWnd || !m_makeEmailAddressWnd) return kBtnCancel;
  UIWindow* box = m_makeEmailAddressWnd();
  box->Create(280, 48);
  box->Move(185 + (m_screenWidth - 640) / 2, 180 + (m_screenHeight - 480) / 2);
  return RunBox(box);
}

// The caller's windows may be gone when this returns. Before the game a box refuses what was typed, and the first edit
// has it selected, to be typed anew.
int UIWindowMgr::RunBox(UIWindow* box) {
  const bool isInGame = CModeController::GetInstance().GetGameMode();
  const auto before = GetPlaceOf(m_focusEdit);
  m_openMsgBox = box;
  AddWindow(box);
  ForgetPress();
  m_modalWnd = box;
  KeepCaret();
  const bool isServersTurn = std::exchange(m_isServersTurn, false);  // under a box the player acts
  const int result = RunModalLoop(box);
  m_isServersTurn = isServersTurn;
  m_modalWnd = nullptr;
  CloseAfterBox();
  if (m_fields.empty()) RememberChat();
  KeepCaret();
  const bool isTakenByNewWindow = m_focusEdit && (!before || *before != m_focusEdit);
  if (!isInGame && !isTakenByNewWindow) FocusFirstEdit();
  return result;
}

// Ends without an answer when the program does, or when the box is gone with all other windows.
int UIWindowMgr::RunModalLoop(UIWindow* box) {
  const WindowRef<> open(box);
  m_modalResult = 0;
  CMode* mode = CModeController::GetInstance().GetMode();
  while (open && m_modalResult == 0) {
    if (g_isQuitRequested || !mode) return kBtnOk;
    PaceFrame();
    mode->OnUpdate();
  }
  if (!open) return m_modalResult ? m_modalResult : kBtnOk;
  DeferDelete(open);
  return m_modalResult;
}

// A box that waits for nobody: it closes itself.
void UIWindowMgr::MsgBox(std::string_view text, int kind, bool isFirstDefault, std::uint32_t countdown,
                         std::string_view caption, int width, int height, std::string_view picture) {
  if (m_msgBoxes.size() == kMostBoxes) {
    ShowBox("Max MessageBox Count", "ERROR");
    return;
  }
  auto* box = new UIMessageBox;
  box->Create(text, kind, isFirstDefault, countdown, caption, width, height, 0, picture);
  m_openMsgBox = box;
  AddWindow(box);
  m_msgBoxes.push_back(box);
  ForgetPress();
  SetFocusEdit(nullptr);
}
