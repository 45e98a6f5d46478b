// What the current map tells.
#include <algorithm>

#include "actors/game_actor.h"
#include "app/modes/mode.h"
#include "data/client_context.h"
#include "data/jobs/job_rules.h"
#include "game/game_mode.h"
#include "world/world.h"

namespace {

CWorld* GetWorld() {
  const CGameMode* mode = CModeController::GetInstance().GetGameMode();
  return mode ? mode->m_world.get() : nullptr;
}

}  // namespace

bool CClientContext::IsMonsterActor(const CGameActor* actor) { return actor && IsMonsterJob(actor->GetEffectiveJob()); }

CGameActor* CClientContext::FindActor(std::uint32_t actorId) const {
  const CWorld* world = GetWorld();
  return world ? world->FindActorById(actorId) : nullptr;
}

int CClientContext::CountProhibitionsForActor(std::uint32_t actorId) {
  const CGameActor* actor = FindActor(actorId);
  if (!actor) return -1;
  m_prohibitionActorId = actor->m_gid;
  return static_cast<int>(
      std::count_if(m_prohibitionLog.begin(), m_prohibitionLog.end(), [this](const ProhibitionRecord& record) {
        return record.words[1] == m_prohibitionActorId && record.serverName == m_serverName;
      }));
}

bool CClientContext::IsPvpMap() const {
  const CWorld* world = GetWorld();
  return world && world->m_mapFlags[CWorld::kPvpMap];
}

bool CClientContext::IsBattlefieldMap() const {
  const CWorld* world = GetWorld();
  return world && world->m_mapFlags[CWorld::kBattlefieldMap];
}
