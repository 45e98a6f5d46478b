#include "actors/npc/hosted_script.h"

#include <chrono>
#include <cstdlib>
#include <lua.hpp>
#include <thread>

#include "base/code_page.h"

namespace {

// A step is a thousand of the script's instructions; the elaborate scripts of players need some dozens a call.
constexpr int kStepLength = 1000, kMostSteps = 3000;
constexpr int kWatched = LUA_MASKCALL | LUA_MASKCOUNT;

// Where the memory ends while no call can take the error, such as for the arguments of a coroutine, the language would
// end the program. So the thread stays here, and the frame goes on without it.
int StayForEver(lua_State* /*state*/) {
  for (;;) std::this_thread::sleep_for(std::chrono::hours(1));
}

}  // namespace

HostedScript::HostedScript(int kind) : kind(kind) {
  state = lua_newstate(Allocate, this);
  if (!state) return;
  lua_atpanic(state, StayForEver);
  lua_sethook(state, CountStep, kWatched, kStepLength);
}

HostedScript::~HostedScript() {
  if (state) lua_close(state);
}

HostedScript& HostedScript::Of(lua_State* state) {
  void* host = nullptr;
  lua_getallocf(state, &host);
  return *static_cast<HostedScript*>(host);
}

void HostedScript::Run(Work work) {
  constexpr std::size_t kLongestMessage = 499;
  m_stepsLeft = kMostSteps;
  const auto run = [](lua_State* state) {
    (*static_cast<Work*>(lua_touserdata(state, 1)))(state);
    return 0;
  };
  const bool hasFailed = lua_cpcall(state, run, &work) != 0;
  // To make a text of anything else may need memory, and outside of a call that ends the program.
  const char* text =
      hasFailed && lua_type(state, -1) == LUA_TSTRING ? lua_tostring(state, -1) : "the script has failed";
  error = hasFailed ? std::string(CutText(text, kLongestMessage)) + '\n' : "";
}

void HostedScript::Forget() {
  const std::lock_guard lock(clientLock);
  isOver = true;
}

void* HostedScript::Allocate(void* host, void* block, std::size_t oldSize, std::size_t newSize) {
  constexpr std::size_t kMostMemory = 64 << 20;  // the elaborate scripts of players need some megabytes
  auto& self = *static_cast<HostedScript*>(host);
  if (newSize > oldSize && (self.isOver || self.m_memory - oldSize + newSize > kMostMemory)) return nullptr;
  void* moved = nullptr;
  if (newSize == 0) {
    std::free(block);
  } else if (moved = std::realloc(block, newSize); !moved) {
    return nullptr;
  }
  self.m_memory += newSize - oldSize;
  return moved;
}

// Once its time is up every instruction and every call fails, so that catching the error doesn't help. Only one error
// isn't handed to the script's own handler, where nothing could interrupt it: that there is no memory.
void HostedScript::CountStep(lua_State* state, lua_Debug* where) {
  HostedScript& self = Of(state);
  if (where->event == LUA_HOOKCOUNT && --self.m_stepsLeft <= 0) self.isOver = true;
  if (!self.isOver) return;
  lua_sethook(state, CountStep, kWatched, 1);
  lua_newtable(state);
}
