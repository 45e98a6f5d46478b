#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "data/guild_info.h"
#include "ui/frame_window.h"
#include "ui/window_id.h"

// What all pages of the guild window share. Each page is a window of its own; a tab closes it and opens another in its
// place.
class UIGuildWnd : public UIFrameWnd {
 public:
  enum Tab { kInfoTab, kMembersTab, kPositionsTab, kSkillsTab, kExpelledTab, kNoticeTab, kAllGuildsTab };

  virtual int GetTabIndex() const = 0;
  void OnDraw() override;
  void OnLBtnDown(int x, int y) override;
  void OnMouseHover(int x, int y) override;
  void OnProcess() override;

 protected:
  // What the server is asked for.
  enum Page { kSummaryPage, kMembersPage, kPositionsPage, kSkillsPage, kExpelledPage, kAllGuildsPage };
  struct MenuItem {
    std::string text;
    std::function<void()> run;
  };

  static CGuildInfo& Guild() { return CGuildInfo::GetInstance(); }
  static bool IsMaster() { return Guild().m_isMaster != 0; }
  static ColorRef Chip(int column, int row);
  static void RequestPage(Page page);

  void MakeTabs();  // first in OnCreate; asks for what every page needs
  void DrawTabs(int current);
  void DrawCutText(int x, int y, int width, std::string_view text);  // the mouse brings up the rest
  void ShowControl(UIWindow* control, bool isShown);

  virtual void Reload() {}  // the guild has changed
  virtual std::vector<MenuItem> ListMenuItems() { return {}; }
  MsgArg OnMessage(const Message& message) override;
  void OnTakeLayout(const WndInfo& info) override;
  void OnStoreLayout(WndInfo& info) override;

 private:
  struct CutLabel {
    Rect place;
    std::string text;
  };

  void SelectTab(MsgArg tab);
  void OpenContextMenu();

  std::vector<MenuItem> m_menuItems;
  std::vector<CutLabel> m_cutLabels;
};

void AddGuildPage(WindowId id, UIWindow* (*make)());
