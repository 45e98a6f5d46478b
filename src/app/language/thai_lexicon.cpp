#include "app/language/thai_lexicon.h"

#include "fs/data_file.h"

CThaiLexicon& CThaiLexicon::GetInstance() {
  static CThaiLexicon lexicon;
  return lexicon;
}

bool CThaiLexicon::Load() {
  *this = {};
  CDataFile file;
  if (!file.Open("..\\ftwrk.lex")) return true;
  ByteReader reader = file.Reader();
  reader.Skip(260);
  const std::uint32_t nodes = reader.U32(), words = reader.U32(), check = reader.U32(), length = reader.U32();
  reader.Skip(4);
  const ByteSpan block = reader.Span(length);
  if (!reader.Ok() || check != words + 2 * nodes) return true;
  m_nodeCount = static_cast<int>(nodes);
  m_wordCount = static_cast<int>(words);
  m_block.assign(block.begin(), block.end());
  return true;
}

void CThaiLexicon::VisitWords(std::string_view text, const std::function<void(int length)>& visit) const {
  std::size_t table = 0;
  for (std::size_t i = 0; i < text.size();) {
    const auto letter = [&] { return static_cast<std::uint8_t>(text[i]); };
    std::size_t record = 0;
    for (std::size_t entry = table;; entry += 3) {
      if (At(entry) & kTableEnd) return;
      record = (At(entry) & 0x3F) << 16 | At(entry + 1) << 8 | At(entry + 2);
      if (At(record + (At(record) < kLeastLetter)) == letter()) break;
    }
    std::size_t next = record + 1;
    if (At(record) >= kLeastLetter) {
      ++i;
      if (At(next) & kTableOfWord) visit(static_cast<int>(i));
    } else {
      int marks = 0;
      for (int left = At(record); left > 0 && !(marks & kChainTable); --left) {
        if (i == text.size() || At(next) != letter()) return;
        ++i;
        ++next;
        marks = At(next) < kLeastLetter ? At(next++) : 0;
        if (marks & kChainWord) visit(static_cast<int>(i));
      }
      if (!(marks & kChainTable)) return;
    }
    table = next;
  }
}

bool CThaiLexicon::Contains(std::string_view text) const {
  bool isWord = false;
  VisitWords(text, [&](int length) { isWord = length == static_cast<int>(text.size()); });
  return isWord;
}

int CThaiLexicon::LongestPrefix(std::string_view text) const {
  constexpr int kNoText = 1000;  // a word that ends the text is the best there is
  if (text.empty()) return kNoText;
  int longest = 0;
  VisitWords(text, [&](int length) { longest = length; });
  return longest;
}
