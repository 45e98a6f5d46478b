#include "actors/objects/item.h"

#include "actors/actor_messages.h"
#include "app/messages.h"
#include "base/clock.h"
#include "base/trunc_int.h"
#include "data/client_context.h"
#include "data/items/item_info.h"
#include "game/game_mode.h"
#include "world/actor_pick.h"
#include "world/world.h"

CItem::CItem() {
  m_isPickable = m_hasShadow = 1;
  m_overrideArgb = 0xFFFFFF00;  // the glint
}

MsgArg CItem::SendMsg(CGameObject* /*sender*/, int message, MsgArg a, MsgArg /*b*/, MsgArg /*c*/, MsgArg /*d*/) {
  if (message == AM_APPEAR) Appear(*FromMsgArg<const GroundItemInfo>(a));
  return 0;
}

void CItem::Appear(const GroundItemInfo& record) {
  constexpr float kDropHeight = 15;
  m_objectId = record.objectId;
  m_pos = GetGameMode()->GetWorldPosOfSubCell({record.x, record.y, record.subX, record.subY});
  m_isFalling = record.isFalling;
  if (m_isFalling) {
    m_pos.y -= kDropHeight;
    m_fallSpeed = -0.6f;
  }
  m_fallStartY = m_pos.y;

  ITEM_INFO item;
  item.m_itemName = std::to_string(record.itemId);
  item.m_isIdentified = m_isIdentified = record.isIdentified;
  SetSpriteFiles(SpriteFiles::Load(CClientContext::GetItemSpriteName(item.m_itemName, record.isIdentified)));
  m_itemId = record.itemId;
  m_amount = record.amount;
  m_itemId16 = static_cast<std::uint16_t>(record.itemId);
  m_itemExtra = record.extra;
  m_itemText = FormatMsg(kTextNameAndCount, item.GetDisplayName(), record.amount);
  m_stateStartTick = NowMs();
}

bool CItem::OnProcess() {
  const float age = GetElapsedFrames();
  m_isOverrideArgb = TruncInt(age) % 92 >= 90;
  if (m_isFalling) {
    m_pos.y = m_fallStartY + age * (m_fallSpeed + age * 0.083f);
    const float ground = CWorld::GetInstance()->m_attr->GetHeight(m_pos.x, m_pos.z);
    if (ground < m_pos.y) {
      m_pos.y = ground;
      m_isFalling = 0;
    }
  }
  return true;
}

void CItem::Render(const Matrix& view) {
  if (!m_isVisible) return;
  RenderShadow(view, 0.4f * m_zoom);
  RenderBody(view, false);
}

void CItem::AddPickRect(const PickRect& rect, float x, float y) {
  constexpr float kPriority = 300;
  constexpr int kLeastSize = 34;
  if (m_isPickable) {
    PickEntry entry = rect.MakeEntry(kPriority, kLeastSize);
    entry.id = static_cast<int>(m_objectId);
    entry.code = kPickCode;
    entry.kind = kPickItem;
    g_actorPickRoot.Insert(entry);
  }
  SetTlvert(x, y);
}
