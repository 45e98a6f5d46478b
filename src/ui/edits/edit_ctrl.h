#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "ui/window.h"

class CLanguage;
class EditRuler;

// One line to type in. While it has the focus, its text lives in the service's edit line (CLanguage). Offsets count
// bytes.
class UIEditCtrl : public UIWindow {
 public:
  bool CanFocus() const override { return !m_disabled; }
  int GetWndType() const override { return 2; }
  void OnDraw() override;
  void OnSetFocus() override;
  void OnKillFocus() override;
  void OnLBtnDown(int x, int y) override;  // takes the focus with all of its text selected
  void OnLBtnDblClk(int x, int y) override { PutCaretAt(x, y); }
  void OnMouseHover(int x, int y) override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;
  virtual void SetText(std::string_view text);
  virtual void DrawText(int top);
  virtual void ClampToLimit();
  virtual bool HasManyLines() const { return false; }

  const std::string& GetText();
  int GetTextSize() const;
  void SelectAll();
  void SetCaretPos(int position);
  void SetLimit(int bytes);
  void SetTextColor(int r, int g, int b);
  void SetBackColor(int r, int g, int b);
  void SetFrameColor(int r, int g, int b);
  bool IsFocused() const;
  bool TakeLineChange();  // whether text, selection or caret look different from when it was last asked

  int m_anchor = 0, m_caret = 0;
  int m_maskChar = 0;  // shown instead of every byte
  int m_maxLength = 255;
  int m_noFrame = 1;
  int m_backColor[3] = {255, 255, 255}, m_frameColor[3] = {}, m_textColor[3] = {};
  int m_scrollOffset = 0, m_noScroll = 0;  // the first character seen
  std::string m_toolTip;
  std::uint8_t m_disabled = 0;
  std::string m_text;

 protected:
  static constexpr int kMargin = 3;

  CLanguage* GetLine() const;  // the edit line while this control has it, else null
  void SyncWithInputLine();
  void PutCaretAt(int x, int y);
  virtual int GetByteAt(int x, int y);  // between which characters a point lies

  std::string GetTag() const;  // of the keyboard's script
  EditRuler GetRuler(std::string_view shown) const;
  ColorRef GetBackColor() const;
  void DrawPiece(int x, int y, std::string_view text);
  void DrawBand(int x, int y, int width, int height);  // behind what is selected
  bool CanShowCaret() const;
  bool IsCaretLit() const;  // it blinks
  // The input method's windows follow what is being composed, which begins and ends at these places.
  void PlaceInputWindows(int left, int right, int top, int height) const;

 private:
  struct LineLook {
    std::string text, composition;
    int anchor = 0, caret = 0;
    bool isCaretLit = false, canShowCaret = false;
    bool operator==(const LineLook&) const = default;
  };

  std::string GetShownText() const;
  int GetRoom() const;
  int GetLeft(const EditRuler& ruler) const;
  void DrawSelection(int x, int width) { DrawBand(x, 0, width, m_h); }
  void ScrollToCaret();

  std::optional<LineLook> m_lineLook;  // none when it has just got the focus
};
