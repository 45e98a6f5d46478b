#pragma once

#include <optional>
#include <string_view>

#include "base/byte_reader.h"

// Files that hold named streams in chained sectors, as old workbooks do. Streams have 4096 bytes or more: shorter ones
// would lie elsewhere.
inline constexpr std::size_t kLeastStream = 4096;

std::optional<Bytes> ReadCompoundStream(ByteSpan file, std::string_view name);
Bytes WriteCompoundFile(std::string_view name, Bytes stream);  // filled up with zeros
