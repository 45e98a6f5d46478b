#include "platform/mapped_file.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include "platform/files.h"

namespace platform {

MappedFile::MappedFile(std::string_view path) {
  const int handle = open(NativePath(path).c_str(), O_RDONLY | O_CLOEXEC);
  if (handle < 0) return;
  struct stat status {};
  if (fstat(handle, &status) == 0 && S_ISREG(status.st_mode) && status.st_size > 0) {
    void* view = mmap(nullptr, status.st_size, PROT_READ, MAP_SHARED, handle, 0);
    if (view != MAP_FAILED) data_ = {static_cast<const std::uint8_t*>(view), static_cast<std::size_t>(status.st_size)};
  }
  close(handle);
}

MappedFile::~MappedFile() {
  if (!data_.empty()) munmap(const_cast<std::uint8_t*>(data_.data()), data_.size());
}

}  // namespace platform
