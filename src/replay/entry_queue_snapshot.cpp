// Where the player stands in the queue for a battle when a recording begins.
#include "base/tagged_chunk.h"
#include "data/tables/entry_queue_info.h"
#include "net/packet.h"
#include "quest/entry_queue_mgr.h"
#include "replay/replay_mgr.h"
#include "ui/window_mgr.h"
#include "windows/quests/entry_queue_stand_by_wnd.h"
#include "windows/quests/entry_queue_wnd.h"

namespace {

enum QueueTag : std::uint16_t {
  kQueueSection = 6500,
  kCurrentBattle = 6511,
  kApplied,
  kBattleName,
  kSideName,
  kChosenLine,
  kAwaitedBattle,
  kPlayersNeeded,
  kPlaceInQueue,
};

}  // namespace

Bytes WriteReplayEntryQueue() {
  const CEntryQueueMgr& queue = *CEntryQueueMgr::GetInstance();
  const UIWindowMgr& windows = UIWindowMgr::GetInstance();
  ChunkWriter section(kQueueSection);
  if (queue.m_current) section.I32(kCurrentBattle, queue.m_current->m_id);
  section.U8(kApplied, queue.m_applied);
  if (!queue.m_name1.empty()) section.Text(kBattleName, queue.m_name1);
  if (!queue.m_name2.empty()) section.Text(kSideName, queue.m_name2);
  if (const auto* list = windows.Get<UIEntryQueueWnd>(kWndEntryQueue)) {
    section.I32(kChosenLine, list->m_listBox->m_curSel);
  }
  if (const auto* standBy = windows.Get<UIEntryQueueStandByWnd>(kWndEntryQueueStandBy)) {
    section.I32(kPlayersNeeded, standBy->m_playersNeeded).I32(kPlaceInQueue, standBy->m_position);
    section.Text(kAwaitedBattle, standBy->m_battleName);
  }
  return section.Take();
}

// It is read before the open windows are, so it opens its two itself.
int ReadReplayEntryQueue(ByteSpan chunk) {
  constexpr std::size_t kLongestText = 99;
  CEntryQueueMgr& queue = *CEntryQueueMgr::GetInstance();
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  int playersNeeded = 0, place = 0;
  return WalkSection(chunk, kQueueSection, [&](const TaggedChunk& field) {
    const int number = field.Reader().I32();
    switch (field.tag) {
      case kCurrentBattle:
        if (GetEntryQueues().contains(number)) queue.m_current = &GetEntryQueues().at(number);
        break;
      case kApplied:
        queue.m_applied = field.Reader().U8() != 0;
        break;
      case kBattleName:
      case kSideName:
        (field.tag == kBattleName ? queue.m_name1 : queue.m_name2) = field.Text(kNameField);
        break;
      case kChosenLine:
        windows.MakeWindow(kWndEntryQueue);
        windows.Tell(kWndEntryQueue, UM_LINESELECTED, 0, number);
        break;
      case kPlayersNeeded:
      case kPlaceInQueue:
        (field.tag == kPlayersNeeded ? playersNeeded : place) = number;
        break;
      case kAwaitedBattle:
        if (auto* standBy = dynamic_cast<UIEntryQueueStandByWnd*>(windows.MakeWindow(kWndEntryQueueStandBy))) {
          // It stays empty until the server has told the place.
          if (!field.data.empty()) standBy->SetInfo(field.Text(kLongestText), playersNeeded, place);
        }
    }
  });
}
