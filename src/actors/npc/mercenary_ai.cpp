#include "actors/npc/mercenary_ai.h"

#include <algorithm>
#include <lua.hpp>
#include <utility>

#include "actors/game_actor.h"
#include "app/home_text.h"
#include "base/clock.h"
#include "base/errors.h"
#include "data/client_context.h"
#include "data/scripts/script_libraries.h"
#include "game/game_mode.h"

namespace {

using Clock = std::chrono::steady_clock;

constexpr std::chrono::milliseconds kMostPatience(2000);  // the elaborate scripts of players need one a call

// How long a frame still waits for scripts, whoever's they are. The time that it has waited comes back more slowly, so
// that they don't hold every frame up.
Clock::duration g_patience = kMostPatience;
Clock::time_point g_lastRegain;

Clock::duration RegainPatience() {
  const Clock::time_point now = Clock::now();
  return g_patience =
             std::min<Clock::duration>(kMostPatience, g_patience + (now - std::exchange(g_lastRegain, now)) / 4);
}

// By kind: the script that has never returned. On the next map it must not begin again.
std::string g_stuckScripts[2];

}  // namespace

std::string_view CMercenaryAI::GetChosenScript() const {
  const CClientContext& context = CClientContext::GetInstance();
  if (m_kind == kHomun) return context.m_onHoUserAI ? "./AI_lumvek/USER_AI/AI.lua" : "./AI_lumvek/AI.lua";
  return context.m_onMerUserAI ? "./AI_lumvek/USER_AI/AI_M.lua" : "./AI_lumvek/AI_M.lua";
}

bool CMercenaryAI::NeedsScript() const {
  return !m_isFollowed && (m_path != GetChosenScript() || (!m_luaState && !m_isGivenUp));
}

CMercenaryAI::LoadResult CMercenaryAI::LoadScript(std::string_view path) {
  if (path.empty()) return kNoPath;
  CloseState();
  if (path != m_path) {
    m_toldErrors.clear();
    g_patience = kMostPatience;
  }
  m_path = path;
  m_hasWorked = false;
  m_isGivenUp = path == g_stuckScripts[m_kind];
  if (m_isGivenUp) return kFailed;
  g_stuckScripts[m_kind].clear();
  m_luaState = std::make_shared<HostedScript>(m_kind);
  if (!m_luaState->state) {
    CloseState();
    return kNoState;
  }
  const bool isLoaded = Call([path = m_path](lua_State* state) {
    OpenScriptLibraries(state, ScriptAuthor::kAnybody);
    RegisterCompanionFunctions(state);
    lua_getglobal(state, "dofile");
    lua_pushstring(state, path.c_str());
    lua_call(state, 1, 0);
  });
  return isLoaded ? kLoaded : kFailed;
}

// The script's files are closed too, which may take its time.
void CMercenaryAI::CloseState() {
  if (!m_luaState) return;
  m_thread.Finish([script = std::exchange(m_luaState, nullptr)]() mutable { script.reset(); }, kMostPatience);
}

bool CMercenaryAI::Run(std::uint32_t companionId) {
  constexpr std::uint32_t kThinkingPause = 140;
  CGameActor* companion = CClientContext::GetInstance().FindActor(companionId);
  if (!companion || m_isFollowed) return false;
  if (companion->m_stateId == kStateAttack || companion->m_stateId == kStateSkill) {
    if (!companion->m_isMotionFinished) return false;
    companion->SetState(kStateStand);
  }
  if (m_kind == kHomun && StartsWaiting(*companion)) return false;
  if (ElapsedMs(m_lastRunTick) < kThinkingPause || RegainPatience() < kMostPatience / 4) return false;
  m_lastRunTick = NowMs();
  if (!m_luaState) return false;
  m_hasWorked = Call([companionId](lua_State* state) {
    lua_getglobal(state, "AI");
    lua_pushnumber(state, companionId);
    lua_call(state, 1, 0);
  });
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

// Returns whether it went well.
bool CMercenaryAI::Call(const HostedScript::Work& work) {
  HostedScript& script = *m_luaState;
  const Clock::duration patience = RegainPatience();
  const bool hasReturned = m_thread.Finish([script = m_luaState, work] { script->Run(work); }, patience);
  const Clock::time_point end = Clock::now();
  g_patience -= end - std::exchange(g_lastRegain, end);
  if (!hasReturned) {
    script.Forget();
    g_stuckScripts[m_kind] = m_path;
  }

  const bool isOver = script.isOver;
  const std::string error = isOver ? "the script takes too long\n" : script.error;
  std::vector<std::function<void()>> orders, lines;
  if (hasReturned) orders.swap(script.orders), lines.swap(script.lines);
  if (!error.empty()) CloseState();
  m_isFollowed = true;
  for (const auto* list : {&orders, &lines}) {
    for (const auto& order : *list) {
      const CGameMode* mode = GetGameMode();  // an order may open a box, under which the world goes on
      if (mode && mode->HasPlayer()) order();
    }
  }
  m_isFollowed = false;
  if (!error.empty()) Complain(error, isOver);
  return error.empty();
}

// Errors that are new each time would fill the screen with boxes.
void CMercenaryAI::Complain(const std::string& error, bool isLast) {
  constexpr std::size_t kMostErrors = 5;
  const bool isNew = m_toldErrors.insert(error).second;
  m_isGivenUp = isLast || !m_hasWorked || m_toldErrors.size() >= kMostErrors;
  const std::string rest(
      HomeText("다른 스크립트를 고를 때까지 쉽니다.\n", "The script rests until another is chosen.\n"));
  if (isNew || m_isGivenUp) ShowBox(m_isGivenUp ? error + rest : error, "AI.lua error");
}
