#include "login/windows/select_server_wnd.h"

#include <gtest/gtest.h>

#include "login/login_desk.h"

TEST(SelectServerWnd, ShowsTheRememberedLineOfALongList) {
  LoginDesk::Run([](LoginDesk& desk) {
    auto& window = static_cast<UISelectServerWnd&>(desk.Open(kWndSelectServer));
    const UIListBox& list = *window.m_listBox;
    for (int i = 0; i < 20; ++i) window.m_listBox->AddItem("Elm");
    window.m_savedIndex = 15;
    window.SendMsg(nullptr, UM_SETCURSEL);
    EXPECT_EQ(list.m_curSel, 15);
    EXPECT_EQ(list.m_topLine + list.GetVisibleCount() - 1, 15);
  });
}
