#include "sample/figures/ground_items.h"

#include "sample/alias.h"
#include "sample/figures/doll_files.h"

namespace art {
namespace {

// A BMP file as WriteBmp makes it, with 24 bits.
Canvas ReadPicture(const Bytes& data) {
  ByteReader in(data);
  in.Skip(18);
  const int width = in.I32(), height = in.I32();
  in.Skip(28);
  Canvas picture(width, height);
  for (int y = height - 1; y >= 0; --y) {
    for (int x = 0; x < width; ++x) {
      const Color blue = in.U8(), green = in.U8(), red = in.U8(), color = red << 16 | green << 8 | blue;
      if (color != 0xFF00FF) picture.Set(x, y, 0xFF000000 | color);
    }
    in.Skip((4 - width * 3 % 4) % 4);
  }
  return picture;
}

}  // namespace

void AddGroundItems(SampleFiles& files) {
  const std::string folder = "texture\\유저인터페이스\\item\\";
  std::vector<std::pair<std::string, Canvas>> items;
  for (auto file = files.archived.lower_bound(folder); file != files.archived.end(); ++file) {
    const auto& [path, data] = *file;
    if (!path.starts_with(folder)) break;
    if (path.ends_with(".bmp")) {
      items.emplace_back(path.substr(folder.size(), path.size() - folder.size() - 4), ReadPicture(data));
    }
  }
  for (const auto& [name, picture] : items) {
    SpriteFile sprite;
    sprite.trueColor = {picture};
    ActionFile actions;
    CActMotion& motion = actions.actions.emplace_back().emplace_back();
    motion.event = -1;
    motion.layers.emplace_back().y = -picture.Height() / 3;
    motion.layers[0].imageType = 1;
    AddSprite(files, "아이템\\" + name, sprite, actions);
  }
  // What is dragged without a sprite of its own.
  for (const std::string ending : {".spr", ".act"}) {
    AddAlias(files, "아이템\\am_berserkpitcher" + ending, "아이템\\상자" + ending);
  }
}

}  // namespace art
