#pragma once

#include "app/language/language.h"

// Chinese: also keeps the keys that make up a letter's reading, at most one of each kind.
class CLanguageTC : public CLanguage {
 public:
  std::string GetCompositionText() override;  // four places of two bytes: initial, medial, final, tone
  int GetCompositionLength() override;
  void OnProcessKey(int key) override;
  void OnEndComposition() override { m_keyStrokes.clear(); }
  void OnCompositionChanged() override;

 private:
  std::vector<std::uint8_t> m_keyStrokes;  // virtual key codes, in the order of typing
};
