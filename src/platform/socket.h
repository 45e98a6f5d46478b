#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "base/byte_reader.h"

// TCP over IPv4 that never waits, and what the machine tells of its own place in the network.
namespace platform {

class TcpSocket {
 public:
  static std::unique_ptr<TcpSocket> Create();  // null when the system gives none
  explicit TcpSocket(int handle) : handle_(handle) {}
  ~TcpSocket();
  TcpSocket(const TcpSocket&) = delete;
  TcpSocket& operator=(const TcpSocket&) = delete;

  bool SetNonBlocking();
  bool Connect(const std::string& ip, std::uint16_t port);  // dotted decimal; true when it is under way

  // The number of bytes moved; 0 when there is nothing to do yet, kLost when the other side has gone or its machine
  // hasn't answered for half a minute. A connection that was never made isn't lost: it just stays silent.
  static constexpr int kLost = -1;
  int Receive(void* destination, int size);
  int Send(const void* bytes, int size);

 private:
  bool IsConnected();
  int handle_;
  bool isConnected_ = false;
};

class TcpListener {
 public:
  // Port 0 takes a free one. Null when the port can't be had.
  static std::unique_ptr<TcpListener> Open(const std::string& ip, std::uint16_t port);
  ~TcpListener();
  TcpListener(const TcpListener&) = delete;
  TcpListener& operator=(const TcpListener&) = delete;

  std::uint16_t GetPort() const;
  std::unique_ptr<TcpSocket> Accept();  // non-blocking; null when nobody knocks

 private:
  explicit TcpListener(int handle) : handle_(handle) {}
  int handle_;
};

// Sent once to the first address of the host; nobody learns whether it arrived.
void SendDatagram(const std::string& host, std::uint16_t port, ByteSpan bytes);

// The machine's IPv4 address, "111.111.111.111" when it has none.
std::string GetOwnAddress();

// The hardware address of the first network adapter.
std::optional<std::array<std::uint8_t, 6>> GetAdapterAddress();
std::string GetAdapterAddressText();  // "0A-1B-...", "11-22-33-44-55-66" when there is none

}  // namespace platform
