#pragma once

#include <cstdint>
#include <string_view>

#include "platform/mapped_file.h"

// Read-only bytes that an archive reads from.
class CMemFile {
 public:
  virtual ~CMemFile() = default;
  virtual std::uint64_t GetSize() const = 0;
  // Null when the range doesn't lie in the file. Valid as long as the object.
  virtual const std::uint8_t* Read(std::uint64_t offset, std::uint64_t length) = 0;
};

// A file on disk; empty when it can't be opened.
class CMemMapFile : public CMemFile {
 public:
  explicit CMemMapFile(std::string_view path) : file_(path) {}
  std::uint64_t GetSize() const override { return file_.Data().size(); }
  const std::uint8_t* Read(std::uint64_t offset, std::uint64_t length) override {
    return offset <= GetSize() && length <= GetSize() - offset ? file_.Data().data() + offset : nullptr;
  }

 private:
  platform::MappedFile file_;
};
