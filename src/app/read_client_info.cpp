#include <algorithm>
#include <cstdlib>
#include <ctime>

#include "app/client_info.h"
#include "app/service_table.h"
#include "app/site_config.h"
#include "base/errors.h"
#include "base/text.h"
#include "base/xml.h"
#include "data/scripts/script_rights.h"
#include "data/tables/text_table_reader.h"
#include "fs/archive_set.h"
#include "fs/data_file.h"
#include "res/resource.h"
#include "world/env_effect.h"

namespace {

CXmlDocument g_document;  // kept: the login selects other connections

struct ServerName {
  std::string_view name;
  int type;
};
constexpr ServerName kServerNames[] = {
    {"primary", kServerPrimary}, {"lumvek", kServerLumvek}, {"local", kServerLocal}, {"pk", kServerPk}};

int ToNumber(const std::string& text) { return std::atoi(text.c_str()); }

CXmlElement* FindNth(CXmlElement* parent, const char* name, int index) {
  CXmlElement* element = parent ? parent->FindChild(name) : nullptr;
  for (; element && index > 0; --index) element = element->FindNextSibling(name);
  return element;
}

void ReadText(CXmlElement* element, const char* name, std::string& value) {
  if (CXmlElement* child = element->FindChild(name)) value = child->GetText();
}

void ReadNumber(CXmlElement* element, const char* name, int& value) {
  if (CXmlElement* child = element->FindChild(name)) value = ToNumber(child->GetText());
}

std::vector<std::uint32_t> ReadAccounts(CXmlElement* list) {
  std::vector<std::uint32_t> accounts;
  CXmlElement* account = list ? list->FindChild("admin") : nullptr;
  for (; account; account = account->FindNextSibling("admin")) {
    accounts.push_back(static_cast<std::uint32_t>(std::strtoul(account->GetText().c_str(), nullptr, 10)));
  }
  std::sort(accounts.begin(), accounts.end());
  return accounts;
}

void ApplyConnection(CXmlElement* connection) {
  ClientInfo& info = GetClientInfo();
  ReadClientInfoSettings(connection);
  ReadText(connection, "address", info.address);
  ReadText(connection, "port", info.port);
  ReadNumber(connection, "version", info.version);
  ReadText(connection, "registrationweb", info.registrationWeb);
  ReadNumber(connection, "langtype", g_serviceType);
  info.adminAccounts = ReadAccounts(connection->FindChild("aid"));
  CXmlElement* yellow = connection->FindChild("yellow");
  info.yellowAccounts = yellow ? ReadAccounts(yellow) : info.adminAccounts;
  SetupLanguage();
}

// The home service has one connection, and its operator names it.
void SetHomeConnection() {
  const bool isLocal = g_serverType == kServerLocal;
  if (!isLocal && g_serverType != kServerPrimary && g_serverType != kServerLumvek) return;
  const SiteConfig& site = SiteConfig::GetInstance();
  ClientInfo& info = GetClientInfo();
  info.address = site.GetText("server_address_" + std::to_string(g_serverType), "127.0.0.1");
  info.port = site.GetText("account_port", "6900");
  info.registrationWeb = site.GetText("registration_page");
  info.version = isLocal ? 14 : 29;
  info.adminAccounts = isLocal ? std::vector<std::uint32_t>() : site.GetNumbers("admin_accounts");
  info.yellowAccounts = isLocal ? std::vector<std::uint32_t>() : site.GetNumbers("yellow_accounts");
}

void FillLoadingScreens(int count) {
  if (count == 0) {
    const ServiceRow* service = FindService(g_serviceType);
    count = service ? service->loadingScreens : 1;
  }
  constexpr int kMostScreens = 1000;
  for (int i = 0; i < std::min(count, kMostScreens); ++i) {
    std::string name = FormatToString("유저인터페이스\\loading%02d.jpg", i);
    if (CResourceCache::GetInstance().IsExist(name)) GetClientInfo().loadingScreens.push_back(std::move(name));
  }
}

// Both files are looked for in the working folder first.
void ReadEtcInfo() {
  std::vector<std::string> tokens;
  if (!CTextTableReader::LoadFile(tokens, "..\\etcinfo.txt") && !CTextTableReader::LoadFile(tokens, "etcinfo.txt")) {
    return;
  }
  GetClientInfo().loadingScreens.clear();
  tokens.resize(tokens.size() + 2);
  for (std::size_t i = 0; i + 2 < tokens.size(); ++i) {
    const std::string &word = tokens[i], &value = tokens[i + 1];
    if (word == "loadingscreen") {
      if (ToNumber(value) > 0) FillLoadingScreens(ToNumber(value));
    } else if (word == "event") {
      if (ToNumber(value) > 0) CArchiveSet::GetInstance().AddArchive("event.nmp");
    } else if (word == "weather") {
      CEnvEffectMgr::GetInstance().AddWeather(LowerAscii(value), LowerAscii(tokens[i + 2]));
    }
  }
}

}  // namespace

CXmlElement* GetClientInfoElement() { return g_document.FindChild("clientinfo"); }

void ReadClientInfo(std::string_view fileName) {
  KeepFromScripts(fileName);
  CDataFile file;
  if (file.Open(fileName, CDataFile::kRead, false, true) || file.Open(fileName)) g_document.Parse(file.Text());
  if (CXmlElement* root = GetClientInfoElement()) ReadClientInfoSettings(root);
  ReadEtcInfo();
  ClientInfo& info = GetClientInfo();
  if (info.loadingScreens.empty()) FillLoadingScreens(0);

  if (g_serviceType == kServiceKorea) {
    SetHomeConnection();
  } else if (FindService(g_serviceType)) {
    SelectConnection(0);
  } else {
    ShowErrorMessage("Unknown ServiceType !!");
  }
  SetupLanguage();

  const ServiceRow* service = FindService(g_serviceType);
  info.nameBalloonFlag1 = info.nameBalloonFlag2 = service ? service->nameFlags : 0;
  info.nameBalloonTextSize = info.nameBalloonFlag1 ? 13 : 12;
  g_backgroundVariant = static_cast<int>(std::time(nullptr) % 60 % 4);
  if (g_serverType == kServerLocal) {
    info.launcher = "QrvIndoor.exe";
    info.newLauncher = "Indoorup.exe";
    info.launcherMessage = "Please run QrvIndoor.exe";
  }
}

void ReadClientInfoSettings(CXmlElement* element) {
  static bool isCompleted = false;  // connections need not repeat the two types
  ClientInfo& info = GetClientInfo();
  if (CXmlElement* type = element->FindChild("servicetype")) {
    const ServiceRow* service = FindService(type->GetText());
    if (service) g_serviceType = service->type;
    if (!service) ShowErrorMessage("ServiceType Error !!");
  } else if (!isCompleted) {
    ShowErrorMessage("No ServiceType !!");
  }
  if (CXmlElement* type = element->FindChild("servertype")) {
    const std::string text = type->GetText();
    const auto* server = std::find_if(std::begin(kServerNames), std::end(kServerNames),
                                      [&](const ServerName& row) { return row.name == text; });
    if (server != std::end(kServerNames)) g_serverType = server->type;
    if (server == std::end(kServerNames)) ShowErrorMessage("ServerType Error !!");
  } else if (!isCompleted) {
    ShowErrorMessage("No ServerType !!");
  }

  const auto has = [&](const char* name) { return element->FindChild(name) != nullptr; };
  info.hideAccountList |= has("hideaccountlist");
  info.passwordEncrypt |= has("passwordencrypt") || has("passwordencrypt2");
  info.passwordEncrypt2 |= has("passwordencrypt2");
  g_readFolderFirst |= has("readfolder");

  CXmlElement* loading = element->FindChild("loading");
  CXmlElement* image = loading ? loading->FindChild("image") : nullptr;
  for (; image; image = image->FindNextSibling("image")) {
    info.loadingScreens.push_back("유저인터페이스\\" + image->GetText());
  }
  ReadText(element, "viewhomepage", info.homePage);
  isCompleted = true;
}

void SelectConnection(int index) {
  if (CXmlElement* connection = FindNth(GetClientInfoElement(), "connection", index)) ApplyConnection(connection);
}

void SelectSubConnection(int index, int subIndex) {
  CXmlElement* connection = FindNth(GetClientInfoElement(), "connection", index);
  if (!connection) return;
  if (!connection->FindChild("subconnection")) return ApplyConnection(connection);
  CXmlElement* server = FindNth(connection, "subconnection", subIndex);
  if (server) {
    ApplyConnection(server);
  } else {
    SetupLanguage();
  }
}
