#include "app/language/language_arb.h"

void CLanguageARB::OnMirroredChar(std::uint8_t character) {
  if (character >= ' ') m_isMirrored = character > 127;
  OnChar(character);
}

void CLanguageARB::OnMirroredKeyDown(int key) {
  constexpr int kEnd = 35, kHome = 36;
  if (m_isMirrored && (key == kEnd || key == kHome)) key = kEnd + kHome - key;
  OnKeyDown(key);
}
