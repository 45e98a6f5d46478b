#include "replay/section.h"

#include <algorithm>
#include <utility>

Section& Section::Field(std::uint16_t tag, Writer write, Reader read) {
  m_rows.push_back({tag, std::move(write), std::move(read)});
  return *this;
}

Section& Section::Text(std::uint16_t tag, std::string& text) {
  return Field(
      tag, [&] { return ByteWriter().Raw(text).Take(); }, [&](const TaggedChunk& chunk) { text = chunk.Text(); });
}

Section& Section::Text(std::uint16_t tag, std::string& text, std::size_t width) {
  return Field(
      tag, [&text, width] { return ByteWriter().Text(text, width).Take(); },
      [&text, width](const TaggedChunk& chunk) { text = chunk.Text(width); });
}

Section& Section::Zeros(std::uint16_t tag, std::size_t width) {
  return Field(
      tag, [=] { return Bytes(width); }, [](const TaggedChunk&) {});
}

std::uint32_t Section::ReadWord(ByteSpan data) {
  std::uint32_t word = 0;
  for (std::size_t i = 0; i < std::min(data.size(), sizeof word); ++i) word |= std::uint32_t{data[i]} << 8 * i;
  return word;
}

Bytes Section::Write() const {
  ChunkWriter section(m_startTag);
  for (const Row& row : m_rows) section.Span(row.tag, row.write());
  return section.Take();
}

int Section::Read(ByteSpan bytes) const {
  return WalkSection(bytes, m_startTag, [this](const TaggedChunk& chunk) {
    if (const auto row = std::ranges::find(m_rows, chunk.tag, &Row::tag); row != m_rows.end()) row->read(chunk);
  });
}
