#include "world/view.h"

#include <cmath>

#include "actors/pc/player.h"
#include "base/clock.h"
#include "base/random.h"
#include "data/client_context.h"
#include "particles/effect_mgr.h"
#include "quest/navi_mgr.h"
#include "render/renderer.h"
#include "render/sky/sky_box.h"
#include "world/ground.h"
#include "world/model_instance.h"
#include "world/world.h"

namespace {

constexpr Argb kWalkMarkColor{0xFEFF0000};

float ViewRadians(float degrees) { return static_cast<float>(degrees * 3.141592 / 180); }

float WrapDegrees(float degrees, float low) {
  while (degrees < low) degrees += 360;
  while (degrees >= low + 360) degrees -= 360;
  return degrees;
}

}  // namespace

CView::CView() = default;

CView::~CView() = default;

void CView::Reset() {
  m_longitude = m_destLongitude = 0;
  m_distance = m_destDistance = 300;
  m_latitude = m_destLatitude = -45;
  m_at = m_destAt = {};
  m_up = {0, 1, 0};
}

void CView::Update() {
  if (m_world->m_player) m_destAt = m_world->m_player->m_pos;
  Ease();
  UpdateSpriteScales();
  if (m_shakeActive) Shake();
  PlaceEye();
}

// A tenth of the way a tick, and the shorter way round.
void CView::Ease() {
  m_destLongitude = WrapDegrees(m_destLongitude, 0);
  m_longitude = WrapDegrees(m_longitude + WrapDegrees(m_destLongitude - m_longitude, -180) / 10, 0);
  m_latitude += (m_destLatitude - m_latitude) / 10;
  m_distance += (m_destDistance - m_distance) / 10;
  if (g_isFixedCamera) {
    m_at = m_destAt;
  } else {
    m_at.Add((m_destAt - m_at) * 0.1f);
  }
}

void CView::UpdateSpriteScales() const {
  const int pitch = static_cast<int>(-m_latitude);
  const float sine = GetSinByDeg(pitch), cosine = GetCosByDeg(pitch);
  const float ratio = CRenderer::GetInstance()->m_screenYRatio;
  g_viewScaleX = 0.16f * (sine / cosine) / ratio;
  g_viewScaleY = 0.16f * (cosine / sine) / ratio;
  g_spriteLayerDepth = sine / GetSinByDeg(45) * 0.000009f * (300 / m_distance);
  g_spriteDepthScale = 300 / m_distance * 0.000036f;
}

void CView::StartShake(int isActive, int duration, float target, float distance, float latitude) {
  m_shakeActive = isActive;
  m_shakeStart = NowMs();
  m_shakeDuration = duration == 0 ? 650 : duration == 1 ? 200 : duration;
  SetShakeAmplitudes(target, distance, latitude);
  m_isShakeNew = true;
}

void CView::SetShakeAmplitudes(float target, float distance, float latitude) {
  m_shakeAmp[0] = target;
  m_shakeAmp[1] = distance;
  m_shakeAmp[2] = latitude;
}

void CView::Shake() {
  if (ElapsedMs(m_shakeStart) >= static_cast<std::uint32_t>(m_shakeDuration)) {
    m_shakeActive = 0;
    m_at = m_destAt;
    m_distance = m_destDistance;
    m_latitude = m_destLatitude;
    return;
  }
  if (!m_isDrawnSinceShake) return;
  m_isDrawnSinceShake = false;
  if (m_isShakeNew) std::copy(std::begin(m_shakeAmp), std::end(m_shakeAmp), m_shakeSwing);
  m_isShakeNew = false;

  const int heading = static_cast<int>(m_longitude);
  const auto jolt = [] { return static_cast<float>(GameRand() % 5 - 2); };
  m_at.x += GetCosByDeg(heading) * (jolt() / 10 + m_shakeSwing[0]);
  m_at.z -= GetSinByDeg(heading) * (jolt() / 10 + m_shakeSwing[0]);
  m_distance += jolt() / 10 + m_shakeSwing[1];
  m_latitude += jolt() / 15 + m_shakeSwing[2];
  for (float& swing : m_shakeSwing) swing = -swing;
}

void CView::PlaceEye() {
  Matrix turn;
  turn.MakeXRotation(ViewRadians(m_latitude));
  turn.RotateY(ViewRadians(m_longitude));
  Vec3 back;
  back.Transform({0, 0, -m_distance}, turn);
  m_eye = m_at + back;

  // Never below the ground. Beside the map there is none.
  int cellX, cellZ;
  m_world->m_attr->WorldToCell(m_eye.x, m_eye.z, cellX, cellZ);
  if (m_world->m_attr->GetCell(cellX, cellZ)) {
    m_eye.y = std::min(m_eye.y, m_world->m_attr->GetHeight(m_eye.x, m_eye.z));
  }
  m_viewMatrix.MakeLookAt(m_eye, m_at, m_up);
  m_invViewMatrix.Invert(m_viewMatrix);
}

Vec3 CView::GetViewDir() const {
  Vec3 direction = m_at - m_eye;
  direction.Normalize();
  return direction;
}

void CView::Render() {
  m_isDrawnSinceShake = true;
  m_frustum.Build(m_viewMatrix);
  m_frustum.CollectLeaves(m_world->m_quadRoot);
  for (CQuadTreeNode* leaf : m_frustum.m_crossing) RenderLeaf(*leaf, true);
  for (CQuadTreeNode* leaf : m_frustum.m_inside) RenderLeaf(*leaf, false);
  CNaviMgr::GetInstance().DrawPathMarkers(m_viewMatrix);
  RenderCellMarks();
  for (const auto& object : m_world->m_objects) object->Render(m_viewMatrix);
  if (CEffectMgr* effects = CEffectMgr::GetInstance()) effects->Render();
  CRenderer::GetInstance()->m_viewDir = GetViewDir();
  m_world->m_ground->AfterRender(m_viewMatrix);
}

void CView::RenderLeaf(CQuadTreeNode& leaf, bool isCrossing) {
  const std::uint32_t frame = CRenderer::GetInstance()->m_frameCount;
  for (C3dModelInstance* model : leaf.m_models) {
    if (model->m_lastDrawnFrame == frame) continue;
    model->m_lastDrawnFrame = frame;
    const CViewFrustum::Test test = isCrossing ? m_frustum.TestBox(model->m_box) : CViewFrustum::kInside;
    model->Advance();
    if (test != CViewFrustum::kOutside) model->Render(m_viewMatrix, test == CViewFrustum::kCrossing);
  }
  m_world->m_ground->RenderCells(m_viewMatrix, leaf.m_groundRect, isCrossing);
}

void CView::RenderCellMarks() {
  const CellMarks& cursor = g_cellMarks;
  if (!cursor.isCursorHidden) {
    m_world->m_ground->DrawCellGrid(m_viewMatrix, cursor.cursorX, cursor.cursorY, Argb(cursor.cursorColor));
  }
  // Where the player has sent a companion.
  const CClientContext& context = CClientContext::GetInstance();
  for (const CClientContext::CompanionChoice& walk : {context.m_homunChoice, context.m_merChoice}) {
    if (walk.isMoveSet && walk.x != 0 && walk.y != 0) {
      m_world->m_ground->DrawCellGrid(m_viewMatrix, walk.x, walk.y, kWalkMarkColor);
    }
  }
}
