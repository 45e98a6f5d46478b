#include "fs/file_name_key.h"

void CFileNameKey::SetName(std::string_view name) {
  name_ = LowerAscii(name);
  hash_ = HashFileName(name_);
}
