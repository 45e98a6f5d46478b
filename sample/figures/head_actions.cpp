#include "sample/figures/heads.h"
#include "sample/figures/person.h"

namespace art {

Joint GetNeck(HeadMood mood) { return mood == HeadMood::Lying ? Joint::Turned({}, -88) : Joint{}; }

ActionFile MakeHeadActions(const DollSprite& sprite, const HeadViews& views, int layer) {
  constexpr int kStand = 0, kSit = 2, kHurt = 6, kFrozen = 7;
  constexpr int kLooks[] = {0, 1, 7};  // who stands or sits can look to both sides
  ActionFile actions;
  const std::span<const Act> acts = GetPlayerActs();
  for (int group = 0; group < static_cast<int>(acts.size()); ++group) {
    for (int direction = 0; direction < 8; ++direction) {
      CActAction& action = actions.actions.emplace_back();
      for (int frame = 0; frame < acts[group].FrameCount(); ++frame) {
        const bool isLying = acts[group].poses[acts[group].PoseAt(frame)].isLying;
        const HeadMood mood = isLying                              ? HeadMood::Lying
                              : group == kHurt || group == kFrozen ? HeadMood::Hurt
                                                                   : HeadMood::Awake;
        const int look = group == kStand || group == kSit ? kLooks[frame] : 0;
        CActMotion motion = sprite.Show(views[static_cast<int>(mood)], (direction + look) % 8);
        CActLayer nothing;
        nothing.image = -1;
        motion.layers.insert(motion.layers.begin(), layer, nothing);
        motion.layerCount = layer + 1;
        motion.attachPoints = {{}};
        action.push_back(std::move(motion));
      }
      actions.delays.push_back(acts[group].delay);
    }
  }
  return actions;
}

}  // namespace art
