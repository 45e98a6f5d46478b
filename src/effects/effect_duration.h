#pragma once

// How many frames an effect lives unless something ends it.
int GetEffectDuration(int effectId);
