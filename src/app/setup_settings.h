#pragma once

// 0: no tip of the day when the first map has loaded.
inline int g_showTipsAtStartup = 1;

// What the player's machine has been set up for. Missing values take the defaults that fit any machine.
void ReadSetupSettings();
