#pragma once

#include <istream>
#include <string>
#include <string_view>
#include <vector>

// Splits a line at white space; "//" ends it. Letters of two bytes are never split.
class CTokenizer {
 public:
  void Tokenize(std::string_view line);
  bool ReadLine(std::istream& lines);  // false at the end
  // An index that isn't there is reported to the player, with the line, and gives an empty token.
  const std::string& operator[](int index) const;
  int GetCount() const { return static_cast<int>(tokens_.size()); }
  void MakeUpper();  // ASCII letters only
  void MakeLower();

 private:
  std::vector<std::string> tokens_;
};
