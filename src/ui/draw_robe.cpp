#include "data/client_context.h"
#include "data/jobs/player_sprite.h"
#include "res/act_res.h"
#include "res/spr_res.h"
#include "ui/frame_window.h"
#include "ui/sprite_layer.h"

void UIFrameWnd::DrawRobe(int job, int sex, int robe, int x, int y, bool isScaled, int action, int motion) {
  if (robe < 1) return;
  const CClientContext& context = CClientContext::GetInstance();
  const std::string spriteName = context.GetRobeSprName(job, sex, robe, false);
  const std::string actionName = context.GetRobeActName(job, sex, robe, false);
  CResourceCache& cache = CResourceCache::GetInstance();
  if (!cache.IsExist(spriteName) || !cache.IsExist(actionName)) return;
  const auto* sprite = cache.Get<CSprRes>(spriteName);
  const auto* actions = cache.Get<CActRes>(actionName);
  if (!sprite || !actions) return;
  DrawSpriteLayer(*this, x, y, *sprite, actions->GetMotion(action, motion).GetLayer(0),
                  isScaled ? GetJobSpriteScale(job) : 0);
}
