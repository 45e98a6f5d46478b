#include "platform/sound/sound.h"

#include <AL/alc.h>
#include <AL/alext.h>
#include <dlfcn.h>
#include <gtest/gtest.h>
#include <sys/stat.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <numbers>
#include <thread>

#include "platform/files.h"
#include "sample/formats/sound_writer.h"
#include "temp_folder.h"

namespace {

constexpr int kRate = 44100;

std::vector<float> MakeTone(int frames, int channels = 1, float level = 0.5f) {
  std::vector<float> samples;
  for (int i = 0; i < frames * channels; ++i) {
    samples.push_back(level * std::sin(2 * std::numbers::pi_v<float> * 441 * static_cast<float>(i / channels) / kRate));
  }
  return samples;
}

platform::Samples MakeSound(int frames) {
  return platform::DecodeSound(MakeSoundFile(MakeTone(frames), 1, kRate, SoundFormat::Pcm));
}

struct Heard {
  int left = 0, right = 0;  // loudest samples
  int step = 0;             // highest leap from one sample to the next
};
Heard Listen(int frames) {
  Heard heard;
  const std::vector<std::int16_t> samples = platform::RenderSound(frames);
  for (std::size_t i = 0; i < samples.size(); i += 2) {
    heard.left = std::max(heard.left, std::abs(samples[i]));
    heard.right = std::max(heard.right, std::abs(samples[i + 1]));
    if (i > 0) heard.step = std::max(heard.step, std::abs(samples[i] - samples[i - 2]));
  }
  return heard;
}

class Sound : public testing::Test {
 protected:
  void SetUp() override { ASSERT_TRUE(platform::OpenSound(16, kRate, platform::SoundOutput::Memory)); }
  void TearDown() override { platform::CloseSound(); }
};

std::atomic<bool> isServerGone;

}  // namespace

// Stands in for the sound library's: the device's clock stands still when the server is gone.
extern "C" ALCvoid* alcGetProcAddress(ALCdevice* device, const ALCchar* name) {
  static const auto find = reinterpret_cast<LPALCGETPROCADDRESS>(dlsym(RTLD_NEXT, "alcGetProcAddress"));
  static const auto getTime = reinterpret_cast<LPALCGETINTEGER64VSOFT>(find(nullptr, "alcGetInteger64vSOFT"));
  if (std::string_view(name) != "alcGetInteger64vSOFT") return find(device, name);
  const LPALCGETINTEGER64VSOFT getTimeOrNone = [](ALCdevice* device, ALCenum what, ALsizei size,
                                                  ALCint64SOFT* values) noexcept {
    if (!isServerGone) getTime(device, what, size, values);
  };
  return reinterpret_cast<ALCvoid*>(getTimeOrNone);
}

TEST(DecodeSound, ReadsEveryFormat) {
  const std::vector<float> tone = MakeTone(kRate / 2), both = MakeTone(kRate / 2, 2);
  for (const SoundFormat format : {SoundFormat::Pcm, SoundFormat::ImaAdpcm, SoundFormat::MsAdpcm, SoundFormat::Mp3}) {
    for (const int channels : {1, 2}) {
      const platform::Samples sound =
          platform::DecodeSound(MakeSoundFile(channels == 1 ? tone : both, channels, kRate, format));
      EXPECT_EQ(sound.rate, kRate);
      // Compressed files end with a whole block, and one of silence.
      ASSERT_NEAR(static_cast<double>(sound.values.size()), kRate / 2, 2500) << static_cast<int>(format);
      float error = 0;
      for (int i = 2000; i < kRate / 2 - 2000; ++i) error += std::abs(sound.values[i] / 32768.0f - tone[i]);
      EXPECT_LT(error / kRate * 2, 0.02f) << static_cast<int>(format) << ", " << channels << " channels";
    }
  }
}

TEST(DecodeSound, TakesDamagedFiles) {
  const Bytes text(100, 'x');
  EXPECT_TRUE(platform::DecodeSound(text).values.empty());
  EXPECT_TRUE(platform::DecodeSound({}).values.empty());
  for (const SoundFormat format : {SoundFormat::Pcm, SoundFormat::ImaAdpcm, SoundFormat::MsAdpcm, SoundFormat::Mp3}) {
    Bytes file = MakeSoundFile(MakeTone(4410), 1, kRate, format);
    for (std::size_t i = 0; i < 120; ++i) {
      file[i] ^= 0xFF;
      platform::DecodeSound(file);
      file[i] ^= 0xFF;
      platform::DecodeSound(ByteSpan(file).first(i * file.size() / 120));
    }
  }
}

TEST_F(Sound, DropsWhatExceedsTheVoices) {
  const platform::Samples sound = MakeSound(4410);
  int played = 0;
  for (int i = 0; i < 50; ++i) played += platform::PlayVoice(sound, 0.01f) ? 1 : 0;
  EXPECT_EQ(played, 16);
  Listen(8820);
  EXPECT_TRUE(platform::PlayVoice(sound, 1));
}

TEST_F(Sound, ComesFromWhereItIs) {
  const platform::Samples sound = MakeSound(4410);
  platform::TurnListener(0, 1);
  platform::PlayVoice(sound, 1, {100, 0, 0});
  const Heard east = Listen(8820);
  EXPECT_GT(east.right, 2 * east.left);
  platform::TurnListener(0, -1);
  platform::PlayVoice(sound, 1, {100, 0, 0});
  const Heard turned = Listen(8820);
  EXPECT_GT(turned.left, 2 * turned.right);
  platform::PlayVoice(sound, 1);
  const Heard here = Listen(8820);
  EXPECT_EQ(here.left, here.right);
}

TEST_F(Sound, MusicLoopsWithoutAGap) {
  const TempFolder folder;
  platform::WriteFile("01.wav", MakeSoundFile(MakeTone(kRate, 2), 2, kRate, SoundFormat::Pcm));
  platform::PlayMusic("missing.mp3", 0, 1);
  EXPECT_FALSE(platform::IsMusicFinished());
  platform::PlayMusic("01.wav", 2, 1);
  Listen(4410);
  const Heard seam = Listen(2 * kRate - 8820);
  EXPECT_LT(seam.step, 1200);  // the tone's own steps
  EXPECT_FALSE(platform::IsMusicFinished());
  Listen(13230);
  EXPECT_TRUE(platform::IsMusicFinished());
}

TEST_F(Sound, MusicNeverClicks) {
  const TempFolder folder;
  platform::WriteFile("01.wav", MakeSoundFile(MakeTone(kRate, 2), 2, kRate, SoundFormat::Pcm));
  platform::PlayMusic("01.wav", 0, 1);
  Heard heard = Listen(10000);
  const auto next = [&](int frames) { heard.step = std::max(heard.step, Listen(frames).step); };
  platform::SetMusicGain(0.2f);
  next(5003);
  platform::SetMusicGain(1);
  next(5003);
  platform::PauseMusic(true);
  next(5003);
  EXPECT_LE(Listen(5003).left, 1);
  platform::PauseMusic(false);
  next(5003);
  EXPECT_GT(Listen(5003).left, 10000);
  platform::StopMusic();
  next(5003);
  EXPECT_LE(Listen(5003).left, 1);
  EXPECT_LT(heard.step, 1200);
}

// The sound library's writer of files stands in for the sound server, which plays what stands in its settings.
class SoundServer : public testing::Test {
 protected:
  SoundServer() {
    setenv("ALSOFT_CONF", "server.conf", 1);
    setenv("ALSOFT_DRIVERS", "wave", 1);
    platform::WriteFile("01.wav", MakeSoundFile(MakeTone(kRate, 2), 2, kRate, SoundFormat::Pcm));
  }
  ~SoundServer() override { platform::CloseSound(); }

  static void Start() { platform::WriteFile("server.conf", "[wave]\nfile = heard.wav\n"); }
  static Bytes Record() { return platform::ReadFile("heard.wav").value_or(Bytes()); }
  static bool WaitUntil(bool (*isMet)()) {
    for (int i = 0; i < 600 && !isMet(); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(50));
    return isMet();
  }
  static bool IsMusicHeard() {
    const platform::Samples heard = platform::DecodeSound(Record());
    return std::ranges::count_if(heard.values, [](int sample) { return sample > 10000; }) > 1000;
  }

  const TempFolder folder_;
};

TEST_F(SoundServer, MayComeAfterTheGame) {
  ASSERT_TRUE(platform::OpenSound(1));
  platform::PlayMusic("01.wav", 0, 1);
  std::this_thread::sleep_for(std::chrono::seconds(1));
  Start();
  EXPECT_TRUE(WaitUntil(IsMusicHeard));
}

TEST_F(SoundServer, MayComeBack) {
  Start();
  ASSERT_TRUE(platform::OpenSound(1));
  platform::PlayMusic("01.wav", 0, 1);
  ASSERT_TRUE(WaitUntil(IsMusicHeard));
  isServerGone = true;
  platform::RemoveFile("heard.wav");
  ASSERT_TRUE(WaitUntil([] { return !Record().empty(); }));
  isServerGone = false;
  EXPECT_TRUE(WaitUntil(IsMusicHeard));
}

TEST_F(SoundServer, MayHang) {
  Start();
  mkfifo("heard.wav", S_IRUSR | S_IWUSR);  // who opens it waits for a reader
  const auto start = std::chrono::steady_clock::now();
  ASSERT_TRUE(platform::OpenSound(1));
  platform::PlayMusic("01.wav", 0, 1);
  platform::CloseSound();
  EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(5));
}
