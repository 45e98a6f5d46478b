#include "data/items/item_info.h"

#include <gtest/gtest.h>

#include "base/tagged_chunk.h"

namespace {

ITEM_INFO MakeSword() {
  ITEM_INFO item;
  item.SetItemId(13471);
  item.m_searchText = "도검";
  item.m_itemType = 4;
  item.m_itemIndex = 7;
  item.m_count = 1;
  item.m_cards = {24001, 0, 0, 65535};
  item.m_isIdentified = 1;
  item.m_refine = 10;
  item.m_wearMark = 2;
  item.m_expireTime = 0xFEDCBA98;
  item.m_lookId = -1;
  item.m_isNew = item.m_isOnLastTab = item.m_isMovePending = 1;
  return item;
}

}  // namespace

TEST(ItemInfo, TravelsThroughAReplayWithoutItsMarks) {
  const ITEM_INFO sword = MakeSword();
  Bytes written;
  sword.WriteReplayTags(written);
  EXPECT_EQ(written.size(), 172 + sword.m_searchText.size());

  Bytes bytes = written;
  bytes.push_back(99);  // the next thing in the file
  ITEM_INFO read;
  EXPECT_EQ(read.ReadReplayTags(bytes), static_cast<int>(written.size()));
  EXPECT_EQ(read.GetItemId(), 13471);
  EXPECT_EQ(read.m_searchText, sword.m_searchText);
  EXPECT_EQ(read.m_cards, sword.m_cards);
  EXPECT_EQ(read.m_expireTime, sword.m_expireTime);
  EXPECT_EQ(read.m_isNew + read.m_isOnLastTab + read.m_isMovePending, 0);

  Bytes again;
  read.WriteReplayTags(again);
  EXPECT_EQ(again, written);
}

TEST(ItemInfo, SkipsWhatItDoesntKnowInAReplay) {
  const auto read = [](std::initializer_list<Bytes> chunks) {
    Bytes bytes;
    for (const Bytes& chunk : chunks) bytes.insert(bytes.end(), chunk.begin(), chunk.end());
    ITEM_INFO item;
    const int length = item.ReadReplayTags(bytes);
    return std::tuple(length, item.m_itemType, item.m_location, static_cast<int>(item.m_searchText.size()));
  };
  const Bytes begin = MakeTaggedChunk(281), end = MakeTaggedChunk(282), type = MakeTaggedValue(283, 4);
  EXPECT_EQ(read({}), std::tuple(-1, 0u, 0u, 0));
  EXPECT_EQ(read({end, type}), std::tuple(-1, 0u, 0u, 0));
  EXPECT_EQ(read({begin, type, MakeTaggedValue(300, 5), MakeTaggedValue(284, 6), end}), std::tuple(42, 4u, 6u, 0));
  EXPECT_EQ(read({begin, MakeTaggedValue(283, std::int64_t{5}), end}), std::tuple(26, 0u, 0u, 0)) << "too wide";
  EXPECT_EQ(read({begin, type, {27, 1, 255, 255, 255, 255}}), std::tuple(22, 4u, 0u, 0)) << "claims more than there is";
  const std::string long_text(1000, 'x');
  EXPECT_EQ(read({begin, MakeTaggedChunk(292, long_text.data(), long_text.size())}), std::tuple(1012, 0u, 0u, 259));
}

TEST(ItemInfo, KeepsItsTextsWhenCleared) {
  ITEM_INFO sword = MakeSword();
  sword.Clear();
  EXPECT_EQ(sword.GetItemId(), 13471);
  EXPECT_EQ(sword.GetSecondText(), "도검");
  EXPECT_EQ(sword.m_cards[0] + sword.m_itemIndex + sword.m_wearMark + sword.m_isNew, 0);
}

TEST(ItemInfo, TellsFamiliesByTheirIds) {
  const struct {
    int id;
    bool isUsable, isStone, isStoneOrAnvil, isPet;
  } kCases[] = {{0, 0, 0, 0, 0},    {500, 0, 0, 0, 0},  {501, 1, 0, 0, 0},   {599, 1, 0, 0, 0},   {600, 0, 0, 0, 0},
                {993, 0, 0, 0, 0},  {994, 0, 1, 1, 0},  {997, 0, 1, 1, 0},   {998, 0, 0, 0, 0},   {1000, 0, 0, 1, 0},
                {8999, 0, 0, 0, 0}, {9000, 0, 0, 0, 1}, {10999, 0, 0, 0, 1}, {11000, 0, 0, 0, 0}, {-5, 0, 0, 0, 0}};
  for (const auto& row : kCases) {
    ITEM_INFO item;
    item.SetItemId(row.id);
    EXPECT_EQ(item.GetItemId(), row.id);
    EXPECT_EQ(item.IsIdAbove500Below600(), row.isUsable) << row.id;
    EXPECT_EQ(item.IsId994To997(), row.isStone) << row.id;
    EXPECT_EQ(item.IsId994To997Or1000(), row.isStoneOrAnvil) << row.id;
    EXPECT_EQ(item.IsInPetIdRange(), row.isPet) << row.id;
  }
}
