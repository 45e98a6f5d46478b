#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/color.h"

// Texts may hold colour codes ("^RRGGBB"), links to items ("^nItemID^" and a number) and charset tags ("|xx").
bool IsColorCode(std::string_view rest);
ColorRef ParseColorCode(std::string_view& rest);                         // steps over it
std::size_t FindColorCode(std::string_view text, std::size_t from = 0);  // the text's length when there is none
std::string StripColorCodes(std::string_view text);
std::vector<std::string> SplitAtColorCodes(std::string_view text);
bool ParseItemLink(std::string_view rest, int& length, int& itemId);

// Lines of at most so many bytes, broken behind blanks.
void WrapText(std::string_view text, std::vector<std::string>& lines, int maxBytes);
// Colour codes and links take no room; links become the items' names.
void SplitTextByLength(std::string_view text, std::vector<std::string>& pieces, int maxBytes, bool breaksAtReturn);
void SplitTextByWidth(std::string_view text, std::vector<std::string>& lines, std::vector<bool>& isBroken,
                      int maxWidth);
std::string CutTextBytes(std::string_view text, int maxBytes);
int GetColorTextWidth(std::string_view text, int length, int font, int size, bool isBold = false);
