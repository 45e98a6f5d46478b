#include "game/game_run.h"
#include "game/minimap.h"
#include "replay/replay_mgr.h"
#include "ui/window.h"
#include "windows/hud/slot_bar_wnd.h"

namespace {

struct HudBars : GameRun {
  static constexpr int kAppleId = 582, kBandage = 142, kF1 = 0x70;

  HudBars() { isEnglish = true; }
  static UISlotBarWnd& Bar(int id = kWndShortCut) { return *Windows().Get<UISlotBarWnd>(id); }
  static Point SlotAt(int slot, int id = kWndShortCut) {
    const Rect icon = Bar(id).GetIconRect(slot);
    return {Bar(id).m_x + icon.left + 8, Bar(id).m_y + icon.top + 8};
  }
  void ChangeRows() { PressWith(kKeyAlt, 'B'); }
  void DropAt(Point place) { Mode().SendMsg(MM_DROP_DRAGGED, place.x, place.y); }
};

TEST_F(HudBars, ThingsArePutOnMovedUsedAndTakenOff) {
  ITEM_INFO apple;
  apple.SetItemId(kAppleId);
  apple.m_itemIndex = 5, apple.m_count = 3, apple.m_isIdentified = 1;
  Context().AddOrRemoveItem(apple);
  SKILL_INFO bandage;
  bandage.m_isValid = 1, bandage.m_skillId = kBandage, bandage.m_targetType = 4, bandage.m_level = 3;
  bandage.m_idName = "BANDAGE";
  Context().AddOrUpdateSkill(bandage, true);
  Windows().DeleteWindow(kWndTipOfTheDay);
  Windows().ShowWindow(kWndShortCut, 0);
  ChangeRows();
  ChangeRows();
  ASSERT_EQ(Bar().m_h, 68);
  Wait(2500);

  const SHORTCUT_SLOT item{0, kAppleId, 0}, skill{1, kBandage, 2};
  const auto& slots = Context().m_shortcutSlot;
  Mode().BeginItemDrag(kDragInventory, apple, 3, 0);
  DropAt(SlotAt(10));
  Mode().BeginSkillDrag(kDragSkillList, kBandage, "BANDAGE", 2, -1);
  DropAt(SlotAt(0));
  Drag(SlotAt(10), SlotAt(0));
  EXPECT_EQ(slots[0], item);
  EXPECT_EQ(slots[10], skill);
  EXPECT_EQ(Mode().m_dragInfo.kind, kDragNothing);

  MoveMouse({700, 500});  // or the name of the first slot lies on the second row
  Wait(700);
  const auto dim = [&] {
    const Point icon = SlotAt(10);
    return DrawFrame()[(icon.y - 6) * 1024 + icon.x - 6];
  };
  const std::uint32_t ready = dim();
  Context().m_skillDelayList = {{577, GameNow() + 600, 1000}, {kBandage, GameNow() + 600, 0}};
  EXPECT_EQ(dim(), ready) << "the pause after any skill, and a delay of unknown length";
  Context().m_skillDelayList.push_back({kBandage, GameNow() + 600, 1000});
  EXPECT_NE(dim(), ready);
  Wait(700);
  EXPECT_EQ(dim(), ready);

  Drag(SlotAt(10), SlotAt(1, kWndQuikSlot));
  EXPECT_EQ(Context().m_extraShortcutSlot[1], skill);
  EXPECT_EQ(slots[10].id, 0u);
  Wait(600);  // or it is a double click
  Drag(SlotAt(1, kWndQuikSlot), {700, 500});
  EXPECT_EQ(Context().m_extraShortcutSlot[1].id, 0u);

  for (int i = 0; i < 3; ++i) ChangeRows();
  EXPECT_FALSE(Bar().m_show || Bar(kWndQuikSlot).m_show);
  Sent();
  Press(kF1);
  EXPECT_NE(SentHex().find(" 0500"), std::string::npos);
}

TEST_F(HudBars, TheMinimapZoomsAndTellsItsCells) {
  const UIWindow& minimap = *Windows().MakeWindow(kWndMinimapZoom);
  for (const float zoom : {8, 8}) {
    Wait(600);
    Click(*minimap.m_children.front());
    EXPECT_EQ(Windows().m_minimapZoom, zoom);
  }
  const Point player = Mode().GetPlayerCellPos(), middle{1024 - 80, 80};
  const Point below = PickMinimapCell(Mode(), {middle.x + 1, middle.y - 1}).value();
  const Point northEast = PickMinimapCell(Mode(), {middle.x + 40, middle.y - 40}).value();
  EXPECT_EQ(below, player);
  EXPECT_GT(northEast.x, player.x + 3);
  EXPECT_EQ(northEast.x - player.x, northEast.y - player.y);
  EXPECT_FALSE(PickMinimapCell(Mode(), {1020, 80}));
  Drag({middle.x, middle.y}, {500, 300});
  EXPECT_EQ(minimap.m_x, 1024 - 145);
}

TEST_F(HudBars, TheButtonsFollowTheBasicInformationAndPassOnWhatAReplayAllows) {
  struct Basic : UIFrameWnd {
    void OnCommand(const Command& command) override { pressed += std::to_string(command.id) + '|'; }
    std::string pressed;
  };
  Windows().RemoveAllWindows();
  AddWindowSpec({.id = kWndBasicInfo, .make = New<Basic>, .size = {220, 55}, .place = PlaceAt(300, 200)});
  const auto& basic = *static_cast<Basic*>(Windows().MakeWindow(kWndBasicInfo));
  UIWindow& buttons = *Windows().MakeWindow(kWndButtonsOfBasic);
  Step(2);
  Click(Point{310, 260});
  g_isReplayPlayback = 1;
  CReplayMgr::GetInstance().m_options[2] = 0;
  for (const int id : {kBtnItems, kBtnSkills, kBtnEscMenu}) buttons.SendMsg(nullptr, UM_COMMAND, id);
  g_isReplayPlayback = 0;
  EXPECT_EQ(basic.pressed, "148|152|");
}

}  // namespace
