#pragma once

#include <span>
#include <string>
#include <string_view>

#include "ui/window.h"

class UIBitmapButton;
class UIResizer;
class UIScrollBar;
struct ITEM_INFO;
struct WndInfo;

// A window that the player can drag; it snaps to the screen's edges and to others of its kind. It keeps its layout
// record, closes, folds, resizes and scrolls. A window of the game adds OnCreate, OnDraw and the hooks below.
class UIFrameWnd : public UIWindow {
 public:
  static constexpr int kTitleBarHeight = 17;

  // What SendMsg has brought.
  struct Message {
    UIWindow* sender;
    int id;
    MsgArg a, b, c, d;
  };
  // What UM_COMMAND has brought.
  struct Command {
    UIWindow* sender;
    int id;
    MsgArg value, c, d;
  };

  ~UIFrameWnd() override;
  bool IsFrameWnd() const override { return true; }
  int GetWndType() const override { return 1; }
  void Resize(int cx, int cy) override;  // the controls follow by their m_pins
  void Move(int x, int y) override;
  void OnMove() override;
  void StoreInfo() override;
  void SavePos() override {
    m_savedX = m_x;
    m_savedY = m_y;
  }
  void MoveRelative(int dx, int dy) override {
    m_x = m_savedX + dx;
    m_y = m_savedY + dy;
  }
  void OnLBtnDown(int x, int y) override;
  void OnMouseMove(int x, int y) override;
  void OnLBtnUp(int x, int y) override;
  void OnWheel(int delta) override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;

  void Close();         // it lives until the next input pass
  void ToggleFolded();  // down to the title bar and back
  void UndoUnlessAnswered();
  bool IsFolded() const { return m_unfoldedHeight != 0; }

  // Pieces of the frame; widths of 0 mean the window's.
  int DrawTitleBar(bool hasSysMark, std::string_view title, int width = 0);  // its height
  void DrawBody(int top, int width = 0, std::string_view bitmap = {});
  int DrawButtonBar(int style = 0, int width = 0, int rows = 1);  // its height
  void DrawSysBox(int x = 0, int y = 0, int w = 0, int h = 0);
  UIBitmapButton* MakeSysButton();
  UIBitmapButton* MakeCloseButton(std::string_view toolTip = {}, int width = 0);
  UIBitmapButton* MakeMiniButton(std::string_view toolTip = {}, int width = 0);
  void DrawItemBitmap(int x, int y, std::string_view itemId, bool isIdentified);
  void DrawItemIcon(int x, int y, const ITEM_INFO& item, bool isIdentified);
  void DrawItemIconWithCount(int x, int y, const ITEM_INFO& item, bool isIdentified, bool isCompact);
  // On one line; returns its width. The colour is that of a damaged item's name.
  int DrawItemNameText(int x, int y, const ITEM_INFO& item, ColorRef color = {}, bool hasSlotCount = false);
  void DrawItemNameText(int x, int y, int maxWidth, const ITEM_INFO& item, int lineStep = 12);  // on up to two
  void DrawItemSlotBack(int x, int y);
  void DrawNewItemMark(int x, int y);
  // The garment of a character that stands in the window; see DrawSpriteLayer for what scaled means.
  void DrawRobe(int job, int sex, int robe, int x, int y, bool isScaled, int action = 0, int motion = 0);

  int m_grabX = 0, m_grabY = 0, m_savedX = 0, m_savedY = 0;
  int m_enterId = kNoControl, m_escId = kNoControl;  // the buttons that Enter and Esc press
  bool m_isAnswered = false;                         // see Undo
  bool m_isServers = false;                          // one of its packets has opened it
  WndInfo* m_wndInfo = nullptr;                      // where its row names one
  UIScrollBar* m_scrollBar = nullptr;                // a bar that stands here is served: see UIScrollBar::SetRows

 protected:
  // An override hands what it doesn't know to its base.
  virtual MsgArg OnMessage(const Message& message);
  virtual void OnCommand(const Command& command);  // here: kBtnClose closes, kBtnMini folds
  // What Cancel means to a dialog: whoever waits hears of it, and the player may walk again. Called once when it closes
  // unanswered, by whichever way. Nobody finds the window any more, so this may close others.
  virtual void Undo() {}
  // What the layout record holds beside place and size. It is valid by then.
  virtual void OnTakeLayout(const WndInfo& /*info*/) {}
  virtual void OnStoreLayout(WndInfo& /*info*/) {}
  virtual void OnScrolled() { Invalidate(); }
  virtual void RestoreWndState(ByteSpan /*state*/) {}  // what GetWndState has written

  // The handle in the lower right corner. Sizes go from the least in whole steps; the record keeps them.
  UIResizer* MakeResizer(Size least, Size greatest, Size step = {1, 1});
  void RecordCommand(const Command& command) const;  // for a replay
  MsgArg PassTo(UIWindow* control, const Message& message);
  // The choice comes back as UM_COMBOBOX_SELECTED. The place is in this window.
  void OpenDropList(std::span<const std::string> entries, int x, int y, int width, int greatestHeight);
  // Beside the mouse; "-" is a line between entries. The choice comes back as UM_IMGMENU_SELECTED.
  void OpenMenu(std::span<const std::string> entries);

 private:
  void FadeTo(int alpha);
  void TakeLayout(WndInfo& info);
  void ResizeWithinLimits(int cx, int cy);
  int Scroll(int rows);
  bool IsResizable() const { return m_sizeStep.width != 0; }

  Size m_leastSize, m_greatestSize, m_sizeStep;
  int m_unfoldedHeight = 0;
};
