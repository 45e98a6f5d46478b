#include "platform/sound/sound.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include <algorithm>
#include <array>
#include <chrono>
#include <condition_variable>
#include <memory>
#include <mutex>
#include <thread>
#include <utility>

#include "base/log.h"
#include "platform/bounded_thread.h"
#include "platform/sound/music_stream.h"
#include "platform/sound/speaker_scout.h"

namespace platform {
namespace {

constexpr std::chrono::milliseconds kTick(20);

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
  void TurnListener(float x, float z);

 private:
  struct Voice {
    ALuint source = 0, buffer = 0;
    int endTicks = 0;
  };
  void Connect(ALCcontext* context);
  ALCcontext* Disconnect();
  bool HasClockMoved();
  void Tick();
  void Run(const std::stop_token& stop);

  ALCcontext* context_ = nullptr;  // none while there are no speakers
  int rate_ = 0, voiceCount_ = 0;
  std::int64_t clock_ = 0;  // the device's
  std::array<float, 6> listener_{0, 0, -1, 0, 1, 0};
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

ALCcontext* OpenSpeakers(int rate) {
  const ALCint wanted[] = {rate > 0 ? ALC_FREQUENCY : 0, rate, 0};
  ALCdevice* device = alcOpenDevice(nullptr);
  ALCcontext* context = device ? alcCreateContext(device, wanted) : nullptr;
  if (device && !context) alcCloseDevice(device);
  return context;
}

void Close(ALCcontext* context) {
  ALCdevice* device = alcGetContextsDevice(context);
  alcDestroyContext(context);
  alcCloseDevice(device);
}

ALCcontext* OpenMemory(int rate) {
  const auto open = GetFunction<LPALCLOOPBACKOPENDEVICESOFT>("alcLoopbackOpenDeviceSOFT");
  ALCdevice* device = open ? open(nullptr) : nullptr;
  const ALCint format[] = {
      ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT, ALC_SHORT_SOFT, ALC_FREQUENCY, rate, 0};
  ALCcontext* context = device ? alcCreateContext(device, format) : nullptr;
  if (device && !context) alcCloseDevice(device);
  return context;
}

bool Mixer::Open(int voiceCount, int rate, SoundOutput output) {
  rate_ = rate;
  voiceCount_ = voiceCount;
  if (output == SoundOutput::Speakers) {
    thread_ = std::jthread([this](const std::stop_token& stop) { Run(stop); });
    return true;
  }
  ALCcontext* context = OpenMemory(rate);
  if (context) Connect(context);
  return context != nullptr;
}

Mixer::~Mixer() {
  if (thread_.joinable()) {
    thread_.request_stop();
    thread_.join();
  }
  if (context_) Close(Disconnect());
}

void Mixer::Connect(ALCcontext* context) {
  context_ = context;
  alcMakeContextCurrent(context);
  alListenerfv(AL_ORIENTATION, listener_.data());
  for (int i = 0; i < voiceCount_; ++i) {
    Voice voice;
    alGenSources(1, &voice.source);
    if (alGetError() != AL_NO_ERROR) break;
    alGenBuffers(1, &voice.buffer);
    alSourcef(voice.source, AL_ROLLOFF_FACTOR, 0);
    voices_.push_back(voice);
  }
  if (music_) music_->Connect();
}

ALCcontext* Mixer::Disconnect() {
  if (music_) music_->Disconnect();
  endingMusic_.clear();
  for (const Voice& voice : voices_) {
    alDeleteSources(1, &voice.source);
    alDeleteBuffers(1, &voice.buffer);
  }
  voices_.clear();
  alcMakeContextCurrent(nullptr);
  return std::exchange(context_, nullptr);
}

// The device's clock does so as long as somebody takes what is played. Not every sound server tells that it has gone.
bool Mixer::HasClockMoved() {
  static const auto getTime = GetFunction<LPALCGETINTEGER64VSOFT>("alcGetInteger64vSOFT");
  ALCint64SOFT time = 0;
  getTime(alcGetContextsDevice(context_), ALC_DEVICE_CLOCK_SOFT, 1, &time);
  return std::exchange(clock_, time) != time;
}

// Speakers may come later than the game, and a device that is lost stays so, also when the sound server has only been
// restarted. The music waits for the next one. To open and to close may take long: no frame waits for that.
void Mixer::Run(const std::stop_token& stop) {
  constexpr std::chrono::milliseconds kShortestPause(2000), kLongestPause(30000);
  constexpr int kMostQuietTicks = 100;
  std::unique_lock guard(g_lock);
  const auto rest = [&](std::chrono::milliseconds time) {  // false: it is over
    return !isStopping_.wait_for(guard, stop, time, [&] { return stop.stop_requested(); });
  };
  std::chrono::milliseconds pause(0);
  while (rest(pause)) {
    SpeakerScout scout;
    while (!scout.IsBack()) {
      if (!rest(kTick)) return;
    }
    guard.unlock();
    ALCcontext* context = scout.HasFound() ? OpenSpeakers(rate_) : nullptr;
    guard.lock();
    if (!context) {
      if (pause.count() == 0) LogLine("There is no sound device: playing in silence");
      pause = std::clamp(2 * pause, kShortestPause, kLongestPause);
      continue;
    }
    Connect(context);
    for (int quietTicks = 0; quietTicks <= kMostQuietTicks; ++quietTicks) {
      if (!rest(kTick)) return;
      if (!HasClockMoved()) continue;
      quietTicks = 0;
      Tick();
    }
    Disconnect();
    guard.unlock();
    Close(context);
    guard.lock();
    pause = {};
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
  ALCdevice* device = alcGetContextsDevice(context_);
  std::vector<std::int16_t> samples(static_cast<std::size_t>(frames) * 2);
  const int tickFrames = rate_ / 50;
  for (int done = 0; done < frames; done += tickFrames) {
    Tick();
    render(device, samples.data() + static_cast<std::size_t>(done) * 2, std::min(tickFrames, frames - done));
  }
  return samples;
}

void Mixer::PlayMusic(std::string_view path, int loopCount, float gain) {
  StopMusic();
  music_ = std::make_unique<MusicStream>(path, loopCount, gain);
  if (!music_->IsOpen()) {
    music_.reset();
  } else if (context_) {
    music_->Connect();
  }
}

void Mixer::StopMusic() {
  if (!music_) return;
  music_->End();
  if (context_) endingMusic_.push_back(std::move(music_));
  music_.reset();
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

void Mixer::TurnListener(float x, float z) {
  listener_ = {x, 0, -z, 0, 1, 0};
  alListenerfv(AL_ORIENTATION, listener_.data());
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

// A sound server that hangs doesn't let the program go.
void CloseSound() {
  constexpr std::chrono::seconds kPatience(2);
  std::shared_ptr<Mixer> closing;
  {
    const std::lock_guard guard(g_lock);
    closing = std::move(g_mixer);
  }
  if (closing) BoundedThread().Finish([mixer = std::move(closing)]() mutable { mixer.reset(); }, kPatience);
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
  WithMixer([=](Mixer& mixer) { mixer.TurnListener(x, z); });
}

}  // namespace platform
