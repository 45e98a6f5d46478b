#include "app/client_info.h"
#include "app/messages.h"

// Small and capital letters and the bytes 0xB0 to 0xBF stand reversed in the home service's tables, so the same step
// writes and reads them.
void ScrambleTableKey(std::string& text) {
  constexpr unsigned char kRanges[][2] = {{'a', 'z'}, {'A', 'Z'}, {0xB0, 0xBF}};
  if (g_serviceType != kServiceKorea) return;
  for (char& character : text) {
    const auto byte = static_cast<unsigned char>(character);
    for (const auto& [first, last] : kRanges) {
      if (byte >= first && byte <= last) character = static_cast<char>(first + last - byte);
    }
  }
}
