#include "data/scripts/lua_host.h"

#include <algorithm>
#include <lua.hpp>

#include "base/code_page.h"
#include "base/errors.h"
#include "base/log.h"
#include "data/scripts/native_functions.h"
#include "data/scripts/script_chunk.h"
#include "data/scripts/script_libraries.h"
#include "fs/archive_set.h"
#include "fs/data_file.h"

namespace {

constexpr std::size_t kLongestMessage = 499;

int AskTable(lua_State* state) {
  lua_gettable(state, 1);
  return 1;
}

// Puts the table's entry on the stack; the key lies there and goes. A script may have given the table a metatable,
// which can raise an error: it is only asked in protected mode, and answers nil then.
void GetEntry(lua_State* state, int table) {
  lua_pushvalue(state, -1);
  lua_rawget(state, table);
  if (lua_isnil(state, -1) && lua_getmetatable(state, table)) {
    lua_pop(state, 2);
    lua_pushcfunction(state, AskTable);
    lua_pushvalue(state, table);
    lua_pushvalue(state, -3);
    if (lua_pcall(state, 2, 1, 0) != 0) {
      lua_pop(state, 1);
      lua_pushnil(state);
    }
  }
  lua_remove(state, -2);
}

void PushGlobal(lua_State* state, std::string_view name) {
  lua_pushlstring(state, name.data(), name.size());
  lua_rawget(state, LUA_GLOBALSINDEX);
  if (!lua_isnil(state, -1)) return;
  lua_pop(state, 1);
  lua_pushlstring(state, name.data(), name.size());
  GetEntry(state, LUA_GLOBALSINDEX);
}

std::string PopError(lua_State* state) {
  const char* text = lua_tostring(state, -1);
  const std::string error = text ? text : "(error object is not a string)";
  lua_pop(state, 1);
  return error + '\n';
}

int PopInt(lua_State* state) {
  const int value = lua_isnumber(state, -1) ? static_cast<int>(lua_tointeger(state, -1)) : -1;
  lua_pop(state, 1);
  return value;
}

struct ArgumentPusher {
  lua_State* state;
  char letter;
  void operator()(int value) const {
    if (letter == 'b') {
      lua_pushboolean(state, value & 0xFF);
    } else {
      lua_pushinteger(state, value);
    }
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
  OpenScriptLibraries(m_state, ScriptAuthor::kService);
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
  const ScriptForm form = isDataPath ? ScriptForm::kSourceOrCompiled : GetAllowedForm(path);
  if (LoadChunk(m_state, file.Text(), "buf", form) == 0 && lua_pcall(m_state, 0, 0, 0) == 0) return true;
  ShowError(name, PopError(m_state));
  return false;
}

bool CLuaHost::Call(std::string_view name, std::string_view signature, std::span<const Slot> slots) {
  if (!m_state) return false;
  const auto isKnown = [&](char letter) {
    const bool known = letter == 'b' || letter == 'd' || letter == 'l' || letter == 's';
    if (!known) ShowError(name, std::string("invalid option (") + letter + ")");
    return known;
  };
  const std::size_t middle = std::ranges::find(signature, '>') - signature.begin();
  const std::string_view results = signature.substr(std::min(middle + 1, signature.size()));
  const int count = static_cast<int>(results.size());
  lua_checkstack(m_state, static_cast<int>(signature.size()) + LUA_MINSTACK);

  const int top = lua_gettop(m_state);
  auto slot = slots.begin();
  PushGlobal(m_state, name);
  for (const char letter : signature.substr(0, middle)) {
    if (isKnown(letter) && slot != slots.end()) std::visit(ArgumentPusher{m_state, letter}, *slot++);
  }
  if (lua_pcall(m_state, lua_gettop(m_state) - top - 1, count, 0) != 0) {
    ShowError(name, PopError(m_state));
    return false;
  }
  for (int i = 0; i < count; ++i) {
    if (isKnown(results[i]) && slot != slots.end()) std::visit(ResultReader{m_state, top + 1 + i}, *slot++);
  }
  lua_settop(m_state, top);
  return true;
}

int CLuaHost::GetGlobalInt(std::string_view name) {
  if (!m_state) return 0;
  PushGlobal(m_state, name);
  return PopInt(m_state);
}

bool CLuaHost::IsGlobalTable(std::string_view name) {
  if (!m_state) return false;
  PushGlobal(m_state, name);
  const bool isTable = lua_istable(m_state, -1);
  lua_pop(m_state, 1);
  return isTable;
}

int CLuaHost::GetTableInt(std::string_view table, Key key) {
  if (!IsGlobalTable(table)) return -1;
  PushGlobal(m_state, table);
  std::visit(ArgumentPusher{m_state, 0}, key);
  GetEntry(m_state, lua_gettop(m_state) - 1);
  const int value = PopInt(m_state);
  lua_pop(m_state, 1);
  return value;
}

void CLuaHost::ShowError(std::string_view caption, std::string_view text) {
  LogOnce(ToUtf8(std::string(caption) + ": " + std::string(text.substr(0, text.find('\n')))));
  if (m_shownErrors.emplace(caption).second) ShowBox(CutText(text, kLongestMessage), caption);
}
