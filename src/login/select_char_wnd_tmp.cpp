#include "login/select_char_wnd.h"
void UISelectCharWnd::ShowButton(int) {}
void UISelectCharWnd::HideButton(int) {}
