#pragma once

#include <string>

struct Matrix;

// Where a link in a text leads to.
struct NaviRequest {
  std::string mapName;
  int kind = 0, options = 0, noWindow = 0;
  int x = 0, y = 0;
  int targetId = 0;
};

// The route guide. Its marks lie on the ground while it leads somewhere.
class CNaviMgr {
 public:
  static CNaviMgr& GetInstance() {
    static CNaviMgr instance;
    return instance;
  }
  bool NavigateTo(const NaviRequest& /*request*/) { return false; }
  void DrawPathMarkers(const Matrix& /*view*/) {}
};
