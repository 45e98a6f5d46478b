#pragma once

#include <string_view>

class CLanguage;

// What one regional service brings.
struct ServiceRow {
  int type;
  const char* name;  // in the client information
  int languageType;
  int codePage;
  CLanguage* (*getLanguage)();
  int tagMode;             // 0 or 1; kKeepTagMode leaves it as it is
  int loadingScreens;      // pictures shown while a map loads, when the settings name none
  int nameFlags;           // of the names over heads: both of their flags
  bool canSetNameFlags;    // the player may change them
  int firstLoginState[3];  // on a primary server, a player-killing one, any other
};
inline constexpr int kKeepTagMode = -1;

const ServiceRow* FindService(int type);  // null for a number that no service has
const ServiceRow* FindService(std::string_view name);
