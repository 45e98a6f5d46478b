#pragma once

#include <cstdint>
#include <list>
#include <memory>
#include <string_view>

#include "fs/pak.h"

// Loose files are searched before the archives; the client information sets it.
inline bool g_readFolderFirst = false;

// The opened archives; the one added last is searched first. Once start-up has added them, any thread may read.
class CArchiveSet {
 public:
  static CArchiveSet& GetInstance();

  bool AddArchive(std::string_view path);  // false: missing or damaged; it then holds no files
  // Null when nobody has the file. 8 zero bytes follow the data. Empty loose files count as missing.
  std::unique_ptr<std::uint8_t[]> GetData(std::string_view path, std::uint32_t& size, bool looseOnly);
  bool Exists(std::string_view path, bool looseOnly) const;
  void Clear() { archives_.clear(); }

 private:
  struct Archive {
    explicit Archive(std::string_view path) : file(path) {}
    CMemMapFile file;
    CNPak pak;
  };
  std::list<Archive> archives_;
};
