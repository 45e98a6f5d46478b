#pragma once

#include <cstdint>

// 0 to 32767, one stream for the whole client. The order of draws matters: one draw a statement.
int GameRand();
void SeedGameRand(std::uint32_t seed);
