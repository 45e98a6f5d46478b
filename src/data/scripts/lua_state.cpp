#include "data/scripts/lua_state.h"

#include <lua.hpp>

std::string_view CheckText(lua_State* state, int index) {
  std::size_t length = 0;
  const char* text = luaL_checklstring(state, index, &length);
  return {text, length};
}

NLuaState::NLuaState() : m_state(luaL_newstate()), m_isValid(m_state != nullptr) {}

NLuaState::~NLuaState() {
  if (m_state) lua_close(m_state);
}
