// Requests that test nothing and change nothing: the message's arguments go into one packet.
#include <algorithm>
#include <cstdlib>
#include <string>

#include "data/client_context.h"
#include "game/hub/hub.h"
#include "game/mode_messages.h"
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
    {MM_LEAVE_GAME, 0x018A, {Always(0, 2)}},
    {MM_REQ_DISCONNECT, 0x018A, {Always(0, 2)}},

    // Items.
    {MM_CLOSE_STORE, 0x0193},
    {MM_RELEASE_CART, 0x012A},
    {MM_RELEASE_FALCON, 0x012A},
    {MM_RELEASE_MOUNT, 0x012A},
    {MM_IDENTIFY_CHOICE, 0x0178, {U16(kA)}},
    {MM_CARD_TARGET_CHOICE, 0x017C, {U16(kB), U16(kA)}},
    {MM_ARROW_RECIPE_CHOICE, 0x01AE, {U16(kA)}},
    {MM_CART_CHOICE, 0x01AF, {U16(kA)}},
    {MM_REFINE_WEAPON, 0x0222, {U32(kA)}},
    {MM_CRAFT_CHOICE, 0x025B, {U16(kB), U16(kA)}},

    // People and trade.
    {MM_NPC_NEXT, 0x00B9, {U32(kA)}},
    {MM_NPC_MENU_ANSWER, 0x00B8, {U32(kB), U8(kA)}},
    {MM_EXCHANGE_LOCK, 0x00EB},
    {MM_EXCHANGE_CANCEL, 0x00ED},
    {MM_EXCHANGE_COMMIT, 0x00EF},
    {MM_MIX_CANCEL, 0x0867, {U32(kA), Always(0, 4)}},

    // Skills and actions.
    {MM_KICK_PLAYER, 0x00CC, {U32(kA)}},
    {MM_KICK_ALL, 0x00CE},
    {MM_RESTART, 0x00B2, {U8(kA)}},
    {MM_STOP_ATTACK, 0x0118},
    {MM_WARP_CHOICE, 0x011B, {U16(kB), FullText(kA, 16)}},
    {MM_REMEMBER_WARP, 0x011D},
    {MM_PICK_UP, 0x089F, {U32(kA)}},
    {MM_REQ_TURN, 0x0960, {U16(kB), U8(kA)}},
    {MM_REQ_SMITH_RANKING, 0x0217},
    {MM_REQ_ALCHEMIST_RANKING, 0x0218},
    {MM_REQ_FIGHTER_RANKING, 0x0225},
    {MM_REQ_KILLER_RANKING, 0x0237},
    {MM_REQ_RANKING_4050, 0x0961, {Always(4050, 2)}},
    {MM_REQ_RANKING_4051, 0x0961, {Always(4051, 2)}},
    {MM_REQ_RANKING_4052, 0x0961, {Always(4052, 2)}},

    // Chat rooms, parties and friends.
    {MM_CHATROOM_SET_ROLE, 0x00E0, {U32(kB), FullText(kA, 24)}},
    {MM_CHATROOM_EXPEL, 0x00E2, {FullText(kA, 24)}},
    {MM_PARTY_LEAVE, 0x0100},
    {MM_SET_PARTY_SHARE, 0x0102, {U32(kA)}},
    {MM_HEAD_SHAKEN, 0x01E7},
    {MM_FRIEND_REMOVE, 0x0203, {U32(kA), U32(kB)}},
    {MM_REQ_ADOPTION, 0x01F9, {U32(kA)}},
    {MM_PARTY_OPTIONS, 0x07D7, {U32(kA), U8(kB), U8(kC)}},
    {MM_PARTY_CHANGE_LEADER, 0x07DA, {U32(kA)}},

    // Guilds.
    {MM_GUILD_TABFLAGS_REQ, 0x014D},
    {MM_GUILD_PAGE_REQ, 0x014F, {U32(kA)}},
    {MM_GUILD_MEMBER_INFO_REQ, 0x0157, {U32(kA)}},
    {MM_GUILD_INVITE_ANSWER, 0x016B, {U32(kA), U32(kB)}},
    {MM_GUILD_INVITE, 0x0168, {U32(kA), U32(kAccountId), U32(kCharId)}},
    {MM_REQ_ALLIANCE, 0x0170, {U32(kA), U32(kAccountId), U32(kCharId)}},
    {MM_GUILD_ALLY_ANSWER, 0x0172, {U32(kA), U32(kB)}},
    {MM_DECLARE_HOSTILE, 0x0180, {U32(kA)}},
    {MM_GUILD_RELATION_END, 0x0183, {U32(kA), U32(kB)}},

    // The operators' requests.
    {MM_MOVE_TO_MAP, 0x0140, {FullText(kA, 16), U16(kB), U16(kC)}},
    {MM_SET_CELL_TYPE, 0x0198, {U16(kA), U16(kB), Flag16(kC)}},
    {MM_SET_EFFECT_STATE, 0x019D, {U32(kA)}},
    {MM_REMOVE_ACCOUNT, 0x0843, {NumberText(kA)}},
    {MM_SHIFT_TO, 0x01BB, {Text(kA, 24)}},
    {MM_RECALL_ACCOUNT, 0x0842, {NumberText(kA)}},
    {MM_RECALL, 0x01BD, {Text(kA, 24)}},
    {MM_MUTE_BY_NAME, 0x0212, {FullText(kA, 24)}},

    // Companions.
    {MM_PET_RENAME, 0x01A5, {Text(kA, 24)}},
    {MM_PET_EGG_CHOICE, 0x01A7, {U16(kA)}},
    {MM_PET_EGG_INFO, 0x01A8, {U16(kA)}},
    {MM_TAME_ATTEMPT, 0x019F, {U32(kA)}},
    {MM_PET_COMMAND, 0x01A1, {U8(kA)}},
    {MM_HOMUN_COMMAND, 0x0944, {Always(0, 2), U8(kA)}},
    {MM_HOMUN_RENAME, 0x0231, {Text(kA, 24)}},
    {MM_MERC_COMMAND, 0x029F, {U8(kA)}},

    // Mail and the auction.
    {MM_MAIL_LIST, 0x023F},
    {MM_MAIL_RESET, 0x0246, {U16(kA)}},
    {MM_MAIL_OPEN, 0x0241, {U32(kA)}},
    {MM_MAIL_DELETE, 0x0243, {U32(kA)}},
    {MM_MAIL_RETURN, 0x0273, {U32(kA), FullText(kB, 24)}},
    {MM_MAIL_TAKE, 0x0244, {U32(kA)}},
    {MM_AUCTION_RESET, 0x024B, {U16(kA)}},
    {MM_AUCTION_ITEM, 0x024C, {U16(kA), U32(kB)}},
    {MM_AUCTION_REGISTER, 0x024D, {U32(kA), U32(kB), U16(kC)}},
    {MM_AUCTION_WITHDRAW, 0x024E, {U32(kA)}},
    {MM_AUCTION_BID, 0x024F, {U32(kA), U32(kB)}},
    {MM_AUCTION_OWN, 0x025C, {U16(kA)}},
    {MM_AUCTION_END, 0x025D, {U32(kA)}},

    // The rest.
    {MM_REQ_REMAINING_TIME, 0x01C0},
    {MM_SPELL_CHOICE, 0x01CE, {U32(kA)}},
    {MM_STARPLACE_ANSWER, 0x0254, {U8(kA)}},
    {MM_REQ_HUNT_LIST, 0x0279},
    {MM_REVIVE_WITH_ITEM, 0x0292},
    {MM_EQUIP_OPEN, 0x02D8, {Always(0, 4), U32(kA)}},
    {MM_SPELL_CHOICE2, 0x0443, {U32(kB), U16(kA)}},
    {MM_COLLECT_ATTEMPT, 0x08B5, {U32(kA)}},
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
