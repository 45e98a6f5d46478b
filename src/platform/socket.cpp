#include "platform/socket.h"

#include <arpa/inet.h>
#include <fcntl.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <netdb.h>
#include <netinet/tcp.h>
#include <netpacket/packet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>

namespace platform {
namespace {

bool MakeAddress(const std::string& ip, std::uint16_t port, sockaddr_in& address) {
  address = {};
  address.sin_family = AF_INET;
  address.sin_port = htons(port);
  return inet_pton(AF_INET, ip.c_str(), &address.sin_addr) == 1;
}

bool MakeNonBlocking(int handle) { return fcntl(handle, F_SETFL, O_NONBLOCK) == 0; }

bool SetOption(int handle, int level, int option, int value) {
  return setsockopt(handle, level, option, &value, sizeof value) == 0;
}

// When a network goes away, nobody says so. The system breaks the connection once the other side has left bytes, or
// questions whether it is still there, unanswered for 30 seconds.
void BreakDeadLines(int handle) {
  constexpr int kBetweenTries = 5;  // seconds
  constexpr int kLongestWait = 44;  // TCP_RTO_MAX_MS, which only newer headers name
  SetOption(handle, SOL_SOCKET, SO_KEEPALIVE, 1);
  SetOption(handle, IPPROTO_TCP, TCP_KEEPIDLE, kBetweenTries);
  SetOption(handle, IPPROTO_TCP, TCP_KEEPINTVL, kBetweenTries);
  // The system waits twice as long from try to try. After a pause of 20 seconds the next may come only at the 40th:
  // systems before Linux 6.15, which can't bound these waits, have to be more patient.
  const bool isBounded = SetOption(handle, IPPROTO_TCP, kLongestWait, kBetweenTries * 1000);
  SetOption(handle, IPPROTO_TCP, TCP_USER_TIMEOUT, isBounded ? 30'000 : 42'000);
}

// The result of a transfer: nothing moved means "later" unless the connection has failed.
int Moved(ssize_t count) {
  if (count >= 0) return static_cast<int>(count);
  return errno == EAGAIN || errno == EWOULDBLOCK || errno == EINTR ? 0 : TcpSocket::kLost;
}

// The first running adapter, other than the loopback, whose address of that family `take` accepts.
template <class Take>
void FindAdapter(int family, Take take) {
  ifaddrs* list = nullptr;
  if (getifaddrs(&list) != 0) return;
  for (const ifaddrs* entry = list; entry; entry = entry->ifa_next) {
    if (!entry->ifa_addr || entry->ifa_addr->sa_family != family) continue;
    if (entry->ifa_flags & IFF_LOOPBACK || !(entry->ifa_flags & IFF_UP)) continue;
    if (take(entry->ifa_addr)) break;
  }
  freeifaddrs(list);
}

}  // namespace

std::unique_ptr<TcpSocket> TcpSocket::Create() {
  const int handle = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  return handle < 0 ? nullptr : std::make_unique<TcpSocket>(handle);
}

TcpSocket::~TcpSocket() { close(handle_); }

bool TcpSocket::SetNonBlocking() {
  // Packets are small and the player waits for each answer.
  SetOption(handle_, IPPROTO_TCP, TCP_NODELAY, 1);
  BreakDeadLines(handle_);
  return MakeNonBlocking(handle_);
}

bool TcpSocket::Connect(const std::string& ip, std::uint16_t port) {
  sockaddr_in address;
  if (!MakeAddress(ip, port, address)) return false;
  return connect(handle_, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0 || errno == EINPROGRESS;
}

bool TcpSocket::IsConnected() {
  if (isConnected_) return true;
  sockaddr_in peer;
  socklen_t length = sizeof peer;
  isConnected_ = getpeername(handle_, reinterpret_cast<sockaddr*>(&peer), &length) == 0;
  if (!isConnected_) {
    // It may have been made and broken again since the last look; a refusal says ECONNREFUSED.
    int error = 0;
    length = sizeof error;
    getsockopt(handle_, SOL_SOCKET, SO_ERROR, &error, &length);
    isConnected_ = error == ECONNRESET || error == EPIPE;
  }
  return isConnected_;
}

int TcpSocket::Receive(void* destination, int size) {
  if (!IsConnected()) return 0;
  const ssize_t count = recv(handle_, destination, size, MSG_DONTWAIT);
  return count == 0 ? kLost : Moved(count);
}

int TcpSocket::Send(const void* bytes, int size) {
  if (!IsConnected()) return 0;
  return Moved(send(handle_, bytes, size, MSG_DONTWAIT | MSG_NOSIGNAL));
}

std::unique_ptr<TcpListener> TcpListener::Open(const std::string& ip, std::uint16_t port) {
  sockaddr_in address;
  if (!MakeAddress(ip, port, address)) return nullptr;
  const int handle = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  if (handle < 0) return nullptr;
  std::unique_ptr<TcpListener> listener(new TcpListener(handle));
  SetOption(handle, SOL_SOCKET, SO_REUSEADDR, 1);
  const bool isOpen = bind(handle, reinterpret_cast<const sockaddr*>(&address), sizeof address) == 0 &&
                      listen(handle, SOMAXCONN) == 0 && MakeNonBlocking(handle);
  return isOpen ? std::move(listener) : nullptr;
}

TcpListener::~TcpListener() { close(handle_); }

std::uint16_t TcpListener::GetPort() const {
  sockaddr_in address{};
  socklen_t length = sizeof address;
  getsockname(handle_, reinterpret_cast<sockaddr*>(&address), &length);
  return ntohs(address.sin_port);
}

std::unique_ptr<TcpSocket> TcpListener::Accept() {
  const int handle = accept4(handle_, nullptr, nullptr, SOCK_CLOEXEC);
  if (handle < 0) return nullptr;
  auto socket = std::make_unique<TcpSocket>(handle);
  return socket->SetNonBlocking() ? std::move(socket) : nullptr;
}

void SendDatagram(const std::string& host, std::uint16_t port, ByteSpan bytes) {
  addrinfo hints{}, *found = nullptr;
  hints.ai_family = AF_INET;
  hints.ai_socktype = SOCK_DGRAM;
  if (getaddrinfo(host.c_str(), std::to_string(port).c_str(), &hints, &found) != 0) return;
  if (const int handle = socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, 0); handle >= 0) {
    [[maybe_unused]] const ssize_t sent =
        sendto(handle, bytes.data(), bytes.size(), MSG_DONTWAIT, found->ai_addr, found->ai_addrlen);
    close(handle);
  }
  freeaddrinfo(found);
}

std::string GetOwnAddress() {
  std::string text = "111.111.111.111";
  FindAdapter(AF_INET, [&](const sockaddr* address) {
    char buffer[INET_ADDRSTRLEN];
    if (!inet_ntop(AF_INET, &reinterpret_cast<const sockaddr_in*>(address)->sin_addr, buffer, sizeof buffer)) {
      return false;
    }
    text = buffer;
    return true;
  });
  return text;
}

std::optional<std::array<std::uint8_t, 6>> GetAdapterAddress() {
  std::optional<std::array<std::uint8_t, 6>> found;
  FindAdapter(AF_PACKET, [&](const sockaddr* address) {
    const auto* link = reinterpret_cast<const sockaddr_ll*>(address);
    if (link->sll_halen != 6) return false;
    std::copy_n(link->sll_addr, 6, found.emplace().begin());
    return true;
  });
  return found;
}

std::string GetAdapterAddressText() {
  const auto a = GetAdapterAddress().value_or(std::array<std::uint8_t, 6>{0x11, 0x22, 0x33, 0x44, 0x55, 0x66});
  char text[18];
  std::snprintf(text, sizeof text, "%02X-%02X-%02X-%02X-%02X-%02X", a[0], a[1], a[2], a[3], a[4], a[5]);
  return text;
}

}  // namespace platform
