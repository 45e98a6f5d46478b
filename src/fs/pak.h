#pragma once

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "fs/mem_file.h"

// A lower-cased name and its hash; ordered by hash, then by the bytes of the name.
class CFileNameKey {
 public:
  CFileNameKey() { Clear(); }
  explicit CFileNameKey(std::string_view name) { SetName(name); }
  void SetName(std::string_view name);
  void Clear() { SetName({}); }
  std::uint32_t GetHash() const { return hash_; }
  const std::string& GetName() const { return name_; }
  bool operator==(const CFileNameKey&) const = default;
  std::strong_ordering operator<=>(const CFileNameKey& other) const;

 private:
  std::uint32_t hash_ = 0;
  std::string name_;
};

struct NPakEntry {
  std::uint32_t storedSize = 0, packedSize = 0, realSize = 0, offset = 0;
  std::uint8_t flags = 0;
  CFileNameKey key;
};

// A resource archive: a compressed table of entries, looked up by name.
class CNPak {
 public:
  static constexpr char kMagic[] = "Zidide vi Vuziz";  // with its zero byte
  static constexpr std::uint32_t kHeaderSize = 46;     // offsets count from here
  static constexpr std::uint8_t kDeflated = 0x01, kCipherA = 0x02, kCipherB = 0x04;

  bool Open(CMemFile* file);
  bool FindEntry(const CFileNameKey& key, NPakEntry* entry) const;
  bool ReadEntry(const NPakEntry& entry, std::uint8_t* destination) const;  // room for entry.realSize bytes
  std::size_t GetCount() const { return entries_.size(); }

 private:
  CMemFile* file_ = nullptr;
  std::vector<NPakEntry> entries_;  // sorted by key
};
