#pragma once

#include <memory>
#include <vector>

enum PickKind : int { kPickActor, kPickItem, kPickSkillUnit, kPickPet, kPickCompanion };

// Something on the screen that the mouse may pick. The higher z0 + z1 wins.
struct PickEntry {
  float x0 = 0, y0 = 0, z0 = 0;
  float x1 = 0, y1 = 0, z1 = 0;
  int id = 0;
  int code = 0;
  PickKind kind = kPickActor;
  int extra = 0;
};

// A tree over the screen. Objects put in where they are while they are drawn; the next frame's input asks.
class CActorPickNode {
 public:
  virtual ~CActorPickNode() = default;
  void Build(int depth, int x0, int y0, int x1, int y1);
  void Insert(const PickEntry& entry);
  const PickEntry* FindAt(float x, float y) const;  // until the tree changes
  void Clear();

 private:
  int GetQuarter(int x, int y) const;

  int m_x0 = 0, m_y0 = 0, m_x1 = 0, m_y1 = 0;
  std::unique_ptr<CActorPickNode> m_children[4];  // top-left, top-right, bottom-right, bottom-left
  std::vector<PickEntry> m_entries;
};

extern CActorPickNode g_actorPickRoot;
