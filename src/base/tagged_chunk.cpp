#include "base/tagged_chunk.h"

#include <algorithm>

Bytes MakeTaggedChunk(std::uint16_t tag, const void* data, std::size_t length) {
  ByteWriter chunk;
  chunk.U16(tag).U32(static_cast<std::uint32_t>(length));
  if (length > 0) chunk.Span({static_cast<const std::uint8_t*>(data), length});
  return chunk.Take();
}

Bytes MakeTaggedChunkFromBuf(std::uint16_t tag, const Bytes& data) {
  return MakeTaggedChunk(tag, data.data(), data.size());
}

std::string TaggedChunk::Text(std::size_t longest) const { return Reader().Text(std::min(data.size(), longest)); }

ChunkWriter::ChunkWriter(std::uint16_t startTag) : endTag_(static_cast<std::uint16_t>(startTag + 1)) {
  Span(startTag, {});
}

ChunkWriter& ChunkWriter::Span(std::uint16_t tag, ByteSpan data) {
  writer_.Span(MakeTaggedChunk(tag, data.data(), data.size()));
  return *this;
}

ChunkWriter& ChunkWriter::Text(std::uint16_t tag, std::string_view text) {
  return Span(tag, ByteWriter().Raw(text).Data());
}

Bytes ChunkWriter::Take() { return Span(endTag_, {}).writer_.Take(); }

ChunkReader::ChunkReader(ByteSpan bytes, std::uint16_t startTag)
    : reader_(bytes), endTag_(static_cast<std::uint16_t>(startTag + 1)) {
  const std::optional<TaggedChunk> start = Read();
  isSection_ = start && start->tag == startTag;
}

std::optional<TaggedChunk> ChunkReader::Next() {
  if (!isSection_) return {};
  const std::optional<TaggedChunk> chunk = Read();
  if (chunk && chunk->tag != endTag_) return chunk;
  isSection_ = false;
  return {};
}

std::optional<TaggedChunk> ChunkReader::Read() {
  const std::uint16_t tag = reader_.U16();
  const std::uint32_t length = reader_.U32();
  const ByteSpan data = reader_.Span(length);
  if (!reader_.Ok()) return {};
  return TaggedChunk{tag, data};
}

int WalkSection(ByteSpan bytes, std::uint16_t startTag, const std::function<void(const TaggedChunk&)>& visit) {
  constexpr std::size_t kHeadSize = 6;
  ChunkReader reader(bytes, startTag);
  if (!reader.IsSection()) return -1;
  std::size_t end = kHeadSize;
  while (const auto chunk = reader.Next()) {
    end += kHeadSize + chunk->data.size();
    visit(*chunk);
  }
  ByteReader rest(bytes.subspan(end));
  const bool hasEnd = rest.U16() == startTag + 1 && rest.U32() == 0 && rest.Ok();
  return static_cast<int>(hasEnd ? end + kHeadSize : bytes.size());
}
