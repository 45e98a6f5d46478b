#include "ui/dialogs/quit_wnd.h"

#include "app/modes/mode_messages.h"

namespace {

constexpr UIChoiceWnd::Choice kQuitChoices[] = {{"esc_01", 176, 30, MM_RESTART, kWithOtherCharacter},
                                                {"esc_03", 177, 61, MM_LEAVE_GAME},
                                                {"esc_02", kBtnCancel, 96}};

}  // namespace

UIQuitWnd::UIQuitWnd() : UIChoiceWnd(kQuitChoices, 177, "유저인터페이스\\win_msgbox.bmp") {}

WindowSpec UIQuitWnd::GetSpec() { return {.id = kWndQuit, .make = New<UIQuitWnd>, .place = PlaceDialog}; }
