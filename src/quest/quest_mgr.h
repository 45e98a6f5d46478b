#pragma once

#include <map>

#include "base/single.h"

class CLuaHost;

// The catalogue of quests, as the quest scripts have it. Lists, episodes, chapters and quests count from 1 there.
class CQuestMgr : public Single<CQuestMgr> {
 public:
  bool setQuestLuaData();  // runs the scripts and counts what they have

  // The first number that the scripts have nothing for.
  int CountEpisodes(int list) const;
  int CountChapters(int list, int episode) const;
  int CountQuests(int list, int episode, int chapter) const;

 private:
  using Chapters = std::map<int, int>;  // chapter to the count of its quests, as above
  using Episodes = std::map<int, Chapters>;
  std::map<int, Episodes> m_countTree;
};
