// The quests that the player has taken, and who has one to give.
#include <algorithm>
#include <ctime>

#include "app/messages.h"
#include "data/client_context.h"
#include "data/context/tell_window.h"
#include "game/notices.h"
#include "packets/routes.h"
#include "quest/player_quests.h"
#include "ui/window_mgr.h"

namespace {

PlayerQuest* FindPlayerQuest(std::uint32_t id) {
  std::list<PlayerQuest>& quests = CClientContext::GetInstance().m_questList;
  const auto quest = std::ranges::find(quests, id, &PlayerQuest::id);
  return quest == quests.end() ? nullptr : &*quest;
}

PlayerQuest ReadQuestHead(Packet record) {
  PlayerQuest quest;
  quest.id = record.U32(0);
  quest.isActive = record.U8(4);
  return quest;
}

void SetQuestTerms(PlayerQuest& quest, std::time_t end, int huntCount) {
  CTimeValue(end).GetDateRecord(quest.end);
  if (end <= 0) quest.end.hour = quest.end.minute = 0;
  quest.huntCount = std::min<int>(huntCount, std::size(quest.hunts));
}

// From the end time on, the older packets are alike.
void ReadMission(PlayerQuest& quest, Packet mission) {
  SetQuestTerms(quest, mission.U32(0), mission.U8(4));
  for (int i = 0; i < quest.huntCount; ++i) {
    const Packet entry = mission.Slice(6 + 30 * i, 30);
    quest.hunts[i].monsterId = entry.U32(0);
    quest.hunts[i].count = entry.I16(4);
    quest.hunts[i].monsterName = entry.Text(6);
  }
}

void OnOldQuestList(CGameMode&, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  context.ClearQuestList();
  for (const Packet record : packet.Records(8, 5)) context.SetQuestState(ReadQuestHead(record));
  context.RefreshQuestWnds();
}

void OnQuestMissions(CGameMode&, Packet packet) {
  for (const Packet record : packet.Records(8, 104)) {
    if (PlayerQuest* quest = FindPlayerQuest(record.U32(0))) ReadMission(*quest, record.Slice(8));
  }
}

void OnQuestList(CGameMode&, Packet packet) {
  constexpr std::size_t kHead = 15, kHunt = 32;
  CClientContext& context = CClientContext::GetInstance();
  Packet rest = packet.Slice(8);
  for (int left = packet.I32(4); left > 0 && rest.Size() >= kHead; --left) {
    const int hunts = std::max<int>(rest.I16(13), 0);
    PlayerQuest quest = ReadQuestHead(rest);
    SetQuestTerms(quest, rest.I32(9), hunts);
    for (int i = 0; i < quest.huntCount; ++i) {
      const Packet entry = rest.Slice(kHead + kHunt * i, kHunt);
      quest.hunts[i] = {entry.U32(0), entry.I16(4), entry.I16(6), entry.Text(8)};
    }
    context.SetQuestState(quest);
    rest = rest.Slice(kHead + kHunt * hunts);
  }
  context.RefreshQuestWnds();
}

void OnQuestAdded(CGameMode&, Packet packet) {
  if (FindPlayerQuest(packet.U32(2))) return;
  PlayerQuest quest = ReadQuestHead(packet.Slice(2));
  ReadMission(quest, packet.Slice(11));
  CClientContext::GetInstance().SetQuestState(quest);
  CClientContext::GetInstance().RefreshQuestWnds();
  UIWindowMgr::GetInstance().MakeWindow(kWndNotifyQuest);
  Chat(GetMsgString(kTextNewQuest), kChatYellow, kChatQuest);
}

void ReadHuntCounts(PlayerQuest::Hunt& hunt, Packet record) {
  hunt.goal = record.I16(8);
  hunt.count = record.I16(10);
}

void OnHuntCounts(CGameMode&, Packet packet) {
  for (const Packet record : packet.Records(4, 12)) {
    PlayerQuest* quest = FindPlayerQuest(record.U32(0));
    if (!quest) continue;
    for (PlayerQuest::Hunt& hunt : quest->hunts) {
      if (hunt.monsterId == record.U32(4)) ReadHuntCounts(hunt, record);
    }
  }
  CClientContext::GetInstance().RefreshQuestWnds();
}

void OnHuntProgress(CGameMode& mode, Packet packet) {
  for (const Packet record : packet.Records(6, 12)) {
    PlayerQuest* quest = FindPlayerQuest(record.U32(0));
    if (!quest) continue;
    const auto hunt = std::ranges::find(quest->hunts, record.U32(4), &PlayerQuest::Hunt::monsterId);
    if (hunt == quest->hunts.end()) continue;
    ReadHuntCounts(*hunt, record);
    mode.ShowHuntCount(*quest, static_cast<int>(hunt - quest->hunts.begin()));
    Chat(FormatMsg(kTextHuntProgress, FindQuestTitle(record.I32(0)), hunt->monsterName, hunt->count, hunt->goal),
         kChatYellow, kChatQuest);
  }
  CClientContext::GetInstance().RefreshQuestWnds();
  CClientContext::GetInstance().RefreshQuestDetailWnd();
}

void OnQuestActive(CGameMode&, Packet packet) {
  if (PlayerQuest* quest = FindPlayerQuest(packet.U32(2))) quest->isActive = packet.U8(6);
  RedrawWindow(kWndQuestDisplay);
  for (const int list : {0, 1}) UIWindowMgr::GetInstance().Tell(kWndNewQuest, UM_REBUILDLIST, list);
}

void OnQuestMark(CGameMode& mode, Packet packet) {
  const Point cell = packet.I16(10) == kNoNpcMark ? Point{-1, -1} : Point{packet.I16(6), packet.I16(8)};
  mode.m_questMarks[packet.U32(2)] = {.cell = cell, .kind = packet.I16(10), .type = packet.I16(12)};
}

constexpr Route kQuestRoutes[] = {
    {0x02B1, OnOldQuestList}, {0x02B2, OnQuestMissions}, {0x097A, OnQuestList},   {0x02B3, OnQuestAdded},
    {0x08FE, OnHuntCounts},   {0x02B5, OnHuntProgress},  {0x02B7, OnQuestActive}, {0x0446, OnQuestMark},
};

}  // namespace

Routes GetQuestRoutes() { return kQuestRoutes; }
