#include <algorithm>

#include "app/client_info.h"
#include "app/language/language.h"
#include "app/messages.h"
#include "app/modes/mode.h"
#include "res/resource.h"

constexpr std::string_view kInterfaceFolder = "유저인터페이스\\";

std::string LocalizeResPath(std::string_view path) {
  if (path.empty()) return {};
  CResourceCache& cache = CResourceCache::GetInstance();
  const std::string inFolder(path.substr(std::min(path.size(), kInterfaceFolder.size())));
  if (CModeController::GetInstance().GetGameMode() && g_getSkinFolder) {
    const std::string skin = g_getSkinFolder();
    if (!skin.empty() && cache.IsExist(skin + inFolder)) return skin + inFolder;
  }
  if (g_serviceType == kServiceKorea) return std::string(path);
  if (std::string localized = GetLanguage()->LocalizePath(path); localized != path) return localized;
  if (std::string latin = "UI\\" + inFolder; cache.IsExist(latin)) return latin;
  return std::string(path);
}
