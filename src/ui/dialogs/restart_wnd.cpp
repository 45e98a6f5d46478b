#include "ui/dialogs/restart_wnd.h"

namespace {

constexpr UIChoiceWnd::Choice kRestart[] = {{"esc_04", 176, 22, kAskRestart, kAtSavePoint},
                                            {"esc_01", 208, 45, kAskRestart, kWithOtherCharacter},
                                            {"esc_03", 207, 68, kAskLeaveGame},
                                            {"esc_02", kBtnCancel, 96}};

constexpr UIChoiceWnd::Choice kRebirth[] = {{"esc_05", 309, 22, kAskRise},
                                            {"esc_04", 176, 45, kAskRestart, kAtSavePoint},
                                            {"esc_01", 208, 68, kAskRestart, kWithOtherCharacter},
                                            {"esc_03", 207, 91, kAskLeaveGame},
                                            {"esc_02", kBtnCancel, 119}};

}  // namespace

UIRestartWnd::UIRestartWnd() : UIChoiceWnd(kRestart, 208, "유저인터페이스\\win_msgbox.bmp") {}

WindowSpec UIRestartWnd::GetSpec() { return {.id = kWndRestart, .make = New<UIRestartWnd>, .place = PlaceDialog}; }

UIRebirthWnd::UIRebirthWnd() : UIChoiceWnd(kRebirth, 208, "유저인터페이스\\win_msgbox1.bmp") {}

WindowSpec UIRebirthWnd::GetSpec() {
  return {.id = kWndRebirth, .make = New<UIRebirthWnd>, .size = {280, 146}, .place = PlaceDialog};
}
