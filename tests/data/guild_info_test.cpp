#include "data/guild_info.h"

#include <gtest/gtest.h>

#include "data/client_context.h"
#include "data/open_window.h"
#include "platform/files.h"
#include "res/register_types.h"
#include "res/resource.h"
#include "temp_folder.h"

namespace {

GuildMember MakeMember(std::uint32_t id, std::string name, int positionId = 0, int exp = 0) {
  GuildMember member;
  member.m_accountId = member.m_charId = id;
  member.m_name = std::move(name);
  member.m_positionId = positionId;
  member.m_exp = exp;
  return member;
}

}  // namespace

TEST(GuildInfo, SharesExperienceAndNamesPositions) {
  CGuildInfo guild;
  guild.m_positionNames[1] = "Officer";
  guild.AddMember(MakeMember(1, "A", 1, 1));
  guild.AddMember(MakeMember(2, "B", 5, 3));
  guild.UpdateExpShare();
  EXPECT_EQ(guild.m_memberList.front().m_expShare, 25);
  EXPECT_EQ(guild.m_memberList.back().m_expShare, 75);
  EXPECT_EQ(guild.m_memberList.front().m_positionName, "Officer");
  EXPECT_EQ(guild.m_positionNames.count(5), 1u);
  for (GuildMember& member : guild.m_memberList) member.m_exp = 0;
  guild.UpdateExpShare();
  EXPECT_EQ(guild.m_memberList.front().m_expShare, 0);
}

TEST(GuildInfo, TellsItsWindowsWhatHasChanged) {
  CGuildInfo guild;
  OpenWindow members(kWndGuildMemberManage);
  guild.AddMember(MakeMember(7, "A"));
  guild.m_relationList.push_back({9, 1, "Others"});
  EXPECT_EQ(guild.RemoveMemberByName("B"), 0);
  guild.SetMemberPosition(7, 8, 2);
  guild.RemoveRelation(9, 0);
  EXPECT_EQ(members.Take().size(), 0u);

  guild.SetMemberStatus(99, 1, 7, 1, 0x1FFFF, 3);
  EXPECT_EQ(guild.m_memberList.front().m_state, 1);
  EXPECT_EQ(guild.m_memberList.front().m_memberWord1, -1);
  guild.RemoveRelation(9, 1);
  EXPECT_EQ(guild.CountRelations(1), 0);
  EXPECT_EQ(guild.RemoveMemberByName("A"), 1);
  EXPECT_EQ(members.Take().size(), 3u);
}

TEST(GuildEmblem, ReplacesTheOlderOnesOfItsGuild) {
  const TempFolder folder;
  CClientContext context;
  context.m_programFolder = platform::CurrentFolder() + "\\elsewhere";
  RegisterResourceTypes();
  context.m_fileServerName = "..\\Sev*ern";
  CGuildInfo::GetInstance().m_guildId = 12;
  const auto list = [] {
    auto names = platform::ListFolder("_tmpEmblem");
    std::sort(names.begin(), names.end());
    return names;
  };
  context.SaveGuildEmblem(Bytes{1}, 12, 1);
  context.SaveGuildEmblem(Bytes{1}, 123, 1);
  context.SaveGuildEmblem(Bytes{2}, 12, 2);
  EXPECT_EQ(list(), (std::vector<std::string>{"Severn_123_1.ebm", "Severn_12_2.ebm"}));
  EXPECT_EQ(platform::ReadFile("_tmpEmblem\\Severn_12_2.ebm"), Bytes{2});
  EXPECT_TRUE(CResourceCache::GetInstance().IsExist(context.GetEmblemFileName(12, 2)));
  EXPECT_EQ(CGuildInfo::GetInstance().m_emblemId, 2);
}
