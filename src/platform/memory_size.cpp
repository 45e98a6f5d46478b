#include "platform/memory_size.h"

#include <unistd.h>

std::uint64_t platform::GetMemorySize() {
  return static_cast<std::uint64_t>(sysconf(_SC_PHYS_PAGES)) * static_cast<std::uint64_t>(sysconf(_SC_PAGESIZE));
}
