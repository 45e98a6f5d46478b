#pragma once

#include <chrono>
#include <cstddef>
#include <cstdint>
#include <set>
#include <string>
#include <string_view>

struct lua_State;
struct lua_Debug;
class CGameActor;

// Hosts the script that steers the player's homunculus or mercenary. Players write their own, so none is trusted: the
// same error is shown once, and a script that fails twice in a row or doesn't return rests until another one is chosen.
class CMercenaryAI {
 public:
  enum Kind { kHomun, kMercenary };
  enum LoadResult { kLoaded, kNoPath, kNoState, kFailed };

  explicit CMercenaryAI(int kind) : m_kind(kind) {}
  virtual ~CMercenaryAI() { CloseState(); }
  CMercenaryAI(const CMercenaryAI&) = delete;
  CMercenaryAI& operator=(const CMercenaryAI&) = delete;

  std::string_view GetChosenScript() const;
  bool NeedsScript() const;
  LoadResult LoadScript(std::string_view path);
  bool Run(std::uint32_t companionId);  // true: the script failed, and its state is closed
  bool IsOpen() const { return m_luaState; }
  void CloseState();

  lua_State* m_luaState = nullptr;
  std::uint32_t m_waitStartTick = 0, m_waitDuration = 0;  // while he eats
  int m_kind;
  std::uint32_t m_lastRunTick = 0;

 private:
  static void CheckTime(lua_State* state, lua_Debug* where);
  static void* Allocate(void* host, void* block, std::size_t oldSize, std::size_t newSize);
  bool StartsWaiting(CGameActor& companion);
  bool Call(int arguments);
  void Complain(const std::string& error);

  std::string m_path;
  int m_stepsLeft = 0;
  std::chrono::steady_clock::time_point m_callEnd;  // at the latest
  std::size_t m_memory = 0;                         // of the script, in bytes
  bool m_isCalling = false, m_hasWorked = false, m_isGivenUp = false;
  std::set<std::string> m_toldErrors;
};

// What a script may ask and order.
void RegisterCompanionFunctions(lua_State* state, int kind);
