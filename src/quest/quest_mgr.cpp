#include "quest/quest_mgr.h"

#include <utility>

#include "data/client_context.h"

namespace {

constexpr const char* kScripts[] = {
    "lua files\\quest\\EPQuest\\EP_141Quest_List",
    "lua files\\quest\\EPQuest\\QuestInfo\\epsoid141_list",
    "lua files\\quest\\LocalQuest\\LOCAL_TorenaQuest_list",
    "lua files\\quest\\LocalQuest\\QuestInfo\\l_torena_list",
    "lua files\\quest\\LocalQuest\\LOCAL_SovikaQuest_List",
    "lua files\\quest\\LocalQuest\\QuestInfo\\l_sovika_list",
    "lua files\\quest\\LocalQuest\\LOCAL_BeginTuTorialQuest_list",
    "lua files\\quest\\LocalQuest\\QuestInfo\\l_BeginTutorial_list",
    "lua files\\quest\\Quest_function",
};

constexpr const char* kLists[] = {"recommend_Quest_list", "__EP_QuestList", "__LOCAL_QuestList", "event_Quest_list",
                                  "new_Quest_list"};

CLuaHost& GetQuestScripts() { return *CClientContext::GetInstance().m_luaHost; }

// A text stays as it is where the script gives nil.
constexpr char kNilText[] = "\n";

// What the scripts say of a place in a list: its numbers again, and what stands there.
struct QuestAnswer {
  int episode = 0, chapter = 0, quest = 0;
  std::string title = kNilText, extra{kQuestError};
  int questId = 0;

  bool IsGiven() const { return title != kNilText; }
};

QuestAnswer QueryEpisode(int list, int episode) {
  QuestAnswer is;
  GetQuestScripts().CallFunc("queryEpisode", "dd>dss", list, episode, &is.episode, &is.title, &is.extra);
  return is;
}

QuestAnswer QueryChapter(int list, int episode, int chapter) {
  QuestAnswer is;
  GetQuestScripts().CallFunc("queryChapter", "ddd>dds", list, episode, chapter, &is.episode, &is.chapter, &is.title);
  return is;
}

QuestAnswer QueryQuest(int list, int episode, int chapter, int quest) {
  QuestAnswer is;
  GetQuestScripts().CallFunc("queryQuest", "dddd>dddssd", list, episode, chapter, quest, &is.episode, &is.chapter,
                             &is.quest, &is.title, &is.extra, &is.questId);
  return is;
}

// A script that has a title for every number is broken, and none of them counts.
template <class Query>
int CountTitles(const Query& query) {
  constexpr int kMostTitles = 1000;
  for (int number = 1; number <= kMostTitles + 1; ++number) {
    if (!query(number).IsGiven()) return number;
  }
  GetQuestScripts().ShowError("Quest scripts", "A list of quests has no end.");
  return 1;
}

bool IsQuestList(int list) { return list >= CQuestMgr::kFirstList && list <= CQuestMgr::kLastList; }

std::string FindQuestText(const std::map<int, std::string>& texts, int questId) {
  const auto text = texts.find(questId);
  return text != texts.end() ? text->second : std::string(kQuestError);
}

}  // namespace

// ---- Counting ----

bool CQuestMgr::setQuestLuaData() {
  if (!CClientContext::GetInstance().m_luaHost) return false;
  for (const char* script : kScripts) GetQuestScripts().LoadFile(script);
  m_countTree.clear();
  for (int list = kFirstList; list <= kLastList; ++list) {
    if (!GetQuestScripts().IsGlobalTable(kLists[list - kFirstList])) continue;
    Episodes& episodes = m_countTree[list];
    for (int episode = 1, end = CountEpisodes(list); episode < end; ++episode) {
      Chapters& chapters = episodes[episode];
      for (int chapter = 1, last = CountChapters(list, episode); chapter < last; ++chapter) {
        chapters[chapter] = CountQuests(list, episode, chapter);
      }
    }
  }
  return true;
}

int CQuestMgr::CountEpisodes(int list) const {
  return CountTitles([=](int episode) { return QueryEpisode(list, episode); });
}

int CQuestMgr::CountChapters(int list, int episode) const {
  return CountTitles([=](int chapter) { return QueryChapter(list, episode, chapter); });
}

int CQuestMgr::CountQuests(int list, int episode, int chapter) const {
  return CountTitles([=](int quest) { return QueryQuest(list, episode, chapter, quest); });
}

const CQuestMgr::Chapters* CQuestMgr::FindChapters(int list, int episode) const {
  if (episode < 0 || episode >= GetEpisodeCount(list)) return nullptr;
  return &m_countTree.at(list).at(episode + 1);
}

int CQuestMgr::GetEpisodeCount(int list) const {
  const auto episodes = m_countTree.find(list);
  return episodes != m_countTree.end() ? static_cast<int>(episodes->second.size()) : 0;
}

int CQuestMgr::GetChapterCount(int list, int episode) const {
  const Chapters* chapters = FindChapters(list, episode);
  return chapters ? static_cast<int>(chapters->size()) : 0;
}

int CQuestMgr::GetQuestCount(int list, int episode, int chapter) const {
  const Chapters* chapters = FindChapters(list, episode);
  return chapters && chapters->contains(chapter + 1) ? chapters->at(chapter + 1) : 0;
}

// ---- Entries ----

QuestEntry CQuestMgr::GetEpisode(int list, int episode) const {
  if (!IsQuestList(list)) return {};
  const QuestAnswer answer = QueryEpisode(list, episode + 1);
  if (!answer.IsGiven() || answer.episode != episode + 1) return {};
  return {answer.title, answer.extra};
}

QuestEntry CQuestMgr::GetChapterTitle(int list, int episode, int chapter) const {
  if (!IsQuestList(list)) return {};
  const QuestAnswer answer = QueryChapter(list, episode + 1, chapter + 1);
  if (!answer.IsGiven() || answer.episode != episode + 1 || answer.chapter != chapter + 1) return {};
  return {answer.title};
}

QuestEntry CQuestMgr::GetQuest(int list, int episode, int chapter, int quest) {
  if (!IsQuestList(list)) return {};
  const QuestAnswer answer = QueryQuest(list, episode + 1, chapter + 1, quest + 1);
  if (!answer.IsGiven() || answer.episode != episode + 1 || answer.quest != quest + 1) return {};
  m_questKeys.emplace(answer.questId, answer.extra);
  m_questTitles.emplace(answer.questId, answer.title);
  return {answer.title, answer.extra, answer.questId};
}

// ---- Quests by id ----

void CQuestMgr::MeetShownQuests() {
  if (std::exchange(m_hasMetShownQuests, true)) return;
  for (int list = kFirstList; list <= kLastShownList; ++list) {
    for (int episode = 0; episode < GetEpisodeCount(list); ++episode) {
      for (int chapter = 0; chapter < GetChapterCount(list, episode); ++chapter) {
        const int count = GetQuestCount(list, episode, chapter) - 1;
        for (int quest = 0; quest < count; ++quest) GetQuest(list, episode, chapter, quest);
      }
    }
  }
}

std::string CQuestMgr::GetQuestKey(int questId) const { return FindQuestText(m_questKeys, questId); }

std::string CQuestMgr::GetQuestTitle(int questId) const { return FindQuestText(m_questTitles, questId); }

QuestDetail CQuestMgr::GetQuestDetail(int questId) const {
  const std::string key = GetQuestKey(questId);
  if (key == kQuestError) return {};
  QuestDetail is;
  std::string unusedText;
  int unusedNumber = 0;
  is.m_npc1Name = std::string(kNilText);
  GetQuestScripts().CallFunc("queryQuestID", "sd>sssddsssddssssssssdd", key, questId,                    //
                             &is.m_npc1Name, &is.m_npc1Map, &is.m_npc1Sprite, &is.m_npc1X, &is.m_npc1Y,  //
                             &is.m_npc2Name, &is.m_npc2Map, &is.m_npc2Sprite, &is.m_npc2X, &is.m_npc2Y,  //
                             &is.m_requiredItems, &is.m_rewardItems, &is.m_title, &is.m_summary, &unusedText,
                             &is.m_huntMonsters[0], &is.m_huntMonsters[1], &is.m_huntMonsters[2], &is.m_timeLimit,
                             &unusedNumber);
  if (is.m_npc1Name == kNilText) return {};
  is.m_found = true;
  return is;
}
