#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "base/color.h"
#include "base/math3d.h"
#include "base/single.h"

// Something that takes a while: a status, or a skill that rests.
struct CoolTimer {
  std::uint32_t start = 0, duration = 0;
  std::uint32_t elapsed = 0;  // at the start
  float x = 0, y = 0;         // where it was drawn last

  std::uint32_t GetEnd() const { return start + duration - elapsed; }
  float GetPart(std::uint32_t now) const;  // of it that is over, 0 to 1
};

// Whether the status icons show their sweeps.
enum DrawingMode { kDrawsAll, kDrawsNoSweeps };
inline DrawingMode g_drawingMode = kDrawsAll;

// Sweeps over icons that show how much of a time is over.
class CCooltimerMgr : public Single<CCooltimerMgr> {
 public:
  void StartTimer(int key, std::uint32_t duration, std::uint32_t start, std::uint32_t elapsed);
  void RemoveTimer(int key) { m_timers.erase(key); }
  CoolTimer* FindTimer(int key);

  // Collects triangles around the middle of an icon; they are drawn by Flush or dropped by Discard.
  void DrawSweep(CoolTimer& timer, float x, float y, float halfWidth, float halfHeight, Argb color);
  void Flush();
  void Discard() { m_triangles.clear(); }

 private:
  struct Triangle {
    Vec2 corners[3];
    Argb color;
  };
  std::map<int, CoolTimer> m_timers;
  std::vector<Triangle> m_triangles;
};
