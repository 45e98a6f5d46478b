#include "actors/game_object.h"

#include <cmath>

#include "game/game_mode.h"
#include "world/view.h"

namespace {

const CView* GetCamera() {
  const CGameMode* mode = GetGameMode();
  return mode ? mode->m_view.get() : nullptr;
}

}  // namespace

float GetAngleToCamera(float rotation) {
  const CView* camera = GetCamera();
  if (!camera) return 0;
  float angle = std::fmod(-camera->m_longitude - rotation, 360.f);
  if (angle < 0) angle += 360;
  return angle < 360 ? angle : 0;  // a hair below 0 is rounded up to a full turn
}

float GetCameraDistance() {
  constexpr float kUsualDistance = 300;
  const CView* camera = GetCamera();
  return camera && camera->m_distance > 0 ? camera->m_distance : kUsualDistance;
}

int CGameObject::Get8Dir(float rotation) const { return static_cast<int>(GetAngleToCamera(rotation) / 45); }
