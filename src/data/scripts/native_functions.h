#pragma once

#include <lua.hpp>
#include <optional>
#include <span>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <utility>

// Makes a script function of a plain one, whose parameters are int, double and std::string_view. A wrong argument ends
// the script that calls it, with a message. Nothing is given back for void and an empty std::optional.
template <auto kFunction>
int CallNative(lua_State* state);

struct NativeFunction {
  const char* name;
  lua_CFunction function;
};

// What an upper room gives to the scripts. Start-up asks each room for its rows before the scripts run; the rows stay
// where they are.
void AddNativeFunctions(std::span<const NativeFunction> rows);

void RegisterNativeFunctions(lua_State* state);

namespace native {

template <class T>
T Read(lua_State* state, int index) {
  if constexpr (std::is_same_v<T, std::string_view>) {
    std::size_t length = 0;
    const char* text = luaL_checklstring(state, index, &length);
    return {text, length};
  } else if constexpr (std::is_floating_point_v<T>) {
    return static_cast<T>(luaL_checknumber(state, index));
  } else {
    return static_cast<T>(luaL_checkinteger(state, index));
  }
}

inline int Give(lua_State* state, int value) {
  lua_pushinteger(state, value);
  return 1;
}
inline int Give(lua_State* state, std::string_view text) {
  lua_pushlstring(state, text.data(), text.size());
  return 1;
}
template <class T>
int Give(lua_State* state, const std::optional<T>& value) {
  return value ? Give(state, *value) : 0;
}

template <class Result, class... Args, std::size_t... kIndexes>
int Call(lua_State* state, Result (*function)(Args...), std::index_sequence<kIndexes...>) {
  const std::tuple<Args...> args{Read<Args>(state, kIndexes + 1)...};  // in order: the first wrong one is reported
  if constexpr (std::is_void_v<Result>) {
    std::apply(function, args);
    return 0;
  } else {
    return Give(state, std::apply(function, args));
  }
}

template <class Result, class... Args>
int Call(lua_State* state, Result (*function)(Args...)) {
  return Call(state, function, std::index_sequence_for<Args...>());
}

}  // namespace native

template <auto kFunction>
int CallNative(lua_State* state) {
  return native::Call(state, kFunction);
}
