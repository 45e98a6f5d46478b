#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <span>
#include <string_view>
#include <vector>

#include "base/byte_reader.h"

// Thai is written without blanks between words: this word list tells where they end. Texts are in code page 874.
class CThaiLexicon {
 public:
  static CThaiLexicon& GetInstance();

  bool Load();  // "ftwrk.lex" beside the data folder; the lexicon stays empty when it is missing or bad
  bool HasWords() const { return !m_block.empty(); }
  bool Contains(std::string_view text) const;
  int LongestPrefix(std::string_view text) const;  // the longest word that the text starts with; 1000 for no text

  // Writes the length of each segment, and a 0 behind the last. Returns their number.
  static constexpr int kWordsOnly = 2;  // punctuation stays by itself
  int BreakWords(std::string_view text, std::span<std::uint8_t> lengths, int flags);

  // Building a list.
  bool AddWord(std::string_view word);  // false when it is empty or known
  bool Pack();                          // makes the words ready for look-ups; false when there are too many
  Bytes MakeFile() const;
  bool Save(std::string_view path) const;  // behind what the file holds already

 private:
  struct Node {
    std::uint8_t byte = 0;
    bool isWord = false;
    int sibling = -1, child = -1;  // siblings rise by their bytes
  };

  std::uint8_t At(std::size_t offset) const { return offset < m_block.size() ? m_block[offset] : kTableEnd; }
  // Calls visit(length) for each word that the text starts with, the shortest first.
  void VisitWords(std::string_view text, const std::function<void(int length)>& visit) const;
  int ChooseWord(std::string_view text) const;
  int MeasureSegment(std::string_view text, std::size_t start, int flags) const;
  void PackTable(int node);
  void PackRecord(int node);

  // The packed words. A table lists the children of a letter: places of their records, 3 bytes each, and an end mark.
  // A record is a letter and its table, or a chain: a count, then letters that have one child each. Small bytes between
  // them are marks.
  static constexpr std::uint8_t kTableEnd = 0x40, kTableOfWord = 0x80;
  static constexpr std::uint8_t kChainWord = 2, kChainTable = 4, kLeastLetter = 32;

  std::vector<Node> m_nodes{Node{}};  // the first is the root
  int m_nodeCount = 0, m_wordCount = 0;
  Bytes m_block;
};

// What kind of character a byte is; it can be several.
enum ThaiClass : std::uint32_t {
  kThaiLetter = 0x1,
  kLatin = 0x2,
  kOpening = 0x10,
  kClosing = 0x20,
  kQuestion = 0x40,
  kJoining = 0x100,
  kPunctuation = 0x400,
  kLeadingVowel = 0x1000,
  kFollowingVowel = 0x2000,
  kDigit = 0x10000,
  kBlank = 0x1000000,
};
std::uint32_t GetThaiClass(char byte);
