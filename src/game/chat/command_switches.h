#pragma once

#include <string>
#include <variant>
#include <vector>

class CGameMode;

// The setting behind a command such as "/bgm" or "/fog". The scripts keep them between runs, by the command's text.
struct CommandSwitch {
  int command = 0;
  std::variant<std::monostate, int*, bool*> setting;

  explicit operator bool() const { return setting.index() != 0; }
  int Get() const;  // -1 without a setting
  void Set(int value) const;
};

// The on/off list: the switches that the scripts have set, in that order.
struct OnOffRecord {
  std::string text;
  CommandSwitch commandSwitch;
};
inline std::vector<OnOffRecord> g_onOffList;

// Flips the command's setting and tells the player. False: the command has none.
bool ToggleCommandSwitch(CGameMode& mode, int command);

// On the way into a game or a replay: names are drawn as "/showname" has left it, where some services start it off.
void ResetNameDisplay();
