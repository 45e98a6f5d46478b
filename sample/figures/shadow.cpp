#include "sample/figures/shadow.h"

#include "sample/formats/sprite_file.h"

void AddShadow(SampleFiles& files) {
  SpriteFile sprite;
  sprite.trueColor.push_back(art::Canvas(48, 24).Fill(art::Ellipse(24, 12, 18, 7), 0x70000000, 9));
  CActLayer layer;
  layer.imageType = 1;
  CActMotion motion;
  motion.layers = {layer};
  motion.layerCount = 1;
  motion.event = -1;
  ActionFile file;
  file.actions = {{motion}};
  files.Add("sprite\\shadow.spr", WriteSprite(sprite));
  files.Add("sprite\\shadow.act", WriteActions(file, sprite));
}
