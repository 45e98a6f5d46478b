#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

#include "ui/window.h"

class UIScrollBar;

// Lines of text, one of them selected. A double click tells the parent UM_COMMAND with the list's id and the line.
class UIListBox : public UIWindow {
 public:
  void Resize(int cx, int cy) override;
  void OnCreate(int cx, int cy) override;
  void OnDraw() override;
  void OnLBtnDown(int x, int y) override;
  void OnLBtnDblClk(int x, int y) override;
  void OnWheel(int delta) override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;
  using UIWindow::Create;
  virtual void Create(int x, int y, int cx, int cy, bool isTransparent);
  virtual void AddItem(std::string_view text);  // seen when the list is next drawn
  virtual void ClearItems();
  virtual void UpdateScrollBar();

  int HitTestLine(int x, int y) const;  // -1 outside the lines
  virtual int GetCount() const { return static_cast<int>(m_items.size()); }
  int GetVisibleCount() const { return m_h / m_lineHeight; }
  int GetTextLength() const;
  std::string GetAllText() const;
  // What is saved: a line each. The digest, of all bytes before it, shows whether somebody has changed the text since.
  bool SaveToFile(std::string_view path) const;
  bool SaveToFileWithDigest(std::string_view path) const;

  int m_bgR = 255, m_bgG = 255, m_bgB = 255;
  std::vector<std::string> m_items;
  int m_curSel = 0, m_topLine = 0, m_hOffset = 0;
  bool m_isVScroll = false;  // there are more lines than fit
  UIScrollBar* m_vScrollBar = nullptr;
  UIScrollBar* m_hScrollBar = nullptr;
  bool m_isTransparent = false;
  int m_lineHeight = 16;
  bool m_outlineMode = false;
  ColorRef m_selColor{0xFBDFCA};

 protected:
  void AddBars(UIScrollBar* vertical, UIScrollBar* horizontal, int cx, int cy);
  virtual std::vector<std::string> GetSavedLines() const { return m_items; }
  virtual void DrawBack();
  void DrawLines(ColorRef color);
  // A colour code in a line also colours those after it.
  virtual void DrawLine(int line, ColorRef& color);
  virtual void InvalidateScrolled(UIScrollBar& bar);
  int ScrollTo(MsgArg line);  // how far it went
  int GetEndLine() const { return std::min(m_topLine + GetVisibleCount(), GetCount()); }
  int GetLineY(int line) const { return (line - m_topLine) * m_lineHeight; }

  int m_barPlace = 13;  // from the right and the lower edge

 private:
  int ScrollTextTo(MsgArg offset);
  int GetMaxTextWidth() const;
  void SelectLine(MsgArg line, int message);
};
