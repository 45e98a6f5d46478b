#include "app/messages.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/text/text_viewer.h"
#include "ui/window_spec.h"
#include "windows/quests/windows.h"

namespace {

class UIEntryQueueHelpWnd : public UIFrameWnd {
  static constexpr int kFirstLine = 2116, kLastLine = 2124, kTitle = 2125;  // texts
  static constexpr int kBtnDone = 0, kLineLength = 38;

  void OnCreate(int cx, int /*cy*/) override {
    UITextViewer* viewer = MakeTextViewer(*this, 10, 22, cx - 11, 225);
    for (int line = kFirstLine; line <= kLastLine; ++line) viewer->AddText(GetMsgString(line), kLineLength);
    MakeButton(*this, "btn_close", kBtnDone, 234, 256);
  }

  void OnDraw() override { DrawBody(DrawTitleBar(true, GetMsgString(kTitle))); }

  void OnCommand(const Command& command) override {
    if (command.id == kBtnDone) Close();
  }
};

}  // namespace

void AddEntryQueueHelpWnd() {
  AddWindowSpec({.id = kWndEntryQueueHelp, .make = New<UIEntryQueueHelpWnd>, .size = {280, 280}});
}
