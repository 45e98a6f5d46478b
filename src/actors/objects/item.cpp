#include "actors/objects/item.h"

#include "world/actor_pick.h"

namespace {

constexpr float kItemPriority = 300;

}  // namespace

CItem::CItem() { m_isPickable = 1; }

bool CItem::OnProcess() { return true; }

void CItem::AddPickRect(const PickRect& rect, float x, float y) {
  auto entry = std::make_unique<PickEntry>();
  entry->x0 = static_cast<float>(rect.left), entry->x1 = static_cast<float>(rect.right);
  entry->y0 = static_cast<float>(rect.top), entry->y1 = static_cast<float>(rect.bottom);
  entry->z0 = entry->z1 = kItemPriority + m_lastPixelRatio;
  entry->id = static_cast<int>(m_objectId);
  entry->kind = 1;
  g_actorPickRoot.Insert(std::move(entry));
  SetTlvert(x, y);
}
