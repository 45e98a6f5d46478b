#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <utility>

#include "platform/files.h"

namespace platform {
namespace {

// The system may move fewer bytes than asked for; these go on until all are there.
template <class Move>
bool MoveAll(std::size_t length, Move move) {
  for (std::size_t done = 0; done < length;) {
    const ssize_t moved = move(done, length - done);
    if (moved > 0) {
      done += moved;
    } else if (moved == 0 || errno != EINTR) {
      return false;
    }
  }
  return true;
}

}  // namespace

File::File(std::string_view path, Mode mode) {
  const int flags = mode == Mode::Read     ? O_RDONLY
                    : mode == Mode::Create ? O_RDWR | O_CREAT | O_TRUNC
                                           : O_WRONLY | O_CREAT | O_APPEND;
  handle_ = open(NativePath(path).c_str(), flags | O_CLOEXEC, 0666);
  struct stat status {};
  if (handle_ >= 0 && (fstat(handle_, &status) != 0 || S_ISDIR(status.st_mode))) Close();
}

File::~File() { Close(); }

File::File(File&& other) noexcept : handle_(std::exchange(other.handle_, -1)) {}

File& File::operator=(File&& other) noexcept {
  std::swap(handle_, other.handle_);
  return *this;
}

std::uint64_t File::Size() const {
  struct stat status {};
  return fstat(handle_, &status) == 0 ? status.st_size : 0;
}

bool File::ReadAt(std::uint64_t offset, void* destination, std::size_t length) const {
  return MoveAll(length, [&](std::size_t done, std::size_t left) {
    return pread(handle_, static_cast<char*>(destination) + done, left, offset + done);
  });
}

bool File::Read(void* destination, std::size_t length) {
  return MoveAll(length, [&](std::size_t done, std::size_t left) {
    return read(handle_, static_cast<char*>(destination) + done, left);
  });
}

bool File::Write(const void* source, std::size_t length) {
  return MoveAll(length, [&](std::size_t done, std::size_t left) {
    return write(handle_, static_cast<const char*>(source) + done, left);
  });
}

bool File::Seek(std::int64_t distance, int whence) { return lseek(handle_, distance, whence) >= 0; }

bool File::Close() { return handle_ < 0 || close(std::exchange(handle_, -1)) == 0; }

}  // namespace platform
