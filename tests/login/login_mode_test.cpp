#include "login/login_mode.h"

#include <gtest/gtest.h>

#include "app/client_info.h"
#include "data/client_context.h"
#include "login/login_run.h"
#include "login/windows/select_server_wnd.h"
#include "platform/files.h"
#include "ui/window_mgr.h"

namespace {

// What windows would ask the login is asked directly; message texts are their numbers.
class LoginMode : public LoginRun {
 protected:
  void Say(int message, MsgArg value = 0) { Login().SendMsg(message, value); }
};

TEST_F(LoginMode, LeadsFromTheTicketIntoTheMap) {
  AddChar("Sori", 2);
  const auto play = [this]() -> Script {
    co_await UntilState(kStateServerList);
    EXPECT_EQ(Login().m_serverList.at(0).name, "Quorvane");
    Login().m_stateStartTime -= 60000;  // the list waits for the player, not for a server
    co_await Frames(2);
    EXPECT_EQ(GetBoxText(), "");
    co_await Press(kEnter);
    co_await UntilState(kStateSelectChar);
    EXPECT_EQ(Login().m_charList.size(), 1u);
    g_selectedSlot = 2;
    Say(LM_COMMAND, kPlayCharacter);
  };
  Run(play());
  EXPECT_EQ(enteredMap, "pondvillage.rsw");
  const CClientContext& context = CClientContext::GetInstance();
  EXPECT_EQ((Point{context.m_cellX, context.m_cellY}), (Point{100, 92}));
  EXPECT_EQ(context.m_charId, 5003u);
  EXPECT_EQ(context.m_baseLevel, 7);
  EXPECT_EQ(context.m_attr, (std::array<int, 6>{9, 8, 7, 6, 5, 4}));
  EXPECT_EQ(context.m_serverName, "Quorvane");
}

// Every request that can go wrong, what the player reads, and where he finds himself then. From the login's beginning
// the program ends: its ticket is used up.
struct Fault {
  const char* what;
  int request;
  SampleServer::Fault fault;
  int code;
  std::string said;
  int state;  // -1: the program ends
};

void PrintTo(const Fault& fault, std::ostream* out) { *out << fault.what; }

class LoginFault : public LoginMode, public testing::WithParamInterface<Fault> {};

TEST_P(LoginFault, IsToldToThePlayer) {
  const Fault& fault = GetParam();
  AddChar("Sori", 2);
  server->SetFault(fault.request, fault.fault, fault.code);
  // As far as it takes to make the request.
  const auto play = [&]() -> Script {
    const auto isTold = [this] { return !GetBoxText().empty(); };
    const auto reach = [&](int state) { return [=, this] { return GetState() == state || isTold(); }; };
    co_await reach(kStateServerList);
    if (!isTold()) {
      co_await Press(kEnter);
      co_await reach(kStateSelectChar);
    }
    if (!isTold()) {
      g_selectedSlot = fault.request == 0x0970 ? 3 : 2;
      g_newCharInfo = {};
      g_newCharInfo.name = "Narae";
      const bool isMaking = fault.request == 0x0970, isDeleting = fault.request == 0x0829;
      if (isMaking) Say(LM_MAKE_CHAR);
      if (!isMaking) Say(LM_COMMAND, isDeleting ? kDeleteCharacter : kPlayCharacter);
    }
    co_await Frames(2);
    // Nobody waits for the clock, nor for ever.
    if (fault.fault == SampleServer::kUnanswered || fault.fault == SampleServer::kCutShort) {
      const bool hasTimeOut = GetState() != kStateSendChoice && GetState() != kStateSendNewChar;
      EXPECT_NE(UIWindowMgr::GetInstance().GetWindow(kWndWait), nullptr);
      if (hasTimeOut) Login().m_stateStartTime -= 15001;
      if (!hasTimeOut) co_await Push(kWndWait, kBtnCancel);
    }
    co_await AnswerBox();
    if (fault.state == -1) co_return;
    co_await UntilState(fault.state);
    CModeController::GetInstance().Quit();
  };
  Run(play());
  EXPECT_EQ(said, std::vector<std::string>{fault.said});
  EXPECT_EQ(enteredMap, "");
}

using Server = SampleServer;
constexpr int kEnds = -1;
INSTANTIATE_TEST_SUITE_P(
    Servers, LoginFault,
    testing::Values(Fault{"login refused", 0x0825, Server::kRefused, 1, "267(1)", kEnds},
                    Fault{"login unanswered", 0x0825, Server::kUnanswered, 0, "1", kEnds},
                    Fault{"account server gone", 0x0825, Server::kHungUp, 0, "2", kEnds},
                    Fault{"character server refuses", 0x0065, Server::kRefused, 1, "208", kEnds},
                    Fault{"character server unanswered", 0x0065, Server::kUnanswered, 0, "1", kEnds},
                    Fault{"character server gone", 0x0065, Server::kHungUp, 0, "2", kEnds},
                    Fault{"no zone is open", 0x0066, Server::kRefused, 0, "1811", kStateSelectChar},
                    Fault{"choice unanswered", 0x0066, Server::kUnanswered, 0, "1", kEnds},
                    Fault{"choice half answered", 0x0066, Server::kCutShort, 0, "1", kEnds},
                    Fault{"gone at the choice", 0x0066, Server::kHungUp, 0, "2", kEnds},
                    Fault{"name taken", 0x0970, Server::kRefused, 0, "10", kStateSelectChar},
                    Fault{"creation unanswered", 0x0970, Server::kUnanswered, 0, "1", kEnds},
                    Fault{"deletion refused", 0x0829, Server::kRefused, 4, "1821", kStateSelectChar},
                    Fault{"zone server refuses", 0x0363, Server::kRefused, 0, "9", kEnds},
                    Fault{"zone server unanswered", 0x0363, Server::kUnanswered, 0, "1", kEnds},
                    Fault{"zone server gone", 0x0363, Server::kHungUp, 0, "2", kEnds}));

TEST_F(LoginMode, PassesNameAndPasswordWhereTheServiceKnowsNoTickets) {
  g_serviceType = kServiceAmerica;
  const auto play = [this]() -> Script {
    co_await UntilState(kStateServerList);
    CModeController::GetInstance().Quit();
  };
  Run(play());
  EXPECT_EQ(CClientContext::GetInstance().m_accountId, server->accounts.Get("Narae").id);
}

TEST_F(LoginMode, LetsThePlayerChooseAnotherZoneWhenHisIsClosed) {
  AddChar("Sori", 2);
  server->SetFault(0x0066, Server::kRefused, 1);
  const auto play = [this]() -> Script {
    co_await UntilState(kStateServerList);
    co_await Press(kEnter);
    co_await UntilState(kStateSelectChar);
    g_selectedSlot = 2;
    Say(LM_COMMAND, kPlayCharacter);
    co_await UntilState(kStateZoneList);
    co_await Press(kEnter);
  };
  Run(play());
  EXPECT_EQ(enteredMap, "pondvillage.rsw");
}

TEST_F(LoginMode, AsksForTheLicenceFirst) {
  platform::WriteFile("licence.txt", "Be kind.");
  GetClientInfo().licencePath = "licence.txt";
  firstState = kStateAgreement;
  const auto play = [this]() -> Script {
    co_await Frames(3);
    constexpr int kAgree = 174;
    EXPECT_EQ(GetState(), kStateAgreement);
    co_await Push(kWndSayDialog, kAgree);
    co_await UntilState(kStateServerList);
    CModeController::GetInstance().Quit();
  };
  Run(play());
}

// A list of account servers can't be left, only chosen from.
TEST_F(LoginMode, ShowsTheAccountServersOfTheClientInformation) {
  platform::WriteFile("clientinfo.xml",
                      "<clientinfo><servicetype>america</servicetype><servertype>primary</servertype>"
                      "<connection><display>Elm</display><balloon>old</balloon><port>1</port></connection>"
                      "<connection><display>Oak</display><port>2</port></connection></clientinfo>");
  ReadClientInfo("clientinfo.xml");
  firstState = kStateAccountList;
  const auto play = [this]() -> Script {
    co_await UntilState(kStateAccountList);
    co_await Push(kWndSelectServer, kBtnCancel);
    const auto* list = UIWindowMgr::GetInstance().Get<UISelectServerWnd>(kWndSelectServer);
    if (!list) co_return;
    EXPECT_EQ(list->m_listBox->m_items, (std::vector<std::string>{"Elm", "Oak"}));
    EXPECT_EQ(list->m_listBox->m_curSel, 1) << "the service's own";
    co_await Press(kArrowUp);
    CClientContext::GetInstance().m_ticket.isGiven = false;
    Press(kEnter);
  };
  Run(play());
  EXPECT_EQ(GetClientInfo().port, "1");
}

TEST_F(LoginMode, EachAccountServerHasASecondListOfItsOwn) {
  platform::WriteFile("clientinfo.xml",
                      "<clientinfo><servicetype>thai</servicetype><servertype>primary</servertype>"
                      "<connection><display>Elm</display><subconnection><display>Leaf</display></subconnection>"
                      "</connection><connection><display>Oak</display><subconnection><display>Acorn</display>"
                      "</subconnection></connection></clientinfo>");
  ReadClientInfo("clientinfo.xml");
  firstState = kStateAccountList;
  std::string shown;
  const auto play = [&]() -> Script {
    for (const int server : {0, 1}) {
      co_await UntilState(kStateAccountList);
      Say(LM_SELECT_ACCOUNT_LIST, server);
      co_await UntilState(kStateSubAccountList);
      shown += UIWindowMgr::GetInstance().Get<UISelectServerWnd>(kWndSelectServer)->m_listBox->m_items.at(0) + '|';
      co_await Push(kWndSelectServer, kBtnCancel);
    }
    CModeController::GetInstance().Quit();
  };
  Run(play());
  EXPECT_EQ(shown, "Leaf|Acorn|");
}

}  // namespace
