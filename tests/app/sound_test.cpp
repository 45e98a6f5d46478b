#include "app/sound.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <chrono>
#include <thread>

#include "app/options.h"
#include "platform/files.h"
#include "res/wave.h"
#include "sample/formats/sound_writer.h"
#include "temp_folder.h"

namespace {

int GetLoudest(int frames) {
  int loudest = 0;
  for (const std::int16_t sample : platform::RenderSound(frames)) loudest = std::max(loudest, std::abs(sample));
  return loudest;
}

}  // namespace

TEST(SoundManager, FallsSilentWithDistance) {
  platform::OpenSound(16, 44100, platform::SoundOutput::Memory);
  const platform::Samples sound{44100, std::vector<std::int16_t>(4410, 20000)};
  SetEffectVolume(100);
  Set3dEffectVolume(100);
  struct Case {
    float distance;
    int volume;
  };
  for (const Case& test : {Case{0, 100}, {30, 100}, {100, 40}, {249, 16}, {250, -1}}) {
    EXPECT_EQ(Play2DSound(sound, 0, 0, test.distance, 250, 40, 1), test.volume >= 0);
    const int flat = GetLoudest(8820);
    EXPECT_EQ(Play3DSound(sound, 0, 0, test.distance, 250, 40, 1), test.volume >= 0);
    const int spatial = GetLoudest(8820);
    if (test.volume < 0) {
      EXPECT_LE(std::max(flat, spatial), 1);
      continue;
    }
    static const float full = static_cast<float>(flat), spatialFull = static_cast<float>(spatial);
    EXPECT_NEAR(static_cast<float>(flat) / full, static_cast<float>(test.volume) / 100, 0.01f);
    EXPECT_NEAR(static_cast<float>(spatial) / spatialFull, static_cast<float>(test.volume) / 100, 0.01f);
  }
  SetEffectVolume(-5);
  SetBgmVolume(200);
  EXPECT_EQ(GetEffectVolume(), 0);
  EXPECT_EQ(GetBgmVolume(), 127);
  ShutdownSound();
}

TEST(SoundManager, TheNewestFadeWins) {
  g_soundMode = 1;
  ASSERT_TRUE(StartSound());
  SetBgmVolume(30);
  FadeBgm(0);
  std::this_thread::sleep_for(std::chrono::milliseconds(30));
  FadeBgm(127);
  std::this_thread::sleep_for(std::chrono::milliseconds(30));
  FadeBgm(3);  // which may have begun, at 0, or not
  FadeBgm(0);
  for (int i = 0; i < 500 && GetBgmVolume() > 1; ++i) std::this_thread::sleep_for(std::chrono::milliseconds(2));
  std::this_thread::sleep_for(std::chrono::milliseconds(30));
  const int faded = GetBgmVolume();
  EXPECT_LE(faded, 1);
  FadeBgm(127);
  SetBgmVolume(faded);  // the player's word
  std::this_thread::sleep_for(std::chrono::milliseconds(50));
  EXPECT_EQ(GetBgmVolume(), faded);
  g_options.bgmVolume = 0;
  FadeBgm(127);
  std::this_thread::sleep_for(std::chrono::milliseconds(30));
  EXPECT_EQ(GetBgmVolume(), faded);
  ShutdownSound();
}

TEST(PlayWave, HeedsTheSwitches) {
  const TempFolder folder;
  CResourceCache::GetInstance().RegisterType("wav", "wav\\", std::make_unique<CWave>());
  platform::OpenSound(16, 44100, platform::SoundOutput::Memory);
  SetEffectVolume(100);
  platform::MakeFolder("data\\wav");
  const std::vector<float> samples(4410, 0.5f);
  for (const char* name : {"data\\wav\\버튼소리.wav", "data\\wav\\bird.wav"}) {
    platform::WriteFile(name, MakeSoundFile(samples, 1, 44100, SoundFormat::MsAdpcm));
  }
  const auto isHeard = [](const char* name) {
    PlayWave(name);
    return GetLoudest(8820) > 1000;
  };
  platform::WriteFile("data\\wav\\text.wav", "this is no sound");
  EXPECT_FALSE(CResourceCache::GetInstance().GetRes("text.wav"));
  g_soundMode = 0;
  EXPECT_FALSE(isHeard("missing.wav"));
  g_soundMode = 1;
  EXPECT_TRUE(isHeard("bird.wav"));
  g_soundMode = 2;
  EXPECT_TRUE(isHeard("bird.wav"));
  g_buttonSoundOnly = 1;
  EXPECT_FALSE(isHeard("bird.wav"));
  EXPECT_TRUE(isHeard("버튼소리.wav"));
  g_effectSoundOn = false;
  EXPECT_FALSE(isHeard("버튼소리.wav"));
}

TEST(SoundManager, PlaysNoMusicFromOutsideTheClientsFolder) {
  const TempFolder folder;
  platform::OpenSound(16, 44100, platform::SoundOutput::Memory);
  platform::WriteFile("tune.wav", MakeSoundFile(std::vector(44100, 0.5f), 1, 44100, SoundFormat::MsAdpcm));
  g_soundMode = 1;
  PlayBgm((folder.Path() / "tune.wav").string(), 0);
  EXPECT_LE(GetLoudest(8820), 1);
  PlayBgm("tune.wav", 0);
  EXPECT_GT(GetLoudest(8820), 1000);
  ShutdownSound();
}
