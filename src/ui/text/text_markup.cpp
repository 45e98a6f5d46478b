#include "ui/text/text_markup.h"

#include <algorithm>
#include <charconv>

#include "app/language/language.h"
#include "base/code_page.h"
#include "render/screen_draw.h"

namespace {

constexpr std::string_view kItemLink = "^nItemID^";

bool IsHexDigit(char c) { return (c >= '0' && c <= '9') || (c >= 'A' && c <= 'F') || (c >= 'a' && c <= 'f'); }

std::string_view GetCharsetTag(std::string_view text) { return text.substr(FindCharsetTag(text), 3); }

}  // namespace

bool IsColorCode(std::string_view rest) {
  return rest.size() >= kColorCodeLength && rest[0] == '^' &&
         std::all_of(rest.begin() + 1, rest.begin() + kColorCodeLength, IsHexDigit);
}

ColorRef ParseColorCode(std::string_view& rest) {
  std::uint32_t code = 0;
  std::from_chars(rest.data() + 1, rest.data() + kColorCodeLength, code, 16);
  rest.remove_prefix(kColorCodeLength);
  return ToColorRef(Argb(code));
}

std::size_t FindColorCode(std::string_view text, std::size_t from) {
  const int codePage = GetTextCodePage(text);
  while (from < text.size() && !IsColorCode(text.substr(from))) from += CharLength(text.substr(from), codePage);
  return from;
}

std::string StripColorCodes(std::string_view text) {
  std::string plain;
  for (std::size_t at = 0; at < text.size();) {
    const std::size_t end = FindColorCode(text, at);
    plain += text.substr(at, end - at);
    at = end + kColorCodeLength;
  }
  return plain;
}

// A code behind its first letter breaks each code, link and tag.
std::string QuoteMarkup(std::string_view text) {
  constexpr std::string_view kBlack = "^000000";
  const int codePage = GetTextCodePage(text);
  std::string quoted;
  while (!text.empty()) {
    const std::string_view letter = text.substr(0, CharLength(text, codePage));
    quoted += letter;
    if (letter == "^" || letter == "<") quoted += kBlack;
    text.remove_prefix(letter.size());
  }
  return quoted;
}

std::vector<std::string> SplitAtColorCodes(std::string_view text) {
  const std::string tag(GetCharsetTag(text));
  std::vector<std::string> pieces;
  for (std::size_t at = 0; at < text.size();) {
    const std::size_t end = FindColorCode(text, at);
    const std::string_view piece = text.substr(at, end - at);
    if (!piece.empty()) pieces.push_back((piece.starts_with(tag) ? "" : tag) + std::string(piece));
    at = end + kColorCodeLength;
  }
  return pieces;
}

bool ParseItemLink(std::string_view rest, int& length, int& itemId) {
  if (!rest.starts_with(kItemLink)) return false;
  const auto digits = rest.begin() + kItemLink.size(), end = std::find_if_not(digits, rest.end(), IsHexDigit);
  if (digits == end) return false;
  length = static_cast<int>(end - rest.begin());
  itemId = 0;
  std::from_chars(&*digits, rest.data() + length, itemId);
  return true;
}

int GetTextCodePage(std::string_view text) {
  const std::string_view tag = GetCharsetTag(text);
  return tag.empty() ? g_codePage : CharsetToCodePage(ParseCharsetTag(tag));
}

std::vector<std::string> SplitCharacters(std::string_view text) {
  const int codePage = GetTextCodePage(text);
  const std::string tag(GetCharsetTag(text));
  if (text.starts_with(tag)) text.remove_prefix(tag.size());
  std::vector<std::string> characters;
  while (!text.empty()) {
    const int length = LetterLength(text, codePage);
    characters.push_back(tag + std::string(text.substr(0, length)));
    text.remove_prefix(length);
  }
  return characters;
}

std::string CutTextBytes(std::string_view text, int maxBytes) {
  const std::string_view cut = CutText(text, std::max(maxBytes, 0), GetTextCodePage(text));
  return std::string(cut.empty() ? text : cut);
}
