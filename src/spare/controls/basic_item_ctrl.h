#pragma once

#include <cstdint>
#include <string>

#include "data/items/item_info.h"
#include "ui/window.h"

// A slot for one of the player's items. It takes items that are dropped on it; a double click empties it.
class UIBasicItemCtrl : public UIWindow {
 public:
  enum Filter { kAll = -1, kUsable = 20, kWorn = 21, kOthers = 22 };  // below 20: one item type

  void OnDraw() override;
  void OnLBtnDblClk(int x, int y) override;
  void OnRBtnDown(int x, int y) override;
  void OnMouseHover(int x, int y) override;
  void DragAndDrop(int x, int y, DragInfo* drag) override;
  using UIWindow::Create;
  void Create(std::uint8_t source);

  void SetItemById(int id, bool isIdentified);  // also one that the player doesn't have
  void SetItemByIndex(int index, bool isIdentified);

  int m_typeFilter = kAll;
  int m_locationMask = -1;
  std::uint8_t m_source = 0;  // DragInfo::kind of the windows that it takes items from
  std::string m_emptyText;
  ITEM_INFO m_item;

 private:
  void SetItem(const ITEM_INFO& item);
  bool IsAccepted(const ITEM_INFO& item) const;
};
