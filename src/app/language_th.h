#pragma once

#include "app/language.h"

class CLanguageTH : public CLanguage {};
