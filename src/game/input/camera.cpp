// Where the camera starts on a map, and what the secondary button does to it.
#include <algorithm>
#include <cstdlib>

#include "actors/pc/player.h"
#include "app/mouse_device.h"
#include "app/options.h"
#include "app/sound.h"
#include "data/client_context.h"
#include "game/game_mode.h"
#include "game/input/controls.h"
#include "render/renderer.h"
#include "ui/window_mgr.h"
#include "world/model_instance.h"
#include "world/ray_collector.h"
#include "world/view.h"
#include "world/world.h"

namespace {

enum ViewPointField {
  kLeastDistance,
  kDistanceRange,
  kFirstDistance,
  kLeastLongitude,
  kMostLongitude,
  kFirstLongitude,
  kMostLatitude,
  kLeastLatitude,
  kFirstLatitude
};

constexpr float kMiddleLatitude = -45;

// The limits may come from a table, in any order: the upper one has the last word.
float KeepWithin(float value, float least, float most) { return std::min(std::max(value, least), most); }

float GetLatitudeRange(const CGameMode& mode) { return mode.m_isOutdoor ? 20 : 10; }

float GetMostDistance(const CGameMode& mode) {
  return mode.m_isOutdoor ? kMaxOutdoorViewDistance : kMaxIndoorViewDistance;
}

void TurnCamera(CGameMode& mode, float degrees) {
  constexpr float kIndoorRange = 20;
  float& longitude = mode.m_view->m_destLongitude;
  mode.SetCursor(kCursorTurn);
  if (mode.m_hasViewPoint) {
    longitude = KeepWithin(longitude + degrees, mode.m_viewPoint[kLeastLongitude], mode.m_viewPoint[kMostLongitude]);
  } else if (mode.m_isOutdoor || CClientContext::GetInstance().IsSpecialAccount(CClientContext::kTurnsIndoors)) {
    mode.m_view->AddLongitude(degrees);
  } else {
    longitude =
        KeepWithin(longitude + degrees, mode.m_indoorLongitude - kIndoorRange, mode.m_indoorLongitude + kIndoorRange);
  }
  SetSoundListenerOrientation(longitude);
}

void BeginCameraDrag(CGameMode& mode) {
  constexpr int kQuickSpellSlot = 8;
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  windows.DeleteWindow(kWndMenu);
  mode.SendMsg(MM_END_ITEM_DRAG);
  mode.SendMsg(MM_END_TARGETING);
  mode.m_secondaryPressX = CMouseDevice::GetInstance().m_x;
  mode.m_secondaryPressY = CMouseDevice::GetInstance().m_y;
  if (CClientContext::GetInstance().m_isQuickSpellOn) windows.Tell(kWndShortCut, UM_USESLOT, kQuickSpellSlot);
}

}  // namespace

void CGameMode::InitCamera() {
  const CClientContext& context = CClientContext::GetInstance();
  CView& view = *m_view;
  view.m_at = view.m_destAt = GetPlayer().m_pos;
  bool isFound = false;
  const std::vector<std::string>& values = context.GetViewPointValues(m_rswName, isFound);
  m_hasViewPoint = isFound && values.size() >= m_viewPoint.size();
  m_isOutdoor = !context.IsIndoorMap(m_rswName);

  if (m_hasViewPoint) {
    for (std::size_t i = 0; i < m_viewPoint.size(); ++i) {
      m_viewPoint[i] = static_cast<std::int16_t>(std::atoi(values[i].c_str()));
    }
    view.m_destDistance = m_viewPoint[kFirstDistance];
    view.m_destLongitude = m_viewPoint[kFirstLongitude];
    view.m_destLatitude = m_viewPoint[kFirstLatitude];
  } else {
    const float range = GetLatitudeRange(*this);
    if (!m_isOutdoor) view.m_destLongitude = m_indoorLongitude;
    view.m_destLatitude = KeepWithin(m_isOutdoor ? g_options.outdoorLatitude : g_options.indoorLatitude,
                                     kMiddleLatitude - range, kMiddleLatitude + range);
    view.m_destDistance = KeepWithin(m_isOutdoor ? g_options.outdoorDistance : g_options.indoorDistance,
                                     kMinViewDistance, GetMostDistance(*this));
  }
  view.m_longitude = view.m_destLongitude;
  view.m_latitude = view.m_destLatitude;
  view.m_distance = view.m_destDistance;
}

void CGameMode::TiltCamera(float degrees, bool mayBeFlat) {
  float& latitude = m_view->m_destLatitude;
  const float range = GetLatitudeRange(*this);
  latitude = m_hasViewPoint
                 ? KeepWithin(latitude + degrees, m_viewPoint[kLeastLatitude], m_viewPoint[kMostLatitude])
                 : KeepWithin(latitude + degrees, kMiddleLatitude - range, range + (mayBeFlat ? kMiddleLatitude : -70));
}

void CGameMode::ZoomCamera(float units) {
  float& distance = m_view->m_destDistance;
  distance += units;
  if (m_hasViewPoint) {
    const float least = m_viewPoint[kLeastDistance];
    distance = KeepWithin(distance, least, least + m_viewPoint[kDistanceRange]);
  } else if (!CClientContext::GetInstance().IsSpecialAccount(CClientContext::kZoomsFreely)) {
    distance = KeepWithin(distance, kMinViewDistance, GetMostDistance(*this));
  }
}

void CGameMode::ProcessCameraButton() {
  constexpr float kUsualLatitude = -50;
  const CMouseDevice& mouse = CMouseDevice::GetInstance();
  const int button = GetSecondaryButton();
  const bool isShift = IsShiftHeld(), isCtrl = IsCtrlHeld();
  if (button == CMouseDevice::kPressed) {
    BeginCameraDrag(*this);
  } else if (button == CMouseDevice::kHeld) {
    const auto dx = static_cast<float>(mouse.m_x - m_lastMouseX),
               dy = static_cast<float>((mouse.m_y - m_lastMouseY) / 2);
    const bool isAlt = IsAltHeld();
    if (!isAlt && !isShift) TurnCamera(*this, dx);
    if (!isAlt && isShift) TiltCamera(-dy, isCtrl && m_view->m_destDistance <= kMaxOutdoorViewDistance);
    if (isCtrl) ZoomCamera(-dy);
  } else if (button == CMouseDevice::kDoubleClick && !m_hasViewPoint) {
    if (isCtrl) m_view->m_destDistance = kMaxIndoorViewDistance;
    if (isShift) m_view->m_destLatitude = kUsualLatitude;
    const bool isPlain = !isShift && !isCtrl && !CClientContext::GetInstance().m_isQuickSpellOn;
    if (m_isOutdoor && isPlain) {
      m_view->m_destLongitude = 0;
      SetSoundListenerOrientation(0);
    }
  }
}

void CGameMode::MarkModelsBeforePlayer() {
  const CRenderer* screen = CRenderer::GetInstance();
  if (!HasPlayer() || !screen) return;
  const CPlayer& player = GetPlayer();
  const int chestY = static_cast<int>(static_cast<float>(player.m_screenY) - 23 * screen->GetScreenYRatio());
  const Ray ray = screen->UnprojectRay(static_cast<float>(player.m_screenX), static_cast<float>(chestY), m_view->m_eye,
                                       m_view->m_invViewMatrix);
  const RaySegment sight{ray.origin, ray.dir, m_view->m_distance + player.m_pos.y - 16};
  CRayCollector crossed;
  crossed.CollectSegment(sight, m_world->m_quadRoot);
  for (const CQuadTreeNode* leaf : crossed.m_leaves) {
    for (C3dModelInstance* model : leaf->m_models) model->MarkSeeThrough(sight);
  }
}
