#include "sample/sounds/synth.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <numbers>

namespace synth {
namespace {

constexpr float kTurn = 2 * std::numbers::pi_v<float>;
constexpr std::size_t kStep = 64;  // pitch and loudness are worked out anew after so many samples

struct Partial {
  float pitch, level, decay;
};

constexpr Partial kSine[] = {{1, 1, 4}};
constexpr Partial kBell[] = {{1, 0.6f, 4}, {2, 0.2f, 5}, {2.76f, 0.25f, 7}, {5.4f, 0.1f, 12}};
constexpr Partial kString[] = {{1, 0.55f, 4}, {2, 0.25f, 6}, {3, 0.12f, 8}, {4, 0.06f, 11}, {5, 0.03f, 14}};
constexpr Partial kReed[] = {{1, 0.5f, 1.5f}, {2, 0.12f, 1.5f}, {3, 0.2f, 2}, {5, 0.06f, 2}};

std::span<const Partial> GetPartials(Voice voice) {
  switch (voice) {
    case Voice::Bell:
      return kBell;
    case Voice::String:
      return kString;
    case Voice::Reed:
      return kReed;
    default:
      return kSine;
  }
}

// Begins and ends in silence, so that nothing clicks.
float GetLoudness(const Note& note, float time, float decay) {
  const float way = std::min(time / note.length, 1.0f);
  return note.level * std::min(time / 0.004f, 1.0f) * std::exp(-decay * way) * std::min((1 - way) * 8, 1.0f);
}

float GetPitch(const Note& note, float time) { return note.from * std::pow(note.to / note.from, time / note.length); }

// Calls make(pitch) for each few samples and lets the function that it returns make them.
template <class Make>
void Render(std::vector<float>& sound, const Note& note, float decay, int rate, Make make) {
  const auto toSamples = [rate](float seconds) { return static_cast<std::size_t>(seconds * static_cast<float>(rate)); };
  const std::size_t first = toSamples(note.start), count = toSamples(note.length);
  for (std::size_t i = 0; i < count; i += kStep) {
    const float time = static_cast<float>(i) / static_cast<float>(rate);
    const float nextTime = static_cast<float>(i + kStep) / static_cast<float>(rate);
    float loudness = GetLoudness(note, time, decay);
    const float rise = (GetLoudness(note, nextTime, decay) - loudness) / kStep;
    auto next = make(GetPitch(note, time));
    for (std::size_t k = 0; k < std::min(kStep, count - i); ++k, loudness += rise) {
      sound[(first + i + k) % sound.size()] += loudness * next();
    }
  }
}

void RenderPartial(std::vector<float>& sound, const Note& note, const Partial& partial, int rate) {
  if (std::max(note.from, note.to) * partial.pitch * 2.2f > static_cast<float>(rate)) return;
  Note part = note;
  part.level *= partial.level;
  float x = 1, y = 0;  // a point that runs round a circle
  Render(sound, part, partial.decay, rate, [&](float pitch) {
    const float angle = kTurn * pitch * partial.pitch / static_cast<float>(rate);
    const float size = std::hypot(x, y);
    x /= size;
    y /= size;
    return [&x, &y, c = std::cos(angle), s = std::sin(angle)] {
      const float before = x;
      x = x * c - y * s;
      y = before * s + y * c;
      return y;
    };
  });
}

void RenderNoise(std::vector<float>& sound, const Note& note, int rate) {
  std::uint32_t state = 1;
  float low = 0;
  Render(sound, note, 4, rate, [&](float brightness) {
    const float share = 1 - std::exp(-kTurn * brightness / static_cast<float>(rate));
    return [&state, &low, share, level = 0.5f / std::sqrt(share)] {  // equally loud, bright or dull
      state = state * 1664525u + 1013904223u;
      low += share * (static_cast<float>(state >> 8) / 8388608.0f - 1 - low);
      return low * level;
    };
  });
}

}  // namespace

std::vector<float> Play(std::span<const Note> notes, float seconds, int rate) {
  std::vector<float> sound(static_cast<std::size_t>(seconds * static_cast<float>(rate)));
  for (const Note& note : notes) {
    if (note.voice == Voice::Noise) {
      RenderNoise(sound, note, rate);
      continue;
    }
    for (const Partial& partial : GetPartials(note.voice)) RenderPartial(sound, note, partial, rate);
  }
  for (float& sample : sound) sample = std::tanh(sample);  // loud places are rounded off, not cut
  return sound;
}

}  // namespace synth
