#include <string>
#include <vector>

#include "app/client_info.h"
#include "data/items/item_table.h"
#include "fs/archive_set.h"
#include "sample/formats/sprite_file.h"
#include "sample/texts/item_catalog.h"
#include "ui/controls/resizer.h"
#include "ui/controls/static_text.h"
#include "ui/frame_window.h"
#include "ui/signs/balloon_text.h"
#include "ui/text/text_viewer.h"
#include "windows/info/show_info.h"
#include "windows/window_desk.h"

namespace {

struct DescriptionWindows : WindowDesk {
  static constexpr int kLongBook = goods::kPineCone;

  void SetUp() override {
    WindowDesk::SetUp();
    std::string text = "%FF0000\r\n^0000FFone^000000\r\n\r\n";
    for (int line = 3; line <= 20; ++line) text += std::to_string(line) + "\r\n";
    AddFile("book\\" + std::to_string(kLongBook) + ".txt", Bytes(text.begin(), text.end()));
    for (const std::string ending : {".spr", ".act"}) {
      std::uint32_t size = 0;
      const auto data = CArchiveSet::GetInstance().GetData("data\\sprite\\book\\책읽기" + ending, size, false);
      AddFile("sprite\\npc\\book" + ending, Bytes(data.get(), data.get() + size));
    }
  }

  static ITEM_INFO MakeItem(int id, int type) {
    ITEM_INFO item;
    item.SetItemId(id);
    item.m_itemType = type, item.m_itemIndex = 2, item.m_count = item.m_isIdentified = 1;
    return item;
  }

  std::vector<std::string> GetLines(int windowId) { return Find<UITextViewer>(windowId).m_items; }

  std::string GetSpoken() {
    for (UIWindow* window : windows.m_windowList) {
      const auto* balloon = dynamic_cast<UITransBalloonText*>(window);
      if (balloon && balloon->m_y == 81) return balloon->m_lines.at(0);  // others are tooltips
    }
    return "nothing";
  }

  void Pass(int milliseconds) { Wait(milliseconds), windows.ProcessWindows(); }
};

TEST_F(DescriptionWindows, LeadFromAnItemToItsCardAndItsPicture) {
  ITEM_INFO sword = MakeItem(goods::kPracticeSword, goods::kWeapon);
  sword.m_refine = 7, sword.m_cards = {goods::kOwletCard, 0, 0, goods::kMossbackCard},
  sword.m_expireTime = 1'900'000'000;
  ShowItemInfo(sword);
  const UIWindow& window = Window(kWndItemCollection);
  EXPECT_EQ(window.m_h, 149);
  EXPECT_NE(GetLines(kWndItemCollection).at(0).find("03/1"), std::string::npos);
  for (const auto& [dy, height] : {std::pair{40, 189}, {-100, 149}}) {
    Drag(Find<UIResizer>(kWndItemCollection), 4, 4, 0, dy);
    EXPECT_EQ(window.m_h, height);
  }
  RightClick(window, 40, 135);
  EXPECT_FALSE(IsOpen(kWndCombinedCardItemCollection));
  RightClick(window, 15, 135);
  Look("item_description");
  Push(kWndCombinedCardItemCollection, 206);
  Look("card_picture");
  windows.Tell(kWndCombinedCardItemCollection, UM_COMMAND, 206);
  EXPECT_FALSE(IsOpen(kWndCardItemIllust));

  ShowItemInfo(sword, true);
  EXPECT_TRUE(IsOpen(kWndItemCollection));
  ShowItemInfo(sword);
  EXPECT_FALSE(IsOpen(kWndItemCollection));

  ShowItemInfo(MakeItem(goods::kMossbackEgg, goods::kEgg));
  ShowPetEggInfo({.name = "Pebble", .level = 3, .hunger = 80, .intimacy = 950});
  EXPECT_EQ(GetLines(kWndItemCollection).at(4), "Intimacy : Devoted");
  EXPECT_EQ(Window(kWndItemCollection).m_h, 120);
}

TEST_F(DescriptionWindows, BooksKeepTheirPageAndReadThemselvesAloud) {
  const ITEM_INFO history = MakeItem(goods::kVillageHistory, goods::kLoot);
  context.AddItemCount(history);
  ShowItemInfo(history);
  Look("book_description");
  Push(kWndItemCollection, kBtnRead);
  Look("book");
  for (const std::string& line : GetLines(kWndBook)) EXPECT_EQ(line.find('%'), std::string::npos);

  const std::string linked =
      "See <URL>our page<INFO>http://example.org,800,600</INFO></URL>.\r\n"
      "This line is longer than the hundred bytes that a line of a book may have, and so it goes on in the next one.";
  AddFile("book\\2.txt", Bytes(linked.begin(), linked.end()));
  OpenBook("2", kBtnRead);
  EXPECT_EQ(GetLines(kWndBook).at(0), "See our page.");
  EXPECT_TRUE(GetLines(kWndBook).at(1).ends_with(' '));  // no word is cut
  EXPECT_EQ(Find<UITextViewer>(kWndBook).m_linkButtons.size(), 1u);
  OpenBook("2", kBtnAutoRead);
  Pass(0);
  EXPECT_EQ(GetSpoken(), "See our page.");

  const std::string id = std::to_string(kLongBook);
  OpenBook(id, kBtnRead);
  EXPECT_EQ(GetLines(kWndBook).size(), 19u);
  EXPECT_EQ(Find<UITextViewer>(kWndBook).m_backG, 0);
  Push(kWndBook, 311);
  Push(kWndBook, 311);
  Push(kWndBook, kBtnClose);
  OpenBook(id, kBtnRead);
  EXPECT_EQ(GetLines(kWndBook), std::vector<std::string>{"20"});
  Push(kWndBook, 310);

  OpenBook(id, kBtnAutoRead);
  std::string spoken;
  for (const int pause : {0, 3999, 1}) Pass(pause), spoken += GetSpoken() + '|';
  EXPECT_EQ(spoken, "one|one|3|");
  for (int line = 4; line <= 21; ++line) Pass(4000);
  EXPECT_FALSE(IsOpen(kWndBook));
  Hover(Window(kWndItemCollection), 100, 100);  // windows go at the next input
  EXPECT_EQ(GetSpoken(), "nothing");
  OpenBook("1", kBtnRead);
  EXPECT_FALSE(IsOpen(kWndBook));
}

TEST_F(DescriptionWindows, NoticesAndComparisons) {
  ITEM_INFO sword = MakeItem(goods::kPracticeSword, goods::kWeapon);
  const auto obtain = [&] {
    UIWindow& notice = Open(kWndNotifyItemObtain);
    notice.SendMsg(nullptr, UM_SETIDENTIFIED, 1);
    notice.SendMsg(nullptr, UM_SETMODE, 0, 1, ToMsgArg(sword.m_itemName.c_str()));
    notice.SendMsg(nullptr, UM_SETINFO, ToMsgArg(&sword));
    return notice.m_w;
  };
  const int plainWidth = obtain();
  Pass(3000);
  sword.m_cards = {goods::kOwletCard, goods::kOwletCard};
  EXPECT_GT(obtain(), plainWidth);
  Pass(5000);
  EXPECT_TRUE(IsOpen(kWndNotifyItemObtain));

  // A bow of attack 13 in both hands, a hat of defence 2.
  for (const auto& [id, location] :
       {std::pair{goods::kHuntersBow, goods::kBothHands}, {goods::kStrawHat, goods::kHead}}) {
    ITEM_INFO item = MakeItem(id, goods::kArmour);
    item.m_wearState = location;
    context.EquipItem(item);
  }
  const UIWindow& strip = Open(kWndItemParamChangeDisplay);
  constexpr std::uint32_t kUp = 0xFF0000, kDown = 0x0000FF, kSame = 0x505050;
  const struct {
    int id;
    std::uint32_t attack, defence;
  } choices[] = {{goods::kPracticeSword, kUp, kSame},
                 {goods::kFruitKnife, kDown, kSame},
                 {goods::kBoots, kSame, kUp},
                 {goods::kWreath, kSame, kDown}};
  for (const auto& choice : choices) {
    windows.Tell(kWndItemParamChangeDisplay, UM_COMPAREITEM, ToMsgArg(std::to_string(choice.id).c_str()));
    DrawFrame();
    EXPECT_EQ(PixelAt(strip.m_x + 94, strip.m_y + 15) & 0xFFFFFF, choice.attack) << choice.id;
    EXPECT_EQ(PixelAt(strip.m_x + 226, strip.m_y + 15) & 0xFFFFFF, choice.defence) << choice.id;
  }

  UIWindow& skill = Open(kWndSkillDescribe);
  EXPECT_EQ(skill.SendMsg(nullptr, UM_SHOWSKILLINFO, 1), 0);
  EXPECT_EQ(skill.SendMsg(nullptr, UM_SHOWSKILLINFO, 1), -1);
  EXPECT_GE(GetLines(kWndSkillDescribe).size(), 2u);
  EXPECT_EQ(skill.m_h, 18 * std::ssize(GetLines(kWndSkillDescribe)) + 10);
  skill.Move(100, 320);
  for (const int id : {kWndNotifyJobLevelUp, kWndNotifyQuest, kWndInQuestCall}) Open(id);
  Open(kWndMonsterDisplay).SendMsg(nullptr, UM_SHOWLINK, ToMsgArg("book"));
  Look("notices");
  Pass(1);
  EXPECT_FALSE(IsOpen(kWndNotifyItemObtain));
}

TEST_F(DescriptionWindows, ATallPersonKeepsHisHead) {
  constexpr art::Color kRed = 0xFFFF0000, kBlue = 0xFF0000FF;
  art::Canvas person(20, 140, kBlue);
  for (int i = 0; i < 20 * 10; ++i) person.Set(i % 20, i / 20, kRed);
  const SpriteFile sprite = MakeSprite(std::span(&person, 1));
  CActMotion motion;
  motion.layers = {{.y = -70}};
  motion.layerCount = 1;
  motion.event = -1;
  AddFile("sprite\\npc\\tall.spr", WriteSprite(sprite));
  AddFile("sprite\\npc\\tall.act", WriteActions({{CActAction(1, motion)}, {}, {}}, sprite));
  UIWindow& display = Open(kWndMonsterDisplay);
  display.SendMsg(nullptr, UM_SHOWLINK, ToMsgArg("tall"));
  Look("tall");
  EXPECT_GT(PixelAt(display.m_x + 50, display.m_y + UIFrameWnd::kTitleBarHeight + 8), 0xF00000u);
}

TEST_F(DescriptionWindows, AQuestShowsTheChosenHunt) {
  const auto service = std::exchange(g_serviceType, kServiceKorea);  // no other has the quests' table
  LoadItemTables();
  g_serviceType = service;
  PlayerQuest quest;
  quest.id = 1001, quest.huntCount = 2, quest.end = {2030, 12, 31, 23, 5};
  quest.hunts = {{{1, 3, 5, "Owlet"}, {2, 4, 5, "Mossback"}}};
  context.SetQuestState(quest);
  UIWindow& detail = Open(kWndQuestDetail);
  detail.SendMsg(nullptr, UM_SHOWQUEST, 1001);
  EXPECT_FALSE(GetLines(kWndQuestDetail).empty());
  Push(kWndQuestDetail, 185);
  Look("quest_detail");
  Click(Window(kWndComboBox), 20, 24);
  detail.SendMsg(nullptr, UM_COMBOBOX_SELECTED, -1);
  EXPECT_EQ(Find<UIStaticText>(kWndQuestDetail).GetText(), "Mossback");
  detail.SendMsg(nullptr, UM_SHOWQUEST, 7);
  EXPECT_EQ(Find<UIStaticText>(kWndQuestDetail).GetText(), "");
}

}  // namespace
