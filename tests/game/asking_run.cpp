#include "game/asking_run.h"

#include <memory>

#include "actors/game_actor.h"
#include "world/world.h"

void AskingRun::AddOtherPlayer(const std::string& name) {
  auto actor = Mode().NewActorByJob(1002);
  actor->SetGid(kOtherId);
  Mode().m_world->AddActor(std::move(actor));
  Mode().m_actorNames[kOtherId] = name;
}
