#include <gtest/gtest.h>

#include <algorithm>
#include <chrono>
#include <map>
#include <random>

#include "base/byte_reader.h"
#include "platform/files.h"
#include "res/register_types.h"
#include "res/resource.h"
#include "sample/files.h"
#include "temp_folder.h"

#if defined(__SANITIZE_ADDRESS__)
extern "C" int __sanitizer_install_malloc_and_free_hooks(void (*onMalloc)(const volatile void*, std::size_t),
                                                         void (*onFree)(const volatile void*));
#endif

namespace {

std::size_t largestBlock = 0;

void WatchBlocks() {
#if defined(__SANITIZE_ADDRESS__)
  __sanitizer_install_malloc_and_free_hooks(
      [](const volatile void*, std::size_t size) { largestBlock = std::max(largestBlock, size); },
      [](const volatile void*) {});
#endif
}

// The smallest file of each kind: the more of it one change touches.
std::map<std::string, std::pair<std::string, Bytes>> OneOfEachKind() {
  std::map<std::string, std::pair<std::string, Bytes>> kinds;
  for (auto& [name, data] : MakeSampleWorld().archived) {
    const std::string extension = name.substr(name.rfind('.') + 1);
    if (CResourceCache::GetInstance().GetTypeIndex(extension) < 0) continue;
    auto [kind, isNew] = kinds.try_emplace(extension, name, data);
    if (!isNew && data.size() < kind->second.second.size()) kind->second = {name, data};
  }
  return kinds;
}

}  // namespace

// Files of every kind, cut short or with bytes changed, either fail to load or load into something that can be used and
// let go: no crash, no hang, no memory out of proportion. DAMAGE_SECONDS lets it search for longer.
TEST(DamagedFiles, LoadOrFailInGoodOrder) {
  const char* longer = std::getenv("DAMAGE_SECONDS");
  const auto timeOfKind = std::chrono::milliseconds(longer ? std::atoi(longer) * 1000 : 1000);
  constexpr std::size_t kSaneBlock = 64 << 20;

  const TempFolder folder;
  RegisterResourceTypes();
  CResourceCache& cache = CResourceCache::GetInstance();
  std::mt19937 random(longer ? std::random_device()() : 7);
  const auto kinds = OneOfEachKind();
  EXPECT_GE(kinds.size(), 11u);
  WatchBlocks();
  for (const auto& [extension, file] : kinds) {
    const auto& [name, whole] = file;
    SCOPED_TRACE(name);
    const std::string path = "data\\" + name;
    platform::MakeFolder(path.substr(0, path.rfind('\\')));
    const auto end = std::chrono::steady_clock::now() + timeOfKind;
    for (int round = 0; std::chrono::steady_clock::now() < end; ++round) {
      Bytes damaged = whole;
      if (round % 3 == 0) damaged.resize(random() % damaged.size());
      for (int changes = round % 3 == 0 ? 0 : 1 + random() % 4; changes > 0; --changes) {
        // Counts and versions lie at the start of most files.
        const std::size_t reach = random() % 2 ? damaged.size() : std::min<std::size_t>(damaged.size(), 64);
        constexpr std::uint8_t kTelling[] = {0, 1, 0x7F, 0x80, 0xFF};
        damaged[random() % reach] = random() % 2 ? kTelling[random() % 5] : random();
      }
      ASSERT_TRUE(platform::WriteFile(path, damaged));
      largestBlock = 0;
      if (CRes* resource = cache.GetRes(name)) cache.Unload(resource);
      if (largestBlock > std::max(kSaneBlock, whole.size() * 64)) {
        platform::WriteFile("/tmp/damaged." + extension, damaged);
        FAIL() << largestBlock << " bytes at once, see /tmp/damaged." << extension;
      }
    }
  }
}
