#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "ui/window.h"
#include "ui/window_id.h"

// A strip of pictures to choose from: one bitmap of the whole strip, and one for each entry under the mouse. The owner
// gets UM_IMGMENU_SELECTED with the entry and the menu's id.
class UIImgMenu : public UIWindow {
 public:
  void Move(int x, int y) override {
    m_x = x;
    m_y = y;
  }
  void OnDraw() override;
  void OnMouseMove(int x, int y) override { OnMouseHover(x, y); }
  void OnMouseHover(int x, int y) override;
  void OnSetCursor(int x, int y) override;
  void OnLBtnUp(int x, int y) override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;
  using UIWindow::Create;
  void Create(int w, int h, bool isHorizontal, int count, std::string_view baseName);

  int HitTestEntry(int x, int y);  // -1 outside

  int m_hover = -1;
  int m_entryCount = 0;
  int m_entryW = 0, m_entryH = 0;
  int m_horizontal = 0;
  std::vector<std::uint8_t> m_marked;    // drawn further along the strip
  std::vector<std::uint8_t> m_disabled;  // can't be chosen
  std::string m_backBitmap, m_baseName;
  int m_ownerId = kWindowIds;  // no window has this id

 private:
  void SetEntries(bool isHorizontal, int count, std::string_view baseName);
};
