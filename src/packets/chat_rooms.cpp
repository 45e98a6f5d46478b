// Chat rooms with their titles and members, and whose whispers the player shuts out.
#include <string>
#include <vector>

#include "actors/actor_messages.h"
#include "actors/game_actor.h"
#include "app/messages.h"
#include "data/client_context.h"
#include "game/notices.h"
#include "packets/result_lines.h"
#include "packets/routes.h"
#include "ui/signs/chat_room_title.h"
#include "ui/window_mgr.h"
#include "windows/social/chat_room_keeper.h"
#include "world/world.h"

namespace {

// ---- Whispers that are shut out ----

// The message for a request (0 shuts out, 1 lets in) and its result follows the first one in that order.
void ShowWhisperSetting(CGameMode& mode, Packet packet, const std::string& name, int firstMessage, int results) {
  const int request = packet.U8(2), result = packet.U8(3);
  UIWindowMgr::GetInstance().SendMsg(kShowChat);
  mode.m_whisperSettingPending = 0;
  if (request <= 1 && result < results)
    Chat(name + GetMsgString(firstMessage + request * results + result), kChatYellow);
}

void OnNameRefusalAnswer(CGameMode& mode, Packet packet) {
  constexpr int kRefuse = 0, kDone = 0;
  CClientContext& context = CClientContext::GetInstance();
  const auto [name, wasRefused] = context.m_sentWhisperSettings.Take();
  // As the player is told. But a server that refuses him already also says no, on each map where it is told again.
  if (packet.U8(2) == kRefuse && packet.U8(3) != kDone && !wasRefused) context.AllowWhisperer(name);
  ShowWhisperSetting(mode, packet, name, kTextWhispersBlocked, 3);
}

void OnAllRefusalAnswer(CGameMode& mode, Packet packet) {
  ShowWhisperSetting(mode, packet, "", kTextAllWhispersBlocked, 2);
}

void OnRefusedNames(CGameMode&, Packet packet) {
  const std::vector<Packet> names = packet.Records(4, kNameField);
  ChatRaised(GetMsgString(names.empty() ? kTextNobodyIsBlocked : kTextBlockedNames), kChatCyan);
  for (const Packet name : names) Chat(name.Text(0), kChatCyan);
}

// ---- Rooms ----

void CloseChatRoomWindows() {
  UIWindowMgr::GetInstance().DeleteWindow(kWndChatRoom);
  UIWindowMgr::GetInstance().DeleteWindow(kWndChatRoomChange);
}

void TellChatRoom(int message, MsgArg a = 0, MsgArg b = 0) {
  if (UIWindow* window = UIWindowMgr::GetInstance().MakeWindow(kWndChatRoom)) window->SendMsg(nullptr, message, a, b);
}

CGameActor* FindRoomOwner(const CGameMode& mode, std::uint32_t roomId) {
  const auto owner = mode.m_chatRoomOwners.find(roomId);
  return owner != mode.m_chatRoomOwners.end() ? mode.m_world->FindActorById(owner->second) : nullptr;
}

// Also notes whose room it is.
ChatRoomInfo TakeRoomSettings(CGameMode& mode, Packet packet) {
  constexpr std::size_t kLongestTitle = 60;
  mode.m_chatRoomOwners[packet.U32(8)] = packet.U32(4);
  return {packet.Text(17, kLongestTitle), "", packet.U8(16), packet.U16(14), packet.U16(12), packet.I32(8)};
}

void OnChatRoomMade(CGameMode& mode, Packet packet) {
  constexpr ResultLine kLines[] = {{0, kTextRoomOpened, kChatCyan, ResultLine::kRaised},
                                   {1, kTextTooManyRooms, kChatRed, ResultLine::kRaised},
                                   {2, kTextRoomTitleTaken, kChatRed, ResultLine::kRaised}};
  mode.m_chatRoomJoinPending = 0;
  ShowResult(kLines, packet.U8(2));
  if (packet.U8(2) != 0) return;
  mode.m_chatRoomOwner = 1;
  auto& [type, count, limit, roomId] = mode.m_chatRoomValues;
  count = 1;
  const ChatRoomInfo room{mode.m_chatRoomTitle, mode.m_chatRoomPassword, type, count, limit, roomId};
  TellChatRoom(UM_SETINFO, ToMsgArg(&room));
  TellChatRoom(UM_CLEARMEMBERS);
  TellChatRoom(UM_ADDMEMBER, ToMsgArg(CClientContext::GetInstance().GetCharName().c_str()));
}

void OnChatRoomRefused(CGameMode& mode, Packet packet) {
  constexpr ResultLine kLines[] = {{0, kTextRoomIsFull, kChatRed, ResultLine::kRaised},
                                   {1, kTextWrongPassword, kChatRed, ResultLine::kRaised},
                                   {2, kTextBannedFromRoom, kChatRed, ResultLine::kRaised},
                                   {4, kTextCantPay, kChatRed, ResultLine::kRaised},
                                   {5, 432, kChatRed, ResultLine::kRaised},
                                   {6, 433, kChatRed, ResultLine::kRaised},
                                   {7, 434, kChatRed, ResultLine::kRaised}};
  mode.m_chatRoomJoinPending = 0;
  ShowResult(kLines, packet.U8(2));
}

// False when the room's window can't be had.
bool SetRoomMemberCount(int count) {
  const auto* keeper = dynamic_cast<ChatRoomKeeper*>(UIWindowMgr::GetInstance().MakeWindow(kWndChatRoom));
  if (!keeper) return false;
  ChatRoomInfo room = keeper->m_room;
  room.memberCount = count;
  TellChatRoom(UM_SETINFO, ToMsgArg(&room));
  return true;
}

void OnChatRoomMemberCame(CGameMode&, Packet packet) {
  constexpr int kGuest = 1;
  const std::string name = packet.Text(4, kNameField);
  if (!SetRoomMemberCount(packet.I16(2))) return;
  TellChatRoom(UM_ADDMEMBER, ToMsgArg(name.c_str()), kGuest);
  UIWindowMgr::GetInstance().SendMsg(kChatRoomLine, ToMsgArg(FormatMsg(kTextHasEnteredRoom, name).c_str()),
                                     kRoomArrivalColor);
}

void OnChatRoomMemberLeft(CGameMode&, Packet packet) {
  constexpr int kLeft = 180, kExpelled = 1;  // the message for one who was thrown out is the next
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  const std::string name = packet.Text(4, kNameField);
  if (name == CClientContext::GetInstance().GetCharName()) return CloseChatRoomWindows();
  if (!SetRoomMemberCount(packet.U16(2))) return;
  TellChatRoom(UM_REMOVEMEMBER, ToMsgArg(name.c_str()));
  if (const int reason = packet.U8(28); reason <= kExpelled) {
    windows.SendMsg(kChatRoomLine, ToMsgArg(FormatMsg(kLeft + reason, name).c_str()), kRoomDepartureColor);
  }
}

void OnChatRoomRole(CGameMode&, Packet packet) {
  TellChatRoom(UM_SETMEMBERROLE, ToMsgArg(packet.Text(6, kNameField).c_str()), packet.U32(2));
}

constexpr Route kChatRoomRoutes[] = {
    {0x00D1, OnNameRefusalAnswer},
    {0x00D2, OnAllRefusalAnswer},
    {0x00D4, OnRefusedNames},
    {0x00D6, OnChatRoomMade},
    {0x00D7, ModeHandler<&CGameMode::OnChatRoomTitle>},
    {0x00D8, ModeHandler<&CGameMode::OnChatRoomGone>},
    {0x00DA, OnChatRoomRefused},
    {0x00DB, ModeHandler<&CGameMode::OnChatRoomEntered>},
    {0x00DC, OnChatRoomMemberCame},
    {0x00DD, OnChatRoomMemberLeft},
    {0x00DF, ModeHandler<&CGameMode::OnChatRoomChanged>},
    {0x00E1, OnChatRoomRole},
};

}  // namespace

Routes GetChatRoomRoutes() { return kChatRoomRoutes; }

void CGameMode::OnChatRoomTitle(Packet packet) {
  const ChatRoomInfo room = TakeRoomSettings(*this, packet);
  if (CGameActor* owner = FindRoomOwner(*this, packet.U32(8))) {
    owner->SendMsg(nullptr, AM_SHOW_CHATROOM_TITLE, ToMsgArg(&room));
  }
}

void CGameMode::OnChatRoomGone(Packet packet) {
  if (CGameActor* owner = FindRoomOwner(*this, packet.U32(2))) owner->SendMsg(nullptr, AM_HIDE_CHATROOM_TITLE);
  const auto* keeper = UIWindowMgr::GetInstance().Get<ChatRoomKeeper>(kWndChatRoom);
  if (keeper && keeper->m_room.roomId == packet.I32(2)) CloseChatRoomWindows();
}

// The settings are those of the board over the owner, which is taken down for who is inside.
void CGameMode::OnChatRoomEntered(Packet packet) {
  constexpr std::size_t kMemberBytes = 28;
  m_chatRoomJoinPending = 0;
  CGameActor* owner = FindRoomOwner(*this, packet.U32(4));
  if (!owner) return;
  const bool isThisRoom = owner->m_chatTitle && owner->m_chatTitle->m_room.roomId == packet.I32(4);
  ChatRoomInfo room = isThisRoom ? owner->m_chatTitle->m_room : ChatRoomInfo();
  owner->SendMsg(nullptr, AM_HIDE_CHATROOM_TITLE);
  if (!isThisRoom) return;
  const std::vector<Packet> members = packet.Records(8, kMemberBytes);
  room.memberCount = static_cast<int>(members.size());
  TellChatRoom(UM_CLEARMEMBERS);
  TellChatRoom(UM_SETINFO, ToMsgArg(&room));
  for (const Packet member : members) TellChatRoom(UM_ADDMEMBER, ToMsgArg(member.Text(4).c_str()), member.U32(0));
  m_chatRoomTitle = room.title;
  m_chatRoomPassword = room.password;
  m_chatRoomValues = {room.type, room.memberCount, room.memberLimit, room.roomId};
}

void CGameMode::OnChatRoomChanged(Packet packet) {
  const ChatRoomInfo room = TakeRoomSettings(*this, packet);
  TellChatRoom(UM_SETINFO, ToMsgArg(&room));
}
