#include "actors/pc/pc_copies.h"

#include "app/client_info.h"
#include "app/messages.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "effects/effect_id.h"

CPcCopy::CPcCopy(const CPc& source) {
  m_hasShadow = 0;
  m_stateStartTick = NowMs();
  SetSex(source.m_sex);
  // Set plainly: SetJob and its kin would load a look that is replaced below, and end the player's wait for an item.
  m_job = source.GetEffectiveJob();
  m_isRiding = source.m_isRiding;
  m_jobOverrideTop = source.GetJobOverride();
  m_pos = source.m_pos;
  m_lastPixelRatio = source.m_lastPixelRatio;
  m_zoom = source.m_zoom;
  m_sprShift = source.m_sprShift;
  m_sprAngle = source.m_sprAngle;
  m_depthShift = source.m_depthShift;
  m_baseAction = source.m_baseAction;
  m_curAction = source.m_curAction;
  m_curMotion = source.m_curMotion;
  m_isOnTop = source.m_isOnTop;
  m_isLieOnGround = source.m_isLieOnGround;
  m_isOverrideArgb = source.m_isOverrideArgb;
  m_effectState = source.m_effectState;
  CopyLookOf(source);
  m_lookId1 = source.GetLookId1();
  SetGid(source.m_gid);
}

MsgArg CPcCopy::SendMsg(CGameObject* sender, int message, MsgArg a, MsgArg b, MsgArg c, MsgArg d) {
  switch (message) {
    case AM_BLUR_SET_COLOR:
      SetArgb(180, static_cast<int>(a), static_cast<int>(b), static_cast<int>(c));
      m_fadeStep = 0x08000000;
      break;
    case AM_BLUR_SET_ALPHA:
      m_argb &= static_cast<std::uint32_t>(a) << 24 | 0xFFFFFF;
      m_fadeStep = static_cast<std::uint32_t>(b) << 24;
      break;
    case AM_BLUR_SET_FADE:
      break;
    case AM_BLUR_FREEZE:
      m_isMotionFreezed = 1;
      break;
    default:
      return CPc::SendMsg(sender, message, a, b, c, d);
  }
  return 0;
}

bool CPcCopy::Fade(bool isStepDue) {
  if (m_argb < m_fadeStep) return false;
  if (isStepDue) m_argb -= m_fadeStep;
  return true;
}

void CPcCopy::Render(const Matrix& view) {
  if (IsConcealed()) return;
  if (!m_isVisible) return ProjectToScreen(view);
  if (g_serviceType == kServiceTaiwan && IsAdminAccount(m_gid) && !CClientContext::GetInstance().IsMyActorId(m_gid))
    return;
  if (m_stateId != kStateSit && m_stateId != kStateDead) RenderShadow(view, m_zoom);
  if (!m_isVisibleBody) return ProjectToScreen(view);
  if (IsSecondOperatorAccount(m_gid)) {
    RenderSingleLayer(view);
  } else {
    RenderLayers(view, false);
  }
}

bool CHalluPC::OnProcess() {
  constexpr int kHoldFrames = 105, kBurstFrame = 110;
  ++m_frameCount;
  if (!Fade(m_frameCount > kHoldFrames && m_frameCount % 4 == 0)) return false;
  if (m_frameCount == kBurstFrame) LaunchEffect(kEffectGroundPuffs);
  return true;
}

bool CHalluPC2::OnProcess() {
  ++m_frameCount;
  return Fade();
}

MsgArg CHalluPC2::SendMsg(CGameObject* sender, int message, MsgArg a, MsgArg b, MsgArg c, MsgArg d) {
  if (message == AM_BLUR_SET_COLOR) {
    a = 255;
    b = c = 55;
  }
  return CPcCopy::SendMsg(sender, message, a, b, c, d);
}

void CHalluPC2::Render(const Matrix& view) {
  if (IsConcealed()) return;
  if (m_isVisible && m_isVisibleBody) {
    RenderLayers(view, true);
  } else {
    ProjectToScreen(view);
  }
}
