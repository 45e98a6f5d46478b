#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "data/drag_info.h"
#include "data/items/item_list.h"
#include "ui/frame_window.h"

// Shows a list of items as a grid or in rows, and lets the player scroll, drag and inspect them. A window gives its
// list, its look and its buttons; what a drop does stands in item_drops.cpp. Without a list it is a plain frame.
class UIItemBaseWnd : public UIFrameWnd {
 public:
  void OnDraw() override;
  void Resize(int cx, int cy) override;
  void DragAndDrop(int x, int y, DragInfo* drag) override;
  void OnLBtnDown(int x, int y) override;
  void OnLBtnDblClk(int x, int y) override;
  void OnRBtnDown(int x, int y) override;
  void OnMouseHover(int x, int y) override;
  void OnMouseMove(int x, int y) override;
  void OnWheel(int delta) override;

  int CountShownItems() const { return static_cast<int>(m_positions.size()); }
  ITEM_INFO GetShownItem(int number) const;  // the empty record when there is none
  Rect GetItemRect(int number) const;        // in the window, as it is scrolled now

 protected:
  static constexpr int kCell = 32, kFooterHeight = 28, kScrollBarWidth = 15;

  enum Form { kGrid, kRows, kPricedRows };
  struct Look {
    Form form = kGrid;
    DragKind dragKind = kDragNothing;
    int left = 4, top = kTitleBarHeight, bottom = kFooterHeight;  // what the items leave free
    bool comparesWithWorn = false;                                // in an item's description
  };

  // For OnCreate. With a least size the player may resize the window.
  void ShowItems(const ItemList& list, const Look& look, Size leastSize = {});
  void MakeFooterButtons(const char* okPicture = "btn_ok");  // kBtnOk and kBtnCancel; null: only the second
  void RefreshItems();
  void Select(int number);        // and scroll to it
  int GetSelectedNumber() const;  // -1: none
  int GetListPosition(int number) const { return m_positions.at(number); }
  void DropOn(int windowId, int number);  // as if the player had dragged the item there
  void MoveOntoScreen();
  void StepAside(int windowId);                                // to the right of that window, when it would cover it
  void DrawRowBack(const ITEM_INFO& item, const Rect& place);  // all but the texts
  void DrawPrice(int right, int y, std::int64_t price);

  virtual bool IsListed(const ITEM_INFO& /*item*/) const { return true; }
  virtual bool IsMarked(const ITEM_INFO& item) const;  // its row is lit
  virtual std::string GetFooterText() const { return {}; }
  virtual void OnItemSelected(const ITEM_INFO& /*item*/) {}
  virtual void OnItemChosen(const ITEM_INFO& /*item*/, int /*number*/) {}  // by a double click
  virtual void OnItemDescribed(const ITEM_INFO& /*item*/) {}               // by a right click
  virtual void DrawRow(const ITEM_INFO& item, const Rect& place);
  void OnTakeLayout(const WndInfo& /*info*/) override { MoveOntoScreen(); }
  MsgArg OnMessage(const Message& message) override;
  void OnScrolled() override;

  std::string m_title;
  Look m_look;
  int m_firstItem = 0, m_visibleRows = 0;
  bool m_canScroll = false;

 private:
  int CountColumns() const;
  int GetItemsRight() const { return m_w - kScrollBarWidth - 1; }
  int FindItemAt(int x, int y) const;  // -1: none
  bool BeginDrag(int number);
  void DrawGrid();

  const ItemList* m_list = nullptr;
  std::vector<int> m_positions;  // in the list, of the items that are shown
  std::optional<ITEM_INFO> m_selected;
};

std::string FormatMoney(std::int64_t amount);
std::string FormatTotal(std::int64_t amount);
// What the player has typed, from 0 to the greatest; anything but a number is 0.
int ReadTypedNumber(std::string_view text, std::int64_t greatest = INT32_MAX);
// A sum exactly as the player has typed it. Without it nothing may be sent: he has been told that it is no number.
std::optional<std::int64_t> ReadTypedSum(std::string_view text);
// What the player wants to pay, exactly. Without it nothing may be sent: he has been told that it is no number, or more
// than he has.
std::optional<int> ReadTypedPayment(std::string_view text);
