#include "login/ping_log.h"

#include <ctime>
#include <string>

#include "base/date_text.h"
#include "base/text.h"
#include "data/client_context.h"
#include "login/login_records.h"
#include "platform/files.h"

// The answer times need no emptying here: the game mode begins each map without any.
void LogZoneEntry() {
  if (!g_isPingLogOn) return;
  const CClientContext& context = CClientContext::GetInstance();
  const std::string now = FormatDate("%a %b %e %H:%M:%S %Y\n", std::time(nullptr));
  platform::AppendFile("PingLog.txt",
                       FormatToString("\nserver:%s\nip:%s\nmap:%s.gat\ntime:%s\n\n", context.m_fileServerName,
                                      g_zoneServer.ip, context.m_mapName, now));
}
