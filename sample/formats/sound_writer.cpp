#include "sample/formats/sound_writer.h"

#include <sndfile.h>

#include <algorithm>
#include <cstring>
#include <utility>

namespace {

struct Target {
  Bytes bytes;
  std::size_t position = 0;
};

SF_VIRTUAL_IO MakeMemoryFile() {
  SF_VIRTUAL_IO io{};
  io.get_filelen = [](void* user) { return static_cast<sf_count_t>(static_cast<Target*>(user)->bytes.size()); };
  io.tell = [](void* user) { return static_cast<sf_count_t>(static_cast<Target*>(user)->position); };
  io.seek = [](sf_count_t offset, int whence, void* user) {
    auto& target = *static_cast<Target*>(user);
    const std::size_t from = whence == SEEK_SET ? 0 : whence == SEEK_CUR ? target.position : target.bytes.size();
    target.position = from + offset;
    return static_cast<sf_count_t>(target.position);
  };
  io.read = [](void* to, sf_count_t count, void* user) {
    auto& target = *static_cast<Target*>(user);
    count = std::min(count, static_cast<sf_count_t>(target.bytes.size() - target.position));
    std::memcpy(to, target.bytes.data() + target.position, count);
    target.position += count;
    return count;
  };
  io.write = [](const void* from, sf_count_t count, void* user) {
    auto& target = *static_cast<Target*>(user);
    target.bytes.resize(std::max(target.bytes.size(), target.position + static_cast<std::size_t>(count)));
    std::memcpy(target.bytes.data() + target.position, from, count);
    target.position += count;
    return count;
  };
  return io;
}

int GetFormat(SoundFormat format) {
  switch (format) {
    case SoundFormat::ImaAdpcm:
      return SF_FORMAT_WAV | SF_FORMAT_IMA_ADPCM;
    case SoundFormat::MsAdpcm:
      return SF_FORMAT_WAV | SF_FORMAT_MS_ADPCM;
    case SoundFormat::Mp3:
      return SF_FORMAT_MPEG | SF_FORMAT_MPEG_LAYER_III;
    default:
      return SF_FORMAT_WAV | SF_FORMAT_PCM_16;
  }
}

}  // namespace

Bytes MakeSoundFile(std::span<const float> samples, int channels, int rate, SoundFormat format) {
  SF_INFO info{};
  info.channels = channels;
  info.samplerate = rate;
  info.format = GetFormat(format);
  SF_VIRTUAL_IO io = MakeMemoryFile();
  Target target;
  SNDFILE* file = sf_open_virtual(&io, SFM_WRITE, &info, &target);
  if (!file) return {};
  double smaller = 0.6;  // how much MP3 may leave out, 0 to 1
  sf_command(file, SFC_SET_COMPRESSION_LEVEL, &smaller, sizeof smaller);
  sf_write_float(file, samples.data(), static_cast<sf_count_t>(samples.size()));
  sf_close(file);
  return std::move(target.bytes);
}
