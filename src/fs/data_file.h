#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "base/byte_reader.h"
#include "platform/files.h"

// A whole file in memory, taken from the archives or from disk, or a loose file being written.
class CDataFile {
 public:
  static constexpr int kRead = 0;
  static constexpr int kWrite = 0x1001;

  // Reading: `normalize` puts "data\" in front, `looseOnly` leaves the archives out. False when nobody has the file.
  // Servers and data files give such names: one that leads out of the client's folder counts as missing.
  bool Open(std::string_view path, int mode = kRead, bool normalize = true, bool looseOnly = false);
  bool Read(void* destination, std::uint32_t length);
  bool Write(const void* source, std::uint32_t length);
  bool Seek(std::uint32_t distance, int method);
  void Close();

  ByteSpan Data() const { return {buffer_.get(), buffer_ ? size_ : 0}; }
  ByteReader Reader() const { return ByteReader(Data()); }
  std::string_view Text() const { return {reinterpret_cast<const char*>(buffer_.get()), buffer_ ? size_ : 0}; }
  std::uint32_t GetSize() const { return size_; }
  const std::string& GetPath() const { return path_; }

 private:
  platform::File handle_;
  std::unique_ptr<std::uint8_t[]> buffer_;
  std::uint32_t position_ = 0;
  std::uint32_t size_ = 0;
  std::string path_;
};

std::string NormalizePath(std::string_view path);
bool FileExists(std::string_view path, bool looseOnly = false);
