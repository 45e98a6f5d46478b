#include "fs/archive_set.h"

#include <algorithm>
#include <cstring>
#include <limits>

#include "base/text.h"
#include "platform/files.h"

namespace {

using Buffer = std::unique_ptr<std::uint8_t[]>;

Buffer MakeBuffer(std::uint32_t size) {
  constexpr std::size_t kZerosBehind = 8;
  Buffer buffer = std::make_unique_for_overwrite<std::uint8_t[]>(size + kZerosBehind);
  std::memset(buffer.get() + size, 0, kZerosBehind);
  return buffer;
}

Buffer ReadLooseFile(std::string_view path, std::uint32_t& size) {
  platform::File file(path, platform::File::Mode::Read);
  const std::uint64_t length = file ? file.Size() : 0;
  if (length == 0 || length > std::numeric_limits<std::uint32_t>::max()) return nullptr;
  size = static_cast<std::uint32_t>(length);
  Buffer buffer = MakeBuffer(size);
  return file.Read(buffer.get(), size) ? std::move(buffer) : nullptr;
}

}  // namespace

CArchiveSet& CArchiveSet::GetInstance() {
  static CArchiveSet set;
  return set;
}

bool CArchiveSet::AddArchive(std::string_view path) {
  Archive& archive = archives_.emplace_front(path);
  return archive.pak.Open(&archive.file);
}

void CArchiveSet::AddMemoryFile(std::string_view path, ByteSpan data) {
  const std::lock_guard lock(memoryLock_);
  memoryFiles_[LowerAscii(path)].assign(data.begin(), data.end());
}

void CArchiveSet::ForgetMemoryFiles() {
  const std::lock_guard lock(memoryLock_);
  memoryFiles_.clear();
}

Buffer CArchiveSet::ReadMemoryFile(std::string_view path, std::uint32_t& size) const {
  const std::lock_guard lock(memoryLock_);
  const auto file = memoryFiles_.empty() ? memoryFiles_.end() : memoryFiles_.find(LowerAscii(path));
  if (file == memoryFiles_.end() || file->second.empty()) return nullptr;
  Buffer buffer = MakeBuffer(size = static_cast<std::uint32_t>(file->second.size()));
  std::ranges::copy(file->second, buffer.get());
  return buffer;
}

Buffer CArchiveSet::GetData(std::string_view path, std::uint32_t& size, bool looseOnly) {
  if (Buffer buffer = ReadMemoryFile(path, size)) return buffer;
  const bool isLooseFirst = looseOnly || g_readFolderFirst;
  if (isLooseFirst) {
    Buffer buffer = ReadLooseFile(path, size);
    if (buffer || looseOnly) return buffer;
  }
  const CFileNameKey key(path);
  for (const Archive& archive : archives_) {
    NPakEntry entry;
    if (!archive.pak.FindEntry(key, &entry)) continue;
    Buffer buffer = MakeBuffer(size = entry.realSize);
    if (archive.pak.ReadEntry(entry, buffer.get())) return buffer;
  }
  return isLooseFirst ? nullptr : ReadLooseFile(path, size);
}

bool CArchiveSet::Exists(std::string_view path, bool looseOnly) const {
  if (std::uint32_t size = 0; ReadMemoryFile(path, size)) return true;
  if (!looseOnly) {
    const CFileNameKey key(path);
    for (const Archive& archive : archives_) {
      if (archive.pak.FindEntry(key)) return true;
    }
  }
  return platform::FileExists(path);
}
