#include "ui/dialogs/restart_wnd.h"

#include "app/modes/mode_messages.h"

namespace {

constexpr UIChoiceWnd::Choice kRestart[] = {{"esc_04", 176, 22, MM_RESTART, kAtSavePoint},
                                            {"esc_01", 208, 45, MM_RESTART, kWithOtherCharacter},
                                            {"esc_03", 207, 68, MM_LEAVE_GAME},
                                            {"esc_02", kBtnCancel, 96}};

constexpr UIChoiceWnd::Choice kRebirth[] = {{"esc_05", 309, 22, MM_REVIVE_WITH_ITEM},
                                            {"esc_04", 176, 45, MM_RESTART, kAtSavePoint},
                                            {"esc_01", 208, 68, MM_RESTART, kWithOtherCharacter},
                                            {"esc_03", 207, 91, MM_LEAVE_GAME},
                                            {"esc_02", kBtnCancel, 119}};

}  // namespace

UIRestartWnd::UIRestartWnd() : UIChoiceWnd(kRestart, 208, "유저인터페이스\\win_msgbox.bmp") {}

WindowSpec UIRestartWnd::GetSpec() { return {.id = kWndRestart, .make = New<UIRestartWnd>, .place = PlaceDialog}; }

UIRebirthWnd::UIRebirthWnd() : UIChoiceWnd(kRebirth, 208, "유저인터페이스\\win_msgbox1.bmp") {}

WindowSpec UIRebirthWnd::GetSpec() {
  return {.id = kWndRebirth, .make = New<UIRebirthWnd>, .size = {280, 146}, .place = PlaceDialog};
}
