#include "quest/quest_mgr.h"

#include <string>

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

// By the window's tabs: the first two show the player's own quests.
constexpr int kFirstList = 2;
constexpr const char* kLists[] = {"recommend_Quest_list", "__EP_QuestList", "__LOCAL_QuestList", "event_Quest_list",
                                  "new_Quest_list"};

// The scripts give no title for what they don't have.
constexpr char kNoTitle[] = "\n";

template <class Ask>
int CountTitles(const Ask& ask) {
  for (int number = 1;; ++number) {
    std::string title = kNoTitle;
    if (!ask(number, title) || title == kNoTitle) return number;
  }
}

CLuaHost& GetHost() { return *CClientContext::GetInstance().m_luaHost; }

}  // namespace

bool CQuestMgr::setQuestLuaData() {
  if (!CClientContext::GetInstance().m_luaHost) return false;
  for (const char* script : kScripts) GetHost().LoadFile(script);
  m_countTree.clear();
  int list = kFirstList;
  for (const char* name : kLists) {
    if (GetHost().IsGlobalTable(name)) {
      Episodes& episodes = m_countTree[list];
      for (int episode = 1, end = CountEpisodes(list); episode < end; ++episode) {
        Chapters& chapters = episodes[episode];
        for (int chapter = 1, last = CountChapters(list, episode); chapter < last; ++chapter) {
          chapters[chapter] = CountQuests(list, episode, chapter);
        }
      }
    }
    ++list;
  }
  return true;
}

int CQuestMgr::CountEpisodes(int list) const {
  return CountTitles([&](int number, std::string& title) {
    int echo = 0;
    std::string image;
    return GetHost().CallFunc("queryEpisode", "dd>dss", list, number, &echo, &title, &image);
  });
}

int CQuestMgr::CountChapters(int list, int episode) const {
  return CountTitles([&](int number, std::string& title) {
    int echo[2] = {};
    return GetHost().CallFunc("queryChapter", "ddd>dds", list, episode, number, &echo[0], &echo[1], &title);
  });
}

int CQuestMgr::CountQuests(int list, int episode, int chapter) const {
  return CountTitles([&](int number, std::string& title) {
    int echo[3] = {}, id = 0;
    std::string key;
    return GetHost().CallFunc("queryQuest", "dddd>dddssd", list, episode, chapter, number, &echo[0], &echo[1], &echo[2],
                              &title, &key, &id);
  });
}
