#include "sample/sounds/sounds.h"

#include <string>
#include <vector>

#include "base/text.h"
#include "sample/alias.h"
#include "sample/formats/sound_writer.h"
#include "sample/sounds/music.h"
#include "sample/sounds/synth.h"

namespace {

using synth::Note;
using synth::Voice;

struct Sound {
  const char* name;
  float seconds;
  std::vector<Note> notes;
};

const Sound kSounds[] = {
    {"step", 0.12f, {{Voice::Noise, 0, 0.05f, 1100, 300, 0.3f}, {Voice::Sine, 0, 0.1f, 120, 70, 0.25f}}},
    {"hit_fist", 0.16f, {{Voice::Noise, 0, 0.09f, 1400, 300, 0.7f}, {Voice::Sine, 0, 0.14f, 190, 70, 0.7f}}},
    {"hit_mace",
     0.22f,
     {{Voice::Noise, 0, 0.06f, 2600, 600, 0.5f},
      {Voice::Sine, 0, 0.2f, 130, 55, 0.9f},
      {Voice::String, 0, 0.12f, 310, 240, 0.25f}}},
    {"hit_blade",
     0.24f,
     {{Voice::Noise, 0, 0.1f, 5000, 2000, 0.45f},
      {Voice::Bell, 0.02f, 0.2f, 1850, 1700, 0.16f},
      {Voice::Sine, 0.01f, 0.12f, 240, 90, 0.5f}}},
    {"hit_cloth", 0.14f, {{Voice::Noise, 0, 0.12f, 900, 250, 0.6f}}},
    {"hit_wood",
     0.16f,
     {{Voice::Noise, 0, 0.03f, 3000, 1000, 0.35f},
      {Voice::Sine, 0, 0.14f, 420, 300, 0.5f},
      {Voice::Sine, 0, 0.1f, 910, 700, 0.2f}}},
    {"hit_metal",
     0.4f,
     {{Voice::Noise, 0, 0.02f, 6000, 3000, 0.3f},
      {Voice::Bell, 0, 0.38f, 1250, 1230, 0.25f},
      {Voice::Bell, 0.005f, 0.25f, 2130, 2110, 0.12f}}},
    {"fire", 0.8f, {{Voice::Noise, 0, 0.75f, 500, 2200, 0.45f}, {Voice::Noise, 0.05f, 0.5f, 180, 90, 0.8f}}},
    {"ice",
     0.7f,
     {{Voice::Bell, 0, 0.5f, 2900, 2850, 0.14f},
      {Voice::Bell, 0.06f, 0.5f, 3600, 3550, 0.11f},
      {Voice::Bell, 0.13f, 0.5f, 2400, 2380, 0.12f},
      {Voice::Noise, 0, 0.2f, 7000, 3000, 0.25f}}},
    {"thunder", 0.9f, {{Voice::Noise, 0, 0.12f, 8000, 1500, 0.8f}, {Voice::Noise, 0.08f, 0.8f, 350, 80, 0.9f}}},
    {"water",
     0.6f,
     {{Voice::Sine, 0, 0.12f, 380, 900, 0.3f},
      {Voice::Sine, 0.13f, 0.1f, 520, 1200, 0.25f},
      {Voice::Sine, 0.26f, 0.14f, 330, 780, 0.3f},
      {Voice::Noise, 0, 0.55f, 900, 500, 0.25f}}},
    {"earth",
     0.8f,
     {{Voice::Noise, 0, 0.75f, 160, 70, 1},
      {Voice::Noise, 0.02f, 0.15f, 1200, 300, 0.4f},
      {Voice::Sine, 0, 0.6f, 70, 38, 0.6f}}},
    {"holy",
     1.3f,
     {{Voice::Bell, 0, 1.2f, 784, 784, 0.2f},
      {Voice::Bell, 0.1f, 1.1f, 988, 988, 0.17f},
      {Voice::Bell, 0.2f, 1, 1175, 1175, 0.15f},
      {Voice::Bell, 0.32f, 0.95f, 1568, 1568, 0.12f}}},
    {"heal",
     0.9f,
     {{Voice::Sine, 0, 0.3f, 660, 670, 0.22f},
      {Voice::Sine, 0.12f, 0.35f, 880, 890, 0.22f},
      {Voice::Sine, 0.26f, 0.6f, 1320, 1330, 0.2f}}},
    {"up",
     0.6f,
     {{Voice::String, 0, 0.2f, 392, 396, 0.3f},
      {Voice::String, 0.1f, 0.2f, 523, 528, 0.3f},
      {Voice::String, 0.2f, 0.38f, 784, 790, 0.32f}}},
    {"down", 0.7f, {{Voice::Reed, 0, 0.3f, 330, 290, 0.22f}, {Voice::Reed, 0.16f, 0.5f, 247, 165, 0.25f}}},
    {"magic",
     0.8f,
     {{Voice::Sine, 0, 0.7f, 300, 1100, 0.22f},
      {Voice::Bell, 0.25f, 0.5f, 1400, 1900, 0.1f},
      {Voice::Noise, 0, 0.6f, 800, 4000, 0.16f}}},
    {"song",
     1.6f,
     {{Voice::String, 0, 0.6f, 392, 392, 0.3f},
      {Voice::String, 0.25f, 0.6f, 494, 494, 0.3f},
      {Voice::String, 0.5f, 0.6f, 587, 587, 0.3f},
      {Voice::String, 0.75f, 0.85f, 784, 784, 0.32f}}},
    {"gun", 0.35f, {{Voice::Noise, 0, 0.05f, 9000, 3000, 0.8f}, {Voice::Noise, 0.01f, 0.3f, 700, 120, 0.8f}}},
    {"beast", 0.7f, {{Voice::Reed, 0, 0.65f, 150, 95, 0.4f}, {Voice::Noise, 0, 0.6f, 700, 300, 0.3f}}},
    {"coin", 0.45f, {{Voice::Bell, 0, 0.2f, 2100, 2100, 0.18f}, {Voice::Bell, 0.07f, 0.36f, 2800, 2800, 0.2f}}},
    {"level_up",
     1.8f,
     {{Voice::String, 0, 0.3f, 523, 523, 0.3f},
      {Voice::String, 0.15f, 0.3f, 659, 659, 0.3f},
      {Voice::String, 0.3f, 0.3f, 784, 784, 0.3f},
      {Voice::String, 0.45f, 1.3f, 1047, 1047, 0.34f},
      {Voice::Bell, 0.45f, 1.3f, 1568, 1568, 0.12f},
      {Voice::String, 0.45f, 1.2f, 523, 523, 0.2f}}},
    {"notice", 0.9f, {{Voice::Bell, 0, 0.5f, 880, 880, 0.22f}, {Voice::Bell, 0.18f, 0.7f, 1109, 1109, 0.22f}}},
};

struct SoundNames {
  const char* sound;
  const char* names;  // parted by bars
  const char* effectNames;
};
constexpr SoundNames kSoundNames[] = {
#include "sample/texts/sound_names.inc"
};

Bytes Make(std::span<const Note> notes, float seconds) {
  return MakeSoundFile(synth::Play(notes, seconds), 1, synth::kRate, SoundFormat::Pcm);
}

void AddNames(SampleFiles& files, const std::string& folder, std::string_view names, const std::string& file) {
  while (!names.empty()) {
    const std::size_t end = std::min(names.find('|'), names.size());
    AddAlias(files, folder + std::string(names.substr(0, end)) + ".wav", file);
    names.remove_prefix(std::min(end + 1, names.size()));
  }
}

}  // namespace

void AddSounds(SampleFiles& files) {
  const Note click[] = {{Voice::Noise, 0, 0.02f, 3000, 1000, 0.25f}, {Voice::Sine, 0, 0.06f, 1150, 700, 0.35f}};
  files.Add("wav\\버튼소리.wav", Make(click, 0.07f));
  const Note call[] = {{Voice::Bell, 0, 0.5f, 1319, 1319, 0.2f}, {Voice::Bell, 0.12f, 0.7f, 1760, 1760, 0.2f}};
  files.loose["bgm\\Msg_NewMsg.wav"] = Make(call, 0.85f);
  for (const Sound& sound : kSounds) {
    files.Add(std::string("wav\\sample\\") + sound.name + ".wav", Make(sound.notes, sound.seconds));
  }
  for (const SoundNames& row : kSoundNames) {
    const std::string file = std::string("sample\\") + row.sound + ".wav";
    AddNames(files, "", row.names, file);
    AddNames(files, "effect\\", row.effectNames, file);
  }
  files.loose["bgm\\01.mp3"] = MakeMusic();
}
