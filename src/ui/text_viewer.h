#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "ui/list_box.h"

class UIString;
class UITextButton;

// Shows a text with colours and links. Texts come by UM_ADDTEXT.
class UITextViewer : public UIListBox {
 public:
  UITextViewer();
  void OnDraw() override;
  void OnLBtnDown(int, int) override {}
  void OnLBtnDblClk(int, int) override {}
  void OnLBtnUp(int, int) override {}
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;
  void ClearItems() override;

  void AddText(std::string_view text, int lineLength = 35);  // what UM_ADDTEXT does

  int m_backR, m_backG, m_backB;
  std::vector<UITextButton*> m_linkButtons;
};

// Shows words, pictures and links in a row-wise flow.
class UITextViewEX : public UITextViewer {
 public:
  void OnDraw() override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;
  using UITextViewer::Create;
  void Create(int x, int y, int cx, int cy, bool isTransparent) override;
  void ClearItems() override;
  void UpdateScrollBar() override;

  std::vector<UIString*> m_elements;
  std::vector<std::vector<UIString*>> m_rows;
};
