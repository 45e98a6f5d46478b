#include "platform/files.h"

#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <cstring>
#include <filesystem>

#include "base/code_page.h"
#include "base/log.h"
#include "base/text.h"

namespace platform {
namespace {

// Splits off the last part of a path, which may hold wildcards.
std::pair<std::string_view, std::string_view> SplitLast(std::string_view path) {
  const std::size_t start = path.find_last_of("\\/") + 1;
  return {path.substr(0, start), path.substr(start)};
}

// What most callers can't tell the player stands in the log at least. Called right after the failure.
bool FailToWrite(std::string_view path) {
  const char* reason = std::strerror(errno);
  LogOnce("Can't write " + NativePath(path) + ": " + reason);
  return false;
}

// Both in lower case.
bool Matches(std::string_view name, std::string_view pattern) {
  std::size_t n = 0, p = 0, star = pattern.npos, retry = 0;
  while (n < name.size()) {
    if (p < pattern.size() && pattern[p] == '*') {
      star = p++;
      retry = n;
    } else if (p < pattern.size() && (pattern[p] == '?' || pattern[p] == name[n])) {
      n += pattern[p] == '?' ? CharLength(name.substr(n), kNameCodePage) : 1;
      ++p;
    } else if (star != pattern.npos) {
      p = star + 1;
      n = ++retry;
    } else {
      return false;
    }
  }
  return pattern.find_first_not_of('*', p) == pattern.npos;
}

}  // namespace

std::optional<Bytes> ReadFile(std::string_view path) {
  File file(path, File::Mode::Read);
  if (!file) return {};
  Bytes data(file.Size());
  if (!file.Read(data.data(), data.size())) return {};
  return data;
}

bool WriteFile(std::string_view path, ByteSpan data) {
  const std::string aside = std::string(path) + '.' + std::to_string(getpid()) + '~';
  File file(aside, File::Mode::Create);
  if (file && file.Write(data.data(), data.size()) && file.Close() && RenameFile(aside, path)) return true;
  FailToWrite(path);
  RemoveFile(aside);
  return false;
}

bool WriteFile(std::string_view path, std::string_view text) {
  return WriteFile(path, ByteSpan(reinterpret_cast<const std::uint8_t*>(text.data()), text.size()));
}

bool AppendFile(std::string_view path, std::string_view text) {
  File file(path, File::Mode::Append);
  return (file.Write(text.data(), text.size()) && file.Close()) || FailToWrite(path);
}

bool FileExists(std::string_view path) {
  const auto [folder, name] = SplitLast(path);
  if (name.find_first_of("*?") != name.npos) return !ListFolder(folder, name).empty();
  return access(NativePath(path).c_str(), F_OK) == 0;
}

bool IsFolder(std::string_view path) {
  std::error_code error;
  return std::filesystem::is_directory(NativePath(path), error);
}

bool MakeFolder(std::string_view path) {
  std::error_code error;
  if (path.empty()) return false;
  std::filesystem::create_directories(NativePath(path), error);
  if (IsFolder(path)) return true;
  errno = error.value();
  return FailToWrite(path);
}

bool RemoveFile(std::string_view path) { return unlink(NativePath(path).c_str()) == 0; }

bool RemoveTree(std::string_view path) {
  const std::filesystem::path native = NativePath(path);
  // An empty name must not cost the player the folder that the game runs in.
  if (const auto name = native.filename(); name.empty() || name == "." || name == "..") return false;
  std::error_code error;
  std::filesystem::remove_all(native, error);
  return !error;
}

bool RenameFile(std::string_view from, std::string_view to) {
  return std::rename(NativePath(from).c_str(), NativePath(to).c_str()) == 0;
}

std::vector<std::string> ListFolder(std::string_view folder, std::string_view pattern) {
  const std::string lowerPattern = pattern == "*.*" ? "*" : LowerAscii(pattern);
  std::vector<std::string> names;
  std::error_code error;
  for (std::filesystem::directory_iterator entry(NativePath(folder), error), end; !error && entry != end;
       entry.increment(error)) {
    std::string name = GamePath(entry->path().filename().native());
    if (Matches(LowerAscii(name), lowerPattern)) names.push_back(std::move(name));
  }
  // The file system gives them in any order.
  std::ranges::sort(names, {}, [](const std::string& name) { return LowerAscii(name); });
  return names;
}

}  // namespace platform
