#include "ui/dialogs/quit_wnd.h"

namespace {

constexpr UIChoiceWnd::Choice kQuitChoices[] = {{"esc_01", 176, 30, kAskRestart, kWithOtherCharacter},
                                                {"esc_03", 177, 61, kAskLeaveGame},
                                                {"esc_02", kBtnCancel, 96}};

}  // namespace

UIQuitWnd::UIQuitWnd() : UIChoiceWnd(kQuitChoices, 177, "유저인터페이스\\win_msgbox.bmp") {}

WindowSpec UIQuitWnd::GetSpec() { return {.id = kWndQuit, .make = New<UIQuitWnd>, .place = PlaceDialog}; }
