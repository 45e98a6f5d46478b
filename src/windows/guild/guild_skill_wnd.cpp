// The guild's skills, to use and, for the master, to raise.
#include <algorithm>
#include <array>

#include "app/client_info.h"
#include "app/messages.h"
#include "app/modes/mode_messages.h"
#include "data/client_context.h"
#include "ui/ask_mode.h"
#include "ui/interface_bitmap.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"
#include "windows/guild/guild_list_wnd.h"
#include "windows/guild/windows.h"

namespace {

class UIGuildSkillWnd : public UIGuildListWnd {
  static constexpr int kRows = 7, kPitch = 34;
  static constexpr int kPassive = 286, kViewInfo = 322;

  static int GetPoints() { return CClientContext::GetInstance().m_guildSkillPoint; }
  int GetTabIndex() const override { return kSkillsTab; }
  int CountEntries() const override { return static_cast<int>(m_skills.size()); }
  SKILL_INFO GetSkill(int index) const { return index >= 0 && index < CountEntries() ? m_skills[index] : SKILL_INFO(); }

  void OnCreate(int cx, int cy) override {
    MakeTabs();
    RequestPage(kSkillsPage);
    for (int row = 0; row < kRows; ++row) {
      m_raiseButtons[row] =
          MakeButton(*this, {"basic_interface\\skill_up", kEndingsAbc}, kBtnFirstRaise + row, 78, 45 + kPitch * row);
    }
    MakeButton(*this, "btn_use", kBtnOk, 46, cy - 24);
    MakeButton(*this, "btn_close", kBtnClose, 92, cy - 24);
    MakeRows({.top = 41,
              .pitch = kPitch,
              .visibleLines = kRows,
              .barTop = 41,
              .barLength = cy - 70,
              .left = 40,
              .right = cx},
             -1);
  }

  // A skill that has become known gets its row among the others. The chosen one stays chosen.
  void Reload() override {
    const int chosen = GetSkill(m_selected).m_skillId;
    m_skills.clear();
    for (const SKILL_INFO& skill : CClientContext::GetInstance().m_guildSkillList) {
      if (skill.m_isValid && (skill.m_upgradable || skill.m_level != 0)) m_skills.push_back(skill);
    }
    const auto row = std::ranges::find(m_skills, chosen, &SKILL_INFO::m_skillId);
    m_selected = row != m_skills.end() ? static_cast<int>(row - m_skills.begin()) : -1;
    UIGuildListWnd::Reload();
  }

  void PlaceControls() override {
    for (int row = 0; row < kRows; ++row) {
      ShowControl(m_raiseButtons[row], IsMaster() && GetPoints() != 0 && GetSkill(GetTopLine() + row).m_upgradable);
    }
  }

  void OnCommand(const Command& command) override {
    if (command.id == kBtnOk) {
      Use(GetSkill(m_selected));
    } else if (command.id >= kBtnFirstRaise && command.id < kBtnFirstRaise + kRows) {
      const SKILL_INFO skill = GetSkill(GetTopLine() + command.id - kBtnFirstRaise);
      if (GetPoints() != 0 && skill.m_isValid) AskMode(MM_SKILL_UP, skill.m_skillId);
    } else {
      UIGuildListWnd::OnCommand(command);
    }
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id == UM_REFRESHITEM) Reload();
    if (message.id == UM_USESKILL && message.a) Use(*FromMsgArg<const SKILL_INFO>(message.a));
    return UIGuildListWnd::OnMessage(message);
  }

  // Without a level of the player's choice, as well as it was learnt.
  static void Use(const SKILL_INFO& skill) {
    if (skill.m_level == 0) return;
    const int chosen = CClientContext::GetInstance().GetSkillUseLevel(skill.m_skillId);
    AskMode(MM_START_SKILL, ToMsgArg(&skill), chosen > 0 ? chosen : skill.m_level);
  }

  std::vector<MenuItem> ListMenuItems() override {
    const SKILL_INFO skill = GetSkill(m_selected);
    if (!skill.m_isValid) return {};
    return {{GetMsgString(kViewInfo), [id = skill.m_skillId] {
               UIWindow* description = UIWindowMgr::GetInstance().MakeWindow(kWndSkillDescribe);
               if (description) description->SendMsg(nullptr, UM_SHOWSKILLINFO, id);
             }}};
  }

  void OnDraw() override {
    UIGuildListWnd::OnDraw();
    TextOut(m_w - 100, m_h - 20, FormatToString("SkillPoint : %d", GetPoints()));
  }

  void DrawEntry(int index, int y) override {
    constexpr int kX = 72;
    const SKILL_INFO& skill = m_skills[index];
    const bool isLearned = skill.m_level != 0;
    if (index == m_selected) DrawBox(kX + 32, y + 2, 164, 28, Chip(!isLearned ? 10 : skill.m_spCost == 0 ? 14 : 6, 2));
    DrawBitmap(kX - 28, y + 4, GetInterfaceBitmap(CClientContext::GetItemBitmapPath(skill.GetIdName())), true);
    TextOut(kX + 40, y + 5, skill.GetName(), 0, 0, 12, isLearned ? ColorRef() : Rgb(120, 120, 120));
    if (!isLearned) return;
    TextOut(kX + 41, y + 17, FormatToString(g_serviceType == kServiceBrazil ? "Nv : %d" : "Lv : %d", skill.m_level));
    TextOut(kX + 140, y + 17,
            skill.m_targetType == 0 ? GetMsgString(kPassive) : FormatToString("Sp : %d", skill.m_spCost));
  }

  std::array<UIBitmapButton*, kRows> m_raiseButtons{};
  std::vector<SKILL_INFO> m_skills;
};

}  // namespace

void AddGuildSkillWnd() { AddGuildPage(kWndGuildSkill, New<UIGuildSkillWnd>); }
