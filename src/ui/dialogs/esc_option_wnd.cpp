#include "ui/dialogs/esc_option_wnd.h"

#include <algorithm>

#include "app/home_text.h"
#include "app/messages.h"
#include "game/game_mode.h"
#include "ui/ask_mode.h"
#include "ui/dialogs/choice_wnd.h"
#include "ui/dialogs/message_box.h"
#include "ui/make_controls.h"

namespace {

constexpr int kOtherCharacter = 327, kSavePoint = 328;

struct Choice {
  const char* bitmap;
  int id;
  int window = -1;             // opens it, or closes it when it's open
  int message = 0, value = 0;  // else the menu closes and the game mode is asked for this
};

constexpr Choice kChoices[] = {{"esc_01", kOtherCharacter, -1, MM_RESTART, kWithOtherCharacter},
                               {"esc_06", 324, kWndDetailLevel},
                               {"esc_07", 325, kWndOption},
                               {"esc_08", 326, kWndHotKey},
                               {"esc_09", 207, -1, MM_LEAVE_GAME},
                               {"esc_02", kBtnCancel},
                               {"esc_05", 309, -1, MM_REVIVE_WITH_ITEM},
                               {"esc_10", kSavePoint, -1, MM_RESTART, kAtSavePoint}};

// From above, by kind of menu.
const std::vector<int> kMenus[] = {
    {kOtherCharacter, 324, 325, 326, 207, kBtnCancel}, {kSavePoint, kBtnCancel}, {309, kSavePoint, kBtnCancel}};

bool IsSure() {
  constexpr int kReallyGo = 1548;
  return UIWindowMgr::GetInstance().ErrorMsg(GetMsgString(kReallyGo), UIMessageBox::kOkCancel, false, false, 0,
                                             HomeText("메시지", "Message")) == kBtnYes;
}

}  // namespace

UIEscOptionWnd::UIEscOptionWnd() {
  constexpr int kMayRise = 580;  // status
  const CGameMode* game = GetGameMode();
  if (game && game->m_playerDead)
    m_menuKind = game->HasEscapeItem() || game->IsStatusActive(kMayRise) ? kCanRise : kDead;
}

WindowSpec UIEscOptionWnd::GetSpec() {
  return {.id = kWndEscOption, .make = New<UIEscOptionWnd>, .place = PlaceLowDialog};
}

void UIEscOptionWnd::OnCreate(int /*cx*/, int /*cy*/) {
  for (std::size_t i = 0; i < m_buttons.size(); ++i) {
    m_buttons[i] = MakeButton(*this, {kChoices[i].bitmap, kChoiceEndings}, kChoices[i].id, -100, -100);
  }
  Layout();
}

void UIEscOptionWnd::Layout() {
  constexpr int kRow = 23;
  for (UIBitmapButton* button : m_buttons) button->Move(-100, -100);
  int y = m_titleHeight + 5;
  for (const int id : kMenus[m_menuKind]) {
    (*std::ranges::find(m_buttons, id, &UIBitmapButton::m_id))->Move(29, y);
    y += kRow;
  }
  Resize(m_w, y + 2);
}

MsgArg UIEscOptionWnd::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  if (message != UM_COMMAND) return UIFrameWnd::SendMsg(sender, message, val1, val2, val3, val4);
  const Choice* choice = std::ranges::find(kChoices, val1, &Choice::id);
  if (choice == std::end(kChoices)) return 0;
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (choice->window != -1) {
    if (!windows.DeleteWindow(choice->window)) windows.MakeWindow(choice->window);
    return 0;
  }
  if (choice->id == kSavePoint && !IsSure()) return 0;
  if (choice->id == kOtherCharacter) windows.DeleteWindow(kWndSeekParty);
  windows.DeleteWindow(kWndEscOption);
  if (choice->message != 0) AskMode(choice->message, choice->value);
  return 0;
}

void UIEscOptionWnd::OnDraw() {
  constexpr int kTitle = 1483;
  m_titleHeight = DrawTitleBar(true, GetMsgString(kTitle));
  DrawBody(m_titleHeight);
}
