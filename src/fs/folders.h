#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/files.h"

// Adds the names that match, folders too; the folder ends with a back-slash.
inline void ListDirectory(std::vector<std::string>& names, std::string_view folder, std::string_view pattern) {
  for (std::string& name : platform::ListFolder(folder, pattern)) names.push_back(std::move(name));
}

// True when every folder along the path exists afterwards.
inline bool MakeDirectoryPath(std::string_view path) { return platform::MakeFolder(path); }

// The folder with everything below it, read-only files too.
inline void DeleteFolderTree(std::string_view folder) { platform::RemoveTree(folder); }
