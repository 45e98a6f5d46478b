#pragma once

#include <map>
#include <string>
#include <string_view>

#include "base/byte_reader.h"

inline constexpr int kUsualPort = 6900;

// The files of the sample world, by path with back-slashes in code page 949.
struct SampleFiles {
  std::map<std::string, Bytes> archived;  // the path starts below "data\"
  std::map<std::string, Bytes> loose;     // in the folder where the client runs

  void Add(const std::string& path, Bytes data) { archived[path] = std::move(data); }
  void AddText(const std::string& path, std::string_view text) { archived[path] = Bytes(text.begin(), text.end()); }
  void AddLooseText(const std::string& path, std::string_view text) { loose[path] = Bytes(text.begin(), text.end()); }
};

// Everything that the makers of this folder have. The three servers listen at that port and the two after it.
SampleFiles MakeSampleWorld(int firstPort = kUsualPort);
