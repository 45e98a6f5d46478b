#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

// Formats that come from data (message table, scripts, server) must never reach printf: a conversion that does not
// fit its argument is copied as it stands.
class FormatArg {
 public:
  template <class T>
  requires std::is_integral_v<T> || std::is_enum_v<T> FormatArg(T value)
      : kind_(Kind::Integer), integer_(static_cast<std::int64_t>(value)), bytes_(sizeof(T)) {}
  FormatArg(double value) : kind_(Kind::Float), float_(value) {}
  FormatArg(const char* value) : kind_(Kind::Text), text_(value ? value : "") {}
  FormatArg(std::string_view value) : kind_(Kind::Text), text_(value) {}
  FormatArg(const std::string& value) : kind_(Kind::Text), text_(value) {}

 private:
  friend std::string FormatArgs(std::string_view format, const FormatArg* args, std::size_t count);
  enum class Kind { Integer, Float, Text };
  Kind kind_;
  std::int64_t integer_ = 0;
  std::size_t bytes_ = 0;
  double float_ = 0;
  std::string_view text_;
};

std::string FormatArgs(std::string_view format, const FormatArg* args, std::size_t count);

// A new string with the arguments formatted in printf's manner.
template <class... Args>
std::string FormatToString(std::string_view format, const Args&... args) {
  const FormatArg list[] = {FormatArg(args)..., FormatArg(0)};
  return FormatArgs(format, list, sizeof...(args));
}

// ASCII letters only; a byte of 0x80 or above is left alone together with the byte after it.
void MakeLowerString(std::string& text);

// ASCII letters only, every byte by itself: how resource names are compared.
constexpr char LowerAscii(char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 'a' - 'A') : c; }
std::string LowerAscii(std::string_view text);
bool EqualsIgnoreCase(std::string_view a, std::string_view b);

// Tabs, line ends and their like. No code page uses these bytes within a longer character.
constexpr bool IsControlByte(char byte) { return static_cast<unsigned char>(byte) < ' '; }
std::string BlankControlBytes(std::string_view text);

std::string FormatCommaNumber(std::int64_t value);  // 1234567 becomes "1,234,567"
int ParseCommaNumber(std::string_view text);
std::uint32_t ParseHexNumber(std::string_view text);  // "0x1F"; the first two characters are skipped unseen
const char* FindLastChar(const char* text, char character);

// A text in a fixed field of a packet or file: up to the first zero byte, at most the field's length.
std::string ReadField(const void* field, std::size_t length);
void WriteField(void* field, std::size_t length, std::string_view text);  // cut to length - 1, padded with zeros
