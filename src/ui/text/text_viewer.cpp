#include "ui/text/text_viewer.h"

#include "ui/buttons/link_button.h"
#include "ui/buttons/text_button.h"
#include "ui/controls/scroll_bar.h"
#include "ui/make_controls.h"
#include "ui/manager/skin_mgr.h"
#include "ui/text/tag_text.h"
#include "ui/text/text_markup.h"

UITextViewer* MakeTextViewer(UIWindow& parent, int x, int y, int width, int height) {
  auto* viewer = MakeList<UITextViewer>(parent, x, y, width, height);
  viewer->SetBackColor(CSkinMgr::GetInstance().GetColorChip(2, 2));
  return viewer;
}

UITextViewer::UITextViewer() {
  SetBackColor(CSkinMgr::GetInstance().GetColorChip(18, 2));
  m_lineHeight = 18;
}

void UITextViewer::SetBackColor(ColorRef color) {
  const Argb back = ToArgb(color);
  m_backR = back.R();
  m_backG = back.G();
  m_backB = back.B();
}

MsgArg UITextViewer::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  switch (message) {
    case UM_ARROWUP:
    case UM_ARROWDOWN:
      if (m_isVScroll) SendMsg(m_vScrollBar, UM_VSCROLL, message == UM_ARROWUP ? -1 : 1);
      return 0;
    case UM_ADDTEXT:
      AddText(FromMsgArg<const char>(val1), val2 ? static_cast<int>(val2) : kLineLength, val3 != 0, val4 != 0);
      return 0;
    case UM_BTNCLICK:
      if (const auto* button = dynamic_cast<UITextButton*>(sender)) OpenLink(*button);
      return 0;
    default:
      return UIListBox::SendMsg(sender, message, val1, val2, val3, val4);
  }
}

void UITextViewer::ClearItems() {
  UIListBox::ClearItems();
  for (UITextButton* button : m_linkButtons) RemoveChild(button);
  m_linkButtons.clear();
}

void UITextViewer::AddText(std::string_view text, int lineLength, bool option, bool isWide) {
  constexpr int kOutlinedLength = 38;
  const int firstLine = GetCount();
  const bool hasLinks = lineLength != kOutlined && !isWide && HasLinkTag(text);
  std::vector<std::string> lines;
  m_outlineMode = lineLength == kOutlined;
  if (m_outlineMode) {
    WrapText(text, lines, kOutlinedLength);
  } else if (isWide) {
    SplitColorText(text, lines, m_w - 4 - (option ? m_vScrollBar->m_w + 2 : 0));
  } else if (hasLinks) {
    SplitTextByLength(RemoveLinkTags(text), lines, lineLength, option);
  } else {
    SplitTextByLength(text, lines, lineLength, option);
  }
  for (const std::string& line : lines) AddItem(line);
  if (hasLinks) MakeLinks(text, firstLine);
  Invalidate();
}

// ---- Links: buttons that lie on their words ----

namespace {

std::string GetShownText(std::string_view text) {
  std::string shown = StripColorCodes(text);
  std::erase_if(shown, [](char c) { return c == '\r' || c == '\n'; });
  return shown;
}

}  // namespace

// A link that is broken into several lines gets a button on each.
void UITextViewer::MakeLinks(std::string_view text, int firstLine) {
  std::string shown;
  std::vector<std::size_t> starts;
  for (int line = firstLine; line < GetCount(); ++line) {
    starts.push_back(shown.size());
    shown += GetShownText(m_items[line]);
  }
  starts.push_back(shown.size());

  for (const TextLink& link : ExtractLinks(GetShownText(NameLinkedItems(text)))) {
    const std::size_t at = shown.find(link.text, link.position);
    if (at == std::string::npos) continue;
    for (std::size_t i = 0; i + 1 < starts.size(); ++i) {
      const std::size_t from = std::max(at, starts[i]), to = std::min(at + link.text.size(), starts[i + 1]);
      if (from >= to) continue;
      UITextButton* button = MakeLinkButton(link, shown.substr(from, to - from));
      button->m_clickValue = firstLine + static_cast<int>(i);
      button->Move(2 + GetTextWidth(shown.substr(starts[i], from - starts[i])), 0);
      AddChild(button);
      m_linkButtons.push_back(button);
    }
  }
}

void UITextViewer::PlaceLinkButtons() {
  for (UITextButton* button : m_linkButtons) {
    const int line = button->m_clickValue;
    const bool isSeen = line >= m_topLine && line < GetEndLine();
    if (isSeen != (button->m_show != 0)) button->SetEnable(isSeen);
    button->Move(button->m_x, GetLineY(line) + 3);
  }
}

// ---- Drawing ----

void UITextViewer::OnDraw() {
  PlaceLinkButtons();
  DrawBack();
  // What an earlier line has coloured stays so when it has left the view.
  ColorRef color;
  for (int line = 0; line < m_topLine; ++line) TakeLastColor(m_items[line], color);
  DrawLines(color);
}

void UITextViewer::DrawBack() {
  ClearDC(m_isTransparent ? ToColorRef(kColorKey) : Rgb(m_backR, m_backG, m_backB));
  if (m_isTransparent && m_parent) m_parent->Invalidate();
}

void UITextViewer::DrawLine(int line, ColorRef& color) {
  constexpr ColorRef kBlack(0), kWhite(0xFFFFFF);
  const int y = GetLineY(line) + 4;
  if (m_outlineMode) {
    TextOutWithOutline(3, y, m_items[line], 0, kBlack, kWhite, 0, 12);
  } else {
    TextOutColorCoded(3, y, m_items[line], 0, color, 0, 12);
  }
}
