// Whose an actor is, what works on the player, and what kind of map it is.
#include <algorithm>

#include "actors/game_actor.h"
#include "app/mode.h"
#include "data/client_context.h"
#include "game/game_mode.h"
#include "world/world.h"

namespace {

CWorld* GetWorld() {
  const CGameMode* mode = CModeController::GetInstance().GetGameMode();
  return mode ? mode->m_world.get() : nullptr;
}

}  // namespace

bool CClientContext::IsMonsterActor(const CGameActor* actor) {
  return actor && actor->m_job >= 1001 && actor->m_job <= 3999;
}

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

bool CClientContext::IsMyActorId(std::uint32_t actorId) const { return actorId != 0 && actorId == m_accountId; }

bool CClientContext::IsMyCompanionId(int actorId) const {
  return actorId != -1 &&
         (actorId == m_homunId || actorId == m_merId || actorId == m_petId || actorId == m_fourthCompanionId);
}

bool CClientContext::HasActiveStatus(int status) const {
  return std::any_of(m_statusIconList.begin(), m_statusIconList.end(),
                     [=](const ActiveStatus& active) { return active.id == status; });
}

void CClientContext::SetMapPropertyIndex(int index) {
  if (index >= 0 && index < kMapProperties) m_mapPropertyIndex = index;
}

void CClientContext::SetMapProperty(int index, ByteSpan values) {
  if (index < 0 || index >= kMapProperties) return;
  m_mapPropertyIndex = index;
  const std::size_t count = std::min<std::size_t>(values.size(), kMapPropertyWords);
  for (std::size_t word = 0; word < count; ++word) m_mapProperty[index][word] = static_cast<std::int8_t>(values[word]);
}

bool CClientContext::IsPvpMap() const {
  const CWorld* world = GetWorld();
  return world && world->m_mapFlags[1];
}

bool CClientContext::IsBattlefieldMap() const {
  const CWorld* world = GetWorld();
  return world && world->m_mapFlags[2];
}
