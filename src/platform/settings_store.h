#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <variant>

#include "base/byte_reader.h"

// What the player's machine remembers between runs: keys (paths with back-slashes, any letter case) that hold named
// values. Kept in memory; Save puts what has changed into one file in the user's configuration folder, where other
// clients may have stored their own meanwhile.
namespace platform {

class SettingsStore {
 public:
  enum class Root { LocalMachine, CurrentUser };

  // The player's own. Tests assign a store in memory to it.
  static SettingsStore& GetInstance();
  SettingsStore() = default;                 // in memory only
  explicit SettingsStore(std::string file);  // reads the file when it is there

  bool HasKey(Root root, std::string_view key) const;
  void CreateKey(Root root, std::string_view key);  // with all keys above it
  // Empty when the key or the value is missing or holds another type.
  std::optional<std::uint32_t> GetNumber(Root root, std::string_view key, std::string_view name) const;
  std::optional<std::string> GetText(Root root, std::string_view key, std::string_view name,
                                     std::size_t maxBytes = 4096) const;  // longer texts count as missing
  std::optional<Bytes> GetBytes(Root root, std::string_view key, std::string_view name) const;
  // Create the key when it is missing.
  void SetNumber(Root root, std::string_view key, std::string_view name, std::uint32_t value);
  void SetText(Root root, std::string_view key, std::string_view name, std::string_view value);
  void SetBytes(Root root, std::string_view key, std::string_view name, ByteSpan value);
  void RemoveValue(Root root, std::string_view key, std::string_view name);

  bool Save();  // nothing to do when nothing has changed; written aside and renamed into place

 private:
  using Value = std::variant<std::uint32_t, std::string, Bytes>;
  using Key = std::map<std::string, Value, std::less<>>;

  template <class T>
  std::optional<T> Get(Root root, std::string_view key, std::string_view name) const;
  void Set(Root root, std::string_view key, std::string_view name, Value value);
  void ReadLines(std::string_view text);
  void MergeWithFile();

  std::map<std::string, Key, std::less<>> keys_;  // by root and path, in lower case; so are the names of values
  std::string file_;
  std::set<std::pair<std::string, std::string>> changedValues_;  // key and name; set or removed
  bool isChanged_ = false;
};

}  // namespace platform
