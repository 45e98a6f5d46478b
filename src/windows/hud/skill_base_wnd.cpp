#include "windows/hud/skill_base_wnd.h"

#include <algorithm>

#include "app/home_text.h"
#include "app/playback.h"
#include "base/text.h"
#include "data/client_context.h"
#include "game/game_mode.h"
#include "ui/interface_bitmap.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"
#include "windows/items/item_drops.h"

UISkillBaseWnd::Slot::Slot(const SKILL_INFO& record)
    : skill(record), name(record.GetName()), isLevelChosen(IsLevelUseSkill(record.m_skillId)) {}

int UISkillBaseWnd::Slot::GetUseLevel() const {
  const int chosen = isLevelChosen ? CClientContext::GetInstance().GetAnySkillUseLevel(skill.m_skillId) : 0;
  return chosen > 0 ? std::min(chosen, skill.m_level) : skill.m_level;
}

// ---- Slots and their buttons ----

void UISkillBaseWnd::MakeSkillButtons() {
  for (int k = 0; k < kMostRows; ++k) {
    m_raiseButtons[k] =
        MakeButton(*this, {"basic_interface\\skill_up", kEndingsAbc}, kBtnFirstRaise + k, 78, 21 + kRowHeight * k);
  }
  for (int k = 0; k < kMostShown; ++k) {
    const int y = 34 + kRowHeight * k;
    m_leftArrows[k] = MakeButton(*this, {"basic_interface\\arw_left", kOnePicture}, k, 106, y);
    m_rightArrows[k] = MakeButton(*this, {"basic_interface\\arw_right", kOnePicture}, kMostShown + k, 198, y);
  }
}

int UISkillBaseWnd::GetScrollRow() const { return m_scrollBar->GetPos(); }

const UISkillBaseWnd::Slot* UISkillBaseWnd::FindSlot(int index) const {
  return index >= 0 && index < std::ssize(m_slots) && m_slots[index].skill.m_isValid ? &m_slots[index] : nullptr;
}

void UISkillBaseWnd::Refresh() {
  m_shownPoints = GetSkillPoints();
  m_slots.clear();
  ReadSkills();
  m_scrollBar->SetRows((static_cast<int>(m_slots.size()) + m_columns - 1) / m_columns, m_visibleRows);
  LayOutButtons();
}

// Nobody tells the windows of new points.
void UISkillBaseWnd::OnProcess() {
  if (m_shownPoints != GetSkillPoints()) Refresh();
}

void UISkillBaseWnd::LayOutButtons() {
  for (UIButton* button : m_raiseButtons) button->SetEnable(false);
  for (int k = 0; k < kMostShown; ++k) {
    m_leftArrows[k]->SetEnable(false);
    m_rightArrows[k]->SetEnable(false);
  }
  for (int shown = 0; shown < CountShown(); ++shown) {
    if (const Slot* slot = FindShown(shown)) PlaceButtons(shown, *slot);
  }
  Invalidate();
}

void UISkillBaseWnd::PlaceButtons(int shown, const Slot& slot) {
  const auto [x, y] = GetIconPlace(shown);
  ShowRaiseButton(shown, slot, {m_w - 46, y});
  if (slot.HasUseLevel()) ShowArrows(shown, {x + 32, y + 14}, {x + 112, y + 14});
}

void UISkillBaseWnd::ShowRaiseButton(int number, const Slot& slot, Point at) {
  UIButton& button = *m_raiseButtons[number];
  button.SetEnable(MayRaise(slot.skill));
  button.Move(at.x, at.y);
  button.m_value = static_cast<int>(&slot - m_slots.data());
}

void UISkillBaseWnd::ShowArrows(int shown, Point left, Point right) {
  for (const auto& [arrow, at] : {std::pair(m_leftArrows[shown], left), {m_rightArrows[shown], right}}) {
    arrow->SetEnable(true);
    arrow->Move(at.x, at.y);
  }
}

// ---- Drawing ----

void UISkillBaseWnd::DrawIcon(Point at, const Slot& slot) {
  constexpr int kGrey = 0;
  CBitmapRes* icon = GetInterfaceBitmap(CClientContext::GetItemBitmapPath(slot.skill.m_idName));
  const bool isKnown = slot.skill.m_level + GetPlannedLevels(slot.skill) > 0;
  if (isKnown) {
    DrawBitmap(at.x, at.y, icon, true);
  } else {
    DrawBitmapTinted(kGrey, at.x, at.y, icon, true, true);
  }
}

// "2/5+1": used at 2, learned to 5, one more planned.
std::string UISkillBaseWnd::GetLevelText(const Slot& slot) const {
  const int planned = GetPlannedLevels(slot.skill);
  return (slot.HasUseLevel() ? std::to_string(slot.GetUseLevel()) + '/' : "") + std::to_string(slot.skill.m_level) +
         (planned != 0 ? '+' + std::to_string(planned) : "");
}

ColorRef UISkillBaseWnd::GetTextColor(const Slot& slot) const {
  if (GetPlannedLevels(slot.skill) != 0) return Rgb(20, 80, 220);
  return slot.skill.m_level > 0 ? ColorRef() : Rgb(130, 130, 130);
}

void UISkillBaseWnd::DrawRow(Point icon, const Slot& slot) {
  constexpr int kSmall = 11;
  const SKILL_INFO& skill = slot.skill;
  const ColorRef color = GetTextColor(slot);
  const auto [x, y] = icon;
  if (skill.m_skillId == m_selectedSkill) DrawBox(x - 3, y - 3, m_w - x - 15, kRowHeight - 1, ColorRef(0xFBDFCA));
  DrawIcon(icon, slot);
  TextOut(x + 32, y - 2, GetEllipsisText(slot.name, m_w - x - 82), 0, 0, 12, color);
  TextOut(x + 48, y + 13, "Lv " + GetLevelText(slot), 0, 0, kSmall, color);
  if (skill.m_level == 0) return;
  const int sp = slot.HasUseLevel() ? skill.GetLevelUseSpAmount(slot.GetUseLevel()) : skill.m_spCost;
  const std::string cost =
      FormatToString("Sp : %d%s", sp, CClientContext::IsPercentSpSkill(skill.m_skillId) ? "%" : "");
  TextOut(x + 140, y + 13, slot.IsUsable() ? cost : HomeText("패시브", "Passive"), 0, 0, kSmall, color);
}

// Below the mouse, or above it where there is no room.
void UISkillBaseWnd::Describe(int skillId, bool followsMouse) const {
  constexpr int kAway = 30;
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  windows.DeleteWindow(kWndSkillDescribe);  // it would keep the short text for the same skill
  if (followsMouse) windows.ShowWindow(kWndSkillDescribe, 1);
  UIWindow* about = windows.MakeWindow(kWndSkillDescribe);
  if (!about) return;
  about->SendMsg(nullptr, UM_SHOWSKILLINFO, skillId, 0, 0, followsMouse);
  const CMouseDevice& mouse = CMouseDevice::GetInstance();
  const bool fitsBelow = mouse.m_y + kAway + about->m_h <= windows.m_screenHeight;
  about->Move(std::max(std::min(mouse.m_x, windows.m_screenWidth - about->m_w), 0),
              std::max(fitsBelow ? mouse.m_y + kAway : mouse.m_y - kAway - about->m_h, 0));
}

// ---- The player ----

void UISkillBaseWnd::OnLBtnDown(int x, int y) {
  constexpr int kNoSlot = -1;
  const Slot* slot = FindSlotAt(x, y);
  if (!slot) return UIFrameWnd::OnLBtnDown(x, y);
  m_selectedSkill = slot->skill.m_skillId;
  LayOutButtons();
  if (CGameMode* game = GetGameMode(); game && slot->IsUsable() && !g_isReplayPlayback) {
    game->BeginSkillDrag(kDragSkillList, m_selectedSkill, slot->skill.m_idName, slot->GetUseLevel(), kNoSlot);
  }
}

void UISkillBaseWnd::OnLBtnDblClk(int x, int y) {
  const Slot* slot = FindSlotAt(x, y);
  if (!slot || !slot->IsUsable()) return;
  const SKILL_INFO skill = slot->skill;
  AskServer(MM_START_SKILL, ToMsgArg(&skill), slot->GetUseLevel());
}

MsgArg UISkillBaseWnd::OnMessage(const Message& message) {
  if (message.id == UM_REFRESHITEM) Refresh();
  return UIFrameWnd::OnMessage(message);
}

void UISkillBaseWnd::OnCommand(const Command& command) {
  const int raised = command.id - kBtnFirstRaise;
  if (command.id >= 0 && command.id < 2 * kMostShown) {
    ChangeUseLevel(command.id % kMostShown, command.id < kMostShown ? -1 : 1);
  } else if (raised >= 0 && raised < kMostRows) {
    const Slot* slot = m_raiseButtons[raised]->m_show ? FindSlot(m_raiseButtons[raised]->m_value) : nullptr;
    if (slot) Raise(SKILL_INFO(slot->skill));
    Refresh();
  } else {
    UIFrameWnd::OnCommand(command);
  }
}

void UISkillBaseWnd::ChangeUseLevel(int shown, int by) {
  CClientContext& context = CClientContext::GetInstance();
  const Slot* slot = FindShown(shown);
  if (!slot || !slot->HasUseLevel()) return;
  const int id = slot->skill.m_skillId, level = std::clamp(slot->GetUseLevel() + by, 1, slot->skill.m_level);
  if (context.IsHomunSkillId(id)) {
    context.SetHomunSkillUseLevel(id, level);
  } else if (context.IsMerSkillId(id)) {
    context.SetMerSkillUseLevel(id, level);
  } else {
    context.SetSkillUseLevel(id, level);
  }
  Invalidate();
}
