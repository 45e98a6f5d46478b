#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "ui/frame_window.h"
#include "ui/window_mgr.h"

class UIBitmapButton;
class UITextViewer;

// What the dialog's owners tell it.
enum SayDialogNotice : int {
  UM_SHOWNEXT = 25,
  UM_SAY = 26,  // text or null, who speaks, bytes a line
  UM_HIDEBUTTON = 32,
  UM_SHOWCLOSE = 63,
  UM_CLEARTEXT = 75,
  UM_ADDBUTTON = 85,  // control id, base name of its pictures
  UM_REMOVEBUTTON = 86,
};

// When a line of a conversation was last clicked away: quick double clicks answer once.
inline std::uint32_t g_lastAnswerTime = 0;
inline constexpr std::uint32_t kAnswerInterval = 300;

// Somebody speaks; in the login screens it holds the licence. The mode is told which button was pressed.
class UISayDialogWnd : public UIFrameWnd {
 public:
  static WindowSpec GetSpec();
  void StoreInfo() override;
  void Resize(int cx, int cy) override;
  void OnCreate(int cx, int cy) override;
  void OnDraw() override { DrawSysBox(); }
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;
  Bytes GetWndState() override;

  UITextViewer* m_textViewer = nullptr;
  std::vector<UIBitmapButton*> m_buttons;  // from the right
  int m_modeMsg = 0;
  std::uint32_t m_npcId = 0;
  WndInfo* m_wndInfo = nullptr;
  bool m_clearOnText = false;  // the next text begins anew

 private:
  enum Button { kAnswer = 174 };

  void Say(const char* text, MsgArg lineLength);
  void ShowAnswer(const char* picture, int modeMessage, int enterId);
  void AddButton(int id, std::string_view picture);
  void RemoveButton(int id);
  void Answer(MsgArg id, MsgArg val2, MsgArg val3, MsgArg val4);
  void Restore(ByteSpan state);
};
