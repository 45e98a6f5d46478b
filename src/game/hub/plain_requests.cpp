// Requests that test nothing and change nothing: the message's arguments go into one packet.
#include <algorithm>
#include <cstdlib>
#include <string>

#include "app/modes/mode_messages.h"
#include "data/client_context.h"
#include "game/hub/hub.h"
#include "net/packet_builder.h"

namespace {

struct RequestField {
  enum Source { kA, kB, kC, kAccountId, kCharId, kConstant };
  enum Form {
    kNumber,
    kFlag,        // 1 for all but 0
    kText,        // cut so that a zero byte ends it
    kFullText,    // may fill its field
    kNumberText,  // the number that a text spells
  };
  Form form = kNumber;
  int bytes = 0;  // 0: the packet has no more fields
  Source source = kConstant;
  int constant = 0;
};

struct PlainRequest {
  ModeMessage message;
  std::uint16_t packetId;
  RequestField fields[3] = {};
};

namespace requests {

using enum RequestField::Source;
using Source = RequestField::Source;

constexpr RequestField U8(Source source) { return {RequestField::kNumber, 1, source}; }
constexpr RequestField U16(Source source) { return {RequestField::kNumber, 2, source}; }
constexpr RequestField U32(Source source) { return {RequestField::kNumber, 4, source}; }
constexpr RequestField Always(int value, int bytes) { return {RequestField::kNumber, bytes, kConstant, value}; }
constexpr RequestField Flag16(Source source) { return {RequestField::kFlag, 2, source}; }
constexpr RequestField Text(Source source, int bytes) { return {RequestField::kText, bytes, source}; }
constexpr RequestField FullText(Source source, int bytes) { return {RequestField::kFullText, bytes, source}; }
constexpr RequestField NumberText(Source source) { return {RequestField::kNumberText, 4, source}; }

constexpr PlainRequest kRows[] = {
    {MM_LEAVE_GAME, PACKET_CZ_QUIT, {Always(0, 2)}},
    {MM_REQ_DISCONNECT, PACKET_CZ_QUIT, {Always(0, 2)}},

    // Items.
    {MM_CLOSE_STORE, PACKET_CZ_CLOSE_STORE},
    {MM_RELEASE_CART, PACKET_CZ_REMOVE_OPTION},
    {MM_RELEASE_FALCON, PACKET_CZ_REMOVE_OPTION},
    {MM_RELEASE_MOUNT, PACKET_CZ_REMOVE_OPTION},
    {MM_IDENTIFY_CHOICE, PACKET_CZ_IDENTIFY_CHOICE, {U16(kA)}},
    {MM_CARD_TARGET_CHOICE, PACKET_CZ_CARD_TARGET_CHOICE, {U16(kB), U16(kA)}},
    {MM_ARROW_RECIPE_CHOICE, PACKET_CZ_ARROW_RECIPE_CHOICE, {U16(kA)}},
    {MM_CART_CHOICE, PACKET_CZ_CART_CHOICE, {U16(kA)}},
    {MM_REFINE_WEAPON, PACKET_CZ_REFINE_WEAPON, {U32(kA)}},
    {MM_CRAFT_CHOICE, PACKET_CZ_CRAFT_CHOICE, {U16(kB), U16(kA)}},

    // People and trade.
    {MM_NPC_NEXT, PACKET_CZ_NPC_NEXT, {U32(kA)}},
    {MM_NPC_MENU_ANSWER, PACKET_CZ_NPC_MENU_ANSWER, {U32(kB), U8(kA)}},
    {MM_EXCHANGE_LOCK, PACKET_CZ_EXCHANGE_LOCK},
    {MM_EXCHANGE_CANCEL, PACKET_CZ_EXCHANGE_CANCEL},
    {MM_EXCHANGE_COMMIT, PACKET_CZ_EXCHANGE_COMMIT},
    {MM_MIX_CANCEL, PACKET_CZ_MIX_REQUEST, {U32(kA), Always(0, 4)}},

    // Skills and actions.
    {MM_KICK_PLAYER, PACKET_CZ_KICK_PLAYER, {U32(kA)}},
    {MM_KICK_ALL, PACKET_CZ_KICK_ALL},
    {MM_RESTART, PACKET_CZ_RESTART, {U8(kA)}},
    {MM_STOP_ATTACK, PACKET_CZ_STOP_ATTACK},
    {MM_WARP_CHOICE, PACKET_CZ_WARP_CHOICE, {U16(kB), FullText(kA, 16)}},
    {MM_REMEMBER_WARP, PACKET_CZ_REMEMBER_WARP},
    {MM_PICK_UP, PACKET_CZ_PICK_UP, {U32(kA)}},
    {MM_REQ_TURN, PACKET_CZ_REQ_TURN, {U16(kB), U8(kA)}},
    {MM_REQ_SMITH_RANKING, PACKET_CZ_REQ_SMITH_RANKING},
    {MM_REQ_ALCHEMIST_RANKING, PACKET_CZ_REQ_ALCHEMIST_RANKING},
    {MM_REQ_FIGHTER_RANKING, PACKET_CZ_REQ_FIGHTER_RANKING},
    {MM_REQ_KILLER_RANKING, PACKET_CZ_REQ_KILLER_RANKING},
    {MM_REQ_RANKING_4050, PACKET_CZ_REQ_RANKING, {Always(4050, 2)}},
    {MM_REQ_RANKING_4051, PACKET_CZ_REQ_RANKING, {Always(4051, 2)}},
    {MM_REQ_RANKING_4052, PACKET_CZ_REQ_RANKING, {Always(4052, 2)}},

    // Chat rooms, parties and friends.
    {MM_CHATROOM_SET_ROLE, PACKET_CZ_CHATROOM_ROLE, {U32(kB), FullText(kA, 24)}},
    {MM_CHATROOM_EXPEL, PACKET_CZ_CHATROOM_KICK, {FullText(kA, 24)}},
    {MM_PARTY_LEAVE, PACKET_CZ_PARTY_LEAVE},
    {MM_SET_PARTY_SHARE, PACKET_CZ_SET_PARTY_SHARE, {U32(kA)}},
    {MM_HEAD_SHAKEN, PACKET_CZ_HEAD_SHAKEN},
    {MM_FRIEND_REMOVE, PACKET_CZ_FRIEND_REMOVE, {U32(kA), U32(kB)}},
    {MM_REQ_ADOPTION, PACKET_CZ_REQ_ADOPTION, {U32(kA)}},
    {MM_PARTY_OPTIONS, PACKET_CZ_PARTY_OPTION_CHANGE, {U32(kA), U8(kB), U8(kC)}},
    {MM_PARTY_CHANGE_LEADER, PACKET_CZ_PARTY_CHANGE_LEADER, {U32(kA)}},

    // Guilds.
    {MM_GUILD_TABFLAGS_REQ, PACKET_CZ_GUILD_TABFLAGS_REQ},
    {MM_GUILD_PAGE_REQ, PACKET_CZ_GUILD_PAGE_REQ, {U32(kA)}},
    {MM_GUILD_MEMBER_INFO_REQ, PACKET_CZ_GUILD_MEMBER_INFO_REQ, {U32(kA)}},
    {MM_GUILD_INVITE_ANSWER, PACKET_CZ_GUILD_INVITE_ANSWER, {U32(kA), U32(kB)}},
    {MM_GUILD_INVITE, PACKET_CZ_GUILD_INVITE, {U32(kA), U32(kAccountId), U32(kCharId)}},
    {MM_REQ_ALLIANCE, PACKET_CZ_REQ_ALLIANCE, {U32(kA), U32(kAccountId), U32(kCharId)}},
    {MM_GUILD_ALLY_ANSWER, PACKET_CZ_GUILD_ALLY_ANSWER, {U32(kA), U32(kB)}},
    {MM_DECLARE_HOSTILE, PACKET_CZ_DECLARE_HOSTILE, {U32(kA)}},
    {MM_GUILD_RELATION_END, PACKET_CZ_GUILD_RELATION_END, {U32(kA), U32(kB)}},

    // The operators' requests.
    {MM_MOVE_TO_MAP, PACKET_CZ_MOVE_TO_MAP, {FullText(kA, 16), U16(kB), U16(kC)}},
    {MM_SET_CELL_TYPE, PACKET_CZ_SET_CELL_TYPE, {U16(kA), U16(kB), Flag16(kC)}},
    {MM_SET_EFFECT_STATE, PACKET_CZ_SET_EFFECT_STATE, {U32(kA)}},
    {MM_REMOVE_ACCOUNT, PACKET_CZ_REMOVE_ACCOUNT, {NumberText(kA)}},
    {MM_SHIFT_TO, PACKET_CZ_SHIFT_TO, {Text(kA, 24)}},
    {MM_RECALL_ACCOUNT, PACKET_CZ_RECALL_ACCOUNT, {NumberText(kA)}},
    {MM_RECALL, PACKET_CZ_RECALL, {Text(kA, 24)}},
    {MM_MUTE_BY_NAME, PACKET_CZ_MUTE_BY_NAME, {FullText(kA, 24)}},

    // Companions.
    {MM_PET_RENAME, PACKET_CZ_PET_RENAME, {Text(kA, 24)}},
    {MM_PET_EGG_CHOICE, PACKET_CZ_PET_EGG_CHOICE, {U16(kA)}},
    {MM_PET_EGG_INFO, PACKET_CZ_PET_EGG_INFO, {U16(kA)}},
    {MM_TAME_ATTEMPT, PACKET_CZ_TAME_ATTEMPT, {U32(kA)}},
    {MM_PET_COMMAND, PACKET_CZ_PET_COMMAND, {U8(kA)}},
    {MM_HOMUN_COMMAND, PACKET_CZ_HOMUN_COMMAND, {Always(0, 2), U8(kA)}},
    {MM_HOMUN_RENAME, PACKET_CZ_HOMUN_RENAME, {Text(kA, 24)}},
    {MM_MERC_COMMAND, PACKET_CZ_MERC_COMMAND, {U8(kA)}},

    // Mail and the auction.
    {MM_MAIL_LIST, PACKET_CZ_MAIL_LIST},
    {MM_MAIL_RESET, PACKET_CZ_MAIL_RESET, {U16(kA)}},
    {MM_MAIL_OPEN, PACKET_CZ_MAIL_OPEN, {U32(kA)}},
    {MM_MAIL_DELETE, PACKET_CZ_MAIL_DELETE, {U32(kA)}},
    {MM_MAIL_RETURN, PACKET_CZ_MAIL_RETURN, {U32(kA), FullText(kB, 24)}},
    {MM_MAIL_TAKE, PACKET_CZ_MAIL_TAKE, {U32(kA)}},
    {MM_AUCTION_RESET, PACKET_CZ_AUCTION_RESET, {U16(kA)}},
    {MM_AUCTION_ITEM, PACKET_CZ_AUCTION_ITEM, {U16(kA), U32(kB)}},
    {MM_AUCTION_REGISTER, PACKET_CZ_AUCTION_REGISTER, {U32(kA), U32(kB), U16(kC)}},
    {MM_AUCTION_WITHDRAW, PACKET_CZ_AUCTION_WITHDRAW, {U32(kA)}},
    {MM_AUCTION_BID, PACKET_CZ_AUCTION_BID, {U32(kA), U32(kB)}},
    {MM_AUCTION_OWN, PACKET_CZ_AUCTION_OWN, {U16(kA)}},
    {MM_AUCTION_END, PACKET_CZ_AUCTION_END, {U32(kA)}},

    // The rest.
    {MM_REQ_REMAINING_TIME, PACKET_CZ_REQ_REMAINING_TIME},
    {MM_SPELL_CHOICE, PACKET_CZ_SPELL_CHOICE, {U32(kA)}},
    {MM_STARPLACE_ANSWER, PACKET_CZ_STARPLACE_ANSWER, {U8(kA)}},
    {MM_REQ_HUNT_LIST, PACKET_CZ_REQ_HUNT_LIST},
    {MM_REVIVE_WITH_ITEM, PACKET_CZ_REVIVE_WITH_ITEM},
    {MM_EQUIP_OPEN, PACKET_CZ_CONFIG, {Always(0, 4), U32(kA)}},
    {MM_SPELL_CHOICE2, PACKET_CZ_SPELL_CHOICE2, {U32(kB), U16(kA)}},
    {MM_COLLECT_ATTEMPT, PACKET_CZ_COLLECT_ATTEMPT, {U32(kA)}},
};

}  // namespace requests

void PutField(PacketBuilder& packet, const RequestField& field, const ModeCall& call) {
  const CClientContext& context = CClientContext::GetInstance();
  const MsgArg sources[] = {call.a, call.b, call.c, context.m_accountId, context.m_charId, field.constant};
  MsgArg value = sources[field.source];
  switch (field.form) {
    case RequestField::kText:
      packet.Text(TextFromMsgArg(value), field.bytes);
      return;
    case RequestField::kFullText:
      packet.FullText(TextFromMsgArg(value), field.bytes);
      return;
    case RequestField::kNumberText:
      value = std::atoi(std::string(TextFromMsgArg(value)).c_str());
      break;
    case RequestField::kFlag:
      value = value != 0;
      break;
    case RequestField::kNumber:
      break;
  }
  for (int byte = 0; byte < field.bytes; ++byte) packet.U8(value >> 8 * byte);
}

}  // namespace

bool SendPlainRequest(const ModeCall& call) {
  const auto row = std::ranges::find(requests::kRows, call.message, &PlainRequest::message);
  if (row == std::end(requests::kRows)) return false;
  PacketBuilder packet(row->packetId);
  for (const RequestField& field : row->fields) PutField(packet, field, call);
  packet.Send();
  return true;
}
