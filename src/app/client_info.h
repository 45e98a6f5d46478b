#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/code_page.h"

class CXmlElement;
class CLanguage;

enum ServiceType : int {
  kServiceKorea = 0,
  kServiceAmerica,
  kServiceJapan,
  kServiceChina,
  kServiceTaiwan,
  kServiceThai,
  kServiceIndonesia,
  kServicePhilippine,
  kServiceMalaysia,
  kServiceSingapore,
  kServiceGermany,
  kServiceIndia,
  kServiceBrazil,
  kServiceAustralia,
  kServiceRussia,
  kServiceVietnam,
  kServiceChile = 17,
  kServiceFrance,
  kServiceUae,
};

enum ServerType : int { kServerPrimary = 0, kServerLumvek = 1, kServerLocal = 2, kServerGuild = 3, kServerPk = 5 };

inline int g_serviceType = kServiceKorea;
inline int g_serverType = kServerLumvek;
inline int g_languageType = 0;
inline int g_charsetTagMode = 0;  // texts carry tags that name their script
inline bool g_isRightToLeft = false;
inline int g_backgroundVariant = 0;

// Everything else that the client information file sets.
struct ClientInfo {
  bool hideAccountList = false, passwordEncrypt = false, passwordEncrypt2 = false;
  std::string address, port = "6900";
  int version = 0;
  std::string registrationWeb, homePage;
  std::vector<std::uint32_t> adminAccounts, yellowAccounts;
  std::vector<std::string> loadingScreens;
  int nameBalloonFlag1 = 0, nameBalloonFlag2 = 0, nameBalloonTextSize = 12;
  std::string licencePath = "..\\licence.txt";
  std::string registryKey = "Software\\Nemoris Soft\\Quorvane";
  std::string windowTitle = "Quorvane";
  std::string launcher = "Quorvane_XW.exe", newLauncher = "Patchup_XW.exe",
              launcherMessage = "Please run Quorvane_XW.exe";
};
ClientInfo& GetClientInfo();

void ReadClientInfo(std::string_view fileName);
void ReadClientInfoSettings(CXmlElement* element);
void SelectConnection(int index);
void SelectSubConnection(int index, int subIndex);
void SetupLanguage();
CXmlElement* GetClientInfoElement();
const std::string& GetEulaText();
bool IsAdminAccount(std::uint32_t accountId);
bool IsYellowAccount(std::uint32_t accountId);
void SetNameBalloonFlags(int flag1, int flag2);
int GetFirstLoginState();  // by service and server type
CLanguage* GetLanguage();  // the service's; null before the client information is read
