#pragma once

#include <cstdint>
#include <optional>

#include "base/byte_reader.h"

// Saved state travels as chunks: u16 tag, u32 length, data. A section starts with an empty chunk of its start tag and
// ends with one of the next tag; readers step over tags that they don't know.
Bytes MakeTaggedChunk(std::uint16_t tag, const void* data = nullptr, std::size_t length = 0);
Bytes MakeTaggedChunkFromBuf(std::uint16_t tag, const Bytes& data);

template <class T>
Bytes MakeTaggedValue(std::uint16_t tag, const T& value) {
  return MakeTaggedChunk(tag, &value, sizeof value);
}

struct TaggedChunk {
  std::uint16_t tag;
  ByteSpan data;
  ByteReader Reader() const { return ByteReader(data); }
};

// Walks the members of one section. Chunks that claim more than there is end it.
class ChunkReader {
 public:
  ChunkReader(ByteSpan bytes, std::uint16_t startTag);
  std::optional<TaggedChunk> Next();
  bool IsSection() const { return isSection_; }  // until its end; never when the bytes start with something else

 private:
  std::optional<TaggedChunk> Read();
  ByteReader reader_;
  std::uint16_t endTag_;
  bool isSection_;
};
