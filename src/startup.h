#pragma once

#include <string_view>

// The whole run of the client. Returns the program's exit code.
int RunClient(std::string_view commandLine);
