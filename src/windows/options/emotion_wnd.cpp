#include <string>
#include <vector>

#include "app/home_text.h"
#include "data/client_context.h"
#include "ui/edits/edit_ctrl2.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/manager/player_settings.h"
#include "ui/window_spec.h"
#include "windows/options/windows.h"

namespace {

// The ten lines that a key says.
class UIEmotionWnd : public UIFrameWnd {
  static constexpr int kTop = 24, kPitch = 23, kEditX = 90, kMacroKeys = 2;

  void OnCreate(int cx, int cy) override {
    CClientContext& context = CClientContext::GetInstance();
    MakeCloseButton();
    MakeButton(*this, "btn_close", kBtnClose, cx - 46, cy - 24);
    for (int number = 0; const std::string& macro : context.m_chatMacros) {
      const int y = kTop + number * kPitch;
      const std::string key =
          number < context.GetHotKeyCount(kMacroKeys) ? context.GetHotKeyInfo(kMacroKeys, number).firstText : "";
      MakeLabel(*this, key.empty() ? "-" : key, 8, y + 2, kEditX - 10);
      m_edits.push_back(
          MakeEdit<UIEditCtrl2>(*this, kEditX, y, cx - kEditX - 8, 18, CClientContext::kLongestMacro, 238));
      m_edits.back()->SetText(macro);
      ++number;
    }
  }

  void OnDraw() override { DrawBody(DrawTitleBar(true, HomeText("단축 문장", "Macros"))); }

  // The keys work while the window is open, too.
  void OnProcess() override {
    std::vector<std::string>& macros = CClientContext::GetInstance().m_chatMacros;
    for (std::size_t i = 0; i < m_edits.size() && i < macros.size(); ++i) {
      if (const std::string& text = m_edits[i]->GetText(); !text.empty()) macros[i] = text;
    }
  }

  // They are read back as the next run will read them: an empty line gets its first text again.
  void OnDestroy() override {
    PlayerSettings settings("ShortCutList");
    for (std::size_t i = 0; i < m_edits.size(); ++i) settings.SetText(std::to_string(i), m_edits[i]->GetText());
    settings.Save();
    CClientContext::GetInstance().LoadChatMacros();
  }

  std::vector<UIEditCtrl*> m_edits;
};

}  // namespace

void AddEmotionWnd() {
  AddWindowSpec({.id = kWndEmotion, .make = New<UIEmotionWnd>, .size = {375, 280}, .info = kEmotionInfo});
}
