#include "fs/data_file.h"

#include <gtest/gtest.h>

#include "shown_boxes.h"
#include "temp_folder.h"

TEST(DataFile, NormalizesPaths) {
  EXPECT_EQ(NormalizePath("sprite//a.spr"), "data\\sprite/a.spr");
  EXPECT_EQ(NormalizePath("a////b"), "data\\a/b");
  EXPECT_EQ(NormalizePath("C:\\x\\y.txt"), "C:\\x\\y.txt");
  EXPECT_EQ(NormalizePath("texture\\C:\\x"), "C:\\x");
  EXPECT_EQ(NormalizePath("a:b"), "a:b");
}

TEST(DataFile, ReadsAndSeeksWithinItsSize) {
  const TempFolder folder;
  CDataFile file;
  ASSERT_TRUE(file.Open("a.bin", CDataFile::kWrite));
  EXPECT_TRUE(file.Write("abcdef", 6));
  file.Close();
  EXPECT_FALSE(file.Write("x", 1));
  EXPECT_FALSE(file.Open("a.bin", 2));

  ASSERT_TRUE(file.Open("a.bin", CDataFile::kRead, false));
  char text[8] = {};
  EXPECT_TRUE(file.Read(text, 4));
  EXPECT_FALSE(file.Read(text, 3));
  EXPECT_TRUE(file.Read(text, 2)) << "a failed read doesn't move";
  EXPECT_STREQ(text, "efcd");
  EXPECT_FALSE(file.Read(text, 1));
  EXPECT_TRUE(file.Seek(-2, 1));
  EXPECT_TRUE(file.Read(text, 2));
  EXPECT_FALSE(file.Seek(7, 0));
  EXPECT_TRUE(file.Read(text, 0));
  EXPECT_FALSE(file.Read(text, 1)) << "it stands at the end";
  EXPECT_TRUE(file.Seek(-6, 2));
  EXPECT_TRUE(file.Read(text, 6));
}

TEST(DataFile, NamesTheFileThatCantBeWritten) {
  const TempFolder folder;
  const ShownBoxes shown;
  EXPECT_FALSE(CDataFile().Open("none\\a.txt", CDataFile::kWrite));
  EXPECT_EQ(shown.Texts(), "none\\a.txt|");
}
