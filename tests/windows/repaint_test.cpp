// Windows that are open for hours are painted only when what they show has changed, and then at once.
#include <gtest/gtest.h>

#include <utility>
#include <vector>

#include "base/keys.h"
#include "game/game_run.h"
#include "game/notices.h"
#include "render/dc/dc.h"
#include "sample/texts/item_catalog.h"
#include "sample/texts/skill_catalog.h"

namespace {

struct Repainting : GameRun {
  Repainting() { isEnglish = true; }
  void Prepare() override { Context().SetJob(1); }

  static std::vector<std::uint32_t> GetColors(const UIWindow& window) {
    const CDCBitmap& picture = *window.m_dc;
    std::vector colors(picture.GetBits(), picture.GetBits() + picture.m_width * picture.m_height);
    for (std::uint32_t& color : colors) color &= 0xFFFFFF;
    return colors;
  }

  void Watch(int windowId) {
    window = &Open(windowId);
    Step(2);
    seen = GetColors(*window);
  }

  // One frame on, it looks different, and just as if it were painted anew.
  bool HasFollowed() {
    Step();
    const std::vector<std::uint32_t> before = std::exchange(seen, GetColors(*window));
    window->InvalidateAll();
    window->DrawChildren(false);
    return seen != before && seen == GetColors(*window);
  }

  int CountRepaints() {
    constexpr std::uint32_t kStain = 0xFF123456;
    int repaints = 0;
    for (int frame = 0; frame < 30; ++frame) {
      const std::uint32_t pixel = std::exchange(*window->m_dc->GetBits(), kStain);
      Step();
      if (*window->m_dc->GetBits() == kStain) {
        *window->m_dc->GetBits() = pixel;
      } else {
        ++repaints;
      }
    }
    return repaints;
  }

  UIWindow* window = nullptr;
  std::vector<std::uint32_t> seen;
};

TEST_F(Repainting, SkillTreeFollowsPointsLevelsAndChoice) {
  Watch(kWndNewSkillList);
  EXPECT_EQ(CountRepaints(), 0);
  Context().m_skillPoint = 3;
  EXPECT_TRUE(HasFollowed());
  Receive(ServerPacket(0x0111).U16(2, skills::kMightyBlow).U32(4, 1).U16(8, 5));
  EXPECT_TRUE(HasFollowed());
  Click(*window, 88, 36);
  EXPECT_TRUE(HasFollowed());
  Push(kWndNewSkillList, kBtnFirstRaise);
  EXPECT_TRUE(HasFollowed());
}

TEST_F(Repainting, EquipmentFollowsItemsLookAndDrag) {
  ITEM_INFO coat;
  coat.SetItemId(goods::kCoat);
  coat.m_itemType = goods::kArmour, coat.m_itemIndex = 2, coat.m_count = coat.m_isIdentified = 1;
  coat.m_location = coat.m_wearState = goods::kBody;
  Context().EquipItem(coat);
  coat.m_itemIndex = 3, coat.m_wearState = 0;
  Context().AddItemCount(coat);
  Watch(kWndEquip);
  EXPECT_EQ(CountRepaints(), 0);
  Context().m_equipItems[4].m_refine = 7;
  EXPECT_TRUE(HasFollowed());
  Context().m_headStyle = 2;
  EXPECT_TRUE(HasFollowed());
  Windows().DeleteWindow(kWndStatus);
  EXPECT_TRUE(HasFollowed());
  MoveMouse(At(*window, 100, 100));
  Mode().BeginItemDrag(kDragInventory, coat, 1, 0);
  HoldButtons(true);
  EXPECT_TRUE(HasFollowed()) << "the coat's slot lights up";
}

TEST_F(Repainting, ChatFollowsTypingAndItsCaret) {
  Watch(kWndNewChat);
  ASSERT_TRUE(Windows().IsChatInputFocused());
  EXPECT_LE(CountRepaints(), 1);
  Chat("Wren : hello", 0xFFFFFF, kChatPublic);
  EXPECT_TRUE(HasFollowed());
  if (!Windows().m_chatInputShown) Press(kKeyEnter);
  Type("ab");
  EXPECT_TRUE(HasFollowed());
  Press(kKeyBackspace);
  EXPECT_TRUE(HasFollowed());
  Skip(500 - kFrameMs);
  EXPECT_TRUE(HasFollowed()) << "the caret blinks";
}

}  // namespace
