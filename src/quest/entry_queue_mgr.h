#pragma once

#include <string>

#include "base/single.h"

// Where the player stands in the queue for an instanced battle.
class CEntryQueueMgr : public Single<CEntryQueueMgr> {
 public:
  std::string m_name1, m_name2;  // of the battle and its side, as the server's last call has them
  bool m_applied = false;
};
