#pragma once

#include <list>
#include <string_view>
#include <vector>

#include "windows/hud/skill_base_wnd.h"
#include "windows/hud/skill_plan.h"

class UIButton;
class UITabControl;

// The player's skills, a tab for each step of his career: as a tree, or as a list of what he has and can learn.
class UINewSkillListWnd : public UISkillBaseWnd {
 public:
  static constexpr int kBtnApply = 227, kBtnReset = 319;

  bool IsInSkillGrid(int x, int y) const;
  int GetSkillIndexAt(int x, int y) const override;

 private:
  void OnCreate(int cx, int cy) override;
  void OnDestroy() override;
  void MakeFooter(int cx, int cy);
  void UpdateTabs();
  void SetHeight(int height);
  void OnTakeLayout(const WndInfo& info) override;
  void OnStoreLayout(WndInfo& info) override;

  void ReadSkills() override;
  void PutIntoGrid(const SKILL_INFO& skill);
  int GetSkillPoints() const override;
  int GetPlannedLevels(const SKILL_INFO& skill) const override { return m_plan.GetAdded(skill.m_skillId); }
  bool MayRaise(const SKILL_INFO& skill) const override { return m_plan.MayRaise(skill); }
  void Raise(const SKILL_INFO& skill) override { m_plan.Raise(skill); }
  Point GetIconPlace(int shown) const override;
  void PlaceButtons(int shown, const Slot& slot) override;

  void OnDraw() override;
  void DrawFrame();
  void DrawCell(Point icon, const Slot* slot);
  void DrawFooter();

  void OnRBtnDown(int x, int y) override;
  void OnMouseHover(int x, int y) override;
  void OnGlobalMouseMove(int x, int y) override;
  void OnWheel(int delta) override;
  MsgArg OnMessage(const Message& message) override;
  void OnCommand(const Command& command) override;

  static constexpr int m_gridTop = 20, m_bottomBar = 32;
  UITabControl* m_tabs = nullptr;
  UIButton *m_applyButton = nullptr, *m_resetButton = nullptr;
  std::vector<const std::list<SKILL_INFO>*> m_tabSkills;  // the context's
  int m_selectedTab = 0;
  int m_fullHeight = 0;  // also while folded
  int m_hoveredSkill = 0;
  SkillPlan m_plan;
};
