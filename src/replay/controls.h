#pragma once

#include <string>
#include <string_view>

#include "ui/make_controls.h"

// After its command the parent is told UM_REPLAYREFRESH.
class UIReplayButton : public UIBitmapButton {
 public:
  void OnLBtnUp(int x, int y) override;
};

// Tells its parent UM_SELCHANGED.
class UIReplayListBox : public UIListBox {
 public:
  void OnLBtnDown(int x, int y) override;
};

inline constexpr Point kOutOfSight{-200, -200};

template <class T = UIBitmapButton>
T* MakeReplayButton(UIWindow& parent, std::string_view name, int id, Point at, std::string_view toolTip = {}) {
  const std::string picture = "replay_interface\\" + std::string(name);
  return MakeButton<T>(parent, {picture, {"a", "a", "b"}}, id, at.x, at.y, toolTip);
}

UIStaticText* MakeReplayInfoLine(UIWindow& parent, int x, int y, int width, int height);
