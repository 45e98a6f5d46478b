#pragma once

#include <span>
#include <vector>

// Makes sounds out of short notes.
namespace synth {

enum class Voice { Sine, Bell, String, Reed, Noise };

struct Note {
  Voice voice;
  float start, length;  // seconds
  float from, to;       // the pitch glides, in hertz; of noise: how bright it is
  float level;
};

constexpr int kRate = 22050;

// All notes together. What rings past the end comes in at the start again, as if the sound had been played before.
std::vector<float> Play(std::span<const Note> notes, float seconds, int rate = kRate);

}  // namespace synth
