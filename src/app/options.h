#pragma once

#include <string>
#include <string_view>

// How far the camera may stand from the player.
inline constexpr float kMinViewDistance = 230, kMaxIndoorViewDistance = 300, kMaxOutdoorViewDistance = 400;

// What the player has set, kept in "SaveData\OptionInfo.lua". Options that belong to the client context, the window
// manager or the skins live there.
struct Options {
  int trilinear = 0;
  int bgmVolume = 100;  // as set; the music's volume moves below it while it fades
  float outdoorLatitude = -45, outdoorDistance = 300, indoorLatitude = -45, indoorDistance = 300;
  int windowX = -1, windowY = -1;  // of the window's frame; -1: centred
  int mouseExclusive = 1;
  int isFullscreen = 0, width = 640, height = 480, bitPerPixel = 16, deviceCount = 0, modeCount = 0;
  int spriteMode = 2, textureMode = 2;
};
inline Options g_options;

void LoadOptions();
void SaveOptions();
int GetOptionInt(std::string_view key, int preset);
float GetOptionFloat(std::string_view key, float preset);
std::string GetOptionString(std::string_view key, std::string_view preset);
void WriteOptionInt(std::string& file, std::string_view key, int value);
void WriteOptionFloat(std::string& file, std::string_view key, float value);
void WriteOptionString(std::string& file, std::string_view key, std::string_view value);
void ResetDefaultHotKeys();

// A text as a Lua string literal with its quotes.
std::string QuoteLuaString(std::string_view text);
