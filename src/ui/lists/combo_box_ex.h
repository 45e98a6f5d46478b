#pragma once

#include <string_view>

#include "ui/lists/list_box_ex.h"
#include "ui/window_id.h"

// The list of a drop-down: the mouse selects by hovering, and its release chooses. The choice goes to the owner as
// UM_COMBOBOX_SELECTED with the line, -1 beside the lines; without an owner to the parent.
class UIComboBoxEx : public UIListBoxEx {
 public:
  void Resize(int cx, int cy) override { UIListBox::Resize(cx, cy); }
  void OnDraw() override;
  void OnLBtnDown(int, int) override {}
  void OnLBtnDblClk(int, int) override {}
  void OnMouseMove(int x, int y) override;
  void OnLBtnUp(int x, int y) override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;
  void UpdateScrollBar() override;  // keeps the selection in view

  int m_ownerId = kWindowIds;  // no window has this id

 protected:
  void DrawBack() override;
  void DrawLine(int line, ColorRef& color) override;

 private:
  void Select(MsgArg line);
  void Choose();
};
