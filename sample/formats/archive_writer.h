#pragma once

#include <map>
#include <string>

#include "base/byte_reader.h"

// A resource archive of these files, by path below the folder. Files that don't get smaller are stored as they are.
Bytes MakeArchive(const std::map<std::string, Bytes>& files, const std::string& folder = "data\\");

// A zlib stream.
Bytes Deflate(ByteSpan data);
