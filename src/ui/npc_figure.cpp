#include "ui/npc_figure.h"

#include <algorithm>
#include <climits>
#include <string>

#include "render/dc/dc.h"
#include "res/act_res.h"
#include "res/spr_res.h"
#include "ui/window.h"

bool DrawNpcFigure(UIWindow& window, const Rect& stage, std::string_view spriteName) {
  if (spriteName.empty()) return false;
  const std::string path = "npc\\" + std::string(spriteName);
  const auto* actions = CResourceCache::GetInstance().Get<CActRes>(path + ".act");
  const auto* sprite = CResourceCache::GetInstance().Get<CSprRes>(path + ".spr");
  if (!actions || !sprite) return false;

  // The layers that reach furthest left and up stand in the middle. One that is too large loses its right and its foot.
  const CActMotion& motion = actions->GetMotion(0, 0);
  Point reach{INT_MIN, INT_MIN}, origin;
  for (const CActLayer& layer : motion.layers) {
    const SprImage* image = sprite->GetImage(layer.imageType, layer.image);
    if (!image) continue;
    if (-layer.x > reach.x) {
      reach.x = -layer.x;
      origin.x = reach.x + std::max(stage.Width() - image->width, 0) / 2;
    }
    if (-layer.y > reach.y) {
      reach.y = -layer.y;
      origin.y = reach.y + std::max(stage.Height() - image->height, 0) / 2;
    }
  }
  window.m_dc->DrawActTextured(stage, *sprite, motion, origin.x, origin.y, 1);
  return reach.x != INT_MIN;
}
