#include <algorithm>

#include "app/app_window.h"
#include "app/home_text.h"
#include "app/messages.h"
#include "app/modes/mode.h"
#include "app/modes/mode_messages.h"
#include "app/playback.h"
#include "data/client_context.h"
#include "game/game_mode.h"
#include "net/connection.h"
#include "ui/chat_wnd.h"
#include "ui/control_id.h"
#include "ui/dialogs/message_box.h"
#include "ui/edits/edit_ctrl.h"
#include "ui/frame_window.h"
#include "ui/window_mgr.h"

namespace {

// A replay knows no keys: it is given the button that does the same. Its viewer could not close these windows.
void RecordAsButton(int windowId, int button) {
  if (const UIWindow* window = UIWindowMgr::GetInstance().GetWindow(windowId)) window->RecordUIAction(button, 0, 0, 0);
}

void RecordEndOfConversation() {
  RecordAsButton(kWndItemShop, kBtnClose);
  for (const int id : {kWndChoose, kWndChooseSellBuy, kWndItemPurchase, kWndItemSell, kWndMerchantItemPurchase,
                       kWndMerchantItemPurchaseBuyingStore}) {
    RecordAsButton(id, kBtnCancel);
  }
}

}  // namespace

// Closes one thing: the input line, a box's question, the window that was opened last. When nothing is left, the menu
// opens, or the question whether to leave.
void UIWindowMgr::PressEscape() {
  if (GetWindow(kWndAutoMessage)) CClientContext::GetInstance().m_autoReply = 0;
  auto* chat = Get<UIChatWnd>(kWndNewChat);
  const bool isLineOpen = chat && m_chatInputShown && m_inputLineToggle;
  if (isLineOpen && IsChatInputFocused()) return chat->ToggleInputLine();
  if (m_inputLineToggle && IsTalk(m_focusEdit)) return LeaveTalk();
  if (EscapeFocusedWindow()) return;
  if (m_modalWnd) {
    m_modalResult = kBtnNo;
    return;
  }
  bool isClosed = false;
  for (int id = GetRecentWindowId(); !isClosed; id = GetRecentWindowId()) {
    if (!GetReplayPolicy(kWorksInReplay, id)) return;
    if (id == -1) break;
    if (GetWindow(id) && EscapeWindow(id)) return;
    // Its windows take each other along, so a replay is told first.
    if (GetWindow(id) && !GetWindow(kWndSayDialog)) RecordEndOfConversation();
    isClosed = DeleteWindow(id);
    if (!isClosed) m_recentIds.remove(id);  // it never opened, or went by other ways
  }
  if (GetWindow(kWndSayDialog)) return;
  if (isClosed) {
    EndConversation();
  } else if (isLineOpen) {
    chat->ToggleInputLine();
  } else {
    OpenEscapeMenu();
  }
}

// An edit of the chat windows hands the key to the panel it lies in. A question that is never among the recent windows,
// for a room's password, say, or how many of a pile, is cancelled.
bool UIWindowMgr::EscapeFocusedWindow() {
  UIWindow* parent = m_focusEdit ? m_focusEdit->m_parent : nullptr;
  if (!parent) return false;
  const auto* chat = Get<UIChatWnd>(kWndNewChat);
  if (chat && parent->m_parent == chat && !IsChatInputFocused()) {  // a tab keeps its old name
    parent->SendMsg(m_focusEdit, UM_ENTER, 1);
    return true;
  }
  const bool isInChat = (chat && parent == chat->GetInputEdit()->m_parent) ||
                        std::ranges::any_of(m_subChatWnds, [=](const auto& entry) { return entry.second == parent; });
  if (isInChat) parent->SendMsg(nullptr, UM_ENTER, ToMsgArg(m_focusEdit), 1);
  const auto* frame = dynamic_cast<UIFrameWnd*>(parent);
  const bool isQuestion = !isInChat && !m_modalWnd && frame && frame->m_escId != kNoControl &&
                          (frame->m_id == kNoControl || IsUntrackedWindowId(frame->m_id));
  if (isQuestion) parent->SendMsg(nullptr, UM_ESCAPE);
  return isInChat || isQuestion;
}

// Windows that have something to undo before they go.
bool UIWindowMgr::EscapeWindow(int id) {
  switch (id) {
    case kWndMerchantShopMake:
    case kWndMerchantItemPurchase:
    case kWndMerchantShopMakeBuyingStore:
    case kWndMerchantItemPurchaseBuyingStore:
      RecordAsButton(id, kBtnCancel);
      if (!g_isReplayPlayback) Tell(id, UM_COMMAND, kBtnCancel);
      return true;
    case kWndIllust:
    case kWndBattleMsgOption:
    case kWndMemorialDun:
    case kWndSerachStoreInfo:
    case kWndNavigation:
      Tell(id, UM_COMMAND, kBtnClose);
      return true;
    default:
      return false;
  }
}

// Who has closed the window of a conversation has ended it, and its picture goes.
void UIWindowMgr::EndConversation() {
  CMode* mode = CModeController::GetInstance().GetMode();
  if (!mode) return;
  if (g_isReplayPlayback) {  // the other windows go when the recording says so
    if (CGameMode* game = GetGameMode()) game->m_npcInteraction = 0;
    mode->SendMsg(MM_ILLUSTRATION, ToMsgArg(""), -1);
  } else {
    mode->SendMsg(MM_CLOSE_NPC_WINDOWS);
  }
}

void UIWindowMgr::OpenEscapeMenu() {
  CModeController& modes = CModeController::GetInstance();
  if (g_isQuitRequested || !modes.GetMode()) return;
  if (modes.GetGameMode()) {
    if (!g_isReplayPlayback && !DeleteWindow(kWndEscOption)) MakeWindow(kWndEscOption);
    return;
  }
  if (ErrorMsg(GetMsgString(kTextReallyQuit), UIMessageBox::kOkCancel, true, false, 0, HomeText("메시지", "Message")) !=
      kBtnYes)
    return;
  CQrvConnection::GetInstance().Disconnect();
  if (CMode* mode = modes.GetMode()) mode->SendMsg(MM_QUIT);
}
