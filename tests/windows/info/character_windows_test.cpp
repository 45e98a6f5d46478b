#include <utility>

#include "app/client_info.h"
#include "app/modes/mode.h"
#include "base/code_page.h"
#include "data/guild_info.h"
#include "game/game_mode.h"
#include "render/dc/dc.h"
#include "sample/texts/item_catalog.h"
#include "ui/controls/bar_graph.h"
#include "ui/controls/tab_control.h"
#include "ui/signs/balloon_text.h"
#include "windows/window_desk.h"

namespace {

struct CharacterWindows : WindowDesk {
  static ITEM_INFO MakeItem(int index, int id, int type, int location) {
    ITEM_INFO item;
    item.SetItemId(id);
    item.m_itemIndex = index, item.m_itemType = type, item.m_location = location;
    item.m_count = item.m_isIdentified = 1;
    return item;
  }

  void Wear(int index, int id, int location, int lookId = 0) {
    ITEM_INFO item = MakeItem(index, id, goods::kArmour, location);
    item.m_wearState = location, item.m_lookId = lookId;
    context.EquipItem(item);
  }

  static std::string GetBalloon() { return GetGameMode()->m_balloonText->m_lines.at(0); }
};

TEST_F(CharacterWindows, BasicInfoSwitchesViewsAndKeepsThem) {
  context.SetCharName("Robin");
  context.m_hp = 20, context.m_maxHp = 100, context.m_baseExp = 12345, context.m_nextBaseExp = 100000;
  context.m_weight = 1200, context.m_maxWeight = 2400, context.m_money = 2'000'000'000;
  UIWindow& basic = Open(kWndBasicInfo);
  const UIWindow& buttons = Window(kWndButtonsOfBasic);
  Look("basic_full");
  EXPECT_EQ(basic.m_h, 134);
  Hover(basic, 50, 120);
  Hover(basic, 50, 120);
  EXPECT_EQ(GetBalloon(), "Weight 50%");

  const struct {
    int job, baseLevel, jobLevel;
    bool hasBaseGauge, hasJobGauge;
  } limits[] = {{0, 9, 10, true, false},    {23, 99, 70, false, true},  {7, 99, 50, false, false},
                {4008, 98, 69, true, true}, {4054, 99, 49, true, true}, {4054, 150, 50, false, false}};
  for (const auto& limit : limits) {
    context.m_baseLevel = limit.baseLevel, context.m_jobLevel = limit.jobLevel;
    context.SetJob(limit.job);
    EXPECT_EQ(Find<UIBarGraph4>(kWndBasicInfo, 0).m_x > 0, limit.hasBaseGauge) << limit.job;
    EXPECT_EQ(Find<UIBarGraph4>(kWndBasicInfo, 1).m_x > 0, limit.hasJobGauge) << limit.job;
  }

  DoubleClick(basic, 100, 8);
  EXPECT_EQ(basic.m_h, 55);
  EXPECT_FALSE(buttons.IsShow());
  Click(basic, 212, 42);
  context.SetJob(0);  // a new layout leaves the buttons alone
  EXPECT_TRUE(buttons.IsShow());
  EXPECT_EQ(buttons.m_y, 55);
  Look("basic_compact");
  const auto getButtonsOwnPixels = [&] {
    basic.Invalidate();
    DrawFrame();
    std::vector<std::uint32_t> pixels;
    for (int i = 0; i < 12 * 12; ++i) pixels.push_back(PixelAt(basic.m_w - 12 + i % 12, basic.m_h - 17 + i / 12));
    return pixels;
  };
  const auto usual = getButtonsOwnPixels();
  context.m_hp = context.m_maxHp = 123456, context.m_sp = context.m_maxSp = 12345;
  EXPECT_EQ(getButtonsOwnPixels(), usual) << "great numbers leave it free";
  Look("basic_great");

  basic.SendMsg(nullptr, UM_COMMAND, kBtnEquip);
  windows.RemoveAllWindowsExceptChat();
  EXPECT_EQ(Open(kWndBasicInfo).m_h, 55);
  EXPECT_TRUE(IsOpen(kWndEquip));
  windows.Tell(kWndBasicInfo, UM_COMMAND, kBtnCloseAll);
  EXPECT_FALSE(IsOpen(kWndEquip) || IsOpen(kWndStatus));
}

TEST_F(CharacterWindows, TheJobIsNamedInTheServicesLetters) {
  constexpr Rect kLine{0, 34, 100, 50};
  const std::string thai = "\xB9\xD1\xA1\xB4\xD2\xBA";
  context.m_jobNameTable[0] = thai;
  g_serviceType = kServiceThai, g_languageType = 5, g_codePage = 874;
  UIWindow plain;
  plain.Create(220, 134);
  plain.ClearDC(Rgb(255, 255, 255));
  plain.TextOut(9, 36, thai);
  windows.GetWndInfo(kBasicInfoInfo).SetDefault();
  UIWindow& basic = Open(kWndBasicInfo);
  Look("basic_thai");
  const auto getText = [&](const UIWindow& window) {
    std::string text;
    for (int y = kLine.top; y < kLine.bottom; ++y) {
      for (int x = kLine.left; x < kLine.right; ++x) {
        text += (window.m_dc->GetBits()[y * window.m_dc->m_width + x] & 0xFFFFFF) == 0 ? '#' : '.';
      }
    }
    return text;
  };
  EXPECT_EQ(getText(basic), getText(plain));
}

TEST_F(CharacterWindows, StatusHangsBelowTheEquipmentAndRaisesWhatIsAffordable) {
  context.m_attr = {100, 9, 99, 1, 1, 1}, context.m_attrBonus = {12, 3, 10, 0, 0, 0};
  context.m_attrRaiseCost = {16, 2, 3, 0, 2, 2}, context.m_statusPoint = 2;
  context.m_combatValues.fill(123);
  CGuildInfo::GetInstance().m_guildName = "Millers of the Old Pond";
  Open(kWndNotifyLevelUp);
  Push(kWndNotifyLevelUp, 148);
  EXPECT_FALSE(IsOpen(kWndNotifyLevelUp));
  const UIWindow &equip = Window(kWndEquip), &status = Window(kWndStatus);
  EXPECT_EQ(status.m_y + status.m_h, 480);
  Look("status");
  CGuildInfo::GetInstance().m_guildName.clear();
  windows.ProcessWindows();
  EXPECT_TRUE(status.m_isDirty) << "it still names the guild";

  std::string shown;
  for (int id = 161; id <= 166; ++id) shown += Control(kWndStatus, id).m_x > 0 ? '+' : '-';
  EXPECT_EQ(shown, "-+--++");
  TakeAsked();
  Push(kWndStatus, 162);
  windows.Tell(kWndStatus, UM_COMMAND, 161);
  EXPECT_EQ(TakeAsked(), "30 14 1|");

  Drag(equip, 100, 8, -50, -100);
  EXPECT_EQ(Point(status.m_x, status.m_y), Point(135, 90 + 187));
  Push(kWndEquip, 322);
  EXPECT_FALSE(IsOpen(kWndStatus));
  Push(kWndEquip, 322);
  EXPECT_EQ(Window(kWndStatus).m_y, 90 + 187);
  Push(kWndEquip, kBtnClose);
  EXPECT_FALSE(IsOpen(kWndStatus));
}

TEST_F(CharacterWindows, EquipmentIsPutOnAndTakenOff) {
  context.m_headStyle = 1;
  Wear(2, goods::kStrawHat, goods::kHead, 1);
  Wear(3, goods::kHuntersBow, goods::kBothHands);
  Wear(4, goods::kCoat, goods::kBody);
  Wear(5, goods::kCape, goods::kBack, 1);
  context.m_equipItems[4].m_refine = 7, context.m_equipItems[4].m_cards = {goods::kMossbackCard};
  context.AddItemCount(MakeItem(6, goods::kReedArrow, goods::kAmmo, goods::kQuiver));
  context.AddItemCount(MakeItem(7, goods::kBoots, goods::kArmour, goods::kFeet));
  ITEM_INFO unknown = MakeItem(8, goods::kBoots, goods::kArmour, goods::kFeet);
  unknown.m_isIdentified = 0;
  context.AddItemCount(unknown);
  context.SetAmmoIndex(6);
  UIWindow& equip = Open(kWndEquip);
  context.m_otherPlayer = {.name = "Wren", .sex = 1, .headStyle = 2};
  context.m_otherEquipItems = context.m_equipItems;
  UIWindow& other = Open(kWndEquipOther);
  other.Move(0, 0);
  Look("equipment");

  const auto drop = [&](UIWindow& window, int index) {
    DragInfo drag;
    drag.kind = kDragInventory, drag.id = index;
    window.DragAndDrop(0, 0, &drag);
    return TakeAsked();
  };
  TakeAsked();
  EXPECT_EQ(drop(equip, 7), "19 7 64|18|");
  EXPECT_EQ(drop(equip, 8), "18|");
  EXPECT_EQ(drop(equip, 6), "87 6 32768|18|");
  EXPECT_EQ(drop(other, 7), "18|");

  const std::pair<Point, const char*> takeOffs[] = {{{274, 100}, "20 1|"}, {{275, 100}, ""},      {{10, 40}, "20 8|"},
                                                    {{30, 40}, ""},        {{120, 70}, "20 15|"}, {{10, 70}, ""}};
  for (const auto& [at, asked] : takeOffs) {
    equip.OnLBtnDblClk(at.x, at.y);
    EXPECT_EQ(TakeAsked(), asked) << at.x << ' ' << at.y;
  }
  other.OnLBtnDblClk(10, 40);
  EXPECT_EQ(TakeAsked(), "");

  context.m_costumeEquipItems[8] = context.m_equipItems[8];
  Click(Find<UITabControl>(kWndEquip), Find<UITabControl>(kWndEquip).m_w - 10, 8);
  equip.OnLBtnDblClk(10, 40);
  EXPECT_EQ(TakeAsked(), "20 8 1|");

  context.m_option = 1 << 4;
  context.SetEquipWndFlag(1);
  Look("equipment_costume");
  Push(kWndEquip, 204);
  context.SetEquipWndFlag(0);
  Push(kWndEquip, 204);
  Push(kWndEquip, kCheckBox);
  EXPECT_EQ(TakeAsked(), "80|132|254 1|");
  RightClick(other, 10, 40);
  EXPECT_TRUE(IsOpen(kWndItemCollection));
}

}  // namespace
