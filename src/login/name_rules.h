#pragma once

#include <string_view>

#include "net/packet.h"

// What a character's name may be. The shortest and the longest are bytes; the name's field in packets ends with a zero.
inline constexpr int kShortestCharName = 4, kCharNameSize = kNameField;

// Tells the player everything that is wrong with the characters of a name; true when there was nothing. New characters
// are held to more than renamed ones.
bool PassesNameRules(std::string_view name, bool isNewChar);

// Names that only the service's own people have. They are refused without a word.
bool IsStaffName(std::string_view name);
