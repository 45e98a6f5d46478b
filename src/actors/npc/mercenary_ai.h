#pragma once

#include <cstdint>
#include <memory>
#include <set>
#include <string>
#include <string_view>

#include "actors/npc/hosted_script.h"
#include "platform/bounded_thread.h"

class CGameActor;

// Hosts the script that steers the player's homunculus or mercenary. Players write their own, so none is trusted: each
// call runs on a thread of its own, for which the frame waits a bounded time. The same error is shown once, and a
// script that fails twice in a row or doesn't return rests until another one is chosen.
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
  bool IsOpen() const { return m_luaState != nullptr; }
  void CloseState();

  std::shared_ptr<HostedScript> m_luaState;
  std::uint32_t m_waitStartTick = 0, m_waitDuration = 0;  // while he eats
  int m_kind;
  std::uint32_t m_lastRunTick = 0;

 private:
  bool StartsWaiting(CGameActor& companion);
  bool Call(const HostedScript::Work& work);
  void Complain(const std::string& error, bool isLast);

  platform::BoundedThread m_thread;  // on which the state is opened, called and closed
  std::string m_path;
  bool m_isFollowed = false;  // its orders are being carried out
  bool m_hasWorked = false, m_isGivenUp = false;
  std::set<std::string> m_toldErrors;
};
