#pragma once

#include <string>
#include <string_view>
#include <vector>

// Loads the decorative faces, which are no part of the player's system, from embedded-font files. Each is known by its
// file name; texts of its font kind use it from then on.
class CEmbedFont {
 public:
  static constexpr int kLoaded = 1, kNoInstance = 0, kDamaged = -1, kMissing = -2;

  static void CreateInstance();
  static void DestroyInstance();

  // From "System\Font" below the current folder. The font's number is 0 unless the result is kLoaded.
  static int LoadFontFile(int& font, std::string_view fileName);
  int LoadFont(int& font, std::string_view familyName, std::string_view path);
  void DeleteFont(int font);

 private:
  std::vector<std::string> m_names;  // by the font's number less 1
};
