#pragma once

#include "base/code_page.h"

// Texts that have no number in the message table: in the language of the home service, elsewhere in English, since
// every code page has its letters.
inline const char* FixedText(const char* home, const char* english) {
  constexpr int kHomeCodePage = 949;
  return g_codePage == kHomeCodePage ? home : english;
}
