#include <lua.hpp>
#include <string>

#include "bench/compare.h"
#include "bench/rows.h"
#include "data/scripts/lua_host.h"

namespace {

// Tables as large as the game's own.
constexpr char kTables[] = R"(
  local names, factors = {}, {}
  for id = 0, 25017 do
    names[id] = "name_of_" .. id
    factors[id] = id % 7 / 4
  end
  function ReqJobName(id) return names[id] end
  function ReqshadowFactor(id) return factors[id] end
)";
constexpr int kNames = 5000, kFactors = 25000;

}  // namespace

// What the loaders of names and shadows ask at start-up.
double AskScripts() {
  CLuaHost host;
  host.Reset();
  lua_State* state = host.GetState();
  if (luaL_dostring(state, kTables) != 0) return 0;
  std::string name;
  volatile double sum = 0;
  const auto ours = [&] {
    for (int id = 0; id < kNames; ++id) {
      host.CallFunc("ReqJobName", "d>s", id, &name);
      sum = sum + name.size();
    }
    for (int id = 0; id < kFactors; ++id) {
      double factor = 0;
      host.CallFunc("ReqshadowFactor", "d>l", id, &factor);
      sum = sum + factor;
    }
  };
  const auto call = [&](const char* function, int id) {
    lua_getglobal(state, function);
    lua_pushinteger(state, id);
    return lua_pcall(state, 1, 1, 0) == 0;
  };
  const auto bare = [&] {
    for (int id = 0; id < kNames; ++id) {
      if (call("ReqJobName", id)) name = lua_tostring(state, -1);
      lua_pop(state, 1);
      sum = sum + name.size();
    }
    for (int id = 0; id < kFactors; ++id) {
      if (call("ReqshadowFactor", id)) sum = sum + lua_tonumber(state, -1);
      lua_pop(state, 1);
    }
  };
  return CompareTimes(ours, bare);
}
