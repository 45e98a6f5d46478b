#pragma once

#include <cstdint>

// Colours of chat lines, written as the chat window takes them: blue, green, red.

// Several kinds of lines share these.
inline constexpr std::uint32_t kChatRed = 0x0000FF;
inline constexpr std::uint32_t kChatPink = 0xC8C8FF;
inline constexpr std::uint32_t kChatRose = 0x9B9BFF;
inline constexpr std::uint32_t kChatSalmon = 0x6E96FF;
inline constexpr std::uint32_t kChatAmber = 0x62B0FF;
inline constexpr std::uint32_t kChatYellow = 0x00FFFF;
inline constexpr std::uint32_t kChatPaleYellow = 0x64FFFF;
inline constexpr std::uint32_t kChatGreen = 0x00FF00;
inline constexpr std::uint32_t kChatCyan = 0xFFFF00;
inline constexpr std::uint32_t kChatPaleCyan = 0xFFFF64;
inline constexpr std::uint32_t kChatOffWhite = 0xFAFAFA;
inline constexpr std::uint32_t kChatWhite = 0xFFFFFF;

// These belong to one kind of line.
inline constexpr std::uint32_t kOwnPartyWordsColor = 0x00C8FF;
inline constexpr std::uint32_t kGuildWordsColor = 0xB4FFB4;
inline constexpr std::uint32_t kBattlefieldWordsColor = 0x9B00FF;
inline constexpr std::uint32_t kToFriendsColor = 0x1EFFFF;
inline constexpr std::uint32_t kWelcomeColor = 0xFFE6E6;
inline constexpr std::uint32_t kGuildNoticeColor = 0x80FFFF;
inline constexpr std::uint32_t kMissionColor = 0xFFC8C8;
inline constexpr std::uint32_t kNewMailColor = 0x4FC6FE;
inline constexpr std::uint32_t kDisconnectionColor = 0x0032FF;
inline constexpr std::uint32_t kCheckedPlayerColor = 0x6EFA9B;
inline constexpr std::uint32_t kSkillMessageColor = 0xFFCDCD;
inline constexpr std::uint32_t kExperienceCountColor = 0xF51EF5;
inline constexpr std::uint32_t kMarkedExperienceColor = 0xBE58BE;
inline constexpr std::uint32_t kEquippedColor = 0xC8FF00;
inline constexpr std::uint32_t kBoundItemColor = 0x6EFFFF;
inline constexpr std::uint32_t kHuntingListColor = 0xCDFFCD;
inline constexpr std::uint32_t kHuntingFrameColor = 0x9BCD9B;
inline constexpr std::uint32_t kMissingFoodColor = 0x1E1EF5;
inline constexpr std::uint32_t kPetGrudgeColor = 0x3232FF;
inline constexpr std::uint32_t kHomunIntimacyColor = 0xF5F5F5;
inline constexpr std::uint32_t kHomunHungerColor = 0x1EF5F5;

// These are read on white paper, in chat rooms; whisper windows translate them.
inline constexpr std::uint32_t kRoomWordsColor = 0x222222;
inline constexpr std::uint32_t kRoomOwnWordsColor = 0x007800;
inline constexpr std::uint32_t kRoomArrivalColor = 0x808000;
inline constexpr std::uint32_t kRoomDepartureColor = 0x000080;
