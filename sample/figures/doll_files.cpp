#include "sample/figures/doll_files.h"

namespace art {

void AddSprite(SampleFiles& files, const std::string& name, const SpriteFile& sprite, const ActionFile& actions) {
  files.Add("sprite\\" + name + ".spr", WriteSprite(sprite));
  files.Add("sprite\\" + name + ".act", WriteActions(actions, sprite));
}

}  // namespace art
