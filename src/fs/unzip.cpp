#include "fs/unzip.h"

#include <zip.h>

#include <algorithm>
#include <array>
#include <memory>
#include <string>

#include "base/code_page.h"
#include "base/log.h"
#include "base/text.h"
#include "platform/files.h"

namespace {

struct Close {
  void operator()(zip_t* archive) const { zip_discard(archive); }
  void operator()(zip_file_t* entry) const { zip_fclose(entry); }
};

// Names are bytes of the home service's code page unless the entry says that they are UTF-8. Read by the strict rule,
// all other names change.
std::string GetEntryPath(zip_t* archive, zip_uint64_t index) {
  const char* raw = zip_get_name(archive, index, ZIP_FL_ENC_RAW);
  if (!raw) return {};
  std::string path = raw;
  const char* strict = zip_get_name(archive, index, ZIP_FL_ENC_STRICT);
  if (strict && path == strict) path = FromUtf8(path, platform::kNameCodePage);
  std::replace(path.begin(), path.end(), '/', '\\');
  return path;
}

bool UnpackEntry(zip_t* archive, zip_uint64_t index, const std::string& path) {
  if (path.ends_with('\\')) return platform::MakeFolder(path);
  const std::size_t slash = path.rfind('\\');
  const std::unique_ptr<zip_file_t, Close> entry(zip_fopen_index(archive, index, 0));
  if (!entry || !platform::MakeFolder(path.substr(0, slash))) return false;
  platform::File file(path, platform::File::Mode::Create);
  std::array<char, 65536> buffer;
  zip_int64_t length = 0;
  while ((length = zip_fread(entry.get(), buffer.data(), buffer.size())) > 0) {
    if (!file.Write(buffer.data(), static_cast<std::size_t>(length))) return false;
  }
  return length == 0 && file.Close();
}

bool UnpackAll(std::string_view name, const std::string& folder) {
  const std::unique_ptr<zip_t, Close> archive(zip_open(platform::NativePath(name).c_str(), ZIP_RDONLY, nullptr));
  if (!archive || !platform::MakeFolder(folder)) return false;
  const zip_int64_t count = zip_get_num_entries(archive.get(), 0);
  for (zip_int64_t i = 0; i < count; ++i) {
    const std::string path = GetEntryPath(archive.get(), i);
    if (path.empty() || !platform::StaysInside(path)) {
      LogLine("Left out of " + ToUtf8(name, platform::kNameCodePage) + ": " + ToUtf8(path, platform::kNameCodePage));
    } else if (!UnpackEntry(archive.get(), i, FormatToString("%s\\%s", folder, path))) {
      return false;
    }
  }
  return true;
}

}  // namespace

bool Unzip(std::string_view archive, std::string_view folder) {
  const std::string aside = std::string(folder) + "~";
  platform::RemoveTree(aside);
  if (UnpackAll(archive, aside) && platform::RenameFile(aside, folder)) return true;
  platform::RemoveTree(aside);
  return false;
}
