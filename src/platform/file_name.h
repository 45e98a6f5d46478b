#pragma once

#include <string>
#include <string_view>

// A file's name after a text that players write or read, in the service's code page. "_" stands for what a name can't
// hold.
std::string SanitizeFileName(std::string_view text);
std::string ShowFileName(std::string_view name);  // the way back
