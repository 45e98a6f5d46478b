#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "ui/window.h"

class UIBitmapButton;
class UIStaticText;

// A drop-down whose list pops up under it. The choice goes to the parent as UM_COMBOBOX_SELECTED.
class UINewComboBoxCtrl : public UIWindow {
 public:
  void OnCreate(int cx, int cy) override;
  void OnDraw() override;
  void OnLBtnDblClk(int x, int y) override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;

  void AddItem(std::string_view text) { m_items.emplace_back(text); }
  void ClearItems();
  void SelectItem(int index);
  void SetItemText(int index, std::string_view text);

  UIBitmapButton* m_dropButton = nullptr;
  UIStaticText* m_label = nullptr;
  bool m_noOutline = false;
  int m_bgR = 255, m_bgG = 255, m_bgB = 255;
  int m_outlineR = 0, m_outlineG = 0, m_outlineB = 0;
  int m_curSel = 0;
  std::vector<std::string> m_items;

 private:
  void Toggle();
  void Redraw();
};
