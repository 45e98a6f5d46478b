// Founding and running a guild. What the player's rank doesn't allow is dropped without a word.
#include "app/client_info.h"
#include "app/messages.h"
#include "data/client_context.h"
#include "data/guild_info.h"
#include "game/game_mode.h"
#include "game/hub/hub.h"
#include "game/notices.h"
#include "net/packet_builder.h"

namespace {

void CreateGuild(std::string_view name) {
  constexpr std::string_view kWideBlank = "\xA1\xA1";
  constexpr int kNoHashSign = 1124;  // in that service's own table
  if (name.starts_with(kWideBlank) || name.ends_with(kWideBlank) || name.find(' ') != name.npos) {
    Chat("Can NOT use space in Guild Name !!", kChatSalmon);
  } else if (g_serviceType == kServiceBrazil && name.find('#') != name.npos) {
    NoticeBox(GetMsgString(kNoHashSign));
  } else if (!RefuseLongName(name)) {
    PacketBuilder(PACKET_CZ_GUILD_CREATE).U32(CClientContext::GetInstance().m_charId).Text(name, kNameField).Send();
  }
}

void DisbandGuild(const CGuildInfo& guild, std::string_view typedName) {
  constexpr int kNotItsName = 366;
  if (typedName == guild.m_guildName) {
    PacketBuilder(PACKET_CZ_GUILD_DISBAND).Text(typedName, 40).Send();
  } else {
    NoticeBox(GetMsgString(kNotItsName));
  }
}

void InviteToGuild(std::string_view name) {
  if (RefuseLongName(name)) return;
  PacketBuilder(PACKET_CZ_GUILD_INVITE_NAME).FullText(name, kNameField).Send();
  Chat(FormatMsg(kTextInviteToGuild, name), kChatCyan);
}

void SendDeparture(std::uint16_t packetId, const GuildMemberKey& member, std::string_view reason) {
  PacketBuilder packet(packetId);
  packet.U32(member.guildId).U32(member.accountId).U32(member.charId).Text(WithCharsetTag(reason), 40).Send();
}

void SendGuildNotice(std::uint32_t guildId, std::string_view subject, std::string_view text) {
  PacketBuilder(PACKET_CZ_GUILD_NOTICE)
      .U32(guildId)
      .Text(WithCharsetTag(subject), 60)
      .Text(WithCharsetTag(text), 120)
      .Send();
}

void SendMemberPositions(CGuildInfo& guild) {
  PacketBuilder packet(PACKET_CZ_GUILD_MEMBER_POSITIONS);
  for (const auto& [key, change] : guild.m_memberChanges) {
    packet.U32(change.m_accountId).U32(change.m_charId).U32(change.m_positionId);
  }
  if (!FitsListPacket(packet)) return;
  packet.Send();
  guild.m_memberChanges.clear();
}

void SendPositionTable(CGuildInfo& guild) {
  constexpr std::uint32_t kMayInvite = 0x01, kMayExpel = 0x10;
  PacketBuilder packet(PACKET_CZ_GUILD_POSITION_TABLE);
  for (const auto& [key, position] : guild.m_positionChanges) {
    packet.U32(position.m_positionId)
        .U32((position.m_canInvite ? kMayInvite : 0) | (position.m_canPunish ? kMayExpel : 0));
    packet.U32(position.m_ranking).U32(position.m_tribute).Text(position.m_name, kNameField);
  }
  if (!FitsListPacket(packet)) return;
  packet.Send();
  guild.m_positionChanges.clear();
}

void UploadEmblem(ByteSpan image) {
  PacketBuilder packet(PACKET_CZ_GUILD_EMBLEM_UPLOAD);
  if (FitsListPacket(packet.Span(image))) packet.Send();
}

void RequestEmblem(CGameMode& mode, std::uint32_t guildId) {
  if (!guildId) return;
  mode.m_pendingEmblemGuilds.remove(guildId);
  if (CClientContext::GetInstance().m_isEmblemOn) PacketBuilder(PACKET_CZ_GUILD_EMBLEM_REQ).U32(guildId).Send();
}

}  // namespace

bool OnGuildMessage(CGameMode& mode, const ModeCall& call) {
  const CClientContext& context = CClientContext::GetInstance();
  CGuildInfo& guild = CGuildInfo::GetInstance();
  const auto [message, a, b, c, d] = call;
  switch (message) {
    case MM_GUILD_CREATE:
      CreateGuild(TextFromMsgArg(a));
      break;
    case MM_GUILD_DISBAND:
      if (guild.m_isMaster) DisbandGuild(guild, TextFromMsgArg(a));
      break;
    case MM_GUILD_INVITE_BY_NAME:
      if (guild.m_guildId && guild.m_rightFlag1) InviteToGuild(TextFromMsgArg(a));
      break;
    case MM_GUILD_LEAVE:
      SendDeparture(PACKET_CZ_GUILD_LEAVE,
                    {static_cast<std::uint32_t>(guild.m_guildId), context.m_accountId, context.m_charId},
                    TextFromMsgArg(a));
      break;
    case MM_GUILD_EXPEL:
      if (guild.m_isMaster || guild.m_rightFlag2) {
        SendDeparture(PACKET_CZ_GUILD_EXPEL, *FromMsgArg<const GuildMemberKey>(a), TextFromMsgArg(b));
      }
      break;
    case MM_GUILD_NOTICE:
      SendGuildNotice(a, TextFromMsgArg(b), TextFromMsgArg(c));
      break;
    case MM_GUILD_MEMBER_POSITIONS:
      if (guild.m_isMaster) SendMemberPositions(guild);
      break;
    case MM_GUILD_POSITION_TABLE:
      if (guild.m_isMaster) SendPositionTable(guild);
      break;
    case MM_GUILD_EMBLEM_UPLOAD:
      if (guild.m_isMaster) UploadEmblem({FromMsgArg<const std::uint8_t>(a), static_cast<std::size_t>(b)});
      break;
    case MM_GUILD_EMBLEM_REQ:
      RequestEmblem(mode, a);
      break;
    default:
      return false;
  }
  return true;
}
