#pragma once

#include <optional>
#include <vector>

#include "data/drag_info.h"
#include "data/shortcut_slot.h"
#include "ui/frame_window.h"

// Rows of slots that hold items and skills, ready for use. Slots are counted row by row.
class UISlotBarWnd : public UIFrameWnd {
 public:
  static constexpr int kRowHeight = 34;
  enum SlotKind { kItemSlot, kSkillSlot };  // an item's id; a skill's id and level

  // Its kind of drag tells which of the two bars it is.
  explicit UISlotBarWnd(DragKind bar) : m_bar(bar) {}
  void OnProcess() override;
  void OnDraw() override;
  void OnLBtnDown(int x, int y) override;
  void OnLBtnDblClk(int x, int y) override;
  void OnRBtnDown(int x, int y) override;
  void OnMouseHover(int x, int y) override;
  void DragAndDrop(int x, int y, DragInfo* drag) override;

  static void EmptySlotOf(const DragInfo& drag);  // for a window that takes a thing off a bar
  static bool DrawWithCooldowns(UIWindow* bar);   // the rows' drawOnFrame
  Rect GetIconRect(int slot) const;

 protected:
  MsgArg OnMessage(const Message& message) override;

 private:
  int CountShownSlots() const;
  std::optional<int> FindFilledSlotAt(int x, int y) const;
  std::optional<int> FindSlotAt(int x, int y) const;
  void UseSlot(MsgArg slot) const;
  void TakeDrop(int slot, const DragInfo& drag) const;
  void DrawSlot(int slot);

  DragKind m_bar;
  std::vector<SHORTCUT_SLOT> m_drawnSlots;
};
