#pragma once

#include <string>
#include <string_view>

inline constexpr int kKoreanCodePage = 949;  // the home service's, in which the sources' own texts are compiled

// The code page in which all texts of the running service stand; 0 stands for the system's default, 1252.
inline int g_codePage = kKoreanCodePage;

bool IsLeadByte(int codePage, unsigned char byte);

// Length in bytes of the character at the start of the text: 0 for an empty one, never past its end.
int CharLength(std::string_view text, int codePage = g_codePage);

// Start of the character before `position`, 0 at the start.
int PrevChar(std::string_view text, int position, int codePage = g_codePage);

// The same for a character together with the marks that stand on it: vowels, tones and their like.
int LetterLength(std::string_view text, int codePage = g_codePage);
int PrevLetter(std::string_view text, int position, int codePage = g_codePage);

// The longest beginning of whole characters that is at most `maxBytes` long.
std::string_view CutText(std::string_view text, std::size_t maxBytes, int codePage = g_codePage);

// Bytes that don't decode become U+FFFD, characters that the code page lacks '?'.
std::string ToUtf8(std::string_view text, int codePage = g_codePage);
std::string FromUtf8(std::string_view text, int codePage = g_codePage);

// Length in bytes of the character at the start of a text that isn't empty, with all that follows it, however damaged.
int Utf8CharLength(std::string_view text);
