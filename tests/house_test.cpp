#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <string>
#include <string_view>

#include "source_dir.h"

namespace {

TEST(House, NoHeaderIncludesOneOfAHigherFloor) {
  namespace fs = std::filesystem;
  const std::map<std::string, int> floors = {
      {"base", 0},  {"platform", 1}, {"fs", 2},       {"res", 2},      {"app", 3},      {"render", 4}, {"world", 4},
      {"net", 4},   {"data", 5},     {"ui", 6},       {"game", 7},     {"login", 7},    {"actors", 7}, {"effects", 8},
      {"quest", 9}, {"replay", 9},   {"packets", 10}, {"windows", 11}, {"particles", 8}};
  const auto floorOf = [&](const fs::path& header) { return floors.at(*header.begin()); };
  constexpr std::string_view kInclude = "#include \"";
  const fs::path house = SourceDir() + "/src";
  for (const fs::path& file : fs::recursive_directory_iterator(house)) {
    const fs::path header = file.lexically_relative(house);
    if (header.extension() != ".h" || !header.has_parent_path()) continue;
    std::ifstream text(file);
    for (std::string line; std::getline(text, line);) {
      if (!line.starts_with(kInclude)) continue;
      EXPECT_LE(floorOf(line.substr(kInclude.size())), floorOf(header)) << header << ": " << line;
    }
  }
}

}  // namespace
