#include "login/server_line.h"

#include <algorithm>
#include <iterator>

#include "app/client_info.h"
#include "app/messages.h"
#include "app/site_config.h"
#include "login/login_records.h"

namespace {

constexpr int kNew = 482, kMaintenance = 484;

// Servers that took in others name them.
std::string GetName(const ServerEntry& server) {
  const std::string merged = SiteConfig::GetInstance().GetText("merged_worlds_" + server.name);
  return merged.empty() ? server.name : server.name + " - " + merged;
}

const char* GetLoad(int userCount) {
  if (userCount <= 100) return "(Ok)";
  if (userCount <= 1500) return "(Normal)";
  return userCount <= 4000 ? "(High)" : "(Extreme)";
}

std::string GetStateText(const ServerEntry& server) {
  constexpr int kTexts[] = {483, kMaintenance, 609, 762, 763};  // by state
  if (server.state >= std::size(kTexts)) return {};
  if (server.state == 1) return GetMsgString(kMaintenance);
  return g_serviceType == kServicePhilippine ? GetLoad(server.userCount)
                                             : FormatMsg(kTexts[server.state], server.userCount);
}

}  // namespace

std::string GetServerLine(const ServerEntry& server) {
  return (server.isNew == 1 ? GetMsgString(kNew) : "") + GetName(server) + GetStateText(server);
}

const char* GetUserCountText(int count) {
  constexpr int kMost[] = {1000, 3000, 6000, 10000}, kEmpty = 825;
  const auto step = std::ranges::lower_bound(kMost, count & 0xFFFF) - std::begin(kMost);
  return GetMsgString(kEmpty + static_cast<int>(step));
}
