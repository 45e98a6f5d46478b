#include <algorithm>

#include "actors/player.h"
#include "app/mouse_device.h"
#include "app/options.h"
#include "app/sound.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "game/game_mode.h"
#include "platform/window/window.h"
#include "render/renderer.h"
#include "ui/window_mgr.h"
#include "world/ray_collector.h"
#include "world/view.h"
#include "world/world.h"

namespace {

constexpr int kShift = 16, kCtrl = 17, kAlt = 18;
constexpr int kTurnCursor = 4, kWalkingState = 1;
constexpr float kIndoorTurn = 20;
constexpr float kZoomStep = 24.3f, kTiltStep = 5;
constexpr float kNoHit = 999999;
constexpr std::uint32_t kOrderInterval = 225, kRepeatInterval = 600;

float ClampLatitude(float latitude, bool isOutdoor) {
  const float range = isOutdoor ? 20 : 10;
  return std::clamp(latitude, -45 - range, range - 45);
}

float ClampDistance(float distance, bool isOutdoor) {
  return std::clamp(distance, kMinViewDistance, isOutdoor ? kMaxOutdoorViewDistance : kMaxIndoorViewDistance);
}

}  // namespace

void CGameMode::ProcessInput() {
  CMouseDevice& mouse = CMouseDevice::GetInstance();
  mouse.Poll();
  const bool isMouseFree = UIWindowMgr::GetInstance().ProcessInput() == 0;
  SetCursor(0);
  if (isMouseFree) {
    ProcessCameraButton();
    ProcessMouseWheel();
    ProcessGround();
  }
  m_lastMouseX = mouse.m_x;
  m_lastMouseY = mouse.m_y;
}

// The right button turns the view; with Shift it tilts it, with Ctrl it zooms. A double click looks north again.
void CGameMode::ProcessCameraButton() {
  const CMouseDevice& mouse = CMouseDevice::GetInstance();
  if (mouse.m_rightState == CMouseDevice::kDoubleClick && m_isOutdoor) m_view->m_destLongitude = 0;
  if (mouse.m_rightState != CMouseDevice::kHeld) return;
  const auto dx = static_cast<float>(mouse.m_x - m_lastMouseX);
  const auto dy = static_cast<float>((mouse.m_y - m_lastMouseY) / 2);
  const bool isShift = platform::IsKeyDown(kShift), isAlt = platform::IsKeyDown(kAlt);
  if (!isShift && !isAlt) {
    SetCursor(kTurnCursor);
    m_view->AddLongitude(dx);
    if (!m_isOutdoor) {
      m_view->m_destLongitude =
          std::clamp(m_view->m_destLongitude, kIndoorLongitude - kIndoorTurn, kIndoorLongitude + kIndoorTurn);
    }
    SetSoundListenerOrientation(m_view->m_destLongitude);
  }
  if (isShift && !isAlt) m_view->m_destLatitude = ClampLatitude(m_view->m_destLatitude - dy, m_isOutdoor);
  if (platform::IsKeyDown(kCtrl)) m_view->m_destDistance = ClampDistance(m_view->m_destDistance - dy, m_isOutdoor);
}

void CGameMode::ProcessMouseWheel() {
  const int wheel = CMouseDevice::GetInstance().m_wheel;
  if (wheel == 0) return;
  const float direction = wheel > 0 ? 1 : -1;
  if (platform::IsKeyDown(kShift)) {
    m_view->m_destLatitude = ClampLatitude(m_view->m_destLatitude + direction * kTiltStep, m_isOutdoor);
  } else {
    m_view->m_destDistance = ClampDistance(m_view->m_destDistance + direction * kZoomStep, m_isOutdoor);
  }
}

// A press sends the player there; while the button stays down he follows the cursor.
void CGameMode::ProcessGround() {
  int x = 0, y = 0;
  const bool isFound = PickGroundCell(x, y);
  g_cellMarks = {x, y, 0x6600FFAA, !isFound};
  const int button = CMouseDevice::GetInstance().m_leftState;
  const bool isPressed = button == CMouseDevice::kPressed || button == CMouseDevice::kDoubleClick;
  const std::uint32_t passed = ElapsedMs(m_lastOrderTime);
  const bool isOrder =
      (isPressed && passed > kOrderInterval) || (button == CMouseDevice::kHeld && passed > kRepeatInterval);
  if (!isFound || !isOrder) return;
  m_lastOrderTime = NowMs();
  WalkTo(x, y);
}

// The nearest cell that the mouse's ray meets.
bool CGameMode::PickGroundCell(int& x, int& y) const {
  const CMouseDevice& mouse = CMouseDevice::GetInstance();
  const Ray ray = CRenderer::GetInstance()->UnprojectRay(static_cast<float>(mouse.m_x), static_cast<float>(mouse.m_y),
                                                         m_view->m_eye, m_view->m_invViewMatrix);
  CRayCollector collector;
  collector.Collect(ray, m_world->m_quadRoot);
  float nearest = kNoHit;
  for (const CQuadTreeNode* leaf : collector.m_leaves) {
    const CellRect& cells = leaf->m_attrRect;
    for (int row = cells.z0; row <= cells.z1; ++row) {
      for (int column = cells.x0; column <= cells.x1; ++column) {
        const float distance = m_world->m_attr->RayTestCell(ray, column, row);
        if (distance <= 0 || distance >= nearest) continue;
        nearest = distance;
        x = column;
        y = row;
      }
    }
  }
  return nearest < kNoHit;
}

void CGameMode::WalkTo(int x, int y) {
  CPlayer& player = *m_world->m_player;
  const Point from = GetWorldPosCell(player.m_pos.x, player.m_pos.z);
  player.m_moveStartTime = CClientContext::GetInstance().GetServerTime();
  if (!player.FindPath(from.x, from.y, 8, 8, x, y, player.m_speed)) return;
  player.SetState(kWalkingState);
}
