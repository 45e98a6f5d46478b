#pragma once

#include <string_view>

#include "base/code_page.h"

// The few texts that stand in the program are Korean. Services with other letters get them in English.
inline std::string_view HomeText(std::string_view korean, std::string_view english) {
  return g_codePage == kKoreanCodePage ? korean : english;
}
