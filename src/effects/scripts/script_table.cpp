#include "effects/scripts/script_table.h"

#include <algorithm>
#include <array>

#include "base/errors.h"
#include "base/text.h"
#include "effects/scripts/fx.h"

namespace {

constexpr short kUngatedEffects[] = {
    25,  37,  49,  51,  52,  53,  147, 152, 200, 201, 202, 203, 228, 254, 312, 313, 320, 325, 328, 362, 397,
    398, 418, 436, 437, 438, 441, 454, 467, 468, 469, 470, 471, 472, 473, 488, 489, 490, 503, 504, 506, 523,
    524, 525, 526, 527, 528, 529, 530, 531, 532, 533, 534, 535, 536, 590, 603, 629, 678, 679, 680, 755, 757,
    788, 789, 790, 826, 833, 837, 850, 861, 865, 867, 871, 873, 875, 877, 881, 911, 920, 932, 940};

const fx::Script* FindScript(int effectId) {
  static const auto byId = [] {
    std::array<const fx::Script*, kEffectScriptCount> table{};
#define EFFECT_SCRIPTS(theme) \
  for (const fx::Script& row : fx::theme()) table.at(row.id) = &row;
#include "effects/scripts/themes.inc"
#undef EFFECT_SCRIPTS
    return table;
  }();
  return static_cast<std::size_t>(effectId) < byId.size() ? byId[effectId] : nullptr;
}

// The other effects live out their time, whatever their scripts answer.
bool HeedsVerdict(int effectId) { return effectId < 300 || (effectId > 373 && effectId < 491); }

}  // namespace

bool HasEffectScript(int effectId) { return FindScript(effectId); }

bool RunEffectScript(CQrvEffect& effect) {
  const int id = effect.m_effectId;
  if (id == 19 || id == 243) {
    ShowErrorMessage(FormatToString("Invalid Effect Id %d", id));
    return false;
  }
  const fx::Script* script = FindScript(id);
  fx::Fx step(effect);
  step.PlayCues();
  return !script || script->run(step) || !HeedsVerdict(id);
}

bool IsUngatedEffect(int effectId) { return std::ranges::binary_search(kUngatedEffects, effectId); }
