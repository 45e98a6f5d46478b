#include <algorithm>

#include "app/client_info.h"
#include "app/messages.h"
#include "app/site_config.h"

bool IsSecondOperatorAccount(std::uint32_t accountId) {
  static const auto accounts = SiteConfig::GetInstance().GetNumbers("second_operator_accounts");
  return g_serviceType == kServiceKorea && std::find(accounts.begin(), accounts.end(), accountId) != accounts.end();
}

std::uint32_t GetSpecialAccountColor(std::uint32_t accountId) {
  static const auto accounts = SiteConfig::GetInstance().GetNumbers("special_accounts");
  const bool isSpecial = std::find(accounts.begin(), accounts.end(), accountId) != accounts.end();
  return g_serviceType == kServiceIndonesia && isSpecial ? 255 : 0;
}
