#include "data/items/item_table.h"

#include <gtest/gtest.h>

#include <map>

#include "app/client_info.h"
#include "app/messages.h"
#include "bare_game.h"
#include "data/client_context.h"
#include "data/items/item_info_mgr.h"
#include "platform/files.h"
#include "sample/texts/message_table.h"
#include "shown_boxes.h"
#include "temp_folder.h"

namespace {

using Lines = std::vector<std::string>;

struct ItemTable : testing::Test {
  ItemTable() { platform::MakeFolder("data"); }
  void Write(const std::string& name, std::string_view text) { platform::WriteFile("data\\" + name, text); }
  TempFolder folder;
  ShownBoxes boxes;
};

TEST_F(ItemTable, ReadsWholeItems) {
  Write("item.txt",
        "//a comment # of any kind#\r\n"
        "582#Cherry_Juice#\r\nHeals.\r\nTastes of cherries.#\r\nidenitfied equal unidentified#\r\n"
        "13471#Sword#\r\nSharp.#\r\nOld_Blade#\r\nWhat is it?#\r\n");
  Write("eventItem.txt", "582#Sweet_Potion#\r\nA gift.#\r\nPotion#\r\n#\r\n");
  LoadItemTables();
  const ItemTableEntry &potion = GetItemTableEntry(582), &sword = GetItemTableEntry(13471);
  EXPECT_EQ(potion.m_identifiedName, "Sweet Potion");
  EXPECT_EQ(potion.m_identifiedDesc, (Lines{"Heals.", "Tastes of cherries.", "A gift."}));
  EXPECT_EQ(sword.m_identifiedName, "Sword");
  EXPECT_EQ(sword.m_unidentifiedName, "Old Blade");
  EXPECT_EQ(sword.m_unidentifiedDesc, Lines{"What is it?"});
  EXPECT_EQ(GetItemTableEntry(586).m_identifiedName, "Unknown Item");
  EXPECT_EQ(GetItemTableEntry(586).m_identifiedResName, "사과");
  EXPECT_EQ(boxes.Texts(), "");
}

TEST_F(ItemTable, TellsOfAnItemThatIsCutShort) {
  Write("item.txt", "582#Potion#\r\nHeals.#\r\nidenitfied equal unidentified#\r\n586#Apple#\r\nRed");
  LoadItemTables();
  EXPECT_EQ(GetItemTableEntry(582).m_identifiedName, "Potion");
  EXPECT_EQ(GetItemTableEntry(586).m_identifiedName, "Unknown Item");
  EXPECT_EQ(boxes.Texts(), "item.txt 스크립트를 확인해주세요.|");
}

TEST_F(ItemTable, JoinsTheSmallTablesAndTheScript) {
  std::string scrambled = "Sharp.";
  ScrambleTableKey(scrambled);
  Write("EventIdNum2ItemDisplayNameTable.txt", "13471#Long_Sword#\r\n22002#Axe#\r\n");
  Write("EventIdNum2itemDescTable.txt", "13471#\r\n" + scrambled + "\r\n#\r\n22002#\r\n");
  Write("EventIdNum2ItemResNameTable.txt", "13471#sword_res#\r\n");
  Write("itemSlotTable.txt", "13471#2#\r\n");
  Write("itemParamTable.txt", "13471#25#3#\r\n");
  Write("BookItemNameTable.txt", "22002#\r\n");
  Write("questID2display.txt", "7#Wolves#ico#img#Drive them off.#Done?#\r\n");
  Write("MetalProcessItemList.txt", "13471#\r\nIron\r\nCoal\r\n");
  platform::MakeFolder("System");
  platform::WriteFile("System\\iteminfo.lub", R"(
    function main()
      local ok, message = AddItem(22002, "Thing", "thing_res", "Axe", "axe_res", 3, 9.7)
      assert(ok and message == "good")
      AddItemIdentifiedDesc("22002", "Heavy.")
      local _, wrong = AddItem({}, 1, 1, {}, 1, 1, 1)
      assert(wrong == "4th argment is must string")
      _, wrong = AddItemUnidentifiedDesc("x", 5)
      assert(wrong == "1st argment is must number")
      return true, "good"
    end)");
  CItemInfoMgr::CreateInstance();
  ASSERT_TRUE(CItemInfoMgr::GetInstance()->Load()) << boxes.Texts();
  LoadItemTables();
  LoadItemTables();
  const ItemTableEntry &sword = GetItemTableEntry(13471), &axe = GetItemTableEntry(22002);
  EXPECT_EQ(sword.m_identifiedName, "Long Sword");
  EXPECT_EQ(sword.m_identifiedDesc, Lines{"Sharp."});
  EXPECT_EQ(sword.m_identifiedResName, "sword_res");
  EXPECT_EQ(sword.m_locationMask, 2);
  EXPECT_EQ(sword.m_params, (std::vector<int>{25, 3}));
  EXPECT_EQ(axe.m_identifiedDesc, Lines{"Heavy."});
  EXPECT_EQ(axe.m_slotCount, 3);
  EXPECT_EQ(axe.m_viewId, 9);
  EXPECT_TRUE(IsBookItem(22002));
  EXPECT_EQ(GetQuestDisplayInfo(7).m_summary, "Done?");
  EXPECT_EQ(GetMetalProcessList(13471), (Lines{"Iron", "Coal"}));
}

TEST_F(ItemTable, ReportsAFailingItemScript) {
  platform::MakeFolder("System");
  struct Case {
    const char* main;
    const char* boxes;
  };
  const Case cases[] = {
      {"return false, 'no such item'", "error found :no such item|"},
      {"return true, 5", "second return value is not string...|"},
      {"error('broken', 0)", "broken|"},
  };
  CItemInfoMgr::CreateInstance();
  for (const Case& test : cases) {
    const ShownBoxes shown;
    platform::WriteFile("System\\iteminfo.lub", FormatToString("function main() %s end", test.main));
    EXPECT_FALSE(CItemInfoMgr::GetInstance()->Load());
    EXPECT_EQ(shown.Texts(), test.boxes);
  }
}

struct ItemNames : ItemTable {
  ItemNames() {
    Write("item.txt",
          "13471#Sword#\r\n#\r\nOld_Blade#\r\n#\r\n24001#Owlet_Card#\r\n#\r\nidenitfied equal unidentified#\r\n"
          "24002#Wolf_Card#\r\n#\r\nidenitfied equal unidentified#\r\n");
    Write("CardItemNameTable.txt", "24001#\r\n24002#\r\n");
    Write("CardPrefixNameTable.txt", "24001#Lucky#\r\n24002#of Wolves#\r\n");
    Write("CardPostfixNameTable.txt", "24002#\r\n");
    SampleFiles messages;
    AddMessageTables(messages);
    platform::WriteFile("data\\msgStringTable.txt", messages.archived.at("msgStringTable.txt"));
    LoadMsgStringTable();
    LoadItemTables();
    item.m_itemName = "13471";
    item.m_itemType = 4;
    item.m_isIdentified = 1;
  }
  ITEM_INFO item;
};

TEST_F(ItemNames, AreComposed) {
  struct Case {
    const char* name;
    int refine;
    std::array<int, 4> cards;
  };
  const Case cases[] = {
      {"Sword", 0, {}},
      {"+7 Sword", 7, {}},
      {"+4 더블 Lucky Sword of Wolves", 4, {24001, 24002, 24001, 0}},
      {"Sword of Wolves 쿼드로플", 0, {24002, 24002, 24002, 24002}},
      {"무지무지쎈 Mina의 파이어 Sword", 0, {255, 0x0A03, 1, 2}},
      {"Mina의 Sword", 0, {254, 0, 1, 2}},
      {"사랑받고있는 +9 Sword", 9, {0, 0, 0, 1}},
  };
  const BareGame game;
  game->m_charNames[0x20001] = "Mina";
  for (const Case& test : cases) {
    item.m_refine = test.refine;
    item.m_cards = test.cards;
    EXPECT_EQ(item.GetDisplayName(), test.name);
  }
  g_serviceType = kServiceBrazil;
  item.m_refine = 0;
  item.m_cards = {255, 0x0A03, 1, 2};
  EXPECT_EQ(item.GetDisplayName(), "Sword의 파이어 무지무지쎈 Mina");
  item.m_itemType = 3;
  item.m_refine = 2;
  item.m_cards = {};
  EXPECT_EQ(item.GetDisplayName(), "Sword");
  item.m_isIdentified = 0;
  EXPECT_EQ(item.GetDisplayName(), "Old Blade");
}

TEST_F(ItemNames, TellByColourWhatIsInside) {
  EXPECT_EQ(CClientContext::GetItemNameColor(item), Argb{0xFFFFFFFF});
  item.m_wearMark = 2;
  EXPECT_EQ(CClientContext::GetItemNameColor(item), Argb{0xFFFFFF00});
  item.m_cards = {24001, 24002, 0, 0};
  EXPECT_EQ(CClientContext::GetItemNameColor(item), Argb{0x0000BFFF});  // two more than it has slots
  item.m_isIdentified = 0;
  EXPECT_EQ(CClientContext::GetItemNameColor(item), Argb{0xFFAAAAAA});
}

TEST_F(ItemNames, AreFoundWithThoseOfCards) {
  EXPECT_EQ(SearchItemIdsByName("Sword", false, false), std::vector<int>{13471});
  EXPECT_EQ(SearchItemIdsByName("Swor", false, false), std::vector<int>{});
  EXPECT_EQ(SearchItemIdsByName("r", false, true), (std::vector<int>{13471, 24001, 24002}));
  EXPECT_EQ(SearchItemIdsByName("r", true, true), (std::vector<int>{24001, 24002}));
  EXPECT_EQ(SearchItemIdsByName("of Wolves", false, false), std::vector<int>{24002});
}

}  // namespace
