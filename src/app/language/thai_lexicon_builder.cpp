#include <algorithm>

#include "app/language/thai_lexicon.h"
#include "platform/files.h"

bool CThaiLexicon::AddWord(std::string_view word) {
  const auto isLetter = [](char c) { return static_cast<std::uint8_t>(c) >= kLeastLetter; };
  if (word.empty() || !std::all_of(word.begin(), word.end(), isLetter)) return false;
  int node = 0;
  for (const char c : word) {
    const auto byte = static_cast<std::uint8_t>(c);
    int before = -1, next = m_nodes[node].child;
    while (next >= 0 && m_nodes[next].byte < byte) {
      before = next;
      next = m_nodes[next].sibling;
    }
    if (next < 0 || m_nodes[next].byte != byte) {
      m_nodes.push_back({byte, false, next, -1});
      next = m_nodeCount = static_cast<int>(m_nodes.size()) - 1;
      (before < 0 ? m_nodes[node].child : m_nodes[before].sibling) = next;
    }
    node = next;
  }
  if (m_nodes[node].isWord) return false;
  m_nodes[node].isWord = true;
  ++m_wordCount;
  return true;
}

bool CThaiLexicon::Pack() {
  constexpr std::size_t kMostBytes = 1 << 22;  // what the places in tables can tell
  m_block.clear();
  m_block.reserve(m_nodes.size() * 10);
  PackTable(0);
  if (m_block.size() > kMostBytes) m_block.clear();
  return HasWords();
}

void CThaiLexicon::PackTable(int node) {
  std::size_t entry = m_block.size();
  const std::uint8_t word = m_nodes[node].isWord ? kTableOfWord : 0;
  for (int child = m_nodes[node].child; child >= 0; child = m_nodes[child].sibling) m_block.resize(m_block.size() + 3);
  m_block.push_back(kTableEnd | word);
  for (int child = m_nodes[node].child; child >= 0; child = m_nodes[child].sibling) {
    const std::size_t place = m_block.size();
    m_block[entry++] = static_cast<std::uint8_t>(word | (place >> 16 & 0x3F));
    m_block[entry++] = static_cast<std::uint8_t>(place >> 8);
    m_block[entry++] = static_cast<std::uint8_t>(place);
    PackRecord(child);
  }
}

void CThaiLexicon::PackRecord(int node) {
  std::vector<int> chain{node};
  while (chain.size() + 1 < kLeastLetter) {
    const int child = m_nodes[chain.back()].child;
    if (child < 0 || m_nodes[child].sibling >= 0) break;
    chain.push_back(child);
  }
  if (chain.size() == 1) {
    m_block.push_back(m_nodes[node].byte);
    PackTable(node);
    return;
  }
  m_block.push_back(static_cast<std::uint8_t>(chain.size()));
  for (const int link : chain) {
    const bool hasTable = link == chain.back() && m_nodes[link].child >= 0;
    const int marks = (m_nodes[link].isWord ? kChainWord : 0) | (hasTable ? kChainTable : 0);
    m_block.push_back(m_nodes[link].byte);
    if (marks) m_block.push_back(static_cast<std::uint8_t>(marks));
    if (hasTable) PackTable(link);
  }
}

Bytes CThaiLexicon::MakeFile() const {
  return ByteWriter()
      .Text("", 256)
      .U32(0x000202FF)
      .I32(m_nodeCount)
      .I32(m_wordCount)
      .I32(m_wordCount + 2 * m_nodeCount)
      .U32(static_cast<std::uint32_t>(m_block.size()))
      .U32(1)
      .Span(m_block)
      .Take();
}

bool CThaiLexicon::Save(std::string_view path) const {
  const Bytes file = MakeFile();
  return platform::AppendFile(path, {reinterpret_cast<const char*>(file.data()), file.size()});
}
