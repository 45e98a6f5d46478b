#include "game/chat/forwarded_commands.h"

#include <array>

#include "game/chat/chat_command.h"

namespace {

constexpr struct {
  ChatCommand command;
  ModeMessage message;
  int value = 0;
} kCommandsWithValue[] = {
    {kCommandBroadcast, MM_BROADCAST, 0},
    {kCommandLocalBroadcast, MM_BROADCAST, 1},
    {kCommandNamelessBroadcast, MM_BROADCAST, 2},
    {kCommandNamelessLocalBroadcast, MM_BROADCAST, 3},
    {kCommandBlueBroadcast, MM_BROADCAST, 4},
    {kCommandBlueLocalBroadcast, MM_BROADCAST, 5},
    {kCommandKill, MM_KICK_PLAYER},
    {kCommandKillAll, MM_KICK_ALL},
    {kCommandWho, MM_REQ_USER_COUNT},
    {kCommandLeaveChatRoom, MM_LEAVE_CHATROOM},
    {kCommandLeaveParty, MM_PARTY_LEAVE},
    {kCommandMemo, MM_REMEMBER_WARP},
    {kCommandResetState, MM_RESET_POINTS, 0},
    {kCommandResetSkill, MM_RESET_POINTS, 1},
    {kCommandHide, MM_SET_EFFECT_STATE, 0x40},
    {kCommandRemainingTime, MM_REQ_REMAINING_TIME},
    {kCommandSmithRanking, MM_REQ_SMITH_RANKING},
    {kCommandAlchemistRanking, MM_REQ_ALCHEMIST_RANKING},
    {kCommandFighterRanking, MM_REQ_FIGHTER_RANKING},
    {kCommandKillerRanking, MM_REQ_KILLER_RANKING},
    {kCommandHomunHold, MM_HOMUN_HOLD},
    {kCommandRanking4050, MM_REQ_RANKING_4050},
    {kCommandRanking4051, MM_REQ_RANKING_4051},
    {kCommandRanking4052, MM_REQ_RANKING_4052},
    {kCommandRecruit, MM_OPEN_PARTY_ADVERT},
    {kCommandBooking, MM_OPEN_PARTY_ADVERTS},
};

// The first argument goes with the message.
constexpr struct {
  ChatCommand command;
  ModeMessage message;
} kCommandsWithText[] = {
    {kCommandOrganize, MM_ORGANIZE_PARTY},
    {kCommandExpel, MM_PARTY_EXPEL},
    {kCommandCreate, MM_CREATE_BY_NAME},
    {kCommandGuild, MM_GUILD_CREATE},
    {kCommandBreakGuild, MM_GUILD_DISBAND},
    {kCommandRemove, MM_REMOVE_ACCOUNT},
    {kCommandShift, MM_SHIFT_TO},
    {kCommandRecall, MM_RECALL_ACCOUNT},
    {kCommandSummon, MM_RECALL},
    {kCommandCheck, MM_CHECK_PLAYER},
    {kCommandMute, MM_MUTE_BY_NAME},
    {kCommandInvite, MM_PARTY_INVITE},
    {kCommandGuildInvite, MM_GUILD_INVITE_BY_NAME},
};

constexpr struct {
  int firstCommand, lastCommand, firstEmotion;
} kEmotionCommands[] = {{29, 41, 0},    {79, 79, 14},   {66, 78, 15},   {80, 85, 28},  {122, 133, 36},
                        {153, 158, 52}, {170, 170, 65}, {174, 179, 68}, {186, 192, 74}};

constexpr struct {
  ChatCommand command;
  std::array<ChatCommand, 7> members;  // up to the first 0
} kCommandGroups[] = {
    {kCommandSet1, {kCommandSkillFail, kCommandShowName, kCommandNoCtrl, kCommandWindow}},
    {kCommandSet2,
     {kCommandSkillFail, kCommandShowName, kCommandNoCtrl, kCommandQuickSpell, kCommandQuickSpell2, kCommandWindow}},
    {kCommandSet3,
     {kCommandSkillFail, kCommandShowName, kCommandNoCtrl, kCommandWindow, kCommandLoginOut, kCommandBattleMode,
      kCommandShopping}},
    {kCommandQuickSpells, {kCommandQuickSpell, kCommandQuickSpell2}},
};

}  // namespace

bool ForwardChatCommand(CGameMode& mode, int command, const ChatArgs& args) {
  const auto send = [&](int message, MsgArg value) {
    mode.SendMsg(message, value);
    return true;
  };
  for (const auto& row : kCommandsWithValue) {
    if (row.command == command) return send(row.message, row.value);
  }
  for (const auto& row : kCommandsWithText) {
    if (row.command == command) return send(row.message, ToMsgArg(args[0].c_str()));
  }
  for (const auto& [first, last, firstEmotion] : kEmotionCommands) {
    if (command >= first && command <= last) return send(MM_EMOTION, firstEmotion + command - first);
  }
  for (const auto& group : kCommandGroups) {
    if (group.command != command) continue;
    for (const ChatCommand member : group.members) {
      if (member) send(MM_CHAT_COMMAND, member);
    }
    return true;
  }
  return false;
}
