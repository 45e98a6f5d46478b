#pragma once

#include <string>
#include <string_view>

#include "base/single.h"

// File names of a player's sprites, from the numbers of job, sex, head and equipment. An empty name: nothing is drawn.
class CUIResourceMgr : public Single<CUIResourceMgr> {
 public:
  enum Kind { kAct, kSpr };

  static std::string GetBodyPath(int kind, int job, int sex);
  static std::string GetHeadPath(int kind, int job, int sex, int& head);  // an unknown head becomes 13
  static std::string GetAccessoryPath(int kind, int job, int sex, int head, int accessory);
  static std::string GetAccessoryPathByName(int kind, int sex, std::string_view name);
  static std::string GetHeadPalettePath(int head, int job, int sex, int palette);
  static std::string GetBodyPalettePath(int job, int sex, int palette);
  static std::string GetShieldPath(int kind, int job, int sex, int shield);  // a view type or an item id
  static std::string GetRobePath(int kind, int job, int sex, int robe, bool isRiding);
  // The job as GetJobIndex gives it. A weapon id other than -1 has a sprite of its own.
  static std::string GetWeaponPath(int kind, int jobIndex, int sex, int weapon, int weaponId);
  static std::string GetWeaponEffectPath(int kind, int jobIndex, int sex, int weapon, int weaponId, int glowKind);
  static std::string GetImfPath(int job, int sex);
};
