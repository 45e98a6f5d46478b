#include "res/wave.h"

#include "app/sound.h"
#include "base/errors.h"
#include "fs/data_file.h"

bool CWave::Load(const std::string& fullName) {
  CDataFile file;
  if (!file.Open(fullName)) {
    ShowErrorMessage("Wave :: Cannot find File : ", fullName);
    return false;
  }
  m_sound = platform::DecodeSound(file.Data());
  return m_sound.rate > 0;
}

bool CWave::Play(float x, float y, float z, int farDistance, int nearDistance, float volumeFactor) {
  switch (g_soundMode) {
    case 1:
      return Play2DSound(m_sound, x, y, z, farDistance, nearDistance, volumeFactor);
    case 2:
      return Play3DSound(m_sound, x, y, z, farDistance, nearDistance, volumeFactor);
    default:
      return false;
  }
}

void PlayWave(std::string_view name, float x, float y, float z, int farDistance, int nearDistance, float volumeFactor) {
  if (g_waveHook) g_waveHook(name, x, z);
  if (g_soundMode == 0 || !g_effectSoundOn) return;
  if (g_buttonSoundOnly && name != "버튼소리.wav") return;
  if (auto* wave = CResourceCache::GetInstance().Get<CWave>(name)) {
    wave->Play(x, y, z, farDistance, nearDistance, volumeFactor);
  }
}
