#pragma once

#include <string>
#include <string_view>
#include <vector>

// Tables of texts: a "#" ends a token, "//" at a token's start makes the rest of its line a comment. In mode 0 a line
// end drops what has not been ended; modes 1 and 2 also end tokens at carriage returns. Mode 2 puts kGroupEnd behind
// every token that a "#" has ended.
class CTextTableReader {
 public:
  static constexpr std::string_view kGroupEnd = "\n";  // no token holds a line end

  // The language's own file where there is one. False when there is none at all.
  static bool LoadFile(std::vector<std::string>& tokens, std::string_view path, int mode = 0);
  static std::vector<std::string> Split(std::string_view text, int mode);
};
