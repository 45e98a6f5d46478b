#include "sample/sounds/music.h"

#include <cmath>
#include <vector>

#include "sample/formats/sound_writer.h"
#include "sample/sounds/synth.h"

namespace {

constexpr int kMusicRate = 32000;
constexpr float kBeat = 0.62f;

struct MelodyNote {
  int key;  // as on a piano: 60 is the middle C
  float beats;
};

struct Bar {
  int bass;
  int chord[3];
  std::vector<MelodyNote> melody;
};

const Bar kBars[] = {
    {43, {55, 59, 62}, {{74, 1}, {71, 0.5f}, {72, 0.5f}, {74, 1}}},  // G
    {42, {54, 57, 62}, {{69, 2}, {74, 1}}},                          // D
    {40, {55, 59, 64}, {{76, 1}, {74, 0.5f}, {72, 0.5f}, {71, 1}}},  // E minor
    {48, {55, 60, 64}, {{72, 2}, {76, 1}}},                          // C
    {43, {55, 59, 62}, {{79, 1}, {78, 0.5f}, {76, 0.5f}, {74, 1}}},
    {45, {57, 60, 64}, {{76, 1}, {72, 1}, {69, 1}}},  // A minor
    {50, {54, 57, 62}, {{74, 1}, {72, 0.5f}, {71, 0.5f}, {69, 1}}},
    {42, {54, 57, 60}, {{69, 2}, {71, 1}}},
    {43, {55, 59, 62}, {{71, 1}, {74, 1}, {79, 1}}},
    {42, {54, 57, 62}, {{78, 1.5f}, {76, 0.5f}, {74, 1}}},
    {40, {55, 59, 64}, {{76, 1}, {79, 1}, {76, 1}}},
    {47, {54, 59, 62}, {{74, 3}}},  // B minor
    {48, {55, 60, 64}, {{76, 1}, {74, 0.5f}, {72, 0.5f}, {76, 1}}},
    {43, {55, 59, 62}, {{74, 1}, {71, 1}, {67, 1}}},
    {50, {54, 57, 60}, {{72, 1}, {71, 0.5f}, {69, 0.5f}, {66, 1}}},
    {43, {55, 59, 62}, {{67, 3}}},
};

synth::Note Strike(synth::Voice voice, float beat, float seconds, int key, float level) {
  const float pitch = 440 * std::pow(2.0f, static_cast<float>(key - 69) / 12);
  return {voice, beat * kBeat, seconds, pitch, pitch, level};
}

}  // namespace

Bytes MakeMusic() {
  std::vector<synth::Note> melody, company;
  float beat = 0;
  for (const Bar& bar : kBars) {
    float place = beat;
    for (const MelodyNote& note : bar.melody) {
      melody.push_back(Strike(synth::Voice::String, place, note.beats * kBeat + 0.9f, note.key, 0.3f));
      melody.push_back(Strike(synth::Voice::Bell, place, 0.5f, note.key + 12, 0.03f));
      place += note.beats;
    }
    company.push_back(Strike(synth::Voice::String, beat, 2.2f, bar.bass, 0.3f));
    constexpr int kOrder[] = {0, 1, 2, 1, 0};
    for (int i = 0; i < 5; ++i) {
      const float half = static_cast<float>(i + 1) / 2;
      company.push_back(Strike(synth::Voice::String, beat + half, 1.1f, bar.chord[kOrder[i]], 0.11f));
    }
    beat += 3;
  }

  const std::vector<float> right = synth::Play(melody, beat * kBeat, kMusicRate);
  const std::vector<float> left = synth::Play(company, beat * kBeat, kMusicRate);
  const auto at = [](const std::vector<float>& sound, std::size_t i, float secondsAgo) {
    return sound[(i + sound.size() - static_cast<std::size_t>(secondsAgo * kMusicRate)) % sound.size()];
  };
  std::vector<float> music;
  for (std::size_t i = 0; i < left.size(); ++i) {
    // Each side hears the other a little softer, and the room answers.
    const float echo = 0.16f * at(right, i, 0.23f) + 0.08f * at(right, i, 0.41f);
    music.push_back(0.9f * left[i] + 0.65f * right[i] + echo);
    music.push_back(0.6f * left[i] + 0.9f * right[i] + 0.5f * echo + 0.1f * at(left, i, 0.31f));
  }
  return MakeSoundFile(music, 2, kMusicRate, SoundFormat::Mp3);
}
