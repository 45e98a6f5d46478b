#pragma once

#include <optional>
#include <string>
#include <string_view>

// One of the keys below the client's own where the interface keeps what the player has set up.
class PlayerSettings {
 public:
  explicit PlayerSettings(std::string_view name = {});
  bool Exists() const;
  std::optional<int> GetNumber(std::string_view name) const;
  std::optional<std::string> GetText(std::string_view name, std::size_t maxBytes) const;
  void SetNumber(std::string_view name, int value);
  void SetText(std::string_view name, std::string_view text);
  void Save();  // to the disk

 private:
  std::string m_key;
};
