#include "app/client_info.h"

#include <algorithm>

#include "app/language/language.h"
#include "app/service_table.h"
#include "base/errors.h"
#include "fs/data_file.h"

namespace {

CLanguage* g_language = nullptr;

// Numbers that no service has are taken for the plainest one.
const ServiceRow& GetService() {
  const ServiceRow* row = FindService(g_serviceType);
  return row ? *row : *FindService(kServiceAmerica);
}

bool Contains(const std::vector<std::uint32_t>& accounts, std::uint32_t accountId) {
  return std::find(accounts.begin(), accounts.end(), accountId) != accounts.end();
}

}  // namespace

ClientInfo& GetClientInfo() {
  static ClientInfo info;
  return info;
}

CLanguage* GetLanguage() { return g_language; }

void SetupLanguage() {
  if (!FindService(g_serviceType)) ShowErrorMessage("no language setting !!!");
  const ServiceRow& service = GetService();
  g_languageType = service.languageType;
  g_codePage = service.codePage;
  if (service.tagMode != kKeepTagMode) g_charsetTagMode = service.tagMode;
  g_language = service.getLanguage();
  g_language->UpdateCodePage();  // an object that stands already may have served another service
}

const std::string& GetEulaText() {
  static std::string text;
  if (text.empty()) {
    CDataFile file;
    text = file.Open(GetClientInfo().licencePath) ? file.Text() : "No EULA text file. (licence.txt)";
  }
  return text;
}

bool IsAdminAccount(std::uint32_t accountId) { return Contains(GetClientInfo().adminAccounts, accountId); }
bool IsYellowAccount(std::uint32_t accountId) { return Contains(GetClientInfo().yellowAccounts, accountId); }

void SetNameBalloonFlags(int flag1, int flag2) {
  if (!GetService().canSetNameFlags) return;
  GetClientInfo().nameBalloonFlag1 = flag1;
  GetClientInfo().nameBalloonFlag2 = flag2;
}

int GetFirstLoginState() {
  const int column = g_serverType == kServerPrimary ? 0 : g_serverType == kServerPk ? 1 : 2;
  return GetService().firstLoginState[column];
}
