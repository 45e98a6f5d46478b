#include <cstdio>

#include "platform/files.h"
#include "sample/files.h"
#include "sample/formats/archive_writer.h"

namespace {

bool WriteIfChanged(const std::string& path, const Bytes& data) {
  if (platform::ReadFile(path) == data) return true;
  platform::MakeFolder(std::string_view(path).substr(0, path.rfind('\\')));
  if (platform::WriteFile(path, data)) return true;
  std::fprintf(stderr, "can't write %s\n", platform::NativePath(path).c_str());
  return false;
}

}  // namespace

// Writes the sample world into a folder.
int main(int argc, char** argv) {
  if (argc != 2) {
    std::fprintf(stderr, "usage: %s FOLDER\n", argv[0]);
    return 2;
  }
  const std::string folder = platform::GamePath(argv[1]) + '\\';
  SampleFiles files = MakeSampleWorld();
  // Texts lie in the second archive, so that both are read.
  std::map<std::string, Bytes> texts;
  for (auto next = files.archived.begin(); next != files.archived.end();) {
    const auto file = next++;
    if (file->first.ends_with(".txt")) texts.insert(files.archived.extract(file));
  }
  bool isWritten = WriteIfChanged(folder + "data.nmp", MakeArchive(files.archived));
  isWritten &= WriteIfChanged(folder + "rdata.nmp", MakeArchive(texts));
  for (const auto& [path, data] : files.loose) isWritten &= WriteIfChanged(folder + path, data);
  return isWritten ? 0 : 1;
}
