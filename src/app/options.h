#pragma once

#include <string>
#include <string_view>

// What the player has set, kept in "SaveData\OptionInfo.lua".
struct Options {
  int trilinear = 0;
  int bgmVolume = 100, effectVolume = 100;
  int autoOpenWhisper = 1, autoOpenWhisperFriend = 1, playWhisperOpenSound = 1;
  float outdoorLatitude = -45, outdoorDistance = 300, indoorLatitude = -45, indoorDistance = 300;
  std::string skinName = "<Basic Skin>";
  int channelId = 0;
  int windowX = -1, windowY = -1;
  int simpleSkillList = 0, showSkillDescript = 0;
  int changeChatMode = 1, lockMouse = 0, showBattleFieldIcon = 1, mouseExclusive = 1;
  int isFullscreen = 0, width = 640, height = 480, bitPerPixel = 16, deviceCount = 0, modeCount = 0;
  int spriteMode = 2, textureMode = 2;
  int lockItemDrop = 0;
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
