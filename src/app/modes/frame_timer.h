#pragma once

#include <cstdint>

// The world advances in ticks of a fixed length.
inline int g_isFixedStep = 1;     // off: one tick a frame
inline int g_worldTickCount = 0;  // of the game's last frame

void ResetFrameTimer();
void SetFrameRate(int framesPerSecond);
std::uint32_t GetFrameTicks();  // whole ticks since the last call
// Sleeps for what the last frame has left of a tick: effects and the camera count frames, and not every display paces.
void PaceFrame();
inline bool IsFrameDrawTime() { return true; }
