#include "actors/npc/mercenary_ai.h"

#include <chrono>
#include <cstdlib>
#include <lua.hpp>
#include <utility>

#include "actors/game_actor.h"
#include "app/home_text.h"
#include "base/clock.h"
#include "base/code_page.h"
#include "base/errors.h"
#include "data/client_context.h"
#include "data/scripts/script_libraries.h"

namespace {

// A step is a thousand of the script's instructions; the elaborate scripts of players need some dozens.
constexpr int kStepLength = 1000, kMostSteps = 3000;
constexpr std::size_t kMostMemory = 64 << 20;  // they need some megabytes
constexpr std::size_t kLongestMessage = 499;
constexpr std::chrono::seconds kLongestCall(2);  // one instruction may keep a library busy

}  // namespace

std::string_view CMercenaryAI::GetChosenScript() const {
  const CClientContext& context = CClientContext::GetInstance();
  if (m_kind == kHomun) return context.m_onHoUserAI ? "./AI_lumvek/USER_AI/AI.lua" : "./AI_lumvek/AI.lua";
  return context.m_onMerUserAI ? "./AI_lumvek/USER_AI/AI_M.lua" : "./AI_lumvek/AI_M.lua";
}

bool CMercenaryAI::NeedsScript() const {
  return !m_isCalling && (m_path != GetChosenScript() || (!m_luaState && !m_isGivenUp));
}

CMercenaryAI::LoadResult CMercenaryAI::LoadScript(std::string_view path) {
  if (path.empty()) return kNoPath;
  CloseState();
  if (path != m_path) m_toldErrors.clear();
  m_path = path;
  m_hasWorked = m_isGivenUp = false;
  m_luaState = lua_newstate(Allocate, this);
  if (!m_luaState) return kNoState;
  OpenScriptLibraries(m_luaState, ScriptAuthor::kAnybody);
  RegisterCompanionFunctions(m_luaState, m_kind);
  lua_getglobal(m_luaState, "dofile");
  lua_pushstring(m_luaState, m_path.c_str());
  return Call(1) ? kLoaded : kFailed;
}

// A state that is being called is closed when the call has returned.
void CMercenaryAI::CloseState() {
  lua_State* state = std::exchange(m_luaState, nullptr);
  if (state && !m_isCalling) lua_close(state);
}

bool CMercenaryAI::Run(std::uint32_t companionId) {
  constexpr std::uint32_t kThinkingPause = 140;
  CGameActor* companion = CClientContext::GetInstance().FindActor(companionId);
  if (!companion || m_isCalling) return false;
  if (companion->m_stateId == kStateAttack || companion->m_stateId == kStateSkill) {
    if (!companion->m_isMotionFinished) return false;
    companion->SetState(kStateStand);
  }
  if (m_kind == kHomun && StartsWaiting(*companion)) return false;
  if (ElapsedMs(m_lastRunTick) < kThinkingPause) return false;
  m_lastRunTick = NowMs();
  if (!m_luaState) return false;
  lua_pushliteral(m_luaState, "AI");
  lua_rawget(m_luaState, LUA_GLOBALSINDEX);  // a script's own way to find globals must not run unguarded
  lua_pushnumber(m_luaState, companionId);
  m_hasWorked = Call(1);
  return !m_hasWorked;
}

bool CMercenaryAI::StartsWaiting(CGameActor& companion) {
  constexpr int kFed = 29;
  CClientContext& context = CClientContext::GetInstance();
  if (m_waitStartTick == 0) {
    if (context.m_homunPendingCommand == 0) return false;
    m_waitStartTick = NowMs();
    if (context.m_homunPendingCommand == kFed) {
      constexpr int kEats = 56, kNewerKindEats = 48;
      const int job = context.m_homunActorValue;
      companion.SetAction(job >= 6048 && job <= 6052 ? kNewerKindEats : kEats, 4, 0);
      m_waitDuration = 3000;
    }
    return true;
  }
  if (ElapsedMs(m_waitStartTick) > m_waitDuration) {
    companion.SetState(kStateStand);
    context.m_homunPendingCommand = 0;
    m_waitStartTick = m_waitDuration = 0;
  }
  return false;
}

// Once the time is up every instruction fails, so that catching the error doesn't help.
void CMercenaryAI::CheckTime(lua_State* state, lua_Debug* where) {
  void* host = nullptr;
  lua_getallocf(state, &host);
  auto& self = *static_cast<CMercenaryAI*>(host);
  if (where->event == LUA_HOOKCOUNT && self.m_stepsLeft > 0) --self.m_stepsLeft;
  if (std::chrono::steady_clock::now() > self.m_callEnd) self.m_stepsLeft = 0;
  if (self.m_stepsLeft > 0) return;
  lua_sethook(state, CheckTime, LUA_MASKCALL | LUA_MASKCOUNT, 1);
  luaL_error(state, "the script does not return");
}

// A script that asks for too much gets an error. Outside of its calls there is nobody to catch one.
void* CMercenaryAI::Allocate(void* host, void* block, std::size_t oldSize, std::size_t newSize) {
  auto& self = *static_cast<CMercenaryAI*>(host);
  if (newSize == 0) {
    std::free(block);
    self.m_memory -= oldSize;
    return nullptr;
  }
  const std::size_t memory = self.m_memory - oldSize + newSize;
  if (newSize > oldSize && memory > kMostMemory && self.m_isCalling) return nullptr;
  void* moved = std::realloc(block, newSize);
  if (moved) self.m_memory = memory;
  return moved;
}

bool CMercenaryAI::Call(int arguments) {
  lua_State* state = m_luaState;
  m_stepsLeft = kMostSteps;
  m_callEnd = std::chrono::steady_clock::now() + kLongestCall;
  lua_sethook(state, CheckTime, LUA_MASKCALL | LUA_MASKCOUNT, kStepLength);
  m_isCalling = true;
  const bool hasFailed = lua_pcall(state, arguments, 0, 0) != 0;
  m_isCalling = false;
  const std::string error = hasFailed && lua_isstring(state, -1) ? lua_tostring(state, -1) : "the script has failed";
  if (hasFailed || !m_luaState) {
    m_luaState = state;
    CloseState();
  }
  if (!hasFailed) return true;
  Complain(std::string(CutText(error, kLongestMessage)) + '\n');
  return false;
}

// Errors that are new each time would fill the screen with boxes.
void CMercenaryAI::Complain(const std::string& error) {
  constexpr std::size_t kMostErrors = 5;
  const bool isNew = m_toldErrors.insert(error).second;
  m_isGivenUp = !m_hasWorked || m_stepsLeft == 0 || m_toldErrors.size() >= kMostErrors;
  const std::string rest(
      HomeText("다른 스크립트를 고를 때까지 쉽니다.\n", "The script rests until another is chosen.\n"));
  if (isNew || m_isGivenUp) ShowBox(m_isGivenUp ? error + rest : error, "AI.lua error");
}
