#include "data/scripts/script_patterns.h"

#include <algorithm>
#include <array>
#include <cctype>
#include <cstring>
#include <lua.hpp>
#include <string_view>

#include "data/scripts/lua_state.h"

namespace {

constexpr struct {
  char name;
  int (*isMember)(int);
} kClasses[] = {
    {'a', std::isalpha}, {'c', std::iscntrl}, {'d', std::isdigit}, {'l', std::islower},  {'p', std::ispunct},
    {'s', std::isspace}, {'u', std::isupper}, {'w', std::isalnum}, {'x', std::isxdigit},
};

// A capital names all others. The letter z stands for the zero byte, which a pattern can't hold.
bool IsOfClass(unsigned char letter, unsigned char name) {
  const bool isOther = std::isupper(name) != 0;
  for (const auto& [lowerName, isMember] : kClasses) {
    if (lowerName == std::tolower(name)) return (isMember(letter) != 0) != isOther;
  }
  return std::tolower(name) == 'z' ? (letter == 0) != isOther : letter == name;
}

// Text and pattern are the language's own texts, so a zero byte ends them.
class Matcher {
 public:
  Matcher(lua_State* state, std::string_view text, const char* pattern)
      : m_state(state), m_text(text), m_end(text.data() + text.size()), m_pattern(pattern) {
    constexpr std::size_t kLongestPattern = 10000;  // an item may take a level of the program's stack
    if (std::strlen(pattern) > kLongestPattern) luaL_error(state, "pattern too long");
  }

  // The end of the match that begins there, or null.
  const char* MatchAt(const char* start) {
    m_captureCount = 0;
    return Match(start, m_pattern);
  }

  // The captures, or the whole match where there are none. Their number.
  int PushCaptures(const char* start, const char* end) const {
    const int count = std::max(m_captureCount, start ? 1 : 0);
    luaL_checkstack(m_state, count, "too many captures");
    for (int i = 0; i < count; ++i) PushCapture(i, start, end);
    return count;
  }

  void PushCapture(int index, const char* start, const char* end) const {
    if (index >= m_captureCount) {
      if (index != 0) luaL_error(m_state, "invalid capture index");
      lua_pushlstring(m_state, start, end - start);
      return;
    }
    const auto& [from, length] = m_captures[index];
    if (length == kOpen) luaL_error(m_state, "unfinished capture");
    if (length == kPosition) {
      lua_pushinteger(m_state, from - m_text.data() + 1);
    } else {
      lua_pushlstring(m_state, from, length);
    }
  }

 private:
  static constexpr std::ptrdiff_t kOpen = -1, kPosition = -2;
  struct Capture {
    const char* from;
    std::ptrdiff_t length;
  };

  void CountStep() {
    if (--m_stepsLeft < 0) luaL_error(m_state, "the pattern takes too long");
  }

  const char* FindItemEnd(const char* item) const {
    const char first = *item++;
    if (first == '%') {
      if (*item == '\0') luaL_error(m_state, "malformed pattern (ends with '%%')");
      return item + 1;
    }
    if (first != '[') return item;
    if (*item == '^') ++item;
    do {  // a bracket right at the start belongs to the set
      if (*item == '\0') luaL_error(m_state, "malformed pattern (missing ']')");
      if (*item++ == '%' && *item != '\0') ++item;
    } while (*item != ']');
    return item + 1;
  }

  static bool IsInSet(unsigned char letter, const char* set, const char* last) {
    const bool isExcluding = set[1] == '^';
    for (const char* at = set + 1 + isExcluding; at < last; ++at) {
      bool isFound = false;
      if (*at == '%') {
        isFound = IsOfClass(letter, *++at);
      } else if (at[1] == '-' && at + 2 < last) {
        isFound = static_cast<unsigned char>(at[0]) <= letter && letter <= static_cast<unsigned char>(at[2]);
        at += 2;
      } else {
        isFound = static_cast<unsigned char>(*at) == letter;
      }
      if (isFound) return !isExcluding;
    }
    return isExcluding;
  }

  bool MatchesLetter(const char* at, const char* item, const char* itemEnd) {
    CountStep();
    if (at >= m_end) return false;
    const auto letter = static_cast<unsigned char>(*at);
    if (*item == '.') return true;
    if (*item == '%') return IsOfClass(letter, item[1]);
    if (*item == '[') return IsInSet(letter, item, itemEnd - 1);
    return static_cast<unsigned char>(*item) == letter;
  }

  const char* Match(const char* at, const char* item) {
    while (at && *item != '\0') {
      CountStep();
      if (*item == '(') return item[1] == ')' ? Open(at, item + 2, kPosition) : Open(at, item + 1, kOpen);
      if (*item == ')') return Close(at, item + 1);
      if (*item == '$' && item[1] == '\0') return at == m_end ? at : nullptr;
      if (*item == '%' && item[1] == 'b') {
        at = SkipBalanced(at, item + 2);
        item += 4;
        continue;
      }
      if (*item == '%' && item[1] == 'f') {
        const char* set = item + 2;
        if (*set != '[') luaL_error(m_state, "missing '[' after '%%f' in pattern");
        item = FindItemEnd(set);
        if (IsInSet(at == m_text.data() ? '\0' : at[-1], set, item - 1) || !IsInSet(*at, set, item - 1)) return nullptr;
        continue;
      }
      if (*item == '%' && std::isdigit(static_cast<unsigned char>(item[1]))) {
        at = SkipCaptured(at, item[1] - '1');
        item += 2;
        continue;
      }
      const char* itemEnd = FindItemEnd(item);
      if (*itemEnd == '*') return MatchMost(at, item, itemEnd);
      if (*itemEnd == '-') return MatchFewest(at, item, itemEnd);
      const bool isMatching = MatchesLetter(at, item, itemEnd);
      if (*itemEnd == '+') return isMatching ? MatchMost(at + 1, item, itemEnd) : nullptr;
      if (*itemEnd == '?') {
        const char* end = isMatching ? Match(at + 1, itemEnd + 1) : nullptr;
        if (end) return end;
        item = itemEnd + 1;
        continue;
      }
      if (!isMatching) return nullptr;
      ++at;
      item = itemEnd;
    }
    return at;
  }

  const char* MatchMost(const char* at, const char* item, const char* itemEnd) {
    const char* last = at;
    while (MatchesLetter(last, item, itemEnd)) ++last;
    for (; last >= at; --last) {
      if (const char* end = Match(last, itemEnd + 1)) return end;
    }
    return nullptr;
  }

  const char* MatchFewest(const char* at, const char* item, const char* itemEnd) {
    while (true) {
      if (const char* end = Match(at, itemEnd + 1)) return end;
      if (!MatchesLetter(at++, item, itemEnd)) return nullptr;
    }
  }

  const char* Open(const char* at, const char* item, std::ptrdiff_t length) {
    if (m_captureCount == std::ssize(m_captures)) luaL_error(m_state, "too many captures");
    m_captures[m_captureCount++] = {at, length};
    const char* end = Match(at, item);
    if (!end) --m_captureCount;
    return end;
  }

  const char* Close(const char* at, const char* item) {
    int last = m_captureCount - 1;
    while (last >= 0 && m_captures[last].length != kOpen) --last;
    if (last < 0) luaL_error(m_state, "invalid pattern capture");
    m_captures[last].length = at - m_captures[last].from;
    const char* end = Match(at, item);
    if (!end) m_captures[last].length = kOpen;
    return end;
  }

  const char* SkipBalanced(const char* at, const char* pair) {
    if (pair[0] == '\0' || pair[1] == '\0') luaL_error(m_state, "unbalanced pattern");
    if (at >= m_end || *at != pair[0]) return nullptr;
    for (int depth = 1; ++at < m_end;) {
      CountStep();
      if (*at == pair[1]) {
        if (--depth == 0) return at + 1;
      } else if (*at == pair[0]) {
        ++depth;
      }
    }
    return nullptr;
  }

  const char* SkipCaptured(const char* at, int index) const {
    if (index < 0 || index >= m_captureCount || m_captures[index].length == kOpen)
      luaL_error(m_state, "invalid capture index");
    const auto& [from, length] = m_captures[index];
    const bool isSame = length >= 0 && m_end - at >= length && std::memcmp(from, at, length) == 0;
    return isSame ? at + length : nullptr;
  }

  lua_State* m_state;
  std::string_view m_text;
  const char* m_end;
  const char* m_pattern;
  std::array<Capture, 32> m_captures{};
  int m_captureCount = 0;
  int m_stepsLeft = 100'000'000;  // a tenth of a second
};

// ---- The functions ----

int SearchPattern(lua_State* state, bool wantsPlace) {
  const std::string_view text = CheckText(state, 1), pattern = CheckText(state, 2);
  const auto size = static_cast<lua_Integer>(text.size());
  const lua_Integer first = luaL_optinteger(state, 3, 1);
  const char* start = text.data() + std::clamp<lua_Integer>(first < 0 ? size + first : first - 1, 0, size);
  const auto answer = [&](const char* from, const char* end) {
    lua_pushinteger(state, from - text.data() + 1);
    lua_pushinteger(state, end - text.data());
    return 2;
  };
  if (wantsPlace && (lua_toboolean(state, 4) || pattern.find_first_of("^$*+?.([%-") == pattern.npos)) {
    const std::size_t found = text.find(pattern, start - text.data());
    if (found != text.npos) return answer(text.data() + found, text.data() + found + pattern.size());
    lua_pushnil(state);
    return 1;
  }
  const bool isAnchored = pattern.starts_with('^');
  Matcher matcher(state, text, pattern.data() + isAnchored);
  do {
    const char* end = matcher.MatchAt(start);
    if (end)
      return wantsPlace ? answer(start, end) + matcher.PushCaptures(nullptr, nullptr)
                        : matcher.PushCaptures(start, end);
  } while (start++ < text.data() + size && !isAnchored);
  lua_pushnil(state);
  return 1;
}

int FindPattern(lua_State* state) { return SearchPattern(state, true); }
int MatchPattern(lua_State* state) { return SearchPattern(state, false); }

// The upvalues are the text, the pattern and where to go on.
int MatchNext(lua_State* state) {
  const std::string_view text = CheckText(state, lua_upvalueindex(1));
  Matcher matcher(state, text, lua_tostring(state, lua_upvalueindex(2)));
  const char* last = text.data() + text.size();
  for (const char* start = text.data() + lua_tointeger(state, lua_upvalueindex(3)); start <= last; ++start) {
    const char* end = matcher.MatchAt(start);
    if (!end) continue;
    lua_pushinteger(state, end - text.data() + (end == start));
    lua_replace(state, lua_upvalueindex(3));
    return matcher.PushCaptures(start, end);
  }
  return 0;
}

int MatchRepeatedly(lua_State* state) {
  luaL_checkstring(state, 1);
  luaL_checkstring(state, 2);
  lua_settop(state, 2);
  lua_pushinteger(state, 0);
  lua_pushcclosure(state, MatchNext, 3);
  return 1;
}

void AddReplacementText(lua_State* state, luaL_Buffer& out, const Matcher& matcher, const char* start,
                        const char* end) {
  const std::string_view words = CheckText(state, 3);
  for (std::size_t i = 0; i < words.size(); ++i) {
    if (words[i] != '%') {
      luaL_addchar(&out, words[i]);
      continue;
    }
    const char sign = ++i < words.size() ? words[i] : '\0';
    if (!std::isdigit(static_cast<unsigned char>(sign))) {
      luaL_addchar(&out, sign);
    } else if (sign == '0') {
      luaL_addlstring(&out, start, end - start);
    } else {
      matcher.PushCapture(sign - '1', start, end);
      luaL_addvalue(&out);
    }
  }
}

// What a table or function has for the match; the match itself when that is nothing.
void AddReplacement(lua_State* state, luaL_Buffer& out, const Matcher& matcher, const char* start, const char* end) {
  const int type = lua_type(state, 3);
  if (type == LUA_TNUMBER || type == LUA_TSTRING) return AddReplacementText(state, out, matcher, start, end);
  if (type == LUA_TTABLE) {
    matcher.PushCapture(0, start, end);
    lua_gettable(state, 3);
  } else {
    lua_pushvalue(state, 3);
    lua_call(state, matcher.PushCaptures(start, end), 1);
  }
  if (!lua_toboolean(state, -1)) {
    lua_pop(state, 1);
    lua_pushlstring(state, start, end - start);
  } else if (!lua_isstring(state, -1)) {
    luaL_error(state, "invalid replacement value (a %s)", luaL_typename(state, -1));
  }
  luaL_addvalue(&out);
}

int ReplacePattern(lua_State* state) {
  const std::string_view text = CheckText(state, 1);
  const char* pattern = luaL_checkstring(state, 2);
  const int type = lua_type(state, 3);
  const bool isUsable = type == LUA_TNUMBER || type == LUA_TSTRING || type == LUA_TTABLE || type == LUA_TFUNCTION;
  luaL_argcheck(state, isUsable, 3, "string/function/table expected");
  const int most = luaL_optint(state, 4, static_cast<int>(text.size() + 1));
  const bool isAnchored = *pattern == '^';
  Matcher matcher(state, text, pattern + isAnchored);
  luaL_Buffer out;
  luaL_buffinit(state, &out);
  const char *at = text.data(), *last = at + text.size();
  int count = 0;
  while (count < most) {
    const char* end = matcher.MatchAt(at);
    if (end) {
      ++count;
      AddReplacement(state, out, matcher, at, end);
    }
    if (end && end > at) {
      at = end;
    } else if (at < last) {
      luaL_addchar(&out, *at++);
    } else {
      break;
    }
    if (isAnchored) break;
  }
  luaL_addlstring(&out, at, last - at);
  luaL_pushresult(&out);
  lua_pushinteger(state, count);
  return 2;
}

constexpr luaL_Reg kPatternFunctions[] = {{"find", FindPattern},       {"match", MatchPattern},
                                          {"gmatch", MatchRepeatedly}, {"gfind", MatchRepeatedly},
                                          {"gsub", ReplacePattern},    {nullptr, nullptr}};

}  // namespace

void OpenBoundedPatterns(lua_State* state) {
  luaL_register(state, "string", kPatternFunctions);
  lua_pop(state, 1);
}
