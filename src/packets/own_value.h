#pragma once

// The numbers by which the server names the player's values.
struct OwnValue {
  enum Id : int {
    kSpeed = 0,
    kBaseExp = 1,
    kJobExp = 2,
    kKarma = 3,
    kManner = 4,
    kHp = 5,
    kMaxHp = 6,
    kSp = 7,
    kMaxSp = 8,
    kStatusPoints = 9,
    kBaseLevel = 11,
    kSkillPoints = 12,
    kFirstAttribute = 13,
    kMoney = 20,
    kNextBaseExp = 22,
    kNextJobExp = 23,
    kWeight = 24,
    kMaxWeight = 25,
    kFirstRaiseCost = 32,
    kFirstCombatValue = 41,
    kJobLevel = 55,
    kBanNotice = 60,
  };
};
