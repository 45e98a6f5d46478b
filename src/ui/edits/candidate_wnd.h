#pragma once

#include <string>
#include <vector>

#include "ui/frame_window.h"

struct WindowSpec;

// A page of the words that the input method offers, at most nine: side by side, in Japanese one under the other.
class UICandidateWnd : public UIFrameWnd {
 public:
  static WindowSpec GetSpec();
  void OnDraw() override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;

  std::vector<std::string> m_candidates;
  int m_selection = 0;             // on this page
  int m_page = 0, m_lastPage = 0;  // from 0

 private:
  std::string GetEntry(int index) const;
  int GetCount() const { return static_cast<int>(m_candidates.size()); }
  void FitToEntries();
  void DrawRow(bool isSelectionRed);
  void DrawColumn();
  void DrawArrow(int x, int towards, bool isUsable);
};
