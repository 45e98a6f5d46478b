// What the login asks the account server, and the longer requests to the character server.
#include <algorithm>
#include <utility>

#include "app/client_info.h"
#include "data/client_context.h"
#include "login/login_mode.h"
#include "login/shorthands.h"
#include "login/windows/login_fields.h"
#include "net/aes.h"
#include "net/md5.h"
#include "net/packet.h"
#include "net/packet_builder.h"
#include "platform/socket.h"

namespace {

constexpr std::size_t kPasswordField = 24;

}  // namespace

void CLoginMode::SendLogin() {
  if (g_serviceType == kServiceKorea || g_serviceType == kServiceBrazil || g_serviceType == kServiceFrance) {
    return SendTicketLogin();
  }
  std::string password = MakeTextField(m_password, kPasswordField);
  if (g_serviceType == kServicePhilippine) EncryptWithBuiltInKey(password.data(), password.data(), kPasswordField);
  PacketBuilder(PACKET_CA_LOGIN)
      .U32(GetClientInfo().version)
      .Raw(MakeTextField(m_accountId, kNameField))
      .Raw(password)
      .U8(GetClientType())
      .Send();
}

void CLoginMode::SendTicketLogin() {
  const CClientContext::Ticket& ticket = Context().m_ticket;
  PacketBuilder(PACKET_CA_TICKET_LOGIN)
      .U32(GetClientInfo().version)
      .U8(GetClientType())
      .Text(ticket.name, 51)
      .Raw(MakeTextField(platform::GetAdapterAddressText(), 17))
      .Raw(MakeTextField(platform::GetOwnAddress(), 15))
      .Raw(ticket.text)
      .Send();
}

// The password itself never leaves: only its digest together with the server's key does.
void CLoginMode::SendDigestLogin(std::string_view key) {
  MD5Context digest;
  MD5Init(digest);
  std::string_view parts[] = {key, m_password};
  if (GetClientInfo().passwordEncrypt2) std::swap(parts[0], parts[1]);
  for (const std::string_view part : parts) MD5Update(digest, part.data(), static_cast<int>(part.size()));
  std::uint8_t sum[16];
  MD5Final(digest, sum);

  const int id = g_serviceType == kServiceThai    ? PACKET_CA_CONNECTION_LOGIN
                 : g_serviceType == kServiceJapan ? PACKET_CA_PADDED_LOGIN
                                                  : PACKET_CA_HASHED_LOGIN;
  PacketBuilder packet(id);
  packet.U32(GetClientInfo().version).Raw(MakeTextField(m_accountId, kNameField)).Span(sum).U8(GetClientType());
  const int connection = std::max(m_accountListIndex, 0);  // without a list the first is in use
  if (id == PACKET_CA_CONNECTION_LOGIN)
    packet.U8(static_cast<std::uint8_t>(connection + (Context().m_pcFlag ? 10 : 0)));
  if (id == PACKET_CA_PADDED_LOGIN) packet.Raw(std::string(13, '\0'));
  packet.Send();
  ShowWait(kTextConnecting);
}

void CLoginMode::SendDeletion() {
  const CHARACTER_INFO* info = FindChar(g_selectedSlot);
  const std::uint32_t charId = info ? info->charId : 0;
  if (g_serviceType == kServiceAmerica || g_serviceType == kServiceGermany || g_serviceType == kServiceBrazil) {
    PacketBuilder(PACKET_CH_DELETE_CHAR).U32(charId).Text(m_emailAddress, 50).Send();
    return;
  }
  constexpr std::size_t kKeyLength = 6;
  const bool isKeyGiven = g_serviceType != kServiceKorea || m_emailAddress.size() >= kKeyLength;
  PacketBuilder(PACKET_CH_DELETE_RESERVED_CHAR)
      .U32(charId)
      .Raw(MakeTextField(isKeyGiven ? m_emailAddress : "", kKeyLength))
      .Send();
}
