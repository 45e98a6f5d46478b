#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

#include "app/message_names.h"
#include "base/text.h"

inline constexpr int kMessageCount = 2366;

void LoadMsgStringTable();
const char* GetMsgString(int index);
const char* GetMsgTableEntry(int index);

// A message with its conversions filled; what doesn't fit its argument is copied as it stands.
template <class... Args>
std::string FormatMsg(int index, const Args&... args) {
  return FormatToString(GetMsgString(index), args...);
}

// Of the interface's pictures, which skins and languages can replace.
inline constexpr std::string_view kInterfaceFolder = "유저인터페이스\\";
// The resource in the skin's folder, the language's or below "UI\", whichever is there first.
std::string LocalizeResPath(std::string_view path);

// The folder of the skin that the player has chosen, empty for the basic one. Start-up sets it to the skin manager's.
inline std::function<std::string()> g_getSkinFolder;

bool IsSecondOperatorAccount(std::uint32_t accountId);
std::uint32_t GetSpecialAccountColor(std::uint32_t accountId);
void ScrambleTableKey(std::string& text);
