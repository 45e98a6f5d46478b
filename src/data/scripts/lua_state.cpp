#include "data/scripts/lua_state.h"

#include <lua.hpp>

NLuaState::NLuaState() : m_state(luaL_newstate()), m_isValid(m_state != nullptr) {}

NLuaState::~NLuaState() {
  if (m_state) lua_close(m_state);
}
