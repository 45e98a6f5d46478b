#include "actors/render_object.h"

#include <cmath>

#include "base/clock.h"
#include "render/renderer.h"

namespace {

constexpr float kPi = 3.141592f;

template <class T>
T* Bind(ResRef<T>& place, std::string_view name) {
  place = {};
  place = ResRef<T>(CResourceCache::GetInstance().Get<T>(name));
  return place.get();
}

}  // namespace

CRenderObject::CRenderObject() : m_createTick(NowMs()) {}

CRenderObject::~CRenderObject() = default;

CSprRes* CRenderObject::SetSprName(std::string_view name) { return Bind(m_sprRes, name); }

CActRes* CRenderObject::SetActName(std::string_view name) { return Bind(m_actRes, name); }

const char* CRenderObject::GetActName() const { return m_actRes ? m_actRes->GetName().c_str() : nullptr; }

void CRenderObject::SetTlvert(float x, float y) {
  m_screenX = static_cast<int>(x);
  m_screenY = static_cast<int>(y);
}

void CRenderObject::SetAction(int action, int /*speed*/, int motionType) {
  const float delay = m_actRes ? m_actRes->GetDelay(action) : 4;
  if (delay > 0) m_motionSpeed = delay;
  if (m_motionSpeed < 1) m_motionSpeed = 1;
  if (m_modifyFactorOfMotion > 0) m_motionSpeed *= m_modifyFactorOfMotion;
  m_baseAction = m_curAction = action;
  m_loopCountOfAction = m_modifyFactorOfMotion = 1;
  m_curMotion = 0;
  m_isMotionFinished = 0;
  m_isSeqRange = m_isSeqList = 0;
  m_motionType = motionType;
}

float CRenderObject::GetElapsedFrames() const { return static_cast<float>(ElapsedMs(m_stateStartTick)) / 24; }

void CRenderObject::ProcessMotion() {
  m_curAction = m_baseAction + Get8Dir(m_roty);
  if (!m_actRes) return;
  const int count = m_actRes->GetMotionCount(m_curAction);
  if (m_isMotionFinished || m_isMotionFreezed) {
    m_curMotion = std::min(m_curMotion, count - 1);
    return;
  }
  const float frames = GetElapsedFrames() / m_motionSpeed;
  m_curMotion = static_cast<int>(frames) % count;
  if (m_motionType == 1 && frames >= static_cast<float>(count)) {
    m_curMotion = count - 1;
    if (frames / static_cast<float>(count) >= m_loopCountOfAction) m_isMotionFinished = 1;
  }
}

float GetRotationDeg(float x1, float z1, float x2, float z2) {
  const float angle = std::atan2(x2 - x1, -(z2 - z1)) / kPi * 180;
  return angle >= 360 ? angle - 360 : angle < 0 ? angle + 360 : angle;
}

void CRenderObject::TurnTo(float x, float z) { m_roty = GetRotationDeg(m_pos.x, m_pos.z, x, z); }

float CRenderObject::GetDistanceTo(float x, float z) const { return std::hypot(x - m_pos.x, z - m_pos.z); }
