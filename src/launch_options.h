#pragma once

#include <string>
#include <string_view>

#include "data/client_context.h"

// What the launcher hands over on the command line.
struct LaunchOptions {
  bool isReplayViewer = false;
  std::string replayFile;  // empty: the viewer shows its list
  CClientContext::Ticket ticket;
  bool isPc = false;
  std::string clientInfoFile = "clientinfo.xml";
};

// The line is in UTF-8. Files come out as the game names them, the ticket in the running service's code page.
LaunchOptions ParseCommandLine(std::string_view line);
