#include "base/text.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <cstring>

namespace {

template <class T>
std::string Print(const std::string& conversion, T value) {
  char small[128];
  const int length = std::snprintf(small, sizeof small, conversion.c_str(), value);
  if (length < static_cast<int>(sizeof small)) return std::string(small, std::max(length, 0));
  std::string text(length, '\0');
  std::snprintf(text.data(), text.size() + 1, conversion.c_str(), value);
  return text;
}

}  // namespace

std::string FormatArgs(std::string_view format, const FormatArg* args, std::size_t count) {
  constexpr unsigned kMaxWidth = 1000;
  std::string out;
  std::size_t next = 0;
  for (std::size_t i = 0; i < format.size();) {
    if (format[i] != '%') {
      out += format[i++];
      continue;
    }
    if (i + 1 < format.size() && format[i + 1] == '%') {
      out += '%';
      i += 2;
      continue;
    }
    std::size_t end = i + 1;
    while (end < format.size() && std::strchr("-+ #0", format[end]) && format[end]) ++end;
    while (end < format.size() && std::strchr("0123456789.", format[end]) && format[end]) ++end;
    std::string conversion(format.substr(i, end - i));
    while (end < format.size() && std::strchr("hlLqjzt", format[end]) && format[end]) ++end;
    if (format.substr(end, 3) == "I64") end += 3;
    const char kind = end < format.size() ? format[end] : '\0';
    const auto isSaneAt = [&](std::size_t place) {
      return place == conversion.npos || std::strtoul(conversion.c_str() + place, nullptr, 10) <= kMaxWidth;
    };
    const std::size_t dot = conversion.find('.');
    const bool isSane =
        isSaneAt(conversion.find_first_not_of("%-+ #0")) && (dot == conversion.npos || isSaneAt(dot + 1));
    const FormatArg* arg = next < count && isSane ? &args[next] : nullptr;
    std::string piece;
    bool fits = true;
    if (arg && kind && std::strchr("diuxXoc", kind) && arg->kind_ == FormatArg::Kind::Integer) {
      // An unsigned reading sees the argument in its own width, as a caller of printf would.
      const auto bits =
          arg->bytes_ >= 8 ? ~std::uint64_t{0} : (std::uint64_t{1} << std::max<std::size_t>(arg->bytes_, 4) * 8) - 1;
      if (kind == 'c') {
        piece = Print(conversion + 'c', static_cast<int>(arg->integer_));
      } else if (kind == 'd' || kind == 'i') {
        piece = Print(conversion + "lld", static_cast<long long>(arg->integer_));
      } else {
        piece = Print(conversion + "ll" + kind, static_cast<unsigned long long>(arg->integer_ & bits));
      }
    } else if (arg && kind && std::strchr("feEgG", kind) && arg->kind_ == FormatArg::Kind::Float) {
      piece = Print(conversion + kind, arg->float_);
    } else if (arg && kind == 's' && arg->kind_ == FormatArg::Kind::Text) {
      piece = Print(conversion + 's', std::string(arg->text_).c_str());
    } else {
      fits = false;
    }
    // An argument that doesn't fit is used up all the same: the later ones still meet their own conversions.
    if (arg && kind && std::strchr("diuxXocfeEgGs", kind)) ++next;
    if (fits) {
      out += piece;
      i = end + 1;
    } else {
      out += format[i++];
    }
  }
  return out;
}

void MakeLowerString(std::string& text) {
  for (std::size_t i = 0; i < text.size(); ++i) {
    if (text[i] & 0x80) {
      ++i;
    } else {
      text[i] = LowerAscii(text[i]);
    }
  }
}

std::string LowerAscii(std::string_view text) {
  std::string lower(text);
  for (char& c : lower) c = LowerAscii(c);
  return lower;
}

bool EqualsIgnoreCase(std::string_view a, std::string_view b) {
  return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                    [](char x, char y) { return LowerAscii(x) == LowerAscii(y); });
}

std::string BlankControlBytes(std::string_view text) {
  std::string line(text);
  std::ranges::replace_if(line, IsControlByte, ' ');
  return line;
}

std::string FormatCommaNumber(std::int64_t value) {
  std::string text = std::to_string(value);
  const int first = value < 0 ? 1 : 0;
  for (int i = static_cast<int>(text.size()) - 3; i > first; i -= 3) text.insert(i, 1, ',');
  return text;
}

int ParseCommaNumber(std::string_view text) {
  std::string digits(text);
  if (digits.size() > 3) {
    std::erase_if(digits, [](char c) { return c == ',' || c == '-'; });
    digits = digits.substr(0, 9);
  }
  return std::atoi(digits.c_str());
}

std::uint32_t ParseHexNumber(std::string_view text) {
  std::uint32_t value = 0;
  for (char c : text.substr(std::min<std::size_t>(text.size(), 2))) {
    const int digit = c >= '0' && c <= '9'   ? c - '0'
                      : c >= 'A' && c <= 'F' ? c - 'A' + 10
                      : c >= 'a' && c <= 'f' ? c - 'a' + 10
                                             : 0;
    value = value << 4 | static_cast<std::uint32_t>(digit);
  }
  return value;
}

const char* FindLastChar(const char* text, char character) {
  return character == '\0' ? nullptr : std::strrchr(text, character);
}

std::string ReadField(const void* field, std::size_t length) {
  const char* text = static_cast<const char*>(field);
  return std::string(text, strnlen(text, length));
}

void WriteField(void* field, std::size_t length, std::string_view text) {
  if (length == 0) return;
  text = text.substr(0, length - 1);
  std::memset(field, 0, length);
  text.copy(static_cast<char*>(field), text.size());
}
