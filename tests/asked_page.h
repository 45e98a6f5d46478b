#pragma once

#include <string>

inline std::string g_askedPage;  // the last that was to be opened in the desktop's browser
