#include "data/lua_host.h"

#include <lua.hpp>

#include "base/code_page.h"
#include "base/errors.h"
#include "data/native_functions.h"
#include "data/script_chunk.h"
#include "data/script_libraries.h"
#include "fs/archive_set.h"
#include "fs/data_file.h"

namespace {

constexpr std::size_t kLongestMessage = 499;

// Looking up a global can raise an error too, where a script has given the globals a metatable: so all of it runs in
// protected mode. True when nothing went wrong, else the error's text is written. What the work holds must not need a
// destructor, since errors jump over it.
template <class Work>
bool Protect(lua_State* state, std::string& error, Work work) {
  const auto run = [](lua_State* inner) {
    Work& theWork = *static_cast<Work*>(lua_touserdata(inner, 1));
    lua_settop(inner, 0);
    theWork(inner);
    return 0;
  };
  if (lua_cpcall(state, run, &work) == 0) return true;
  const char* text = lua_tostring(state, -1);
  error = text ? text : "(error object is not a string)";
  lua_pop(state, 1);
  return false;
}

void PushGlobal(lua_State* state, std::string_view name) {
  lua_pushlstring(state, name.data(), name.size());
  lua_gettable(state, LUA_GLOBALSINDEX);
}

int ToInt(lua_State* state) { return lua_isnumber(state, -1) ? static_cast<int>(lua_tointeger(state, -1)) : -1; }

struct ArgumentPusher {
  lua_State* state;
  char letter;
  void operator()(int value) const {
    letter == 'b' ? lua_pushboolean(state, value & 0xFF) : lua_pushinteger(state, value);
  }
  void operator()(double value) const { lua_pushnumber(state, value); }
  void operator()(std::string_view text) const { lua_pushlstring(state, text.data(), text.size()); }
  template <class T>
  void operator()(T*) const {
    lua_pushnil(state);
  }
};

struct ResultReader {
  lua_State* state;
  int index;
  void operator()(bool* value) const { *value = lua_toboolean(state, index); }
  void operator()(int* value) const { *value = static_cast<int>(lua_tointeger(state, index)); }
  void operator()(double* value) const { *value = lua_tonumber(state, index); }
  void operator()(float* value) const { *value = static_cast<float>(lua_tonumber(state, index)); }
  void operator()(std::string* value) const {
    std::size_t length = 0;
    if (const char* text = lua_tolstring(state, index, &length)) value->assign(text, length);
  }
  template <class T>
  void operator()(T) const {}
};

}  // namespace

void CLuaHost::Reset() {
  Close();
  m_state = luaL_newstate();
  if (!m_state) return;
  OpenScriptLibraries(m_state);
  RegisterCallbacks();
}

void CLuaHost::Close() {
  if (m_state) lua_close(m_state);
  m_state = nullptr;
}

void CLuaHost::RegisterCallbacks() { RegisterNativeFunctions(m_state); }

bool CLuaHost::LoadFile(std::string_view name, bool isDataPath, bool looseOnly) {
  if (!m_state) return false;
  const std::string base = (looseOnly ? "" : "LuaFiles514\\") + std::string(name);
  const auto exists = [&](const std::string& path) {
    return isDataPath ? FileExists(path, looseOnly) : CArchiveSet::GetInstance().Exists(path, looseOnly);
  };
  std::string path = base + ".lub";
  if (!exists(path) && !exists(path = base + ".lua")) return false;
  CDataFile file;
  if (!file.Open(path, CDataFile::kRead, isDataPath, looseOnly)) return false;
  if (LoadChunk(m_state, file.Text(), "buf") == 0 && lua_pcall(m_state, 0, 0, 0) == 0) return true;
  const char* error = lua_tostring(m_state, -1);
  ShowError(name, std::string(error ? error : "") + "\n");
  lua_pop(m_state, 1);
  return false;
}

bool CLuaHost::Call(std::string_view name, std::string_view signature, std::span<const Slot> slots) {
  if (!m_state) return false;
  const auto isKnown = [&](char letter) {
    const bool known = std::string_view("bdls").find(letter) != std::string_view::npos;
    if (!known) ShowError(name, std::string("invalid option (") + letter + ")");
    return known;
  };
  std::string error;
  const bool ran = Protect(m_state, error, [&](lua_State* state) {
    auto slot = slots.begin();
    const std::size_t middle = std::min(signature.find('>'), signature.size());
    PushGlobal(state, name);
    for (const char letter : signature.substr(0, middle)) {
      if (!isKnown(letter) || slot == slots.end()) continue;
      luaL_checkstack(state, 1, "too many arguments");
      std::visit(ArgumentPusher{state, letter}, *slot++);
    }
    const std::string_view results = signature.substr(std::min(middle + 1, signature.size()));
    lua_call(state, lua_gettop(state) - 1, static_cast<int>(results.size()));
    for (std::size_t i = 0; i < results.size(); ++i) {
      if (isKnown(results[i]) && slot != slots.end()) std::visit(ResultReader{state, static_cast<int>(i) + 1}, *slot++);
    }
  });
  if (!ran) ShowError(name, error + "\n");
  return ran;
}

int CLuaHost::GetGlobalInt(std::string_view name) {
  if (!m_state) return 0;
  int value = -1;
  std::string error;
  Protect(m_state, error, [&](lua_State* state) {
    PushGlobal(state, name);
    value = ToInt(state);
  });
  return value;
}

bool CLuaHost::IsGlobalTable(std::string_view name) {
  bool isTable = false;
  std::string error;
  return m_state &&
         Protect(m_state, error,
                 [&](lua_State* state) {
                   PushGlobal(state, name);
                   isTable = lua_istable(state, -1);
                 }) &&
         isTable;
}

int CLuaHost::GetTableInt(std::string_view table, Key key) {
  int value = -1;
  std::string error;
  if (!m_state) return value;
  Protect(m_state, error, [&](lua_State* state) {
    PushGlobal(state, table);
    if (!lua_istable(state, -1)) return;
    std::visit(ArgumentPusher{state, 0}, key);
    lua_gettable(state, -2);
    value = ToInt(state);
  });
  return value;
}

void CLuaHost::ShowError(std::string_view caption, std::string_view text) {
  if (m_shownErrors.emplace(caption).second) ShowBox(CutText(text, kLongestMessage), caption);
}
