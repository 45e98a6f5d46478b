#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/color.h"

// Texts may hold colour codes ("^RRGGBB"), links to items ("^nItemID^" and a number) and charset tags ("|xx").
inline constexpr std::size_t kColorCodeLength = 7;
bool IsColorCode(std::string_view rest);
ColorRef ParseColorCode(std::string_view& rest);                         // steps over it
std::size_t FindColorCode(std::string_view text, std::size_t from = 0);  // the text's length when there is none
std::string StripColorCodes(std::string_view text);
std::string QuoteMarkup(std::string_view text);  // shows as it stands, whoever wrote it; what follows is black
std::vector<std::string> SplitAtColorCodes(std::string_view text);  // each piece with the text's charset tag
bool ParseItemLink(std::string_view rest, int& length, int& itemId);
std::string NameLinkedItems(std::string_view text);  // each link replaced by its item's name

int GetTextCodePage(std::string_view text);  // its charset tag's, where it has one
// Characters with the marks that stand on them, each with the text's charset tag.
std::vector<std::string> SplitCharacters(std::string_view text);

// Lines of at most so many bytes, broken behind blanks.
void WrapText(std::string_view text, std::vector<std::string>& lines, int maxBytes);
// Colour codes and links take no room; links become the items' names.
void SplitTextByLength(std::string_view text, std::vector<std::string>& pieces, int maxBytes, bool breaksAtReturn);
// Together the lines are the text, line breaks included; isBroken tells which of them end with one.
void SplitTextByWidth(std::string_view text, std::vector<std::string>& lines, std::vector<bool>& isBroken,
                      int maxWidth);
std::string CutTextBytes(std::string_view text, int maxBytes);  // all of it when not even a character fits
int GetColorTextWidth(std::string_view text, int length, int font, int size, bool isBold = false);
