#include "fs/pak.h"

#include <algorithm>
#include <bit>
#include <cstring>

#include "base/code_page.h"
#include "base/log.h"
#include "fs/inflate.h"

namespace {

constexpr std::uint32_t kLayoutMask = 0xFF00, kOldLayout = 0x0100, kCurrentLayout = 0x0200;
constexpr std::uint64_t kFieldBytes = 17;  // of a record, behind its name

// Deflate can't make more of a byte. A size beyond it comes from a damaged table and must not be allocated.
constexpr std::uint64_t kMostPerByte = 1032;

}  // namespace

bool CNPak::Open(CMemFile* file) {
  *this = CNPak();
  const std::uint8_t* bytes = file ? file->Read(0, kHeaderSize) : nullptr;
  if (!bytes) return false;
  ByteReader header(bytes, kHeaderSize);
  if (!header.Magic({kMagic, sizeof kMagic})) return false;
  header.Skip(14);
  const std::uint32_t tableOffset = header.U32();
  const std::uint32_t countBase = header.U32();
  const std::uint32_t count = header.U32() - countBase - kCountBase;
  const std::uint32_t layout = header.U32() & kLayoutMask;
  if (layout == kOldLayout) LogLine("An archive has the old, enciphered table, which can't be read.");
  file_ = file;
  if (layout == kCurrentLayout && ReadTable(std::uint64_t{kHeaderSize} + tableOffset, count)) return true;
  *this = CNPak();
  return false;
}

bool CNPak::ReadTable(std::uint64_t offset, std::uint32_t count) {
  const std::uint8_t* sizes = file_->Read(offset, 8);
  if (!sizes) return false;
  ByteReader reader(sizes, 8);
  const std::uint32_t packedSize = reader.U32(), realSize = reader.U32();
  const std::uint8_t* packed = file_->Read(offset + 8, packedSize);
  if (!packed || realSize > packedSize * kMostPerByte || count > realSize / kFieldBytes) return false;
  table_.resize(realSize);
  if (!Inflate({packed, packedSize}, table_)) return false;

  slots_.resize(std::bit_ceil(std::size_t{count} * 2 + 1));
  std::uint64_t position = 0;
  for (; count_ < count; ++count_) {
    Slot record{HashFileName({}), static_cast<std::uint32_t>(position)};
    for (; position < realSize && table_[position] != 0; ++position) {
      const char letter = LowerAscii(static_cast<char>(table_[position]));
      table_[position] = static_cast<std::uint8_t>(letter);
      record.hash = HashFileName({&letter, 1}, record.hash);
    }
    position += 1 + kFieldBytes;
    if (position > realSize) return false;
    std::size_t slot = record.hash;
    while (slots_[slot &= slots_.size() - 1].position != kEmpty) ++slot;
    slots_[slot] = record;
  }
  return true;
}

NPakEntry CNPak::GetEntry(std::uint32_t position) const {
  NPakEntry entry;
  entry.name = reinterpret_cast<const char*>(table_.data()) + position;
  ByteReader fields(table_.data() + position + entry.name.size() + 1, kFieldBytes);
  entry.packedSize = fields.U32();
  entry.storedSize = fields.U32();
  entry.realSize = fields.U32();
  entry.flags = fields.U8();
  entry.offset = fields.U32();
  return entry;
}

bool CNPak::FindEntry(const CFileNameKey& key, NPakEntry* entry) const {
  if (slots_.empty()) return false;
  for (std::size_t slot = key.GetHash();; ++slot) {
    const Slot& record = slots_[slot &= slots_.size() - 1];
    if (record.position == kEmpty) return false;
    if (record.hash != key.GetHash()) continue;
    const NPakEntry found = GetEntry(record.position);
    if (found.name != key.GetName()) continue;
    if (entry) *entry = found;
    const bool liesInFile = std::uint64_t{kHeaderSize} + found.offset + found.storedSize <= file_->GetSize();
    return liesInFile && found.realSize <= found.storedSize * kMostPerByte;
  }
}

bool CNPak::ReadEntry(const NPakEntry& entry, std::uint8_t* destination) const {
  if (entry.flags & (kCipherA | kCipherB)) {
    LogOnce("An archive's entry is enciphered and can't be read: " + ToUtf8(entry.name, platform::kNameCodePage));
    return false;
  }
  const std::uint8_t* stored = file_->Read(std::uint64_t{kHeaderSize} + entry.offset, entry.storedSize);
  if (!stored) return false;
  if (entry.flags & kDeflated) {
    return Inflate({stored, std::min(entry.packedSize, entry.storedSize)}, {destination, entry.realSize});
  }
  if (entry.realSize > entry.storedSize) return false;
  std::memcpy(destination, stored, entry.realSize);
  return true;
}
