#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "platform/settings_store.h"

namespace platform {

// One open key of the player's settings store. What was set is saved when it is closed.
class SettingsKey {
 public:
  using Root = SettingsStore::Root;

  SettingsKey() = default;
  SettingsKey(const SettingsKey&) = delete;
  SettingsKey& operator=(const SettingsKey&) = delete;
  ~SettingsKey() { Close(); }

  bool Open(Root root, std::string_view path);  // false when there is no such key
  void Create(Root root, std::string_view path);
  void Close();

  // False while no key is open.
  bool SetValue(std::string_view name, std::uint32_t number);
  bool SetValue(std::string_view name, std::string_view text);
  bool SetValue(std::string_view name, ByteSpan bytes);

  std::optional<std::size_t> GetValueSize(std::string_view name) const;  // a text counts with a closing zero
  // Empty when the value is missing, of another type or not of a size that fits.
  std::optional<std::uint32_t> ReadNumber(std::string_view name) const;
  std::optional<std::string> ReadText(std::string_view name, std::size_t maxBytes) const;
  std::optional<Bytes> ReadBytes(std::string_view name, std::size_t size) const;

 private:
  Root root_{};
  std::optional<std::string> path_;
};

}  // namespace platform
