#include "ui/text/chat_his_box3.h"

#include "ui/controls/scroll_bar.h"
#include "ui/text/tag_text.h"
#include "ui/text/text_markup.h"

void UIChatHisBox3::OnCreate(int cx, int cy) { AddBars(new UIScrollBar3, new UIScrollBar3, cx, cy); }

void UIChatHisBox3::Resize(int cx, int cy) {
  const int line = m_topLine;
  UIListBox::Resize(cx, cy);
  ScrollTo(line);
}

void UIChatHisBox3::AddColorLine(std::string_view text, ColorRef color) { AppendLine(text, color, {}, m_autoScroll); }

void UIChatHisBox3::AddPrefixedText(std::string_view text, ColorRef color, std::string_view prefix) {
  std::vector<std::string> lines;
  std::vector<bool> isBroken;
  SplitTextByWidth(text, lines, isBroken, m_w - 2 * static_cast<int>(prefix.size()) * m_fontHeight);
  for (std::string_view line : lines) {
    TrimRight(line, "\r\n");
    AddColorLine(std::string(prefix) + std::string(line), color);
  }
}

void UIChatHisBox3::SetScrollPos(int pos) {
  if (m_isVScroll) m_vScrollBar->SetPos(pos);
  UpdateScrollBar();
}

void UIChatHisBox3::DrawLine(int line, ColorRef& /*color*/) {
  TextOut(2, GetLineY(line) + 3, m_items[line], 0, 0, m_fontHeight, m_lineColors[line]);
}
