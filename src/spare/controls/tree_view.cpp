#include "spare/controls/tree_view.h"

#include <algorithm>

#include "base/code_page.h"
#include "spare/controls/tree_buttons.h"
#include "ui/controls/control_mouse.h"
#include "ui/controls/scroll_bar.h"
#include "ui/edits/edit_ctrl2.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"

namespace {

constexpr int kBarPlace = 10;

}  // namespace

void UITreeView::Create(int x, int y, int cx, int cy) {
  Move(x, y);
  UIWindow::Create(cx, cy);
}

void UITreeView::OnCreate(int cx, int cy) {
  m_vScrollBar = new UIScrollBar3;
  m_vScrollBar->Create(cx - kBarPlace, 0, UIScrollBar::kVertical, cy);
  AddChild(m_vScrollBar);
  m_renameEdit = MakeChild<UIEditCtrl2>(kParked, kParked, 100, 19);
  Reset();
}

void UITreeView::Resize(int cx, int cy) {
  UIWindow::Resize(cx, cy);
  m_vScrollBar->Resize(m_vScrollBar->m_w, cy);
  m_vScrollBar->Move(cx - kBarPlace, 0);
  UpdateScrollBar();
}

// ---- Items ----

void UITreeView::Reset() {
  if (m_root) RemoveButtons(*m_root);
  m_root = std::make_unique<TVItem>();
  m_root->m_name = "Root";
  m_hotItem = m_dragItem = m_dropTarget = m_renameItem = nullptr;
  m_renameEdit->Move(kParked, kParked);
  m_rowCount = m_topRow = 0;
  UpdateScrollBar();
  Invalidate();
}

TVItem* UITreeView::FindItem(const TVItem* parent, int id, int kind) const {
  for (const auto& item : (parent ? parent : m_root.get())->m_childItems) {
    if (item->m_id == id && item->m_kind == kind) return item.get();
  }
  return nullptr;
}

// Items at the top have markers from the start, so that all names begin at the same place.
TVItem* UITreeView::InsertItem(std::unique_ptr<TVItem> item, bool isFirst) {
  TVItem& inserted = *item;
  const bool isTop = !inserted.m_parentItem || inserted.m_parentItem == m_root.get();
  if (isTop) inserted.m_parentItem = m_root.get();
  TVItem& parent = *inserted.m_parentItem;
  if (FindItem(&parent, inserted.m_id, inserted.m_kind)) return nullptr;
  MakeMarkers(isTop ? inserted : parent);
  MakeTextButton(inserted);
  parent.m_childItems.insert(isFirst ? parent.m_childItems.begin() : parent.m_childItems.end(), std::move(item));
  Invalidate();
  return &inserted;
}

void UITreeView::RemoveItem(TVItem* item) {
  if (!item || item == m_root.get()) return;
  for (TVItem** member : {&m_hotItem, &m_dragItem, &m_dropTarget, &m_renameItem}) {
    if (*member && (*member)->IsWithin(*item)) *member = nullptr;
  }
  if (!m_renameItem) m_renameEdit->Move(kParked, kParked);
  RemoveButtons(*item);
  item->m_parentItem->m_childItems.remove_if([=](const auto& child) { return child.get() == item; });
  Invalidate();
}

void UITreeView::MakeMarkers(TVItem& item) {
  if (item.m_plusButton) return;
  const auto make = [&](const std::string& name) {
    auto* button =
        MakeButton<UITVBitmapButton>(*this, {"basic_interface\\" + name, kOnePicture}, kNoControl, kParked, kParked);
    button->m_item = &item;
    m_rowHeight = std::max(m_rowHeight, button->m_h + m_indent);
    return button;
  };
  item.m_plusButton = make("battle_option_b");
  item.m_minusButton = make("wnd_mini_b");
}

void UITreeView::MakeTextButton(TVItem& item) {
  item.m_textButton = MakeChild<UITVTextButton>(kParked, kParked, 1, 1);
  item.m_textButton->m_item = &item;
  item.m_textButton->SetText(item.m_name);
  m_rowHeight = std::max(m_rowHeight, item.m_textButton->m_h + m_indent);
}

void UITreeView::RemoveButtons(TVItem& item) {
  for (UIWindow* button : std::initializer_list<UIWindow*>{item.m_plusButton, item.m_minusButton, item.m_textButton}) {
    if (button) RemoveChild(button);
  }
  item.m_plusButton = item.m_minusButton = nullptr;
  item.m_textButton = nullptr;
  for (const auto& child : item.m_childItems) RemoveButtons(*child);
}

// ---- Messages ----

MsgArg UITreeView::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg /*val4*/) {
  auto* item = FromMsgArg<TVItem>(val1);
  const auto report = [&] {
    if (m_parent) m_parent->SendMsg(this, message, val1, sender->m_x + val2, sender->m_y + sender->m_h / 2);
  };
  switch (message) {
    case UM_TV_DBLCLK:
      m_hotItem = item;
      report();
      return 0;
    case UM_BTNCLICK:
    case UM_BTNRCLICK:
    case UM_BMPBTNCLICK:
      EndDrag();
      m_hotItem = item;
      if (message != UM_BTNRCLICK) Toggle(*item);
      if (message != UM_BMPBTNCLICK) report();
      return 0;
    case UM_TV_BEGINDRAG:
      m_hotItem = item;
      m_dragItem = item->m_draggable ? item : nullptr;
      return 0;
    case UM_TV_DRAGOVER:
      DragOver(*item);
      return 0;
    case UM_TV_DROP:
      if (sender == m_parent) m_dropTarget = nullptr;
      Drop();
      return 0;
    case UM_TV_RENAME:
      Rename(item, val2, val3);
      return 0;
    case UM_ENTER:
      if (sender == m_renameEdit && m_renameItem) SendMsg(this, UM_TV_RENAME, 0, 1);
      return 0;
    case UM_VSCROLL:
      return ScrollTo(m_topRow + val1);
    case UM_PAGEUP:
      return ScrollTo(m_topRow - (GetVisibleCount() - 1));
    case UM_PAGEDOWN:
      return ScrollTo(m_topRow + (GetVisibleCount() - 1));
    case UM_ARROWUP:
    case UM_ARROWDOWN:
      if (m_isVScroll) ScrollTo(m_topRow + (message == UM_ARROWUP ? -1 : 1));
      return 0;
    default:
      return 0;
  }
}

MsgArg UITreeView::ScrollTo(MsgArg row) {
  const int before = m_topRow;
  m_topRow = static_cast<int>(std::clamp<MsgArg>(row, 0, std::max(m_rowCount - GetVisibleCount(), 0)));
  m_vScrollBar->SetPos(m_topRow);
  m_vScrollBar->Invalidate();
  Invalidate();
  return m_topRow - before;
}

void UITreeView::Toggle(TVItem& item) {
  if (!item.m_childItems.empty()) item.m_expanded = !item.m_expanded;
  Invalidate();
}

// ---- Dragging ----

// A container opens while something is held over it.
void UITreeView::DragOver(TVItem& item) {
  OnSetCursor(0, 0);
  m_mouseInside = true;
  if (!m_dragItem || m_dragItem == &item) return;
  m_dropTarget = item.m_isContainer ? &item : item.m_parentItem;
  m_dropTarget->m_expanded = 1;
  Invalidate();
}

// Without a target the item goes to the top. It can't go into itself, nor to a parent that has one like it.
void UITreeView::Drop() {
  TVItem* item = m_dragItem;
  TVItem* target = m_dropTarget ? m_dropTarget : m_root.get();
  EndDrag();
  m_hotItem = nullptr;
  if (!item || target == item->m_parentItem || target->IsWithin(*item)) return;
  if (FindItem(target, item->m_id, item->m_kind)) return;
  SetHandCursor();
  TVItem* before = item->m_parentItem;
  auto& siblings = before->m_childItems;
  target->m_childItems.splice(target->m_childItems.end(), siblings,
                              std::ranges::find(siblings, item, &std::unique_ptr<TVItem>::get));
  item->m_parentItem = target;
  MakeMarkers(target == m_root.get() ? *item : *target);
  if (m_parent) m_parent->SendMsg(this, UM_TV_DROP, ToMsgArg(item), ToMsgArg(target), ToMsgArg(before));
}

void UITreeView::EndDrag() {
  if (m_dragItem) m_dragItem->m_textButton->m_pressing = false;
  m_dragItem = m_dropTarget = nullptr;
  Invalidate();
}

// ---- Renaming ----

void UITreeView::Rename(TVItem* item, MsgArg step, MsgArg value) {
  constexpr int kBegin = 0, kEntered = 1;
  constexpr std::size_t kLongestName = 349;
  if (step == kBegin) {
    m_renameItem = item;
    m_renameEdit->SetLimit(static_cast<int>(value));
    m_renameEdit->SetText(item->m_name);
    UIWindowMgr::GetInstance().SetFocusEdit(m_renameEdit);
  } else if (step == kEntered) {
    const std::string text = m_renameEdit->GetText();
    if (m_renameEdit->IsFocused() && m_parent) {
      m_parent->SendMsg(this, UM_TV_RENAME, ToMsgArg(text.c_str()), static_cast<MsgArg>(text.size() + 1));
    }
  } else {
    if (value && m_renameItem) {
      m_renameItem->m_name = CutText(m_renameEdit->GetText(), kLongestName);
      m_renameItem->m_textButton->SetText(m_renameItem->m_name);
    }
    m_renameItem = nullptr;
    m_renameEdit->Move(kParked, kParked);
  }
  Invalidate();
}

// ---- The mouse between the items ----

void UITreeView::OnLBtnDown(int x, int y) { PassToParent(*this, &UIWindow::OnLBtnDown, x, y); }

void UITreeView::OnLBtnUp(int x, int y) {
  if (Rect{0, 0, m_w, m_h}.Contains(x, y)) m_hotItem = nullptr;
  EndDrag();
  m_mouseInside = false;
  PassToParent(*this, &UIWindow::OnLBtnUp, x, y);
}

void UITreeView::OnMouseMove(int x, int y) {
  m_mouseInside = Rect{0, 0, m_w, m_h}.Contains(x, y);
  if (m_dragItem) Invalidate();
}

void UITreeView::OnWheel(int delta) {
  constexpr int kRows = 3;
  if (m_isVScroll) ScrollTo(m_topRow + (delta < 0 ? kRows : -kRows));
}
