#include "render/dc/dc_text.h"

#include <algorithm>
#include <climits>

#include "app/client_info.h"
#include "app/language/language.h"
#include "render/dc/font_mgr.h"
#include "render/screen_draw.h"

namespace {

constexpr int kAny = -1, kTurkish = 31, kTagLength = 3;

// What font kind 0 stands for under each language; the first row that fits.
struct DefaultFont {
  int languageType, serviceType, userLanguage;
  int kind, sizeAdded;
};
constexpr DefaultFont kDefaultFonts[] = {
    {0, kAny, kAny, 0, 0},           {1, kServiceIndonesia, kAny, 8, 2},
    {1, kServiceRussia, kAny, 9, 3}, {1, kAny, kTurkish, 6, 3},
    {1, kAny, kAny, 1, 3},           {2, kAny, kAny, 2, 0},
    {3, kAny, kAny, 3, 0},           {4, kAny, kAny, 4, 0},
    {5, kAny, kAny, 5, 3},           {6, kServiceBrazil, kAny, 7, 1},
    {6, kServiceFrance, kAny, 7, 1}, {6, kAny, kAny, 7, 3},
    {7, kAny, kAny, 10, 3},          {11, kAny, kAny, 11, 3},
    {kAny, kAny, kAny, 0, 0},
};

const DefaultFont& GetDefaultFont() {
  const CLanguage* language = GetLanguage();
  auto fits = [](int wanted, int value) { return wanted == kAny || wanted == value; };
  return *std::find_if(std::begin(kDefaultFonts), std::end(kDefaultFonts), [&](const DefaultFont& row) {
    return fits(row.languageType, g_languageType) && fits(row.serviceType, g_serviceType) &&
           fits(row.userLanguage, language ? language->GetUserLangId() : kAny);
  });
}

// Takes the next piece of one script off the text. It starts at its tag, if there is one.
struct Piece {
  std::string_view text;
  int charset;
  int tagLength;
};

Piece TakePiece(std::string_view& text, int charset, int& tagsLeft) {
  Piece piece{text, charset, 0};
  int end = tagsLeft > 0 ? FindCharsetTag(text) : static_cast<int>(text.size());
  if (end == 0 && !text.empty()) {
    --tagsLeft;
    piece.charset = ParseCharsetTag(text);
    piece.tagLength = kTagLength;
    end = kTagLength;
    const std::string_view rest = text.substr(kTagLength);
    end += tagsLeft > 0 ? FindCharsetTag(rest) : static_cast<int>(rest.size());
  }
  piece.text = text.substr(piece.tagLength, end - piece.tagLength);
  text.remove_prefix(end);
  return piece;
}

}  // namespace

CDCText::CDCText(CDC* dc) : m_dc(dc) {}

CDCText::~CDCText() {
  if (m_canvas.pixels) m_dc->ReleaseDC();
}

void CDCText::SetFont(int kind, int size, bool isBold) {
  if (kind == 0) {
    const DefaultFont& font = GetDefaultFont();
    kind = font.kind;
    size += font.sizeAdded;
  }
  m_fontKind = kind;
  m_fontSize = size;
  m_bold = isBold;
  m_charset = GetFontCharset(kind);
}

platform::Font& CDCText::GetFont(int charset) const {
  return CFontMgr::GetInstance().GetFont(m_fontKind, m_fontSize, charset, m_bold);
}

void CDCText::TextOutRun(int x, int y, std::string_view text, int charset) {
  // Only drawing needs the canvas: a window that was measured on has not changed.
  if (!m_dc || (!m_canvas.pixels && !m_dc->GetDC(m_canvas))) return;
  GetFont(charset).LayOut(text).Draw(m_canvas, x, y, ToArgb(m_color).value | 0xFF000000);
}

Size CDCText::GetTextExtent(std::string_view text, int charset) const {
  platform::Font& font = GetFont(charset);
  return {font.LayOut(text).GetWidth(), font.GetHeight()};
}

void CDCText::TextOutPieces(int x, int y, std::string_view text, int maxTags) {
  while (!text.empty()) {
    const Piece piece = TakePiece(text, m_charset, maxTags);
    TextOutRun(x, y, piece.text, piece.charset);
    if (!text.empty()) x += GetTextExtent(piece.text, piece.charset).width;
  }
}

void CDCText::TextOut(int x, int y, std::string_view text) { TextOutPieces(x, y, text, 1); }

void CDCText::TextOutTagged(int x, int y, std::string_view text) { TextOutPieces(x, y, text, INT_MAX); }

Size CDCText::GetTaggedTextExtent(std::string_view text) const {
  Size size = GetTextExtent({}, m_charset);
  for (int tags = INT_MAX; !text.empty();) {
    const Piece piece = TakePiece(text, m_charset, tags);
    const Size extent = GetTextExtent(piece.text, piece.charset);
    size.width += extent.width;
    size.height = std::max(size.height, extent.height);
  }
  return size;
}

int CDCText::GetFittingLength(std::string_view text, int width) const {
  int length = 0;
  for (int tags = INT_MAX; !text.empty();) {
    const Piece piece = TakePiece(text, m_charset, tags);
    const platform::TextRun& run = GetFont(piece.charset).LayOut(piece.text);
    const int fitting = run.GetFittingLength(width);
    if (fitting < static_cast<int>(piece.text.size())) return fitting > 0 ? length + piece.tagLength + fitting : length;
    length += piece.tagLength + fitting;
    width -= run.GetWidth();
  }
  return length;
}

std::vector<platform::Letter> CDCText::GetLetters(std::string_view text) const {
  std::vector<platform::Letter> letters;
  int x = 0, start = 0;
  for (int tags = INT_MAX; !text.empty();) {
    const Piece piece = TakePiece(text, m_charset, tags);
    const platform::TextRun& run = GetFont(piece.charset).LayOut(piece.text);
    start += piece.tagLength;
    for (platform::Letter letter : run.GetLetters()) {
      letter.byte += start;
      letter.left += x;
      letter.right += x;
      letters.push_back(letter);
    }
    start += static_cast<int>(piece.text.size());
    x += run.GetWidth();
  }
  return letters;
}
