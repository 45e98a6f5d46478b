#pragma once

#include <list>
#include <memory>
#include <string>
#include <vector>

#include "ui/window.h"

class UIEditCtrl2;
class UIScrollBar3;
class UITVBitmapButton;
class UITVTextButton;

// An item of a tree: id and kind tell it from its siblings.
struct TVItem {
  int m_id = 0, m_kind = 0;
  int m_expanded = 0;
  int m_iconIndex = -1;  // in m_iconNames; negative: none
  std::string m_name;
  bool m_draggable = false;
  bool m_isContainer = false;  // takes what is dropped on it; else its parent does
  std::vector<std::string> m_iconNames;

  // Kept by the tree.
  TVItem* m_parentItem = nullptr;
  UITVBitmapButton *m_plusButton = nullptr, *m_minusButton = nullptr;
  UITVTextButton* m_textButton = nullptr;
  std::list<std::unique_ptr<TVItem>> m_childItems;

  bool IsWithin(const TVItem& branch) const {
    return this == &branch || (m_parentItem && m_parentItem->IsWithin(branch));
  }
};

// Names that open and close, can be dragged onto each other and renamed. Tells its parent UM_BTNCLICK, UM_BTNRCLICK
// and UM_TV_DBLCLK with the item and a place, UM_TV_DROP with the item, its new and its old parent, and UM_TV_RENAME
// with the new text and its size.
class UITreeView : public UIWindow {
 public:
  using UIWindow::Create;
  void Create(int x, int y, int cx, int cy);
  void Resize(int cx, int cy) override;
  void OnCreate(int cx, int cy) override;
  void OnDraw() override;
  void OnLBtnDown(int x, int y) override;
  void OnLBtnUp(int x, int y) override;
  void OnMouseMove(int x, int y) override;
  void OnWheel(int delta) override;
  // Owners rename an item by UM_TV_RENAME: item, 0, the longest length. To end it: 0, 2, whether the name is taken.
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;

  void Reset();
  // Below the item's m_parentItem, or at the top. Null when there is such an item already.
  TVItem* InsertItem(std::unique_ptr<TVItem> item, bool isFirst = false);
  TVItem* FindItem(const TVItem* parent, int id, int kind) const;  // null: at the top
  void RemoveItem(TVItem* item);
  void UpdateScrollBar();

  UIScrollBar3* m_vScrollBar = nullptr;
  bool m_isVScroll = false;
  std::unique_ptr<TVItem> m_root;
  TVItem *m_hotItem = nullptr, *m_dragItem = nullptr, *m_dropTarget = nullptr, *m_renameItem = nullptr;
  UIEditCtrl2* m_renameEdit = nullptr;
  int m_indent = 5, m_rowHeight = 20;
  int m_rowCount = 0, m_topRow = 0;
  bool m_mouseInside = false;
  ColorRef m_dropColor;

 private:
  static constexpr int kParked = -100;  // where nobody sees it
  struct Row {
    int index = 0, y = 0;
  };

  int GetVisibleCount() const { return m_h / m_rowHeight; }
  void MakeMarkers(TVItem& item);
  void MakeTextButton(TVItem& item);
  void RemoveButtons(TVItem& item);
  void LayOutItems(TVItem& parent, int x, Row& row);
  int DrawIcon(const TVItem& item, int x, int y);
  void PlaceName(const TVItem& item, int x, int y);
  bool IsHighlighted(const TVItem& item) const;
  MsgArg ScrollTo(MsgArg row);
  void Toggle(TVItem& item);
  void DragOver(TVItem& item);
  void Drop();
  void EndDrag();
  void Rename(TVItem* item, MsgArg step, MsgArg value);
};
