#include "ui/signs/actor_mark_wnd.h"

#include "actors/pc/player.h"
#include "data/client_context.h"
#include "res/bitmap_res.h"
#include "ui/interface_bitmap.h"
#include "world/world.h"

UIActorMarkWnd::UIActorMarkWnd() { Create(24, 24); }

const CGameActor* UIActorMarkWnd::FindActor() const { return CClientContext::GetInstance().FindActor(m_actorId); }

void UIActorMarkWnd::OnProcess() {
  const CGameActor* actor = FindActor();
  if (!actor || m_lastPos == Point{actor->m_screenX, actor->m_screenY}) return;
  m_lastPos = {actor->m_screenX, actor->m_screenY};
  const float scale = actor->m_lastPixelRatio;
  Move(static_cast<int>(static_cast<float>(m_lastPos.x) - static_cast<float>(ScaleToScreenWidth(5)) * scale),
       static_cast<int>(static_cast<float>(m_lastPos.y) - static_cast<float>(ScaleToScreenHeight(100)) * scale));
}

MsgArg UIEmblemWnd::SendMsg(UIWindow* /*sender*/, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg /*val4*/) {
  if (message != UM_SETINFO) return 0;
  m_actorId = static_cast<int>(val1);
  m_emblemName = CClientContext::GetInstance().GetEmblemFileName(static_cast<int>(val2), static_cast<int>(val3));
  Invalidate();
  return 0;
}

void UIEmblemWnd::OnDraw() {
  CResourceCache& files = CResourceCache::GetInstance();
  ClearDC(ToColorRef(kColorKey));
  if (m_emblemName.empty() || !files.IsExist(m_emblemName) || !CClientContext::GetInstance().IsPvpMap()) return;
  if (const auto* file = files.Get<CEmblemRes>(m_emblemName)) DrawBitmap(0, 0, &file->m_emblem, true);
}

MsgArg UIWordDisplayWnd::SendMsg(UIWindow* /*sender*/, int message, MsgArg val1, MsgArg /*val2*/, MsgArg /*val3*/,
                                 MsgArg /*val4*/) {
  if (message == UM_SETINFO) m_actorId = static_cast<int>(val1);
  return 0;
}

const CGameActor* UIWordDisplayWnd::FindActor() const {
  const CWorld* world = CWorld::GetInstance();
  const bool isOwn = static_cast<std::uint32_t>(m_actorId) == CClientContext::GetInstance().m_accountId;
  return world && isOwn ? world->m_player : UIActorMarkWnd::FindActor();
}

void UIWordDisplayWnd::OnDraw() { DrawBitmap(0, 0, GetInterfaceBitmap("유저인터페이스\\전장적표시.bmp"), true); }
