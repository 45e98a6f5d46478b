#include "login/login_diagnostics.h"

#include <algorithm>

#include "app/client_info.h"
#include "app/site_config.h"
#include "base/clock.h"
#include "base/text.h"
#include "data/client_context.h"
#include "login/login_mode.h"
#include "login/windows/login_fields.h"
#include "net/packet_builder.h"
#include "platform/socket.h"

bool CLoginMode::SendLogDatagram() const {
  constexpr std::uint16_t kPort = 6001;
  const std::uint32_t accountId = CClientContext::GetInstance().m_accountId;
  if (m_logText.empty() || accountId == 0) return false;
  ByteWriter message;
  message.ZeroText(std::to_string(accountId) + '\n' + m_logText);
  platform::SendDatagram(SiteConfig::GetInstance().GetText("log_host"), kPort, message.Data());
  return true;
}

void CLoginMode::SendMachineLogin() {
  std::string address = "111111111111";
  if (const auto adapter = platform::GetAdapterAddress()) {
    address.clear();
    for (const std::uint8_t byte : *adapter) address += FormatToString("%02x", byte);
    address += '\n';
  }
  address.resize(13);
  PacketBuilder(PACKET_CA_MACHINE_LOGIN)
      .U32(GetClientInfo().version)
      .Raw(MakeTextField(m_accountId, 24))
      .Raw(MakeTextField(m_password, 24))
      .U8(GetClientType())
      .Text(platform::GetOwnAddress(), 16)
      .Raw(address)
      .Send();
}

std::string MakeClockHexText(int length) {
  if (length <= 0) length = 4;
  const std::uint32_t mixed = (length < 32 ? NowMs() >> length : 0) ^ NowMs();
  std::string digits = FormatToString("%x", mixed);
  std::ranges::reverse(digits);
  digits.resize(std::max<std::size_t>(digits.size(), length), digits.front());
  return digits.substr(0, length - 1);
}
