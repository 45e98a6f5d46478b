#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "ui/lists/list_box.h"

// What was said, wrapped to the box's width, each line in its colour; a name or the like may go with it. The view
// follows the newest line unless the player has scrolled back. The lines are kept as they came too, for wrapping them
// anew and for saving.
class UIChatHisBox : public UIListBox {
 public:
  UIChatHisBox() { m_lineHeight = 14; }
  void Resize(int cx, int cy) override;
  bool IsPassThrough() const override { return true; }
  void SetShow(int show) override;
  void OnCreate(int cx, int cy) override;
  void OnLBtnDown(int x, int y) override { m_curSel = HitTestLine(x, y); }
  void OnLBtnDblClk(int x, int y) override;
  void OnLBtnUp(int, int) override {}
  using UIListBox::Create;
  void Create(int x, int y, int cx, int cy, bool isTransparent) override;
  void AddItem(std::string_view text) override { AddDisplayLine(text, {}, {}); }
  void ClearItems() override;  // what is shown, not what has come
  virtual void AddDisplayLine(std::string_view text, ColorRef color, std::string_view extra);

  // Each line of a chat goes to both.
  void AddText(std::string_view text, ColorRef color, std::string_view extra = {});  // shows it
  void AddLine(std::string_view text, ColorRef color, std::string_view extra = {});  // keeps it
  void ResizeAndRewrap(int cx, int cy, bool isRewrapped);
  void Rewrap();
  void CopyLinesFrom(const UIChatHisBox& other);
  std::string GetLineExtra(int index) const;

  struct SrcLine {
    std::string text;
    ColorRef color;
    std::string extra;
  };
  int m_maxLines = 240;  // of either; when they are reached, the older half goes
  std::vector<ColorRef> m_lineColors;
  std::vector<std::string> m_lineExtras;
  std::vector<SrcLine> m_srcLines;

 protected:
  // As they came, but without breaks: a piece of a line could pass for the words of somebody else.
  std::vector<std::string> GetSavedLines() const override;
  void DrawBack() override;
  void DrawLine(int line, ColorRef& color) override;
  int GetTextLeft(int line) const;  // Arabic lines may end at the right edge
  void AppendLine(std::string_view text, ColorRef color, std::string_view extra, bool isFollowed);
  void ShowNewest();

 private:
  void DropOldDisplayLines();
};
