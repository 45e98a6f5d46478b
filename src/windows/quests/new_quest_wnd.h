#pragma once

#include <array>

#include "windows/items/item_base_wnd.h"

class UICheckBox;
class UIQuestInfoWnd;
class UIQuestListWnd;
class UITabControl;

// The quest window: six lists beside the quest that was chosen last, and a page of welcome.
class UINewQuestWnd : public UIItemBaseWnd {
 public:
  void OnCreate(int cx, int cy) override;
  void OnDraw() override;
  void OnProcess() override;
  void OnLBtnDown(int x, int y) override;
  bool IsAutoRefresh() const override { return true; }

  void ShowQuestInfo(int questId);
  void RefreshCurrentList();

 private:
  static constexpr int kLists = 6, kIntroTab = kLists, kFirstTabName = 2184, kTrackerSwitch = 281;

  MsgArg OnMessage(const Message& message) override;
  void OnCommand(const Command& command) override;
  void OnTakeLayout(const WndInfo& info) override;
  void OnStoreLayout(WndInfo& info) override;
  void MakeTabs();
  void ShowTab(int tab);
  void DrawBar(std::string_view name, bool isAtBottom);

  UITabControl* m_tabCtrl = nullptr;
  int m_curTab = 0;
  std::array<UIQuestListWnd*, kLists> m_panels{};
  UIQuestInfoWnd* m_infoPanel = nullptr;
  UIWindow* m_introPage = nullptr;
  UICheckBox* m_trackerCheck = nullptr;
};
