#pragma once

#include <cstdint>

namespace platform {

std::uint64_t GetMemorySize();  // of the machine, in bytes

}  // namespace platform
