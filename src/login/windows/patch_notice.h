#pragma once

#include <string>
#include <vector>

// What the patcher wants to tell, in the program's folder, and how far the player has read it.
class PatchNotice {
 public:
  static constexpr int kShownLines = 19;

  struct Page {
    int begin = 0, end = 0;  // lines
  };

  // False when there is nothing that the player hasn't read.
  bool Load();
  void SaveReadPosition(int page, int topLine) const;

  std::vector<std::string> m_lines;
  std::vector<Page> m_pages;  // never empty after loading
  int m_topLine = 0;          // where reading goes on

 private:
  void Split(const std::string& text);
};
