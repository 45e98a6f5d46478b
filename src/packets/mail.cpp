// The answers of the post and of the auction house.
#include <cstdint>
#include <deque>

#include "data/client_context.h"
#include "packets/result_lines.h"
#include "packets/routes.h"
#include "ui/control_id.h"
#include "ui/window.h"
#include "ui/window_mgr.h"
#include "windows/items/window_faces.h"

namespace {

constexpr int kPostDone = 0, kPostFailed = 1, kCounterOpens = 0, kCounterCloses = 1, kFirstAuctionPage = 1;

void OnPostCounter(CGameMode& mode, Packet packet) {
  if (packet.U32(2) == kCounterCloses) UIWindowMgr::GetInstance().DeleteWindow(kWndMailList);
  if (packet.U32(2) != kCounterOpens) return;
  mode.SendMsg(MM_MAIL_LIST);
  UIWindowMgr::GetInstance().MakeWindow(kWndMailList);
}

void OnNewMail(CGameMode& mode, Packet packet) {
  if (packet.U32(2) == 0) return;
  CClientContext::GetInstance().m_newMail = {packet.U32(2), packet.Text(6, 40), packet.Text(46, 24)};
  Chat(GetMsgString(kTextNewMail), kNewMailColor);
  mode.SendMsg(MM_MAIL_LIST);
}

void OnAttachmentTaken(CGameMode&, Packet packet) {
  constexpr int kNoRoom = 2;
  constexpr ResultLine kLines[] = {{kPostDone, kTextAttachmentTaken, kChatWhite},
                                   {kPostFailed, kTextAttachmentNotTaken},
                                   {kNoRoom, kTextNoRoomForAttachment}};
  const int result = packet.U8(2);
  ShowResult(kLines, result);
  if (result == kPostDone) UIWindowMgr::GetInstance().Tell(kWndMailView, UM_REFRESHITEM);
  if (result == kNoRoom) UIWindowMgr::GetInstance().Tell(kWndMailView, UM_COMMAND, kBtnCancel);
}

// The answers come in the order of the requests, and don't repeat the amount.
int TakeAttachedAmount(int index) {
  std::deque<CClientContext::MailAttachment>& asked = CClientContext::GetInstance().m_mailAttachments;
  while (!asked.empty()) {
    const CClientContext::MailAttachment first = asked.front();
    asked.pop_front();
    if (first.index == index) return first.amount;
  }
  return 0;
}

void OnAttachAnswer(CGameMode&, Packet packet) {
  constexpr int kMoneyIndex = 0;
  CClientContext& context = CClientContext::GetInstance();
  const int index = packet.U16(2), result = packet.U8(4), amount = TakeAttachedAmount(index);
  const bool isOfForm = context.m_mailAttachments.empty();  // else of a letter that was given up
  if (result == kPostDone && index == kMoneyIndex) {
    context.m_money = AddCounts(context.m_money, -std::int64_t{amount});
    context.InvalidateAllWindows();
  } else if (result == kPostDone) {
    context.DecreaseItemCount(index, amount);
  } else if (result == kPostFailed) {
    ChatRaised(GetMsgString(kTextCantBeMailed), kChatRed);
    if (isOfForm) UIWindowMgr::GetInstance().Tell(kWndMailList, UM_MAIL_ATTACHREFUSED);
  }
  MailListFace* list = UIWindowMgr::GetInstance().Get<MailListFace>(kWndMailList);
  if (result == kPostDone && isOfForm && list) list->OnAttached();
}

void OnMailSent(CGameMode&, Packet packet) {
  constexpr ResultLine kLines[] = {{kPostDone, kTextLetterSent, kChatWhite}, {kPostFailed, kTextLetterNotSent}};
  CClientContext& context = CClientContext::GetInstance();
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  context.m_isMailAttachPending = context.m_isMailRequestPending = 0;
  const int result = packet.U8(2);
  ShowResult(kLines, result);
  if (result == kPostDone) {
    windows.Tell(kWndMailList, UM_REFRESH);
    windows.DeleteWindow(kWndMailView);
  } else if (result == kPostFailed) {
    if (MailListFace* list = windows.Get<MailListFace>(kWndMailList)) list->ClearSendForm(0);
  }
}

void OnMailReturned(CGameMode& mode, Packet packet) {
  if (packet.U16(6) != kPostDone) return Chat(GetMsgString(kTextNoSuchLetter), kChatRed);
  Chat(GetMsgString(kTextLetterReturned), kChatWhite);
  UIWindowMgr::GetInstance().DeleteWindow(kWndMailView);
  mode.SendMsg(MM_MAIL_LIST);
}

void OnAuctionCounter(CGameMode& mode, Packet packet) {
  if (packet.U32(2) == kCounterCloses) UIWindowMgr::GetInstance().DeleteWindow(kWndAuction);
  if (packet.U32(2) != kCounterOpens) return;
  mode.SendMsg(MM_AUCTION_SEARCH, 0, 0, kFirstAuctionPage);
  UIWindowMgr::GetInstance().MakeWindow(kWndAuction);
}

void OnAuctionItemAnswer(CGameMode&, Packet packet) {
  const int index = packet.U16(2), result = packet.U8(4);
  if (result == kPostDone && index != 0) CClientContext::GetInstance().DecreaseItemCount(index, 1);
  AuctionFace* auction = UIWindowMgr::GetInstance().Get<AuctionFace>(kWndAuction);
  if (result == kPostFailed && auction && auction->IsToRegister(index)) auction->ClearRegisterItem();
}

void OnAuctionResult(CGameMode& mode, Packet packet) {
  constexpr int kBidTaken = 6;
  constexpr ResultLine kLines[] = {{0, kTextAuctionNotOpened},
                                   {1, kTextAuctionOpened, kChatWhite},
                                   {2, kTextAuctionCancelled},
                                   {3, kTextAuctionHasBids},
                                   {4, kTextTooManyAuctions},
                                   {5, kTextCantPayAuctionFee},
                                   {kBidTaken, kTextBidAccepted, kChatWhite},
                                   {7, kTextBidRefused},
                                   {8, kTextTooLittleMoney},
                                   {9, kTextTooManyBids}};
  CClientContext& context = CClientContext::GetInstance();
  context.m_isMailRequestPending = 0;
  ShowResult(kLines, packet.U8(2));
  if (packet.U8(2) == kBidTaken) {
    mode.SendMsg(MM_AUCTION_SEARCH, context.m_auctionPage[0], context.m_auctionPage[1], kFirstAuctionPage);
  }
  UIWindowMgr::GetInstance().Tell(kWndAuction, UM_REFRESH);
}

void OnAuctionEnded(CGameMode&, Packet packet) {
  constexpr ResultLine kLines[] = {
      {0, kTextAuctionClosed, kChatWhite}, {1, kTextAuctionCantBeClosed}, {2, kTextWrongAuctionNumber}};
  ShowResult(kLines, packet.I16(2));
}

constexpr Route kMailRoutes[] = {
    {0x0260, OnPostCounter},   {0x024A, OnNewMail},      {0x0245, OnAttachmentTaken}, {0x0255, OnAttachAnswer},
    {0x0249, OnMailSent},      {0x0274, OnMailReturned}, {0x025F, OnAuctionCounter},  {0x0256, OnAuctionItemAnswer},
    {0x0250, OnAuctionResult}, {0x025D, OnAuctionEnded},
};

}  // namespace

Routes GetMailRoutes() { return kMailRoutes; }
