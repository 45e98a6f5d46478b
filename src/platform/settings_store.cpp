#include "platform/settings_store.h"

#include <charconv>
#include <cstdlib>
#include <sstream>

#include "base/text.h"
#include "platform/files.h"

// The file holds a line a key and, below it, a line a value:
//   [user\software\name]
//   "volume"=70
//   "account"="kim"
//   "layout"=bytes"%00%01"
namespace platform {
namespace {

constexpr std::string_view kBytes = "bytes\"";

std::string Escape(std::string_view text) {
  std::string out;
  for (const char c : text) {
    const auto byte = static_cast<unsigned char>(c);
    out += byte < ' ' || byte >= 0x7F || c == '"' || c == '%' ? FormatToString("%%%02X", byte) : std::string(1, c);
  }
  return out;
}

std::string Unescape(std::string_view text) {
  std::string out;
  for (std::size_t i = 0; i < text.size(); ++i) {
    unsigned char byte = text[i];
    if (text[i] == '%' && i + 2 < text.size()) {
      std::from_chars(text.data() + i + 1, text.data() + i + 3, byte, 16);
      i += 2;
    }
    out += static_cast<char>(byte);
  }
  return out;
}

std::string FullKey(SettingsStore::Root root, std::string_view key) {
  while (key.ends_with('\\')) key.remove_suffix(1);
  const std::string top = root == SettingsStore::Root::CurrentUser ? "user" : "machine";
  return key.empty() ? top : top + '\\' + LowerAscii(key);
}

std::string UserFile() {
  const auto folder = [](const char* variable, const char* below) {
    const char* value = std::getenv(variable);
    return value && *value == '/' ? GamePath(std::string(value) + below) : std::string();
  };
  std::string file = folder("XDG_CONFIG_HOME", "/quorvane/settings");
  return file.empty() ? folder("HOME", "/.config/quorvane/settings") : file;
}

}  // namespace

SettingsStore& SettingsStore::GetInstance() {
  static SettingsStore store(UserFile());
  return store;
}

SettingsStore::SettingsStore(std::string file) : file_(std::move(file)) {
  if (const auto data = ReadFile(file_)) ReadLines({reinterpret_cast<const char*>(data->data()), data->size()});
}

bool SettingsStore::HasKey(Root root, std::string_view key) const { return keys_.contains(FullKey(root, key)); }

void SettingsStore::CreateKey(Root root, std::string_view key) {
  const std::string name = FullKey(root, key);
  for (std::size_t end = 0; end != name.npos;) {
    end = name.find('\\', end + 1);
    isChanged_ |= keys_.try_emplace(name.substr(0, end)).second;
  }
}

template <class T>
std::optional<T> SettingsStore::Get(Root root, std::string_view key, std::string_view name) const {
  const auto values = keys_.find(FullKey(root, key));
  if (values == keys_.end()) return {};
  const auto value = values->second.find(LowerAscii(name));
  if (value == values->second.end()) return {};
  const T* held = std::get_if<T>(&value->second);
  return held ? std::optional<T>(*held) : std::nullopt;
}

std::optional<std::uint32_t> SettingsStore::GetNumber(Root root, std::string_view key, std::string_view name) const {
  return Get<std::uint32_t>(root, key, name);
}

std::optional<std::string> SettingsStore::GetText(Root root, std::string_view key, std::string_view name,
                                                  std::size_t maxBytes) const {
  std::optional<std::string> text = Get<std::string>(root, key, name);
  if (text && text->size() > maxBytes) text.reset();
  return text;
}

std::optional<Bytes> SettingsStore::GetBytes(Root root, std::string_view key, std::string_view name) const {
  return Get<Bytes>(root, key, name);
}

void SettingsStore::Set(Root root, std::string_view key, std::string_view name, Value value) {
  CreateKey(root, key);
  const auto [held, isNew] = keys_[FullKey(root, key)].try_emplace(LowerAscii(name), value);
  if (!isNew && held->second == value) return;
  held->second = std::move(value);
  changedValues_.emplace(FullKey(root, key), held->first);
  isChanged_ = true;
}

void SettingsStore::SetNumber(Root root, std::string_view key, std::string_view name, std::uint32_t value) {
  Set(root, key, name, value);
}

void SettingsStore::SetText(Root root, std::string_view key, std::string_view name, std::string_view value) {
  Set(root, key, name, std::string(value));
}

void SettingsStore::SetBytes(Root root, std::string_view key, std::string_view name, ByteSpan value) {
  Set(root, key, name, Bytes(value.begin(), value.end()));
}

void SettingsStore::RemoveValue(Root root, std::string_view key, std::string_view name) {
  const auto values = keys_.find(FullKey(root, key));
  if (values == keys_.end() || values->second.erase(LowerAscii(name)) == 0) return;
  changedValues_.emplace(values->first, LowerAscii(name));
  isChanged_ = true;
}

void SettingsStore::ReadLines(std::string_view text) {
  std::istringstream lines{std::string(text)};
  Key* values = nullptr;
  for (std::string read; std::getline(lines, read);) {
    const std::string_view line = read;
    if (line.starts_with('[') && line.ends_with(']')) {
      values = &keys_[Unescape(line.substr(1, line.size() - 2))];
      continue;
    }
    const std::size_t middle = line.find("\"=");
    if (!values || !line.starts_with('"') || middle == line.npos) continue;
    Value& value = (*values)[Unescape(line.substr(1, middle - 1))];
    std::string_view rest = line.substr(middle + 2);
    const bool isBytes = rest.starts_with(kBytes);
    if (isBytes || rest.starts_with('"')) {
      rest.remove_prefix(isBytes ? kBytes.size() : 1);
      std::string held = Unescape(rest.substr(0, rest.find('"')));
      if (isBytes) {
        value = Bytes(held.begin(), held.end());
      } else {
        value = std::move(held);
      }
    } else {
      std::uint32_t number = 0;
      std::from_chars(rest.data(), rest.data() + rest.size(), number);
      value = number;
    }
  }
}

void SettingsStore::MergeWithFile() {
  if (!FileExists(file_)) return;
  auto merged = SettingsStore(file_).keys_;
  for (const auto& [key, values] : keys_) merged.try_emplace(key);
  for (const auto& [key, name] : changedValues_) {
    merged[key].erase(name);
    if (const auto value = keys_[key].find(name); value != keys_[key].end()) merged[key].insert(*value);
  }
  keys_ = std::move(merged);
}

bool SettingsStore::Save() {
  if (!isChanged_ || file_.empty()) return true;
  MergeWithFile();
  std::string text;
  for (const auto& [key, values] : keys_) {
    text += '[' + Escape(key) + "]\n";
    for (const auto& [name, value] : values) {
      text += '"' + Escape(name) + "\"=";
      if (const auto* number = std::get_if<std::uint32_t>(&value)) {
        text += std::to_string(*number);
      } else if (const auto* bytes = std::get_if<Bytes>(&value)) {
        text.append(kBytes) += Escape({reinterpret_cast<const char*>(bytes->data()), bytes->size()}) + '"';
      } else {
        text += '"' + Escape(std::get<std::string>(value)) + '"';
      }
      text += '\n';
    }
  }
  MakeFolder(std::string_view(file_).substr(0, file_.find_last_of("\\/")));
  isChanged_ = !WriteFile(file_, text);
  if (!isChanged_) changedValues_.clear();
  return !isChanged_;
}

}  // namespace platform
