// Friends and family, and those who would like to be.
#include <string>

#include "app/client_info.h"
#include "data/client_context.h"
#include "packets/open_window.h"
#include "packets/result_lines.h"
#include "packets/routes.h"

namespace {

constexpr int kFriendPresent = 0, kFriendAway = 1;

FriendInfo ReadFriend(Packet record, int state) {
  return {1, record.U32(0), record.U32(4), record.Text(8, 24), {}, 0, state, {}};
}

void OnFriendList(CGameMode&, Packet packet) {
  constexpr std::size_t kHeader = 4;
  CClientContext& context = CClientContext::GetInstance();
  context.ClearFriendList();
  if (packet.Size() == kHeader) return;
  for (const Packet record : packet.Records(kHeader, 32)) context.AddOrUpdateFriend(ReadFriend(record, kFriendAway));
  context.RefreshMessengerWndForFriends();
}

void OnFriendState(CGameMode&, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  if (context.SetFriendState(packet.U32(2), packet.U32(6), packet.U8(10))) context.RefreshMessengerWndForFriends();
}

void OnFriendRequest(CGameMode& mode, Packet packet) {
  const CClientContext& context = CClientContext::GetInstance();
  if (IsYellowAccount(context.m_accountId) || context.m_isNoTradeOn) {
    mode.SendMsg(MM_FRIEND_ANSWER, packet.U32(2), packet.U32(6), false);
  } else {
    OpenAndTell(kWndJoinFriendAccept, UM_FRIENDREQUEST, packet.U32(2), packet.U32(6),
                ToMsgArg(packet.Text(10, 24).c_str()));
  }
}

void OnFriendAnswer(CGameMode&, Packet packet) {
  constexpr int kAgreed = 0;
  constexpr ResultLine kLines[] = {{kAgreed, kTextIsYourFriendNow, kChatCyan},
                                   {1, kTextRefusesFriendship},
                                   {2, kTextTooManyFriends},
                                   {3, kTextOtherHasTooManyFriends}};
  const FriendInfo asked = ReadFriend(packet.Slice(4), kFriendPresent);
  UIWindowMgr::GetInstance().SendMsg(kShowChat);
  ShowResult(kLines, packet.U16(2), asked.m_name);
  if (packet.U16(2) != kAgreed) return;
  CClientContext::GetInstance().AddOrUpdateFriend(asked);
  CClientContext::GetInstance().RefreshMessengerWndForFriends();
}

void OnFriendRemoved(CGameMode&, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  if (context.RemoveFriend(packet.U32(6))) context.RefreshMessengerWndForFriends();
}

template <CGameMode::FamilyQuestion kQuestion, WindowId kWindow, UIMessage kMessage>
void OnFamilyRequest(CGameMode& mode, Packet packet) {
  // The questions have no ids of their own: who asked before is refused while these are his.
  if (kQuestion == CGameMode::kAdoption) UIWindowMgr::GetInstance().DeleteWindow(kWndBabyAccept2);
  OpenAndTell(kWindow, kMessage, packet.U32(6), ToMsgArg(packet.Text(10, 24).c_str()));
  mode.m_requesterAccountId[kQuestion] = packet.U32(2);
  mode.m_requesterCharId[kQuestion] = packet.U32(6);
}

void OnDivorce(CGameMode&, Packet packet) {
  ChatRaised(FormatMsg(kTextAreDivorced, CClientContext::GetInstance().GetCharName(), packet.Text(2, 24)), kChatCyan);
}

void OnStarPlaceRequest(CGameMode&, Packet packet) { OpenAndTell(kWndStarPlaceAccept, UM_ASKCONSENT, packet.U8(2)); }

void OnPartnerName(CGameMode& mode, Packet packet) { mode.m_partnerText = packet.Text(2, 24); }

constexpr Route kFriendRoutes[] = {
    {0x0201, OnFriendList},
    {0x0206, OnFriendState},
    {0x0207, OnFriendRequest},
    {0x0209, OnFriendAnswer},
    {0x020A, OnFriendRemoved},
    {0x01E2, OnFamilyRequest<CGameMode::kMarriage, kWndCoupleAccept, UM_COUPLEREQUEST>},
    {0x01F6, OnFamilyRequest<CGameMode::kAdoption, kWndBabyAccept, UM_ASKCONSENT>},
    {0x0205, OnDivorce},
    {0x0253, OnStarPlaceRequest},
    {0x01E6, OnPartnerName},
};

}  // namespace

Routes GetFriendRoutes() { return kFriendRoutes; }
