#include "world/actor_pick.h"

CActorPickNode g_actorPickRoot;

namespace {

enum Quarter { kTopLeft, kTopRight, kBottomRight, kBottomLeft };

}  // namespace

void CActorPickNode::Build(int depth, int x0, int y0, int x1, int y1) {
  Clear();
  m_x0 = x0;
  m_y0 = y0;
  m_x1 = x1;
  m_y1 = y1;
  if (depth <= 0) return;
  const int middleX = (x0 + x1) / 2, middleY = (y0 + y1) / 2;
  for (auto& child : m_children) child = std::make_unique<CActorPickNode>();
  m_children[kTopLeft]->Build(depth - 1, x0, y0, middleX, middleY);
  m_children[kTopRight]->Build(depth - 1, middleX + 1, y0, x1, middleY);
  m_children[kBottomRight]->Build(depth - 1, middleX + 1, middleY + 1, x1, y1);
  m_children[kBottomLeft]->Build(depth - 1, x0, middleY + 1, middleX, y1);
}

int CActorPickNode::GetQuarter(int x, int y) const {
  const bool isLower = y > (m_y0 + m_y1) / 2;
  if (x > (m_x0 + m_x1) / 2) return isLower ? kBottomRight : kTopRight;
  return isLower ? kBottomLeft : kTopLeft;
}

void CActorPickNode::Insert(const PickEntry& entry) {
  const int x = static_cast<int>(entry.x0), y = static_cast<int>(entry.y0);
  CActorPickNode* leaf = this;
  while (leaf->m_children[0]) leaf = leaf->m_children[leaf->GetQuarter(x, y)].get();
  leaf->m_entries.push_back(entry);
}

const PickEntry* CActorPickNode::FindAt(float x, float y) const {
  if (m_children[0]) {
    const int first = GetQuarter(static_cast<int>(x), static_cast<int>(y));
    if (const PickEntry* found = m_children[first]->FindAt(x, y)) return found;
    for (int i = 0; i < 4; ++i) {
      if (i == first) continue;
      if (const PickEntry* found = m_children[i]->FindAt(x, y)) return found;
    }
    return nullptr;
  }
  const PickEntry* best = nullptr;
  float bestScore = 0;
  for (const PickEntry& entry : m_entries) {
    const float score = entry.z0 + entry.z1;
    if (entry.x0 < x && x < entry.x1 && entry.y0 < y && y < entry.y1 && score > bestScore) {
      best = &entry;
      bestScore = score;
    }
  }
  return best;
}

void CActorPickNode::Clear() {
  m_entries.clear();
  for (auto& child : m_children) child.reset();
}
