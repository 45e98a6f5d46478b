#pragma once

#include <functional>
#include <string_view>

// What lower rooms make or ask without knowing the upper ones. A step of RunClient.
void ConnectRooms();

// The whole run of the client. Returns the program's exit code. Whoever plays it from inside, as the benchmarks do, is
// called whenever a frame has been drawn.
int RunClient(std::string_view commandLine, std::function<void()> afterFrame = {});
