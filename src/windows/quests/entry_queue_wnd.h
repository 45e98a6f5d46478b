#pragma once

#include <array>
#include <map>
#include <string>
#include <string_view>

#include "quest/entry_queue_mgr.h"
#include "ui/frame_window.h"
#include "ui/lists/list_box.h"

class UIStaticText;

// Battles by name. A click tells the parent UM_LINESELECTED.
class UIEntryQueueListBox : public UIListBox {
 public:
  void OnLBtnUp(int x, int y) override;
  using UIListBox::AddItem;
  void AddItem(std::string_view text, int id);  // a name that is taken gets no second line
  int GetItemId(int line) const;                // -1: none

 private:
  std::map<std::string, int> m_ids;
};

// The battles that there are, and the three ways to apply for one.
class UIEntryQueueWnd : public UIFrameWnd {
 public:
  void OnCreate(int cx, int cy) override;
  void OnDraw() override;
  void ShowEntry(const EntryQueueInfo& battle);

  UIEntryQueueListBox* m_listBox = nullptr;

 private:
  enum Button { kBtnAlone, kBtnWithParty, kBtnWithGuild, kBtnHelp, kBtnDone };
  static constexpr int kFacts = 7;

  MsgArg OnMessage(const Message& message) override;
  void OnCommand(const Command& command) override;
  void Apply(CEntryQueueMgr::Applicant kind, int question);

  std::array<UIStaticText*, kFacts> m_values{};
  const EntryQueueInfo* m_shown = nullptr;
};
