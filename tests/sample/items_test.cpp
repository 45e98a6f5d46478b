#include "sample/texts/items.h"

#include <gtest/gtest.h>

#include "app/client_info.h"
#include "app/language/language.h"
#include "data/items/item_info_mgr.h"
#include "data/items/item_table.h"
#include "platform/files.h"
#include "sample/texts/item_catalog.h"
#include "shown_boxes.h"
#include "temp_folder.h"

TEST(SampleItems, HaveNamesInBothLanguages) {
  const TempFolder folder;
  const ShownBoxes boxes;
  SampleFiles files;
  AddItems(files);
  platform::MakeFolder("data\\english\\book");
  platform::MakeFolder("data\\book");
  platform::MakeFolder("System");
  for (const auto& [path, data] : files.archived) platform::WriteFile("data\\" + path, data);
  for (const auto& [path, data] : files.loose) platform::WriteFile(path, data);
  CItemInfoMgr::CreateInstance();
  ASSERT_TRUE(CItemInfoMgr::GetInstance()->Load());

  LoadItemTables();
  EXPECT_EQ(GetItemTableEntry(goods::kPracticeSword).m_identifiedName, "연습용 검");
  EXPECT_EQ(GetItemTableEntry(goods::kPracticeSword).m_slotCount, 2);
  EXPECT_EQ(GetCardNameEntry(goods::kMossbackCard).m_prefixName, "이끼 낀");

  g_serviceType = kServiceAmerica;
  SetupLanguage();
  GetLanguage()->SetUserLanguage(9, "english\\");
  LoadItemTables();
  EXPECT_EQ(GetItemTableEntry(goods::kPracticeSword).m_identifiedName, "Old Sword");
  EXPECT_EQ(GetItemTableEntry(goods::kPracticeSword).m_identifiedResName, "연습용검");
  EXPECT_EQ(GetItemTableEntry(goods::kPracticeSword).m_slotCount, 2);
  EXPECT_EQ(GetItemTableEntry(goods::kHuntersBow).m_viewId, 11);
  EXPECT_EQ(GetCardNameEntry(goods::kMossbackCard).m_postfixName, "of the Mossbacks");
  EXPECT_EQ(boxes.Texts(), "");
}
