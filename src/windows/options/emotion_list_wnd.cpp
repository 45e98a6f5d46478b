#include <algorithm>
#include <vector>

#include "actors/actor_messages.h"
#include "app/home_text.h"
#include "app/modes/mode_messages.h"
#include "base/text.h"
#include "data/client_context.h"
#include "res/act_res.h"
#include "res/resource.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/window_spec.h"
#include "windows/items/item_drops.h"
#include "windows/options/windows.h"

namespace {

// They cover their window, so the wheel comes to them.
struct UIEmotionButton : UISpriteButton {
  void OnWheel(int delta) override { m_parent->OnWheel(delta); }
};

// Pages of emotions; a click shows one.
class UIEmotionListWnd : public UIFrameWnd {
  static constexpr int kColumns = 6, kOfPage = 42, kSide = 38, kBtnEmotion = 1000;

  void OnCreate(int cx, int cy) override {
    MakeCloseButton();
    m_back = MakeButton(*this, "btn_back", kBtnBack, 6, cy - 25);
    m_next = MakeButton(*this, "btn_next", kBtnNext, cx - 48, cy - 25);
    CLuaHost* scripts = CClientContext::GetInstance().m_luaHost;
    const CActRes* actions = CResourceCache::GetInstance().Get<CActRes>("이팩트\\emotion.act");
    for (int emotion = 0; scripts && actions && emotion < kEmotionCount; ++emotion) {
      int action = -1;
      scripts->CallFunc("GetEmotionAction", "d>d", emotion, &action);
      if (action >= 0 && action < actions->GetActionCount()) Add(emotion, action, actions->GetMotionCount(action) / 2);
    }
    TurnTo(0);
  }

  void Add(int emotion, int action, int motion) {
    const int place = static_cast<int>(m_buttons.size()) % kOfPage;
    auto* button =
        MakeChild<UIEmotionButton>(9 + place % kColumns * kSide, 26 + place / kColumns * kSide, kSide, kSide);
    button->SetSprName("이팩트\\emotion.spr");
    button->m_action = action;
    button->m_motion = motion;
    button->m_id = kBtnEmotion;
    button->m_value = emotion;
    m_buttons.push_back(button);
  }

  int CountPages() const { return std::max(static_cast<int>(m_buttons.size()) - 1, 0) / kOfPage + 1; }

  void TurnTo(int page) {
    m_page = std::clamp(page, 0, CountPages() - 1);
    for (int i = 0; UIWindow * button : m_buttons) button->SetShow(i++ / kOfPage == m_page);
    m_back->SetEnable(m_page > 0);
    m_next->SetEnable(m_page + 1 < CountPages());
    Invalidate();
  }

  void OnDraw() override {
    DrawBody(DrawTitleBar(true, HomeText("감정 표현", "Emotions")));
    const std::string page = FormatToString("%d / %d", m_page + 1, CountPages());
    TextOut((m_w - GetTextWidth(page)) / 2, m_h - 22, page);
  }

  void OnWheel(int delta) override { TurnTo(m_page + (delta < 0 ? 1 : -1)); }

  void OnCommand(const Command& command) override {
    if (command.id == kBtnEmotion) return AskServer(MM_EMOTION, command.value);
    if (command.id == kBtnBack || command.id == kBtnNext) return TurnTo(m_page + (command.id == kBtnNext ? 1 : -1));
    UIFrameWnd::OnCommand(command);
  }

  std::vector<UIWindow*> m_buttons;
  UIButton *m_back = nullptr, *m_next = nullptr;
  int m_page = 0;
};

}  // namespace

void AddEmotionListWnd() {
  AddWindowSpec({.id = kWndEmotionList, .make = New<UIEmotionListWnd>, .size = {246, 330}, .info = kEmotionListInfo});
}
