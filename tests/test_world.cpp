#include "test_world.h"

#include <cstdint>
#include <filesystem>

#include "fs/archive_set.h"

// The client writes none of the large files.
void LinkTestWorld() {
  namespace fs = std::filesystem;
  constexpr std::uintmax_t kLarge = 100000;
  const fs::path world = fs::read_symlink("/proc/self/exe").parent_path() / "test_world";
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(world)) {
    const fs::path here = entry.path().lexically_relative(world);
    if (entry.is_directory()) {
      fs::create_directory(here);
    } else {
      fs::copy(entry, here, entry.file_size() > kLarge ? fs::copy_options::create_symlinks : fs::copy_options::none);
    }
  }
}

void OpenTestWorld() {
  LinkTestWorld();
  for (const char* name : {"data.nmp", "rdata.nmp"}) CArchiveSet::GetInstance().AddArchive(name);
}
