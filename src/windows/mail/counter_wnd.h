#pragma once

#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "ui/frame_window.h"
#include "ui/window_spec.h"

class UIEditCtrl;
class UITabControl;

// An edit over which an item may be dropped as well as anywhere else in its window.
template <class Edit>
class DropThrough : public Edit {
  void DragAndDrop(int x, int y, DragInfo* drag) override { this->m_parent->DragAndDrop(x, y, drag); }
};

// What the post and the auction house share: pages under tabs, fields, and a slot for one item.
class UICounterWnd : public UIFrameWnd {
 protected:
  static constexpr int kPageTop = 41, kFooterHeight = 28, kSlotSide = 32;
  static constexpr ColorRef kFaint{0x808080};

  void MakeTabs(std::initializer_list<std::string_view> names);
  void ShowPage(int page);
  // The control is seen only on that page.
  template <class T>
  T* On(int page, T* control) {
    m_pageControls.emplace_back(page, control);
    return control;
  }
  UIEditCtrl* MakeField(int x, int y, int width, int maxBytes);  // Enter leaves its text alone
  virtual void OnPageChosen(int /*page*/) {}                     // by the player
  MsgArg OnMessage(const Message& message) override;

  void DrawCounter(std::string_view title);
  void DrawCutText(int x, int y, int width, std::string_view text, ColorRef color = {});
  void DrawRowBack(int y, int height, bool isSelected);
  void DrawSlot(Point at, const ITEM_INFO& item, int nameWidth);  // its name stands beside it
  static void DescribeSlot(Point at, const ITEM_INFO& item, Point mouse);

  static bool IsThere(const ITEM_INFO& item);
  static std::string FormatMoment(std::uint32_t time);

  int m_page = 0;

 private:
  UITabControl* m_tabs = nullptr;
  std::vector<std::pair<int, UIWindow*>> m_pageControls;
};

WindowSpec GetMailWndSpec(WindowId id, UIWindow* (*make)());
