#include "ui/controls/tab_control.h"

#include <algorithm>
#include <cstdlib>

#include "app/home_text.h"
#include "app/messages.h"
#include "ui/edits/edit_ctrl2.h"
#include "ui/manager/skin_mgr.h"
#include "ui/window_mgr.h"

namespace {

constexpr int kAway = -100;  // where the edit waits while nothing is renamed

ColorRef Or(ColorRef color, std::uint32_t standard) { return color == ColorRef(0) ? ColorRef(standard) : color; }

}  // namespace

void UITabControl::Create(int style, int thickness, int extraWidth, bool equalWidth, bool noFill, bool renamable,
                          ColorRef selFill, ColorRef fill, ColorRef selBorder, ColorRef border, ColorRef selText,
                          ColorRef text) {
  constexpr std::uint32_t kWhite = 0xFFFFFF, kGrey = 0xC3C3C3;
  m_style = style;
  m_thickness = thickness;
  m_extraWidth = extraWidth;
  m_equalWidth = equalWidth;
  m_noFill = noFill;
  m_renamable = renamable;
  m_selFillColor = Or(selFill, kWhite);
  m_fillColor = Or(fill, kWhite);
  m_selBorderColor = Or(selBorder, kGrey);
  m_borderColor = Or(border, kGrey);
  m_selTextColor = selText;
  m_textColor = text;
  m_renameEdit = MakeChild<UIEditCtrl2>(kAway, kAway, 100, 19);
  ClearTabs();
}

void UITabControl::CreateInSkinColors(int style, int thickness, int extraWidth, bool equalWidth) {
  const CSkinMgr& skin = CSkinMgr::GetInstance();
  const ColorRef edge = skin.GetColorChip(14, 6);
  Create(style, thickness, extraWidth, equalWidth, false, false, skin.GetColorChip(2, 2), skin.GetColorChip(10, 2),
         edge, edge);
}

// ---- Tabs ----

int UITabControl::MeasureTab(std::string_view name) const {
  return m_extraWidth + (IsHorizontal() ? GetTextWidth(name) : GetVerticalTextHeight(name));
}

void UITabControl::AddTab(std::string_view name) {
  m_curTab = 0;
  m_tabNames.emplace_back(name);
  m_tabColors.push_back(kNoColor);
  m_tabExtents.push_back(MeasureTab(name));
  RecalcTabs();
}

void UITabControl::RemoveTab(int index) {
  EndRename();
  if (index < 0 || index >= GetTabCount()) return;
  m_tabNames.erase(m_tabNames.begin() + index);
  m_tabColors.erase(m_tabColors.begin() + index);
  m_tabExtents.erase(m_tabExtents.begin() + index);
  m_curTab = 0;
  UpdateSize();
}

void UITabControl::ClearTabs() {
  if (m_renameEdit) EndRename();
  m_tabNames.clear();
  m_tabColors.clear();
  m_tabExtents.clear();
  m_curTab = 0;
  UpdateSize();
}

void UITabControl::RecalcTabs() {
  if (m_equalWidth) {
    int widest = 0;
    for (const std::string& name : m_tabNames) widest = std::max(widest, MeasureTab(name));
    std::ranges::fill(m_tabExtents, widest);
  }
  UpdateSize();
}

int UITabControl::GetTabOffset(int index) const {
  int offset = 0;
  for (int i = 0; i < index; ++i) offset += m_tabExtents[i] - 1;
  return offset;
}

void UITabControl::UpdateSize() {
  const int length = GetTabOffset(GetTabCount()) + 1;
  if (IsHorizontal()) {
    Resize(length, m_thickness + 1);
  } else {
    Resize(m_thickness + 1, length);
  }
}

int UITabControl::HitTestTab(int x, int y) const {
  int place = IsHorizontal() ? x : y;
  for (int i = 0; i < GetTabCount(); ++i) {
    place -= m_tabExtents[i];
    if (place < 0) return i;
  }
  return -1;
}

void UITabControl::SelectTab(int index) {
  if (index >= 0 && index < GetTabCount()) m_curTab = index;
  EndRename();
  Invalidate();
  if (!m_parent) return;
  m_parent->Invalidate();
  m_parent->SendMsg(this, UM_TABCHANGED, m_curTab);
}

// ---- The mouse ----

void UITabControl::DragAndDrop(int x, int y, DragInfo* drag) {
  if (m_parent) m_parent->DragAndDrop(x, y, drag);
}

void UITabControl::OnLBtnDown(int x, int y) {
  const int index = HitTestTab(x, y);
  if (index == -1) return;
  m_lastDragX = m_lastDragY = 0;
  UIWindowMgr::GetInstance().SetCapture(this);
  SelectTab(index);
}

// The first move with the button held counts, then every larger one to the left or up.
void UITabControl::OnMouseMove(int x, int y) {
  constexpr int kNear = 5;
  if (UIWindowMgr::GetInstance().GetCapture() != this) return;
  const bool isDragged = m_lastDragX != 0 || m_lastDragY != 0;
  if (isDragged && m_lastDragX - x <= kNear && m_lastDragY - y <= kNear) return;
  m_lastDragX = x;
  m_lastDragY = y;
  if (m_parent) m_parent->SendMsg(this, UM_TABDRAG, m_curTab);
}

void UITabControl::OnLBtnUp(int /*x*/, int /*y*/) { UIWindowMgr::GetInstance().ReleaseCapture(); }

// ---- New names ----

void UITabControl::OnLBtnDblClk(int /*x*/, int /*y*/) {
  if (!IsHorizontal() || !m_renamable || m_curTab < 0 || m_curTab >= GetTabCount()) return;
  m_renameEdit->Resize(m_tabExtents[m_curTab] - 4, m_h - 2);
  m_renameEdit->Move(GetTabOffset(m_curTab) + 2, 2);
  m_renameEdit->SetText(m_tabNames[m_curTab]);
  UIWindowMgr::GetInstance().SetFocusEdit(m_renameEdit);
}

void UITabControl::EndRename() {
  m_renameEdit->SetText("");
  m_renameEdit->Move(kAway, kAway);
}

MsgArg UITabControl::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg /*val2*/, MsgArg /*val3*/,
                             MsgArg /*val4*/) {
  constexpr MsgArg kEscaped = 1;
  if (message != UM_ENTER) return 0;
  if (sender != m_renameEdit || m_renameEdit->m_x == kAway) {
    if (m_parent) m_parent->SendMsg(this, UM_ENTER);
    return 0;
  }
  const std::string name = m_renameEdit->GetText();
  if (name.empty() && val1 != kEscaped) return 0;
  EndRename();
  Invalidate();
  if (val1 != kEscaped) Rename(name);
  return 0;
}

// The parent must have room for the strip as if every tab had the new name.
void UITabControl::Rename(const std::string& name) {
  constexpr int kOtherThings = 90, kTooLong = 1577;
  const int extent = MeasureTab(name);
  if (m_parent && extent * GetTabCount() >= m_parent->m_w - kOtherThings) {
    UIWindowMgr::GetInstance().ErrorMsg(GetMsgString(kTooLong), 0, true, false, 0, HomeText("메시지", "Message"));
    return;
  }
  const int before = m_w;
  m_tabNames[m_curTab] = name;
  m_tabExtents[m_curTab] = extent;
  RecalcTabs();
  if (m_parent) m_parent->SendMsg(this, UM_PAINTBACK, ToMsgArg(name.c_str()), m_curTab, m_w < before ? before : 0);
}
