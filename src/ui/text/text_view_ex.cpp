#include "ui/text/text_view_ex.h"

#include <algorithm>

#include "ui/controls/scroll_bar.h"
#include "ui/text/rich_string.h"
#include "ui/text/tag_text.h"
#include "ui/text/text_markup.h"

namespace {

constexpr int kGap = 5, kBarRoom = 15;

}  // namespace

void UITextViewEX::RemoveElements() {
  for (UIString* element : m_elements) RemoveChild(element);
  m_elements.clear();
  m_rows.clear();
}

void UITextViewEX::ClearItems() {
  RemoveElements();
  UITextViewer::ClearItems();
  Invalidate();
}

void UITextViewEX::AddText(std::string_view text, int /*lineLength*/, bool /*option*/, bool /*isWide*/) {
  constexpr std::string_view kEnd = "<\\end>";
  RemoveElements();
  m_topLine = 0;
  m_vScrollBar->SetPos(0);
  while (!text.empty()) {
    const std::size_t tag = std::min(text.find('<'), text.size()), end = text.find(kEnd, tag);
    if (end == std::string_view::npos) {
      AddRun(text);
      break;
    }
    AddRun(text.substr(0, tag));
    AddElement(text.substr(tag, end - tag), false);
    text.remove_prefix(end + kEnd.size());
  }
  LayoutRows();
  Invalidate();
}

UIString* UITextViewEX::AddElement(std::string_view text, bool isWord) {
  auto* element = new UIString;
  if (isWord) {
    element->CreateWord(text);
  } else {
    element->Create(100, 100, text);
  }
  element->SetShow(0);
  AddChild(element);
  m_elements.push_back(element);
  return element;
}

// Words stand between a colour code and the next one, or they are black.
void UITextViewEX::AddRun(std::string_view run) {
  bool isGlued = !run.empty() && kBlanks.find(run[0]) == std::string_view::npos;
  ColorRef color;
  for (bool isColored = false;; isColored = !isColored) {
    const std::size_t code = FindColorCode(run);
    isGlued = AddWords(run.substr(0, code), isGlued, color);
    run.remove_prefix(code);
    if (run.empty()) break;
    const ColorRef next = ParseColorCode(run);
    color = isColored ? ColorRef() : next;
  }
}

bool UITextViewEX::AddWords(std::string_view text, bool isGlued, ColorRef color) {
  TrimLeft(text);
  TrimRight(text);
  while (!text.empty()) {
    const std::size_t end = std::min(text.find_first_of(" \t\n"), text.size());
    const bool isLineBreak = end == 0 && text[0] == '\n';
    std::string_view word = isLineBreak ? text.substr(0, 1) : text.substr(0, end);
    text.remove_prefix(std::min(end + 1, text.size()));
    TrimRight(word, "\r");
    if (word.empty()) continue;
    UIString* element = AddElement(word, true);
    element->SetColor(ToArgb(color).R(), ToArgb(color).G(), ToArgb(color).B());
    element->m_isGlued = isGlued;
    isGlued = false;
  }
  return isGlued;
}

void UITextViewEX::LayoutRows() {
  m_rows.assign(1, {});
  int width = 0;
  for (UIString* element : m_elements) {
    width += element->m_w + kGap;
    if (m_w < width + kBarRoom || element->IsLineBreak()) {
      m_rows.emplace_back();
      width = element->IsLineBreak() ? 0 : element->m_w + kGap;
    }
    m_rows.back().push_back(element);
  }
  UpdateScrollBar();
}

void UITextViewEX::OnDraw() {
  DrawBack();
  for (int row = 0; row < GetCount(); ++row) {
    int x = 0;
    const int y = GetLineY(row) + 7;
    for (UIString* element : m_rows[row]) {
      element->SetShow(row >= m_topLine && !element->IsLineBreak());
      if (!element->IsShow()) continue;
      if (element->m_isGlued) x = std::max(x - kGap, 0);
      element->Move(x, element->m_image.empty() ? y : y - 7);
      x += element->m_w + kGap;
    }
  }
}
