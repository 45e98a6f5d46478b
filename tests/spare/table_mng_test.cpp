#include "spare/workbooks/table_mng.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>

#include "platform/files.h"
#include "shown_boxes.h"
#include "source_dir.h"
#include "spare/workbooks/workbook.h"
#include "temp_folder.h"

namespace {

struct TableMng : testing::Test {
  TableMng() { platform::MakeFolder("Data\\Table"); }
  ~TableMng() override { CTableMng::DestroyInstance(); }
  TempFolder folder;
  ShownBoxes boxes;
};

TEST_F(TableMng, ReadsTheBinaryFileAsFarAsItGoes) {
  ByteWriter file;
  file.I32(1000);
  for (const int id : {3, 3, 4}) {
    file.I32(id).Text("Duel", 260).Text("결투", 260).I32(5).I32(6);
    for (int i = 1; i <= 5; ++i) file.U8(static_cast<std::uint8_t>(i));
    file.I32(10).I32(50);
    for (int i = 0; i < 5; ++i) file.Text("text" + std::to_string(i + id), 260);
  }
  platform::WriteFile("Data\\Table\\EntryQueue.bex", ByteSpan(file.Data()).first(file.Size() - 300));
  EXPECT_TRUE(CTableMng::CreateInstance());
  const EntryQueueInfo *first = CTableMng::Find(3), *last = CTableMng::Find(4);
  ASSERT_TRUE(first && last);
  EXPECT_EQ(first->m_displayName, "결투");
  EXPECT_EQ(first->m_levelRule, 5);
  EXPECT_EQ(first->m_imageName, "text7");
  EXPECT_EQ(last->m_rewardLoss, "text6");
  EXPECT_EQ(last->m_imageName, "");
  EXPECT_EQ(boxes.Texts(), "");
}

TEST_F(TableMng, ReadsAndWritesTheWorkbook) {
  std::filesystem::copy_file(SourceDir() + "/tests/data/battles.xls", "Data/Table/EntryQueue.xls");
  CTableMng::s_isBexUsed = false;
  EXPECT_TRUE(CTableMng::CreateInstance());
  CTableMng::s_isBexUsed = true;
  // One row holds a known id, one lacks a cell.
  const std::string failure = "Data\\Table\\EntryQueue.xls Load Fail|";
  EXPECT_EQ(boxes.Texts(), "EntryQueue Map Key is already Exist!!!|" + failure + failure);
  ASSERT_TRUE(CTableMng::Find(1) && CTableMng::Find(2) && CTableMng::Find(9));
  EXPECT_EQ(CTableMng::Find(1)->m_displayName, "연못 결투");
  EXPECT_EQ(CTableMng::Find(2)->m_goal.size(), 258u);  // whole letters
  EXPECT_EQ(CTableMng::Find(9)->m_displayName, "마지막");
  EXPECT_EQ(CTableMng::Find(7), nullptr);

  EntryQueueInfo added;
  added.m_id = 5;
  added.m_name = added.m_displayName = "새 전장";
  added.m_levelBound2 = 1'000'000'000;
  EXPECT_TRUE(CTableMng::Insert(5, added));
  EXPECT_FALSE(CTableMng::Insert(5, added));
  const Sheet before = *ReadWorkbook("Data\\Table\\EntryQueue.xls");
  EXPECT_TRUE(CTableMng::SaveXls());
  const Sheet after = *ReadWorkbook("Data\\Table\\EntryQueue.xls");
  EXPECT_EQ(after.size(), 7u);
  EXPECT_EQ(std::get<NarrowText>(after[0][1]).text, "name");
  EXPECT_EQ(std::get<double>(after[2][1]), std::get<double>(before[2][1]));
  EXPECT_TRUE(CTableMng::GetInstance()->LoadFromXls());
  EXPECT_EQ(CTableMng::Find(5)->m_name, "새 전장");
  EXPECT_EQ(CTableMng::Find(5)->m_levelBound2, 1'000'000'000);
}

TEST_F(TableMng, SurvivesADamagedWorkbook) {
  const std::optional<Bytes> file = [] {
    std::filesystem::copy_file(SourceDir() + "/tests/data/battles.xls", "whole.xls");
    return platform::ReadFile("whole.xls");
  }();
  for (std::size_t at = 0; at < file->size(); at += 131) {
    Bytes damaged = *file;
    damaged[at] ^= 0xFF;
    platform::WriteFile("damaged.xls", damaged);
    ReadWorkbook("damaged.xls");
  }
  platform::WriteFile("cut.xls", ByteSpan(*file).first(12901));  // within a word of the sector table
  EXPECT_FALSE(ReadWorkbook("cut.xls"));

  // A row of numbers that ends within a number, in the place of a single one.
  ASSERT_TRUE(WriteWorkbook("row.xls", {{Cell(7)}}));
  Bytes book = platform::ReadFile("row.xls").value();
  const auto record = std::ranges::search(book, Bytes{0x7E, 0x02, 10, 0});
  ASSERT_FALSE(record.empty());
  std::ranges::copy(Bytes{0xBD, 0, 9, 0}, record.begin());
  platform::WriteFile("row.xls", book);
  EXPECT_TRUE(ReadWorkbook("row.xls").value_or(Sheet()).empty());
}

}  // namespace
