#include "actors/objects/unmade_objects.h"

#include <algorithm>

#include "actors/actor_messages.h"
#include "actors/npc/npc.h"
#include "actors/pc/pc.h"
#include "base/clock.h"
#include "base/trunc_int.h"
#include "data/client_context.h"
#include "data/jobs/job_rules.h"
#include "game/game_mode.h"
#include "world/ground.h"
#include "world/world.h"

namespace {

constexpr float kDigitStartZoom = 5;

}  // namespace

CBlowEffect::CBlowEffect() {
  SetSpriteFiles(SpriteFiles::Load("이팩트\\이팩트"));
  CRenderObject::SetAction(0, 4, 0);
}

MsgArg CBlowEffect::SendMsg(CGameObject* /*sender*/, int message, MsgArg a, MsgArg b, MsgArg /*c*/, MsgArg /*d*/) {
  if (message != AM_INIT) return 0;
  m_pos = *FromMsgArg<const Vec3>(a);
  m_isVisible = 1;
  m_argb = b ? 0xFFFF0000 : 0xFFFFFFFF;
  m_stateStartTick = NowMs();
  return 0;
}

bool CBlowEffect::OnProcess() {
  const int frame = TruncInt(GetElapsedFrames() / m_motionSpeed);
  m_curAction = m_baseAction;
  m_curMotion = frame % GetMotionCount();
  PlayMotionSounds();
  return frame < GetMotionCount();
}

CNumEffect::CNumEffect() {
  SetSpriteFiles(SpriteFiles::Load("이팩트\\숫자"));
  CRenderObject::SetAction(0, 4, 0);
  m_isOnTop = 1;
}

MsgArg CNumEffect::SendMsg(CGameObject* /*sender*/, int message, MsgArg a, MsgArg b, MsgArg c, MsgArg /*d*/) {
  if (message != AM_INIT) return 0;
  m_pos = *FromMsgArg<const Vec3>(a) - Vec3{0, 12, 0};
  m_startY = m_pos.y;
  m_isVisible = 1;
  m_curMotion = b >= 0 && b <= 9 ? static_cast<int>(b) : 0;
  m_zoom = kDigitStartZoom;
  m_sprShift = static_cast<int>(c);
  m_stateStartTick = NowMs();
  return 0;
}

bool CNumEffect::OnProcess() {
  const float age = GetElapsedFrames();
  m_curAction = m_baseAction;
  m_pos.y = m_startY - 0.18f * age;
  SetAlpha(255 - 2 * age);
  m_zoom = std::max(kDigitStartZoom - 0.24f * age, 1.f);
  return age <= 120;
}

CGndRiser::~CGndRiser() {
  if (m_duration != 0) SetBump(0);
}

MsgArg CGndRiser::SendMsg(CGameObject* sender, int message, MsgArg a, MsgArg b, MsgArg c, MsgArg d) {
  if (message != AM_INIT) return CAbleToMakeEffect::SendMsg(sender, message, a, b, c, d);
  m_pos = *FromMsgArg<const Vec3>(a);
  m_isVisible = 0;
  m_stateStartTick = NowMs();
  m_duration = 30;
  const Point cell = GetGameMode()->GetCellPos(m_pos.x, m_pos.z);
  m_groundCell = {cell.x / 2, cell.y / 2};
  return 0;
}

bool CGndRiser::OnProcess() {
  constexpr float kRise = 15;
  const float age = GetElapsedFrames(), sinking = age - kRise;
  if (age > static_cast<float>(m_duration)) return false;
  SetBump((sinking <= 0 ? -age * age : sinking * sinking - kRise * kRise) / 25);
  return true;
}

void CGndRiser::SetBump(float offset) const {
  const CWorld* world = CWorld::GetInstance();
  if (world && world->m_ground) world->m_ground->AdjustCell(offset, m_groundCell.x, m_groundCell.y);
}

std::unique_ptr<CGameActor> NewSpriteActor(int job) {
  if (CClientContext::IsPlayerJob(job)) return std::make_unique<CPc>();
  if (job >= kPortalJob && job != 1000) return std::make_unique<CNpc>();
  return nullptr;
}
