#pragma once

#include <string>
#include <vector>

#include "ui/frame_window.h"

class UIEditCtrl;

// For tests: sees each line on its way to the main chat window. The kind is kChatLine or kChatLine2.
inline void (*g_chatLineHook)(int kind, const char* text, ColorRef color, int category) = nullptr;

// A window that keeps what was said in it.
class ChatLogKeeper {
 public:
  virtual ~ChatLogKeeper() = default;
  virtual void SaveChatLog() = 0;
  virtual void SaveReportLog() {}  // for the game masters
};

// What the window manager asks of the main chat window (kWndNewChat), which the HUD builds upon it.
class UIChatWnd : public UIFrameWnd, public ChatLogKeeper {
 public:
  virtual UIEditCtrl* GetInputEdit() const = 0;
  virtual UIEditCtrl* GetWhisperNameBox() const = 0;
  virtual void ToggleInputLine() = 0;
  virtual void LayOutInputLine() = 0;  // after UIWindowMgr::m_chatInputShown has changed

  std::vector<std::string> m_whisperNames;  // written to lately
  std::size_t m_whisperNameIndex = 0;       // their count: none is chosen
};
