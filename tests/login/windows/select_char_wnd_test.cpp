#include "login/windows/select_char_wnd.h"

#include <gtest/gtest.h>

#include <ctime>

#include "data/client_context.h"
#include "login/login_desk.h"
#include "ui/buttons/button.h"
#include "ui/edits/edit_ctrl.h"
#include "ui/manager/player_settings.h"

namespace {

using Command = UISelectCharWnd::Command;

CharSelectData& Data() { return CClientContext::GetInstance().m_charSelectData; }

void GiveSlots(int count) {
  Data().normalSlotCount = count;
  Data().firstPremiumSlot = count, Data().lastPremiumSlot = count - 1;
}

// Those that can be pressed; "~" stands before what is shown, but dead.
std::string ListButtons(const UIWindow& window) {
  std::string list;
  for (const UIWindow* child : window.m_children) {
    const auto* button = dynamic_cast<const UIButton*>(child);
    const bool isArrow = child->m_id == Command::kNextPage || child->m_id == Command::kPreviousPage;
    if (button && button->m_show && !isArrow)
      list += (button->m_disabled ? "~" : "") + std::to_string(child->m_id) + ' ';
  }
  return list;
}

}  // namespace

TEST(SelectCharWnd, ArrowsGoRound) {
  LoginDesk::Run([](LoginDesk& desk) {
    GiveSlots(7);  // three pages
    PlayerSettings().SetNumber("CURSLOT", 4);
    UIWindow& window = desk.Open(kWndSelectChar);
    EXPECT_EQ(g_selectedSlot, 4);
    const auto press = [&](int message) { return window.SendMsg(nullptr, message), int{g_selectedSlot}; };
    EXPECT_EQ(press(UM_ARROWRIGHT), 5);
    EXPECT_EQ(press(UM_ARROWRIGHT), 6);
    EXPECT_EQ(press(UM_ARROWRIGHT), 7) << "a place without a slot";
    EXPECT_EQ(press(UM_ARROWRIGHT), 8);
    EXPECT_EQ(press(UM_ARROWRIGHT), 0);
    EXPECT_EQ(press(UM_ARROWLEFT), 8);
    EXPECT_EQ(PlayerSettings().GetNumber("CURSLOT"), 8);
  });
}

TEST(SelectCharWnd, RememberedSlotMayBeGone) {
  LoginDesk::Run([](LoginDesk& desk) {
    GiveSlots(3);
    for (const auto& [saved, selected] : {std::pair{5, 2}, {-1, 0}, {2, 2}}) {
      PlayerSettings().SetNumber("CURSLOT", saved);
      desk.Open(kWndSelectChar);
      EXPECT_EQ(g_selectedSlot, selected) << saved;
    }
  });
}

TEST(SelectCharWnd, ButtonsFollowTheSlot) {
  LoginDesk::Run([](LoginDesk& desk) {
    const std::time_t now = std::time(nullptr);
    desk.AddChar(0, "Sori");
    desk.AddChar(1, "Narae").deletionTime = static_cast<std::uint32_t>(now + 3600);
    desk.AddChar(2, "Muse").deletionTime = static_cast<std::uint32_t>(now - 5);
    desk.AddChar(4, "Beyond");
    GiveSlots(6);
    Data().lastPremiumSlot = 3;
    Data().secondPassword.mode = 1;
    UIWindow& window = desk.Open(kWndSelectChar);
    const char* const kButtons[] = {"140 141 240 373 362 ", "140 141 ~167 240 373 363 ", "140 141 167 240 373 363 ",
                                    "159 141 240 373 ",     "141 240 373 362 ",          "141 240 373 "};
    for (const char* buttons : kButtons) {
      EXPECT_EQ(ListButtons(window), buttons) << int{g_selectedSlot};
      window.SendMsg(nullptr, UM_ARROWRIGHT);
    }
  });
}

TEST(SelectCharWnd, PlaysWhoMayPlay) {
  LoginDesk::Run([](LoginDesk& desk) {
    desk.AddChar(0, "Sori");
    desk.AddChar(1, "Narae").deletionTime = 1;
    desk.AddChar(2, "Muse");
    GiveSlots(5);
    Data().blocked = {{desk.m_chars[2].charId, "2012-01-01"}};
    const auto play = [&](int slot) {
      PlayerSettings().SetNumber("CURSLOT", slot);
      desk.Open(kWndSelectChar).SendMsg(nullptr, UM_ENTER);
      return desk.TakeTold() + desk.TakeAsked();
    };
    EXPECT_EQ(play(0), "0:10002|");
    EXPECT_EQ(CClientContext::GetInstance().GetCharName(), "Sori");
    EXPECT_EQ(play(1), "");
    EXPECT_EQ(play(2), "823|");
    EXPECT_EQ(play(3), "");
    EXPECT_TRUE(desk.IsOpen(kWndMakeChar)) << "an empty slot wants a character";
    UIWindowMgr::GetInstance().RemoveAllWindows();
    GiveSlots(2);
    EXPECT_EQ(play(0), "1429|") << "too many characters";
  });
}

TEST(SelectCharWnd, DeletesWithTheRightWord) {
  LoginDesk::Run([](LoginDesk& desk) {
    desk.AddChar(0, "Narae").deletionTime = 1;
    GiveSlots(3);
    UIWindow& window = desk.Open(kWndSelectChar);
    desk.m_refuses = true;
    window.SendMsg(nullptr, UM_COMMAND, Command::kDelete);
    EXPECT_EQ(desk.TakeTold() + desk.TakeAsked(), "19|");
    desk.m_refuses = false;
    desk.m_onBox = [](UIWindow& box) {
      for (UIWindow* child : box.m_children) {
        if (auto* edit = dynamic_cast<UIEditCtrl*>(child)) edit->SetText("me@quorvane.example");
      }
    };
    window.SendMsg(nullptr, UM_COMMAND, Command::kDelete);
    EXPECT_EQ(desk.TakeTold(), "19|");
    EXPECT_EQ(desk.TakeAsked(), "10012:me@quorvane.example|0:10010|");
    EXPECT_FALSE(desk.IsOpen(kWndSelectChar));
  });
}

TEST(SelectCharWnd, AsksTheServer) {
  LoginDesk::Run([](LoginDesk& desk) {
    desk.AddChar(0, "Sori").moveCount = 2;
    desk.AddChar(1, "Narae");
    GiveSlots(6);
    UIWindow& window = desk.Open(kWndSelectChar);
    const auto run = [&](int command) { return window.SendMsg(nullptr, UM_COMMAND, command), desk.TakeSent(); };
    EXPECT_EQ(run(Command::kReserveDeletion), "2708C0000000");
    EXPECT_EQ(run(Command::kCancelDeletion), "2B08C0000000");
    EXPECT_EQ(run(Command::kReserveMove), "");
    for (int i = 0; i < 4; ++i) window.SendMsg(nullptr, UM_ARROWRIGHT);
    EXPECT_EQ(run(Command::kMoveHere), "D408000004000200");
    EXPECT_EQ(desk.TakeTold(), "2016|");
    EXPECT_EQ(run(Command::kMoveHere), "") << "one move for one reservation";

    Data().pendingRename.charId = desk.m_chars[0].charId, Data().pendingRename.name = "Garam";
    run(Command::kRenamed);
    EXPECT_EQ(desk.m_chars[0].name, "Sori") << "another slot is chosen";
    for (int i = 0; i < 2; ++i) window.SendMsg(nullptr, UM_ARROWRIGHT);
    run(Command::kRenamed);
    EXPECT_EQ(desk.m_chars[0].name, "Garam");
  });
}
