#pragma once

#include <string>
#include <string_view>
#include <vector>

// Tables of texts: a "#" ends a token, "//" at a token's start makes the rest of its line a comment. In mode 0 a line
// end drops what has not been ended; other modes also end tokens at line ends.
class CTextTableReader {
 public:
  static bool LoadFile(std::vector<std::string>& tokens, std::string_view path, int mode = 0);
  static std::vector<std::string> Split(std::string_view text, int mode);
};
