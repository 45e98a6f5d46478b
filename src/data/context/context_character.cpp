// Who has signed in, whose companions are about, and what the map allows.
#include <algorithm>
#include <string>

#include "app/client_info.h"
#include "app/site_config.h"
#include "base/text.h"
#include "data/client_context.h"

namespace {

// Keeps the name from being found in memory by its letters.
template <std::size_t N>
void SwitchMask(std::array<std::uint8_t, N>& name) {
  for (std::size_t i = 0; i < N; ++i) name[i] ^= static_cast<std::uint8_t>(0x5B + i * 37);
}

}  // namespace

void CClientContext::SetCharName(std::string_view name) {
  WriteField(m_charName.data(), m_charName.size(), name);
  SwitchMask(m_charName);
}

std::string CClientContext::GetCharName() const {
  auto name = m_charName;
  SwitchMask(name);
  return ReadField(name.data(), name.size());
}

int CClientContext::GetSex() {
  m_sex = m_sexSource;
  return m_sex;
}

bool CClientContext::IsSpecialAccount(AccountKind kind) const {
  if (kind == kAdministrator) return IsAdminAccount(m_accountId);
  if (g_serviceType != kServiceKorea) return false;
  const auto accounts = SiteConfig::GetInstance().GetNumbers("test_accounts_" + std::to_string(kind));
  return std::find(accounts.begin(), accounts.end(), m_accountId) != accounts.end();
}

bool CClientContext::IsMyActorId(std::uint32_t actorId) const { return actorId != 0 && actorId == m_accountId; }

bool CClientContext::IsMyCompanionId(int actorId) const {
  return actorId != -1 &&
         (actorId == m_homunId || actorId == m_merId || actorId == m_petId || actorId == m_fourthCompanionId);
}

bool CClientContext::HasActiveStatus(int status) const {
  return std::any_of(m_statusIconList.begin(), m_statusIconList.end(),
                     [=](const ActiveStatus& active) { return active.id == status; });
}

void CClientContext::SetMapPropertyIndex(int index) {
  m_mapPropertyIndex = index;
  m_currentMapProperty = {};
  if (index >= 0 && index < kMapProperties) m_currentMapProperty = m_mapProperty[index];
}

void CClientContext::SetMapProperty(int index, ByteSpan values) {
  if (index >= 0 && index < kMapProperties) {
    const std::size_t count = std::min<std::size_t>(values.size(), kMapPropertyWords);
    for (std::size_t word = 0; word < count; ++word)
      m_mapProperty[index][word] = static_cast<std::int8_t>(values[word]);
  }
  SetMapPropertyIndex(index);
}
