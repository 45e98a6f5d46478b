#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "base/byte_reader.h"
#include "fs/file_name_key.h"
#include "fs/mem_file.h"

struct NPakEntry {
  std::string_view name;  // in lower case; lives as long as its archive
  std::uint32_t packedSize = 0, storedSize = 0, realSize = 0;
  std::uint8_t flags = 0;
  std::uint32_t offset = 0;
};

// A resource archive: a compressed table of entries, looked up by name.
class CNPak {
 public:
  static constexpr char kMagic[] = "Zidide vi Vuziz";  // with its zero byte
  static constexpr std::uint32_t kHeaderSize = 46;     // offsets count from here
  static constexpr std::uint32_t kCountBase = 7;       // taken off the header's count, next to a number of its own
  static constexpr std::uint8_t kDeflated = 0x01, kCipherA = 0x02, kCipherB = 0x04;

  bool Open(CMemFile* file);
  bool FindEntry(const CFileNameKey& key, NPakEntry* entry = nullptr) const;
  bool ReadEntry(const NPakEntry& entry, std::uint8_t* destination) const;  // room for entry.realSize bytes
  std::size_t GetCount() const { return count_; }

 private:
  bool ReadTable(std::uint64_t offset, std::uint32_t count);
  NPakEntry GetEntry(std::uint32_t position) const;

  // Hash and place in the table of each record, spread by hash, so that a name is found at once.
  struct Slot {
    std::uint32_t hash = 0, position = kEmpty;
  };
  static constexpr std::uint32_t kEmpty = 0xFFFFFFFF;

  CMemFile* file_ = nullptr;
  Bytes table_;  // the records as stored, names in lower case
  std::vector<Slot> slots_;
  std::size_t count_ = 0;
};
