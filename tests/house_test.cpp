#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <string>
#include <string_view>

#include "source_dir.h"

namespace {

namespace fs = std::filesystem;

void VisitIncludes(auto visit) {
  constexpr std::string_view kInclude = "#include \"";
  const fs::path house = SourceDir() + "/src";
  for (const fs::path& path : fs::recursive_directory_iterator(house)) {
    if (!fs::is_regular_file(path)) continue;
    std::ifstream text(path);
    for (std::string line; std::getline(text, line);)
      if (line.starts_with(kInclude)) visit(path.lexically_relative(house), fs::path(line.substr(kInclude.size())));
  }
}

TEST(House, NoHeaderIncludesOneOfAHigherFloor) {
  const std::map<std::string, int> floors = {
      {"base", 0},  {"platform", 1}, {"fs", 2},       {"res", 2},      {"app", 3},       {"render", 4}, {"world", 4},
      {"net", 4},   {"data", 5},     {"ui", 6},       {"game", 7},     {"login", 7},     {"actors", 7}, {"effects", 8},
      {"quest", 9}, {"replay", 9},   {"packets", 10}, {"windows", 11}, {"particles", 8}, {"spare", 12}};
  const auto floorOf = [&](const fs::path& header) { return floors.at(*header.begin()); };
  VisitIncludes([&](const fs::path& file, const fs::path& included) {
    if (file.extension() != ".h" || !file.has_parent_path()) return;
    EXPECT_LE(floorOf(included), floorOf(file)) << file << " includes " << included;
  });
}

TEST(House, NothingLivingIncludesASpareHeader) {
  VisitIncludes([](const fs::path& file, const fs::path& included) {
    const bool isSpare = *included.begin() == "spare";
    EXPECT_TRUE(!isSpare || *file.begin() == "spare") << file << " includes " << included;
  });
}

}  // namespace
