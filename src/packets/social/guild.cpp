// The player's guild as a whole: what it is, how one gets in and out, how it stands with others.
#include <string>
#include <utility>

#include "actors/actor/actor_scene.h"
#include "actors/pc/player.h"
#include "base/code_page.h"
#include "data/client_context.h"
#include "data/context/tell_window.h"
#include "data/guild_info.h"
#include "packets/open_window.h"
#include "packets/result_lines.h"
#include "packets/routes.h"
#include "packets/social/guild_rights.h"
#include "ui/signs/actor_mark_wnd.h"
#include "world/world.h"

namespace {

constexpr ResultLine GuildLine(int code, int message, std::uint32_t color = kChatYellow) {
  return {code, message, color, false, kChatGuild};
}

// ---- What it is ----

void OnOldGuildSummary(CGameMode&, Packet packet) {
  CGuildInfo& guild = CGuildInfo::GetInstance();
  guild.m_guildId = packet.I32(2);
  guild.m_infoWords1 = {packet.I32(6), packet.I32(10), packet.I32(10), packet.I32(14), packet.I32(18)};
  guild.m_infoWords2 = {packet.I32(22),
                        packet.I32(26),
                        0,
                        packet.I32(30),
                        packet.I32(34),
                        packet.I32(38),
                        guild.m_infoWords2[CGuildInfo::kMoney]};
  guild.m_emblemId = packet.I32(42);
  guild.m_guildName = packet.Text(46, 24);
  guild.m_masterName = packet.Text(70, 24);
  guild.m_manageText = packet.Text(94, 16);
  guild.m_isMaster = guild.m_masterName == CClientContext::GetInstance().GetCharName();
  UIWindowMgr::GetInstance().RefreshGuildWindows();
}

void OnGuildSummary(CGameMode& mode, Packet packet) {
  CGuildInfo::GetInstance().m_infoWords2[CGuildInfo::kMoney] = packet.I32(110);
  OnOldGuildSummary(mode, packet);
}

void OnGuildEmblem(CGameMode& mode, Packet packet) {
  const int guildId = packet.I32(4), version = packet.I32(8);
  CClientContext::GetInstance().SaveGuildEmblem(packet.Slice(12).Data(), guildId, version);
  // Those who wear it were seen before it was asked for.
  for (CGameActor* actor : mode.m_world->m_actors) {
    if (actor->m_emblemWnd && actor->GetLookId1() == guildId) actor->m_emblemWnd->Invalidate();
  }
  CGuildInfo& guild = CGuildInfo::GetInstance();
  if (guildId != guild.m_guildId) return;
  guild.m_emblemId = version;
  mode.GetPlayer().SetLookIds(guildId, version);
  TellWindow(kWndGuildInfoManage, UM_REFRESH);
}

void OnGuildNotice(CGameMode&, Packet packet) {
  CGuildInfo& guild = CGuildInfo::GetInstance();
  guild.m_noticeSubject = CutText(packet.Lines(2, 60), 59);
  guild.m_noticeText = CutText(packet.Lines(62, 120), 119);
  if (!CClientContext::GetInstance().m_isLoginOutMsgOn) return;
  for (const std::string& text : {guild.m_noticeSubject, guild.m_noticeText}) {
    if (!text.empty()) Chat("[ " + BlankControlBytes(text) + " ]", kGuildNoticeColor);
  }
}

void OnGuildMoney(CGameMode&, Packet packet) {
  constexpr int kPaid = 1;
  constexpr std::uint32_t kColor = 0x2323FA;
  constexpr ResultLine kRefusals[] = {
      {2, kTextGuildLacksMoney, kColor}, {3, kTextGuildHasTooMuchMoney, kColor}, {4, kTextMoneyOutOfBounds, kColor}};
  ShowResult(kRefusals, packet.U8(2));
  if (packet.U8(2) != kPaid) return;
  int& money = CGuildInfo::GetInstance().m_infoWords2[CGuildInfo::kMoney];
  money = AddCounts(money, std::exchange(CClientContext::GetInstance().m_pendingGuildMoney, 0));
  RedrawWindow(kWndGuildInfoManage);
}

// ---- In and out ----

void OnGuildFounded(CGameMode&, Packet packet) {
  constexpr int kFounded = 0;
  constexpr ResultLine kLines[] = {GuildLine(kFounded, kTextGuildFounded, kChatCyan), GuildLine(1, kTextInGuildAlready),
                                   GuildLine(2, kTextGuildNameTaken), GuildLine(3, kTextNoItemToFoundGuild)};
  ShowResult(kLines, packet.U8(2));
  if (packet.U8(2) != kFounded) return;
  for (const WindowId id : {kWndCreateGuild, kWndGuildHelper}) UIWindowMgr::GetInstance().DeleteWindow(id);
}

template <WindowId kWindow, UIMessage kQuestion>
void OnGuildAsks(CGameMode&, Packet packet) {
  OpenAndTell(kWindow, kQuestion, packet.U32(2), ToMsgArg(packet.Text(6, 24).c_str()));
}

void OnGuildInviteAnswer(CGameMode&, Packet packet) {
  constexpr ResultLine kLines[] = {
      GuildLine(0, kTextOtherIsInGuild, kChatRed), GuildLine(1, kTextGuildInviteDeclined, kChatRed),
      GuildLine(2, kTextGuildInviteAccepted, kChatCyan), GuildLine(3, kTextGuildIsFull, kChatRed),
      GuildLine(4, kTextNoSuchCharacterOnline, kChatRed)};
  UIWindowMgr::GetInstance().SendMsg(kShowChat);
  ShowResult(kLines, packet.U8(2));
}

void OnGuildMembership(CGameMode& mode, Packet packet) {
  CGuildInfo& guild = CGuildInfo::GetInstance();
  // What the server said of the tabs before, it said of another rank.
  if (guild.m_guildId != packet.I32(2) || guild.m_isMaster != packet.U8(14)) guild.m_guildState = -1;
  guild.m_guildId = packet.I32(2);
  guild.m_emblemId = packet.I32(6);  // the next map's player wears it
  guild.m_rightFlag1 = MayInviteToGuild(packet.U32(10));
  guild.m_rightFlag2 = MayExpelFromGuild(packet.U32(10));
  guild.m_isMaster = packet.U8(14);
  mode.GetPlayer().SetLookIds(guild.m_guildId, guild.m_emblemId);
}

// SetLookIds takes a 0 for "not told", and would leave him the emblem.
void TakeOffEmblem(CGameActor& actor) {
  actor.m_lookId1 = actor.m_lookId2 = 0;
  CloseActorWindow(actor.m_emblemWnd);
}

void OnActorGuildChange(CGameMode& mode, Packet packet) {
  CGameActor* actor = mode.FindActorOrPlayer(packet.U32(2));
  if (!actor) return;
  const int guildId = packet.I32(6);
  if (guildId == 0) {
    TakeOffEmblem(*actor);
  } else {
    actor->SetLookIds(guildId, packet.I16(10));
    actor->AttachEmblem();
  }
}

void PartWithGuild(CGameMode& mode) {
  CGuildInfo::GetInstance().Reset();
  CGuildInfo::GetInstance().m_loss = {.isLost = true};
  TakeOffEmblem(mode.GetPlayer());
  mode.SendMsg(MM_CLEAR_GUILD_MARKS);
  UIWindowMgr::GetInstance().DeleteWindow(kWndGuild);
}

void TellDeparture(CGameMode& mode, const GuildExpelRecord& gone, int nameMessage, int reasonMessage) {
  CGuildInfo& guild = CGuildInfo::GetInstance();
  // The guild's list may not be known, nor the name of who is out of sight.
  mode.SendMsg(MM_REMOVE_GUILD_MARK, guild.GetAccountIdByName(gone.m_name));
  mode.SendMsg(MM_REMOVE_GUILD_MARK, mode.FindIdByName(gone.m_name));
  if (guild.m_tabListFlags[kGuildMembersAsked]) guild.RemoveMemberByName(gone.m_name);
  Chat(FormatMsg(nameMessage, gone.m_name), kChatYellow, kChatGuild);
  Chat(FormatMsg(reasonMessage, gone.m_reason), kChatYellow, kChatGuild);
}

void OnGuildLeft(CGameMode& mode, Packet packet) {
  const GuildExpelRecord gone{packet.Text(2, 24), packet.Text(26, 40)};
  if (gone.m_name != CClientContext::GetInstance().GetCharName())
    return TellDeparture(mode, gone, kTextHasLeftGuild, kTextLeavingReason);
  PartWithGuild(mode);
  Chat(GetMsgString(kTextYouLeftGuild), kChatRed, kChatGuild);
}

void OnGuildExpulsion(CGameMode& mode, Packet packet) {
  const GuildExpelRecord gone{packet.Text(2, 24), packet.Text(26, 40)};
  if (gone.m_name == CClientContext::GetInstance().GetCharName()) {
    PartWithGuild(mode);
    Chat(GetMsgString(kTextYouWereExpelledFromGuild), kChatRed, kChatGuild);
  } else {
    TellDeparture(mode, gone, kTextWasExpelledFromGuild, kTextExpulsionReason);
    CGuildInfo::GetInstance().AddExpelRecord(gone);
  }
}

void OnGuildDisbanded(CGameMode& mode, Packet packet) {
  constexpr int kDisbanded = 0;
  constexpr ResultLine kLines[] = {GuildLine(kDisbanded, kTextGuildDisbanded),
                                   {1, kTextGuildKeptForWrongNumber, kChatYellow},
                                   GuildLine(2, kTextGuildKeptForItsMembers)};
  if (packet.I32(2) == kDisbanded) PartWithGuild(mode);
  ShowResult(kLines, packet.I32(2));
}

void OnGuildDisbandReason(CGameMode&, Packet packet) {
  Chat(FormatMsg(kTextGuildEndedBecause, packet.Text(2, 40)), kChatYellow, kChatGuild);
}

// ---- Other guilds ----

void OnAllianceAnswer(CGameMode&, Packet packet) {
  constexpr ResultLine kLines[] = {GuildLine(0, kTextAlliedAlready),
                                   GuildLine(1, kTextAllianceDeclined),
                                   GuildLine(2, kTextAllianceAccepted, kChatCyan),
                                   GuildLine(3, kTextOthersHaveTooManyAllies),
                                   GuildLine(4, kTextTooManyAllies),
                                   GuildLine(5, kTextNoAlliancePossible)};
  ShowResult(kLines, packet.U8(2));
}

void OnHostilityAnswer(CGameMode&, Packet packet) {
  constexpr ResultLine kLines[] = {
      GuildLine(0, kTextGuildsAreEnemies, kChatCyan), GuildLine(1, kTextTooManyEnemies, kChatRed),
      GuildLine(2, kTextEnemiesAlready, kChatRed), GuildLine(3, kTextNoHostilityPossible, kChatRed)};
  ShowResult(kLines, packet.U8(2));
}

constexpr Route kGuildRoutes[] = {
    {0x0150, OnOldGuildSummary},
    {0x01B6, OnGuildSummary},
    {0x0152, OnGuildEmblem},
    {0x016F, OnGuildNotice},
    {0x01B8, OnGuildMoney},
    {0x0167, OnGuildFounded},
    {0x016A, OnGuildAsks<kWndJoinGuildAccept, UM_GUILDINVITE>},
    {0x0169, OnGuildInviteAnswer},
    {0x016C, OnGuildMembership},
    {0x01B4, OnActorGuildChange},
    {0x015A, OnGuildLeft},
    {0x0839, OnGuildExpulsion},
    {0x015E, OnGuildDisbanded},
    {0x015F, OnGuildDisbandReason},
    {0x0171, OnGuildAsks<kWndAllyGuildAccept, UM_ALLYREQUEST>},
    {0x0173, OnAllianceAnswer},
    {0x0181, OnHostilityAnswer},
};

}  // namespace

Routes GetGuildRoutes() { return kGuildRoutes; }
