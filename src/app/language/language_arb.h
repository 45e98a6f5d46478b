#pragma once

#include "app/language/language.h"

// Arabic runs from the right: while letters of that script are typed, Home and End change places.
class CLanguageARB : public CLanguage {
 public:
  void OnMirroredChar(std::uint8_t character);
  void OnMirroredKeyDown(int key);

 private:
  bool m_isMirrored = false;
};
