#pragma once

#include <string>
#include <string_view>

#include "ui/window.h"

class UIBitmapButton;
class UIComboBoxEx;
class UIStaticText;

// A drop-down that opens in its place: it grows by its list, and the parent is asked by UM_REFRESHITEM to lay out
// again. The choice goes to the parent as UM_COMBOBOX_SELECTED.
class UIComboBoxDefWnd : public UIWindow {
 public:
  void OnCreate(int cx, int cy) override;
  void OnDraw() override;
  void OnLBtnUp(int x, int y) override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;

  void AddItem(std::string_view text, ColorRef color = {});
  void ClearItems();
  void SelectItem(int index);  // tells nobody
  std::string GetText() const;

  UIBitmapButton* m_dropButton = nullptr;
  UIComboBoxEx* m_list = nullptr;
  UIStaticText* m_label = nullptr;
  bool m_noBorder = false;
  bool m_isOpen = false;
  int m_bgR = 255, m_bgG = 255, m_bgB = 255;
  int m_borderR = 0, m_borderG = 0, m_borderB = 0;
  int m_listHeight = 40;

 private:
  void Toggle();
  void ShowLine(int index);
};
