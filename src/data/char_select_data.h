#pragma once

#include <cstdint>
#include <string>
#include <vector>

struct BlockedCharacter {
  std::uint32_t charId = 0;
  std::string until;  // a date, as the server writes it
};

// What the character server tells beside the characters, and what the character windows leave for each other.
struct CharSelectData {
  int charCount = 0, normalSlotCount = 0, firstPremiumSlot = 0, lastPremiumSlot = 0;
  std::vector<BlockedCharacter> blocked;
  bool isFirstMap = false;  // the game mode's next map is the first one after the login

  struct {
    std::uint32_t charId = 0;
    std::string name;
  } pendingRename;

  enum PasswordMode : int {
    kNoPassword = 0,
    kPasswordIsOff = 1,  // there is one, but it isn't asked for
    kMustEnterPassword = 2,
    kMustChangePassword = 3,
    kMustMakePassword = 4,
    kMustMakePasswordAgain = 5,
  };
  struct {
    int mode = kNoPassword;  // as the server left it
    std::uint32_t seed = 0, accountId = 0;
    int isCreating = 0, purpose = 0;
  } secondPassword;
};
