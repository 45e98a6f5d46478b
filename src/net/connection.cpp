#include "net/connection.h"

#include "base/clock.h"
#include "base/errors.h"
#include "platform/socket.h"

using platform::TcpSocket;

bool StartupNetwork() {
  if (TcpSocket::Create()) return true;
  ShowErrorMessage("Failed to load Winsock library!");
  return false;
}

void CleanupNetwork() { CQrvConnection::GetInstance().Disconnect(); }

CConnection::CConnection() { ResetQueues(); }

CConnection::~CConnection() = default;

bool CConnection::Connect(const SERVER_ADDR& address) {
  SetHold(false);
  ResetQueues();
  m_sentBytes = m_receivedBytes = 0;
  m_socket = TcpSocket::Create();
  if (!m_socket) return false;
  if (!m_socket->SetNonBlocking()) {
    ShowErrorMessage("Failed to setup select mode");
  } else if (m_socket->Connect(address.ip, address.port)) {
    return true;
  }
  Disconnect();
  return false;
}

bool CConnection::Poll() {
  if (!IsOpen()) return true;
  if (!OnRecv()) return false;
  OnSend();
  return true;
}

// Packets that came before the end can still be taken out.
void CConnection::Disconnect() {
  m_socket.reset();
  m_sendQueue.Reset(kQueueSize);
  m_pendingSendQueue.Reset(kQueueSize);
}

void CConnection::ResetQueues() {
  for (CPacketQueue* queue : {&m_recvQueue, &m_sendQueue, &m_pendingSendQueue}) queue->Reset(kQueueSize);
}

void CConnection::SetHold(bool isHeld) {
  m_isHeld = isHeld;
  if (isHeld || m_pendingSendQueue.GetSize() == 0) return;
  m_sendQueue.Append(m_pendingSendQueue.GetSize(), m_pendingSendQueue.Data());
  m_pendingSendQueue.Skip(m_pendingSendQueue.GetSize());
  OnSend();
}

void CConnection::SetHoldUntil(std::uint32_t time) { m_holdUntil = time; }

bool CConnection::IsOpen() const { return m_socket != nullptr; }

int CConnection::Recv(void* destination, int count) { return m_recvQueue.Read(count, destination) ? count : 0; }

void CConnection::Send(int length, const void* bytes) {
  if (!IsOpen()) return;
  if (m_isHeld) {
    m_pendingSendQueue.Append(length, bytes);
  } else {
    m_sendQueue.Append(length, bytes);
    OnSend();
  }
}

bool CConnection::OnRecv() {
  if (!IsOpen()) return true;
  std::uint8_t chunk[kReceiveChunk];
  const int count = m_socket->Receive(chunk, sizeof chunk);
  if (count == TcpSocket::kLost) {
    Disconnect();
    return false;
  }
  m_recvQueue.Append(count, chunk);
  m_receivedBytes += count;
  return true;
}

bool CConnection::OnSend() {
  if (m_holdUntil) {
    if (!HasPassed(*m_holdUntil + 1)) return true;
    m_holdUntil.reset();
  }
  while (IsOpen() && m_sendQueue.GetSize() > 0) {
    const int count = m_socket->Send(m_sendQueue.Data(), m_sendQueue.GetSize());
    if (count <= 0) return count != TcpSocket::kLost;
    m_sendQueue.Skip(count);
    m_sentBytes += count;
  }
  return true;
}
