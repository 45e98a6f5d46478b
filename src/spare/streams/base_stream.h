#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>

// Streams of bytes, wide texts and tagged chunks.
class CBaseStream {
 public:
  enum Origin : int { kFromStart = 0, kFromHere = 1, kFromEnd = 2 };

  // On disk the tag, of 16 or 32 bits, and a length of 32 bits that counts this header too.
  template <class Tag>
  struct ChunkHeader {
    static constexpr std::uint32_t kSize = sizeof(Tag) + 4;
    Tag tag = 0;
    std::uint32_t length = 0;
  };

  virtual ~CBaseStream() = default;

  virtual bool Open(std::string_view name, const std::string& mode) = 0;  // fopen's modes
  bool Open(std::string_view name) { return Open(name, "rb"); }
  virtual bool Close() = 0;
  // A file answers with the elements that it moved, memory with the bytes.
  virtual std::size_t Read(void* buffer, std::size_t size, std::size_t count) = 0;
  virtual std::size_t Write(const void* buffer, std::size_t size, std::size_t count) = 0;
  virtual int Seek(std::int64_t offset, int origin) = 0;  // 0 or -1
  virtual std::int64_t Tell() const = 0;                  // -1 when nothing is open
  // Always ends the text with a zero; the rest of a line that doesn't fit comes next. False when nothing was left.
  virtual bool ReadLine(std::span<char16_t> buffer) = 0;
  bool WriteString(std::u16string_view text);  // with a zero behind it

  // Tag is std::uint16_t or std::uint32_t.
  template <class Tag>
  std::optional<ChunkHeader<Tag>> ReadChunkHeader() {
    ChunkHeader<Tag> header;
    if (!Get(header.tag) || !Get(header.length) || header.length < header.kSize) return std::nullopt;
    return header;
  }

  template <class Tag>
  std::optional<ChunkHeader<Tag>> PeekChunkHeader() {
    const std::int64_t start = Tell();
    const auto header = ReadChunkHeader<Tag>();
    Seek(start, kFromStart);
    return header;
  }

  // The caller keeps the start for EndChunk, so that chunks can hold chunks.
  template <class Tag>
  struct ChunkStart {
    std::int64_t position;
  };

  template <class Tag>
  std::optional<ChunkStart<Tag>> BeginChunk(Tag tag) {
    const std::int64_t start = Tell();
    if (!Put(tag) || !Put(std::uint32_t{0})) return std::nullopt;
    return ChunkStart<Tag>{start};
  }

  template <class Tag>
  bool EndChunk(ChunkStart<Tag> start) {
    const std::int64_t end = Tell();
    return Seek(start.position + std::int64_t{sizeof(Tag)}, kFromStart) == 0 &&
           Put(static_cast<std::uint32_t>(end - start.position)) && Seek(end, kFromStart) == 0;
  }

  template <class Tag>
  bool SkipChunkData(const ChunkHeader<Tag>& header) {
    return Seek(header.length - header.kSize, kFromHere) == 0;
  }

  template <class Tag>
  bool SkipChunk() {
    const auto header = ReadChunkHeader<Tag>();
    return header && SkipChunkData(*header);
  }

 protected:
  bool ReadUntil(std::span<char16_t> buffer, std::u16string_view ends);  // a zero always ends the line

 private:
  bool Get(auto& value) { return Read(&value, 1, sizeof value) == sizeof value; }
  bool Put(auto value) { return Write(&value, 1, sizeof value) == sizeof value; }
};
