#include "app/site_config.h"

#include <cstdlib>
#include <sstream>

#include "platform/files.h"

SiteConfig& SiteConfig::GetInstance() {
  static SiteConfig config = [] {
    SiteConfig loaded;
    loaded.Load("site.conf");
    return loaded;
  }();
  return config;
}

void SiteConfig::Load(std::string_view path) {
  const auto file = platform::ReadFile(path);
  if (file) Parse({reinterpret_cast<const char*>(file->data()), file->size()});
}

void SiteConfig::Parse(std::string_view text) {
  const auto trim = [](std::string_view part) {
    const std::size_t first = part.find_first_not_of(" \t\r");
    return first == part.npos ? std::string_view() : part.substr(first, part.find_last_not_of(" \t\r") - first + 1);
  };
  std::istringstream lines{std::string(text)};
  for (std::string line; std::getline(lines, line);) {
    const std::size_t equals = line.find('=');
    const std::string_view name = trim(std::string_view(line).substr(0, equals));
    if (equals == line.npos || name.starts_with('#')) continue;
    values_.emplace_back(name, trim(std::string_view(line).substr(equals + 1)));
  }
}

std::string SiteConfig::GetText(std::string_view name, std::string_view preset) const {
  for (const auto& [key, value] : values_) {
    if (key == name) return value;
  }
  return std::string(preset);
}

std::uint32_t SiteConfig::GetNumber(std::string_view name, std::uint32_t preset) const {
  const std::vector<std::uint32_t> numbers = GetNumbers(name);
  return numbers.empty() ? preset : numbers.front();
}

std::vector<std::uint32_t> SiteConfig::GetNumbers(std::string_view name) const {
  std::vector<std::uint32_t> numbers;
  std::istringstream words(GetText(name));
  for (std::string word; words >> word;) numbers.push_back(std::strtoul(word.c_str(), nullptr, 0));
  return numbers;
}
