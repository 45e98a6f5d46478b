#include "ui/controls/title_label.h"

#include "ui/signs/balloon_text.h"

UIStaticText* MakeTitleLabel(UIWindow& board) { return board.MakeChild<UIStaticText>(31, 8, board.m_w - 34, 15); }

void SetTitleText(UIStaticText& label, std::string_view text, int fontStyle) {
  label.SetFont(GetStyleFont(fontStyle), 12);
  label.SetTextWithEllipsis(text);
}
