#pragma once

#include <string>
#include <vector>

#include "ui/lists/list_box.h"
#include "ui/window_ref.h"

// The servers to choose from. While the mouse rests on one, its tip stands beside it.
class UIServerListBox : public UIListBox {
 public:
  ~UIServerListBox() override { RemoveTip(); }
  void OnMouseHover(int x, int y) override;

  std::vector<std::string> m_tips;  // one a line; may be empty

 private:
  class TipBalloon;
  void RemoveTip();

  WindowRef<TipBalloon> m_tipBalloon;
};
