#include <lua.hpp>
#include <string>

#include "bench/compare.h"
#include "bench/rows.h"
#include "data/client_context.h"
#include "data/scripts/lua_host.h"

namespace {

// Tables as large as the game's own.
constexpr char kTables[] = R"(
  local names, factors = {}, {}
  for id = 0, 25017 do
    names[id] = "name_of_" .. id
    factors[id] = id % 7 / 4
  end
  for _, asked in ipairs {"ReqWeaponHitWaveName", "ReqAccName", "ReqWeaponName", "ReqJobName"} do
    _G[asked] = function(id) return names[id] end
  end
  function ReqshadowFactor(id) return factors[id] end
)";

// What the loaders ask.
constexpr struct {
  const char* function;
  int first, last;
  bool isText = true;
} kQuestions[] = {{"ReqWeaponHitWaveName", 0, 30},
                  {"ReqAccName", 1, 999},
                  {"ReqWeaponName", 0, 30},
                  {"ReqJobName", 45, 125},
                  {"ReqJobName", 400, 999},
                  {"ReqJobName", 1001, 3998},
                  {"ReqshadowFactor", 0, 25017, false}};

}  // namespace

double AskScripts() {
  CLuaHost host;
  host.Reset();
  lua_State* state = host.GetState();
  if (luaL_dostring(state, kTables) != 0) return kFailed;
  CClientContext context;
  context.m_luaHost = &host;
  const auto load = [&] {
    context.InitWeaponHitWaves();
    context.LoadJobSpriteNames();
    context.LoadJobDisplayNames();
    context.LoadShadowFactors();
  };

  std::string name;
  volatile double factor = 0;
  int errors = 0;
  const auto bare = [&] {
    for (const auto& question : kQuestions) {
      for (int id = question.first; id <= question.last; ++id) {
        lua_getglobal(state, question.function);
        lua_pushinteger(state, id);
        if (lua_pcall(state, 1, 1, 0) != 0) {
          ++errors;
        } else if (question.isText) {
          name = lua_tostring(state, -1);
        } else {
          factor = lua_tonumber(state, -1);
        }
        lua_pop(state, 1);
      }
    }
  };
  const double ratio = CompareTimes(load, bare);
  const bool isLoaded = context.GetJobName(3998) == "name_of_3998" && context.GetAccessoryName(999) == "name_of_999" &&
                        context.m_shadowFactorMap.at(25017) == 25017 % 7 / 4.0f;
  return isLoaded && errors == 0 ? ratio : kFailed;
}
