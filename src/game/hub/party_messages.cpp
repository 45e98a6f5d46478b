// Chat rooms, parties, friends and family.
#include <string>

#include "app/messages.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "game/game_mode.h"
#include "game/hub/hub.h"
#include "game/notices.h"
#include "net/packet_builder.h"
#include "ui/control_id.h"
#include "ui/frame_window.h"
#include "ui/signs/chat_room_title.h"
#include "ui/window_mgr.h"

namespace {

constexpr std::size_t kRoomPasswordField = 8;

void SendChatRoom(CGameMode& mode, std::uint16_t packetId, const ChatRoomInfo& room) {
  mode.m_chatRoomTitle = room.title;
  mode.m_chatRoomPassword = room.password;
  mode.m_chatRoomValues = {room.type, room.memberCount, room.memberLimit, room.roomId};
  mode.RecordChatRoomForReplay();
  PacketBuilder packet(packetId);
  packet.U16(room.memberLimit).U8(room.type).FullText(room.password, kRoomPasswordField).Raw(room.title).Send();
}

void JoinChatRoom(CGameMode& mode, std::uint32_t roomId, std::string_view password) {
  constexpr std::uint32_t kPatience = 1000;
  if (!IsSoonAfter(mode.m_chatRoomJoinTime, kPatience)) mode.m_chatRoomJoinPending = 0;
  if (IsWindowOpen(kWndChatRoom) || mode.m_chatRoomJoinPending) return;
  mode.m_chatRoomJoinPending = 1;
  mode.m_chatRoomJoinTime = NowMs();
  PacketBuilder(PACKET_CZ_CHATROOM_JOIN).U32(roomId).FullText(password, kRoomPasswordField).Send();
}

bool MayFormParty() {
  const CClientContext& context = CClientContext::GetInstance();
  if (context.m_isPartyForbidden) Chat(GetMsgString(kTextNoPartiesHere), kChatSalmon);
  return !context.m_isPartyForbidden && context.GetPartyMemberCount() == 0;
}

void OrganizeParty(std::string name) {
  if (!MayFormParty() || RefuseLongName(name)) return;
  UIWindowMgr::GetInstance().DeleteWindow(kWndPartySetting);
  UIWindowMgr::GetInstance().MakeWindow(kWndPartySetting);
  CClientContext::GetInstance().m_newPartyName = std::move(name);
}

void NameParty(std::string name) {
  if (!MayFormParty()) return;
  UIWindowMgr::GetInstance().DeleteWindow(kWndPartySetting2);
  CClientContext::GetInstance().m_newPartyName = std::move(name);
}

void InviteToParty(std::string_view name) {
  constexpr int kWasInvited = 2059;
  if (RefuseLongName(name)) return;
  PacketBuilder(PACKET_CZ_PARTY_INVITE_NAME).FullText(name, kNameField).Send();
  if (CClientContext::GetInstance().m_isPartyLeader) Chat(std::string(name) + GetMsgString(kWasInvited), kChatCyan);
}

void AnswerPartyInvitation(std::uint32_t partyId, bool isAccepted) {
  if (isAccepted) {
    UIWindowMgr::GetInstance().MakeWindow(kWndMessengerGroup);
  } else {
    CClientContext::GetInstance().m_partyName.clear();
  }
  PacketBuilder(PACKET_CZ_PARTY_INVITE_ANSWER).U32(partyId).U8(isAccepted).Send();
}

void ExpelFromParty(std::string_view name) {
  const CClientContext& context = CClientContext::GetInstance();
  if (!context.m_isPartyLeader) return;
  PacketBuilder(PACKET_CZ_PARTY_EXPEL)
      .U32(context.GetPartyMemberByName(name).m_accountId)
      .FullText(name, kNameField)
      .Send();
}

void AnswerFriendRequest(std::uint32_t accountId, std::uint32_t charId, int answer) {
  constexpr int kFriendsSide = 1;
  if (answer) {
    UIWindowMgr::GetInstance().MakeWindow(kWndMessengerGroup);
    UIWindowMgr::GetInstance().Tell(kWndMessengerGroup, UM_COMMAND, kRadioButton, kFriendsSide);
  }
  PacketBuilder(PACKET_CZ_FRIEND_ANSWER).U32(accountId).U32(charId).U32(answer).Send();
}

void AnswerRequester(const CGameMode& mode, CGameMode::FamilyQuestion question, int answer) {
  PacketBuilder packet(question == CGameMode::kMarriage ? PACKET_CZ_MARRIAGE_ANSWER : PACKET_CZ_ADOPTION_ANSWER);
  packet.U32(mode.m_requesterAccountId[question]).U32(mode.m_requesterCharId[question]).U32(answer).Send();
}

}  // namespace

bool OnPartyMessage(CGameMode& mode, const ModeCall& call) {
  const auto [message, a, b, c, d] = call;
  switch (message) {
    case MM_CREATE_CHATROOM:
      SendChatRoom(mode, PACKET_CZ_CHATROOM_CREATE, *FromMsgArg<const ChatRoomInfo>(a));
      break;
    case MM_CHANGE_CHATROOM:
      if (IsWindowOpen(kWndChatRoom)) SendChatRoom(mode, PACKET_CZ_CHATROOM_CHANGE, *FromMsgArg<const ChatRoomInfo>(a));
      break;
    case MM_JOIN_CHATROOM:
      JoinChatRoom(mode, a, TextFromMsgArg(b));
      break;
    case MM_LEAVE_CHATROOM:
      if (auto* room = UIWindowMgr::GetInstance().Get<UIFrameWnd>(kWndChatRoom)) {
        PacketBuilder(PACKET_CZ_CHATROOM_LEAVE).Send();
        room->m_isAnswered = true;  // he doesn't wait for the server's word
        UIWindowMgr::GetInstance().LeaveWindow(*room);
      }
      break;
    case MM_ORGANIZE_PARTY:
      OrganizeParty(std::string(TextFromMsgArg(a)));
      break;
    case MM_SET_PARTY_NAME:
      NameParty(std::string(TextFromMsgArg(a)));
      break;
    case MM_CREATE_PARTY:
      PacketBuilder(PACKET_CZ_PARTY_CREATE)
          .FullText(CClientContext::GetInstance().m_newPartyName, kNameField)
          .U8(b)
          .U8(c)
          .Send();
      break;
    case MM_PARTY_INVITE:
      InviteToParty(TextFromMsgArg(a));
      break;
    case MM_PARTY_INVITE_ANSWER:
      AnswerPartyInvitation(a, b != 0);
      break;
    case MM_PARTY_EXPEL:
      ExpelFromParty(TextFromMsgArg(a));
      break;
    case MM_OPEN_PARTY_ADVERT:
      UIWindowMgr::GetInstance().MakeWindow(kWndSeekPartyMB);
      break;
    case MM_OPEN_PARTY_ADVERTS:
      UIWindowMgr::GetInstance().MakeWindow(kWndSeekPartyList);
      break;
    case MM_FRIEND_ANSWER:
      AnswerFriendRequest(a, b, c);
      break;
    case MM_MARRIAGE_ANSWER:
      AnswerRequester(mode, CGameMode::kMarriage, b);
      break;
    case MM_ADOPTION_ANSWER:
      AnswerRequester(mode, CGameMode::kAdoption, b);
      break;
    default:
      return false;
  }
  return true;
}
