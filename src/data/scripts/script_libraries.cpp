#include "data/scripts/script_libraries.h"

#include <algorithm>
#include <cstdint>
#include <cstring>
#include <initializer_list>
#include <lua.hpp>
#include <string>
#include <string_view>

#include "base/text.h"
#include "data/scripts/lua_state.h"
#include "data/scripts/script_chunk.h"
#include "platform/files.h"
#include "platform/process.h"

namespace {

constexpr char kModulePath[] = ".\\?.lua;.\\?.lub";

std::string g_draftedFile, g_draft;  // paths of this machine

// Each function fails in its own way for a file without a name.
std::string GetNativePath(std::string_view path, bool isAllowed) {
  if (path.empty() || !isAllowed) return {};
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

// Calls the function that the library had under this name: the first upvalue.
int CallOwn(lua_State* state) {
  lua_pushvalue(state, lua_upvalueindex(1));
  lua_insert(state, 1);
  lua_call(state, lua_gettop(state) - 1, LUA_MULTRET);
  return lua_gettop(state);
}

// With paths of this machine. The second upvalue is the function's row, the third the script's author.
int CallWithNativePaths(lua_State* state) {
  const FileFunction& function = kFileFunctions[lua_tointeger(state, lua_upvalueindex(2))];
  const auto author = static_cast<ScriptAuthor>(lua_tointeger(state, lua_upvalueindex(3)));
  bool isChanging = function.use == FileUse::Changes;
  if (function.use == FileUse::ByMode) {
    lua_settop(state, 2);
    const char* mode = luaL_optstring(state, 2, "r");
    isChanging = std::strpbrk(mode, "wa+") != nullptr;
    // The system knows more: with "m" it maps the file, and a file that then grows shorter would end the client.
    lua_pushlstring(state, mode, std::strspn(mode, "rwab+t"));
    lua_replace(state, 2);
  }
  if (!platform::HasFilesToSpare()) lua_gc(state, LUA_GCCOLLECT, 0);  // closes those that nothing refers to any more
  const bool hasRoom = platform::HasFilesToSpare();
  for (int i = 1; i <= std::min(lua_gettop(state), function.paths); ++i) {
    if (!lua_isstring(state, i)) continue;
    const std::string_view name = CheckText(state, i);
    const bool isAllowed = isChanging ? MayScriptChange(name, author) : platform::StaysInside(name);
    const std::string path = GetNativePath(name, isAllowed && hasRoom);
    lua_pushlstring(state, path.data(), path.size());
    lua_replace(state, i);
  }
  return CallOwn(state);
}

// Leaves the file's function on the stack, or an error text and false.
bool LoadScriptFile(lua_State* state, const char* name) {
  constexpr std::uint64_t kLargestScript = 64 << 20;  // an archive would fill the memory, or a file that a script made
  const bool isFit =
      platform::StaysInside(name) && platform::File(name, platform::File::Mode::Read).Size() <= kLargestScript;
  const std::optional<Bytes> file = isFit ? platform::ReadFile(name) : std::nullopt;
  if (!file) {
    lua_pushfstring(state, "cannot open %s", name);
    return false;
  }
  const std::string chunkName = '@' + std::string(name);
  return LoadChunk(state, {reinterpret_cast<const char*>(file->data()), file->size()}, chunkName.c_str(),
                   GetAllowedForm(name)) == 0;
}

// What the loaders give back: the function, or nothing and the error text that lies on the stack.
int GiveLoaded(lua_State* state, bool isLoaded) {
  if (isLoaded) return 1;
  lua_pushnil(state);
  lua_insert(state, -2);
  return 2;
}

int LoadFile(lua_State* state) { return GiveLoaded(state, LoadScriptFile(state, luaL_checkstring(state, 1))); }

int LoadText(lua_State* state) {
  const std::string_view text = CheckText(state, 1);
  const char* name = luaL_optstring(state, 2, text.data());
  return GiveLoaded(state, LoadChunk(state, text, name, ScriptForm::kSource) == 0);
}

int ReadPiece(lua_State* state) {
  lua_pushvalue(state, lua_upvalueindex(1));
  lua_call(state, 0, 1);
  if (lua_isstring(state, -1) && CheckText(state, -1).starts_with(kCompiledMark)) {
    return luaL_error(state, "a compiled script may not run");
  }
  return 1;
}

// load() takes a script in pieces, from a function.
int LoadPieces(lua_State* state) {
  luaL_checktype(state, 1, LUA_TFUNCTION);
  lua_pushvalue(state, 1);
  lua_pushcclosure(state, ReadPiece, 1);
  lua_replace(state, 1);
  return CallOwn(state);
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

constexpr const char* kForbidden[][2] = {
    {"os", "exit"},         {"io", "popen"},      {"os", "execute"},
    {"os", "tmpname"},      {"io", "tmpfile"},  // lies elsewhere, and nothing bounds how many are open
    {"package", "loadlib"}, {"package", "cpath"}, {"_G", "newproxy"},  // its finalizers would run outside of every call
    {"os", "setlocale"},  // the client's numbers would change with the script's
};

void ReplaceFunction(lua_State* state, const char* library, const char* name, lua_CFunction function,
                     std::initializer_list<int> values = {}) {
  lua_getglobal(state, library);
  lua_getfield(state, -1, name);
  for (const int value : values) lua_pushinteger(state, value);
  lua_pushcclosure(state, function, 1 + static_cast<int>(values.size()));
  lua_setfield(state, -2, name);
  lua_pop(state, 1);
}

// What closes a file when it is no longer used stays out of reach: a script's own function in its place would run where
// nothing can interrupt it.
void HideFileMethods(lua_State* state) {
  luaL_getmetatable(state, LUA_FILEHANDLE);
  lua_pushboolean(state, false);
  lua_setfield(state, -2, "__metatable");
  lua_newtable(state);
  for (const char* method : {"close", "flush", "lines", "read", "seek", "setvbuf", "write"}) {
    lua_getfield(state, -2, method);
    lua_setfield(state, -2, method);
  }
  lua_setfield(state, -2, "__index");
  lua_pop(state, 1);
}

// A terminal that the client was started from would keep it waiting.
void CloseStandardInput(lua_State* state) {
  lua_getglobal(state, "io");
  lua_getfield(state, -1, "input");
  lua_pushliteral(state, "/dev/null");
  lua_call(state, 1, 0);
  lua_pushnil(state);
  lua_setfield(state, -2, "stdin");
  lua_pop(state, 1);
}

// One that floods the terminal would keep the client waiting with what it writes there itself.
void CloseStandardOutput(lua_State* state) {
  lua_getglobal(state, "io");
  lua_getfield(state, -1, "output");
  lua_pushliteral(state, "/dev/null");
  lua_call(state, 1, 1);
  lua_pushvalue(state, -1);
  lua_setfield(state, -3, "stdout");
  lua_setfield(state, -2, "stderr");
  lua_pop(state, 1);
  lua_register(state, "print", [](lua_State* /*state*/) { return 0; });
}

// ---- What ends the whole program in this version of the language ----

int CallUnpack(lua_State* state) {
  constexpr std::int64_t kMostResults = 1 << 20;  // the stack holds far fewer
  luaL_checktype(state, 1, LUA_TTABLE);
  const int first = luaL_optint(state, 2, 1);
  const int last = luaL_opt(state, luaL_checkint, 3, static_cast<int>(lua_objlen(state, 1)));
  if (std::int64_t{last} - first >= kMostResults) return luaL_error(state, "too many results to unpack");
  return CallOwn(state);
}

int CallWithPattern(lua_State* state) {
  constexpr std::size_t kLongestPattern = 10000;  // an item may take a level of the program's stack
  luaL_argcheck(state, CheckText(state, 2).size() <= kLongestPattern, 2, "pattern too long");
  return CallOwn(state);
}

void GuardTheProgram(lua_State* state) {
  ReplaceFunction(state, "_G", "unpack", CallUnpack);
  for (const char* name : {"find", "match", "gmatch", "gfind", "gsub"}) {
    ReplaceFunction(state, "string", name, CallWithPattern);
  }
}

}  // namespace

void OpenScriptLibraries(lua_State* state, ScriptAuthor author) {
  luaL_openlibs(state);
  CloseStandardInput(state);
  if (author == ScriptAuthor::kAnybody) CloseStandardOutput(state);
  HideFileMethods(state);
  for (const FileFunction& function : kFileFunctions) {
    ReplaceFunction(state, function.library, function.name, CallWithNativePaths,
                    {static_cast<int>(&function - kFileFunctions), static_cast<int>(author)});
  }
  for (const auto& [library, name] : kForbidden) {
    lua_getglobal(state, library);
    lua_pushnil(state);
    lua_setfield(state, -2, name);
  }
  KeepOnlyTraceback(state);
  ReplaceFunction(state, "_G", "load", LoadPieces);
  lua_register(state, "loadstring", LoadText);
  lua_register(state, "loadfile", LoadFile);
  lua_register(state, "dofile", DoFile);
  if (author == ScriptAuthor::kAnybody) GuardTheProgram(state);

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

ScriptDraft::ScriptDraft(std::string_view file, std::string_view draft) {
  g_draftedFile = platform::NativePath(file);
  g_draft = platform::NativePath(draft);
}

ScriptDraft::~ScriptDraft() { g_draftedFile.clear(); }
