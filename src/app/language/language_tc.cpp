#include "app/language/language_tc.h"

#include <algorithm>
#include <array>

#include "base/keys.h"

namespace {

enum KeyClass : std::uint8_t { kInitial, kMedial, kFinal, kTone, kNone };

struct Key {
  std::uint8_t code;
  KeyClass keyClass;
  char symbol[3];  // in code page 950
};

// The usual phonetic keyboard.
constexpr Key kKeys[] = {
    {'1', kInitial, "\xA3\x74"}, {'2', kInitial, "\xA3\x78"}, {'3', kTone, "\xA3\xBE"},    {'4', kTone, "\xA3\xBF"},
    {'5', kInitial, "\xA3\xA4"}, {'6', kTone, "\xA3\xBD"},    {'7', kTone, "\xA3\xBB"},    {'8', kFinal, "\xA3\xAB"},
    {'9', kFinal, "\xA3\xAF"},   {'0', kFinal, "\xA3\xB3"},   {'A', kInitial, "\xA3\x76"}, {'B', kInitial, "\xA3\xA7"},
    {'C', kInitial, "\xA3\x7E"}, {'D', kInitial, "\xA3\x7D"}, {'E', kInitial, "\xA3\x7C"}, {'F', kInitial, "\xA3\xA2"},
    {'G', kInitial, "\xA3\xA6"}, {'H', kInitial, "\xA3\xA9"}, {'I', kFinal, "\xA3\xAC"},   {'J', kMedial, "\xA3\xB9"},
    {'K', kFinal, "\xA3\xAD"},   {'L', kFinal, "\xA3\xB1"},   {'M', kMedial, "\xA3\xBA"},  {'N', kInitial, "\xA3\xAA"},
    {'O', kFinal, "\xA3\xB0"},   {'P', kFinal, "\xA3\xB4"},   {'Q', kInitial, "\xA3\x75"}, {'R', kInitial, "\xA3\xA1"},
    {'S', kInitial, "\xA3\x7A"}, {'T', kInitial, "\xA3\xA5"}, {'U', kMedial, "\xA3\xB8"},  {'V', kInitial, "\xA3\xA3"},
    {'W', kInitial, "\xA3\x79"}, {'X', kInitial, "\xA3\x7B"}, {'Y', kInitial, "\xA3\xA8"}, {'Z', kInitial, "\xA3\x77"},
    {0xBD, kFinal, "\xA3\xB7"},  {0xBA, kFinal, "\xA3\xB5"},  {0xBC, kFinal, "\xA3\xAE"},  {0xBE, kFinal, "\xA3\xB2"},
    {0xBF, kFinal, "\xA3\xB6"},
};

constexpr auto kKeyTable = [] {
  std::array<Key, 256> table{};
  for (Key& key : table) key.keyClass = kNone;
  for (const Key& key : kKeys) table[key.code] = key;
  return table;
}();

}  // namespace

void CLanguageTC::OnProcessKey(int key) {
  if (key == kKeyBackspace) {
    if (!m_keyStrokes.empty()) m_keyStrokes.pop_back();
    return;
  }
  const auto code = static_cast<std::uint8_t>(key);
  const auto same = std::find_if(m_keyStrokes.begin(), m_keyStrokes.end(), [code](std::uint8_t other) {
    return kKeyTable[other].keyClass == kKeyTable[code].keyClass;
  });
  if (same != m_keyStrokes.end()) m_keyStrokes.erase(same);
  m_keyStrokes.push_back(code);
}

std::string CLanguageTC::GetCompositionText() {
  m_readingString.assign(8, '\0');
  for (const std::uint8_t code : m_keyStrokes) {
    const Key& key = kKeyTable[code];
    if (key.keyClass != kNone) m_readingString.replace(key.keyClass * 2, 2, key.symbol, 2);
  }
  return m_readingString;
}

int CLanguageTC::GetCompositionLength() {
  const bool isOther = m_keyStrokes.size() == 1 && kKeyTable[m_keyStrokes[0]].keyClass == kNone;
  return isOther ? 0 : static_cast<int>(m_keyStrokes.size());
}

void CLanguageTC::OnCompositionChanged() {
  if (m_keyStrokes.empty()) return;
  const std::uint8_t last = m_keyStrokes.back();
  m_keyStrokes.clear();
  if (kKeyTable[last].keyClass != kNone) m_keyStrokes.push_back(last);
}
