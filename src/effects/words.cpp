#include "effects/words.h"

#include <cmath>

#include "actors/objects/skill.h"
#include "actors/pc/player.h"
#include "data/client_context.h"
#include "game/game_mode.h"
#include "render/renderer.h"
#include "world/view.h"
#include "world/world.h"

namespace fx {

int CalcVectorAngle(float x, float z) {
  const float length = std::sqrt(x * x + z * z);
  for (int degrees = 0; degrees <= 180; ++degrees) {
    if (x / length >= Cos(degrees)) return z >= 0 ? degrees : 360 - degrees;
  }
  return 180;
}

bool IsMinEffect() { return CClientContext::GetInstance().m_mapEffectFlag; }

float GetGroundHeight(float x, float z) { return CWorld::GetInstance()->m_attr->GetHeight(x, z); }

float GetCameraLongitude() { return GetGameMode()->m_view->m_longitude; }

float GetCameraLatitude() { return GetGameMode()->m_view->m_latitude; }

Vec3 GetPlayerPos() {
  const CPlayer* player = CWorld::GetInstance()->m_player;
  return player ? player->m_pos : g_playerRefPos;
}

Vec3 ToScreen(const Vec3& position) {
  TLVertex vertex;
  CRenderer::GetInstance()->ProjectVertex(position, GetGameMode()->m_view->m_viewMatrix, vertex);
  return {vertex.x, vertex.y, vertex.z};
}

}  // namespace fx

CGameActor* FindEffectActor(std::uint32_t actorId) {
  if (actorId == 0) return nullptr;
  CGameActor* actor = GetGameMode()->FindActorOrPlayer(actorId);
  return actor ? actor : CWorld::GetInstance()->FindSkillById(actorId);
}
