#include "platform/process.h"

#include <SDL_misc.h>
#include <fcntl.h>
#include <malloc.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>
#include <string>
#include <vector>

#include "base/code_page.h"
#include "base/log.h"
#include "base/text.h"
#include "platform/files.h"

namespace platform {

namespace {

std::vector<std::string> SplitWords(std::string_view line) {
  std::vector<std::string> words;
  bool isQuoted = false, isInWord = false;
  for (const char c : line) {
    if (c == '"') {
      isQuoted = !isQuoted;
    } else if ((c == ' ' || c == '\t') && !isQuoted) {
      isInWord = false;
      continue;
    }
    if (!isInWord) words.emplace_back();
    isInWord = true;
    if (c != '"') words.back() += c;
  }
  return words;
}

}  // namespace

int RunProgram(std::string_view commandLine) {
  std::vector<std::string> words = SplitWords(commandLine);
  if (words.empty()) return 0;
  words[0] = NativePath(words[0]);
  std::vector<char*> arguments;
  arguments.reserve(words.size() + 1);
  for (std::string& word : words) arguments.push_back(word.data());
  arguments.push_back(nullptr);
  pid_t id = 0;
  const int error = posix_spawn(&id, arguments[0], nullptr, nullptr, arguments.data(), environ);
  if (error == 0) return id;
  LogLine("Can't start " + words[0]);
  return 0;
}

void MakeRunnable(std::string_view path) {
  std::error_code error;
  std::filesystem::permissions(NativePath(path), std::filesystem::perms::owner_exec, std::filesystem::perm_options::add,
                               error);
}

bool IsProgramPath(std::string_view path) {
  const std::filesystem::path native = NativePath(path);
  const std::string names = LowerAscii(native.native());
  // A plug-in's code runs too, and a folder would stand in a program's way.
  if (names.find(".exe") != names.npos || names.find(".dll") != names.npos) return true;
  std::error_code error;
  for (std::filesystem::path own = NativePath(ProgramFile()); own.has_relative_path(); own = own.parent_path()) {
    if (std::filesystem::equivalent(native, own, error)) return true;
  }
  return false;
}

void WaitForProgram(int id) {
  if (id <= 0) return;
  while (waitpid(id, nullptr, 0) < 0 && errno == EINTR) {
  }
}

bool OpenWebPage(std::string_view address) {
  const std::string start = LowerAscii(address.substr(0, 8));
  const bool isWeb = start.starts_with("http://") || start.starts_with("https://");
  std::string url;
  for (const unsigned char byte : ToUtf8(address)) {
    if (byte <= ' ' || byte == 127) return false;
    url += byte < 128 ? std::string(1, static_cast<char>(byte)) : FormatToString("%%%02X", byte);
  }
  return isWeb && SDL_OpenURL(url.c_str()) == 0;
}

std::uint64_t GetMemorySize() {
  return static_cast<std::uint64_t>(sysconf(_SC_PHYS_PAGES)) * static_cast<std::uint64_t>(sysconf(_SC_PAGESIZE));
}

void ReturnFreeMemory() { malloc_trim(0); }

bool HasFilesToSpare() {
  constexpr int kPlenty = 512;  // half of what a program usually may open
  const int lowestFree = open("/dev/null", O_RDONLY | O_CLOEXEC);
  close(lowestFree);
  return lowestFree >= 0 && lowestFree < kPlenty;
}

}  // namespace platform
