#include <gtest/gtest.h>

#include "base/byte_reader.h"
#include "data/client_context.h"
#include "login/login_run.h"
#include "login/windows/select_char_wnd.h"
#include "platform/socket.h"
#include "ui/window_mgr.h"

namespace {

// The test is the character server, and hangs up where it hurts. Each run must end by itself: the ticket is used up.
class LostConnection : public LoginRun {
 protected:
  void SetUp() override {
    LoginRun::SetUp();
    listener_ = platform::TcpListener::Open("127.0.0.1", 0);
    g_charServer = {"127.0.0.1", listener_->GetPort()};
    CClientContext::GetInstance().m_ticket.isGiven = false;
    firstState = kStateCharServer;
  }
  Script::Condition UntilAsked() {
    return [this] {
      if (!peer) peer = listener_->Accept();
      std::uint8_t request[64];
      return peer && peer->Receive(request, sizeof request) > 0;
    };
  }
  void Send(const ByteWriter& bytes) { peer->Send(bytes.Data().data(), static_cast<int>(bytes.Size())); }
  // The account's id, one character whose deletion is due, and no second password.
  void SendWelcome() {
    CHARACTER_INFO character;
    character.deletionTime = 1;
    ByteWriter bytes;
    bytes.U32(7).U16(0x006B).U16(27 + 144).U8(9).U8(9).U8(8).Raw(std::string(20, '\0'));
    character.Write(bytes);
    Send(bytes.U16(0x08B9).U32(0).U32(7).U16(0));
  }

  std::unique_ptr<platform::TcpSocket> peer;

 private:
  std::unique_ptr<platform::TcpListener> listener_;
};

TEST_F(LostConnection, IsNotForgottenOverPacketsThatCameBefore) {
  const auto play = [this]() -> Script {
    co_await UntilAsked();
    SendWelcome();
    peer.reset();
    co_await AnswerBox();
  };
  Run(play());
  EXPECT_EQ(said, std::vector<std::string>{"2"});
}

TEST_F(LostConnection, IsToldAfterTheServersOwnWords) {
  const auto play = [this]() -> Script {
    co_await UntilAsked();
    Send(ByteWriter().U32(7).U16(0x01F1).U16(4 + 6).Raw("Closed"));
    co_await [] { return !GetBoxText().empty(); };
    peer.reset();
    co_await Frames(5);
    co_await AnswerBox();
    co_await AnswerBox();
  };
  Run(play());
  EXPECT_EQ(said, (std::vector<std::string>{"Closed", "2"}));
}

TEST_F(LostConnection, LeavesTheNextServerNoQuestionForAPassword) {
  CClientContext::GetInstance().m_charSelectData.secondPassword.mode = CharSelectData::kMustEnterPassword;
  const auto play = [this]() -> Script {
    co_await UntilAsked();
    Send(ByteWriter().U32(7).U16(0x0448).U16(4));
    co_await UntilState(kStateSelectChar);
    co_await Frames(5);
    EXPECT_FALSE(UIWindowMgr::GetInstance().GetWindow(kWndSecondPasswordInput));
    peer.reset();
    co_await AnswerBox();
  };
  Run(play());
}

TEST_F(LostConnection, EndsADeletion) {
  for (const bool isUnderQuestion : {true, false}) {
    const auto play = [&]() -> Script {
      co_await UntilAsked();
      SendWelcome();
      co_await UntilState(kStateSelectChar);
      co_await Push(kWndSelectChar, UISelectCharWnd::kDelete);
      if (isUnderQuestion) peer.reset();
      co_await Frames(5);
      co_await AnswerBox();
      peer.reset();  // under the box for the address at the latest
      co_await Frames(5);
      co_await Type("901231");
      co_await Press(kEnter);
      co_await AnswerBox();
    };
    said.clear();
    Run(play());
    EXPECT_EQ(said, (std::vector<std::string>{"19", "2"})) << isUnderQuestion;
  }
}

}  // namespace
