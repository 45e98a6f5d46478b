#pragma once

#include <string_view>

// Where a path really leads: a link, or a file system that knows a file by more than one name, may hide it.
namespace platform {

// True when both paths lead to one file or folder, or would if it existed.
bool IsSameFile(std::string_view path, std::string_view other);

// Whether a link redirects the path on the way. The folder at its start may be one: players keep it where they like.
bool LeadsThroughLink(std::string_view path);

}  // namespace platform
