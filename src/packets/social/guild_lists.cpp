// The lists of the player's guild: members, positions, allies and enemies, the expelled.
#include <string>

#include "data/guild_info.h"
#include "packets/routes.h"
#include "packets/social/guild_rights.h"
#include "ui/window_mgr.h"

namespace {

void RefreshGuildPages() { UIWindowMgr::GetInstance().RefreshGuildWindows(); }

// ---- Members ----

GuildMember ReadGuildMember(Packet record) {
  GuildMember member;
  member.m_accountId = record.U32(0);
  member.m_charId = record.U32(4);
  member.m_memberWord1 = record.I16(8);
  member.m_memberWord2 = record.I16(10);
  member.m_memberWord4 = record.I16(12);
  member.m_memberWord3 = record.I16(14);
  member.m_memberWord5 = record.I16(16);
  member.m_exp = record.I32(18);
  member.m_state = record.I32(22);
  member.m_positionId = record.I32(26);
  member.m_memo = record.Text(30, 50);
  member.m_name = record.Text(80, 24);
  return member;
}

void OnGuildMembers(CGameMode&, Packet packet) {
  CGuildInfo& guild = CGuildInfo::GetInstance();
  guild.ClearMembers();
  for (const Packet record : packet.Records(4, 104)) guild.AddMember(ReadGuildMember(record));
  guild.m_infoWords1[CGuildInfo::kMembers] = static_cast<int>(guild.m_memberList.size());
  guild.UpdateExpShare();
  RefreshGuildPages();
}

void OnGuildMemberJoined(CGameMode&, Packet packet) {
  CGuildInfo& guild = CGuildInfo::GetInstance();
  if (!guild.m_tabListFlags[kGuildMembersAsked]) return;
  guild.AddMember(ReadGuildMember(packet.Slice(2)));
  guild.UpdateExpShare();
  RefreshGuildPages();
}

void OnGuildMembersMoved(CGameMode&, Packet packet) {
  for (const Packet move : packet.Records(4, 12)) {
    CGuildInfo::GetInstance().SetMemberPosition(move.U32(0), move.U32(4), move.I32(8));
  }
}

// The line about somebody whose name isn't known yet waits for it.
void TellComingOrGoing(CGameMode& mode, Packet packet) {
  const std::uint32_t charId = packet.U32(6);
  const int isOnline = packet.I32(10);
  if (const std::string name = mode.GetNameOrRequest(charId); name.empty()) {
    mode.m_pendingMemberNotices[charId] = isOnline;
  } else {
    mode.SendMsg(MM_GUILD_MEMBER_NOTICE, ToMsgArg(name.c_str()), isOnline);
  }
  if (!isOnline) mode.SendMsg(MM_REMOVE_GUILD_MARK, packet.U32(2));
}

void OnOldGuildMemberState(CGameMode& mode, Packet packet) {
  CGuildInfo::GetInstance().SetMemberState(packet.U32(2), packet.I32(10));
  TellComingOrGoing(mode, packet);
}

void OnGuildMemberState(CGameMode& mode, Packet packet) {
  CGuildInfo::GetInstance().SetMemberStatus(packet.U32(2), packet.I32(10), packet.U32(6), packet.I16(14),
                                            packet.I16(16), packet.I16(18));
  TellComingOrGoing(mode, packet);
}

void OnGuildExpelledList(CGameMode&, Packet packet) {
  CGuildInfo& guild = CGuildInfo::GetInstance();
  guild.m_expelList.clear();
  for (const Packet record : packet.Records(4, 64)) guild.m_expelList.push_back({record.Text(0, 24), record.Text(24)});
  RefreshGuildPages();
}

// ---- Allies and enemies ----

GuildRelation ReadGuildRelation(Packet record) { return {record.I32(4), record.I32(0), record.Text(8, 24)}; }

void OnGuildRelations(CGameMode&, Packet packet) {
  CGuildInfo& guild = CGuildInfo::GetInstance();
  guild.m_relationList.clear();
  for (const Packet record : packet.Records(4, 32)) guild.m_relationList.push_back(ReadGuildRelation(record));
  RefreshGuildPages();
}

void OnGuildRelationBegun(CGameMode&, Packet packet) {
  CGuildInfo& guild = CGuildInfo::GetInstance();
  if (!guild.m_tabListFlags[kGuildRelationsAsked]) return;
  guild.m_relationList.push_back(ReadGuildRelation(packet.Slice(2)));
  RefreshGuildPages();
}

void OnGuildRelationEnded(CGameMode&, Packet packet) {
  CGuildInfo& guild = CGuildInfo::GetInstance();
  if (guild.m_tabListFlags[kGuildRelationsAsked]) guild.RemoveRelation(packet.I32(2), packet.I32(6));
}

// ---- Positions ----

GuildPosition ReadGuildPosition(Packet record) {
  const int id = record.I32(0);
  return {.m_ranking = record.I32(8),
          .m_positionId = id,
          .m_name = CGuildInfo::GetInstance().m_positionNames[id],
          .m_canInvite = MayInviteToGuild(record.U32(4)),
          .m_canPunish = MayExpelFromGuild(record.U32(4)),
          .m_tribute = record.I32(12)};
}

constexpr Route kGuildListRoutes[] = {
    {0x0154, OnGuildMembers},
    {0x0182, OnGuildMemberJoined},
    {0x0156, OnGuildMembersMoved},
    {0x016D, OnOldGuildMemberState},
    {0x01F2, OnGuildMemberState},
    {0x0163, OnGuildExpelledList},
    {0x014C, OnGuildRelations},
    {0x0185, OnGuildRelationBegun},
    {0x0184, OnGuildRelationEnded},
    {0x0166, ModeHandler<&CGameMode::OnGuildPositionNames>},
    {0x0160, ModeHandler<&CGameMode::OnGuildPositions>},
    {0x0174, ModeHandler<&CGameMode::OnGuildPositionsChanged>},
};

}  // namespace

void CGameMode::OnGuildPositionNames(Packet packet) {
  for (const Packet record : packet.Records(4, 28)) {
    CGuildInfo::GetInstance().m_positionNames[record.I32(0)] = record.Text(4);
  }
  RefreshGuildPages();
}

void CGameMode::OnGuildPositions(Packet packet) {
  CGuildInfo& guild = CGuildInfo::GetInstance();
  guild.m_positionList.clear();
  for (const Packet record : packet.Records(4, 16)) guild.m_positionList.push_back(ReadGuildPosition(record));
  RefreshGuildPages();
}

void CGameMode::OnGuildPositionsChanged(Packet packet) {
  CGuildInfo& guild = CGuildInfo::GetInstance();
  if (!guild.m_tabListFlags[kGuildPositionsAsked]) return;
  for (const Packet record : packet.Records(4, 40)) {
    guild.m_positionNames[record.I32(0)] = record.Text(16);
    guild.UpdatePosition(ReadGuildPosition(record));
  }
  RefreshGuildPages();
}

Routes GetGuildListRoutes() { return kGuildListRoutes; }
