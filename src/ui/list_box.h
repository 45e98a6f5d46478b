#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "ui/window.h"

class UIScrollBar;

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
  virtual void AddItem(std::string_view text);
  virtual void ClearItems();
  virtual void UpdateScrollBar();

  int HitTestLine(int x, int y) const;  // -1 outside the lines
  int GetCount() const { return static_cast<int>(m_items.size()); }
  int GetVisibleCount() const { return m_h / m_lineHeight; }
  int GetTextLength() const;
  std::string GetAllText() const;
  bool SaveToFile(std::string_view path) const;
  bool SaveToFileWithDigest(std::string_view path) const;

  int m_bgR = 255, m_bgG = 255, m_bgB = 255;
  std::vector<std::string> m_items;
  int m_curSel = 0, m_topLine = 0, m_hOffset = 0, m_maxTextWidth = 0;
  bool m_isVScroll = false;
  UIScrollBar* m_vScrollBar = nullptr;
  UIScrollBar* m_hScrollBar = nullptr;
  bool m_isTransparent = false;
  int m_lineHeight = 16;
  bool m_outlineMode = false;
  ColorRef m_selColor{0xFBDFCA};
};
