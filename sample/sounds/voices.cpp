#include "sample/sounds/voices.h"

#include "sample/formats/sound_writer.h"
#include "sample/sounds/synth.h"

namespace {

using synth::Note;
using synth::Voice;

struct Throat {
  std::string_view name;
  Voice voice;
  float pitch;
};
constexpr Throat kThroats[] = {
    {"mossback", Voice::Reed, 130}, {"acornling", Voice::String, 640}, {"pondhopper", Voice::Reed, 92},
    {"puffcap", Voice::Sine, 300},  {"thistlebee", Voice::Reed, 350},  {"snapweed", Voice::Noise, 900},
    {"pup", Voice::String, 410},
};

}  // namespace

void AddVoices(SampleFiles& files) {
  for (const auto& [name, voice, pitch] : kThroats) {
    const std::vector<Note> cries[] = {
        {{voice, 0, 0.13f, pitch, pitch * 1.3f, 0.3f}, {voice, 0.1f, 0.1f, pitch * 1.3f, pitch * 0.9f, 0.25f}},
        {{voice, 0, 0.18f, pitch * 1.6f, pitch * 0.9f, 0.3f}},
        {{voice, 0, 0.3f, pitch * 1.3f, pitch * 0.8f, 0.3f}, {voice, 0.24f, 0.4f, pitch, pitch * 0.4f, 0.25f}},
    };
    const std::vector<std::string> sounds = GetCries(name);
    for (const Cry cry : {kStrikes, kIsHurt, kFalls}) {
      constexpr float kLongest = 0.7f;
      const std::vector<float> samples = synth::Play(cries[cry], kLongest);
      files.Add("wav\\" + sounds[cry], MakeSoundFile(samples, 1, synth::kRate, SoundFormat::Pcm));
    }
  }
}

std::vector<std::string> GetCries(std::string_view voice) {
  std::vector<std::string> sounds;
  for (const char* cry : {"strikes", "hurt", "falls"})
    sounds.push_back("sample\\" + std::string(voice) + "_" + cry + ".wav");
  return sounds;
}
