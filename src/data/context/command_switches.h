#pragma once

#include <string_view>

// The settings behind chat commands such as "/bgm" and "/fog", by the command's text. The scripts keep them between
// runs.
int GetCommandSwitch(std::string_view command);  // -1 when the command has none
void SetCommandSwitch(std::string_view command, int value);
