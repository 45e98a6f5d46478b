#include <algorithm>
#include <array>
#include <utility>

#include "sample/ui/pictures.h"

namespace art {
namespace {

// Honey turns to ice when red and blue change places; what is blue or see-through stays what it is.
Bytes Frozen(Bytes bitmap) {
  constexpr std::size_t kHeader = 54, kWidthAt = 18;
  const std::size_t width = ByteReader(ByteSpan(bitmap).subspan(kWidthAt)).U32(), row = (width * 3 + 3) / 4 * 4;
  for (std::size_t start = kHeader; start < bitmap.size(); start += row) {
    for (std::size_t x = 0; x < width; ++x) {
      std::uint8_t &blue = bitmap[start + 3 * x], &red = bitmap[start + 3 * x + 2];
      if (red > blue) std::swap(red, blue);
    }
  }
  return bitmap;
}

// Not the pictures of things, places and people, nor the gauge whose red is a warning.
bool IsWindowPart(std::string_view name) {
  constexpr std::array<std::string_view, 9> kRooms = {"",
                                                      "basic_interface",
                                                      "menu",
                                                      "mail",
                                                      "chat",
                                                      "battle_field",
                                                      "guild_helper",
                                                      "navigation_interface",
                                                      "replay_interface"};
  const std::size_t folderEnd = name.rfind('\\');
  const std::string_view room = folderEnd == name.npos ? "" : name.substr(0, folderEnd);
  const std::string_view file = name.substr(folderEnd + 1);
  const bool isLoginScreen = file.starts_with("T_") || file.starts_with("T2_");
  const bool isMapButton = room == "map" && file.starts_with("map_") && !file.starts_with("map_arrow");
  return isMapButton || (std::ranges::find(kRooms, room) != kRooms.end() && file.ends_with(".bmp") && !isLoginScreen &&
                         !file.starts_with("gzered"));
}

}  // namespace

// A skin has one picture for all languages, and some have words on them: hence a skin for each.
void AddSkin(SampleFiles& files) {
  const std::string home = "texture\\유저인터페이스\\", latin = "texture\\UI\\";
  for (const auto& [path, data] : files.archived) {
    if (!path.starts_with(home) || !IsWindowPart(path.substr(home.size()))) continue;
    const std::string name = path.substr(home.size());
    const auto english = files.archived.find(latin + name);
    files.loose["skin\\Frost (Korean)\\" + name] = Frozen(data);
    files.loose["skin\\Frost\\" + name] = Frozen(english == files.archived.end() ? data : english->second);
  }
}

}  // namespace art
