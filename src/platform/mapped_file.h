#pragma once

#include <string_view>
#include <utility>

#include "base/byte_reader.h"

namespace platform {

// A whole file in memory, read-only, fetched from disk as it is used; empty when it can't be opened.
class MappedFile {
 public:
  MappedFile() = default;
  explicit MappedFile(std::string_view path);
  ~MappedFile();
  MappedFile(MappedFile&& other) noexcept : data_(std::exchange(other.data_, {})) {}
  MappedFile& operator=(MappedFile&& other) noexcept {
    std::swap(data_, other.data_);
    return *this;
  }
  ByteSpan Data() const { return data_; }

 private:
  ByteSpan data_;
};

}  // namespace platform
