#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "base/byte_reader.h"

// The machine's sound: one piece of music and a fixed number of voices for effects. Gains run from 0 to 1.
// Before OpenSound and after CloseSound all calls do nothing. Any thread may call.
namespace platform {

struct Samples {
  int rate = 0;
  std::vector<std::int16_t> values;  // one channel
};
Samples DecodeSound(ByteSpan file);  // PCM, ADPCM, MP3 and others; empty when it is no sound

enum class SoundOutput { Speakers, Memory };  // Memory: RenderSound fetches what would be heard

// Speakers are looked for in the background, also such as come later: until then nothing is heard, and the music waits.
// Rate 0 is the machine's own.
bool OpenSound(int voiceCount, int rate = 0, SoundOutput output = SoundOutput::Speakers);
void CloseSound();
std::vector<std::int16_t> RenderSound(int frames);  // left and right in turn

// One piece at a time, read from disk while it plays. Changes of volume, pauses and ends don't click.
void PlayMusic(std::string_view path, int loopCount, float gain);  // 0 loops for ever
void StopMusic();
void PauseMusic(bool isPaused);
void SetMusicGain(float gain);
bool IsMusicFinished();  // there is a piece, and it has been played to its end

// A place around the listener, along the axes of the world: y grows downwards. Only its direction counts.
struct SoundPlace {
  float x = 0, y = 0, z = 0;
};
bool PlayVoice(const Samples& sound, float gain, const SoundPlace& place = {});  // false when no voice is free
void StopVoices();
void TurnListener(float x, float z);  // the direction in which he looks

}  // namespace platform
