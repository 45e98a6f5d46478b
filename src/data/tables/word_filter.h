#pragma once

#include <string>
#include <string_view>
#include <vector>

// Words that players may not write. Letter case doesn't matter.
class CWordFilter {
 public:
  static CWordFilter& GetInstance();

  bool LoadWordList(std::string_view fileName);  // adds to those that are there
  void AddWord(std::string_view text);
  bool IsAllowedText(std::string_view text) const;  // a word counts inside longer ones too

 private:
  std::vector<std::string> m_words;  // in small letters
};
