#include "platform/sound/music_stream.h"

#include <vector>

namespace platform {
namespace {

constexpr std::size_t kBufferFrames = 4096;
constexpr int kFadeTicks = 3;  // so long it takes until a change of volume has reached the speakers: a stop would click

}  // namespace

MusicStream::MusicStream(std::string_view path, int loopCount, float gain)
    : data_(path), file_(data_.Data(), 2), loopsLeft_(loopCount), gain_(gain) {}

void MusicStream::Connect() {
  alGenSources(1, &source_);
  alSourcei(source_, AL_SOURCE_RELATIVE, AL_TRUE);
  alGenBuffers(static_cast<ALsizei>(buffers_.size()), buffers_.data());
  for (ALuint buffer : buffers_) {
    if (Fill(buffer)) alSourceQueueBuffers(source_, 1, &buffer);
  }
}

void MusicStream::Disconnect() {
  if (source_ == 0) return;
  alDeleteSources(1, &source_);
  alDeleteBuffers(static_cast<ALsizei>(buffers_.size()), buffers_.data());
  source_ = 0;
}

bool MusicStream::Fill(ALuint buffer) {
  std::vector<std::int16_t> samples(kBufferFrames * 2);
  std::size_t count = 0;
  for (bool isRewound = false;; isRewound = true) {
    const std::size_t read = file_.Read(std::span(samples).subspan(count));
    count += read;
    if (count == samples.size() || loopsLeft_ == 1 || (isRewound && read == 0) || !file_.Rewind()) break;
    if (loopsLeft_ > 1) --loopsLeft_;  // the next round follows in the same buffer, without a gap
  }
  if (count == 0) return false;
  alBufferData(buffer, AL_FORMAT_STEREO16, samples.data(), static_cast<ALsizei>(count * sizeof samples[0]),
               file_.GetRate());
  return true;
}

bool MusicStream::Tick() {
  const bool isQuiet = isPaused_ || isEnding_;
  alSourcef(source_, AL_GAIN, isQuiet ? 0 : gain_);
  quietTicks_ = isQuiet ? quietTicks_ + 1 : 0;
  if (quietTicks_ > kFadeTicks) {
    if (!isEnding_) alSourcePause(source_);
    return !isEnding_;
  }

  ALint played = 0, queued = 0, state = 0;
  alGetSourcei(source_, AL_BUFFERS_PROCESSED, &played);
  for (; played > 0; --played) {
    ALuint buffer = 0;
    alSourceUnqueueBuffers(source_, 1, &buffer);
    if (Fill(buffer)) alSourceQueueBuffers(source_, 1, &buffer);
  }
  alGetSourcei(source_, AL_BUFFERS_QUEUED, &queued);
  alGetSourcei(source_, AL_SOURCE_STATE, &state);
  isFinished_ = queued == 0;
  // At the start, after a pause, and when the machine was too busy to keep the queue filled. The next tick turns it up.
  if (queued > 0 && state != AL_PLAYING) {
    alSourcef(source_, AL_GAIN, 0);
    alSourcePlay(source_);
  }
  return true;
}

}  // namespace platform
