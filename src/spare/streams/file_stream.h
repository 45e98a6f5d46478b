#pragma once

#include <cstdio>

#include "spare/streams/base_stream.h"

// A stream on a file of the disk.
class CFileStream : public CBaseStream {
 public:
  CFileStream() = default;
  ~CFileStream() override { CFileStream::Close(); }
  CFileStream(const CFileStream&) = delete;
  CFileStream& operator=(const CFileStream&) = delete;

  using CBaseStream::Open;
  bool Open(std::string_view name, const std::string& mode) override;
  bool Close() override;  // false when what was written could not be kept
  std::size_t Read(void* buffer, std::size_t size, std::size_t count) override;
  std::size_t Write(const void* buffer, std::size_t size, std::size_t count) override;
  int Seek(std::int64_t offset, int origin) override;
  std::int64_t Tell() const override;
  bool ReadLine(std::span<char16_t> buffer) override;  // up to a zero, at most 1024 characters

 private:
  std::FILE* file_ = nullptr;
};
