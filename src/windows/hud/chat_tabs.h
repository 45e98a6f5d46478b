#pragma once

#include <string>

#include "data/client_context.h"
#include "ui/frame_window.h"

class UIChatHisBox;

// What the main chat window shares with the histories that stand beside it.

inline constexpr int kChatTabRowHeight = 17;

// A line of UM_ADDCHATLINE or UM_ADDCHATLINE2.
struct ChatTabLine {
  explicit ChatTabLine(const UIFrameWnd::Message& message);
  bool IsFor(const SubChatWndInfo& tab) const;
  void AddTo(UIChatHisBox& history) const;

  std::string text, sender;
  ColorRef color;
  MsgArg category;
};

TransBox GetChatBackdrop(const UIWindow& window);
void ClearBehind(UIWindow& window, const UIWindow& control);  // the world shines through both

// The tabs in the window and those that stand alone, as a script for the next start.
void SaveChatTabs();
