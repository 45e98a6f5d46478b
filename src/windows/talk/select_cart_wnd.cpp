#include <string>

#include "app/messages.h"
#include "app/modes/mode_messages.h"
#include "data/client_context.h"
#include "ui/ask_mode.h"
#include "ui/buttons/button.h"
#include "ui/frame_window.h"
#include "ui/menu_back.h"
#include "ui/window_spec.h"
#include "windows/talk/windows.h"

namespace {

// The looks that a cart can have; more of them come with the player's level.
class UISelectCartWnd : public UIFrameWnd {
  static constexpr int kTitle = 659;  // text
  static constexpr int kBtnFirstCart = 9000, kColumns = 5;
  static constexpr struct {
    int aboveLevel, dx, dy;
  } kCarts[] = {{0, 0, -13},  {40, 0, -13}, {65, 0, 0},   {80, 18, -10}, {90, 15, -5},
                {100, 13, 0}, {110, 13, 0}, {120, 13, 0}, {130, 13, 0}};

  void OnCreate(int cx, int /*cy*/) override {
    MakeCloseButton();
    for (const auto& [aboveLevel, dx, dy] : kCarts) {
      if (CClientContext::GetInstance().m_baseLevel <= aboveLevel) break;
      const int cart = m_cartCount++;
      auto* button = MakeChild<UISpriteButton>(cart % kColumns * 70 + dx, cart / kColumns * 82 + 28 + dy, 100, 100);
      button->SetSprName("이팩트\\손수레" + (cart != 0 ? std::to_string(cart) : "") + ".spr");
      button->m_id = kBtnFirstCart + cart;
    }
    if (m_cartCount > 0) Resize(cx, (m_cartCount - 1) / kColumns * 98 + 98);
  }

  void OnDraw() override {
    DrawBody(DrawTitleBar(true, GetMsgString(kTitle)));
    DrawLowerCorners(*this);
  }

  void OnLBtnDown(int x, int y) override {
    if (y < kTitleBarHeight) UIFrameWnd::OnLBtnDown(x, y);
  }

  void OnCommand(const Command& command) override {
    if (command.id == kBtnClose) return Close();
    if (command.id < kBtnFirstCart || command.id >= kBtnFirstCart + m_cartCount) return;
    AskMode(MM_CART_CHOICE, command.id - kBtnFirstCart + 1);
    Close();
  }

  int m_cartCount = 0;
};

}  // namespace

void AddSelectCartWnd() {
  AddWindowSpec({.id = kWndSelectCart, .make = New<UISelectCartWnd>, .size = {385, 98}, .place = PlaceLowDialog});
}
