#pragma once

#include <string>
#include <string_view>

#include "render/dc/dc_text.h"

// Where the characters of a typed text stand. Offsets count bytes and lie between characters.
class EditRuler {
 public:
  // The tag names the script in which the text is shown.
  EditRuler(std::string tag, int codePage);

  int GetPlace(std::string_view text, int byte) const;  // left edge of the character that begins there
  int GetWidth(std::string_view text) const { return GetPlace(text, static_cast<int>(text.size())); }
  int GetByteFrom(std::string_view text, int x) const;     // the first one that stands at x or behind it
  int GetNearestByte(std::string_view text, int x) const;  // in the middle of a character: the one behind it

 private:
  int GetFittingLength(std::string_view text, int width) const;
  int GetNextByte(std::string_view text, int byte) const;

  std::string m_tag;
  int m_codePage;
  CDCText m_text{nullptr};
};
