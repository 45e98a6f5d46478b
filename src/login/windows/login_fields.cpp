#include "login/windows/login_fields.h"

#include <iterator>

#include "app/client_info.h"

std::uint8_t GetClientType() {
  struct Row {
    std::uint8_t test, pk, other;
  };
  // By service type; those beyond are taken for the last row.
  constexpr Row kRows[] = {{2, 0, 0},    {14, 0, 1},   {9, 28, 3},  {4, 0, 4},   {5, 0, 5},   {10, 29, 7}, {13, 34, 12},
                           {18, 27, 15}, {16, 0, 16},  {17, 0, 17}, {20, 0, 20}, {21, 0, 21}, {22, 0, 22}, {23, 0, 23},
                           {25, 0, 25},  {33, 32, 26}, {2, 0, 0},   {2, 0, 30},  {2, 0, 31},  {35, 0, 35}, {2, 0, 0}};
  constexpr int kLast = std::size(kRows) - 1;
  const Row& row = kRows[g_serviceType >= 0 && g_serviceType < kLast ? g_serviceType : kLast];
  return g_serverType == kServerLumvek ? row.test : g_serverType == kServerPk ? row.pk : row.other;
}

std::string MakeTextField(std::string_view text, std::size_t length) {
  std::string field(text.substr(0, length));
  field.resize(length);
  return field;
}
