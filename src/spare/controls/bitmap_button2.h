#pragma once

#include "ui/buttons/button.h"

// Tells its parent UM_BMPBTNCLICK and UM_BMPBTNRCLICK with its id. What is dropped on it falls on the parent.
class UIBitmapButton2 : public UIBitmapButton {
 public:
  void DragAndDrop(int x, int y, DragInfo* drag) override;
  void OnLBtnUp(int x, int y) override;
  void OnRBtnDown(int x, int y) override;
  void OnRBtnUp(int x, int y) override;

 private:
  void Click(int message);
};
