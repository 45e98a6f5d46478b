#pragma once

#include "sample/paint/canvas.h"

namespace art {

// A view over hills and water under some sky: what waiting players look at.
struct Scene {
  Color skyTop, skyLow;  // above, and at the horizon
  Color light;           // of the sun or the moon
  Vec2 sun;              // parts of the picture's size
  float sunSize;         // in pixels
  Color land;            // of the nearest hills; far ones fade into the sky
  int seed;
  bool hasStars = false, hasWindows = false, hasSnow = false;
};

Canvas PaintScenery(const Scene& scene, int width, int height);

}  // namespace art
