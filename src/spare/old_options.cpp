#include "spare/old_options.h"

#include <utility>
#include <vector>

#include "app/client_info.h"
#include "app/options.h"
#include "data/client_context.h"
#include "spare/platform/settings_key.h"
#include "ui/manager/skin_mgr.h"
#include "world/view.h"

namespace {

constexpr auto kOldOptionsRoot = platform::SettingsKey::Root::LocalMachine;
constexpr char kOldSkinName[] = "SKINNAME", kOldLockMouse[] = "m_bLockMouse";

std::vector<std::pair<const char*, int*>> GetOldNumbers() {
  return {{"isBgmOn", &CClientContext::GetInstance().m_isBgmOn},
          {"streamVolume", &g_options.bgmVolume},
          {"g_isFixedCamera", &g_isFixedCamera}};
}

}  // namespace

bool LoadOldOptions() {
  constexpr int kLongestName = 255;
  platform::SettingsKey key;
  if (!key.Open(kOldOptionsRoot, GetClientInfo().registryKey)) return false;
  for (const auto& [name, value] : GetOldNumbers()) *value = static_cast<int>(key.ReadNumber(name).value_or(*value));
  if (const auto isLocked = key.ReadNumber(kOldLockMouse)) CClientContext::GetInstance().m_bLockMouse = *isLocked != 0;
  if (const auto skin = key.ReadText(kOldSkinName, kLongestName)) CSkinMgr::GetInstance().m_curSkinName = *skin;
  return true;
}

void SaveOldOptions() {
  platform::SettingsKey key;
  key.Create(kOldOptionsRoot, GetClientInfo().registryKey);
  for (const auto& [name, value] : GetOldNumbers()) key.SetValue(name, *value);
  key.SetValue(kOldLockMouse, CClientContext::GetInstance().m_bLockMouse);
  key.SetValue(kOldSkinName, CSkinMgr::GetInstance().m_curSkinName);
}
