#pragma once

#include <array>
#include <map>
#include <string>
#include <string_view>

#include "base/single.h"

inline constexpr std::string_view kQuestError = "Error";  // the title and key of what the scripts don't have

// An episode with its picture, a chapter, or a quest with its key.
struct QuestEntry {
  std::string m_title{kQuestError}, m_extra{kQuestError};
  int m_questId = 0;
};

struct QuestDetail {
  std::string m_npc1Name, m_npc1Map, m_npc1Sprite;
  int m_npc1X = -1, m_npc1Y = -1;
  std::string m_npc2Name, m_npc2Map, m_npc2Sprite;
  int m_npc2X = -1, m_npc2Y = -1;
  std::string m_requiredItems, m_rewardItems, m_title, m_summary;
  std::array<std::string, 3> m_huntMonsters;  // up to the first empty one
  int m_timeLimit = 0;                        // milliseconds
  bool m_found = false;
};

// The catalogue of quests, as the quest scripts have it: lists of episodes of chapters of quests.
class CQuestMgr : public Single<CQuestMgr> {
 public:
  // Lists have the numbers of the quest window's tabs, whose first two show the player's own quests.
  static constexpr int kFirstList = 2, kLastShownList = 5, kLastList = 6;

  bool setQuestLuaData();  // runs the scripts and counts what they have

  // These count from 1, as the scripts do, and answer the first number that the scripts have nothing for.
  int CountEpisodes(int list) const;
  int CountChapters(int list, int episode) const;
  int CountQuests(int list, int episode, int chapter) const;

  // These count from 0.
  int GetEpisodeCount(int list) const;
  int GetChapterCount(int list, int episode) const;
  int GetQuestCount(int list, int episode, int chapter) const;  // one more than there are; 0 without such a chapter
  QuestEntry GetEpisode(int list, int episode) const;
  QuestEntry GetChapterTitle(int list, int episode, int chapter) const;
  QuestEntry GetQuest(int list, int episode, int chapter, int quest);

  // Of the quests that GetQuest has met.
  std::string GetQuestKey(int questId) const;
  std::string GetQuestTitle(int questId) const;
  QuestDetail GetQuestDetail(int questId) const;

  void MeetShownQuests();  // all that the quest window lists; only the first call does anything

 private:
  using Chapters = std::map<int, int>;  // chapter to what CountQuests has said
  using Episodes = std::map<int, Chapters>;

  const Chapters* FindChapters(int list, int episode) const;

  std::map<int, Episodes> m_countTree;
  std::map<int, std::string> m_questKeys, m_questTitles;
  bool m_hasMetShownQuests = false;
};
