#pragma once

#include <string>
#include <string_view>

#include "ui/frame_window.h"

class UITextViewer;

// The player's place in the queue for a battle. He stays in the queue when he closes it.
class UIEntryQueueStandByWnd : public UIFrameWnd {
 public:
  void OnCreate(int cx, int cy) override;
  void OnDraw() override;
  void SetInfo(std::string_view name, int playersNeeded, int position);

  std::string m_battleName;
  int m_playersNeeded = 0, m_position = 0;

 private:
  enum Button { kBtnWithdraw, kBtnDone };

  void OnCommand(const Command& command) override;

  UITextViewer* m_viewer = nullptr;
};
