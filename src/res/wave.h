#pragma once

#include <string_view>

#include "platform/sound/sound.h"
#include "res/resource.h"

class CWave : public CRes {
 public:
  std::unique_ptr<CRes> Clone() const override { return std::make_unique<CWave>(); }
  bool Load(const std::string& fullName) override;
  void Reset() override { m_sound = {}; }

  // The position is relative to the listener.
  bool Play(float x, float y, float z, int farDistance, int nearDistance, float volumeFactor);

  platform::Samples m_sound;  // decoded once, so that every play starts at once
};

// The effect-sound switch of the options, and the one that leaves only the click of buttons.
inline bool g_effectSoundOn = true;
inline int g_buttonSoundOnly = 0;

// For tests: sees each sound that is asked for.
inline void (*g_waveHook)(std::string_view name, float x, float z) = nullptr;

void PlayWave(std::string_view name, float x = 0, float y = 0, float z = 0, int farDistance = 250,
              int nearDistance = 40, float volumeFactor = 1.0f);
