#include "quest/player_quests.h"

#include <algorithm>

#include "app/playback.h"
#include "data/client_context.h"
#include "data/items/item_table.h"
#include "net/packet_builder.h"
#include "quest/quest_mgr.h"

namespace {

const PlayerQuest* FindTakenQuest(int questId) {
  const std::list<PlayerQuest>& quests = CClientContext::GetInstance().m_questList;
  const auto quest = std::ranges::find(quests, static_cast<std::uint32_t>(questId), &PlayerQuest::id);
  return quest != quests.end() ? &*quest : nullptr;
}

}  // namespace

bool IsPlayerQuest(int questId) { return FindTakenQuest(questId) != nullptr; }

PlayerQuest GetPlayerQuest(int questId) {
  const PlayerQuest* quest = FindTakenQuest(questId);
  return quest ? *quest : PlayerQuest();
}

// The tracker and the chat name quests before the quest window has ever listed them.
std::string FindQuestTitle(int questId) {
  CQuestMgr& catalogue = *CQuestMgr::GetInstance();
  catalogue.MeetShownQuests();
  const std::string title = catalogue.GetQuestTitle(questId);
  return title != kQuestError ? title : GetQuestDisplayInfo(questId).m_title;
}

void RequestQuestToggle(int questId) {
  const PlayerQuest* quest = FindTakenQuest(questId);
  if (quest && !g_isReplayPlayback)
    PacketBuilder(PACKET_CZ_SET_QUEST_ACTIVE).U32(quest->id).U8(quest->isActive != 1).Send();
}
