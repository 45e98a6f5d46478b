#include "platform/crash_report.h"

#include <execinfo.h>
#include <fcntl.h>
#include <signal.h>
#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <cstring>
#include <ctime>
#include <iterator>

// From the handler on, only what needs neither locks nor memory is called: everything else is prepared before.
namespace platform {

namespace {

constexpr int kSignals[] = {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT};

bool isInstalled = false;
void (*hook)(const char*) = nullptr;
char program[4096], nameStart[4096], reportFile[4160], note[2048];
long secondsFromUtc = 0;

void Write(int file, const char* text) {
  if (write(file, text, std::strlen(text)) < 0) return;
}

void NameReportFile() {
  using namespace std::chrono;
  const sys_seconds now{seconds(std::time(nullptr) + secondsFromUtc)};
  const sys_days day = floor<days>(now);
  const year_month_day date = day;
  const hh_mm_ss time{now - day};
  std::snprintf(reportFile, sizeof reportFile, "%s.%04d%02u%02u%02d%02d%02d.dmp", nameStart, int(date.year()),
                unsigned(date.month()), unsigned(date.day()), int(time.hours().count()), int(time.minutes().count()),
                int(time.seconds().count()));
}

void WriteReport(int file, int signal, const void* address) {
  Write(file, note);
  Write(file, "\n\nbuild date: " __DATE__ "\nbuild time: " __TIME__ "\n");
  Write(file, reportFile);
  char line[80];
  std::snprintf(line, sizeof line, "\n\nsignal %d at %p\n", signal, address);
  Write(file, line);
  void* frames[64];
  backtrace_symbols_fd(frames, backtrace(frames, std::size(frames)), file);
}

void OnSignal(int signal, siginfo_t* info, void*) {
  ::signal(signal, SIG_DFL);
  NameReportFile();
  const int file = open(reportFile, O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
  if (file >= 0) {
    WriteReport(file, signal, info->si_addr);
    if (lseek(file, 0, SEEK_CUR) == 0) unlink(reportFile);  // the disk is full
    close(file);
  }
  if (hook) hook(reportFile);
  raise(signal);  // ends the program when this function returns
}

// Beside the program, or where it runs when nothing may be written there.
void PrepareNames() {
  const ssize_t length = readlink("/proc/self/exe", program, sizeof program - 1);
  program[length > 0 ? length : 0] = 0;
  const std::string path = program;
  const std::size_t slash = path.rfind('/') + 1;
  std::string folder = path.substr(0, slash), name = path.substr(slash);
  if (access(folder.c_str(), W_OK) != 0) folder = "./";
  if (const std::size_t dot = name.rfind('.'); dot != name.npos && dot > 0) name.resize(dot);
  std::snprintf(nameStart, sizeof nameStart, "%s%s", folder.c_str(), name.c_str());
}

}  // namespace

bool InstallCrashHandler(void (*newHook)(const char*)) {
  if (isInstalled) return false;
  hook = newHook;
  PrepareNames();
  const std::time_t now = std::time(nullptr);
  std::tm local{};
  localtime_r(&now, &local);
  secondsFromUtc = local.tm_gmtoff;
  void* frame;
  backtrace(&frame, 1);  // the first call loads a library

  AddSpareStack();
  struct sigaction action {};
  action.sa_sigaction = OnSignal;
  action.sa_flags = SA_SIGINFO | SA_ONSTACK;
  for (const int signal : kSignals) {
    if (sigaction(signal, &action, nullptr) != 0) return false;
  }
  isInstalled = true;
  return true;
}

void RemoveCrashHandler() { isInstalled = false; }

void AddSpareStack() {
  alignas(16) thread_local char memory[64 * 1024];
  stack_t stack{};
  if (sigaltstack(nullptr, &stack) != 0 || !(stack.ss_flags & SS_DISABLE)) return;  // it has one
  stack = {.ss_sp = memory, .ss_flags = 0, .ss_size = sizeof memory};
  sigaltstack(&stack, nullptr);
}

void SetCrashNote(const std::string& text) { std::snprintf(note, sizeof note, "%s", text.c_str()); }

void StartCrashViewer(const char* file) {
  if (_Fork() != 0) return;  // unlike fork, it doesn't wait for a heap that failed while it was locked
  execl(program, program, "--crash-report", file, nullptr);
  _exit(1);
}

}  // namespace platform
