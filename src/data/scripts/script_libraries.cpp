#include "data/scripts/script_libraries.h"

#include <algorithm>
#include <cstring>
#include <lua.hpp>
#include <string>
#include <string_view>

#include "base/text.h"
#include "data/scripts/script_chunk.h"
#include "platform/files.h"
#include "platform/process.h"

namespace {

constexpr char kModulePath[] = ".\\?.lua;.\\?.lub";

std::string g_draftedFile, g_draft;  // paths of this machine

// Each function fails in its own way for a file without a name.
std::string GetNativePath(std::string_view path, bool isChanging = false) {
  if (path.empty() || !(isChanging ? MayScriptChange(path) : platform::StaysInside(path))) return {};
  const std::string native = platform::NativePath(path);
  return EqualsIgnoreCase(native, g_draftedFile) ? g_draft : native;
}

enum class FileUse { Reads, Changes, ByMode };

struct FileFunction {
  const char* library;
  const char* name;
  int paths;  // how many of its first arguments name files
  FileUse use;
};

constexpr FileFunction kFileFunctions[] = {
    {"io", "open", 1, FileUse::ByMode},    {"io", "lines", 1, FileUse::Reads},    {"io", "input", 1, FileUse::Reads},
    {"io", "output", 1, FileUse::Changes}, {"os", "remove", 1, FileUse::Changes}, {"os", "rename", 2, FileUse::Changes},
};

std::string_view CheckText(lua_State* state, int index) {
  std::size_t length = 0;
  const char* text = luaL_checklstring(state, index, &length);
  return {text, length};
}

// Calls the library's own function (the first upvalue; the second is its row) with paths of this machine.
int CallWithNativePaths(lua_State* state) {
  const FileFunction& function = kFileFunctions[lua_tointeger(state, lua_upvalueindex(2))];
  const bool isChanging = function.use == FileUse::ByMode
                              ? std::strpbrk(luaL_optstring(state, 2, "r"), "wa+") != nullptr
                              : function.use == FileUse::Changes;
  for (int i = 1; i <= std::min(lua_gettop(state), function.paths); ++i) {
    if (!lua_isstring(state, i)) continue;
    const std::string path = GetNativePath(CheckText(state, i), isChanging);
    lua_pushlstring(state, path.data(), path.size());
    lua_replace(state, i);
  }
  lua_pushvalue(state, lua_upvalueindex(1));
  lua_insert(state, 1);
  lua_call(state, lua_gettop(state) - 1, LUA_MULTRET);
  return lua_gettop(state);
}

// Leaves the file's function on the stack, or an error text and false.
bool LoadScriptFile(lua_State* state, const char* name) {
  const std::string path = GetNativePath(name);
  const std::optional<Bytes> file = path.empty() ? std::nullopt : platform::ReadFile(name);
  if (!file) {
    lua_pushfstring(state, "cannot open %s", name);
    return false;
  }
  const std::string chunkName = '@' + std::string(name);
  return LoadChunk(state, {reinterpret_cast<const char*>(file->data()), file->size()}, chunkName.c_str()) == 0;
}

int LoadFile(lua_State* state) {
  if (LoadScriptFile(state, luaL_checkstring(state, 1))) return 1;
  lua_pushnil(state);
  lua_insert(state, -2);
  return 2;
}

int DoFile(lua_State* state) {
  const char* name = luaL_checkstring(state, 1);
  lua_settop(state, 1);
  if (!LoadScriptFile(state, name)) return lua_error(state);
  lua_call(state, 0, LUA_MULTRET);
  return lua_gettop(state) - 1;
}

// What require() asks for a module: the first file along the path that there is, or the reason why there is none.
int FindModule(lua_State* state) {
  const char* module = luaL_gsub(state, luaL_checkstring(state, 1), ".", "\\");
  lua_getglobal(state, "package");
  lua_getfield(state, -1, "path");
  const char* files = luaL_gsub(state, luaL_checkstring(state, -1), "?", module);
  for (std::string_view rest = files; !rest.empty();) {
    const std::string_view file = rest.substr(0, rest.find(';'));
    rest.remove_prefix(std::min(file.size() + 1, rest.size()));
    if (!platform::StaysInside(file) || !platform::FileExists(file)) continue;
    lua_pushlstring(state, file.data(), file.size());
    return LoadScriptFile(state, lua_tostring(state, -1)) ? 1 : lua_error(state);
  }
  lua_pushfstring(state, "\n\tno file along '%s'", files);
  return 1;
}

// All the rest of it could get hold of the functions behind ours.
void KeepOnlyTraceback(lua_State* state) {
  lua_getglobal(state, "debug");
  for (lua_pushnil(state); lua_next(state, -2) != 0;) {
    lua_pop(state, 1);
    if (CheckText(state, -1) == "traceback") continue;
    lua_pushvalue(state, -1);
    lua_pushnil(state);
    lua_rawset(state, -4);
  }
}

constexpr const char* kForbidden[][2] = {{"os", "exit"},    {"io", "popen"},        {"os", "execute"},
                                         {"os", "tmpname"}, {"package", "loadlib"}, {"package", "cpath"}};

}  // namespace

void OpenScriptLibraries(lua_State* state) {
  luaL_openlibs(state);
  for (const FileFunction& function : kFileFunctions) {
    lua_getglobal(state, function.library);
    lua_getfield(state, -1, function.name);
    lua_pushinteger(state, &function - kFileFunctions);
    lua_pushcclosure(state, CallWithNativePaths, 2);
    lua_setfield(state, -2, function.name);
  }
  for (const auto& [library, name] : kForbidden) {
    lua_getglobal(state, library);
    lua_pushnil(state);
    lua_setfield(state, -2, name);
  }
  KeepOnlyTraceback(state);
  lua_register(state, "loadfile", LoadFile);
  lua_register(state, "dofile", DoFile);

  lua_getglobal(state, "package");
  lua_pushstring(state, kModulePath);
  lua_setfield(state, -2, "path");
  lua_getfield(state, -1, "loaders");  // the first knows modules that scripts have preloaded; two load libraries
  lua_pushcfunction(state, FindModule);
  lua_rawseti(state, -2, 2);
  for (int i = 3; i <= 4; ++i) {
    lua_pushnil(state);
    lua_rawseti(state, -2, i);
  }
  lua_settop(state, 0);
}

bool MayScriptChange(std::string_view path) { return platform::StaysInside(path) && !platform::IsProgramPath(path); }

ScriptDraft::ScriptDraft(std::string_view file, std::string_view draft) {
  g_draftedFile = platform::NativePath(file);
  g_draft = platform::NativePath(draft);
}

ScriptDraft::~ScriptDraft() { g_draftedFile.clear(); }
