#include <cstdio>
#include <cstdlib>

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
  constexpr int kLastFirstPort = 65533;
  const int firstPort = argc == 3 ? std::atoi(argv[2]) : kUsualPort;
  if (argc < 2 || argc > 3 || firstPort < 1 || firstPort > kLastFirstPort) {
    std::fprintf(stderr, "usage: %s FOLDER [FIRST OF THE SERVERS' THREE PORTS]\n", argv[0]);
    return 2;
  }
  const std::string folder = platform::GamePath(argv[1]) + '\\';
  SampleFiles files = MakeSampleWorld(firstPort);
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
