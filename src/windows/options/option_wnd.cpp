#include <algorithm>

#include "app/home_text.h"
#include "app/modes/mode_messages.h"
#include "app/options.h"
#include "app/sound.h"
#include "data/client_context.h"
#include "res/wave.h"
#include "ui/ask_mode.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/window_spec.h"
#include "windows/options/windows.h"

namespace {

// How loud music and sounds are, and whether they play at all.
class UIOptionWnd : public UIFrameWnd {
  static constexpr int kPage = 16, kMusicY = 22, kSoundY = 40;

  struct Row {
    UIScrollBar* slider = nullptr;
    UICheckBox* onBox = nullptr;

    void Show(int volume, bool isOn) const {
      slider->SetPos(std::clamp(volume, 0, kLoudest));
      slider->Invalidate();
      onBox->SetState(isOn);
    }
  };

  void OnCreate(int /*cx*/, int /*cy*/) override {
    MakeMiniButton();
    MakeCloseButton();
    m_music = MakeRow(kMusicY);
    m_sound = MakeRow(kSoundY);
    ReadOptions();
  }

  Row MakeRow(int y) {
    UIScrollBar* slider = MakeScrollBar(*this, 56, y, 152, UIScrollBar::kHorizontal);
    slider->SetRange(kLoudest, kPage, kLoudest + kPage);
    return {slider, MakeCheckBox(*this, HomeText("켬", "On"), kCheckBox, 214, y)};
  }

  void ReadOptions() {
    m_music.Show(g_options.bgmVolume, CClientContext::GetInstance().m_isBgmOn);
    m_sound.Show(GetEffectVolume(), g_effectSoundOn);
    Invalidate();
  }

  void OnDraw() override {
    DrawBody(DrawTitleBar(true, HomeText("소리 설정", "Sound")));
    TextOut(8, kMusicY, HomeText("배경음", "Music"));
    TextOut(8, kSoundY, HomeText("효과음", "Effects"));
  }

  MsgArg OnMessage(const Message& message) override {
    switch (message.id) {
      case UM_REFRESH:
        ReadOptions();
        return 0;
      case UM_HSCROLL:
        return Slide(message.sender, static_cast<int>(message.a));
      case UM_PAGELEFT:
        return Slide(message.sender, -kPage);
      case UM_PAGERIGHT:
        return Slide(message.sender, kPage);
      default:
        return UIFrameWnd::OnMessage(message);
    }
  }

  // How far it went.
  int Slide(const UIWindow* slider, int steps) {
    const bool isMusic = slider == m_music.slider;
    const int before = (isMusic ? m_music : m_sound).slider->GetPos();
    const int volume = std::clamp(before + steps, 0, kLoudest);
    if (isMusic) {
      SetBgmVolume(g_options.bgmVolume = volume);
    } else {
      SetEffectVolumes(volume);
    }
    ReadOptions();
    return volume - before;
  }

  void OnCommand(const Command& command) override {
    if (command.sender == m_music.onBox) {
      CClientContext::GetInstance().m_isBgmOn = command.value != 0;
      AskMode(MM_BGM_CHANGED);
    } else if (command.sender == m_sound.onBox) {
      g_effectSoundOn = command.value != 0;
    } else {
      UIFrameWnd::OnCommand(command);
    }
  }

  Row m_music, m_sound;
};

}  // namespace

void AddOptionWnd() {
  AddWindowSpec({.id = kWndOption,
                 .make = New<UIOptionWnd>,
                 .size = {250, 60},
                 .info = kOptionInfo,
                 .flags = WindowSpec::kSnaps | WindowSpec::kSetsShow});
}
