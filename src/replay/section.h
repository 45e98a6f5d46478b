#pragma once

#include <concepts>
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "base/tagged_chunk.h"

// A table of tags and the variables that they carry: it serves writer and reader.
//   Section(4000).Byte(4010, isRefused).Words(4011, isForbidden, isLeader).Text(4014, name).Write()
class Section {
 public:
  using Writer = std::function<Bytes()>;
  using Reader = std::function<void(const TaggedChunk&)>;

  explicit Section(std::uint16_t startTag) : m_startTag(startTag) {}

  // Numbers of 32 bits, and arrays of them, take the tags from the first one on.
  template <class... Values>
  Section& Words(std::uint16_t tag, Values&... values) {
    (AddWords(tag, values), ...);
    return *this;
  }
  template <std::integral T>
  Section& Byte(std::uint16_t tag, T& value) {
    return Field(
        tag, [&] { return Bytes{static_cast<std::uint8_t>(value)}; },
        [&](const TaggedChunk& chunk) { value = chunk.Reader().U8(); });
  }
  Section& Text(std::uint16_t tag, std::string& text);
  Section& Text(std::uint16_t tag, std::string& text, std::size_t width);  // padded with zeros
  Section& Zeros(std::uint16_t tag, std::size_t width = 4);                // the format has it; nothing is taken
  Section& Field(std::uint16_t tag, Writer write, Reader read);

  Bytes Write() const;
  int Read(ByteSpan bytes) const;  // as WalkSection

 private:
  struct Row {
    std::uint16_t tag;
    Writer write;
    Reader read;
  };

  static std::uint32_t ReadWord(ByteSpan data);

  template <class T>
  void AddWords(std::uint16_t& tag, T& value) {
    if constexpr (std::integral<T>) {
      static_assert(sizeof(T) == 4);
      Field(
          tag++, [&] { return ByteWriter().Put(value).Take(); },
          [&](const TaggedChunk& chunk) { value = static_cast<T>(ReadWord(chunk.data)); });
    } else {
      for (auto& element : value) AddWords(tag, element);
    }
  }

  std::uint16_t m_startTag;
  std::vector<Row> m_rows;
};
