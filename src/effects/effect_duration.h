#pragma once

// The length of those that are meant for ever. Most of them start again before it is up.
inline constexpr int kEndlessEffect = 99999999;

// How many frames an effect lives unless something ends it.
int GetEffectDuration(int effectId);
