#include "fs/data_file.h"

#include <algorithm>
#include <cstring>

#include "base/errors.h"
#include "fs/archive_set.h"

bool CDataFile::Open(std::string_view path, int mode, bool normalize, bool looseOnly) {
  Close();
  position_ = size_ = 0;
  if (mode == kRead) {
    path_ = normalize ? NormalizePath(path) : std::string(path);
    if (normalize && !platform::StaysInside(path_)) return false;
    buffer_ = CArchiveSet::GetInstance().GetData(path_, size_, looseOnly);
    return buffer_ != nullptr;
  }
  if (!(mode & 1)) return false;
  path_ = path;
  handle_ = platform::File(path_, platform::File::Mode::Create);
  if (!handle_) ShowErrorMessage("", path_);
  return static_cast<bool>(handle_);
}

bool CDataFile::Read(void* destination, std::uint32_t length) {
  if (handle_) return handle_.Read(destination, length);
  if (!buffer_ || length > size_ - position_) return false;
  std::memcpy(destination, buffer_.get() + position_, length);
  position_ += length;
  return true;
}

bool CDataFile::Write(const void* source, std::uint32_t length) { return handle_ && handle_.Write(source, length); }

bool CDataFile::Seek(std::uint32_t distance, int method) {
  if (handle_) return handle_.Seek(static_cast<std::int32_t>(distance), method);
  if (!buffer_) return false;
  const std::uint32_t starts[] = {0, position_, size_};
  const std::uint32_t position = method >= 0 && method <= 2 ? starts[method] + distance : position_;
  position_ = std::min(position, size_);
  return position <= size_;
}

void CDataFile::Close() {
  handle_.Close();
  buffer_.reset();
}

std::string NormalizePath(std::string_view path) {
  std::string full = "data\\" + std::string(path);
  // An absolute path stands behind its folder prefixes: it begins with its drive letter.
  if (const std::size_t colon = full.find(':'); colon != full.npos) full.erase(0, colon - 1);
  const auto end = std::unique(full.begin(), full.end(), [](char a, char b) { return a == '/' && b == '/'; });
  full.erase(end, full.end());
  return full;
}

bool FileExists(std::string_view path, bool looseOnly) {
  const std::string fullPath = NormalizePath(path);
  return platform::StaysInside(fullPath) && CArchiveSet::GetInstance().Exists(fullPath, looseOnly);
}
