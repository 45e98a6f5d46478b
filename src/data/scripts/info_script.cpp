#include "data/scripts/info_script.h"

#include <cstring>
#include <optional>

#include "base/errors.h"
#include "data/scripts/lua_state.h"
#include "data/scripts/script_libraries.h"

namespace {

std::string GetText(lua_State* state, int index) {
  const char* text = lua_tostring(state, index);
  return text ? text : "(error object is not a string)";
}

// Nothing when all went well.
std::optional<std::string> Run(lua_State* state, const char* path, std::span<const NativeFunction> functions) {
  OpenScriptLibraries(state, ScriptAuthor::kService);
  for (const NativeFunction& function : functions) lua_register(state, function.name, function.function);
  lua_getglobal(state, "dofile");
  lua_pushstring(state, path);
  if (lua_pcall(state, 1, 0, 0) != 0) return GetText(state, -1);
  lua_getglobal(state, "main");
  if (lua_pcall(state, 0, 2, 0) != 0) return GetText(state, -1);
  if (lua_type(state, -1) != LUA_TSTRING) return "second return value is not string...";
  if (lua_toboolean(state, -2)) return std::nullopt;
  return "error found :" + GetText(state, -1);
}

}  // namespace

bool RunInfoScript(const char* path, const char* caption, std::span<const NativeFunction> functions) {
  const NLuaState state;
  if (!state.m_isValid) return false;
  const std::optional<std::string> error = Run(state.m_state, path, functions);
  if (error) ShowBox(*error, caption);
  return !error;
}

namespace native {

bool CheckInfoArguments(lua_State* state, const char* kinds) {
  for (int i = static_cast<int>(std::strlen(kinds)); i > 0; --i) {
    const bool isNumber = kinds[i - 1] == 'n';
    if (isNumber ? lua_isnumber(state, i) : lua_isstring(state, i)) continue;
    const char* ending = i == 1 ? "st" : i == 2 ? "nd" : "th";
    lua_pushboolean(state, false);
    lua_pushfstring(state, "%d%s argment is must %s", i, ending, isNumber ? "number" : "string");
    return false;
  }
  return true;
}

}  // namespace native
