#include "spare/platform/settings_key.h"

namespace platform {

bool SettingsKey::Open(Root root, std::string_view path) {
  Close();
  if (SettingsStore::GetInstance().HasKey(root, path)) {
    root_ = root;
    path_ = path;
  }
  return path_.has_value();
}

void SettingsKey::Create(Root root, std::string_view path) {
  SettingsStore::GetInstance().CreateKey(root, path);
  Open(root, path);
}

void SettingsKey::Close() {
  if (path_) SettingsStore::GetInstance().Save();
  path_.reset();
}

bool SettingsKey::SetValue(std::string_view name, std::uint32_t number) {
  if (path_) SettingsStore::GetInstance().SetNumber(root_, *path_, name, number);
  return path_.has_value();
}

bool SettingsKey::SetValue(std::string_view name, std::string_view text) {
  if (path_) SettingsStore::GetInstance().SetText(root_, *path_, name, text);
  return path_.has_value();
}

bool SettingsKey::SetValue(std::string_view name, ByteSpan bytes) {
  if (path_) SettingsStore::GetInstance().SetBytes(root_, *path_, name, bytes);
  return path_.has_value();
}

std::optional<std::size_t> SettingsKey::GetValueSize(std::string_view name) const {
  if (!path_) return {};
  if (ReadNumber(name)) return sizeof(std::uint32_t);
  if (const auto text = ReadText(name, SIZE_MAX)) return text->size() + 1;
  if (const auto bytes = SettingsStore::GetInstance().GetBytes(root_, *path_, name)) return bytes->size();
  return {};
}

std::optional<std::uint32_t> SettingsKey::ReadNumber(std::string_view name) const {
  return path_ ? SettingsStore::GetInstance().GetNumber(root_, *path_, name) : std::nullopt;
}

std::optional<std::string> SettingsKey::ReadText(std::string_view name, std::size_t maxBytes) const {
  return path_ ? SettingsStore::GetInstance().GetText(root_, *path_, name, maxBytes) : std::nullopt;
}

std::optional<Bytes> SettingsKey::ReadBytes(std::string_view name, std::size_t size) const {
  if (GetValueSize(name) != size) return {};
  return SettingsStore::GetInstance().GetBytes(root_, *path_, name);
}

}  // namespace platform
