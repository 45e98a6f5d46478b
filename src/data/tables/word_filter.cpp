#include "data/tables/word_filter.h"

#include <algorithm>

#include "base/code_page.h"
#include "base/text.h"
#include "data/tables/text_table_reader.h"

namespace {

// Letters of two bytes keep both, though the second may look like a capital letter.
std::string ToLowerText(std::string_view text) {
  std::string lower(text);
  for (std::size_t i = 0; i < lower.size(); i += CharLength(text.substr(i))) lower[i] = LowerAscii(lower[i]);
  return lower;
}

}  // namespace

CWordFilter& CWordFilter::GetInstance() {
  static CWordFilter filter;
  return filter;
}

bool CWordFilter::LoadWordList(std::string_view fileName) {
  std::vector<std::string> words;
  const bool isLoaded = CTextTableReader::LoadFile(words, fileName, 1);
  for (const std::string& word : words) AddWord(word);
  return isLoaded;
}

void CWordFilter::AddWord(std::string_view text) {
  text.remove_prefix(std::min(text.find_first_not_of(" \t"), text.size()));
  text = text.substr(0, text.find_last_not_of(' ') + 1);
  if (!text.empty()) m_words.push_back(ToLowerText(text));
}

bool CWordFilter::IsAllowedText(std::string_view text) const {
  const std::string lower = ToLowerText(text);
  for (std::string_view rest = lower; !rest.empty(); rest.remove_prefix(CharLength(rest))) {
    if (std::ranges::any_of(m_words, [&](const std::string& word) { return rest.starts_with(word); })) return false;
  }
  return true;
}
