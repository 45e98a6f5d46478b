#pragma once

class CQrvEffect;

inline constexpr int kEffectScriptCount = 1021;

bool HasEffectScript(int effectId);
bool RunEffectScript(CQrvEffect& effect);  // false ends the effect

// These count frames also when no tick is due.
bool IsUngatedEffect(int effectId);
