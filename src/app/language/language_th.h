#pragma once

#include "app/language/language.h"
#include "app/language/thai_lexicon.h"

class CLanguageTH : public CLanguage {
 public:
  bool m_hasLexicon = CThaiLexicon::GetInstance().Load();
};
