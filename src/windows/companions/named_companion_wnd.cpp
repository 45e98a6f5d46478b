#include "windows/companions/named_companion_wnd.h"

#include "app/messages.h"
#include "data/client_context.h"
#include "game/notices.h"
#include "net/packet.h"
#include "ui/ask_mode.h"
#include "ui/dialogs/message_box.h"
#include "ui/edits/edit_ctrl2.h"
#include "ui/make_controls.h"
#include "ui/window_ref.h"

void UINamedCompanionWnd::MakeNameControls(int editY, int buttonX) {
  m_editPlace = {135, editY};
  m_buttonPlace = {buttonX, 21};
  m_nameEdit = MakeEdit<UIEditCtrl2>(*this, 0, 0, 80, 16, 50, 232);
  m_renameButton = MakeButton(*this, "btn_rewrite", kBtnOk, 0, 0);
  if (m_naming.name.empty()) m_naming.name = CClientContext::GetInstance().GetJobName(m_naming.job);
  OnProcess();
}

// The window opens while the server is still being asked, so the controls follow what it answers.
void UINamedCompanionWnd::OnProcess() {
  if (m_knownName != m_naming.name) m_nameEdit->SetText(m_knownName = m_naming.name);
  const bool mayRename = m_naming.job != -1 && !IsNamed();
  const auto place = [&](UIWindow& control, Point shown) {
    const Point at = mayRename ? shown : Point{-100, -100};
    if (at == Point{control.m_x, control.m_y}) return;
    control.Move(at.x, at.y);
    Invalidate();
  };
  place(*m_nameEdit, m_editPlace);
  place(*m_renameButton, m_buttonPlace);
}

void UINamedCompanionWnd::DrawGivenName() {
  if (!IsNamed()) return;
  TextOut(135, 24, m_naming.name, 0, 0, 12, Rgb(0, 255, 0));
  TextOut(136, 24, m_naming.name, 0, 0, 12, Rgb(30, 30, 30));
}

void UINamedCompanionWnd::Rename() {
  constexpr std::size_t kLongestName = kNameField - 1;
  const std::string name = m_nameEdit->GetText();
  if (name.size() > kLongestName) {
    NoticeBox(GetMsgString(m_naming.tooLongText));
    return;
  }
  const WindowRef self(this);
  if (Confirm(FormatMsg(m_naming.questionText, name))) {
    AskMode(m_naming.request, ToMsgArg(name.c_str()));
    m_naming.changes = 1;
    m_naming.name = name;
  } else if (self) {
    m_nameEdit->SetText(m_naming.name);
  }
}

bool UINamedCompanionWnd::Confirm(const std::string& question) {
  const WindowRef self(this);
  return NoticeBox(question, UIMessageBox::kOkCancel) == kBtnYes && self;
}
