#include "app/sound.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cmath>
#include <string>
#include <thread>

#include "app/options.h"
#include "base/math3d.h"
#include "platform/files.h"

namespace {

std::string g_bgmName;
std::atomic<int> g_bgmVolume = 100;
int g_effectVolume = 100, g_effect3dVolume = 100;
std::jthread g_fade;

int ClampVolume(int volume) { return std::clamp(volume, 0, kLoudest); }
float ToGain(int volume) { return static_cast<float>(ClampVolume(volume)) / kLoudest; }

void TakeBgmVolume(int volume) {
  g_bgmVolume = ClampVolume(volume);
  platform::SetMusicGain(ToGain(volume));
}

void RunFade(const std::stop_token& stop, int targetVolume) {
  const auto step = [&](int volume) {
    if (stop.stop_requested()) return false;
    TakeBgmVolume(volume);
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
    return true;
  };
  if (targetVolume > 0) {
    PauseBgm(false);
    for (int volume = 0; volume < targetVolume && step(volume);) ++volume;
    return;
  }
  int volume = GetBgmVolume();
  while (volume > 0 && step(volume)) --volume;
  if (volume == 0) PauseBgm(true);
}

}  // namespace

bool StartSound() {
  const int rate = g_soundSetup.rateType == 0 ? 0 : g_soundSetup.rateType == 1 ? 11025 : 8000;
  const int voices = g_soundSetup.voiceType == 0 ? 48 : g_soundSetup.voiceType == 1 ? 32 : 16;
  return platform::OpenSound(voices, rate);
}

void ShutdownSound() {
  g_fade = {};
  StopBgm();
  platform::CloseSound();
}

void PlayBgm(std::string_view fileName, int loopCount) {
  if (g_soundMode == 0 || fileName == g_bgmName || !platform::StaysInside(fileName)) return;
  g_bgmName = fileName;
  platform::PlayMusic(fileName, loopCount, ToGain(g_bgmVolume));
}

void StopBgm() {
  g_bgmName.clear();
  platform::StopMusic();
}

void PauseBgm(bool isPaused) { platform::PauseMusic(isPaused); }
bool IsBgmFinished() { return g_soundMode != 0 && platform::IsMusicFinished(); }

int GetBgmVolume() { return g_bgmVolume; }
void SetBgmVolume(int volume) {
  g_fade = {};  // it would end at another one
  TakeBgmVolume(volume);
}

void FadeBgm(int targetVolume) {
  g_fade = {};  // the one before gives way
  if (g_options.bgmVolume == 0) return;
  g_fade = std::jthread([=](const std::stop_token& stop) { RunFade(stop, targetVolume); });
}

int GetEffectVolume() { return g_effectVolume; }
void SetEffectVolume(int volume) { g_effectVolume = ClampVolume(volume); }
int Get3dEffectVolume() { return g_effect3dVolume; }
void Set3dEffectVolume(int volume) { g_effect3dVolume = ClampVolume(volume); }
void SetEffectVolumes(int volume) {
  SetEffectVolume(volume);
  Set3dEffectVolume(volume);
}

bool Play2DSound(const platform::Samples& sound, float x, float y, float z, int maxDistance, int minDistance,
                 float volumeFactor) {
  const float distance = std::hypot(x, y, z);
  if (distance >= static_cast<float>(maxDistance)) return false;
  int volume = g_effectVolume;
  if (distance > static_cast<float>(minDistance)) {
    volume = static_cast<int>(static_cast<float>(minDistance * volume) / distance);
  }
  return platform::PlayVoice(sound, ToGain(static_cast<int>(volumeFactor * static_cast<float>(volume))));
}

bool Play3DSound(const platform::Samples& sound, float x, float y, float z, int maxDistance, int minDistance,
                 float volumeFactor) {
  const float distance = std::hypot(x, y, z);
  if (distance >= static_cast<float>(maxDistance)) return false;
  const float fall = distance > static_cast<float>(minDistance) ? static_cast<float>(minDistance) / distance : 1;
  const int volume = static_cast<int>(volumeFactor * static_cast<float>(g_effect3dVolume));
  return platform::PlayVoice(sound, ToGain(volume) * fall, {x, y, z});
}

void StopAllEffects() { platform::StopVoices(); }

void SetSoundListenerOrientation(float degrees) {
  const int angle = static_cast<int>(180 - degrees);
  platform::TurnListener(GetSinByDeg(angle), -GetCosByDeg(angle));
}
