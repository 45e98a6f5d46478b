#include "ui/text/item_name_text.h"

#include <string>

#include "app/messages.h"
#include "ui/frame_window.h"
#include "ui/text/text_markup.h"
#include "ui/text/text_rise.h"
#include "ui/window_mgr.h"

namespace {

constexpr int kNamelessText = 581;
constexpr ColorRef kItemNameShadow = Rgb(224, 224, 224);

// The palest of the cards' colours can't be read on white.
ColorRef GetCardColor(const ITEM_INFO& item) {
  const Argb color = item.GetCardCountColor();
  return ToColorRef(color == Argb(0xADFF2F) ? Argb(0x669900) : color);
}

}  // namespace

ItemNameText BuildItemNameParts(UIWindow& window, const ITEM_INFO& item, bool hasSlotCount) {
  ItemNameText name{item.GetNameParts(hasSlotCount), Rgb(64, 64, 224)};
  for (ItemNamePart& part : name.parts) {
    if (!part.isCreator || !part.text.empty()) continue;
    UIWindowMgr::GetInstance().AddPendingInvalidate(&window);
    part.text = GetMsgString(kNamelessText);
    name.creatorColor = Rgb(224, 64, 64);
  }
  return name;
}

int UIFrameWnd::DrawItemNameText(int x, int y, const ITEM_INFO& item, ColorRef color, bool hasSlotCount) {
  const ItemNameText name = BuildItemNameParts(*this, item, hasSlotCount);
  const ColorRef plain = item.m_isDamaged ? color : GetCardColor(item);
  const ColorRef shadow = item.m_isDamaged ? Rgb(250, 80, 80) : Rgb(255, 255, 255);
  int width = 0;
  for (const auto& [text, isCreator] : name.parts) {
    TextOutWithShadow(x + width, y, text, 0, isCreator ? name.creatorColor : plain,
                      isCreator ? kItemNameShadow : shadow, 0, 12);
    width += GetTextWidth(text);
  }
  return width;
}

void UIFrameWnd::DrawItemNameText(int x, int y, int maxWidth, const ITEM_INFO& item, int lineStep) {
  DrawColoredParts(x, y, maxWidth, BuildItemNameParts(*this, item, false), GetCardColor(item), lineStep);
}

void UIWindow::DrawItemNameWithCount(int x, int y, int maxWidth, const ITEM_INFO& item, ColorRef color, int lineStep) {
  ItemNameText name = BuildItemNameParts(*this, item, false);
  name.parts.push_back({FormatMsg(kTextObtainedCount, item.m_count)});
  DrawColoredParts(x, y, maxWidth, name, color, lineStep);
}

void UIWindow::DrawColoredParts(int x, int y, int maxWidth, const ItemNameText& name, ColorRef color, int lineStep) {
  int width = 0, rest = 0;
  const auto draw = [&](std::string_view text, const ItemNamePart& part) {
    TextOutWithShadow(x + width, y, text, 0, part.isCreator ? name.creatorColor : color, kItemNameShadow, 0, 12);
    width += GetTextWidth(text);
  };
  for (const ItemNamePart& part : name.parts) rest += GetTextWidth(part.text);
  if (rest < maxWidth) {
    for (const ItemNamePart& part : name.parts) draw(part.text, part);
    return;
  }

  y -= lineStep / 2 + GetTextRise(*this);
  bool isLastLine = false;
  for (const ItemNamePart& part : name.parts) {
    for (const std::string& character : SplitCharacters(part.text)) {
      rest -= GetTextWidth(character);
      if (isLastLine && width >= maxWidth - 15 && width + rest > maxWidth) return draw("...", part);
      if (width > 0 || !character.ends_with(' ')) draw(character, part);
      const bool isGoodBreak = character.ends_with(' ') && rest <= maxWidth;  // all that follows fits on a line
      if (!isLastLine && (width > maxWidth || isGoodBreak)) {
        width = 0;
        y += lineStep + 1;
        isLastLine = true;
      }
    }
  }
}
