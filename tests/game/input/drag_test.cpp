#include "game/mouse_play.h"
#include "ui/window.h"

namespace {

using DragPlay = MousePlay;

TEST_F(DragPlay, AnItemFallsWhereItIsLetGoButAmmunitionInUseStays) {
  ITEM_INFO apple;
  apple.SetItemId(582);
  apple.m_count = apple.m_isIdentified = 1;
  Mode().BeginItemDrag(kDragInventory, apple, 1, 0);
  EXPECT_EQ(Mode().m_dragInfo.kind, kDragNothing);
  EXPECT_EQ(Mode().GetDragItemIdText(), std::nullopt);

  apple.m_itemIndex = 4;
  Context().AddOrRemoveItem(apple);
  const auto drop = [&] {
    PointAt(Cell(3, 0));
    Skip(2100);
    Mode().BeginItemDrag(kDragInventory, apple, 1, 0);
    EXPECT_EQ(Mode().GetDragItemIdText(), "582");
    Windows().m_windowById.try_emplace(kWndItem, Windows().MakeWindow(kWndSayDialog));  // it must be open
    Window(kWndItem).Move(0, 0);
    HoldButtons(true);
    HoldButtons(false);
    EXPECT_EQ(Mode().m_dragInfo.kind, kDragNothing);
  };
  Context().m_ammoIndex = 4;
  drop();
  EXPECT_EQ(boxes, std::vector<std::string>{"Take the ammunition off first."});
  EXPECT_EQ(SentHex(), "");
  Context().m_ammoIndex = 0;
  drop();
  EXPECT_TRUE(SentHex().ends_with(" 04000100|"));

  // A box that comes between takes the button's release: the apple stays in the bag.
  Skip(2100);
  Mode().m_dropPending = 0;
  Mode().BeginItemDrag(kDragInventory, apple, 1, 0);
  HoldButtons(true);
  answerBox = [frames = 0]() mutable {
    platform::HoldMouseButtons(false, false);
    return ++frames > 3 ? kBtnOk : 0;
  };
  Windows().ErrorMsg("?");
  Step();
  EXPECT_EQ(Mode().m_dragInfo.kind, kDragNothing);
  EXPECT_EQ(SentHex(), "");

  // So it does where it is let go beside the game's window.
  Mode().BeginItemDrag(kDragInventory, apple, 1, 0);
  HoldButtons(true);
  MoveMouse({-20, 100});
  HoldButtons(false);
  Step();
  EXPECT_EQ(Mode().m_dragInfo.kind, kDragNothing);
  EXPECT_EQ(SentHex(), "");
  PointAt(Cell(3, 0));

  // And so does another program's window that takes the mouse.
  Mode().BeginItemDrag(kDragInventory, apple, 1, 0);
  HoldButtons(true);
  EXPECT_EQ(Mode().m_dragInfo.kind, kDragInventory);
  platform::PushMouse({.isTakenAway = true});
  HoldButtons(false);
  EXPECT_EQ(Mode().m_dragInfo.kind, kDragNothing);
  EXPECT_EQ(SentHex(), "");

  Mode().BeginSkillDrag(kDragSkillList, 28, "NO_SUCH_SKILL", 3, 0);
  EXPECT_EQ(Mode().m_dragInfo.spriteName, "아이템\\am_berserkpitcher");
  HoldButtons(true);
  HoldButtons(true, true);
  EXPECT_EQ(Mode().m_dragInfo.kind, kDragNothing);
}

TEST(RecordedDrops, ShopsTakeNoneDuringATrade) {
  for (const int isTrading : {1, 0}) {
    CClientContext::GetInstance().m_isExchanging = isTrading;
    EXPECT_EQ(CGameMode::IsDropAccepted(kWndItemPurchase, kDragShopGoods), !isTrading);
    EXPECT_TRUE(CGameMode::IsDropAccepted(kWndItemSell2, kDragShopGoods));
    EXPECT_FALSE(CGameMode::IsDropAccepted(kWndItemSell2, kDragInventory));
  }
}

}  // namespace
