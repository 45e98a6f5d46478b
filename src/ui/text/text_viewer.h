#pragma once

#include <string_view>
#include <vector>

#include "ui/lists/list_box.h"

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

  // What UM_ADDTEXT does. Lines have so many bytes, or they are as wide as the viewer. The option breaks the former at
  // carriage returns and leaves room for the scroll bar beside the latter.
  static constexpr int kLineLength = 35, kOutlined = 138;
  virtual void AddText(std::string_view text, int lineLength = kLineLength, bool option = false, bool isWide = false);

  void SetBackColor(ColorRef color);

  int m_backR, m_backG, m_backB;
  std::vector<UITextButton*> m_linkButtons;

 protected:
  void DrawBack() override;
  void DrawLine(int line, ColorRef& color) override;

 private:
  void MakeLinks(std::string_view text, int firstLine);
  void PlaceLinkButtons();
};

// On the colour of a window's body.
UITextViewer* MakeTextViewer(UIWindow& parent, int x, int y, int width, int height);
