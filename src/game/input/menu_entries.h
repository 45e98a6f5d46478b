#pragma once

// What a line of the menu on an actor, or on a name, stands for.
enum MenuEntry : int {
  kMenuTrade = 4,
  kMenuInviteToParty = 5,
  kMenuAddFriend = 10,
  kMenuSaveWhispers = 11,
  kMenuRefuseWhispers = 12,
  kMenuAcceptWhispers = 13,
  kMenuWhisper = 20,
  kMenuAddNameAsFriend = 21,
  kMenuInviteToGuild = 22,
  kMenuShortenChatBan = 23,
  kMenuLengthenChatBan = 24,
  kMenuAlliance = 25,
  kMenuHostility = 26,
  kMenuKick = 28,
  kMenuFeedPet = 29,
  kMenuPetPerforms = 30,
  kMenuPetToEgg = 31,
  kMenuPetAccessoryOff = 32,
  kMenuPetStatus = 33,
  kMenuCopyId = 34,
  kMenuChatBanLog = 35,
  kMenuAdopt = 36,
  kMenuHomunStatus = 37,
  kMenuFeedHomun = 38,
  kMenuHomunStandsBy = 39,
  kMenuMercenaryStatus = 40,
  kMenuMercenaryStandsBy = 41,
  kMenuViewEquipment = 42,
  kMenuStripEquipment = 44,
};

// The two entries that ask for minutes use these texts as their prompts too.
inline constexpr int kShortenChatBanText = 389, kLengthenChatBanText = 390;
