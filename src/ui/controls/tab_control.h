#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "ui/window.h"

class UIEditCtrl2;

// A strip of named tabs along one edge of what they switch. Neighbours share a column of pixels.
class UITabControl : public UIWindow {
 public:
  enum Style { kLeft, kTop, kRight, kBottom };

  void DragAndDrop(int x, int y, DragInfo* drag) override;
  void OnDraw() override;
  void OnLBtnDown(int x, int y) override;
  void OnLBtnDblClk(int x, int y) override;
  void OnMouseMove(int x, int y) override;
  void OnLBtnUp(int x, int y) override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;

  void Create(int style, int thickness, int extraWidth, bool equalWidth, bool noFill, bool renamable,
              ColorRef selFill = {}, ColorRef fill = {}, ColorRef selBorder = {}, ColorRef border = {},
              ColorRef selText = {}, ColorRef text = {});
  void CreateInSkinColors(int style, int thickness, int extraWidth, bool equalWidth);
  void AddTab(std::string_view name);
  void RemoveTab(int index);
  void ClearTabs();
  int GetTabCount() const { return static_cast<int>(m_tabNames.size()); }
  void SelectTab(int index);
  int HitTestTab(int x, int y) const;  // -1: none
  int GetTabOffset(int index) const;
  void RecalcTabs();
  void UpdateSize();
  void EndRename();

  int m_curTab = -1;
  int m_style = kLeft;
  int m_thickness = 0, m_extraWidth = 0;
  bool m_equalWidth = false;
  ColorRef m_selFillColor, m_fillColor, m_selBorderColor, m_borderColor, m_selTextColor, m_textColor;
  bool m_renamable = false;  // by a double click, in a lying strip
  bool m_noFill = false;
  int m_lastDragX = 0, m_lastDragY = 0;
  std::vector<std::string> m_tabNames;
  std::vector<ColorRef> m_tabColors;  // kNoColor: as the others
  std::vector<int> m_tabExtents;      // along the strip
  UIEditCtrl2* m_renameEdit = nullptr;

  static constexpr ColorRef kNoColor{0xFFFFFFFF};

 private:
  bool IsHorizontal() const { return m_style == kTop || m_style == kBottom; }
  int MeasureTab(std::string_view name) const;
  void Rename(const std::string& name);
  void DrawTab(int index);
  void DrawTabEdge(int place, int depth, int extent, ColorRef color);
  void DrawAlong(int place, int depth, int length, int thickness, ColorRef color);
};
