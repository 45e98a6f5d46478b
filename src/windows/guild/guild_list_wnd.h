#pragma once

#include <span>

#include "windows/guild/guild_wnd.h"

// A page whose rows scroll and of which one is selected.
class UIGuildListWnd : public UIGuildWnd {
 public:
  void OnDraw() override;
  void OnLBtnDown(int x, int y) override;
  void OnRBtnDown(int x, int y) override;
  void OnRBtnUp(int x, int y) override;

 protected:
  struct Column {
    int width, title;
  };
  struct Layout {
    int top, pitch, visibleLines;
    int barTop, barLength;
    int left = 4, right = 386;  // where a click selects
    // The grid behind the rows, if any. Its first row has the titles.
    std::span<const Column> columns{};
    int gridRows = 0, gridHeight = 0;
  };

  void MakeRows(const Layout& layout, int selected);  // last in OnCreate
  int GetTopLine() const;
  void Select(int index);
  void DrawRowBar(int y, ColorRef color);
  void DrawSelection(int index, int y);

  virtual int CountEntries() const = 0;
  virtual void DrawEntry(int index, int y) = 0;
  virtual void PlaceControls() {}  // after the list has changed or scrolled
  void Reload() override;
  void OnScrolled() override;

  int m_selected = -1;

 private:
  int FindEntryAt(int x, int y) const;  // -1: none
  void DrawGrid();

  Layout m_layout{};
};
