// The guild's pages with long lists, odd contents and few rights.
#include <zlib.h>

#include "app/modes/mode_messages.h"
#include "base/code_page.h"
#include "data/guild_info.h"
#include "platform/file_name.h"
#include "platform/files.h"
#include "sample/formats/picture_file.h"
#include "ui/edits/edit_ctrl.h"
#include "ui/lists/combo_box.h"
#include "ui/lists/combo_box_wnd.h"
#include "windows/info/menu_wnd.h"
#include "windows/window_desk.h"

namespace {

class GuildPages : public WindowDesk {
 protected:
  void SetUp() override {
    WindowDesk::SetUp();
    const std::string odd = "%s%n..\\^FF0000WWWWWWWW\xC8";
    context.SetCharName("Robin");
    context.m_accountId = 100, context.m_charId = 200;
    guild.m_guildId = 7, guild.m_isMaster = 1, guild.m_guildState = 0xD7;
    guild.m_masterName = "Robin", guild.m_guildName = guild.m_manageText = guild.m_noticeText = odd;
    guild.m_infoWords2.fill(INT32_MIN);
    for (int i = 0; i < 14; ++i) {
      const auto word = static_cast<std::int16_t>(i * 9000);
      guild.m_positionNames[i] = "Rank " + std::to_string(i);
      guild.m_positionList.push_back({i, i, guild.m_positionNames[i], i % 2, 0, i});
      guild.AddMember({100u + i, 200u + i, i ? odd : "Robin", word, word, word, word, i, "", 99, odd, 0, i, i % 2});
      guild.m_relationList.push_back({20 + i, i % 3, odd});
      guild.m_expelList.push_back({odd, odd + odd});
      guild.m_spareList.push_back({i, odd, 1, 2, 3, i});
    }
    guild.UpdateExpShare();
  }
  void TearDown() override {
    guild.Reset();
    WindowDesk::TearDown();
  }

  std::string MenuAt(int windowId, int x, int y) {
    RightClick(Window(windowId), x, y);
    std::string texts;
    const auto* menu = windows.Get<UIMenuWnd>(kWndMenu);
    for (std::size_t i = 0; menu && i < menu->m_entries.size(); i += 2) texts += menu->m_entries[i] + '|';
    return texts;
  }

  CGuildInfo& guild = CGuildInfo::GetInstance();
};

TEST_F(GuildPages, KeepPlaceAndTabAndHeedTheRights) {
  const char* kAsked[] = {"107|107 1|108 7|", "107 1|", "107 2|", "107 3|", "107 4|", "", "107 5|"};
  for (int id = kWndGuildInfoManage; const char* asked : kAsked) {
    Open(id);
    EXPECT_EQ(TakeAsked(), asked) << id;
    EXPECT_FALSE(IsOpen(id - 1));
    Look("guild" + std::to_string(id++));
  }
  Drag(Open(kWndGuildInfoManage), 100, 8, 60, 50);
  guild.m_guildState = 0x02, guild.m_isMaster = 0;
  int open = kWndGuildInfoManage;
  for (const auto& [x, page] : {std::pair(70, 60), {200, 63}, {270, 63}, {340, 63}, {397, 63}, {140, 62}}) {
    Click(Open(open), x, 30);
    ASSERT_TRUE(IsOpen(open = page)) << x;
  }
  Look("guild62plain");
  EXPECT_THROW(Find<UIEditCtrl>(open), std::exception);
  Push(open, kBtnClose);
  const UIWindow& again = Open(kWndGuild);
  EXPECT_EQ(&again, windows.GetWindow(kWndGuildPositionManage));
  EXPECT_EQ(Point(again.m_x, again.m_y), Point(60, 84));

  Open(kWndGuildInfoManage);
  EXPECT_EQ(MenuAt(kWndGuildInfoManage, 220, 165), "");
  Open(kWndGuildMemberManage);
  EXPECT_EQ(MenuAt(kWndGuildMemberManage, 20, 90), "View information|");
  guild.m_masterName = "Wren";
  EXPECT_EQ(MenuAt(kWndGuildMemberManage, 10, 90), "View information|Leave the guild|");
  EXPECT_EQ(MenuAt(kWndGuildMemberManage, 8, 125), "View information|");
  guild.m_rightFlag2 = 1;
  EXPECT_EQ(MenuAt(kWndGuildMemberManage, 6, 125), "View information|Expel|");

  // The list changes under the open menu.
  guild.RemoveMemberByName("Robin");
  GuildMemberKey expelled;
  onAsk = [&](int message, MsgArg a, MsgArg, MsgArg, MsgArg) {
    if (message == MM_GUILD_EXPEL) expelled = *FromMsgArg<GuildMemberKey>(a);
    return 0;
  };
  Click(Window(kWndMenu), 10, 21);
  Push(kWndGuildBanReasonDesc, kBtnOk);
  EXPECT_EQ(expelled.charId, 201u);
}

TEST_F(GuildPages, SendOnlyWhatTheMasterMeant) {
  UIWindow& members = Open(kWndGuildMemberManage);
  for (const auto& [row, position] : {std::pair(0, 3), {1, 0}, {1, 1}, {1, -1}, {1, 14}, {2, 5}, {2, 6}}) {
    Click(members, 150, 90 + 35 * row);
    windows.DeleteWindow(kWndComboBox);
    members.SendMsg(nullptr, UM_COMBOBOX_SELECTED, position);
  }
  Push(kWndGuildMemberManage, kBtnOk);
  ASSERT_EQ(guild.m_memberChanges.size(), 1u);
  EXPECT_EQ(guild.m_memberChanges[202].m_positionId, 6);

  // What is being typed stays with its row, through news and scrolling.
  UIWindow& positions = Open(kWndGuildPositionManage);
  Click(Find<UIEditCtrl>(kWndGuildPositionManage, 2));
  Type("Cook");
  windows.RefreshGuildWindows();
  Wheel(positions, -1);
  Click(positions, 267, 72);
  Push(kWndGuildPositionManage, kBtnOk);
  ASSERT_EQ(guild.m_positionChanges.size(), 2u);
  EXPECT_EQ(guild.m_positionChanges[1].m_name, "Cook");
  EXPECT_EQ(guild.m_positionChanges[3].m_canPunish, 1);

  for (int i = 0; i < 10; ++i) {
    context.m_guildSkillList.push_back({.m_isValid = 1,
                                        .m_skillId = 10001 + i,
                                        .m_targetType = i % 2,
                                        .m_level = i % 3,
                                        .m_upgradable = i > 0,
                                        .m_needSkills = {}});
  }
  UIWindow& skills = Open(kWndGuildSkill);
  EXPECT_FALSE(Control(kWndGuildSkill, kBtnFirstRaise).IsShow());
  context.m_guildSkillPoint = 1;
  windows.Tell(kWndGuildSkill, UM_REFRESHITEM);
  Wheel(skills, -1);
  TakeAsked();
  Push(kWndGuildSkill, kBtnFirstRaise + 1);
  Click(skills, 150, 50);  // not learned
  Push(kWndGuildSkill, kBtnOk);
  EXPECT_EQ(TakeAsked(), "67 10005|");
  Click(skills, 150, 100);
  Push(kWndGuildSkill, kBtnOk);
  const std::string used = TakeAsked();
  EXPECT_TRUE(used.starts_with("113 ") && used.ends_with(" 1|")) << used << ": at the level that was learnt";
  Look("guild63full");

  platform::RemoveTree("emblem");
  platform::MakeFolder("emblem");
  art::Canvas noise(24, 24);
  for (std::uint32_t i = 0, seed = 1; i < 24 * 24; ++i) noise.Set(i % 24, i / 24, 0xFF000000 | (seed *= 48271) >> 8);
  platform::WriteFile("emblem\\a.bmp", WriteBmp(art::Canvas(24, 25)));
  platform::WriteFile("emblem\\b.bmp", "BM");
  platform::WriteFile("emblem\\d.bmp", WriteBmp(noise));
  Bytes compressed = WriteBmp(noise, 8);
  compressed[30] = 1;
  platform::WriteFile("emblem\\c.bmp", compressed);
  Open(kWndGuildInfoManage);
  for (int line = 0; line < 4; ++line) {
    Push(kWndGuildInfoManage, 234);
    TakeAsked();
    Click(Window(kWndComboBox), 20, 8 + 16 * line);
    EXPECT_EQ(TakeAsked().starts_with("102 "), line == 3) << line;
  }
}

TEST_F(GuildPages, KeepUnsentPositionsWhileTheGuildChanges) {
  UIWindow& positions = Open(kWndGuildPositionManage);
  Click(Find<UIEditCtrl>(kWndGuildPositionManage, 2));
  Type("Cook");
  Click(positions, 267, 65 + 19 * 3);
  Click(Find<UIEditCtrl>(kWndGuildPositionManage, 10));
  Type("Baker");
  guild.m_positionList.remove_if([](const GuildPosition& position) { return position.m_positionId == 3; });
  windows.RefreshGuildWindows();
  Click(positions, 206, 65 + 19 + 7);
  Look("guild62pending");
  Push(kWndGuildPositionManage, kBtnOk);
  ASSERT_EQ(guild.m_positionChanges.size(), 2u) << "without the one that is gone";
  EXPECT_EQ(guild.m_positionChanges[1].m_name, "Cook");
  EXPECT_EQ(guild.m_positionChanges[5].m_name, "Baker") << "its row had moved up";
  EXPECT_EQ(guild.m_positionChanges[1].m_canInvite, 0) << "it had been allowed";
}

TEST_F(GuildPages, KeepTheMastersChoicesForThoseWhoAreStillMembers) {
  UIWindow& members = Open(kWndGuildMemberManage);
  for (const auto& [row, position] : {std::pair(1, 3), {2, 3}, {3, 1}, {4, 2}}) {
    Click(members, 150, 90 + 35 * row);
    windows.DeleteWindow(kWndComboBox);
    members.SendMsg(nullptr, UM_COMBOBOX_SELECTED, position);
  }
  guild.m_memberList.remove_if([](const GuildMember& member) { return member.m_charId == 202; });
  guild.SetMemberPosition(103, 203, 1);
  guild.SetMemberPosition(104, 204, 0);
  Look("guild61pending");
  Push(kWndGuildMemberManage, kBtnOk);
  ASSERT_EQ(guild.m_memberChanges.size(), 1u) << "without who has left, has that position already, or leads the guild";
  EXPECT_EQ(guild.m_memberChanges[201].m_positionId, 3);
}

TEST_F(GuildPages, HaveTheButtonThatSendsWhileTheLastFieldIsBeingFilled) {
  constexpr int kSend = 233;
  const auto canSend = [this](int windowId, int button) {
    DrawFrame();
    return Control(windowId, button).IsShow();
  };
  Open(kWndGuildNotice);
  Type("Supper");
  EXPECT_FALSE(canSend(kWndGuildNotice, kSend)) << "it has no body yet";
  Click(Find<UIEditCtrl>(kWndGuildNotice, 1));
  Type("a");
  EXPECT_TRUE(canSend(kWndGuildNotice, kSend));

  Open(kWndGuildPositionManage);
  Click(Find<UIEditCtrl>(kWndGuildPositionManage, 2));
  EXPECT_FALSE(canSend(kWndGuildPositionManage, kBtnOk));
  Type("C");
  EXPECT_TRUE(canSend(kWndGuildPositionManage, kBtnOk));
}

TEST_F(GuildPages, ChosenSkillStaysChosenWhenAnotherComesBeforeIt) {
  const auto add = [this](int id, int level) {
    context.m_guildSkillList.push_back({.m_isValid = 1, .m_skillId = id, .m_level = level, .m_needSkills = {}});
  };
  add(10001, 0), add(10002, 1), add(10003, 2);
  Click(Open(kWndGuildSkill), 150, 41 + 34 + 10);
  context.m_guildSkillList.front().m_upgradable = 1;
  windows.Tell(kWndGuildSkill, UM_REFRESHITEM);
  int used = 0;
  onAsk = [&](int message, MsgArg a, MsgArg, MsgArg, MsgArg) {
    if (message == MM_START_SKILL) used = FromMsgArg<const SKILL_INFO>(a)->m_skillId;
    return 0;
  };
  Push(kWndGuildSkill, kBtnOk);
  EXPECT_EQ(used, 10003);
}

TEST_F(GuildPages, EmblemsGoOutInAFormThatAllClientsRead) {
  constexpr std::uint32_t kHeaders = 54, kColorSpace = 84, kBlue = 0xFF2040F8;
  platform::RemoveTree("emblem");
  platform::MakeFolder("emblem");
  for (const int bitCount : {8, 24}) {
    const Bytes plain = WriteBmp(art::Canvas(24, 24, art::Paint(kBlue)), bitCount);
    ByteWriter file;
    file.Span(ByteSpan(plain).first(kHeaders))
        .Raw(std::string(kColorSpace, 'x'))
        .Span(ByteSpan(plain).subspan(kHeaders));
    file.PutAt(10, static_cast<std::uint32_t>(file.Size() - 24 * 24 * bitCount / 8));
    file.PutAt(14, 40 + kColorSpace);
    platform::WriteFile("emblem\\a.bmp", file.Data());
    Bytes sent(8192);
    uLongf size = sent.size();
    onAsk = [&](int message, MsgArg a, MsgArg b, MsgArg, MsgArg) {
      if (message == MM_GUILD_EMBLEM_UPLOAD) uncompress(sent.data(), &size, FromMsgArg<const Bytef>(a), b);
      return 0;
    };
    Open(kWndGuildInfoManage);
    Push(kWndGuildInfoManage, 234);
    Click(Window(kWndComboBox), 20, 8);
    EXPECT_EQ(Bytes(sent.begin(), sent.begin() + size), plain) << bitCount;
  }
}

TEST_F(GuildPages, EmblemsAreListedAsThePlayerCallsThem) {
  const std::string thai = "\xA1\xD2.bmp";
  g_codePage = 874;
  platform::RemoveTree("emblem");
  platform::MakeFolder("emblem");
  platform::WriteFile("emblem\\" + SanitizeFileName(thai), "BM");
  Open(kWndGuildInfoManage);
  Push(kWndGuildInfoManage, 234);
  EXPECT_EQ(windows.Get<UIComboBoxWnd>(kWndComboBox)->m_list->GetLine(0).text, thai);
}

}  // namespace
