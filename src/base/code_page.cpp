#include "base/code_page.h"

#include <iconv.h>

#include <algorithm>
#include <map>
#include <utility>

namespace {

constexpr int kSystemDefault = 1252;

// Opening one takes longer than converting a line, so each thread keeps those that it has used.
iconv_t GetConverter(int codePage, bool toUtf8) {
  struct Converter {
    iconv_t handle = reinterpret_cast<iconv_t>(-1);
    ~Converter() {
      if (handle != reinterpret_cast<iconv_t>(-1)) iconv_close(handle);
    }
  };
  thread_local std::map<std::pair<int, bool>, Converter> converters;
  const auto [entry, isNew] = converters.try_emplace({codePage, toUtf8});
  if (isNew) {
    const std::string name = "CP" + std::to_string(codePage ? codePage : kSystemDefault);
    entry->second.handle = toUtf8 ? iconv_open("UTF-8", name.c_str()) : iconv_open(name.c_str(), "UTF-8");
  }
  return entry->second.handle;
}

std::string Convert(std::string_view text, int codePage, bool toUtf8) {
  const iconv_t converter = GetConverter(codePage, toUtf8);
  if (converter == reinterpret_cast<iconv_t>(-1)) return std::string(text);
  iconv(converter, nullptr, nullptr, nullptr, nullptr);

  std::string out;
  const auto feed = [&](char** in, std::size_t* left) {
    char buffer[64];
    char* end = buffer;
    std::size_t room = sizeof buffer;
    const std::size_t result = iconv(converter, in, left, &end, &room);
    out.append(buffer, end);
    return result != static_cast<std::size_t>(-1);
  };
  // Some code pages hold the last letter back, in case a mark follows.
  const auto feedEnd = [&] { feed(nullptr, nullptr); };

  // One character at a time: of some that it refuses, iconv has consumed the bytes and of others not.
  while (!text.empty()) {
    const std::size_t length = toUtf8 ? CharLength(text, codePage) : Utf8CharLength(text);
    char* in = const_cast<char*>(text.data());
    std::size_t left = length;
    if (!feed(&in, &left)) {
      feedEnd();
      if (toUtf8) {
        out += "\xEF\xBF\xBD";
        // Only the first byte is lost: the next one may begin a character.
        left = std::min(left, length - 1);
      } else {
        out += '?';
        left = 0;
      }
    }
    text.remove_prefix(length - left);
  }
  feedEnd();
  return out;
}

std::string_view GetMarks(int codePage) {
  switch (codePage) {
    case 874:
      return "\xD1\xD4\xD5\xD6\xD7\xD8\xD9\xDA\xE7\xE8\xE9\xEA\xEB\xEC\xED\xEE";
    case 1256:
      return "\xF0\xF1\xF2\xF3\xF5\xF6\xF8\xFA";
    case 1258:
      return "\xCC\xD2\xDE\xEC\xF2";
    default:
      return {};
  }
}

bool IsAscii(std::string_view text) {
  return std::all_of(text.begin(), text.end(), [](char c) { return static_cast<signed char>(c) >= 0; });
}

}  // namespace

bool IsLeadByte(int codePage, unsigned char byte) {
  switch (codePage) {
    case 932:
      return (byte >= 0x81 && byte <= 0x9F) || (byte >= 0xE0 && byte <= 0xFC);
    case 936:
    case 949:
    case 950:
      return byte >= 0x81 && byte <= 0xFE;
    default:
      return false;
  }
}

int CharLength(std::string_view text, int codePage) {
  if (text.empty()) return 0;
  return text.size() > 1 && text[1] != 0 && IsLeadByte(codePage, text[0]) ? 2 : 1;
}

int PrevChar(std::string_view text, int position, int codePage) {
  position = std::min(position, static_cast<int>(text.size()));
  if (position <= 0) return 0;
  // A trail byte can look like a lead byte, so count back to a byte that can't be one and step forward from there.
  int start = position - 1;
  while (start > 0 && IsLeadByte(codePage, text[start - 1])) --start;
  while (true) {
    const int next = start + CharLength(text.substr(start), codePage);
    if (next >= position) return start;
    start = next;
  }
}

int LetterLength(std::string_view text, int codePage) {
  const std::size_t end = text.find_first_not_of(GetMarks(codePage), CharLength(text, codePage));
  return static_cast<int>(std::min(end, text.size()));
}

int PrevLetter(std::string_view text, int position, int codePage) {
  int start = PrevChar(text, position, codePage);
  while (start > 0 && GetMarks(codePage).find(text[start]) != std::string_view::npos) {
    start = PrevChar(text, start, codePage);
  }
  return start;
}

std::string_view CutText(std::string_view text, std::size_t maxBytes, int codePage) {
  if (text.size() <= maxBytes) return text;
  std::size_t end = 0;
  while (true) {
    const std::size_t next = end + CharLength(text.substr(end), codePage);
    if (next > maxBytes) return text.substr(0, end);
    end = next;
  }
}

int Utf8CharLength(std::string_view text) {
  const auto isFollower = [](char byte) { return (byte & 0xC0) == 0x80; };
  return static_cast<int>(std::find_if_not(text.begin() + 1, text.end(), isFollower) - text.begin());
}

std::string ToUtf8(std::string_view text, int codePage) {
  return IsAscii(text) ? std::string(text) : Convert(text, codePage, true);
}

std::string FromUtf8(std::string_view text, int codePage) {
  return IsAscii(text) ? std::string(text) : Convert(text, codePage, false);
}
