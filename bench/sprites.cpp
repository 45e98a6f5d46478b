#include <cstring>
#include <vector>

#include "bench/compare.h"
#include "bench/rows.h"
#include "render/texture.h"
#include "res/spr_res.h"
#include "res/zero_runs.h"
#include "sample/formats/sprite_file.h"

// Figures of many sizes, decoded into the cells of their pages.
double DecodeSprites() {
  constexpr int kRepeats = 20, kCell = 128;
  std::vector<art::Canvas> pictures;
  for (int i = 0; i < 32; ++i) {
    const auto width = static_cast<float>(40 + i * 2), height = static_cast<float>(120 - i);
    art::Canvas& picture = pictures.emplace_back(static_cast<int>(width), static_cast<int>(height));
    picture.Relief(art::Ellipse(width / 2, height / 2, width * 0.45f, height * 0.45f),
                   art::Mottled(0xFF405080, 0xFFE0A070, 128, 16, i), width / 3);
  }
  std::vector<SprImage> images;
  for (const art::IndexedPicture& picture : MakeSprite(pictures).indexed) {
    SprImage& image = images.emplace_back();
    image.width = static_cast<std::uint16_t>(picture.width);
    image.height = static_cast<std::uint16_t>(picture.height);
    image.codedPixels = EncodeZeroRuns(picture.pixels);
  }

  Palette palette;
  palette.fill(0xFFFFFFFF);
  CTexture page(kCell, kCell, kArgb1555);
  const auto decode = [&] {
    for (int i = 0; i < kRepeats; ++i) {
      for (const SprImage& image : images) page.UploadSprite(0, 0, kCell, kCell, image, palette.data());
    }
  };
  const std::vector<std::uint32_t> source(kCell * kCell);
  std::vector<std::uint32_t> texels(kCell * kCell);
  const auto copy = [&] {
    for (int i = 0; i < kRepeats; ++i) {
      for (const SprImage& image : images) {
        for (int row = 0; row < image.height; ++row) {
          std::memcpy(&texels[row * kCell], &source[row * kCell], image.width * sizeof(std::uint32_t));
        }
      }
    }
  };
  const double ratio = CompareTimes(decode, copy);
  const bool isDecoded = page.GetTexel(images.back().width / 2, images.back().height / 2) != 0 && !page.GetTexel(0, 0);
  return isDecoded ? ratio : kFailed;
}
