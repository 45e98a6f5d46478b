#include "actors/objects/mouse_pointer.h"

#include "base/clock.h"
#include "base/trunc_int.h"
#include "world/world.h"

CMousePointer::CMousePointer() {
  m_isOnTop = 1;
  m_isVisible = 0;
  m_stateStartTick = NowMs();
  SetSpriteFiles(SpriteFiles::Load("cursors"));
  CRenderObject::SetAction(3, 2, 0);
}

bool CMousePointer::OnProcess() {
  m_curAction = m_baseAction;
  m_curMotion = TruncInt(GetElapsedFrames() / m_motionSpeed) % GetMotionCount();
  if (m_showTicks != 0 && --m_showTicks == 0) m_isVisible = 0;
  return true;
}

MsgArg CMousePointer::SendMsg(CGameObject* /*sender*/, int message, MsgArg a, MsgArg b, MsgArg /*c*/, MsgArg /*d*/) {
  if (message == kShowAt) {
    const auto [x, z] = *FromMsgArg<const Vec2>(a);
    m_pos = {x, CWorld::GetInstance()->m_attr->GetHeight(x, z), z};
    m_isVisible = 1;
    m_showTicks = 0;
    m_argb = b ? 0xFFFF0000 : 0xFFFFFFFF;
  } else if (message == kHideIn && a != 0) {
    m_showTicks = static_cast<int>(a);
  } else if (message == kHideIn) {
    m_isVisible = 0;
  }
  return 0;
}
