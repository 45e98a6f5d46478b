#include "login/windows/login_wnd.h"

#include <gtest/gtest.h>

#include "login/login_desk.h"
#include "ui/buttons/check_box.h"
#include "ui/edits/edit_ctrl.h"
#include "ui/manager/player_settings.h"

TEST(LoginWnd, RemembersTheNameOnly) {
  LoginDesk::Run([](LoginDesk& desk) {
    constexpr int kConnect = 142, kSaveId = 169;
    const auto open = [&]() -> UILoginWnd& { return static_cast<UILoginWnd&>(desk.Open(kWndLogin)); };
    const auto focus = [] { return UIWindowMgr::GetInstance().GetFocusEdit(); };
    UILoginWnd& first = open();
    EXPECT_EQ(focus(), first.m_idEdit);
    first.m_idEdit->SetText("sori");
    first.m_passwordEdit->SetText("abc");
    first.SendMsg(nullptr, UM_ENTER);
    EXPECT_EQ(desk.TakeTold() + desk.TakeAsked(), "18|");

    first.m_passwordEdit->SetText("secret");
    first.SendMsg(nullptr, UM_COMMAND, kSaveId, 1);
    first.SendMsg(nullptr, UM_COMMAND, kConnect);
    EXPECT_EQ(desk.TakeTold() + desk.TakeAsked(), "10007:secret|10008:sori|10000:0|");

    UILoginWnd& second = open();
    EXPECT_EQ(second.m_idEdit->GetText(), "sori");
    EXPECT_EQ(second.m_passwordEdit->GetText(), "");
    EXPECT_EQ(focus(), second.m_passwordEdit);
    second.SendMsg(nullptr, UM_COMMAND, kSaveId, 0);
    EXPECT_EQ(PlayerSettings().GetText("ID", 51), "") << "at once";
  });
}
