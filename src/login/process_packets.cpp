#include <algorithm>
#include <array>

#include "app/playback.h"
#include "login/login_mode.h"
#include "login/reply.h"
#include "net/connection.h"

namespace {

constexpr int kIgnored[] = {0x0187, 0x0283, 0x08E4, 0x0851};

const Reply* FindReply(int id) {
  for (const auto replies : {GetAccountReplies(), GetCharacterReplies(), GetSecondPasswordReplies()}) {
    const auto reply = std::ranges::find(replies, id, &Reply::id);
    if (reply != replies.end()) return &*reply;
  }
  return nullptr;
}

}  // namespace

int FindMessage(std::span<const CodeMessage> rows, int code, int other) {
  const auto row = std::ranges::find(rows, code, &CodeMessage::code);
  return row == rows.end() ? other : row->message;
}

// A handler may open a box, under which this runs again: each call has its own packet.
void CLoginMode::ProcessPackets() {
  if (g_isReplayViewer) return;
  CQrvConnection& connection = CQrvConnection::GetInstance();
  if (!connection.Poll()) SendMsg(LM_DISCONNECTED);
  if (m_isAccountIdAwaited) {
    std::uint32_t accountId;
    if (connection.Recv(&accountId, sizeof accountId)) m_isAccountIdAwaited = false;
    return;
  }
  std::array<std::uint8_t, CQrvConnection::kMaxPacket> buffer;
  std::uint16_t length = 0;
  // The game mode reads what follows the zone server's welcome.
  while (m_loopCond && connection.RecvPacket(buffer.data(), &length)) {
    const int id = CQrvConnection::GetPacketId(buffer.data());
    if (const Reply* reply = FindReply(id)) {
      const std::size_t header = CQrvConnection::IsFixedLength(id) ? 2 : 4;
      reply->handle(*this, ByteReader(buffer.data() + header, length - header));
    } else if (std::ranges::find(kIgnored, id) == std::end(kIgnored)) {
      connection.ResetQueues();
    }
  }
}
