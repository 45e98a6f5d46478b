#include "spare/streams/file_stream.h"

#include <algorithm>
#include <utility>

#include "platform/files.h"

bool CFileStream::Open(std::string_view name, const std::string& mode) {
  Close();
  if (!platform::IsFolder(name)) file_ = std::fopen(platform::NativePath(name).c_str(), mode.c_str());
  return file_ != nullptr;
}

bool CFileStream::Close() { return !file_ || std::fclose(std::exchange(file_, nullptr)) == 0; }

std::size_t CFileStream::Read(void* buffer, std::size_t size, std::size_t count) {
  return file_ ? std::fread(buffer, size, count, file_) : 0;
}

std::size_t CFileStream::Write(const void* buffer, std::size_t size, std::size_t count) {
  return file_ ? std::fwrite(buffer, size, count, file_) : 0;
}

int CFileStream::Seek(std::int64_t offset, int origin) {
  static_assert(kFromStart == SEEK_SET && kFromHere == SEEK_CUR && kFromEnd == SEEK_END);
  return file_ && std::fseek(file_, offset, origin) == 0 ? 0 : -1;
}

std::int64_t CFileStream::Tell() const { return file_ ? std::ftell(file_) : -1; }

bool CFileStream::ReadLine(std::span<char16_t> buffer) {
  constexpr std::size_t kMaxLine = 1024;
  return ReadUntil(buffer.first(std::min(buffer.size(), kMaxLine + 1)), {});
}
