#pragma once

#include <cstdint>
#include <memory>
#include <span>

#include "base/byte_reader.h"

namespace platform {

// A sound file in memory (PCM, ADPCM, MP3 and others), read as 16-bit samples of one or two channels.
class SoundFile {
 public:
  SoundFile(ByteSpan data, int channels);  // the data must outlive it
  ~SoundFile();
  SoundFile(const SoundFile&) = delete;
  SoundFile& operator=(const SoundFile&) = delete;

  int GetRate() const { return rate_; }               // 0: this is no sound file
  std::size_t Read(std::span<std::int16_t> samples);  // how many there were; fewer only at the end
  bool Rewind();

 private:
  struct Source;
  std::size_t ReadFrames(std::int16_t* samples, std::size_t frames);

  std::unique_ptr<Source> source_;
  int channels_, rate_ = 0;
};

}  // namespace platform
