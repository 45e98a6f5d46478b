#pragma once

struct SkillDelay;

// Appends it to the context's list, from which the bars draw their sweeps. Delays that are over leave the list here.
void AddSkillDelay(const SkillDelay& delay);
