#pragma once

#include <string_view>

// Boxes in which the login talks to the player. Whole frames run until they are answered: packets are handled and
// states asked for meanwhile.
void ShowNotice(std::string_view text);
bool Confirm(std::string_view text);   // a notice; false when it was left in another way than by its button
bool AskYesNo(std::string_view text);  // true: yes
