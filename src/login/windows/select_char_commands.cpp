#include <algorithm>

#include "app/messages.h"
#include "app/modes/mode_messages.h"
#include "data/client_context.h"
#include "login/ask_login.h"
#include "login/login_boxes.h"
#include "login/login_mode.h"
#include "login/login_records.h"
#include "login/shorthands.h"
#include "login/windows/second_password_input_wnd.h"
#include "login/windows/select_char_wnd.h"
#include "net/packet_builder.h"
#include "res/wave.h"
#include "ui/controls/static_bitmap.h"
#include "ui/controls/static_text.h"
#include "ui/window_ref.h"

namespace {

constexpr int kReallyDelete = 19, kIsBlocked = 823,
              kReallyMove = 2016;  // messages

// These lie before this window and have its keys, too.
bool IsCovered() {
  return Windows().GetWindow(kWndSecondPasswordInput) || Windows().GetWindow(kWndSecondPasswordEdit) ||
         Windows().GetWindow(kWndMakeChar);
}

}  // namespace

MsgArg UISelectCharWnd::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  if (IsCovered()) return 0;
  switch (message) {
    case UM_COMMAND:
      RunCommand(sender, static_cast<int>(val1), val2);
      return 0;
    case UM_SETSTATE:
      m_curColumn = static_cast<int>(val1);
      return 0;
    case UM_ARROWLEFT:
    case UM_ARROWRIGHT:
      Step(message == UM_ARROWLEFT ? -1 : 1);
      return 0;
    case UM_DELETECHAR:
      Delete();
      return 0;
    default:
      return UIFrameWnd::SendMsg(sender, message, val1, val2, val3, val4);
  }
}

void UISelectCharWnd::RunCommand(UIWindow* sender, int id, MsgArg value) {
  const CHARACTER_INFO* character = GetCharInfo(g_selectedSlot);
  switch (id) {
    case kSlot:
      return ChooseSlot(sender, value == kCmdRightClick);
    case kBtnOk:
      return Play();
    case kMake:
      return MakeChar();
    case kDelete:
      return Delete();
    case kPreviousPage:
    case kNextPage:
      if (!m_busy) SendMsg(this, id == kPreviousPage ? UM_ARROWLEFT : UM_ARROWRIGHT);
      return;
    case kCharge:
    case kOtherCharge: {
      std::string text;
      AskLogin(LM_GET_BILLING_TEXT, ToMsgArg(&text));
      return ShowNotice(text);
    }
    case kBtnCancel: {
      const WindowRef self(this);
      if (!AskYesNo(GetMsgString(kTextReallyQuit))) return;
      AskLogin(MM_QUIT);
      if (self) Windows().DeferDelete(this);
      return;
    }
    case kReserveDeletion:
      if (character) PacketBuilder(PACKET_CH_RESERVE_DELETION).U32(character->charId).Send();
      return;
    case kCancelDeletion:
      if (character) PacketBuilder(PACKET_CH_CANCEL_DELETION).U32(character->charId).Send();
      return;
    case kMakePassword:
    case kDeletePassword:
      return OpenPasswordWnd(id == kMakePassword);
    case kUsePassword:
      PacketBuilder(PACKET_CH_SECOND_PASSWORD_REQ).U32(CClientContext::GetInstance().m_accountId).Send();
      return;
    case kRename:
      return Rename();
    case kRenamed:
      return TakeNewName();
    case kReserveMoveOf:
    case kReserveMoveOf + 1:
    case kReserveMoveOf + 2:
      m_slots[id - kReserveMoveOf]->OnLBtnDown(0, 0);
      [[fallthrough]];
    case kReserveMove:
      m_moveSource = g_selectedSlot;
      return;
    case kMoveHere:
      return MoveHere();
    default:
      return;
  }
}

// ---- The chosen slot ----

void UISelectCharWnd::ChooseSlot(const UIWindow* box, bool withMenu) {
  if (Windows().m_modalWnd) return;
  Windows().DeleteWindow(kWndChangeName);  // it asks about the last one
  for (int column = 0; column < kColumns; ++column) {
    if (m_slots[column] == box) m_curColumn = column;
  }
  g_selectedSlot = static_cast<std::uint8_t>(GetSlot(m_curColumn));
  for (int column = 0; column < kColumns; ++column) m_slots[column]->SendMsg(this, UM_SETSTATE, column != m_curColumn);
  FillInfoTexts();
  UpdateButtons();
  if (withMenu) ShowMenu();
  SaveCurSlot();
}

void UISelectCharWnd::ShowMenu() {
  CLoginMode* login = CModeController::GetInstance().GetLoginMode();
  const CHARACTER_INFO* character = GetCharInfo(g_selectedSlot);
  if (!login) return;
  bool isOpen = false;
  const auto add = [&](char entry) { isOpen = login->ShowCharMenu(entry, isOpen); };
  if (g_selectedSlot != m_moveSource) {
    if (m_moveSource != -1) add('.');
    if (character && character->moveCount > 0) add('-');
  }
  if (character && character->renameCount > 0) add('/');
}

// Past the ends of a page comes the next one, past the last page the first.
void UISelectCharWnd::Step(int direction) {
  Windows().DeleteWindow(kWndMenu);
  if (Windows().m_modalWnd || m_busy) return;
  const int slots = m_pageCount * kColumns, slot = (GetSlot(m_curColumn) + direction + slots) % slots;
  m_curPage = slot / kColumns;
  SendMsg(m_slots[slot % kColumns], UM_COMMAND, kSlot);
}

// ---- Playing, making, deleting ----

bool UISelectCharWnd::TellIfOverLimit() const {
  if (m_overLimit) ShowNotice(FormatMsg(kTextTooManyCharacters, SelectData().normalSlotCount));
  return m_overLimit;
}

bool UISelectCharWnd::TellIfBlocked(const CHARACTER_INFO& character) const {
  const auto& blocked = SelectData().blocked;
  const auto found = std::ranges::find(blocked, character.charId, &BlockedCharacter::charId);
  if (found == blocked.end()) return false;
  ShowNotice(FormatMsg(kIsBlocked, found->until));
  return true;
}

void UISelectCharWnd::Play() {
  if (!IsEnabled(kBtnOk) && IsEnabled(kMake)) return MakeChar();
  if (TellIfOverLimit() || !IsEnabled(kBtnOk)) return;
  const CHARACTER_INFO* character = GetCharInfo(g_selectedSlot);
  if (!character || character->deletionTime != 0) return;
  CClientContext::GetInstance().SetCharName(character->name);
  if (TellIfBlocked(*character)) return;
  m_busy = true;
  PlayWave("버튼소리.wav");
  AskLogin(LM_COMMAND, kPlayCharacter);
}

void UISelectCharWnd::MakeChar() {
  if (!IsEnabled(kMake) || TellIfOverLimit()) return;
  if (!GetCharInfo(g_selectedSlot) && g_selectedSlot <= SelectData().lastPremiumSlot)
    Windows().MakeWindow(kWndMakeChar);
}

void UISelectCharWnd::Delete() {
  const CHARACTER_INFO* character = GetCharInfo(g_selectedSlot);
  const WindowRef self(this);
  if (!IsEnabled(kDelete) || !character || TellIfBlocked(*character)) return;
  if (!AskYesNo(GetMsgString(kReallyDelete)) || !self) return;
  m_busy = true;
  const bool isConfirmed = Windows().EmailAddressBox() == kBtnOk;
  if (!self) return;
  m_busy = false;
  if (!isConfirmed) return;
  AskLogin(LM_COMMAND, kDeleteCharacter);
  Windows().DeferDelete(this);
}

// ---- Other slots, other names ----

void UISelectCharWnd::MoveHere() {
  const int source = std::exchange(m_moveSource, -1), target = g_selectedSlot;
  if (!AskYesNo(GetMsgString(kReallyMove))) return;
  const CHARACTER_INFO* character = GetCharInfo(source);
  if (character) PacketBuilder(PACKET_CH_MOVE_CHAR).U16(source).U16(target).U16(character->moveCount).Send();
}

void UISelectCharWnd::Rename() {
  const CHARACTER_INFO* character = GetCharInfo(g_selectedSlot);
  if (!character) return;
  Windows().DeleteWindow(kWndChangeName);
  if (UIWindow* window = Windows().MakeWindow(kWndChangeName)) window->SendMsg(this, UM_SETINFO, ToMsgArg(character));
}

void UISelectCharWnd::TakeNewName() {
  CHARACTER_INFO* character = GetCharInfo(g_selectedSlot);
  if (!character || character->charId != SelectData().pendingRename.charId) return;
  character->name = SelectData().pendingRename.name;
  FillInfoTexts();
}

void UISelectCharWnd::OpenPasswordWnd(bool isNew) {
  UIWindow* keypad = Windows().MakeWindow(kWndSecondPasswordEdit);
  if (!keypad || !isNew) return;
  keypad->SendMsg(this, UM_COMMAND, UISecondPasswordInputWnd::kChange);
  keypad->SendMsg(this, UM_COMMAND, kBtnOk, 1);
}
