#pragma once

#include <string_view>

struct lua_State;

// Only source may come from everywhere: nothing checks what an altered compiled script does with the client's memory.
enum class ScriptForm { kSource, kSourceOrCompiled };

// What marks a compiled script.
inline constexpr char kCompiledMark = '\x1B';

// Compiles a script, or takes a compiled one, and leaves its function on the stack; else an error text and not 0.
// Compiled scripts may come from a 32-bit Lua.
int LoadChunk(lua_State* state, std::string_view script, const char* name, ScriptForm form);
