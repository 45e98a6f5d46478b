// The client and the sample's server as `play` starts them: two programs that know nothing of the test.
#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/prctl.h>
#include <sys/socket.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <functional>
#include <iterator>
#include <regex>
#include <string>
#include <thread>
#include <vector>

#include "platform/files.h"
#include "sample/server/server.h"
#include "sample/village/places.h"
#include "temp_folder.h"
#include "test_world.h"

namespace {

std::string BesideTheTests(const std::string& name) {
  return std::filesystem::read_symlink("/proc/self/exe").replace_filename(name);
}

std::string ReadWholeText(const std::string& path) {
  std::ifstream file(path);
  return {std::istreambuf_iterator<char>(file), {}};
}

bool WaitInRealTime(const std::function<bool()>& isMet) {
  for (int tries = 0; tries < 1800; ++tries, std::this_thread::sleep_for(std::chrono::milliseconds(100))) {
    if (isMet()) return true;
  }
  return false;
}

// Runs in the current folder, which is its home too.
class Program {
 public:
  Program(const std::string& name, std::vector<std::string> words, std::vector<std::string> environment,
          bool hasLog = true)
      : log_(name + ".log") {
    words.insert(words.begin(), BesideTheTests(name));
    environment.push_back("HOME=" + std::filesystem::current_path().string());
    int keys[2] = {};
    socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, keys);
    const std::vector<char*> arguments = List(words), variables = List(environment);
    const pid_t test = getpid();
    id_ = fork();
    if (id_ == 0) {
      // It goes with the test, also with one that crashes or runs out of time.
      if (prctl(PR_SET_PDEATHSIG, SIGKILL) != 0 || getppid() != test) _exit(EXIT_FAILURE);
      dup2(keys[0], STDIN_FILENO);
      int brokenPipe[2] = {};
      if (!hasLog && pipe2(brokenPipe, O_CLOEXEC) == 0) close(brokenPipe[0]);
      dup2(hasLog ? open(log_.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC, 0600) : brokenPipe[1], STDERR_FILENO);
      execve(arguments[0], arguments.data(), variables.data());
      _exit(EXIT_FAILURE);
    }
    EXPECT_TRUE(id_ > 0 && std::filesystem::exists(words[0])) << name;
    close(keys[0]);
    keys_ = keys[1];
  }
  Program(const Program&) = delete;
  ~Program() {
    if (IsRunning()) kill(id_, SIGKILL), waitpid(id_, nullptr, 0);
    close(keys_);
  }

  void Type(char letter) const { send(keys_, &letter, 1, MSG_NOSIGNAL); }
  bool IsRunning() {
    if (id_ > 0 && waitpid(id_, &status_, WNOHANG) != 0) id_ = 0;
    return id_ > 0;
  }
  void Ask(int signal) {
    if (IsRunning()) kill(id_, signal);
  }
  // As the desktop asks for it, or a terminal that closes. The status of waitpid, or -1.
  int End(int signal = SIGTERM) {
    Ask(signal);
    return WaitInRealTime([this] { return !IsRunning(); }) ? status_ : -1;
  }
  std::string GetLog() const {
    return std::regex_replace(ReadWholeText(log_), std::regex(R"(\d\d-\d\d \d\d:\d\d:\d\d )"), "");
  }

 private:
  static std::vector<char*> List(std::vector<std::string>& texts) {
    std::vector<char*> list;
    for (std::string& text : texts) list.push_back(text.data());
    list.push_back(nullptr);
    return list;
  }

  std::string log_;
  pid_t id_ = 0;
  int keys_ = -1, status_ = -1;
};

// The graphics driver's leaks have no name to be excused by.
const std::vector<std::string> kNoDesktop = {"SDL_VIDEODRIVER=offscreen", "ALSOFT_DRIVERS=null",
                                             "ASAN_OPTIONS=detect_leaks=0:verify_asan_link_order=0"};

// Finds free ports for the world, and leaves the account "Robin" with a character that has never played.
void PrepareWorld() {
  LinkTestWorld();
  const auto server = SampleServer::Open({.file = "accounts.dat", .accountPort = 0, .charPort = 0, .zonePort = 0});
  server->Admit("Robin");
  const int ports[] = {server->GetAccountPort(), server->options.charPort, server->options.zonePort};
  for (const char* file : {"site.conf", "clientinfo.xml"}) {
    std::string text = ReadWholeText(file);
    for (int i = 0; i < 3; ++i) {
      text = std::regex_replace(text, std::regex("\\b690" + std::to_string(i) + "\\b"), std::to_string(ports[i]));
    }
    platform::WriteFile(file, text);
  }
}

std::vector<std::string> WithKeyboard() {
  // The loader takes a list of names, cut at blanks: one in this folder has none.
  std::filesystem::create_symlink(BesideTheTests("libkeyboard_library.so"), "keyboard.so");
  std::vector<std::string> environment = kNoDesktop;
  environment.push_back("LD_PRELOAD=./keyboard.so");
  return environment;
}

TEST(Programs, StartLogInAndEndInOrder) {
  const TempFolder folder;
  PrepareWorld();
  Program server("sample_server", {}, {});
  Program client("quorvane", {"-t:TICKET Robin 0 -"}, WithKeyboard());
  WaitInRealTime([&] {
    client.Type('\r');  // answers each screen of the login
    return !server.GetLog().empty() || !client.IsRunning();
  });
  ASSERT_EQ(server.GetLog(), "Robin has come\n") << client.GetLog();

  EXPECT_EQ(client.End(), 0);
  EXPECT_EQ(std::regex_replace(client.GetLog(), std::regex("Decorative fonts.*\n"), ""), "") << "the sample has none";
  EXPECT_TRUE(platform::FileExists("SaveData\\OptionInfo.lua"));
  EXPECT_TRUE(WaitInRealTime([&] { return server.GetLog().ends_with("Robin has left\n"); }));
  EXPECT_EQ(server.End(), 0) << server.GetLog();
  Accounts kept("accounts.dat");
  ASSERT_TRUE(kept.FindChar("Robin"));
  EXPECT_EQ(kept.records.belongings[kept.FindChar("Robin")->charId].cell, places::kStart);
}

TEST(Programs, SaveWhenTheirTerminalCloses) {
  const TempFolder folder;
  LinkTestWorld();
  Program client("quorvane", {}, kNoDesktop, false);
  ASSERT_TRUE(WaitInRealTime([] { return platform::IsFolder("Replay"); }));  // made when all else is ready
  EXPECT_EQ(client.End(SIGHUP), 0);
  EXPECT_TRUE(platform::FileExists("SaveData\\OptionInfo.lua"));
}

TEST(Programs, SaveWhereTheSoundServerHangs) {
  const TempFolder folder;
  LinkTestWorld();
  platform::WriteFile("sound.conf", "[wave]\nfile = sound.wav\n");
  mkfifo("sound.wav", S_IRUSR | S_IWUSR);
  const int pipe = open("sound.wav", O_RDWR | O_CLOEXEC);  // nobody reads it
  EXPECT_GT(fcntl(pipe, F_SETPIPE_SZ, 1), 0);              // it is full at once
  std::vector<std::string> environment = kNoDesktop;
  environment.insert(environment.begin(), {"ALSOFT_DRIVERS=wave", "ALSOFT_CONF=sound.conf"});
  Program client("quorvane", {}, environment);
  ASSERT_TRUE(WaitInRealTime([] { return platform::IsFolder("Replay"); }));
  EXPECT_EQ(client.End(), 0);
  EXPECT_TRUE(platform::FileExists("SaveData\\OptionInfo.lua"));
  close(pipe);
}

TEST(Programs, HaveTheTimeToSave) {
  const TempFolder folder;
  LinkTestWorld();
  Program client("quorvane", {}, WithKeyboard());
  ASSERT_TRUE(WaitInRealTime([] { return platform::IsFolder("Replay"); }));
  client.Type(1);
  ASSERT_TRUE(WaitInRealTime([&] { return client.GetLog().ends_with("busy"); })) << client.GetLog();
  EXPECT_EQ(client.End(), 0);
  EXPECT_TRUE(std::filesystem::exists(".config/quorvane/settings"));
}

// Also when it is asked again and again, and has inherited that nobody hears the alarm.
TEST(Programs, EndWhereAFrameIsStuck) {
  const TempFolder folder;
  LinkTestWorld();
  const auto alarmBefore = std::signal(SIGALRM, SIG_IGN);
  Program client("quorvane", {}, WithKeyboard());
  std::signal(SIGALRM, alarmBefore);
  ASSERT_TRUE(WaitInRealTime([] { return platform::IsFolder("Replay"); }));
  client.Type(0);
  ASSERT_TRUE(WaitInRealTime([&] { return client.GetLog().ends_with("stuck"); })) << client.GetLog();
  for (int seconds = 0; seconds < 20 && client.IsRunning(); ++seconds) {
    client.Ask(SIGTERM);
    std::this_thread::sleep_for(std::chrono::seconds(1));
  }
  EXPECT_FALSE(client.IsRunning());
}

}  // namespace
