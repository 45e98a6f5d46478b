#pragma once

#include "base/text.h"
#include "sample/files.h"

// Lets a resource be found under another name too. Both names leave out the folder of their kind.
inline void AddAlias(SampleFiles& files, const std::string& name, const std::string& resource) {
  const std::string line = LowerAscii(name) + '#' + resource + "#\r\n";
  Bytes& table = files.archived["resNameTable.txt"];
  table.insert(table.end(), line.begin(), line.end());
}
