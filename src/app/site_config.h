#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// What only the service's operator knows: server addresses, seeds, keys, account lists, web pages. One file in the
// data folder, "site.conf", read once; the sample server reads the same file. Lines are "name = value".
class SiteConfig {
 public:
  static SiteConfig& GetInstance();  // reads "site.conf" of the working folder on first use

  void Load(std::string_view path);
  void Parse(std::string_view text);
  std::string GetText(std::string_view name, std::string_view preset = {}) const;
  std::uint32_t GetNumber(std::string_view name, std::uint32_t preset = 0) const;  // decimal, or "0x..."
  std::vector<std::uint32_t> GetNumbers(std::string_view name) const;              // separated by blanks

 private:
  std::vector<std::pair<std::string, std::string>> values_;
};
