// The table of positions. The master edits it in place; the rows that he has touched are collected until OK.
#include <algorithm>
#include <cstdlib>
#include <iterator>
#include <utility>

#include "app/modes/mode_messages.h"
#include "base/text.h"
#include "ui/ask_mode.h"
#include "ui/edits/edit_ctrl_var_id.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"
#include "windows/guild/guild_list_wnd.h"
#include "windows/guild/windows.h"

namespace {

class UIGuildPositionManageWnd : public UIGuildListWnd {
  static constexpr int kRows = 11, kPitch = 19, kTop = 65;
  static constexpr Column kColumns[] = {{50, 510}, {142, 511}, {60, 512}, {60, 513}, {60, 514}};
  static constexpr int kNameX = 59, kInviteX = 202, kPunishX = 263, kTributeX = 324;
  static constexpr int kNameEdit = 231, kTributeEdit = 232;

  struct Editors {
    UIEditCtrl *name, *tribute;
    UICheckBox *invite, *punish;
  };

  int GetTabIndex() const override { return kPositionsTab; }
  int CountEntries() const override { return static_cast<int>(m_positions.size()); }

  void OnCreate(int cx, int cy) override {
    MakeTabs();
    RequestPage(kPositionsPage);
    for (int row = 0; IsMaster() && row < kRows; ++row) MakeEditors(kTop + kPitch * row);
    m_okButton = MakeButton(*this, "btn_ok", kBtnOk, cx - 61, cy - 23);
    m_enterId = kBtnOk;
    MakeRows({.top = kTop,
              .pitch = kPitch,
              .visibleLines = kRows,
              .barTop = 41,
              .barLength = cy - 70,
              .columns = kColumns,
              .gridRows = kRows + 1,
              .gridHeight = cy - 88},
             0);
  }

  void MakeEditors(int y) {
    const Editors editors{MakeEdit<UIEditCtrlVarId>(*this, kNameX, y + 1, 138, 16, 30, 242),
                          MakeEdit<UIEditCtrlVarId>(*this, kTributeX, y + 1, 26, 16, 2, 242),
                          MakeCheckBox(*this, {}, kCheckBox, kInviteX, y + 3),
                          MakeCheckBox(*this, {}, kCheckBox, kPunishX, y + 3)};
    editors.name->m_id = kNameEdit;
    editors.tribute->m_id = kTributeEdit;
    m_editors.push_back(editors);
  }

  GuildPosition* GetPosition(int index) { return index >= 0 && index < CountEntries() ? &m_positions[index] : nullptr; }

  // News of the guild doesn't undo what the master has changed so far, unless the position is gone. What he is typing
  // goes to its own row before that has another place.
  void Reload() override {
    constexpr auto kId = &GuildPosition::m_positionId;
    if (!std::ranges::equal(m_positions, Guild().m_positionList, {}, kId, kId)) FinishTyping();
    const auto changed = std::exchange(m_pendingPositions, {});
    m_positions.assign(Guild().m_positionList.begin(), Guild().m_positionList.end());
    for (GuildPosition& position : m_positions) {
      const auto change = changed.find(position.m_positionId);
      if (change != changed.end()) m_pendingPositions[position.m_positionId] = position = change->second;
    }
    UIGuildListWnd::Reload();
  }

  void PlaceControls() override {
    for (int index = GetTopLine(); const auto& [name, tribute, invite, punish] : m_editors) {
      const GuildPosition* position = GetPosition(index++);
      for (UIWindow* control : std::initializer_list<UIWindow*>{name, tribute, invite, punish}) {
        ShowControl(control, position);
      }
      name->m_disabled = tribute->m_disabled = !position;
      if (!position) continue;
      // News of the guild doesn't take away what is being typed.
      if (!name->IsFocused()) name->SetText(position->m_name);
      if (!tribute->IsFocused()) tribute->SetText(std::to_string(position->m_tribute));
      invite->SetState(position->m_canInvite != 0);
      punish->SetState(position->m_canPunish != 0);
    }
    ShowControl(m_okButton, IsMaster() && !m_pendingPositions.empty());
  }

  // ---- Editing ----

  // An edit reports when it loses the keyboard, so that has to happen while it still stands for its row.
  void FinishTyping() { UIWindowMgr::GetInstance().LeaveWindow(*this); }

  void OnLBtnDown(int x, int y) override {
    FinishTyping();
    UIGuildListWnd::OnLBtnDown(x, y);
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id == UM_VSCROLL || message.id == UM_PAGEUP || message.id == UM_PAGEDOWN) FinishTyping();
    return UIGuildListWnd::OnMessage(message);
  }

  void OnCommand(const Command& command) override {
    if (command.id == kCheckBox || command.id == kNameEdit || command.id == kTributeEdit) {
      TakeEdit(command.sender);
    } else if (command.id == kBtnOk) {
      SendPositions();
    } else {
      UIGuildListWnd::OnCommand(command);
    }
  }

  void TakeEdit(const UIWindow* control) {
    for (int index = GetTopLine(); const auto& [name, tribute, invite, punish] : m_editors) {
      GuildPosition* position = GetPosition(index++);
      if (!position) break;
      if (control == name) {
        position->m_name = name->GetText();
      } else if (control == tribute) {
        position->m_tribute = std::max(std::atoi(tribute->GetText().c_str()), 0);
      } else if (control == invite) {
        position->m_canInvite = invite->m_state;
      } else if (control == punish) {
        position->m_canPunish = punish->m_state;
      } else {
        continue;
      }
      m_pendingPositions[position->m_positionId] = *position;
    }
    PlaceControls();
  }

  void SendPositions() {
    FinishTyping();
    if (m_pendingPositions.empty()) return;
    Guild().m_positionChanges = std::exchange(m_pendingPositions, {});
    AskMode(MM_GUILD_POSITION_TABLE);
    PlaceControls();
  }

  // ---- Drawing ----

  void DrawEntry(int index, int y) override {
    const GuildPosition& position = m_positions[index];
    DrawSelection(index, y);
    DrawCutText(8, y + 3, 46, std::to_string(position.m_ranking));
    if (!m_editors.empty()) return TextOut(kTributeX + 30, y + 3, "%");
    DrawCutText(kNameX, y + 3, 138, position.m_name);
    DrawPicture(kInviteX, y + 3, position.m_canInvite ? "checkbox_1" : "checkbox_0", true);
    DrawPicture(kPunishX, y + 3, position.m_canPunish ? "checkbox_1" : "checkbox_0", true);
    DrawCutText(kTributeX, y + 3, 56, FormatToString("%d %s", position.m_tribute, "%"));
  }

  std::vector<Editors> m_editors;  // of each row that is seen; only the master has them
  UIBitmapButton* m_okButton = nullptr;
  std::vector<GuildPosition> m_positions;
  std::map<int, GuildPosition> m_pendingPositions;
};

}  // namespace

void AddGuildPositionManageWnd() { AddGuildPage(kWndGuildPositionManage, New<UIGuildPositionManageWnd>); }
