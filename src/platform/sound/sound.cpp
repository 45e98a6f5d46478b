#include "platform/sound/sound.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include <algorithm>
#include <chrono>
#include <condition_variable>
#include <memory>
#include <mutex>
#include <thread>

#include "base/log.h"
#include "platform/sound/music_stream.h"

namespace platform {
namespace {

constexpr std::chrono::milliseconds kTick(20);
constexpr int kSilentRate = 44100;

std::mutex g_lock;  // guards the mixer and whether there is one

class Mixer {
 public:
  ~Mixer();
  bool Open(int voiceCount, int rate, SoundOutput output);
  std::vector<std::int16_t> Render(int frames);

  void PlayMusic(std::string_view path, int loopCount, float gain);
  void StopMusic();
  MusicStream* GetMusic() const { return music_.get(); }
  bool PlayVoice(const Samples& sound, float gain, const SoundPlace& place);
  void StopVoices();

 private:
  struct Voice {
    ALuint source = 0, buffer = 0;
    int endTicks = 0;
  };
  bool OpenDevice(int rate, SoundOutput output);
  void Tick();
  void Run(const std::stop_token& stop);

  ALCdevice* device_ = nullptr;
  ALCcontext* context_ = nullptr;
  int rate_ = 0;
  bool isSilent_ = false;  // nobody takes what is played: it has to be fetched so that sounds end
  std::vector<Voice> voices_;
  std::unique_ptr<MusicStream> music_;
  std::vector<std::unique_ptr<MusicStream>> endingMusic_;
  std::condition_variable_any isStopping_;
  std::jthread thread_;
};

template <class Function>
Function GetFunction(const char* name) {
  return reinterpret_cast<Function>(alcGetProcAddress(nullptr, name));
}

bool Mixer::OpenDevice(int rate, SoundOutput output) {
  const ALCint wanted[] = {rate > 0 ? ALC_FREQUENCY : 0, rate, 0};
  if (output == SoundOutput::Speakers) {
    device_ = alcOpenDevice(nullptr);
    if (device_) context_ = alcCreateContext(device_, wanted);
    if (context_) return true;
    if (device_) alcCloseDevice(device_);
    LogLine("There is no sound device: playing in silence");
  }
  const auto openMemory = GetFunction<LPALCLOOPBACKOPENDEVICESOFT>("alcLoopbackOpenDeviceSOFT");
  device_ = openMemory ? openMemory(nullptr) : nullptr;
  if (!device_) return false;
  rate_ = rate > 0 ? rate : kSilentRate;
  isSilent_ = output == SoundOutput::Speakers;
  const ALCint format[] = {
      ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT, ALC_SHORT_SOFT, ALC_FREQUENCY, rate_, 0};
  context_ = alcCreateContext(device_, format);
  return context_ != nullptr;
}

bool Mixer::Open(int voiceCount, int rate, SoundOutput output) {
  if (!OpenDevice(rate, output)) return false;
  alcMakeContextCurrent(context_);
  for (int i = 0; i < voiceCount; ++i) {
    Voice voice;
    alGenSources(1, &voice.source);
    if (alGetError() != AL_NO_ERROR) break;
    alGenBuffers(1, &voice.buffer);
    alSourcef(voice.source, AL_ROLLOFF_FACTOR, 0);
    voices_.push_back(voice);
  }
  if (output == SoundOutput::Speakers) thread_ = std::jthread([this](const std::stop_token& stop) { Run(stop); });
  return true;
}

Mixer::~Mixer() {
  if (thread_.joinable()) {
    thread_.request_stop();
    thread_.join();
  }
  if (context_) {
    music_.reset();
    endingMusic_.clear();
    for (const Voice& voice : voices_) {
      alDeleteSources(1, &voice.source);
      alDeleteBuffers(1, &voice.buffer);
    }
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(context_);
  }
  if (device_) alcCloseDevice(device_);
}

void Mixer::Run(const std::stop_token& stop) {
  const auto start = std::chrono::steady_clock::now();
  std::int64_t rendered = 0;
  std::unique_lock guard(g_lock);
  while (!isStopping_.wait_for(guard, stop, kTick, [&] { return stop.stop_requested(); })) {
    if (!isSilent_) {
      Tick();
      continue;
    }
    const std::chrono::duration<double> time = std::chrono::steady_clock::now() - start;
    const auto due = static_cast<std::int64_t>(time.count() * rate_);
    Render(static_cast<int>(std::min<std::int64_t>(due - rendered, rate_)));
    rendered = due;
  }
}

void Mixer::Tick() {
  if (music_) music_->Tick();
  std::erase_if(endingMusic_, [](const auto& music) { return !music->Tick(); });
  for (Voice& voice : voices_) {
    if (voice.endTicks > 0 && --voice.endTicks == 0) alSourceStop(voice.source);
  }
}

std::vector<std::int16_t> Mixer::Render(int frames) {
  static const auto render = GetFunction<LPALCRENDERSAMPLESSOFT>("alcRenderSamplesSOFT");
  std::vector<std::int16_t> samples(static_cast<std::size_t>(frames) * 2);
  const int tickFrames = rate_ / 50;
  for (int done = 0; done < frames; done += tickFrames) {
    Tick();
    render(device_, samples.data() + static_cast<std::size_t>(done) * 2, std::min(tickFrames, frames - done));
  }
  return samples;
}

void Mixer::PlayMusic(std::string_view path, int loopCount, float gain) {
  StopMusic();
  music_ = std::make_unique<MusicStream>(path, loopCount, gain);
  if (!music_->IsOpen()) music_.reset();
}

void Mixer::StopMusic() {
  if (!music_) return;
  music_->End();
  endingMusic_.push_back(std::move(music_));
}

bool Mixer::PlayVoice(const Samples& sound, float gain, const SoundPlace& place) {
  if (sound.values.empty()) return false;
  const auto voice = std::find_if(voices_.begin(), voices_.end(), [](const Voice& each) {
    ALint state = 0;
    alGetSourcei(each.source, AL_SOURCE_STATE, &state);
    return state != AL_PLAYING;
  });
  if (voice == voices_.end()) return false;
  voice->endTicks = 0;
  alSourcei(voice->source, AL_BUFFER, 0);
  alBufferData(voice->buffer, AL_FORMAT_MONO16, sound.values.data(),
               static_cast<ALsizei>(sound.values.size() * sizeof sound.values[0]), sound.rate);
  alSourcei(voice->source, AL_BUFFER, static_cast<ALint>(voice->buffer));
  alSourcef(voice->source, AL_GAIN, gain);
  alSource3f(voice->source, AL_POSITION, place.x, -place.y, -place.z);
  alSourcePlay(voice->source);
  return true;
}

void Mixer::StopVoices() {
  for (Voice& voice : voices_) {
    alSourcef(voice.source, AL_GAIN, 0);
    voice.endTicks = 3;  // a sudden stop would click
  }
}

std::unique_ptr<Mixer> g_mixer;

// What `action` does with the mixer; nothing when there is none.
template <class Action>
auto WithMixer(Action action) {
  const std::lock_guard guard(g_lock);
  return g_mixer ? action(*g_mixer) : decltype(action(*g_mixer))();
}

template <class Action>
void WithMusic(Action action) {
  WithMixer([&](Mixer& mixer) {
    if (MusicStream* music = mixer.GetMusic()) action(*music);
  });
}

}  // namespace

Samples DecodeSound(ByteSpan file) {
  SoundFile source(file, 1);
  Samples out{source.GetRate(), {}};
  std::vector<std::int16_t> part(16384);
  while (const std::size_t count = source.Read(part)) {
    out.values.insert(out.values.end(), part.begin(), part.begin() + static_cast<std::ptrdiff_t>(count));
  }
  return out;
}

bool OpenSound(int voiceCount, int rate, SoundOutput output) {
  CloseSound();
  auto mixer = std::make_unique<Mixer>();
  if (!mixer->Open(voiceCount, rate, output)) return false;
  const std::lock_guard guard(g_lock);
  g_mixer = std::move(mixer);
  return true;
}

void CloseSound() {
  std::unique_ptr<Mixer> closing;  // waits for its thread, so outside the lock
  const std::lock_guard guard(g_lock);
  closing.swap(g_mixer);
}

std::vector<std::int16_t> RenderSound(int frames) {
  return WithMixer([=](Mixer& mixer) { return mixer.Render(frames); });
}

void PlayMusic(std::string_view path, int loopCount, float gain) {
  WithMixer([=](Mixer& mixer) { mixer.PlayMusic(path, loopCount, gain); });
}
void StopMusic() {
  WithMixer([](Mixer& mixer) { mixer.StopMusic(); });
}
void PauseMusic(bool isPaused) {
  WithMusic([=](MusicStream& music) { music.Pause(isPaused); });
}
void SetMusicGain(float gain) {
  WithMusic([=](MusicStream& music) { music.SetGain(gain); });
}
bool IsMusicFinished() {
  return WithMixer([](Mixer& mixer) { return mixer.GetMusic() && mixer.GetMusic()->IsFinished(); });
}

bool PlayVoice(const Samples& sound, float gain, const SoundPlace& place) {
  return WithMixer([&](Mixer& mixer) { return mixer.PlayVoice(sound, gain, place); });
}
void StopVoices() {
  WithMixer([](Mixer& mixer) { mixer.StopVoices(); });
}
void TurnListener(float x, float z) {
  WithMixer([=](Mixer&) {
    const float orientation[] = {x, 0, -z, 0, 1, 0};
    alListenerfv(AL_ORIENTATION, orientation);
  });
}

}  // namespace platform
