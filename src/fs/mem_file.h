#pragma once

#include <cstdint>
#include <string_view>

#include "platform/files.h"
#include "platform/mapped_file.h"

// Read-only bytes that an archive reads from.
class CMemFile {
 public:
  virtual ~CMemFile() = default;
  virtual std::uint64_t GetSize() const = 0;
  // Null when the range doesn't lie in the file. Valid until the thread's next read.
  virtual const std::uint8_t* Read(std::uint64_t offset, std::uint64_t length) = 0;
};

// A file on disk; empty when it can't be opened.
class CMemMapFile : public CMemFile {
 public:
  explicit CMemMapFile(std::string_view path) : CMemMapFile(path, platform::MappedFile(path)) {}
  CMemMapFile(std::string_view path, platform::MappedFile view);  // with an empty view: plain reads
  std::uint64_t GetSize() const override { return size_; }
  const std::uint8_t* Read(std::uint64_t offset, std::uint64_t length) override;

 private:
  platform::MappedFile view_;
  platform::File file_;
  std::uint64_t size_;
};
