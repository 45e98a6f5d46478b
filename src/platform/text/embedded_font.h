#pragma once

#include <string>
#include <string_view>

// Private to the folder.
namespace platform {

// Turns an embedded-font file into an ordinary one, which lives as long as the program. Empty when it is damaged.
std::string UnpackEmbeddedFont(std::string_view path);

}  // namespace platform
