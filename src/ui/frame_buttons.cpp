#include <string>

#include "ui/controls/button.h"
#include "ui/frame_window.h"

namespace {

UIBitmapButton* MakeTitleButton(UIWindow& window, std::string_view name, int x, int id, std::string_view toolTip) {
  auto* button = new UIBitmapButton;
  const std::string base = "유저인터페이스\\basic_interface\\" + std::string(name);
  button->SetBitmapName(base + "_off.bmp", UIBitmapButton::kNormal);
  button->SetBitmapName(base + "_on.bmp", UIBitmapButton::kHover);
  button->SetBitmapName(base + "_on.bmp", UIBitmapButton::kPressed);
  button->Create(button->m_bitmapW, button->m_bitmapH);
  button->Move(x, 3);
  button->m_id = id;
  button->SetToolTip(toolTip);
  window.AddChild(button);
  return button;
}

}  // namespace

UIBitmapButton* UIFrameWnd::MakeSysButton() { return MakeTitleButton(*this, "sys_base", 3, kNoControl, {}); }

UIBitmapButton* UIFrameWnd::MakeCloseButton(std::string_view toolTip, int width) {
  return MakeTitleButton(*this, "sys_close", (width != 0 ? width : m_w) - 14, kBtnClose, toolTip);
}

UIBitmapButton* UIFrameWnd::MakeMiniButton(std::string_view toolTip, int width) {
  return MakeTitleButton(*this, "sys_mini", (width != 0 ? width : m_w) - 28, kBtnMini, toolTip);
}
