#pragma once

#include <array>
#include <string>
#include <vector>

#include "data/skills/skill_info.h"
#include "ui/frame_window.h"

// What the skill tree and the companions' skill lists share: skills in slots, with buttons that raise them and choose
// the level at which they are used. The slots are rows here; a subclass may lay them out otherwise.
class UISkillBaseWnd : public UIFrameWnd {
 public:
  virtual int GetSkillIndexAt(int x, int y) const = 0;  // -1: none; there may be no skill in that slot

 protected:
  static constexpr int kRowHeight = 32, kIconSide = 24, kMostRows = 10, kMostShown = 42;

  // What the scripts say of a skill is asked once, not with every repaint.
  struct Slot {
    Slot() = default;
    explicit Slot(const SKILL_INFO& record);
    bool IsUsable() const { return skill.m_level > 0 && skill.m_targetType != 0; }
    bool HasUseLevel() const { return isLevelChosen && IsUsable() && skill.m_level > 1; }
    int GetUseLevel() const;

    SKILL_INFO skill;  // not valid in an empty slot
    std::string name;
    bool isLevelChosen = false;
  };

  // ---- What a subclass gives ----
  virtual void ReadSkills() = 0;  // fills m_slots and sets m_columns and m_visibleRows
  virtual int GetSkillPoints() const = 0;
  virtual int GetPlannedLevels(const SKILL_INFO& /*skill*/) const { return 0; }
  virtual bool MayRaise(const SKILL_INFO& skill) const = 0;
  virtual void Raise(const SKILL_INFO& skill) = 0;
  virtual Point GetIconPlace(int shown) const = 0;  // counted from the first slot that is seen
  virtual void PlaceButtons(int shown, const Slot& slot);

  void MakeSkillButtons();
  void Refresh();
  void LayOutButtons();
  void ShowRaiseButton(int number, const Slot& slot, Point at);
  void ShowArrows(int shown, Point left, Point right);
  int GetScrollRow() const;
  int CountShown() const { return m_visibleRows * m_columns; }
  const Slot* FindSlot(int index) const;  // null without a skill
  const Slot* FindShown(int shown) const { return FindSlot(GetScrollRow() * m_columns + shown); }
  const Slot* FindSlotAt(int x, int y) const { return FindSlot(GetSkillIndexAt(x, y)); }
  void DrawIcon(Point at, const Slot& slot);
  void DrawRow(Point icon, const Slot& slot);
  std::string GetLevelText(const Slot& slot) const;
  ColorRef GetTextColor(const Slot& slot) const;
  void Describe(int skillId, bool followsMouse) const;

  void OnProcess() override;
  void OnLBtnDown(int x, int y) override;
  void OnLBtnDblClk(int x, int y) override;
  MsgArg OnMessage(const Message& message) override;
  void OnCommand(const Command& command) override;
  void OnScrolled() override { LayOutButtons(); }

  std::vector<Slot> m_slots;
  int m_columns = 1, m_visibleRows = 1;
  int m_selectedSkill = 0;

 private:
  void ChangeUseLevel(int shown, int by);

  std::array<UIBitmapButton*, kMostRows> m_raiseButtons{};
  std::array<UIBitmapButton*, kMostShown> m_leftArrows{}, m_rightArrows{};
  int m_shownPoints = 0;
};
