#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "ui/edits/edit_ctrl2.h"

class UIScrollBar3;

// Many lines to type in. Line breaks stand in the text as carriage return and line feed; the rest is wrapped to the
// control's width.
class UIEditCtrl3 : public UIEditCtrl2 {
 public:
  UIEditCtrl3() { m_noScroll = 1; }
  void OnCreate(int cx, int cy) override;
  void Resize(int cx, int cy) override;
  void OnWheel(int delta) override;
  void OnDraw() override;
  void OnLBtnDown(int x, int y) override;
  void SetText(std::string_view text) override;
  void DrawText(int top) override;
  bool HasManyLines() const override { return true; }
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;
  virtual void UpdateScrollBar();

  UIScrollBar3* m_scrollBar = nullptr;
  int m_scrollBarShown = 0;
  int m_lineHeight = 14;
  int m_lineCount = 0;
  int m_firstLine = 0;               // the first one seen
  std::vector<std::string> m_lines;  // with their breaks; behind a break at the end stands an empty one
  std::uint8_t m_stickToEnd = 0;     // a caret where a line was wrapped stands at its end, not before the next one
  std::uint8_t m_enterSends = 0;     // Enter goes to the parent; with Shift it breaks the line

 protected:
  int GetByteAt(int x, int y) override;

 private:
  struct Place {
    int line, column;
  };
  struct Step {
    int from, to, message;
  };

  int GetVisibleCount() const { return m_h / m_lineHeight; }
  int GetLineStart(int line) const;
  Place FindPlace(int byte) const;
  void LayOut();
  void ShowLine(int line);
  int Scroll(int lines);
  void MoveCaret(int byte);
  int MoveToLine(int line, int x);
  void OnArrow(int message);
  void OnKeyDown(int key);
  void DrawLineSelection(int x, int y, int width) { DrawBand(x, y, width, m_lineHeight); }

  Step m_lastStep{};  // of the Up or Down key: the opposite one goes back to where it came from
  int m_seenCaret = -1;
  bool m_userScrolled = false;  // the view stays until the caret moves or a key is pressed
};
