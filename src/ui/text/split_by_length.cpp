#include <algorithm>

#include "base/code_page.h"
#include "data/items/item_info.h"
#include "render/screen_draw.h"
#include "ui/text/text_markup.h"

namespace {

std::string GetItemName(int itemId) {
  ITEM_INFO item;
  item.SetItemId(itemId);
  return item.GetBaseName();
}

}  // namespace

std::string NameLinkedItems(std::string_view text) {
  std::string named;
  while (!text.empty()) {
    int length = 0, itemId = 0;
    if (ParseItemLink(text, length, itemId)) {
      if (itemId != 0) named += GetItemName(itemId);
    } else {
      length = 1;
      named += text[0];
    }
    text.remove_prefix(length);
  }
  return named;
}

void SplitTextByLength(std::string_view text, std::vector<std::string>& pieces, int maxBytes, bool breaksAtReturn) {
  const std::size_t firstPiece = pieces.size();
  const int codePage = GetTextCodePage(text);
  const std::size_t room = std::max(maxBytes, 1);
  std::size_t start = 0, at = 0, limit = room, afterBlank = 0;
  const auto take = [&](std::size_t end) {
    pieces.emplace_back(text.substr(start, end - start));
    start = end;
  };
  while (at < text.size()) {
    const std::string_view rest = text.substr(at);
    if (breaksAtReturn && rest[0] == '\r') {
      take(at);
      start = at = std::min(text.find_first_not_of('\n', at + 1), text.size());
      limit = start + room;
      continue;
    }
    int linkLength = 0, itemId = 0;
    if (IsColorCode(rest)) {
      at += kColorCodeLength;
      limit += kColorCodeLength;
    } else if (ParseItemLink(rest, linkLength, itemId)) {
      take(at);
      if (itemId != 0) pieces.push_back(GetItemName(itemId));
      at += linkLength;
      start = at;
      limit += linkLength;
    } else {
      at += LetterLength(rest, codePage);
    }
    while (at < text.size() && text[at] == ' ') afterBlank = ++at;
    const bool isLineFeed = at < text.size() && text[at] == '\n';
    if (at < limit && !isLineFeed) continue;
    if (isLineFeed) afterBlank = at++;
    take(afterBlank > start ? afterBlank : at);
    limit = start + room;
  }
  if (start < text.size()) take(text.size());

  const std::string tag(text.substr(FindCharsetTag(text), 3));
  for (std::size_t i = firstPiece + 1; i < pieces.size() && !tag.empty(); ++i) {
    pieces[i].insert(IsColorCode(pieces[i]) ? kColorCodeLength : 0, tag);
  }
}
