#include "login/windows/sel_char_for_u_server_wnd.h"

#include <gtest/gtest.h>

#include "data/client_context.h"
#include "login/login_desk.h"
#include "ui/buttons/check_box.h"

TEST(SelCharForUServerWnd, KeepsNineAtMost) {
  LoginDesk::Run([](LoginDesk& desk) {
    for (int slot = 0; slot < 13; ++slot) desk.AddChar(slot, "Sori");
    CClientContext::GetInstance().m_accountId = 7;
    auto& window = static_cast<UISelCharForUServerWnd&>(desk.Open(kWndSelCharForUServer));
    EXPECT_EQ(window.m_w, 783);
    EXPECT_FALSE(window.CharAt(26, 100));
    EXPECT_FALSE(window.CharAt(100, 211));
    EXPECT_EQ(window.CharAt(100, 250), &desk.m_chars[9]);
    window.SendMsg(nullptr, UM_COMMAND, kBtnOk);
    EXPECT_EQ(desk.TakeTold(), "1211|1217|");

    int checked = 0;
    for (UIWindow* child : std::list(window.m_children)) {
      if (auto* box = dynamic_cast<UICheckBox*>(child)) box->OnLBtnDown(0, 0), checked += box->m_state;
    }
    EXPECT_EQ(checked, 9);
    EXPECT_EQ(desk.TakeTold(), "1212|1212|1212|1212|");
    window.SendMsg(nullptr, UM_COMMAND, kBtnOk);
    const std::string sent = desk.TakeSent();
    EXPECT_EQ(sent.size(), 2 * 46);
    EXPECT_TRUE(sent.starts_with("8C020700000009000000C0000000C1000000")) << sent;
    EXPECT_FALSE(desk.IsOpen(kWndSelCharForUServer));
  });
}

TEST(SelCharForUServerWnd, OffersCharactersBehindEmptySlots) {
  LoginDesk::Run([](LoginDesk& desk) {
    for (const int slot : {0, 5, 14}) desk.AddChar(slot, "Sori");
    UIWindow& window = desk.Open(kWndSelCharForUServer);
    EXPECT_EQ(window.m_w, 783) << "the narrow window has twelve places";
    for (UIWindow* child : window.m_children) {
      if (auto* box = dynamic_cast<UICheckBox*>(child)) box->OnLBtnDown(0, 0);
    }
    window.SendMsg(nullptr, UM_COMMAND, kBtnOk);
    EXPECT_EQ(desk.TakeSent().substr(12, 32), "03000000C0000000C5000000CE000000");
  });
}
