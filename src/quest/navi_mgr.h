#pragma once

struct Matrix;

// The route guide. Its marks lie on the ground while it leads somewhere.
class CNaviMgr {
 public:
  static CNaviMgr& GetInstance() {
    static CNaviMgr instance;
    return instance;
  }
  void DrawPathMarkers(const Matrix& /*view*/) {}
};
