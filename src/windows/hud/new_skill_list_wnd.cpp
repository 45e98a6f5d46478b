#include "windows/hud/new_skill_list_wnd.h"

#include <algorithm>
#include <string>

#include "app/home_text.h"
#include "app/messages.h"
#include "base/text.h"
#include "data/client_context.h"
#include "res/bitmap_res.h"
#include "ui/controls/control_mouse.h"
#include "ui/controls/resizer.h"
#include "ui/controls/tab_control.h"
#include "ui/interface_bitmap.h"
#include "ui/make_controls.h"
#include "ui/manager/skin_mgr.h"
#include "ui/text/text_rise.h"
#include "ui/window_mgr.h"
#include "windows/hud/windows.h"

namespace {

constexpr Size kTreeSize{560, 400}, kTreeCell{68, 56};
constexpr Point kTreeOrigin{76, 34};  // of the first icon
constexpr int kTreeColumns = 7, kTreeTabsWidth = 17;

// What was planned when the last map took the window away. It opens again on the next one.
struct {
  std::uint32_t charId = 0;
  SkillPlan plan;
} g_keptPlan;

bool IsTreeSimple() { return CClientContext::GetInstance().m_isSimpleSkillWnd != 0; }

}  // namespace

// ---- Controls and layout ----

void UINewSkillListWnd::OnCreate(int cx, int cy) {
  constexpr int kShowDescriptions = 1376;
  m_fullHeight = cy;
  m_tabs = new UITabControl;
  m_tabs->CreateInSkinColors(UITabControl::kLeft, kTreeTabsWidth, 15, false);
  m_tabs->Move(0, 6);
  AddChild(m_tabs);
  MakeSysButton()->Move(22, 5);
  MakeMiniButton()->Move(cx - 30, 5);
  MakeCloseButton("Alt+S")->Move(cx - 16, 5);
  m_scrollBar = Pinned(MakeScrollBar(*this, cx - 15, m_gridTop, cy - m_gridTop - m_bottomBar), kLengthens);
  MakeSkillButtons();
  MakeCheckBox(*this, GetMsgString(kShowDescriptions), kCheckBox, cx - 130, 5,
               CClientContext::GetInstance().m_bShowSkillDescript)
      ->Resize(95, 12);
  MakeFooter(cx, cy);
  if (g_keptPlan.charId == CClientContext::GetInstance().m_charId) m_plan = g_keptPlan.plan;
  g_keptPlan = {};
  SendMsg(this, UM_REFRESHITEM);
}

void UINewSkillListWnd::OnDestroy() {
  const bool isClosedByPlayer = !UIWindowMgr::GetInstance().GetWndInfo(kSkillListInfo).show;
  if (!isClosedByPlayer) g_keptPlan = {CClientContext::GetInstance().m_charId, m_plan};
}

void UINewSkillListWnd::MakeFooter(int cx, int cy) {
  m_applyButton = Pinned(MakeButton(*this, "btn_apply", kBtnApply, cx - 100, cy - 27), kMovesDown);
  m_resetButton = Pinned(MakeButton(*this, "btn_reset", kBtnReset, cx - 50, cy - 27), kMovesDown);
  auto* resizer = Pinned(MakeChild<UIResizer>(cx - 15, cy - 15, 16, 16), kMovesDown);
  resizer->SetType(UIResizer::kBottom);
  resizer->SetBitmap(GetPicturePath("btn_resize"));
  resizer->Resize(resizer->m_w, resizer->m_h);
}

// The latest job's tab is the chosen one.
void UINewSkillListWnd::UpdateTabs() {
  constexpr int kJobTabs[] = {1378, 1379, 1395}, kOthers = 1093;
  const CClientContext& context = CClientContext::GetInstance();
  std::vector<const std::list<SKILL_INFO>*> lists;
  for (const auto& skills : context.m_skillTreeTabs) {
    if (!skills.empty()) lists.push_back(&skills);
  }
  lists.push_back(&context.m_skillTreeEntries);
  if (lists == m_tabSkills) return;
  m_tabSkills = lists;
  m_tabs->ClearTabs();
  for (int set = 0; const auto& skills : context.m_skillTreeTabs) {
    if (!skills.empty()) m_tabs->AddTab(GetMsgString(kJobTabs[set]));
    ++set;
  }
  m_selectedTab = std::max(m_tabs->GetTabCount() - 1, 0);
  m_tabs->AddTab(GetMsgString(kOthers));
  m_tabs->m_curTab = m_selectedTab;
  m_tabs->Invalidate();
  m_scrollBar->SetPos(0);
}

// No tab is cut off, and there are buttons for six rows of the tree.
void UINewSkillListWnd::SetHeight(int height) {
  const int least = std::clamp(m_tabs->m_y + m_tabs->m_h, 120, kTreeSize.height);
  Resize(m_w, m_fullHeight = std::clamp(height, least, kTreeSize.height));
  Refresh();
}

void UINewSkillListWnd::OnTakeLayout(const WndInfo& info) { SetHeight(info.h); }
void UINewSkillListWnd::OnStoreLayout(WndInfo& info) {
  info.w = m_w;
  info.h = m_fullHeight;
}

// ---- Slots ----

void UINewSkillListWnd::ReadSkills() {
  UpdateTabs();
  if (m_plan.GetPointsLeft() < 0) m_plan.Clear();
  m_applyButton->SetEnable(!m_plan.IsEmpty());
  m_resetButton->SetEnable(!m_plan.IsEmpty());
  const int bottom = m_fullHeight - m_bottomBar;
  m_columns = IsTreeSimple() ? 1 : kTreeColumns;
  m_visibleRows = IsTreeSimple() ? (bottom - kTreeOrigin.y) / kRowHeight : (bottom - m_gridTop) / kTreeCell.height;
  for (const SKILL_INFO& skill : *m_tabSkills[m_selectedTab]) {
    if (!IsTreeSimple()) {
      PutIntoGrid(skill);
    } else if (skill.m_level > 0 || GetPlannedLevels(skill) > 0 || m_plan.CanGrow(skill)) {
      m_slots.emplace_back(skill);
    }
  }
}

// A skill without a cell of its own takes the next free one.
void UINewSkillListWnd::PutIntoGrid(const SKILL_INFO& skill) {
  constexpr int kLastCell = 100 * kTreeColumns;
  int cell = std::clamp(skill.m_treePos, 0, kLastCell);
  while (FindSlot(cell)) ++cell;
  if (cell >= std::ssize(m_slots)) m_slots.resize(cell + 1);
  m_slots[cell] = Slot(skill);
}

int UINewSkillListWnd::GetSkillPoints() const { return CClientContext::GetInstance().m_skillPoint; }

Point UINewSkillListWnd::GetIconPlace(int shown) const {
  if (IsTreeSimple()) return {44, kTreeOrigin.y + 4 + shown * kRowHeight};
  return {kTreeOrigin.x + shown % kTreeColumns * kTreeCell.width,
          kTreeOrigin.y + shown / kTreeColumns * kTreeCell.height};
}

// The tree has one button that raises, beside the chosen skill.
void UINewSkillListWnd::PlaceButtons(int shown, const Slot& slot) {
  if (IsTreeSimple()) return UISkillBaseWnd::PlaceButtons(shown, slot);
  const auto [x, y] = GetIconPlace(shown);
  if (slot.skill.m_skillId == m_selectedSkill) ShowRaiseButton(0, slot, {x + kIconSide + 4, y});
  if (slot.HasUseLevel()) ShowArrows(shown, {x - 20, y + kIconSide + 4}, {x + 33, y + kIconSide + 4});
}

bool UINewSkillListWnd::IsInSkillGrid(int x, int y) const {
  if (y < m_gridTop) return false;
  if (IsTreeSimple()) return y < kRowHeight * m_visibleRows + 34 && x >= 40;
  return y < kTreeCell.height * m_visibleRows + 44 && x >= kTreeOrigin.x && x <= 504;
}

// In the tree only the icon counts.
int UINewSkillListWnd::GetSkillIndexAt(int x, int y) const {
  if (!IsInSkillGrid(x, y)) return -1;
  const int across = x - kTreeOrigin.x, down = y - kTreeOrigin.y;
  if (IsTreeSimple()) return down >= 0 ? (down / kRowHeight + GetScrollRow()) * m_columns : -1;
  const int column = across / kTreeCell.width, row = down / kTreeCell.height;
  if (row >= m_visibleRows || across % kTreeCell.width > kIconSide || down % kTreeCell.height > kIconSide) return -1;
  return column + (row + GetScrollRow()) * m_columns;
}

// ---- Drawing ----

void UINewSkillListWnd::OnDraw() {
  DrawFrame();
  if (IsFolded()) return;
  for (int shown = 0; shown < CountShown(); ++shown) {
    const Slot* slot = FindShown(shown);
    if (!IsTreeSimple()) {
      DrawCell(GetIconPlace(shown), slot);
    } else if (slot) {
      DrawRow(GetIconPlace(shown), *slot);
    }
  }
  DrawFooter();
}

// The tabs stand outside, on the left.
void UINewSkillListWnd::DrawFrame() {
  constexpr int kLeft = kTreeTabsWidth, kTop = 2;
  const CSkinMgr& skin = CSkinMgr::GetInstance();
  const ColorRef line = skin.GetColorChip(14, 6);
  const auto piece = [](const char* name) {
    return GetInterfaceBitmap(GetPicturePath(std::string("basic_interface\\titlebar_") + name));
  };
  ClearDC(ToColorRef(kColorKey));
  DrawBox(kLeft, kTitleBarHeight, m_w - kLeft, m_h - kTitleBarHeight, skin.GetColorChip(2, 2));
  DrawBoxOutline(kLeft, kTitleBarHeight, m_w - kLeft, m_h - kTitleBarHeight, line);
  if (!IsFolded()) DrawBox(kLeft, m_h - m_bottomBar, m_w - kLeft, 1, line);
  const CBitmapRes *middle = piece("mid"), *right = piece("right");
  for (int x = kLeft; middle && x < m_w; x += std::max(middle->m_width, 1)) DrawBitmap(x, kTop, middle, false);
  DrawBitmap(kLeft, kTop, piece("left"), false);
  if (right) DrawBitmap(m_w - right->m_width, kTop, right, false);
  TextOut(38, kTop + 3 - GetTextRise(*this),
          IsTreeSimple() ? HomeText("스킬 목록 (Tab: 트리로 보기)", "Skills (Tab: as a tree)")
                         : HomeText("스킬 트리 (Tab: 목록으로 보기)", "Skills (Tab: as a list)"));
}

void UINewSkillListWnd::DrawCell(Point icon, const Slot* slot) {
  constexpr int kSmall = 11;
  const int x = icon.x, y = icon.y;
  if (!slot) return DrawRoundBoxOutline(x + 2, y + 2, kIconSide - 4, kIconSide - 4, Rgb(232, 228, 220));
  const auto centre = [&](int top, const std::string& text) {
    TextOut(x + (kIconSide - GetTextWidth(text, 0, 0, kSmall)) / 2, top, text, 0, 0, kSmall, GetTextColor(*slot));
  };
  const bool isChosen = slot->skill.m_skillId == m_selectedSkill;
  if (isChosen) DrawBox(x - 1, y - 1, kIconSide + 2, kIconSide + 2, ColorRef(0xFBDFCA));
  DrawRoundBoxOutline(x - 2, y - 2, kIconSide + 4, kIconSide + 4,
                      isChosen ? Rgb(60, 110, 200) : CSkinMgr::GetInstance().GetColorChip(14, 6));
  DrawIcon(icon, *slot);
  centre(y - 15, GetEllipsisText(slot->name, kTreeCell.width - 2, 0, kSmall));
  centre(y + kIconSide + 3, GetLevelText(*slot));
}

// The points, and why the chosen skill can't be learned yet.
void UINewSkillListWnd::DrawFooter() {
  constexpr int kNeedsX = 140;
  const int y = m_h - 23;
  TextOut(28, y, FormatToString(HomeText("스킬 포인트 : %d", "Skill points: %d"), m_plan.GetPointsLeft()));
  const SKILL_INFO* chosen = FindSkillTreeEntry(m_selectedSkill);
  if (!chosen) return;
  std::string needs;
  for (const auto& [id, level] : chosen->m_needSkills) {
    if (!m_plan.Meets(id, level)) needs += FormatToString(needs.empty() ? "%s %d" : ", %s %d", GetSkillName(id), level);
  }
  if (needs.empty()) return;
  needs = FormatToString(HomeText("먼저 배울 스킬 : %s", "Learn first: %s"), needs);
  TextOut(kNeedsX, y, GetEllipsisText(needs, m_applyButton->m_x - kNeedsX - 4), 0, 0, 12, Rgb(190, 50, 40));
}

// ---- The player ----

void UINewSkillListWnd::OnRBtnDown(int x, int y) {
  if (const Slot* slot = FindSlotAt(x, y)) Describe(slot->skill.m_skillId, false);
}

// The tree cuts long names.
void UINewSkillListWnd::OnMouseHover(int x, int y) {
  const Slot* slot = FindSlotAt(x, y);
  if (slot && !IsTreeSimple()) ShowHoverText(*this, slot->name, x, y - 30);
}

// A description that the player has asked for stays.
void UINewSkillListWnd::OnGlobalMouseMove(int x, int y) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  const bool isAsked = CClientContext::GetInstance().m_bShowSkillDescript && windows.m_hoverWnd == this;
  const Slot* slot = isAsked ? FindSlotAt(x - m_x, y - m_y) : nullptr;
  const int skillId = slot ? slot->skill.m_skillId : 0;
  UISkillBaseWnd::OnGlobalMouseMove(x, y);
  if (std::exchange(m_hoveredSkill, skillId) == skillId) return;
  if (windows.GetWindow(kWndSkillDescribe) && !windows.m_skillDescShow) return;
  if (slot) {
    Describe(skillId, true);
  } else {
    windows.DeleteWindow(kWndSkillDescribe);
  }
}

void UINewSkillListWnd::OnWheel(int delta) {
  const int step = std::min(m_visibleRows - 1, 3);
  if (m_scrollBar->m_range > 0) SendMsg(m_scrollBar, UM_VSCROLL, delta < 0 ? step : -step);
}

MsgArg UINewSkillListWnd::OnMessage(const Message& message) {
  switch (message.id) {
    case UM_REFRESH:  // another job
      m_tabSkills.clear();
      m_plan.Clear();
      Refresh();
      return 0;
    case UM_TABCHANGED:
      m_selectedTab = m_tabs->m_curTab;
      m_scrollBar->SetPos(0);
      Refresh();
      return 0;
    case UM_RESIZE:
      SetHeight(static_cast<int>(message.c));
      return 0;
    default:
      return UISkillBaseWnd::OnMessage(message);
  }
}

void UINewSkillListWnd::OnCommand(const Command& command) {
  CClientContext& context = CClientContext::GetInstance();
  switch (command.id) {
    case kBtnApply:
      m_plan.Apply();
      return Refresh();
    case kBtnReset:
      m_plan.Clear();
      return Refresh();
    case kCmdSkillTab:
      context.m_isSimpleSkillWnd = !IsTreeSimple();
      m_scrollBar->SetPos(0);
      return Refresh();
    case kCheckBox:
      context.m_bShowSkillDescript = command.value != 0;
      return;
    default:
      UISkillBaseWnd::OnCommand(command);
      m_tabs->SetShow(!IsFolded());
  }
}

void AddNewSkillListWnd() {
  AddWindowSpec({.id = kWndNewSkillList,
                 .make = New<UINewSkillListWnd>,
                 .size = kTreeSize,
                 .place = PlaceScaled(50, 50),
                 .info = kSkillListInfo,
                 .flags = WindowSpec::kSetsShow,
                 .closeFirst = {kWndSkillDescribe},
                 .afterMake = [](UIWindow*) { UIWindowMgr::GetInstance().DeleteWindow(kWndNotifyJobLevelUp); }});
}
