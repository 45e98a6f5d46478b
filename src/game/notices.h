#pragma once

#include <string_view>

#include "base/chat_colors.h"

// The ways in which the game tells the player something.

// What a line is about. Each tab of the chat window chooses among them.
enum ChatCategory : int {
  kChatSystem = 0,
  kChatPublic = 1,
  kChatWhisper = 2,
  kChatParty = 3,
  kChatGuild = 4,
  kChatItems = 5,
  kChatEquipment = 6,
  kChatStatus = 7,
  kChatPartyItems = 8,
  kChatPartyStatus = 9,
  kChatSkillFailure = 10,
  kChatPartySettings = 11,
  kChatDamagedEquipment = 12,
  kChatBroadcast = 13,
  kChatBattle = 15,
  kChatPartyBattle = 16,
  kChatExperience = 17,
  kChatQuest = 18,
  kChatEverywhere = 20,
};

void Chat(std::string_view text, std::uint32_t color, int category = kChatSystem, const char* sender = nullptr);

// The same into the second history.
void ChatSecond(std::string_view text, std::uint32_t color, int category = kChatSystem, const char* sender = nullptr);
void ChatBoth(std::string_view text, std::uint32_t color, int category = kChatSystem);
// A line for which a hidden chat window comes up first.
void ChatRaised(std::string_view text, std::uint32_t color, int category = kChatSystem);

// A box of the usual size and caption. It runs whole frames until it is answered: look windows and actors up again.
int NoticeBox(std::string_view text, int kind = 0);
// The same for news that ends the game: a box that is open takes the text over, and stays until it is answered.
int LastNoticeBox(std::string_view text);
// The answer that would keep the player from the login. No button gives it.
inline constexpr int kAnswerStay = 225;
