#include "managers.h"

#include <algorithm>
#include <iterator>

#include "app/time_scheduler.h"
#include "base/errors.h"
#include "data/tables/town_info_mgr.h"
#include "net/packet_id_scrambler.h"
#include "particles/effect_memory_mgr.h"
#include "particles/effect_mgr.h"
#include "quest/entry_queue_mgr.h"
#include "quest/quest_mgr.h"
#include "res/ui_resource_mgr.h"
#include "windows/hud/cooltimer_mgr.h"

namespace {

struct Manager {
  bool (*create)();
  void (*destroy)();
  const char* name;
};

template <class T>
constexpr Manager Row(const char* name) {
  return {&T::CreateInstance, &T::DestroyInstance, name};
}

// The town guide does without its data.
bool CreateTownInfo() {
  if (CTownInfoMgr::CreateInstance() && !CTownInfoMgr::GetInstance()->Load()) ShowErrorMessage("TownInfo file Init");
  return true;
}

bool LoadQuests() { return CQuestMgr::GetInstance()->setQuestLuaData(); }

constexpr Manager kManagers[] = {
    Row<CReassemblyPacketMgr>("CReassemblyPacketMgr::CreateInstance()"),
    Row<CEffectMgr>("CEffectMgr::CreateInstance()"),
    Row<CEntryQueueMgr>("CEntryQueueMgr::CreateInstance()"),
    Row<CTimeScheduler>("CTimeScheduler::CreateInstance()"),
    Row<CUIResourceMgr>("CUIResourceMgr::CreateInstance()"),
    {CreateTownInfo, &CTownInfoMgr::DestroyInstance, ""},
    Row<CCooltimerMgr>("CCooltimerMgr::CreateInstance()"),
    Row<CQuestMgr>("CQuestMgr::CreateInstance()"),
    {LoadQuests, [] {}, "CQuestMgr::setQuestLuaData()"},
    Row<CEffectMemoryMgr>("CEffectMemoryMgr::CreateInstance()"),
};

}  // namespace

const char* CreateManagers() {
  const auto failed = std::ranges::find_if(kManagers, [](const Manager& manager) { return !manager.create(); });
  return failed == std::end(kManagers) ? nullptr : failed->name;
}

void DestroyManagers() {
  for (auto manager = std::rbegin(kManagers); manager != std::rend(kManagers); ++manager) manager->destroy();
}
