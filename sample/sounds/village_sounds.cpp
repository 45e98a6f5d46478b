#include "sample/sounds/village_sounds.h"

#include "sample/formats/sound_writer.h"
#include "sample/sounds/synth.h"

using synth::Note;
using enum synth::Voice;

namespace {

constexpr Note kPond[] = {{Noise, 0, 1.2f, 500, 250, 0.35f},
                          {Noise, 0.9f, 1.4f, 350, 600, 0.3f},
                          {Noise, 1.9f, 0.8f, 700, 300, 0.2f},
                          {Bell, 1.3f, 0.12f, 900, 1300, 0.06f}};

// Three of them answer each other.
constexpr Note kBirds[] = {
    {Sine, 0.1f, 0.09f, 3000, 3700, 0.3f},  {Sine, 0.24f, 0.09f, 3000, 3700, 0.3f},
    {Sine, 0.38f, 0.12f, 3200, 2600, 0.3f}, {Sine, 0.95f, 0.2f, 2400, 2000, 0.25f},
    {Sine, 1.2f, 0.2f, 2500, 2000, 0.25f},  {Sine, 1.75f, 0.05f, 3900, 4300, 0.2f},
    {Sine, 1.83f, 0.05f, 3900, 4300, 0.2f}, {Sine, 1.91f, 0.05f, 3900, 4300, 0.2f},
    {Sine, 1.99f, 0.08f, 4200, 3500, 0.2f},
};

constexpr Note kMill[] = {{Reed, 0.1f, 0.7f, 88, 97, 0.2f},
                          {Reed, 0.9f, 0.5f, 104, 92, 0.14f},
                          {Noise, 0, 1.6f, 200, 450, 0.25f},
                          {Noise, 1.1f, 0.9f, 450, 180, 0.2f}};

}  // namespace

void AddVillageSounds(SampleFiles& files) {
  const auto add = [&](const char* name, std::span<const Note> notes, float seconds) {
    files.Add(std::string("wav\\sample\\") + name + ".wav",
              MakeSoundFile(synth::Play(notes, seconds), 1, synth::kRate, SoundFormat::Pcm));
  };
  add("pond", kPond, 2.8f);
  add("birds", kBirds, 2.4f);
  std::vector<Note> crickets;  // three chirps of four pulses
  for (int i = 0; i < 12; ++i) {
    crickets.push_back(
        {Sine, static_cast<float>(i / 4) * 0.55f + static_cast<float>(i % 4) * 0.045f, 0.035f, 4300, 4200, 0.12f});
  }
  add("crickets", crickets, 1.6f);
  add("mill", kMill, 2);
}
