#include <utility>

#include "sample/ui/pictures.h"

namespace art {
namespace {

// Honey turns to ice when red and blue change places; the see-through colour stays what it is.
Bytes Frozen(Bytes bitmap) {
  constexpr std::size_t kHeader = 54, kWidthAt = 18;
  const std::size_t width = ByteReader(ByteSpan(bitmap).subspan(kWidthAt)).U32(), row = (width * 3 + 3) / 4 * 4;
  for (std::size_t start = kHeader; start < bitmap.size(); start += row) {
    for (std::size_t x = 0; x < width; ++x) std::swap(bitmap[start + 3 * x], bitmap[start + 3 * x + 2]);
  }
  return bitmap;
}

}  // namespace

void AddSkin(SampleFiles& files) {
  const std::string folder = "texture\\유저인터페이스\\";
  for (const auto& [path, data] : files.archived) {
    for (const char* start : {"basic_interface\\titlebar_", "basic_interface\\btnbar_", "basic_interface\\sys_",
                              "colorchip", "scroll", "checkbox", "sysbox"}) {
      if (path.starts_with(folder + start)) files.loose["skin\\Frost\\" + path.substr(folder.size())] = Frozen(data);
    }
  }
}

}  // namespace art
