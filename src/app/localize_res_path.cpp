#include <algorithm>

#include "app/client_info.h"
#include "app/language.h"
#include "app/messages.h"
#include "app/mode.h"
#include "res/resource.h"
#include "ui/skin_mgr.h"

constexpr std::string_view kInterfaceFolder = "유저인터페이스\\";

std::string LocalizeResPath(std::string_view path) {
  if (path.empty()) return {};
  CResourceCache& cache = CResourceCache::GetInstance();
  const std::string inFolder(path.substr(std::min(path.size(), kInterfaceFolder.size())));
  CSkinMgr& skins = CSkinMgr::GetInstance();
  if (CModeController::GetInstance().GetGameMode() && skins.GetSkinCount() > 0 && skins.m_curSkin >= 0) {
    skins.ExtractZipSkin();
    if (std::string inSkin = skins.GetCurSkinPath() + inFolder; cache.IsExist(inSkin)) return inSkin;
  }
  if (g_serviceType == kServiceKorea) return std::string(path);
  if (std::string localized = GetLanguage()->LocalizePath(path); localized != path) return localized;
  if (std::string latin = "UI\\" + inFolder; cache.IsExist(latin)) return latin;
  return std::string(path);
}
