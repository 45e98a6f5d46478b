#pragma once

#include <string>
#include <string_view>

#include "base/byte_reader.h"
#include "base/rect.h"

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
  static Point ParseCellPair(std::string_view text);  // "x/y"; -1, -1 for anything else
  static bool ParseOptionFlags(std::string_view text, bool& first, bool& second, bool& third);
  void ShowResultMessage(int code, int outputKind);
  void ClearRoute();
  bool AttachCurrentMapGrid();
  void ResumeGuide();
  void RemoveFirstPendingLink();  // of kind 200 or 201: the player has just gone through it
  void ClearPendingLinks();
  void RestoreState(ByteSpan chunk);
  void DrawPathMarkers(const Matrix& /*view*/) {}
  void OnPlayerCellChanged(int x, int y);
};
