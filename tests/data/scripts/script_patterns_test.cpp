#include "data/scripts/script_patterns.h"

#include <gtest/gtest.h>

#include <lua.hpp>

#include "data/scripts/lua_state.h"

namespace {

// All that the four functions say to each pattern in each text.
constexpr char kSearches[] = R"lua(
  local texts = {"", "aab b1 (2(3)) b1", "key = value  ", "[x]-%^$", "a\0b\nc", "THE (quick) fox"}
  local patterns = {
    "", "a", "a*", "a+b", "a-b", "a?b?", "^a", "^", "b1$", "$", "^(%w+)%s*=%s*(.-)%s*$", "%b()",
               "%b", "%f[%w]%w+", "%f", "(b)(%d)", "()b()", "(b1).*%1", "%1", "((a)", "a)", "[", "[]x]", "[^%s%(]+",
               "[a-c]+", "[a-]", "%", "%%", "%z", ".", "%A", "%u%u+", "(.)(.)(.)", "x-$", "^^", "[%a_][%w_]*"
}
  local replacements = {"<%0>", "%1%2", "%", {a = 1, b1 = false, fox = "cat"}, function(a, b) return b end,
                        function() return {} end}
  local lines = {}
  local function add(...)
    for i = 1, select("#", ...) do lines[#lines + 1] = tostring((select(i, ...))) end
    lines[#lines + 1] = "\n"
  end
  for _, text in ipairs(texts) do
    for _, pattern in ipairs(patterns) do
      for _, first in ipairs {
    1, 3, -2, 99
  }
  do
        add(text, pattern, pcall(string.find, text, pattern, first))
        add(pcall(string.find, text, pattern, first, true))
        add(pcall(string.match, text, pattern, first))
      end
      for _, replacement in ipairs(replacements) do
        add(pcall(string.gsub, text, pattern, replacement))
        add(pcall(string.gsub, text, pattern, replacement, 1))
      end
      add(pcall(function() for a, b in text:gmatch(pattern) do add(a, b) end end))
    end
  end
  return table.concat(lines, "|"))lua";

std::string RunSearches(bool isBounded) {
  const NLuaState state;
  luaL_openlibs(state.m_state);
  if (isBounded) OpenBoundedPatterns(state.m_state);
  luaL_dostring(state.m_state, kSearches);
  return std::string(CheckText(state.m_state, -1));
}

}  // namespace

TEST(ScriptPatterns, MatchAsTheLanguagesOwn) {
  const std::string own = RunSearches(false);
  EXPECT_GT(own.size(), 100'000u);
  EXPECT_EQ(RunSearches(true), own);
}
