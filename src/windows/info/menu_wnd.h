#pragma once

#include <string>
#include <vector>

#include "ui/frame_window.h"
#include "ui/window_mgr.h"

// The pop-up menu. Its owner fills it with UM_ADDITEM and UM_ADDSEPARATOR, closes the list with UM_FITMENU and is told
// the chosen item's number by UM_IMGMENU_SELECTED; an owner that is no window is the current mode.
class UIMenuWnd : public UIFrameWnd {
 public:
  static constexpr int kModeIsOwner = 260;

  void Move(int x, int y) override;
  void OnDraw() override;
  void OnProcess() override;
  void OnMouseMove(int x, int y) override { OnMouseHover(x, y); }
  void OnMouseHover(int x, int y) override;
  void OnLBtnDown(int, int) override {}  // stays where it is
  void OnLBtnUp(int x, int y) override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;

  std::vector<std::string> m_entries;  // half-rows: an item stands in two, a separator ("-") in one
  int m_rowHeight = 14;
  int m_hovered = -1;  // half-row
  int m_ownerId = kModeIsOwner;

 private:
  bool IsSeparator(int entry) const { return m_entries[entry] == "-"; }
  int HitTestEntry(int x, int y) const;
  void FitToEntries();
};
