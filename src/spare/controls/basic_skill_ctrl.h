#pragma once

#include "ui/window.h"

// A slot for one of the player's skills. It takes skills that are dropped on it; a double click empties it.
class UIBasicSkillCtrl : public UIWindow {
 public:
  void OnDraw() override;
  void OnLBtnDblClk(int x, int y) override;
  void OnRBtnDown(int x, int y) override;
  void OnMouseHover(int x, int y) override;
  void DragAndDrop(int x, int y, DragInfo* drag) override;
  using UIWindow::Create;
  void Create() { Create(24, 24); }

  int m_skillId = -1;
  int m_useLevel = 0;  // 0: the highest
};
