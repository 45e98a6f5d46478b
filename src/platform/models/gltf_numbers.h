#pragma once

#include <tiny_gltf.h>

#include <string>
#include <vector>

namespace platform {

// Ends the reading of a file; the text goes to the log.
[[noreturn]] void Refuse(const std::string& why);

// What a file names by index.
template <class Items>
const auto& At(const Items& items, int index, const char* what) {
  if (index < 0 || static_cast<std::size_t>(index) >= items.size()) {
    Refuse(std::string(what) + " " + std::to_string(index) + " is missing");
  }
  return items[index];
}

// The numbers of an accessor, `width` an element and at least one. What the file tells of their place is held against
// its real size.
std::vector<double> ReadNumbers(const tinygltf::Model& file, int index, int width);

}  // namespace platform
