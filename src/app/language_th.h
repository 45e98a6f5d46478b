#pragma once

#include "app/language.h"
#include "app/thai_lexicon.h"

class CLanguageTH : public CLanguage {
 public:
  bool m_hasLexicon = CThaiLexicon::GetInstance().Load();
};
