#include "spare/viet_composer.h"

#include <gtest/gtest.h>

#include <string>
#include <vector>

namespace {

// What stands in the window after the keys were typed.
std::string Type(int mode, std::string_view keys) {
  std::vector<int> typed;
  CVietComposer composer([&](int character) {
    if (character == CVietComposer::kBackspace) {
      typed.pop_back();
    } else {
      typed.push_back(character);
    }
  });
  EXPECT_TRUE(composer.SetInputMode(mode));
  for (const char key : keys) composer.TypeKey(key);
  std::string text;
  for (const int character : typed) {
    text += static_cast<char>(character);
    if (character > 0xFF) text += static_cast<char>(character >> 8);
  }
  return text;
}

}  // namespace

TEST(VietComposer, ComposesInBothWays) {
  const struct {
    int mode;
    const char *keys, *text;
  } rows[] = {
      {1, "aas", "\xE2\xEC"},
      {1, "asa", "\xE2\xEC"},
      {1, "ass", "as"},
      {1, "uw", "\xFD"},
      {1, "oow", "\xF5"},
      {1, "dd", "\xF0"},
      {1, "ddd", "dd"},
      {1, "AaJ", "\xC2J"},
      {1, "asf", "a\xCC"},
      {1, "uwsw", "\xFD\xEC"},
      {1, "iw", "iw"},
      {1, "ds", "ds"},
      {1, "Vieejt Nam", "Vi\xEA\xF2t Nam"},
      {0, "o67", "\xF5"},
      {0, "a81", "\xE3\xEC"},
      {0, "d9", "\xF0"},
      {0, "A6", "\xC2"},
      {0, "a7", "a7"},
      {0, "a66", "a6"},
      {0, "a616", "\xE2\xEC"},
      {0, "nu7o71c",
       "n\xFD\xF5\xEC"
       "c"},
      {0, "2a2", "2a\xCC"},
  };
  for (const auto& row : rows) EXPECT_EQ(Type(row.mode, row.keys), row.text) << row.keys;
}

TEST(VietComposer, IsSwitchedOffByCtrlAndAlt) {
  std::string typed;
  CVietComposer composer([&](int character) { typed += static_cast<char>(character); });
  EXPECT_FALSE(composer.SetInputMode(2));
  composer.TypeKey('a');
  ASSERT_TRUE(composer.SetInputMode(CVietComposer::kTelex));
  composer.OnKeyDown(17);
  composer.OnKeyDown(18);
  composer.OnKeyUp(18);
  composer.OnKeyUp(17);
  for (const char key : {'a', 'a'}) composer.TypeKey(key);
  EXPECT_EQ(typed, "aaa");
}
