#include <cctype>
#include <string_view>

#include "spare/viet_composer.h"

namespace viet {
namespace {

struct Letter {
  std::uint8_t small, capital;
};
constexpr Letter kLetters[] = {{0x61, 0x41}, {0xE2, 0xC2}, {0xE3, 0xC3}, {0x65, 0x45}, {0xEA, 0xCA}, {0x69, 0x49},
                               {0x6F, 0x4F}, {0xF4, 0xD4}, {0xF5, 0xD5}, {0x75, 0x55}, {0xFD, 0xDD}, {0x79, 0x59}};
constexpr Letter kLastLetters[] = {{0x64, 0x44}, {0xF0, 0xD0}};
constexpr std::uint8_t kToneMarks[kTones] = {0xEC, 0xCC, 0xD2, 0xDE, 0xF2, 0};

}  // namespace

int GetPlainEntry(int key) {
  switch (std::tolower(key)) {
    case 'a':
      return 5;
    case 'd':
      return kD;
    case 'e':
      return 23;
    case 'i':
      return 35;
    case 'o':
      return 41;
    case 'u':
      return 59;
    case 'y':
      return 71;
    default:
      return -1;
  }
}

int WithTone(int entry, int tone) { return entry / kTones * kTones + tone; }

std::uint16_t GetCharacter(int entry, bool isCapital) {
  const Letter letter = entry >= kD ? kLastLetters[entry - kD] : kLetters[entry / kTones];
  const std::uint8_t tone = entry >= kD ? 0 : kToneMarks[entry % kTones];
  return static_cast<std::uint16_t>((isCapital ? letter.capital : letter.small) | tone << 8);
}

}  // namespace viet

namespace {

constexpr int kCircumflex = 6, kHornOfU = 6, kBreveOrHorn = 12;

bool IsOneOf(int key, std::string_view keys) {
  return key > 0 && key < 128 && keys.find(static_cast<char>(key)) != keys.npos;
}

}  // namespace

void CInputMode::Reset() {
  m_lastMark = 127;
  m_lastShape = 0;
}

int CInputMode::Refuse() {
  Reset();
  return kNone;
}

bool CInputMode::IsPressedAgain(int key) {
  if (key == m_lastMark) {
    Reset();
    return true;
  }
  m_lastMark = key;
  return false;
}

// Another shape that the letter has goes first.
int CInputMode::SetShape(int shape, int entry) {
  entry += shape - m_lastShape;
  m_lastShape = shape;
  return entry;
}

bool TELEXInputMode::IsMarkKey(int key, int baseKey) {
  return std::tolower(key) == std::tolower(baseKey) || IsOneOf(key, "wWsfrxj");
}

int TELEXInputMode::Compose(int key, int baseKey, int entry) {
  const int base = std::tolower(baseKey);
  if (IsPressedAgain(key)) return kUndo;
  constexpr std::string_view kToneKeys = "sfrxj";
  if (IsOneOf(key, kToneKeys))
    return base == 'd' ? Refuse() : viet::WithTone(entry, static_cast<int>(kToneKeys.find(static_cast<char>(key))));
  if (std::tolower(key) == base) {
    if (base == 'd') return viet::kBarredD;
    return IsOneOf(base, "aeo") ? SetShape(kCircumflex, entry) : Refuse();
  }
  if (std::tolower(key) != 'w' || !IsOneOf(base, "aou")) return Refuse();
  return SetShape(base == 'u' ? kHornOfU : kBreveOrHorn, entry);
}

bool VNIInputMode::IsMarkKey(int key, int /*baseKey*/) {
  if (key >= '1' && key <= '9') return true;
  Reset();
  return false;
}

int VNIInputMode::Compose(int key, int baseKey, int entry) {
  const int base = std::tolower(baseKey);
  if (key < '1' || key > '9') return entry;
  if (IsPressedAgain(key)) return kUndo;
  if (key <= '5') return base == 'd' ? Refuse() : viet::WithTone(entry, key - '1');
  if (key == '6' && IsOneOf(base, "aeo")) return SetShape(kCircumflex, entry);
  if (key == '7' && base == 'u') return SetShape(kHornOfU, entry);
  if ((key == '7' && base == 'o') || (key == '8' && base == 'a')) return SetShape(kBreveOrHorn, entry);
  if (key == '9') return base == 'd' ? viet::kBarredD : entry;
  return Refuse();
}
