#include "ui/manager/player_settings.h"

#include "app/client_info.h"
#include "app/playback.h"
#include "platform/settings_store.h"

namespace {

constexpr auto kRoot = platform::SettingsStore::Root::LocalMachine;

platform::SettingsStore& Store() { return platform::SettingsStore::GetInstance(); }

}  // namespace

PlayerSettings::PlayerSettings(std::string_view name) : m_key(GetClientInfo().registryKey) {
  if (!name.empty()) m_key += '\\' + std::string(name);
}

bool PlayerSettings::Exists() const { return Store().HasKey(kRoot, m_key); }

std::optional<int> PlayerSettings::GetNumber(std::string_view name) const {
  const auto value = Store().GetNumber(kRoot, m_key, name);
  return value ? std::optional<int>(*value) : std::nullopt;
}

std::optional<std::string> PlayerSettings::GetText(std::string_view name, std::size_t maxBytes) const {
  return Store().GetText(kRoot, m_key, name, maxBytes);
}

void PlayerSettings::SetNumber(std::string_view name, int value) {
  if (!g_isReplayViewer) Store().SetNumber(kRoot, m_key, name, value);
}

void PlayerSettings::SetText(std::string_view name, std::string_view text) {
  if (!g_isReplayViewer) Store().SetText(kRoot, m_key, name, text);
}

void PlayerSettings::Save() { Store().Save(); }
