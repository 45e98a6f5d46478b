#include <algorithm>

#include "res/bitmap_res.h"
#include "spare/controls/tree_buttons.h"
#include "spare/controls/tree_view.h"
#include "ui/controls/scroll_bar.h"
#include "ui/edits/edit_ctrl2.h"
#include "ui/interface_bitmap.h"

// Where the items' buttons stand is found out at each drawing.

namespace {

int CountRows(const TVItem& parent) {
  int count = 0;
  for (const auto& item : parent.m_childItems) count += 1 + (item->m_expanded ? CountRows(*item) : 0);
  return count;
}

}  // namespace

void UITreeView::OnDraw() {
  ClearDC(ToColorRef(kColorKey));
  if (m_parent) m_parent->Invalidate();
  for (UIWindow* child : m_children) {
    if (child != m_vScrollBar) child->Move(kParked, kParked);
  }
  m_rowCount = CountRows(*m_root);
  UpdateScrollBar();
  Row row;
  LayOutItems(*m_root, 0, row);
}

void UITreeView::UpdateScrollBar() {
  const int visible = GetVisibleCount();
  m_isVScroll = m_rowCount > visible;
  m_topRow = std::clamp(m_topRow, 0, std::max(m_rowCount - visible, 0));
  m_vScrollBar->SetRange(m_isVScroll ? m_rowCount - visible : 0, visible, m_rowCount);
  m_vScrollBar->SetPos(m_topRow);
  m_vScrollBar->Invalidate();
}

void UITreeView::LayOutItems(TVItem& parent, int x, Row& row) {
  const int gap = m_indent - 2;
  for (const auto& item : parent.m_childItems) {
    const int nameX = item->m_minusButton ? x + item->m_minusButton->m_w + gap : x;
    if (row.index >= m_topRow && row.index < m_topRow + GetVisibleCount()) {
      PlaceName(*item, DrawIcon(*item, nameX, row.y), row.y + 2);
      if (!item->m_childItems.empty()) {
        (item->m_expanded ? item->m_minusButton : item->m_plusButton)->Move(x, row.y + 4);
      }
      row.y += m_rowHeight;
    }
    ++row.index;
    if (item->m_expanded) LayOutItems(*item, nameX, row);
  }
}

// Gives the place behind it.
int UITreeView::DrawIcon(const TVItem& item, int x, int y) {
  if (item.m_iconIndex < 0 || item.m_iconIndex >= std::ssize(item.m_iconNames)) return x;
  const CBitmapRes* icon = GetInterfaceBitmap(item.m_iconNames[item.m_iconIndex]);
  if (!icon) return x;
  DrawBitmap(x, y, icon, true);
  return x + icon->m_width + m_indent - 2;
}

void UITreeView::PlaceName(const TVItem& item, int x, int y) {
  UITVTextButton& name = *item.m_textButton;
  const int width = m_w - x - 2 - (m_isVScroll ? m_vScrollBar->m_w : 0);
  name.Mark(&item == m_hotItem, IsHighlighted(item), m_dropColor);
  name.FitWidth(width, name.m_h);
  if (&item != m_renameItem) return name.Move(x, y);
  m_renameEdit->Move(x, y);
  if (m_renameEdit->m_w != width) m_renameEdit->Resize(width, m_renameEdit->m_h);
}

// What a drop would change: the target with all that lies in it.
bool UITreeView::IsHighlighted(const TVItem& item) const {
  return m_mouseInside && m_dragItem && m_dropTarget && m_dropTarget != m_root.get() && item.IsWithin(*m_dropTarget);
}
