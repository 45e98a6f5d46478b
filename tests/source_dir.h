#pragma once

#include <string>

// Where the project lies: for files that tests compare with.
std::string SourceDir();
