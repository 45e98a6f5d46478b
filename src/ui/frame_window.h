#pragma once

#include <string_view>

#include "ui/window.h"

class UIBitmapButton;
struct ITEM_INFO;

// A window that the player can drag; it snaps to the screen's edges and to others of its kind.
class UIFrameWnd : public UIWindow {
 public:
  ~UIFrameWnd() override;
  bool IsFrameWnd() const override { return true; }
  int GetWndType() const override { return 1; }
  void Move(int x, int y) override;
  void OnMove() override;
  void SavePos() override { m_savedX = m_x, m_savedY = m_y; }
  void MoveRelative(int dx, int dy) override { m_x = m_savedX + dx, m_y = m_savedY + dy; }
  void OnLBtnDown(int x, int y) override;
  void OnMouseMove(int x, int y) override;
  void OnLBtnUp(int x, int y) override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;

  // Pieces of the frame; widths of 0 mean the window's.
  int DrawTitleBar(bool hasSysMark, std::string_view title, int width = 0);  // its height
  void DrawBody(int top, int width = 0, std::string_view bitmap = {});
  int DrawButtonBar(int style = 0, int width = 0, int rows = 1);  // its height
  void DrawSysBox(int x = 0, int y = 0, int w = 0, int h = 0);
  UIBitmapButton* MakeSysButton();
  UIBitmapButton* MakeCloseButton(std::string_view toolTip, int width = 0);
  UIBitmapButton* MakeMiniButton(std::string_view toolTip, int width = 0);
  void DrawItemBitmap(int x, int y, std::string_view itemId, bool isIdentified);
  void DrawItemIcon(int x, int y, const ITEM_INFO& item, bool isIdentified);
  void DrawItemIconWithCount(int x, int y, const ITEM_INFO& item, bool isIdentified, bool isCompact);
  void DrawItemSlotBack(int x, int y);
  void DrawNewItemMark(int x, int y);
  // The garment of a character that stands in the window; see DrawSpriteLayer for what scaled means.
  void DrawRobe(int job, int sex, int robe, int x, int y, bool isScaled, int action = 0, int motion = 0);

  int m_grabX = 0, m_grabY = 0, m_savedX = 0, m_savedY = 0;
  int m_enterId = kNoControl, m_escId = kNoControl;  // the buttons that Enter and Esc press

 private:
  void FadeTo(int alpha);
};
