#include <algorithm>

#include "app/language/language.h"
#include "base/code_page.h"
#include "base/keys.h"
#include "base/text.h"
#include "platform/window/window.h"

namespace {

// Line ends are one byte on the desktop and two in the game.
std::string ReplaceAll(std::string text, std::string_view from, std::string_view to) {
  for (std::size_t at = 0; (at = text.find(from, at)) != text.npos; at += to.size()) text.replace(at, from.size(), to);
  return text;
}

}  // namespace

void CLanguage::GetSelectionRange(int& start, int& end) const {
  start = std::min(m_anchor, m_caret);
  end = std::max(m_anchor, m_caret);
}

void CLanguage::SetSelection(int anchor, int caret) {
  const int length = static_cast<int>(m_text.size());
  m_anchor = std::clamp(anchor, 0, length);
  m_caret = std::clamp(caret, 0, length);
}

void CLanguage::InsertText(std::string_view text) {
  EraseSelection();
  m_text.insert(m_caret, text);
  m_anchor = m_caret += static_cast<int>(text.size());
}

void CLanguage::EraseSelection() {
  int start = 0, end = 0;
  GetSelectionRange(start, end);
  m_text.erase(start, end - start);
  m_anchor = m_caret = start;
}

void CLanguage::ClearInput() {
  platform::CancelComposition();
  m_text.clear();
  m_readingString.clear();
  m_compositionString.clear();
  m_caret = m_anchor = m_candidateCount = 0;
}

std::string CLanguage::GetDisplayText() const {
  std::string text = m_text;
  return text.insert(m_caret, m_compositionString);
}

void CLanguage::MoveCaret(int caret, bool withAnchor) {
  m_caret = caret;
  if (withAnchor) m_anchor = caret;
}

void CLanguage::MoveCaretLeft(int bytes) {
  if (m_caret > 0) MoveCaret(m_caret >= bytes ? m_caret - bytes : m_caret, !platform::IsKeyDown(kKeyShift));
}

void CLanguage::MoveCaretRight(int bytes) {
  const int length = static_cast<int>(m_text.size());
  if (m_caret < length) {
    MoveCaret(m_caret + bytes <= length ? m_caret + bytes : m_caret, !platform::IsKeyDown(kKeyShift));
  }
}

// Between a letter and its marks the next letter would take them.
void CLanguage::MoveCaretPrevChar() { m_caret = PrevLetter(m_text, m_caret, m_codePage); }

void CLanguage::MoveCaretNextChar() { m_caret += LetterLength(std::string_view(m_text).substr(m_caret), m_codePage); }

void CLanguage::OnKeyDown(int key) {
  const bool isShift = platform::IsKeyDown(kKeyShift), isCtrl = platform::IsKeyDown(kKeyCtrl);
  if (!isShift && isCtrl) {
    if (key == 'C') CopyToClipboard();
    if (key == 'V') PasteFromClipboard();
    if (key == 'X') CutToClipboard();
    return;
  }
  switch (key) {
    case kKeyHome:
      return MoveCaret(0, !isShift);
    case kKeyEnd:
      return MoveCaret(static_cast<int>(m_text.size()), !isShift);
    case kKeyLeft:
      MoveCaretPrevChar();
      return MoveCaret(m_caret, !isShift);
    case kKeyRight:
      MoveCaretNextChar();
      return MoveCaret(m_caret, !isShift);
    case kKeyInsert:
      if (isShift) PasteFromClipboard();
      return;
    case kKeyDelete:
      if (isShift) return CutToClipboard();
      if (m_anchor == m_caret) MoveCaretNextChar();
      return EraseSelection();
  }
}

void CLanguage::OnChar(std::uint8_t character) {
  if (character == kKeyBackspace) {
    // Thai and Arabic marks are typed, and taken back, one by one; a Vietnamese letter has its tone from the start.
    constexpr int kVietnamese = 1258;
    if (m_anchor == m_caret) {
      m_caret =
          m_codePage == kVietnamese ? PrevLetter(m_text, m_caret, m_codePage) : PrevChar(m_text, m_caret, m_codePage);
    }
    EraseSelection();
  } else if (character >= ' ') {
    InsertText(std::string(1, static_cast<char>(character)));
  }
}

bool CLanguage::CopyToClipboard() {
  int start = 0, end = 0;
  GetSelectionRange(start, end);
  if (start == end) return false;
  const std::string selected = m_passwordMode ? std::string(end - start, '*') : m_text.substr(start, end - start);
  return platform::SetClipboardText(ReplaceAll(ToUtf8(selected, m_codePage), "\r\n", "\n"));
}

void CLanguage::PasteFromClipboard() {
  std::string text = ReplaceAll(platform::GetClipboardText(), "\r\n", "\n");
  std::erase_if(text, [this](char byte) { return IsControlByte(byte) && !(m_hasManyLines && byte == '\n'); });
  FollowKeyboard(text);
  if (!text.empty()) InsertText(ReplaceAll(FromUtf8(text, m_codePage), "\n", "\r\n"));
}

void CLanguage::CutToClipboard() {
  if (CopyToClipboard()) EraseSelection();
}
