#include <algorithm>

#include "base/code_page.h"
#include "render/dc/dc_text.h"
#include "render/screen_draw.h"
#include "ui/text/text_markup.h"
#include "ui/window.h"

namespace {

std::string_view Take(std::string_view text, int length) {
  return length > 0 ? CutText(text, length, GetTextCodePage(text)) : text;
}

Size Measure(std::string_view text, int length, int font, int size, bool isBold) {
  if (text.empty()) return {};
  CDCText ruler(nullptr);
  ruler.SetFont(font, size, isBold);
  return ruler.GetTaggedTextExtent(Take(text, length));
}

}  // namespace

void UIWindow::TextOut(int x, int y, std::string_view text, int length, int font, int size, ColorRef color) {
  CDCText dc(m_dc.get());
  dc.SetFont(font, size);
  dc.SetColor(color);
  dc.TextOutTagged(x, y, Take(text, length));
}

void UIWindow::TextOutRight(int x, int y, std::string_view text, int length, int font, int size, ColorRef color) {
  TextOut(x - GetTextWidth(text, 0, font, size), y, text, length, font, size, color);
}

void UIWindow::TextOutWithShadow(int x, int y, std::string_view text, int length, ColorRef color, ColorRef shadow,
                                 int font, int size) {
  TextOut(x + 1, y + 1, text, length, font, size, shadow);
  TextOut(x, y, text, length, font, size, color);
}

void UIWindow::TextOutWithOutline(int x, int y, std::string_view text, int length, ColorRef color, ColorRef outline,
                                  int font, int size, bool isBold) {
  CDCText dc(m_dc.get());
  dc.SetFont(font, size, isBold);
  text = Take(text, length);
  dc.SetColor(outline);
  for (const Point& by : {Point{-1, 0}, Point{1, 0}, Point{0, -1}, Point{0, 1}}) {
    dc.TextOutTagged(x + by.x, y + by.y, text);
  }
  dc.SetColor(color);
  dc.TextOutTagged(x, y, text);
}

void UIWindow::TextOutWithOutlineShifted(int x, int y, std::string_view text, int length, ColorRef color,
                                         ColorRef outline, int font, int size, bool isBold) {
  x += GetTextHeight(text, length, font, size, isBold);
  TextOutWithOutline(x, y, text, length, color, outline, font, size, isBold);
}

void UIWindow::TextOutBold(int x, int y, std::string_view text, ColorRef color, ColorRef second, int length, int font,
                           int size) {
  TextOut(x, y, text, length, font, size, color);
  TextOut(x - 1, y, text, length, font, size, second);
}

void UIWindow::TextOutColorCoded(int x, int y, std::string_view text, int length, ColorRef& color, int font, int size) {
  CDCText dc(m_dc.get());
  dc.SetFont(font, size);
  text = Take(text, length);
  const std::string tag(text.substr(FindCharsetTag(text), 3));
  for (std::size_t at = 0; at < text.size();) {
    if (std::string_view rest = text.substr(at); IsColorCode(rest)) {
      color = ParseColorCode(rest);
      at += kColorCodeLength;
      continue;
    }
    const std::size_t end = FindColorCode(text, at);
    const std::string piece = tag + std::string(text.substr(at, end - at));
    dc.SetColor(color);
    dc.TextOutTagged(x, y, piece);
    x += dc.GetTaggedTextExtent(piece).width;
    at = end;
  }
}

void UIWindow::TextOutVertical(int x, int y, std::string_view text, int length, int font, int size, ColorRef color) {
  CDCText dc(m_dc.get());
  dc.SetFont(font, size);
  dc.SetColor(color);
  const std::vector<std::string> characters = SplitCharacters(Take(text, length));
  int widest = 0;
  for (const std::string& character : characters) {
    widest = std::max(widest, dc.GetTaggedTextExtent(character).width);
  }
  for (const std::string& character : characters) {
    const Size extent = dc.GetTaggedTextExtent(character);
    dc.TextOutTagged(x + (widest - extent.width) / 2, y, character);
    y += extent.height;
  }
}

void UIWindow::TextOutDena(std::int64_t amount, std::string_view text, int x, int y) {
  struct Row {
    std::int64_t from;
    bool isBold;
    std::uint32_t color, second;
  };
  constexpr Row kRows[] = {
      {100'000'000, true, 0x64C8C8, 0}, {10'000'000, false, 0x0000FF, 0}, {1'000'000, true, 0x00FF00, 0},
      {100'000, false, 0xFF0000, 0},    {10'000, false, 0xFF1EFF, 0},     {1'000, true, 0x00FFFF, 0x0000FF},
      {100, true, 0xFFFF00, 0xFF0000},  {10, true, 0xC800C8, 0xFF0000},   {INT64_MIN, true, 0xFFFF00, 0}};
  const Row& row = *std::find_if(std::begin(kRows), std::end(kRows), [&](const Row& r) { return amount >= r.from; });
  if (row.isBold) {
    TextOutBold(x, y, text, ColorRef(row.color), ColorRef(row.second), 0, 0, 12);
  } else {
    TextOut(x, y, text, 0, 0, 12, ColorRef(row.color));
  }
}

int UIWindow::GetTextWidth(std::string_view text, int length, int font, int size, bool isBold) const {
  return Measure(text, length, font, size, isBold).width;
}

int UIWindow::GetTextHeight(std::string_view text, int length, int font, int size, bool isBold) const {
  return Measure(text, length, font, size, isBold).height;
}

int UIWindow::GetVerticalTextHeight(std::string_view text, int length, int font, int size, bool isBold) const {
  int height = 0;
  for (const std::string& character : SplitCharacters(Take(text, length))) {
    height += Measure(character, 0, font, size, isBold).height;
  }
  return height;
}

// Texts with colours are taken to hold one coloured word, between its code and the one for black.
int GetColorTextWidth(std::string_view text, int length, int font, int size, bool isBold) {
  const int width = Measure(text, length, font, size, isBold).width;
  for (std::size_t at = FindColorCode(text); at < text.size(); at = FindColorCode(text, at + kColorCodeLength)) {
    std::string_view code = text.substr(at);
    if (ParseColorCode(code) != ColorRef(0)) return width - 2 * Measure("^000000", 0, 0, 12, false).width + 6;
  }
  return width;
}
