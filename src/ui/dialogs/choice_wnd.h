#pragma once

#include <span>
#include <string_view>

#include "ui/frame_window.h"
#include "ui/make_controls.h"

// The values of MM_RESTART.
inline constexpr int kAtSavePoint = 0, kWithOtherCharacter = 1;

// Large buttons below each other. A click closes the window and asks the game mode for something.
class UIChoiceWnd : public UIFrameWnd {
 public:
  struct Choice {
    std::string_view bitmap;
    int id, y;
    int message = 0, value = 0;  // none: only closes
  };

  void OnCreate(int cx, int cy) override;
  void OnDraw() override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;

 protected:
  UIChoiceWnd(std::span<const Choice> choices, int defaultId, std::string_view background);

 private:
  std::span<const Choice> m_choices;
  std::string_view m_background;
};

inline constexpr ButtonEndings kChoiceEndings{"a", "b", "c"};
