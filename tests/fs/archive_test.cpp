#include <gtest/gtest.h>

#include "fs/archive_set.h"
#include "fs/data_file.h"
#include "sample/formats/archive_writer.h"
#include "temp_folder.h"

namespace {

Bytes ToBytes(std::string_view text) { return {text.begin(), text.end()}; }

// An archive that lies in memory.
struct MemoryFile : CMemFile {
  explicit MemoryFile(Bytes data) : bytes(std::move(data)) {}
  std::uint64_t GetSize() const override { return bytes.size(); }
  const std::uint8_t* Read(std::uint64_t offset, std::uint64_t length) override {
    return offset + length <= bytes.size() ? bytes.data() + offset : nullptr;
  }
  Bytes bytes;
};

std::string ReadAll(const CNPak& pak, std::string_view name) {
  NPakEntry entry;
  if (!pak.FindEntry(CFileNameKey(name), &entry)) return "missing";
  std::string text(entry.realSize, ' ');
  return pak.ReadEntry(entry, reinterpret_cast<std::uint8_t*>(text.data())) ? text : "damaged";
}

const std::string kLong(5000, 'x');

std::string Read(std::string_view path, bool looseOnly = false) {
  CDataFile file;
  return file.Open(path, CDataFile::kRead, true, looseOnly) ? std::string(file.Text()) : "missing";
}

}  // namespace

TEST(FileNameKey, HashesLowerCaseBytesAsSigned) {
  EXPECT_EQ(CFileNameKey("").GetHash(), 5381u);
  EXPECT_EQ(CFileNameKey("\x80").GetHash(), 177445u);
  EXPECT_EQ(CFileNameKey("DATA\\A.SPR"), CFileNameKey("data\\a.spr"));
  EXPECT_EQ(HashFileName("A.spr", HashFileName("data\\")), CFileNameKey("data\\a.spr").GetHash());
}

TEST(Archive, ReadsPackedAndPlainEntries) {
  ASSERT_EQ(CFileNameKey("a[").GetHash(), CFileNameKey("b:").GetHash());
  MemoryFile file(
      MakeArchive({{"Data\\Long.txt", ToBytes(kLong)}, {"a[", ToBytes("1")}, {"b:", ToBytes("2")}, {"c", {}}}, ""));
  CNPak pak;
  ASSERT_TRUE(pak.Open(&file));
  EXPECT_EQ(pak.GetCount(), 4u);
  EXPECT_EQ(ReadAll(pak, "DATA\\long.TXT"), kLong);
  EXPECT_EQ(ReadAll(pak, "a["), "1");
  EXPECT_EQ(ReadAll(pak, "b:"), "2");
  EXPECT_EQ(ReadAll(pak, "c"), "");
  EXPECT_EQ(ReadAll(pak, "data\\long.tx"), "missing");

  MemoryFile empty(MakeArchive({}));
  EXPECT_TRUE(pak.Open(&empty));
  EXPECT_EQ(ReadAll(pak, "c"), "missing");
}

TEST(Archive, AcceptsOnlyTheCurrentLayout) {
  constexpr int kVersionByte = 43;
  for (const int second : {0, 1, 2, 3}) {
    MemoryFile file(MakeArchive({{"a", ToBytes("1")}}, ""));
    file.bytes[kVersionByte - 1] = 1;
    file.bytes[kVersionByte] = second;
    EXPECT_EQ(CNPak().Open(&file), second == 2) << second;
  }
  EXPECT_FALSE(CNPak().Open(nullptr));
}

TEST(Archive, DamageNeverCrashesNorPassesAsContent) {
  const Bytes whole = MakeArchive({{"a", ToBytes(kLong)}, {"b", ToBytes("short")}}, "");
  const auto check = [](Bytes damaged) {
    MemoryFile file(std::move(damaged));
    CNPak pak;
    if (!pak.Open(&file)) {
      EXPECT_EQ(ReadAll(pak, "a"), "missing");
      return;
    }
    const std::string text = ReadAll(pak, "a");
    EXPECT_TRUE(text == kLong || text == "damaged" || text == "missing") << text.size();
    ReadAll(pak, "b");
  };
  for (std::size_t size = 0; size < whole.size(); ++size) check(Bytes(whole.begin(), whole.begin() + size));
  for (std::size_t i = 0; i < whole.size(); ++i) {
    for (const int change : {0x01, 0x80, 0xFF}) {
      Bytes damaged = whole;
      damaged[i] ^= change;
      check(std::move(damaged));
    }
  }
}

TEST(Archive, OffersNoEntryThatIsLargerThanItself) {
  MemoryFile file(MakeArchive({{"a", ToBytes(kLong)}}, ""));
  CNPak pak;
  ASSERT_TRUE(pak.Open(&file));
  file.bytes.resize(CNPak::kHeaderSize + 1);
  EXPECT_EQ(ReadAll(pak, "a"), "missing") << "nobody reserves memory for it";
}

TEST(Archive, IsReadPlainlyWhereItCantBeMapped) {
  const TempFolder folder;
  platform::WriteFile("a.nmp", MakeArchive({{"a", ToBytes(kLong)}, {"b", ToBytes("short")}}, ""));
  CMemMapFile file("a.nmp", platform::MappedFile());
  CNPak pak;
  ASSERT_TRUE(pak.Open(&file));
  EXPECT_EQ(ReadAll(pak, "a"), kLong);
  EXPECT_EQ(ReadAll(pak, "b"), "short");
}

TEST(ArchiveSet, SearchesTheLatestArchiveThenLooseFiles) {
  const TempFolder folder;
  Bytes damaged = MakeArchive({{"a.txt", ToBytes(kLong)}, {"b.txt", ToBytes("new b")}});
  damaged[CNPak::kHeaderSize + 10] ^= 0xFF;
  ASSERT_TRUE(platform::WriteFile("data.nmp", MakeArchive({{"a.txt", ToBytes("old a")}, {"b.txt", ToBytes("old b")}})));
  ASSERT_TRUE(platform::WriteFile("rdata.nmp", damaged));
  ASSERT_TRUE(platform::MakeFolder("data"));
  for (const char* name : {"b.txt", "c.txt"}) ASSERT_TRUE(platform::WriteFile("data\\" + std::string(name), "loose"));
  ASSERT_TRUE(platform::WriteFile("data\\empty.txt", ""));

  CArchiveSet& set = CArchiveSet::GetInstance();
  EXPECT_TRUE(set.AddArchive("data.nmp"));
  EXPECT_TRUE(set.AddArchive("rdata.nmp"));
  EXPECT_FALSE(set.AddArchive("event.nmp"));

  EXPECT_EQ(Read("A.txt"), "old a") << "the newer one is damaged";
  EXPECT_EQ(Read("b.txt"), "new b");
  EXPECT_EQ(Read("C.txt"), "loose");
  EXPECT_EQ(Read("b.txt", true), "loose");
  EXPECT_EQ(Read("a.txt", true), "missing");
  EXPECT_EQ(Read("empty.txt"), "missing");
  g_readFolderFirst = true;
  EXPECT_EQ(Read("b.txt"), "loose");
  EXPECT_EQ(Read("a.txt"), "old a");

  EXPECT_TRUE(FileExists("a.txt"));
  EXPECT_FALSE(FileExists("a.txt", true));
  EXPECT_TRUE(FileExists("c.*"));
  EXPECT_FALSE(FileExists("d.txt"));
  g_readFolderFirst = false;
  set.Clear();
}
