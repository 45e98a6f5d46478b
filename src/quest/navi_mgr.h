#pragma once

#include <string>

#include "base/byte_reader.h"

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
  void ClearRoute();
  bool AttachCurrentMapGrid();
  void ResumeGuide();
  void RemoveFirstPendingLink();  // of kind 200 or 201: the player has just gone through it
  void ClearPendingLinks();
  void RestoreState(ByteSpan chunk);
  void DrawPathMarkers(const Matrix& /*view*/) {}
};
