#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <utility>

#include "base/byte_reader.h"
#include "data/client_context.h"
#include "render/screen.h"
#include "shown_boxes.h"
#include "temp_folder.h"
#include "ui/window_finder.h"

// All windows of the client on a screen of 640 x 480, with the sample's pictures, scripts and English texts. Mouse and
// keys take the client's own way. The game mode has no world and only notes what it is asked. A test fails when the
// client complains of missing data. The clock stands still; each action of the player takes a second.
class WindowDesk : public ScreenTest, public WindowFinder {
 protected:
  void SetUp() override;
  void TearDown() override;
  static void AddFile(const std::string& path, const Bytes& data);  // below "data\", before the sample's

  // Places count from the window's or the control's corner.
  void Hover(const UIWindow& window, int x, int y);
  void Click(const UIWindow& window, int x, int y);
  void Click(const UIWindow& control) { Click(control, control.m_w / 2, control.m_h / 2); }
  void Push(int windowId, int controlId) { Click(Control(windowId, controlId)); }
  void DoubleClick(const UIWindow& window, int x, int y);
  void RightClick(const UIWindow& window, int x, int y);
  void Drag(const UIWindow& window, int x, int y, int dx, int dy);
  void Wheel(const UIWindow& window, int delta);  // below 0: down
  void Press(int key);                            // see base/keys.h
  void Type(std::string_view text);
  void Wait(int milliseconds);

  void DrawFrame();  // then PixelAt tells what is on the screen
  // Draws a frame. Where the environment has WINDOW_PICTURES=folder, it is saved there as name.jpg, to be looked at.
  void Look(const std::string& name);

  // What the mode was asked since the last call, without the last values that are 0: "22 7 174|40|".
  std::string TakeAsked() { return std::exchange(asked_, {}); }
  void NoteAsText(int modeMessage, int value) { textValues_[modeMessage] |= 1 << value; }  // 0 is the first value
  std::string TakeBoxes() { return std::exchange(boxTexts_, {}); }                         // "text|text|"

  std::function<MsgArg(int message, MsgArg a, MsgArg b, MsgArg c, MsgArg d)> onAsk;  // looks at records, answers
  bool refusesBoxes = false;                                                         // else their first button
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  CClientContext& context = CClientContext::GetInstance();

 private:
  class Mode;

  void PassInput(int left = 0, int right = 0, int wheel = 0);

  TempFolder folder_;
  ShownBoxes complaints_;
  std::string asked_, boxTexts_;
  std::map<int, int> textValues_;
};
