#include "platform/sound/sound_file.h"

#include <sndfile.h>

#include <algorithm>
#include <cstring>
#include <vector>

namespace platform {

struct SoundFile::Source {
  ByteSpan data;
  sf_count_t position = 0;
  SF_INFO info{};
  SNDFILE* file = nullptr;
  std::vector<std::int16_t> frames;  // as many channels as the file has
};

namespace {

template <class Source>
SF_VIRTUAL_IO MakeMemoryFile() {
  SF_VIRTUAL_IO io{};
  io.get_filelen = [](void* user) { return static_cast<sf_count_t>(static_cast<Source*>(user)->data.size()); };
  io.tell = [](void* user) { return static_cast<Source*>(user)->position; };
  io.seek = [](sf_count_t offset, int whence, void* user) {
    auto& source = *static_cast<Source*>(user);
    const auto size = static_cast<sf_count_t>(source.data.size());
    const sf_count_t from = whence == SEEK_SET ? 0 : whence == SEEK_CUR ? source.position : size;
    return source.position = std::clamp<sf_count_t>(from + offset, 0, size);
  };
  io.read = [](void* to, sf_count_t count, void* user) {
    auto& source = *static_cast<Source*>(user);
    count = std::clamp<sf_count_t>(count, 0, static_cast<sf_count_t>(source.data.size()) - source.position);
    if (count > 0) std::memcpy(to, source.data.data() + source.position, count);
    source.position += count;
    return count;
  };
  return io;
}

}  // namespace

SoundFile::SoundFile(ByteSpan data, int channels) : source_(std::make_unique<Source>()), channels_(channels) {
  source_->data = data;
  static SF_VIRTUAL_IO io = MakeMemoryFile<Source>();
  source_->file = sf_open_virtual(&io, SFM_READ, &source_->info, source_.get());
  if (!source_->file || source_->info.channels < 1) return;
  sf_command(source_->file, SFC_SET_CLIPPING, nullptr, SF_TRUE);
  sf_command(source_->file, SFC_SET_SCALE_FLOAT_INT_READ, nullptr, SF_TRUE);
  rate_ = source_->info.samplerate;
}

SoundFile::~SoundFile() { sf_close(source_->file); }

std::size_t SoundFile::Read(std::span<std::int16_t> samples) {
  if (rate_ == 0) return 0;
  std::size_t done = 0;
  while (done < samples.size()) {
    const std::size_t frames = ReadFrames(samples.data() + done, (samples.size() - done) / channels_);
    if (frames == 0) break;  // the count in a file's header can be too high
    done += frames * channels_;
  }
  return done;
}

std::size_t SoundFile::ReadFrames(std::int16_t* samples, std::size_t frames) {
  const int there = source_->info.channels;
  std::vector<std::int16_t>& read = source_->frames;
  read.resize(std::min<std::size_t>(frames, 4096) * there);
  const auto count = static_cast<std::size_t>(std::max<sf_count_t>(
      sf_readf_short(source_->file, read.data(), static_cast<sf_count_t>(read.size() / there)), 0));
  for (std::size_t i = 0; i < count; ++i) {
    const std::int16_t* frame = read.data() + i * there;
    if (channels_ == 1) {
      int sum = 0;
      for (int channel = 0; channel < there; ++channel) sum += frame[channel];
      *samples++ = static_cast<std::int16_t>(sum / there);
    } else {
      *samples++ = frame[0];
      *samples++ = frame[there > 1 ? 1 : 0];
    }
  }
  return count;
}

bool SoundFile::Rewind() { return rate_ != 0 && sf_seek(source_->file, 0, SEEK_SET) == 0; }

}  // namespace platform
