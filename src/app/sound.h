#pragma once

#include <string_view>

#include "platform/sound/sound.h"

// 0 no sound, 1 flat, 2 in space; 0 also after sound failed to start.
inline int g_soundMode = 0;

// What the setup values choose. Speakers, channels and sample size are left to the desktop's own sound settings.
struct SoundSetup {
  int rateType = 0;   // 0: as the machine likes it, 1: 11 kHz, else 8 kHz
  int voiceType = 2;  // 0: 48 voices, 1: 32, else 16
};
inline SoundSetup g_soundSetup;

bool StartSound();
void ShutdownSound();

void PlayBgm(std::string_view fileName, int loopCount);  // 0 loops for ever; the piece that plays already goes on
void StopBgm();
void PauseBgm(bool isPaused);
bool IsBgmFinished();
int GetBgmVolume();
inline constexpr int kLoudest = 127;  // of all volumes
void SetBgmVolume(int volume);
// Moves the music volume there in the background, a step every 10 ms; the newest fade wins. 0 ends in a pause.
void FadeBgm(int targetVolume);

int GetEffectVolume();
void SetEffectVolume(int volume);
int Get3dEffectVolume();
void Set3dEffectVolume(int volume);
void SetEffectVolumes(int volume);  // both
// Positions are relative to the listener. False: too far away, or all voices are busy.
bool Play2DSound(const platform::Samples& sound, float x, float y, float z, int maxDistance, int minDistance,
                 float volumeFactor);
bool Play3DSound(const platform::Samples& sound, float x, float y, float z, int maxDistance, int minDistance,
                 float volumeFactor);
void StopAllEffects();
void SetSoundListenerOrientation(float degrees);
inline void SetSoundRoomType(int /*type*/) {}  // no voice sends anything into a room's echo
