#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/byte_reader.h"

// Every path of the game goes through here: back-slashes, any letter case, "..", names in code page 949.
namespace platform {

inline constexpr int kNameCodePage = 949;  // of file names, under every service

// The path on this machine: found without regard to letter case where it exists, as written (in UTF-8) where not.
// ".." is resolved as text, so the folders on the way need not exist. Drive letters are dropped.
std::string NativePath(std::string_view path);

// A path of this machine as the game writes it. Letters that its code page lacks stand as %XX; NativePath finds them.
std::string GamePath(std::string_view nativePath);

// Where the player finds a file of the game: from the root, written as this machine does, in the service's code page.
std::string ShownPath(std::string_view path);

// False for absolute paths, drive letters and paths that lead out of the folder they start in: what a server, a
// player or data may name.
bool StaysInside(std::string_view path);

// The name with separators, "*", "?", ".." and control characters taken out.
std::string SafeFileName(std::string_view name);

std::optional<Bytes> ReadFile(std::string_view path);
bool WriteFile(std::string_view path, ByteSpan data);  // aside, then renamed over the old file; the log tells why not
bool WriteFile(std::string_view path, std::string_view text);
bool AppendFile(std::string_view path, std::string_view text);
bool FileExists(std::string_view path);  // "*" and "?" match in the last part; folders count
bool IsFolder(std::string_view path);
bool MakeFolder(std::string_view path);                       // with all folders above it; true when it exists
bool RemoveFile(std::string_view path);                       // read-only files too
bool RemoveTree(std::string_view path);                       // never follows links
bool RenameFile(std::string_view from, std::string_view to);  // over an existing file

// Names in code page 949, without "." and "..", in the order the file system reports them. "*.*" matches all.
std::vector<std::string> ListFolder(std::string_view folder, std::string_view pattern = "*");

std::string CurrentFolder();  // with back-slashes, as the game writes paths
std::string ProgramFile();

// An open file, read at any place or written in order. Folders don't open.
class File {
 public:
  enum class Mode { Read, Create, Append };
  File() = default;
  File(std::string_view path, Mode mode);
  ~File();
  File(File&& other) noexcept;
  File& operator=(File&& other) noexcept;

  explicit operator bool() const { return handle_ >= 0; }
  std::uint64_t Size() const;
  bool ReadAt(std::uint64_t offset, void* destination, std::size_t length) const;  // all of it or false
  bool Read(void* destination, std::size_t length);
  bool Write(const void* source, std::size_t length);
  bool Seek(std::int64_t distance, int whence);  // 0 from the start, 1 from here, 2 from the end
  bool Close();                                  // false when what was written could not be kept

 private:
  int handle_ = -1;
};

}  // namespace platform
