#pragma once

#include "data/scripts/native_functions.h"

// Runs a script of this machine in a state of its own: it may call the functions, and its main() answers whether all
// went well, with a text. False after a box with the caption that says why not.
bool RunInfoScript(const char* path, const char* caption, std::span<const NativeFunction> functions);

// Makes a function for such scripts of a plain one. It answers true and "good", or false and which argument is wrong.
template <auto kFunction>
int CallInfoFunction(lua_State* state);

namespace native {

// The kinds are "n" for a number, "s" for a text. False after it has pushed the answer.
bool CheckInfoArguments(lua_State* state, const char* kinds);

template <class... Args>
bool CheckInfoArguments(lua_State* state, void (*)(Args...)) {
  constexpr char kKinds[] = {(std::is_arithmetic_v<Args> ? 'n' : 's')..., '\0'};
  return CheckInfoArguments(state, kKinds);
}

}  // namespace native

template <auto kFunction>
int CallInfoFunction(lua_State* state) {
  if (!native::CheckInfoArguments(state, kFunction)) return 2;
  native::Call(state, kFunction);
  lua_pushboolean(state, true);
  lua_pushliteral(state, "good");
  return 2;
}
