#include "platform/same_file.h"

#include <filesystem>

#include "base/text.h"
#include "platform/files.h"

namespace platform {

bool IsSameFile(std::string_view path, std::string_view other) {
  const std::string native = NativePath(path), otherNative = NativePath(other);
  std::error_code error;
  return EqualsIgnoreCase(native, otherNative) || std::filesystem::equivalent(native, otherNative, error);
}

bool LeadsThroughLink(std::string_view path) {
  const std::filesystem::path native = NativePath(path);
  std::filesystem::path part;
  for (const std::filesystem::path& name : native) {
    const bool isStart = part.empty();
    part /= name;
    std::error_code error;
    if (!std::filesystem::is_symlink(part, error)) continue;
    if (!isStart || !std::filesystem::is_directory(part, error)) return true;
  }
  return false;
}

}  // namespace platform
