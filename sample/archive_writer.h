#pragma once

#include <map>
#include <string>

#include "base/byte_reader.h"

// A resource archive of these files, by path. Files that don't get smaller are stored as they are.
Bytes MakeArchive(const std::map<std::string, Bytes>& files);

// A zlib stream.
Bytes Deflate(ByteSpan data);
