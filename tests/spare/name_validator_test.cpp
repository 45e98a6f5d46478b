#include "spare/name_validator.h"

#include <gtest/gtest.h>

#include <utility>

TEST(NameValidator, TellsTheAlphabetOrTheFault) {
  const std::pair<const char*, int> cases[] = {{"Ann1234", 2},   {"42", 2},     {"\xC0\xFF\xA8\xB8 7", -64},
                                               {"7\xC0\xB8", 4}, {"", -2},      {"Ann 1234", -8},
                                               {"A\xC0", -32},   {"\xBF", -32}, {"a_b", -32}};
  for (const auto& [name, code] : cases) EXPECT_EQ(NameValidator(8).CheckName(name), code) << name;
}
