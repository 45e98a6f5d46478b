#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/text/glyphs.h"

// Where the letters of a typed text stand. Offsets count bytes and lie between letters. Arabic runs from the right,
// also within a text that runs from the left: what comes later may stand farther left, and a selection may have gaps.
class EditRuler {
 public:
  struct Band {
    int left, right;
  };

  // The tag names the script in which the text is shown.
  EditRuler(const std::string& tag, std::string_view text);

  int GetWidth() const { return m_width; }
  int GetPlace(int byte) const;                        // of the caret: behind the letter that ends there
  int GetNearestByte(int x) const;                     // in the middle of a letter: the one behind it
  std::vector<Band> GetBands(int from, int to) const;  // what the letters between them cover

  // Scrolling goes by the distance from the side where the text begins.
  bool IsFromRight() const { return !m_letters.empty() && m_letters.front().left > m_letters.back().left; }
  int GetDistance(int byte) const { return IsFromRight() ? m_width - GetPlace(byte) : GetPlace(byte); }
  int GetByteFrom(int distance) const;  // the first one that lies there or farther

 private:
  std::vector<platform::Letter> m_letters;
  int m_size, m_width;
};
