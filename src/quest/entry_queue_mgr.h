#pragma once

#include <string>

#include "base/single.h"
#include "net/packet.h"

// Where the player stands in the queue for an instanced battle.
class CEntryQueueMgr : public Single<CEntryQueueMgr> {
 public:
  void RequestStatus();
  void OnApplyResult(Packet packet);
  void OnQueuePosition(Packet packet);
  void OnCancelResult(Packet packet);
  void OnQueueNotice(Packet packet);
  void OnRequestResult(Packet packet);
  void OnEntryCall(Packet packet);
  void OnAnswerResult(Packet packet);
  void OnReset(Packet packet);

  std::string m_name1, m_name2;  // of the battle and its side, as the server's last call has them
  bool m_applied = false;
};
