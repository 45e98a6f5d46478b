#pragma once

#include <array>
#include <vector>

#include "ui/chat_wnd.h"

class UIChatEditCtrl;
class UIChatHisBox;
class UITabControl;
class UIWhisperEditCtrl;
struct ChatTabLine;
struct SubChatWndInfo;

// The main chat window: a history for each tab, and the line in which the player types. It lasts from map to map.
class UINewChatWnd : public UIChatWnd {
 public:
  // Its own buttons.
  enum Button { kBtnAddTab = 1000, kBtnRemoveTab, kBtnFilter, kBtnSecondHistory, kBtnNames, kBtnChatMode };

  void OnCreate(int cx, int cy) override;
  void OnDestroy() override;
  void OnProcess() override;
  void OnDraw() override;
  void OnMove() override;
  void OnGlobalMouseMove(int x, int y) override;
  void SetShow(int show) override;
  bool GetTransBox(TransBox& box) override;

  UIEditCtrl* GetInputEdit() const override;
  UIEditCtrl* GetWhisperNameBox() const override;
  void ToggleInputLine() override;
  void LayOutInputLine() override;
  void SaveChatLog() override;

  SubChatWndInfo& GetCurrentTab() const;
  UIChatHisBox& GetHistory(int tab) const { return *m_histories[tab]; }
  void TakeTabBack(int index, const UIChatHisBox& lines);  // one that stood alone

 private:
  MsgArg OnMessage(const Message& message) override;
  void OnCommand(const Command& command) override;

  void MakeTabRow();
  void MakeInputLine();
  void OpenCompanions();
  void SetHeight(int height);
  void SetSizeState(int state);
  void TakeNextSize();
  void ToggleSecondHistory();

  void AddLine(const ChatTabLine& line);
  void OnEnter(const Message& message);
  void SendLine();
  void OpenNameList();
  void ChooseWhisperName(MsgArg entry);
  void ShowWhisperName(MsgArg index);

  UIChatHisBox& MakeHistory();
  UIChatHisBox& AppendTab(const SubChatWndInfo& tab);
  void AddNewTab();
  void RemoveCurrentTab();
  void DetachCurrentTab(Point mouse);
  void ListTabs(int chosen);
  void ShowCurrentTab();

  UITabControl* m_tabs = nullptr;
  std::vector<UIChatHisBox*> m_histories;  // in the order of the tabs, which are m_subChatWndOn from 0 up
  UIChatEditCtrl* m_input = nullptr;
  UIWhisperEditCtrl* m_nameBox = nullptr;
  UIWindow* m_namesButton = nullptr;
  std::array<UIBitmapButton*, 3> m_modeButtons{};  // that of the chat mode is shown
  MsgArg m_offeredNames = 0;                       // in the open list
  bool m_isTabDragged = false;
};
