#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

// The first sheet of a spreadsheet workbook (".xls").
struct NarrowText {
  std::string text;  // letters of one byte
};
struct WideText {
  std::string utf8;
};
using Cell = std::variant<std::monostate, int, double, NarrowText, WideText>;
using Sheet = std::vector<std::vector<Cell>>;  // by row and column

std::optional<Sheet> ReadWorkbook(std::string_view path);
bool WriteWorkbook(std::string_view path, const Sheet& sheet);  // aside, then over the old file
