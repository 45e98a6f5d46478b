#pragma once

#include <string_view>

// What lower rooms make or ask without knowing the upper ones. A step of RunClient.
void ConnectRooms();

// The whole run of the client. Returns the program's exit code.
int RunClient(std::string_view commandLine);
