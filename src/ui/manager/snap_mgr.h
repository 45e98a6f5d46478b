#pragma once

#include <array>
#include <list>
#include <memory>
#include <vector>

#include "base/rect.h"

class UIFrameWnd;

// The four edges of a rectangle: where each lies, and from where to where it runs.
struct SnapEdges {
  struct Edge {
    int at = 0, from = 0, to = 0;
  };
  Edge left, right, top, bottom;

  void Set(int x, int y, int w, int h);
  void Mirror();                                       // a frame that is snapped to from inside
  Point GetSnapOffset(const SnapEdges& moving) const;  // what puts the moving one flush against this one
};

struct SnapObject {
  enum Side { kNone = -1, kLeft, kTop, kRight, kBottom };

  Side TouchSide(const SnapObject& other) const;
  void Unlink(SnapObject* other);
  void Link(SnapObject* other, Side side);

  UIFrameWnd* m_wnd = nullptr;
  std::array<std::list<SnapObject*>, 4> m_links;  // by side
  int m_visited = 0;
};

// Windows that touch each other move together with the anchor, the basic information window.
class CSnapMgr {
 public:
  static CSnapMgr& GetInstance();

  void AddAnchor(UIFrameWnd* window);
  void Add(UIFrameWnd* window);
  void Remove(UIFrameWnd* window);
  void DeleteAll();
  bool IsRegistered(const UIFrameWnd* window) const;
  bool IsAnchor(const UIFrameWnd* window) const;
  bool IsInAnchorGroup(const UIFrameWnd* window) const;
  bool AreLinked(const UIFrameWnd* a, const UIFrameWnd* b) const;
  void BeginGroupMove(UIFrameWnd* window);
  Point SnapGroup(UIFrameWnd* window, int dx, int dy);
  void MoveGroup(UIFrameWnd* window, int dx, int dy);
  void Relink(UIFrameWnd* window);
  // Makes room for a window that has grown, or closes the gap below one that has shrunk.
  void MoveChain(UIFrameWnd* window, int dx, int dy, int side);

 private:
  using Objects = std::vector<SnapObject*>;

  SnapObject* Find(const UIFrameWnd* window) const;
  Objects Collect(SnapObject* from, int side = SnapObject::kNone) const;
  Objects GetGroupOf(const UIFrameWnd* anchor) const;
  int GetChainHeight(const SnapObject& start, int side) const;

  SnapObject* m_anchor = nullptr;
  std::list<std::unique_ptr<SnapObject>> m_objects;
};
