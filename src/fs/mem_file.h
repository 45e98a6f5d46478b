#pragma once

#include <cstdint>
#include <string_view>

// Read-only bytes that an archive reads from.
class CMemFile {
 public:
  virtual ~CMemFile() = default;
  virtual std::uint64_t GetSize() const = 0;
  // Null when the range doesn't lie in the file. Valid as long as the object.
  virtual const std::uint8_t* Read(std::uint64_t offset, std::uint64_t length) = 0;
};

// A whole file mapped into memory; empty when it can't be opened.
class CMemMapFile : public CMemFile {
 public:
  explicit CMemMapFile(std::string_view path);
  ~CMemMapFile() override;
  CMemMapFile(const CMemMapFile&) = delete;
  CMemMapFile& operator=(const CMemMapFile&) = delete;
  std::uint64_t GetSize() const override { return size_; }
  const std::uint8_t* Read(std::uint64_t offset, std::uint64_t length) override;

 private:
  const std::uint8_t* view_ = nullptr;
  std::uint64_t size_ = 0;
};
