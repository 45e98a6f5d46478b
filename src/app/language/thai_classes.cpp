#include "app/language/thai_lexicon.h"

namespace {

struct Row {
  std::uint32_t flag;
  std::string_view bytes;  // in hexadecimal, ranges from first to last
};

constexpr Row kRows[] = {
    {0x1, "80-84 86-90 98-9F A1-CF D0-DA E0-EE F0-F8 FB-FD"},                   // Thai letter or mark
    {0x2, "30-39 41-5A 61-7A"},                                                 // letter or digit of the Latin range
    {0x4, "2E 91-94"},                                                          // full stop or quotation mark
    {0x10, "28 3C 5B 7B 91 93"},                                                // opening bracket or quote
    {0x20, "29 3E 5D 7D 92 94"},                                                // closing bracket or quote
    {0x40, "3F"},                                                               // question mark
    {0x100, "81-84 86-8F 98-9F D1 D4-DA E7-EE FB-FD"},                          // mark that joins the previous letter
    {0x200, "CF"},                                                              // abbreviation sign
    {0x400, "21-27 2A-2F 3A-3B 3D 40 5C 5E-60 7C 7E 85 91-97 DC DF EF F9-FA"},  // other punctuation and symbols
    {0x1000, "E0-E4"},                                                          // leading vowel
    {0x2000, "D0 D2 D3 E5"},                                                    // following vowel
    {0x4000, "8A 8F 98-9A 9F D1 DA E7 EC-EE"},                                  // vowel or sign written above
    {0x8000, "86-89 8B-8E 9B-9E E8-EB"},                                        // tone mark
    {0x10000, "30-39 F0-F8"},                                                   // digit
    {0x20000, "80 90 A1-CE"},                                                   // consonant
    {0x100000, "41-5A"},                                                        // capital Latin letter
    {0x200000, "61-7A"},                                                        // small Latin letter
    {0x1000000, "20 A0"},                                                       // blank
    {0x2000000, "DB"},                                                          // unassigned
};

constexpr int ReadByte(std::string_view text) {
  int byte = 0;
  for (const char c : text.substr(0, 2)) byte = byte * 16 + (c <= '9' ? c - '0' : c - 'A' + 10);
  return byte;
}

constexpr std::array<std::uint32_t, 256> MakeClasses() {
  std::array<std::uint32_t, 256> classes{};
  for (const auto& [flag, bytes] : kRows) {
    for (std::string_view rest = bytes; !rest.empty();
         rest.remove_prefix(std::min(rest.find(' '), rest.size() - 1) + 1)) {
      const bool isRange = rest.size() > 2 && rest[2] == '-';
      const int last = ReadByte(isRange ? rest.substr(3) : rest);
      for (int byte = ReadByte(rest); byte <= last; ++byte) classes[byte] |= flag;
    }
  }
  return classes;
}
constexpr std::array<std::uint32_t, 256> kClasses = MakeClasses();

}  // namespace

std::uint32_t GetThaiClass(char byte) { return kClasses[static_cast<std::uint8_t>(byte)]; }
