#include <atomic>
#include <chrono>
#include <csignal>
#include <cstdio>
#include <set>
#include <string>
#include <thread>

#include "app/site_config.h"
#include "base/code_page.h"
#include "base/log.h"
#include "sample/server/server.h"

namespace {

std::atomic<bool> isRunning = true;

void LogVisitors(const zone::Zone& zone) {
  static std::set<std::string> before;
  std::set<std::string> now;
  for (const auto& [id, player] : zone.players) {
    if (player.isGreeted) now.insert(player.info.name);
  }
  for (const std::string& name : now) {
    if (!before.erase(name)) LogLine(ToUtf8(name) + " has come");
  }
  for (const std::string& name : before) LogLine(ToUtf8(name) + " has left");
  before = now;
}

}  // namespace

// Serves the sample world in whose folder it runs, until it is asked to end.
int main() {
  for (const int signal : {SIGHUP, SIGINT, SIGTERM}) std::signal(signal, [](int) { isRunning = false; });
  const SiteConfig& site = SiteConfig::GetInstance();
  SampleServer::Options options;
  options.file = "accounts.dat";
  options.accountPort = static_cast<std::uint16_t>(site.GetNumber("account_port", options.accountPort));
  options.charPort = static_cast<std::uint16_t>(site.GetNumber("character_port", options.charPort));
  options.zonePort = static_cast<std::uint16_t>(site.GetNumber("zone_port", options.zonePort));
  const auto server = SampleServer::Open(options);
  if (!server) {
    std::fprintf(stderr, "The ports of the sample servers are in use.\n");
    return 1;
  }
  for (; isRunning; std::this_thread::sleep_for(std::chrono::milliseconds(5))) {
    server->Step();
    LogVisitors(*server->zone);
  }
  return 0;
}
