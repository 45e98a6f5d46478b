#pragma once

#include <string_view>

struct lua_State;

// An argument that has to be a text.
std::string_view CheckText(lua_State* state, int index);

// A script state of one's own, closed with the object. It has no libraries yet: see data/scripts/script_libraries.h.
class NLuaState {
 public:
  NLuaState();
  virtual ~NLuaState();
  NLuaState(const NLuaState&) = delete;
  NLuaState& operator=(const NLuaState&) = delete;

  lua_State* m_state;
  int m_isValid;
};
