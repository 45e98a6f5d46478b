// A guild is founded, run and disbanded by mouse, against the sample's server.
#include "app/messages.h"
#include "data/guild_info.h"
#include "platform/files.h"
#include "res/bitmap_res.h"
#include "windows/goods_run.h"

namespace {

class GuildLife : public GoodsRun {
 protected:
  static constexpr int kCreate = 403, kEditEmblem = 234, kDisband = 404, kSendNotice = 233;

  zone::Guild& Served() { return server->zone->records.guilds.begin()->second; }

  void ClickIn(int windowId, int x, int y, bool isRight = false) {
    Click(Window(windowId), x, y, isRight);
    Settle();
  }

  void ShowPage(int from, int to) { ClickIn(from, 30 + 66 * (to - kWndGuildInfoManage), 30); }
};

TEST_F(GuildLife, FromFoundingToDisbanding) {
  const CGuildInfo& guild = CGuildInfo::GetInstance();
  Push(kWndButtonsOfBasic, kBtnGuild);
  Push(kWndGuildHelper, kCreate);
  Type("Otters");
  Push(kWndCreateGuild, kBtnOk);
  ASSERT_EQ(guild.m_guildName, "Otters");
  EXPECT_FALSE(IsOpen(kWndCreateGuild) || IsOpen(kWndGuildHelper));

  const std::uint32_t wren = server->Admit("Wren").charId;
  Served().members[wren] = 5;
  server->zone->records.guilds[900].name = "Herons";
  Served().relations[900] = 0;
  Push(kWndButtonsOfBasic, kBtnGuild);
  Push(kWndGuildInfoManage, kEditEmblem);
  ClickIn(kWndComboBox, 20, 8);
  const auto* emblem =
      CResourceCache::GetInstance().Get<CEmblemRes>(Context().GetEmblemFileName(guild.m_guildId, guild.m_emblemId));
  CBitmapRes painted;
  ASSERT_TRUE(emblem && painted.Decode("pond.bmp", *platform::ReadFile("emblem\\pond.bmp")));
  EXPECT_EQ(emblem->m_emblem.m_pixels, painted.m_pixels);
  ClickIn(kWndGuildInfoManage, 220, 165, true);
  ClickIn(kWndMenu, 10, 7);
  EXPECT_TRUE(Served().relations.empty() && guild.m_relationList.empty());

  ShowPage(kWndGuildInfoManage, kWndGuildPositionManage);
  Fill(kWndGuildPositionManage, 4, "Scout");
  ClickIn(kWndGuildPositionManage, 206, 110);
  Fill(kWndGuildPositionManage, 5, "7a");
  Push(kWndGuildPositionManage, kBtnOk);
  EXPECT_EQ(Served().positions[2].Fields(), std::tuple("Scout", 1, 7));

  ShowPage(kWndGuildPositionManage, kWndGuildMemberManage);
  ClickIn(kWndGuildMemberManage, 150, 125);
  ClickIn(kWndComboBox, 20, 40);
  Push(kWndGuildMemberManage, kBtnOk);
  EXPECT_EQ(Served().members[wren], 2);
  ClickIn(kWndGuildMemberManage, 60, 125, true);
  ClickIn(kWndMenu, 10, 21);
  Type("idle");
  Push(kWndGuildBanReasonDesc, kBtnOk);
  EXPECT_EQ(guild.m_memberList.size(), 1u);

  ShowPage(kWndGuildMemberManage, kWndGuildBanishedMember);
  ASSERT_EQ(guild.m_expelList.size(), 1u);
  EXPECT_EQ(guild.m_expelList.front().m_reason, "idle");
  ShowPage(kWndGuildBanishedMember, kWndGuildSkill);
  ShowPage(kWndGuildSkill, kWndGuildNotice);
  Type("Supper");
  Fill(kWndGuildNotice, 1, "a");
  Fill(kWndGuildNotice, 3, "b");
  Push(kWndGuildNotice, kSendNotice);
  EXPECT_TRUE(guild.m_noticeSubject.ends_with("Supper"));
  EXPECT_TRUE(guild.m_noticeText.ends_with("a b ")) << guild.m_noticeText;

  Press(kKeyEsc);
  EXPECT_FALSE(IsOpen(kWndGuildNotice));
  Push(kWndButtonsOfBasic, kBtnGuild);
  ShowPage(kWndGuildNotice, kWndGuildInfoManage);
  for (const char* name : {"Otter", "Otters"}) {
    Push(kWndGuildInfoManage, kDisband);
    Type(name);
    Push(kWndCreateGuild2, kBtnOk);
  }
  EXPECT_EQ(std::ranges::count(boxes, GetMsgString(366)), 1);
  EXPECT_EQ(guild.m_guildId, 0);
  EXPECT_FALSE(IsOpen(kWndGuildInfoManage));
}

}  // namespace
