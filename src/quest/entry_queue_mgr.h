#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "base/single.h"
#include "net/packet.h"

struct EntryQueueInfo;

// Where the player stands in the queue for an instanced battle. The battles themselves lie in GetEntryQueues().
class CEntryQueueMgr : public Single<CEntryQueueMgr> {
 public:
  enum Applicant : int { kAlone = 1, kParty = 2, kGuild = 4 };
  enum Answer : int { kEnter = 1, kRefuse = 2 };

  CEntryQueueMgr() { LoadList(); }
  ~CEntryQueueMgr();

  void RequestApply(Applicant kind, std::string_view name);
  void SendQueueRequest(std::string_view name, std::uint8_t value);  // no window sends it
  // These three speak of the current battle, and send nothing without one.
  void RequestCancel();
  void RequestStatus();
  void AnswerEntry(Answer answer);

  void OnApplyResult(Packet packet);
  void OnQueuePosition(Packet packet);
  void OnCancelResult(Packet packet);
  void OnQueueNotice(Packet /*packet*/) {}
  void OnRequestResult(Packet packet);
  void OnEntryCall(Packet packet);
  void OnAnswerResult(Packet packet);
  void OnReset(Packet packet = {});

  std::string m_name1, m_name2;               // of the battle and its side, as the server has last named them
  const EntryQueueInfo* m_current = nullptr;  // looked at, applied for or waited for
  bool m_applied = false;

 private:
  void LoadList();
  void FindCurrent(std::string_view name);
  void Tell(int message, std::uint32_t color) const;
};
