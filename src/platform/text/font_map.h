#pragma once

#include <ft2build.h>
#include FT_FREETYPE_H
#include <pango/pango.h>

#include <memory>
#include <string>
#include <vector>

// Private to the folder: the faces of this machine and the libraries that read them.
namespace platform {

struct FontMap {
  FontMap();
  ~FontMap();
  FontMap(const FontMap&) = delete;
  FontMap& operator=(const FontMap&) = delete;

  FT_Library freetype = nullptr;
  PangoFontMap* pango = nullptr;
  PangoContext* context = nullptr;
};

// Shared, since fonts may live until the very end of the program.
std::shared_ptr<FontMap> GetFontMap();

// The family behind the first of the names that this machine has; empty when it has none.
std::string FindFamily(const std::vector<std::string>& names);

}  // namespace platform
