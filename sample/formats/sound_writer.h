#pragma once

#include <span>

#include "base/byte_reader.h"

enum class SoundFormat { Pcm, ImaAdpcm, MsAdpcm, Mp3 };

// A sound file of samples from -1 to 1; with two channels left and right in turn.
Bytes MakeSoundFile(std::span<const float> samples, int channels, int rate, SoundFormat format);
