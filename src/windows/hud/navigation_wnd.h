#pragma once

#include <string>

#include "ui/frame_window.h"

class UICheckBox;
class UIEditCtrl;
class UIListBoxNavi;
class UINewComboBoxCtrl;

// The route guide's window: a search, what it has found or the steps of the route, and a panel about one of them. All
// that it shows is CNaviMgr's, which outlives it when the map changes.
class UINavigationWnd : public UIFrameWnd {
 public:
  static constexpr Size kSize{375, 179};

  void FillResultList();
  void SyncWithNaviMgr();
  void UpdateStatusText(int displayMode);
  void OnOpened();

 private:
  enum Control { kBtnSearch = 1000, kBtnGuide, kList, kFirstOption };

  void OnCreate(int cx, int cy) override;
  void OnProcess() override;
  void OnDraw() override;
  void OnLBtnDown(int x, int y) override;
  MsgArg OnMessage(const Message& message) override;
  void OnCommand(const Command& command) override;

  void FillRouteList();
  void ApplyCompact();
  void Search();
  void Choose(int line);
  void StartGuide();
  void AskToClose();
  void DrawMap();
  void DrawInfoLines();

  UINewComboBoxCtrl* m_filter = nullptr;
  UIEditCtrl* m_searchLine = nullptr;
  UIListBoxNavi* m_list = nullptr;
  UICheckBox* m_options[3] = {};
  std::string m_shownQuery;  // in the search line until the player types another one
  std::string m_status[2];
  bool m_listsRoute = false;
  bool m_wasEntered = false;  // Enter empties a line after its window has heard of it
  int m_motion = 0;           // of the sprite in the panel
};
