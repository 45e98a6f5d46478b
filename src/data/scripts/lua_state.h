#pragma once

struct lua_State;

// A script state of one's own, closed with the object. It has no libraries yet: see data/script_libraries.h.
class NLuaState {
 public:
  NLuaState();
  virtual ~NLuaState();
  NLuaState(const NLuaState&) = delete;
  NLuaState& operator=(const NLuaState&) = delete;

  lua_State* m_state;
  int m_isValid;
};
