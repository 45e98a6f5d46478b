#pragma once

#include "login/login_records.h"
#include "login/windows/char_preview.h"
#include "ui/frame_window.h"
#include "ui/window_mgr.h"

class NameEdit;
class UIScrollBar;

// Makes a new character for the chosen slot: its name, its hair.
class UIMakeCharWnd : public UIFrameWnd {
 public:
  static WindowSpec GetSpec();
  void OnCreate(int cx, int cy) override;
  void OnDraw() override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;

  CHARACTER_INFO m_newChar;
  CharPreviewInfo m_preview;

 private:
  void InitChar();
  void CreateControls();
  void Turn(int step);
  int ScrollTo(UIScrollBar& bar, int pos);  // how far it went
  void TryName();
  bool TakeName(const std::string& name);  // false: the player has to think of another one
  void KeepInput(const std::string& name);

  NameEdit* m_nameEdit = nullptr;
  UIScrollBar *m_hairStyleBar = nullptr, *m_hairColorBar = nullptr;
};
