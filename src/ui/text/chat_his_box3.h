#pragma once

#include <string_view>

#include "ui/text/chat_his_box2.h"

// A text to read, such as a letter, in a font of any size.
class UIChatHisBox3 : public UIChatHisBox2 {
 public:
  UIChatHisBox3() { m_barPlace = 10; }
  void Resize(int cx, int cy) override;  // stays at its line
  void OnCreate(int cx, int cy) override;
  virtual void AddColorLine(std::string_view text, ColorRef color);

  void AddPrefixedText(std::string_view text, ColorRef color, std::string_view prefix);  // it begins every line
  void SetScrollPos(int pos);                                                            // of the bar alone

  bool m_autoScroll = true;  // follows the last line
  int m_fontHeight = 12;

 protected:
  void DrawBack() override { UIListBox::DrawBack(); }
  void DrawLine(int line, ColorRef& color) override;
};
