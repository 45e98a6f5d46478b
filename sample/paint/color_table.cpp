#include "sample/paint/color_table.h"

#include <algorithm>
#include <unordered_map>

namespace art {
namespace {

constexpr int kShifts[] = {16, 8, 0};

int Part(Color color, int shift) { return static_cast<int>(color >> shift & 0xFF); }

// Sprites are shown with five bits a channel, so finer differences are not worth an entry.
Color Coarse(Color color) { return color & 0xF8F8F8; }

struct Used {
  Color color;
  int count;
};

struct Group {
  std::vector<Used> colors;

  // How far the colours lie apart, and in which channel they do most.
  int Spread(int& shift) const {
    int widest = -1;
    for (int s : kShifts) {
      auto order = [s](const Used& a, const Used& b) { return Part(a.color, s) < Part(b.color, s); };
      const auto [low, high] = std::minmax_element(colors.begin(), colors.end(), order);
      const int width = Part(high->color, s) - Part(low->color, s);
      if (width > widest) {
        widest = width;
        shift = s;
      }
    }
    return widest;
  }
  Color Average() const {
    Color out = 0xFF000000;
    for (int shift : kShifts) {
      std::int64_t sum = 0, count = 0;
      for (const Used& used : colors) {
        sum += std::int64_t{Part(used.color, shift)} * used.count;
        count += used.count;
      }
      out |= static_cast<Color>(sum / count) << shift;
    }
    return out;
  }
};

}  // namespace

ColorTable MakeColorTable(std::span<const Canvas> pictures) {
  std::unordered_map<Color, int> counts;
  for (const Canvas& picture : pictures) {
    for (Color pixel : picture.Pixels()) {
      if (pixel >> 24 >= 128) ++counts[Coarse(pixel)];
    }
  }
  ColorTable table;
  table.fill(kBlack);
  table[0] = 0xFFFF00FF;
  if (counts.empty()) return table;

  std::vector<Group> groups(1);
  for (const auto& [color, count] : counts) groups[0].colors.push_back({color, count});
  std::sort(groups[0].colors.begin(), groups[0].colors.end(),
            [](const Used& a, const Used& b) { return a.color < b.color; });
  while (groups.size() < table.size() - 1) {
    int widest = 0, shift = 0, chosen = -1;
    for (std::size_t i = 0; i < groups.size(); ++i) {
      int s = 0;
      const int spread = groups[i].Spread(s);
      if (spread > widest) {
        widest = spread;
        shift = s;
        chosen = static_cast<int>(i);
      }
    }
    if (chosen < 0) break;
    std::vector<Used>& colors = groups[chosen].colors;
    std::stable_sort(colors.begin(), colors.end(),
                     [shift](const Used& a, const Used& b) { return Part(a.color, shift) < Part(b.color, shift); });
    Group upper;
    const auto middle = colors.begin() + static_cast<std::ptrdiff_t>(colors.size() / 2);
    upper.colors.assign(middle, colors.end());
    colors.erase(middle, colors.end());
    groups.push_back(std::move(upper));
  }
  for (std::size_t i = 0; i < groups.size(); ++i) table[i + 1] = groups[i].Average();
  return table;
}

IndexedPicture ToIndexed(const Canvas& picture, const ColorTable& colors) {
  IndexedPicture out{picture.Width(), picture.Height(), {}};
  std::unordered_map<Color, std::uint8_t> known;
  for (Color pixel : picture.Pixels()) {
    if (pixel >> 24 < 128) {
      out.pixels.push_back(0);
      continue;
    }
    const auto [place, isNew] = known.try_emplace(Coarse(pixel));
    if (isNew) {
      int nearest = 1 << 30;
      for (int i = 1; i < 256; ++i) {
        int distance = 0;
        for (int shift : kShifts) {
          const int difference = Part(pixel, shift) - Part(colors[i], shift);
          distance += difference * difference;
        }
        if (distance < nearest) {
          nearest = distance;
          place->second = static_cast<std::uint8_t>(i);
        }
      }
    }
    out.pixels.push_back(place->second);
  }
  return out;
}

}  // namespace art
