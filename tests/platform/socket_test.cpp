#include "platform/socket.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <list>
#include <memory>
#include <optional>
#include <thread>
#include <utility>

namespace {

using platform::TcpListener;
using platform::TcpSocket;
using Clock = std::chrono::steady_clock;

constexpr char kLoopback[] = "127.0.0.1";

// Between one of our sockets and a plain one, which can be made deaf: then nothing answers our bytes, as if the network
// had gone.
struct Line {
  Line(bool isAccepted, bool isTalking, bool isPause)
      : isAccepted(isAccepted), isTalking(isTalking), isPause(isPause), other(socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in address{};
    socklen_t size = sizeof address;
    address.sin_family = AF_INET;
    inet_pton(AF_INET, kLoopback, &address.sin_addr);
    auto* plain = reinterpret_cast<sockaddr*>(&address);
    if (isAccepted) {
      const auto listener = TcpListener::Open(kLoopback, 0);
      address.sin_port = htons(listener->GetPort());
      EXPECT_EQ(connect(other, plain, size), 0);
      ours = listener->Accept();
    } else {
      const int listener = std::exchange(other, -1);
      EXPECT_TRUE(bind(listener, plain, size) == 0 && listen(listener, 1) == 0);
      getsockname(listener, plain, &size);
      ours = TcpSocket::Create();
      EXPECT_TRUE(ours->SetNonBlocking() && ours->Connect(kLoopback, ntohs(address.sin_port)));
      other = accept(listener, nullptr, nullptr);
      close(listener);
    }
  }
  Line(const Line&) = delete;
  ~Line() { close(other); }

  void Cut() { HearFrom(255); }
  void Mend() { HearFrom(0); }

  const bool isAccepted, isTalking, isPause;
  int other;
  std::unique_ptr<TcpSocket> ours;
  std::optional<int> lostAfter;  // seconds

 private:
  // Packets with fewer hops left are dropped; ours start with 64.
  void HearFrom(int hops) { EXPECT_EQ(setsockopt(other, IPPROTO_IP, IP_MINTTL, &hops, sizeof hops), 0); }
};

}  // namespace

TEST(TcpSocket, BreaksADeadLineAndSurvivesAPause) {
  std::list<Line> lines;
  for (int i = 0; i < 8; ++i) lines.emplace_back(i & 1, i & 2, i & 4);
  for (Line& line : lines) {
    line.Cut();
    EXPECT_EQ(line.ours->Send("x", line.isTalking), line.isTalking);
  }
  const Clock::time_point start = Clock::now();
  for (int seconds = 0; seconds < 50; ++seconds) {
    std::this_thread::sleep_until(start + std::chrono::seconds(seconds));
    for (Line& line : lines) {
      char byte;
      if (line.isPause && seconds == 20) line.Mend();
      if (!line.lostAfter && line.ours->Receive(&byte, 1) == TcpSocket::kLost) line.lostAfter = seconds;
    }
  }
  for (const Line& line : lines) {
    SCOPED_TRACE(testing::Message() << line.isAccepted << line.isTalking << line.isPause);
    EXPECT_EQ(line.lostAfter.has_value(), !line.isPause);
    EXPECT_GE(line.lostAfter.value_or(30), 30);
    char byte;
    const bool hasArrived = recv(line.other, &byte, 1, MSG_DONTWAIT) == 1;
    EXPECT_EQ(hasArrived, line.isPause && line.isTalking);
  }
}
