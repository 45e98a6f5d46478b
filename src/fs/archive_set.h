#pragma once

#include <cstdint>
#include <list>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>

#include "base/byte_reader.h"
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

  // Files that lie in no folder and no archive; they come before all others. Any thread may read meanwhile.
  void AddMemoryFile(std::string_view path, ByteSpan data);
  void ForgetMemoryFiles();

 private:
  struct Archive {
    explicit Archive(std::string_view path) : file(path) {}
    CMemMapFile file;
    CNPak pak;
  };
  std::unique_ptr<std::uint8_t[]> ReadMemoryFile(std::string_view path, std::uint32_t& size) const;

  std::list<Archive> archives_;
  std::map<std::string, Bytes> memoryFiles_;  // by path in small letters
  mutable std::mutex memoryLock_;
};
