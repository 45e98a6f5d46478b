#include <algorithm>

#include "base/code_page.h"
#include "render/dc/dc_text.h"
#include "render/screen_draw.h"
#include "ui/text/text_markup.h"
#include "ui/window.h"

namespace {

// Lines are measured in the default font, whatever a window draws them with later.
class Ruler : public CDCText {
 public:
  explicit Ruler(std::string_view text) : CDCText(nullptr) {
    SetFont(0, 12);
    const int tag = FindCharsetTag(text);
    if (tag < static_cast<int>(text.size())) m_charset = ParseCharsetTag(text.substr(tag));
  }
};

struct Line {
  std::string_view text, lineBreak;
};

// A line has hardly ever more bytes than pixels, so no more of a long text is laid out for it.
constexpr int kLeastPiece = 32;

// Where a line should end that is full at `end`. Scripts with wide letters break anywhere, the others behind a blank.
std::size_t KeepWordWhole(std::string_view text, std::size_t end, int codePage) {
  if (end >= text.size() || text[end] == '\r' || CharLength(text.substr(end), codePage) > 1) return end;
  const std::size_t blank = text.rfind(' ', end);
  return blank != text.npos && blank > 0 ? blank + 1 : end;
}

// Takes the next line off the text: at least one character.
Line TakeLine(const Ruler& ruler, std::string_view& rest, int width, int codePage, bool hasColorCodes) {
  std::size_t end = 0;
  bool isEmpty = true, isFull = false;
  while (!isFull && end < rest.size() && rest[end] != '\r') {
    const std::string_view here = rest.substr(end);
    if (hasColorCodes && IsColorCode(here)) {
      end += kColorCodeLength;
      continue;
    }
    const std::size_t nextCode = hasColorCodes ? FindColorCode(here) : here.size();
    std::string_view piece = here.substr(0, std::min(nextCode, here.find('\r')));
    piece = CutText(piece, std::max(width, kLeastPiece), codePage);
    std::size_t length = ruler.GetFittingLength(piece, width);
    if (length == 0 && isEmpty) length = LetterLength(piece, codePage);
    isEmpty = false;
    isFull = length < piece.size();
    width -= ruler.GetTaggedTextExtent(piece).width;
    end += length;
  }
  if (hasColorCodes && isFull) end = KeepWordWhole(rest, end, codePage);
  const std::string_view after = rest.substr(end);
  const Line line{rest.substr(0, end), after.substr(0, after.starts_with("\r\n") ? 2 : after.starts_with('\r'))};
  rest.remove_prefix(end + line.lineBreak.size());
  return line;
}

}  // namespace

void WrapText(std::string_view text, std::vector<std::string>& lines, int maxBytes) {
  const int codePage = GetTextCodePage(text);
  const std::string tag(text.substr(FindCharsetTag(text), 3));
  std::size_t start = 0, end = 0, afterBlank = 0;
  const auto take = [&](std::size_t to) {
    lines.push_back((start > 0 ? tag : "") + std::string(text.substr(start, to - start)));
    start = to;
  };
  while (end < text.size()) {
    if (text[end] == '\r' || text[end] == '\n') {  // else the words on both sides would meet
      if (end > start) take(end);
      start = ++end;
      continue;
    }
    end += LetterLength(text.substr(end), codePage);
    while (end < text.size() && text[end] == ' ') afterBlank = ++end;
    if (static_cast<int>(end - start) >= maxBytes) take(afterBlank > start ? afterBlank : end);
  }
  if (end > start) take(end);
}

void SplitTextByWidth(std::string_view text, std::vector<std::string>& lines, std::vector<bool>& isBroken,
                      int maxWidth) {
  const Ruler ruler(text);
  const int codePage = GetTextCodePage(text);
  while (!text.empty()) {
    const Line line = TakeLine(ruler, text, maxWidth, codePage, false);
    lines.push_back(std::string(line.text) + std::string(line.lineBreak));
    isBroken.push_back(!line.lineBreak.empty());
  }
}

void UIWindow::SplitColorText(std::string_view text, std::vector<std::string>& lines, int maxWidth) const {
  const Ruler ruler(text);
  const int codePage = GetTextCodePage(text);
  const std::string tag(text.substr(FindCharsetTag(text), 3));
  std::string tagOfLine;
  while (!text.empty()) {
    const Line line = TakeLine(ruler, text, maxWidth, codePage, true);
    lines.push_back(line.text.empty() ? " " : tagOfLine + std::string(line.text));
    tagOfLine = tag;
  }
}

std::string UIWindow::GetEllipsisText(std::string_view text, int maxWidth, int font, int size, bool isBold) const {
  constexpr std::string_view kDots = "...";
  if (maxWidth >= GetTextWidth(text, 0, font, size, isBold)) return std::string(text);
  CDCText ruler(nullptr);
  ruler.SetFont(font, size, isBold);
  const int length = ruler.GetFittingLength(text, maxWidth - ruler.GetTextExtent(kDots).width);
  return length > 0 ? std::string(text.substr(0, length)) + std::string(kDots) : std::string(text);
}
