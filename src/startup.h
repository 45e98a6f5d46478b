#pragma once

#include <functional>
#include <optional>
#include <string_view>

// What lower rooms make or ask without knowing the upper ones. A step of RunClient.
void ConnectRooms();

// The whole run of the client. Returns the program's exit code. Whoever plays it from inside, as the benchmarks do, is
// called whenever a frame has been drawn.
int RunClient(std::string_view commandLine, std::function<void()> afterFrame = {});

// What comes before and after the modes. An exit code: the client can't or needn't run.
std::optional<int> StartClient(std::string_view commandLine);
void ShutDownClient();
