#pragma once

#include <string_view>

struct lua_State;

// Compiles a script, or takes a compiled one, and leaves its function on the stack; else an error text and not 0.
// Compiled scripts may come from a 32-bit Lua.
int LoadChunk(lua_State* state, std::string_view script, const char* name);
