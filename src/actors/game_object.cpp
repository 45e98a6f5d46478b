#include "actors/game_object.h"

#include "app/modes/mode.h"
#include "game/game_mode.h"
#include "world/view.h"

float GetAngleToCamera(float rotation) {
  const CGameMode* mode = CModeController::GetInstance().GetGameMode();
  if (!mode || !mode->m_view) return 0;
  float angle = -mode->m_view->m_longitude - rotation;
  while (angle < 0) angle += 360;
  while (angle >= 360) angle -= 360;
  return angle;
}

int CGameObject::Get8Dir(float rotation) const { return static_cast<int>(GetAngleToCamera(rotation) / 45); }
