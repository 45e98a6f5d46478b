#pragma once

#include "base/byte_reader.h"
#include "spare/streams/base_stream.h"

// A stream on a whole file in memory. It never grows, and nothing goes back to the disk.
class CMemStream : public CBaseStream {
 public:
  using CBaseStream::Open;
  bool Open(std::string_view name, const std::string& mode) override;
  void Assign(Bytes contents);
  bool Close() override;
  std::size_t Read(void* buffer, std::size_t size, std::size_t count) override;
  std::size_t Write(const void* buffer, std::size_t size, std::size_t count) override;
  int Seek(std::int64_t offset, int origin) override;  // refused beyond either end
  std::int64_t Tell() const override;
  bool ReadLine(std::span<char16_t> buffer) override;  // up to a zero, LF, CR or 0xFFFF

 private:
  std::span<std::uint8_t> Advance(std::size_t size, std::size_t count);

  std::optional<Bytes> contents_;
  std::size_t offset_ = 0;
};
