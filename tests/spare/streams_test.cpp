#include <gtest/gtest.h>

#include "spare/streams/file_stream.h"
#include "spare/streams/mem_stream.h"
#include "spare/streams/wide_text.h"
#include "temp_folder.h"

TEST(Streams, ReadNestedChunksBackFromFileAndMemory) {
  const TempFolder folder;
  CFileStream file;
  ASSERT_TRUE(file.Open("Chunks.bin", "wb"));
  const auto outer = file.BeginChunk<std::uint32_t>(0x12345678);
  const auto inner = file.BeginChunk<std::uint16_t>(7);
  ASSERT_TRUE(file.WriteString(u"ab") && file.EndChunk(inner.value()) && file.EndChunk(outer.value()));
  ASSERT_TRUE(file.WriteString(WidenText("가\nb")) && file.Close());

  CMemStream memory;
  const std::pair<CBaseStream*, std::u16string> cases[] = {{&file, u"가\nb"}, {&memory, u"가"}};
  for (const auto& [stream, line] : cases) {
    EXPECT_FALSE(stream->Open("missing.bin"));
    EXPECT_EQ(stream->Tell(), -1);
    ASSERT_TRUE(stream->Open("chunks.BIN"));
    EXPECT_EQ(stream->PeekChunkHeader<std::uint32_t>().value().length, 20u);
    EXPECT_EQ(stream->ReadChunkHeader<std::uint32_t>().value().tag, 0x12345678u);
    EXPECT_TRUE(stream->SkipChunk<std::uint16_t>());
    char16_t text[8];
    ASSERT_TRUE(stream->ReadLine(text));
    EXPECT_EQ(std::u16string(text), line);
    EXPECT_EQ(stream->Seek(0, CBaseStream::kFromEnd), 0);
    EXPECT_FALSE(stream->ReadLine(text));
  }
}

TEST(Streams, MemoryEndsWhereItsContentsEnd) {
  CMemStream stream;
  stream.Assign({1, 0, 5, 0, 0, 0, 'a', 0, 'b', 0});
  EXPECT_FALSE(stream.SkipChunk<std::uint16_t>());  // shorter than its own header
  char bytes[10] = {};
  EXPECT_EQ(stream.Read(bytes, 1, 10), 4u);
  EXPECT_EQ(stream.Seek(1, CBaseStream::kFromHere), -1);
  EXPECT_EQ(stream.Seek(-11, CBaseStream::kFromEnd), -1);
  EXPECT_EQ(stream.Tell(), 10);
  stream.Seek(-2, CBaseStream::kFromEnd);
  EXPECT_EQ(stream.Write(u"cd", 2, 2), 2u);
  stream.Seek(6, CBaseStream::kFromStart);
  char16_t text[2];
  for (const char16_t* piece : {u"a", u"c"}) {
    ASSERT_TRUE(stream.ReadLine(text));
    EXPECT_EQ(std::u16string(text), piece);
  }
}
