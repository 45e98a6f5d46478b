#include "spare/workbooks/compound_file.h"

#include <algorithm>

namespace {

constexpr std::uint64_t kMagic = 0xE11AB1A1E011CFD0;
constexpr std::size_t kSector = 512, kLinksOfSector = kSector / 4, kEntry = 128, kTablePlaces = 109;
constexpr std::uint32_t kFree = 0xFFFFFFFF, kEnd = 0xFFFFFFFE, kTable = 0xFFFFFFFD;
constexpr std::uint8_t kStreamType = 2, kRootType = 5;

std::size_t CountSectors(std::size_t bytes) { return (bytes + kSector - 1) / kSector; }

class Reader {
 public:
  explicit Reader(ByteSpan file) : file_(file) {
    ByteReader header(file);
    if (header.Get<std::uint64_t>() != kMagic) return;
    header.Seek(44);
    const std::uint32_t tables = header.U32();
    directory_ = header.U32();
    header.Seek(76);
    for (std::uint32_t i = 0; i < std::min<std::uint32_t>(tables, kTablePlaces); ++i) {
      ByteReader table(GetSector(header.U32()));
      while (table.Left() >= 4) next_.push_back(table.U32());
    }
  }

  Bytes ReadChain(std::uint32_t sector) const {
    Bytes bytes;
    // A ring in a damaged file ends as well.
    for (std::size_t left = next_.size(); left > 0 && sector < next_.size(); --left, sector = next_[sector]) {
      const ByteSpan part = GetSector(sector);
      bytes.insert(bytes.end(), part.begin(), part.end());
    }
    return bytes;
  }
  Bytes ReadDirectory() const { return ReadChain(directory_); }

 private:
  ByteSpan GetSector(std::uint32_t number) const {
    const std::size_t start = (std::size_t{number} + 1) * kSector;  // the header comes first
    return start < file_.size() ? file_.subspan(start, std::min(kSector, file_.size() - start)) : ByteSpan();
  }

  ByteSpan file_;
  std::vector<std::uint32_t> next_;  // of each sector
  std::uint32_t directory_ = kEnd;
};

// Names have 16-bit letters.
std::string ReadName(ByteSpan entry) {
  std::string name;
  for (std::size_t i = 0; i < 64 && entry[i] != 0; i += 2) name += static_cast<char>(entry[i]);
  return name;
}

void WriteEntry(ByteWriter& out, std::string_view name, std::uint8_t type, std::uint32_t child, std::uint32_t start,
                std::size_t size) {
  const std::size_t entry = out.Size();
  for (const char c : name) out.U16(static_cast<std::uint8_t>(c));
  while (out.Size() < entry + 64) out.U8(0);
  out.U16(name.empty() ? 0 : static_cast<std::uint16_t>((name.size() + 1) * 2)).U8(type).U8(1);
  out.U32(kFree).U32(kFree).U32(child);
  while (out.Size() < entry + 116) out.U8(0);
  out.U32(start).U32(static_cast<std::uint32_t>(size)).U32(0);
}

}  // namespace

std::optional<Bytes> ReadCompoundStream(ByteSpan file, std::string_view name) {
  const Reader reader(file);
  const Bytes directory = reader.ReadDirectory();
  for (std::size_t at = 0; at + kEntry <= directory.size(); at += kEntry) {
    const ByteSpan entry = ByteSpan(directory).subspan(at, kEntry);
    if (ReadName(entry) != name) continue;
    ByteReader place(entry.subspan(116));
    const std::uint32_t start = place.U32(), size = place.U32();
    Bytes stream = reader.ReadChain(start);
    if (size < kLeastStream || stream.size() < size) return std::nullopt;
    stream.resize(size);
    return stream;
  }
  return std::nullopt;
}

// Header, directory, stream, tables.
Bytes WriteCompoundFile(std::string_view name, Bytes stream) {
  stream.resize(std::max(stream.size(), kLeastStream));
  const std::size_t sectors = CountSectors(stream.size());
  std::size_t tables = 1;
  while (tables * kLinksOfSector < 1 + sectors + tables) ++tables;

  ByteWriter out;
  out.Put(kMagic).Put(std::uint64_t{0}).Put(std::uint64_t{0});
  out.U16(0x3E).U16(3).U16(0xFFFE).U16(9).U16(6);  // versions, byte order, sizes as powers of two
  while (out.Size() < 44) out.U8(0);
  out.U32(static_cast<std::uint32_t>(tables)).U32(0).U32(0).U32(kLeastStream).U32(kEnd).U32(0).U32(kEnd).U32(0);
  for (std::size_t i = 0; i < kTablePlaces; ++i) {
    out.U32(i < tables ? static_cast<std::uint32_t>(1 + sectors + i) : kFree);
  }

  WriteEntry(out, "Root Entry", kRootType, 1, kEnd, 0);
  WriteEntry(out, name, kStreamType, kFree, 1, stream.size());
  for (int i = 0; i < 2; ++i) WriteEntry(out, "", 0, kFree, 0, 0);

  out.Span(stream);
  while (out.Size() % kSector != 0) out.U8(0);

  out.U32(kEnd);
  for (std::size_t i = 1; i <= sectors; ++i) out.U32(i < sectors ? static_cast<std::uint32_t>(i + 1) : kEnd);
  for (std::size_t i = 0; i < tables; ++i) out.U32(kTable);
  while (out.Size() % kSector != 0) out.U32(kFree);
  return out.Take();
}
