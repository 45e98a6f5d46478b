#include "platform/text/embedded_font.h"

#include <signal.h>
#include <sys/mman.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>

#include "platform/files.h"

extern "C" {
#include <libeot/libeot.h>
}

namespace platform {
namespace {

constexpr int kFatalSignals[] = {SIGSEGV, SIGBUS, SIGABRT, SIGFPE, SIGILL};

// Runs in a process of its own, because damaged files crash the converter.
[[noreturn]] void Convert(const Bytes& file, int output) {
  for (int signal : kFatalSignals) ::signal(signal, SIG_DFL);
  const rlimit noCore{0, 0}, seconds{5, 5};
  setrlimit(RLIMIT_CORE, &noCore);
  setrlimit(RLIMIT_CPU, &seconds);
  EOTMetadata about{};
  std::FILE* out = fdopen(output, "wb");
  const bool isDone = out &&
                      EOT2ttf_file(file.data(), static_cast<unsigned>(file.size()), &about, out) == EOT_SUCCESS &&
                      std::fflush(out) == 0;
  _exit(isDone ? 0 : 1);
}

}  // namespace

std::string UnpackEmbeddedFont(std::string_view path) {
  const auto file = ReadFile(path);
  if (!file || file->empty()) return {};
  // A file without a name: it goes when the program ends, however that happens.
  const int output = memfd_create("font", MFD_CLOEXEC);
  if (output < 0) return {};
  const pid_t child = fork();
  if (child == 0) Convert(*file, output);
  int status = -1;
  if (child < 0 || waitpid(child, &status, 0) != child || status != 0) {
    close(output);
    return {};
  }
  return "/proc/self/fd/" + std::to_string(output);
}

}  // namespace platform
