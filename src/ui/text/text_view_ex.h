#pragma once

#include <string_view>
#include <vector>

#include "ui/text/text_viewer.h"

class UIString;

// Shows words, pictures and links in a row-wise flow. Each text takes the place of the one before.
class UITextViewEX : public UITextViewer {
 public:
  UITextViewEX() { m_lineHeight = 21; }
  void OnDraw() override;
  void ClearItems() override;
  int GetCount() const override { return static_cast<int>(m_rows.size()); }
  void AddText(std::string_view text, int lineLength = 0, bool option = false, bool isWide = false) override;

  std::vector<UIString*> m_elements;
  std::vector<std::vector<UIString*>> m_rows;

 private:
  void RemoveElements();
  UIString* AddElement(std::string_view text, bool isWord);
  void AddRun(std::string_view run);
  bool AddWords(std::string_view text, bool isGlued, ColorRef color);
  void LayoutRows();
};
