#pragma once

#include <cstdint>
#include <vector>

class C3dAttr;

struct PathCell {
  int x = 0, y = 0;
  int dir = 0;             // of the step into this cell: 0 is +y, then on over -x
  std::uint32_t time = 0;  // of the server's clock, on arrival
};

class CPathInfo {
 public:
  // Where the actor stands at a time. Times may not go back from one call to the next. Both give the segment's number,
  // -1 after the end.
  int GetPosition(std::uint32_t time, float& x, float& y, int& dir);
  int GetNextCell(std::uint32_t time, std::uint32_t& arrival, int& x, int& y) const;
  std::uint32_t GetEndTime() const { return m_cells.empty() ? 0 : m_cells.back().time; }
  std::uint32_t GetDuration() const { return m_cells.empty() ? 0 : m_cells.back().time - m_cells.front().time; }

  std::vector<PathCell> m_cells;
  int m_cursor = 0;
  float m_startX = 0, m_startY = 0;  // the exact place that the first step starts from
};

struct PathNode {
  int x = 0, y = 0;
  PathNode* parent = nullptr;
  int g = 0, f = 0;
  int state = 0;  // 0 new, 1 open, 2 closed
  int dir = 0;
  int heapPlace = -1;  // in the open list
};

// Finds ways over a map's cells. The global planner serves all actors from a fixed pool of nodes; the route guide's
// own planner has one for the whole map.
class CPathPlanner {
 public:
  explicit CPathPlanner(bool isUnbounded = false);
  static CPathPlanner& GetInstance();

  void Reset();
  // False leaves the path's cells alone: no way, or nothing to walk.
  bool FindPath(std::uint32_t startTime, int startX, int startY, int startSubX, int startSubY, int goalX, int goalY,
                int msPerCell, CPathInfo& path);
  bool CanStep(int x, int y, int nextX, int nextY) const;
  PathNode* GetNode(int x, int y);
  PathNode* FindNode(int x, int y);
  void SetNode(PathNode* node);
  int Estimate(int x, int y) const;

  C3dAttr* m_attr = nullptr;

 private:
  static constexpr int kPoolSize = 150;
  int GetKey(int x, int y) const;
  PathNode*& GetSlot(int key);
  bool Relax(PathNode& from, int x, int y, int cost, int dir);
  void BuildPath(const PathNode& goal, std::uint32_t startTime, int startSubX, int startSubY, int msPerCell,
                 CPathInfo& path) const;
  void PushOpen(PathNode* node);
  PathNode* PopOpen();
  void SiftUp(std::size_t place, PathNode* node);

  int m_goalX = 0, m_goalY = 0;
  int m_nodeCount = 0;
  bool m_unbounded;
  std::vector<PathNode> m_pool;
  std::vector<PathNode*> m_nodes;  // hash table of the cells touched in this search
  std::vector<PathNode*> m_open;   // heap, the smallest f on top
};
