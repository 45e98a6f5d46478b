#pragma once

#include <filesystem>
#include <fstream>
#include <string>

#include "base/byte_reader.h"
#include "temp_folder.h"

// Loads a resource from bytes, as a loose file of the data folder.
template <class Resource>
bool LoadFrom(Resource& resource, const Bytes& bytes) {
  TempFolder folder;
  std::filesystem::create_directory("data");
  std::ofstream("data/test.bin", std::ios::binary)
      .write(reinterpret_cast<const char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
  return resource.Load("test.bin");
}
