#include "platform/process.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstring>
#include <fstream>
#include <iterator>

#include "asked_page.h"
#include "platform/crash_report.h"
#include "temp_folder.h"

namespace platform {
namespace {

std::string ReadText(const char* path) {
  std::ifstream file(path);
  return {std::istreambuf_iterator<char>(file), {}};
}

TEST(Process, StartsProgramsWithTheirArgumentsButNoShell) {
  const TempFolder folder;
  const int id = RunProgram("/bin/cp \"/proc/self/cmdline\" $HOME;x");
  ASSERT_NE(id, 0);
  WaitForProgram(id);
  EXPECT_EQ(ReadText("$HOME;x"), std::string("/bin/cp\0/proc/self/cmdline\0$HOME;x\0", 35));
  EXPECT_EQ(RunProgram("Quorvane_XW.exe"), 0);
}

TEST(Process, OpensNothingButWebPages) {
  for (const char* address : {"", "file:///etc/passwd", "httpx://a", "/bin/sh", "http://a b", "http://a\n"}) {
    EXPECT_FALSE(OpenWebPage(address)) << address;
  }
}

// In the service's code page, as texts are; what is escaped already stays so.
TEST(Process, OpensPagesWithLettersBeyondAscii) {
  OpenWebPage("https://a.example/가?q=100%25%20b&c=%#d");
  EXPECT_EQ(g_askedPage, "https://a.example/%EA%B0%80?q=100%25%20b&c=%#d");
}

int reportPipe[2];

TEST(CrashReport, IsWrittenBesideTheProgram) {
  ASSERT_EQ(pipe(reportPipe), 0);
  const pid_t child = fork();
  if (child == 0) {
    SetCrashNote("Please tell us");
    const bool isNew = InstallCrashHandler([](const char* file) {
      if (write(reportPipe[1], file, strlen(file)) < 0) _exit(1);
    });
    if (isNew && !InstallCrashHandler()) raise(SIGSEGV);
    _exit(0);
  }
  int status = 0;
  waitpid(child, &status, 0);
  EXPECT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGSEGV);
  char name[4096] = {};
  ASSERT_GT(read(reportPipe[0], name, sizeof name - 1), 0);
  EXPECT_NE(std::string(name).find("/client_tests.20"), std::string::npos) << name;
  const std::string report = ReadText(name);
  unlink(name);
  EXPECT_TRUE(report.starts_with("Please tell us\n\nbuild date: ")) << report;
  EXPECT_NE(report.find("signal 11"), std::string::npos);
  EXPECT_NE(report.find("client_tests("), std::string::npos) << "no backtrace";
}

}  // namespace
}  // namespace platform
