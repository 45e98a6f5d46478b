#include "app/setup_settings.h"

#include "app/client_info.h"
#include "app/options.h"
#include "app/sound.h"
#include "platform/settings_store.h"
#include "world/model_node.h"

namespace {

constexpr int kSoundInSpace = 2;

int ReadNumber(const char* name, int preset) {
  constexpr auto kRoot = platform::SettingsStore::Root::LocalMachine;
  const auto value = platform::SettingsStore::GetInstance().GetNumber(kRoot, GetClientInfo().registryKey, name);
  return value ? static_cast<int>(*value) : preset;
}

}  // namespace

void ReadSetupSettings() {
  g_is3dAccelerator = ReadNumber("ISVOODOO", 0);
  g_showTipsAtStartup = ReadNumber("SHOWTIPSATSTARTUP", 1) != 0;
  g_options.trilinear = ReadNumber("TRILINEARFILTER", 0);
  g_soundMode = ReadNumber("SOUNDMODE", kSoundInSpace);
  g_soundSetup.rateType = ReadNumber("DIGITALRATETYPE", 0);
  g_soundSetup.voiceType = ReadNumber("NUMSAMPLETYPE", 2);
}
