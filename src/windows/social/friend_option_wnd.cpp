// When a whisper opens a window of its own.
#include <array>
#include <cstddef>

#include "app/messages.h"
#include "data/client_context.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/window_spec.h"
#include "windows/social/windows.h"

namespace {

class UIFriendOptionWnd : public UIFrameWnd {
  static constexpr int kTitle = 355;
  static constexpr struct {
    int text, y;
    int CClientContext::*value;
  } kOptions[] = {{361, 21, &CClientContext::m_isShowWhisperWnd},
                  {359, 37, &CClientContext::m_isShowWhisperWnd_Friend},
                  {362, 53, &CClientContext::m_isPlayWhisperOpenSound}};

  void OnCreate(int /*cx*/, int /*cy*/) override {
    for (std::size_t i = 0; i < m_boxes.size(); ++i) {
      m_boxes[i] = MakeCheckBox(*this, GetMsgString(kOptions[i].text), kCheckBox, 6, kOptions[i].y,
                                CClientContext::GetInstance().*kOptions[i].value);
    }
    MakeCloseButton("Alt+I");
  }

  void OnDraw() override {
    DrawBody(DrawTitleBar(true, GetMsgString(kTitle)));
    DrawBox(0, m_h - DrawButtonBar(), m_w, 1, ColorRef(0xC0C0C0));
  }

  void OnCommand(const Command& command) override {
    if (command.id != kCheckBox) return UIFrameWnd::OnCommand(command);
    for (std::size_t i = 0; i < m_boxes.size(); ++i) {
      if (command.sender == m_boxes[i]) CClientContext::GetInstance().*kOptions[i].value = command.value != 0;
    }
  }

  std::array<UICheckBox*, std::size(kOptions)> m_boxes{};
};

}  // namespace

void AddFriendOptionWnd() {
  AddWindowSpec({.id = kWndFriendOption,
                 .make = New<UIFriendOptionWnd>,
                 .size = {213, 90},
                 .place = PlaceScaled(200, 120),
                 .info = kFriendOptionInfo});
}
