#pragma once

#include <bit>
#include <cstddef>
#include <cstdint>
#include <cstring>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

static_assert(std::endian::native == std::endian::little, "files and packets are read in the machine's own order");

using Bytes = std::vector<std::uint8_t>;
using ByteSpan = std::span<const std::uint8_t>;

// Reads outside input. What lies past the end reads as 0 and marks the reader failed for good.
class ByteReader {
 public:
  ByteReader() = default;
  explicit ByteReader(ByteSpan data) : data_(data) {}
  ByteReader(const void* data, std::size_t size) : data_(static_cast<const std::uint8_t*>(data), size) {}

  template <class T>
  requires std::is_arithmetic_v<T> || std::is_enum_v<T> T Get() {
    T value{};
    if (const std::uint8_t* bytes = Take(sizeof(T))) std::memcpy(&value, bytes, sizeof(T));
    return value;
  }
  std::uint8_t U8() { return Get<std::uint8_t>(); }
  std::uint16_t U16() { return Get<std::uint16_t>(); }
  std::uint32_t U32() { return Get<std::uint32_t>(); }
  std::int16_t I16() { return Get<std::int16_t>(); }
  std::int32_t I32() { return Get<std::int32_t>(); }
  float F32() { return Get<float>(); }

  // A text field of fixed length, up to its first zero byte.
  std::string Text(std::size_t length);
  // A text that ends with a zero byte.
  std::string ZeroText();
  ByteSpan Span(std::size_t length);  // empty when the data are shorter
  void Skip(std::size_t length) { Take(length); }
  bool Magic(std::string_view expected);  // false also marks the reader failed

  // A count of records from the file: 0 and failed when that many records of that size can't follow.
  std::size_t Count(std::int64_t count, std::size_t recordSize);

  std::size_t Position() const { return position_; }
  void Seek(std::size_t position);
  std::size_t Left() const { return data_.size() - position_; }
  ByteSpan Rest() const { return data_.subspan(position_); }
  bool Ok() const { return !failed_; }
  void Fail() { failed_ = true; }

 private:
  const std::uint8_t* Take(std::size_t length);

  ByteSpan data_;
  std::size_t position_ = 0;
  bool failed_ = false;
};

// Builds files and packets field by field.
class ByteWriter {
 public:
  template <class T>
  requires std::is_arithmetic_v<T> || std::is_enum_v<T> ByteWriter& Put(T value) {
    const auto* bytes = reinterpret_cast<const std::uint8_t*>(&value);
    bytes_.insert(bytes_.end(), bytes, bytes + sizeof(T));
    return *this;
  }
  ByteWriter& U8(std::uint8_t value) { return Put(value); }
  ByteWriter& U16(std::uint16_t value) { return Put(value); }
  ByteWriter& U32(std::uint32_t value) { return Put(value); }
  ByteWriter& I32(std::int32_t value) { return Put(value); }
  ByteWriter& F32(float value) { return Put(value); }
  ByteWriter& Text(std::string_view text, std::size_t length);  // cut to length - 1, padded with zeros
  ByteWriter& ZeroText(std::string_view text);
  ByteWriter& Span(ByteSpan bytes);
  ByteWriter& Raw(std::string_view text);  // as it stands, without a zero byte

  template <class T>
  void PutAt(std::size_t position, T value) {
    std::memcpy(bytes_.data() + position, &value, sizeof(T));
  }
  std::size_t Size() const { return bytes_.size(); }
  const Bytes& Data() const { return bytes_; }
  Bytes Take() { return std::move(bytes_); }

 private:
  Bytes bytes_;
};
