#include "ui/edits/edit_ctrl.h"

#include <algorithm>

#include "app/client_info.h"
#include "app/language/language.h"
#include "base/code_page.h"
#include "ui/controls/control_mouse.h"
#include "ui/window_mgr.h"
#include "ui/window_ref.h"

namespace {

int GetTypedCodePage() {
  const CLanguage* language = GetLanguage();
  return language ? language->m_codePage : g_codePage;
}

// Blanks take the place of a character that doesn't fit as a whole.
std::string LimitText(std::string_view text, int maxLength) {
  std::string limited(CutText(text, maxLength, GetTypedCodePage()));
  limited.resize(maxLength, ' ');
  return limited;
}

void SetColor(int (&color)[3], int r, int g, int b) {
  color[0] = r;
  color[1] = g;
  color[2] = b;
}

}  // namespace

// ---- Text ----

bool UIEditCtrl::IsFocused() const { return UIWindowMgr::GetInstance().GetFocusEdit() == this; }

CLanguage* UIEditCtrl::GetLine() const { return IsFocused() ? GetLanguage() : nullptr; }

const std::string& UIEditCtrl::GetText() {
  SyncWithInputLine();
  return m_text;
}

int UIEditCtrl::GetTextSize() const {
  const CLanguage* line = GetLine();
  return static_cast<int>(line ? line->GetText().size() : m_text.size());
}

void UIEditCtrl::SetText(std::string_view text) {
  m_text = text;
  m_scrollOffset = 0;
  ClampToLimit();
  if (CLanguage* line = GetLine()) line->SetInputText(m_text);
  SelectAll();
  Invalidate();
  if (m_parent) m_parent->Invalidate();
}

void UIEditCtrl::ClampToLimit() {
  if (static_cast<int>(m_text.size()) > m_maxLength) m_text = LimitText(m_text, m_maxLength);
}

// Takes over what has been typed. What is too long leaves the line too, or it would come back with the next Backspace.
void UIEditCtrl::SyncWithInputLine() {
  CLanguage* line = GetLine();
  if (!line) return;
  line->GetSelection(m_anchor, m_caret);
  if (const int size = static_cast<int>(line->GetText().size()); size > m_maxLength) {
    const std::string limited = LimitText(line->GetText(), m_maxLength);
    line->SetSelection(0, size);
    line->InsertText(limited);
    line->SetSelection(m_anchor, m_caret);
    line->GetSelection(m_anchor, m_caret);
  }
  m_text = line->GetDisplayText();
  ClampToLimit();
  ScrollToCaret();
}

void UIEditCtrl::SelectAll() {
  if (CLanguage* line = GetLine()) {
    line->SetSelection(0, static_cast<int>(line->GetText().size()));
  } else {
    m_anchor = 0;
    m_caret = static_cast<int>(m_text.size());
  }
}

void UIEditCtrl::SetCaretPos(int position) { m_anchor = m_caret = std::min(position, static_cast<int>(m_text.size())); }

void UIEditCtrl::SetLimit(int bytes) {
  constexpr int kMost = 246;
  m_maxLength = std::min(bytes, kMost);
}

void UIEditCtrl::SetTextColor(int r, int g, int b) {
  SetColor(m_textColor, r, g, b);
  Invalidate();
}

void UIEditCtrl::SetBackColor(int r, int g, int b) {
  SetColor(m_backColor, r, g, b);
  Invalidate();
}

void UIEditCtrl::SetFrameColor(int r, int g, int b) { SetColor(m_frameColor, r, g, b); }

// ---- Mouse and focus ----

void UIEditCtrl::OnSetFocus() {
  m_lineLook.reset();
  CLanguage* line = GetLine();
  if (!line) return;
  line->SetInputText(m_text);
  line->SetPasswordMode(m_maskChar != 0);
  line->SetManyLines(HasManyLines());
  SelectAll();
}

void UIEditCtrl::OnKillFocus() {
  SyncWithInputLine();
  // What he was composing becomes text before the caret.
  const CLanguage* line = GetLine();
  if (line && !line->m_compositionString.empty()) {
    m_anchor = m_caret += static_cast<int>(line->m_compositionString.size());
  }
  Invalidate();
  GetRoot()->Invalidate();  // without a ground of its own it can't paint over its caret
}

void UIEditCtrl::OnLBtnDown(int /*x*/, int /*y*/) {
  if (!m_disabled) UIWindowMgr::GetInstance().ClickIntoEdit(this);
}

void UIEditCtrl::PutCaretAt(int x, int y) {
  CLanguage* line = GetLine();
  if (!line) return;
  const int byte = GetByteAt(x, y);
  line->SetSelection(byte, byte);
}

void UIEditCtrl::OnMouseHover(int /*x*/, int /*y*/) {
  if (!m_disabled) ShowHoverText(*this, m_toolTip, 10, -20);
}

// The parent may have moved the focus on: only this control's own text goes.
MsgArg UIEditCtrl::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  const WindowRef self(this);
  const MsgArg result = UIWindow::SendMsg(sender, message, val1, val2, val3, val4);
  if (message == UM_ENTER && self && GetLine()) GetLine()->ClearInput();
  return result;
}
