#pragma once

#include <AL/al.h>

#include <array>
#include <string_view>

#include "platform/mapped_file.h"
#include "platform/sound/sound_file.h"

namespace platform {

// A piece of music that is decoded while it plays. Its owner calls Tick every few milliseconds.
class MusicStream {
 public:
  MusicStream(std::string_view path, int loopCount, float gain);  // 0 loops for ever
  ~MusicStream() { Disconnect(); }
  MusicStream(const MusicStream&) = delete;
  MusicStream& operator=(const MusicStream&) = delete;

  bool IsOpen() const { return file_.GetRate() != 0; }
  void Connect();  // to the sound device of the moment; it goes on from where it was
  void Disconnect();
  void SetGain(float gain) { gain_ = gain; }
  void Pause(bool isPaused) { isPaused_ = isPaused; }
  void End() { isEnding_ = true; }
  bool IsFinished() const { return isFinished_; }  // played to its end
  bool Tick();                                     // false when it has faded away after End

 private:
  bool Fill(ALuint buffer);

  MappedFile data_;
  SoundFile file_;
  ALuint source_ = 0;
  std::array<ALuint, 4> buffers_{};
  int loopsLeft_;
  float gain_;
  bool isPaused_ = false, isEnding_ = false, isFinished_ = false;
  int quietTicks_ = 0;
};

}  // namespace platform
