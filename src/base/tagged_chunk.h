#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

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
  std::string Text(std::size_t longest = 259) const;  // up to a zero byte, if there is one
};

// Writes one section: ChunkWriter(kState).Text(kName, name).I32(kLevel, level).Take()
class ChunkWriter {
 public:
  explicit ChunkWriter(std::uint16_t startTag);
  ChunkWriter& Span(std::uint16_t tag, ByteSpan data);
  ChunkWriter& Text(std::uint16_t tag, std::string_view text);  // without a zero byte
  ChunkWriter& U8(std::uint16_t tag, std::uint8_t value) { return Span(tag, ByteWriter().U8(value).Data()); }
  ChunkWriter& U16(std::uint16_t tag, std::uint16_t value) { return Span(tag, ByteWriter().U16(value).Data()); }
  ChunkWriter& I32(std::uint16_t tag, std::int32_t value) { return Span(tag, ByteWriter().I32(value).Data()); }
  Bytes Take();  // ends the section

 private:
  ByteWriter writer_;
  std::uint16_t endTag_;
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

// Visits the members of a section. Gives the place behind it, all of the bytes when its end is missing, or -1 when they
// hold another one.
int WalkSection(ByteSpan bytes, std::uint16_t startTag, const std::function<void(const TaggedChunk&)>& visit);
