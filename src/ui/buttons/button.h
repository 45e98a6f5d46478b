#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

#include "ui/window.h"

struct SprImage;

// m_state: 0 normal, 1 under the mouse, 2 pressed. A click sends the parent UM_COMMAND with the id and the value.
class UIButton : public UIWindow {
 public:
  void OnDraw() override;
  void OnLBtnDown(int x, int y) override;
  void OnLBtnDblClk(int x, int y) override { OnLBtnDown(x, y); }
  void OnLBtnUp(int x, int y) override;
  void OnMouseMove(int x, int y) override;
  void OnMouseHover(int x, int y) override;
  void OnGlobalMouseMove(int x, int y) override;
  void OnSetCursor(int x, int y) override;
  virtual void SetEnable(std::uint8_t isEnabled);  // hides it too
  void SetDisable(std::uint8_t isDisabled);
  void SetToolTip(std::string_view text) { m_toolTip = text; }
  void SetText(std::string_view text) { m_text = text; }

  std::string m_text, m_toolTip;
  std::uint8_t m_disabled = 0;
  int m_value = 0;

 private:
  void Click();
  void ChangeState(int state);
  void TakeToolTipFromScripts();
};

// A place to click on that shows nothing of its own.
class UINoneVisibleButton : public UIButton {
 public:
  void OnDraw() override { ClearDC(ToColorRef(kColorKey)); }
};

class UIColorButton : public UIButton {
 public:
  UIColorButton();
  void OnDraw() override;
  ColorRef m_hotColor, m_normalColor;
};

class UIBitmapButton : public UIButton {
 public:
  enum Kind { kNormal, kHover, kPressed, kDisabled };
  void OnDraw() override;
  void SetBitmapName(std::string_view name, int kind);

  int m_bitmapW = 0, m_bitmapH = 0;  // the largest of the pictures: create the button with it
  std::array<std::string, 4> m_bitmapName;
};

// Shows a motion of a sprite; what lies under it feels the mouse too.
class UISpriteButton : public UIButton {
 public:
  void OnDraw() override;
  void OnLBtnDown(int x, int y) override;
  void OnLBtnUp(int x, int y) override;
  void OnLBtnDblClk(int x, int y) override;
  void OnMouseMove(int x, int y) override;
  void SetSprName(std::string_view name);  // the actions come from the file beside it
  void SetActName(std::string_view name) { m_actName = name; }
  int GetSprWidth(int action, int motion) const;
  int GetSprHeight(int action, int motion) const;

  int m_action = 0, m_motion = 0, m_animate = 0;
  std::string m_sprName, m_actName;

 private:
  void PassToRoot(void (UIWindow::*handler)(int x, int y), int x, int y);
  const SprImage* GetFirstImage(int action, int motion) const;
};
