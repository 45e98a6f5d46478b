#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <filesystem>

#include "base/code_page.h"
#include "base/text.h"
#include "platform/file_name.h"
#include "platform/files.h"
#include "platform/folder_names.h"

namespace platform {
namespace {

std::string EscapeBytes(std::string_view bytes) {
  std::string text;
  for (const char byte : bytes) text += FormatToString("%%%02X", static_cast<unsigned char>(byte));
  return text;
}

// Takes a letter that GameName has escaped off the start of a name; none where it starts with anything else.
std::string TakeEscapedLetter(std::string_view& name) {
  constexpr std::size_t kCode = 3;  // "%E0"
  std::string letter;
  for (std::size_t length = 1; letter.size() < length;) {
    const std::string code(name.substr(std::min(kCode * letter.size(), name.size()), kCode));
    const auto byte = static_cast<unsigned char>(code.size() == kCode ? std::strtol(&code[1], nullptr, 16) : 0);
    const bool isFirst = letter.empty(), isExpected = isFirst ? byte >= 0xC2 && byte <= 0xF4 : (byte & 0xC0) == 0x80;
    if (!isExpected || EscapeBytes(std::string(1, static_cast<char>(byte))) != code) return {};
    if (isFirst) length = byte >= 0xF0 ? 4 : byte >= 0xE0 ? 3 : 2;
    letter += static_cast<char>(byte);
  }
  name.remove_prefix(kCode * letter.size());
  return letter;
}

std::string DecodeName(std::string_view name) {
  constexpr std::string_view kUnknown = "\xEF\xBF\xBD";
  std::string whole = ToUtf8(name, kNameCodePage);
  if (whole.find(kUnknown) == whole.npos) return whole;
  std::string out;
  while (!name.empty()) {
    std::size_t length = CharLength(name, kNameCodePage);
    const std::string letter = ToUtf8(name.substr(0, length), kNameCodePage);
    if (letter.find(kUnknown) == letter.npos) {
      out += letter;
    } else {
      out += EscapeBytes(name.substr(0, length = 1));
    }
    name.remove_prefix(length);
  }
  return out;
}

// One part of a path, from the game's code page to UTF-8.
std::string NativeName(std::string_view name) {
  std::string out;
  for (std::size_t code; (code = name.find('%')) != name.npos;) {
    out += DecodeName(name.substr(0, code));
    name.remove_prefix(code);
    const std::string letter = TakeEscapedLetter(name);
    out += letter.empty() ? "%" : letter;
    if (letter.empty()) name.remove_prefix(1);
  }
  return out + DecodeName(name);
}

// The way back. What the code page lacks stands as escaped UTF-8, so that every file can be named.
std::string GameName(std::string_view name) {
  std::string whole = FromUtf8(name, kNameCodePage);
  if (whole.find('?') == whole.npos) return whole;
  std::string out;
  while (!name.empty()) {
    std::size_t length = 1;
    while (length < name.size() && (name[length] & 0xC0) == 0x80) ++length;
    const std::string_view letter = name.substr(0, length);
    const std::string converted = FromUtf8(letter, kNameCodePage);
    out += converted == "?" && letter != "?" ? EscapeBytes(letter) : converted;
    name.remove_prefix(length);
  }
  return out;
}

struct Parts {
  bool isAbsolute = false;
  std::vector<std::string_view> names;  // ".." only at the start of a relative path
};

Parts Split(std::string_view path) {
  path = path.substr(0, path.find('\0'));  // the system would stop there too
  if (path.size() >= 2 && path[1] == ':') path.remove_prefix(2);
  Parts parts;
  parts.isAbsolute = path.find_first_of("\\/") == 0;
  while (!path.empty()) {
    const std::string_view name = path.substr(0, path.find_first_of("\\/"));
    path.remove_prefix(std::min(name.size() + 1, path.size()));
    if (name.empty() || name == ".") continue;
    if (name != "..") {
      parts.names.push_back(name);
    } else if (!parts.names.empty() && parts.names.back() != "..") {
      parts.names.pop_back();
    } else if (!parts.isAbsolute) {
      parts.names.push_back(name);
    }
  }
  return parts;
}

bool Exists(const std::string& nativePath) { return access(nativePath.c_str(), F_OK) == 0; }

}  // namespace

std::string NativePath(std::string_view path) {
  const Parts parts = Split(path);
  const std::string root = parts.isAbsolute ? "/" : "";
  std::string asWritten = root;
  for (const std::string_view name : parts.names) {
    if (asWritten.size() > root.size()) asWritten += '/';
    asWritten += NativeName(name);
  }
  if (asWritten.empty()) return ".";
  if (Exists(asWritten)) return asWritten;

  std::string found = root;
  bool isFound = true;
  for (const std::string_view name : parts.names) {
    std::string part = NativeName(name);
    if (isFound && !Exists(found + part)) {
      const std::string other = FindName(found, name);
      isFound = !other.empty();
      if (isFound) part = other;
    }
    found += part + '/';
  }
  found.pop_back();
  return found;
}

std::string GamePath(std::string_view nativePath) {
  std::string path = GameName(nativePath);
  std::replace(path.begin(), path.end(), '/', '\\');
  return path;
}

std::string ShownPath(std::string_view path) {
  std::error_code error;
  return FromUtf8((std::filesystem::current_path(error) / NativePath(path)).lexically_normal().native());
}

bool StaysInside(std::string_view path) {
  if (path.find(':') != path.npos) return false;
  const Parts parts = Split(path);
  return !parts.isAbsolute && (parts.names.empty() || parts.names.front() != "..");
}

std::string SafeFileName(std::string_view name) {
  std::string safe;
  for (const char c : name) {
    if (static_cast<unsigned char>(c) >= ' ' && c != '\x7F' && !std::strchr("\\/:*?", c)) safe += c;
  }
  for (std::size_t dots; (dots = safe.find("..")) != safe.npos;) safe.erase(dots, 2);
  return safe;
}

std::string CurrentFolder() {
  std::error_code error;
  return GamePath(std::filesystem::current_path(error).native());
}

std::string ProgramFile() {
  std::error_code error;
  return GamePath(std::filesystem::read_symlink("/proc/self/exe", error).native());
}

}  // namespace platform

// In UTF-8 no letter has one of these for its second byte.
std::string SanitizeFileName(std::string_view text) {
  constexpr std::string_view kForbidden = "\"*/:<>?\\|";
  std::string name = ToUtf8(text);
  std::ranges::replace_if(
      name, [=](char byte) { return IsControlByte(byte) || kForbidden.find(byte) != kForbidden.npos; }, '_');
  return platform::GamePath(name);
}

std::string ShowFileName(std::string_view name) { return FromUtf8(platform::NativeName(name)); }
