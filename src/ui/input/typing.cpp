// What a player types goes where he means it. The caret is in the last of his fields that can be seen: when a window
// goes, it returns to where he was before. Enter means the line there, if he has begun one, else whoever waits for an
// answer. But where somebody else has taken the window away, he can't know yet: what he types then is for nobody, until
// he has paused.
#include <algorithm>
#include <ranges>

#include "app/client_info.h"
#include "app/language/language.h"
#include "base/clock.h"
#include "base/keys.h"
#include "data/client_context.h"
#include "game/game_mode.h"
#include "ui/chat_wnd.h"
#include "ui/controls/scroll_bar.h"
#include "ui/edits/chat_edit_ctrl.h"
#include "ui/frame_window.h"
#include "ui/lists/list_box.h"
#include "ui/window_mgr.h"

namespace {

constexpr std::uint32_t kPause = 1000, kGlance = 300;  // to see that a window has gone, or what lies over it

// What is parked beyond its window's edge isn't.
bool IsSeen(const UIWindow& control) {
  const UIWindow* parent = control.m_parent;
  const bool isInside = !parent || Rect{0, 0, parent->m_w, parent->m_h}.Contains(control.m_x, control.m_y);
  return control.m_show && isInside && (!parent || IsSeen(*parent));
}

// A blank is no line: he may have meant to go on in a talk with it.
bool HasWords(UIWindow* edit) {
  auto* line = dynamic_cast<UIEditCtrl*>(edit);
  return line && line->GetText().find_first_not_of(' ') != std::string::npos;
}

// Nobody hears him there.
bool IsBetweenMaps() {
  const CGameMode* game = GetGameMode();
  return UIWindowMgr::GetInstance().GetWindow(kWndLoading) || (game && game->m_zoneChangeTime);
}

}  // namespace

// ---- Where he is ----

bool UIWindowMgr::CanTypeIn(UIWindow* edit) const {
  return edit && edit->CanFocus() && IsSeen(*edit) && !IsGoing(edit->GetRoot());
}

UIWindowMgr::Field* UIWindowMgr::FindField() {
  const auto last = std::ranges::find_if(m_fields | std::views::reverse,
                                         [this](const Field& field) { return CanTypeIn(*field.edit); });
  return last == m_fields.rend() ? nullptr : &*last;
}

// Under a box it waits.
void UIWindowMgr::KeepCaret() {
  const Field* field = FindField();
  UIWindow* edit = field && IsInModalWnd(*field->edit) ? *field->edit : nullptr;
  if (edit == m_focusEdit) return;
  const auto* line = dynamic_cast<UIEditCtrl*>(edit);
  const int anchor = line ? line->m_anchor : 0, caret = line ? line->m_caret : 0;
  BindCaret(edit);
  if (line && GetLanguage()) GetLanguage()->SetSelection(anchor, caret);
}

// Without an edit he is nowhere, until he types. The old edit is told also when it keeps the focus. A window that the
// server opens takes it from nobody who is typing.
void UIWindowMgr::SetFocusEdit(UIWindow* edit) {
  const Field* from = FindField();
  const bool isElsewhere = !from || !edit || edit->GetRoot() != (*from->edit)->GetRoot();
  if (m_isServersTurn && edit && isElsewhere && IsCaretHeld()) return;
  const bool isAtWork = !isElsewhere && from->isAtWork;  // the next field of a form
  if (isElsewhere) KeepBegunLines();
  std::erase_if(m_fields, [=](const Field& field) { return !edit || !*field.edit || *field.edit == edit; });
  if (edit) {
    RememberChat();
    m_fields.push_back({GetPlaceOf(edit), isAtWork});
  }
  BindCaret(edit);
}

// Who was nowhere comes back to the chat's line, and so does who was at the name beside it.
void UIWindowMgr::RememberChat() {
  const auto* chat = Get<UIChatWnd>(kWndNewChat);
  if (!chat) return;
  const auto line = GetPlaceOf(chat->GetInputEdit());
  if (m_fields.empty()) m_fields.push_back({line});
  for (Field& field : m_fields) {
    if (*field.edit == chat->GetWhisperNameBox()) field.edit = line;
  }
}

// He has done with what he has written there, and it stays.
void UIWindowMgr::LeaveWindow(const UIWindow& window) {
  std::erase_if(m_fields, [&](const Field& field) { return *field.edit && (*field.edit)->GetRoot() == &window; });
  KeepCaret();
}

// For what nobody has asked for, a stranger's whisper say: only from the chat's empty line, and if that speaks to all.
// Where it is put away, letters are hot keys, of which it robs no fighter.
void UIWindowMgr::OfferFocus(UIWindow* edit) {
  const auto* chat = Get<UIChatWnd>(kWndNewChat);
  const Field* field = FindField();
  const bool isInLine = chat && (m_fields.empty() || (field && *field->edit == chat->GetInputEdit()));
  const bool isForAll = isInLine && chat->GetInputEdit()->GetTextSize() == 0 &&
                        chat->GetWhisperNameBox()->GetTextSize() == 0 &&
                        CClientContext::GetInstance().GetHearers() == CClientContext::kChatToAll;
  const bool isFree = isForAll && !m_inputLineToggle && !m_modalWnd && !IsCaretHeld();
  if (isFree || !m_isServersTurn) SetFocusEdit(edit);
}

// ---- What he is at ----

void UIWindowMgr::StayInField() {
  Field* field = FindField();
  if (!field) return;
  field->isAtWork = true;
  std::rotate(field, field + 1, m_fields.data() + m_fields.size());  // one that comes back doesn't take him away
}

// Whatever is written there already, he goes on with it.
void UIWindowMgr::ClickIntoEdit(UIWindow* edit) {
  SetFocusEdit(edit);
  StayInField();
}

// He goes to another window, and comes back to these. An empty one doesn't take the caret from whom he talks to next.
void UIWindowMgr::KeepBegunLines() {
  for (Field& field : m_fields) field.isAtWork = IsBegun(field);
}

// With the mouse or a hot key: a letter may be left in the chat, a search in its form. While a box or a question is
// open, not just a list, he turns to nobody else, nor while he has hidden all.
void UIWindowMgr::TurnTo(const UIWindow* window) {
  if (m_modalWnd || !FindField()) return;
  KeepBegunLines();
  const UIWindow* question = FindWaitingWnd(nullptr);
  if (question && question != window && question->m_id != kWndComboBox) return;
  for (Field& field : m_fields) field.isAtWork = false;
}

// Who goes to write elsewhere comes back to his line. Behind the words of the talk may stand a person. A click on a
// friend's words is for the line there, unless he is in the middle of another, or letters are hot keys.
void UIWindowMgr::OnPress(UIWindow* hit, bool isPrimary) {
  const UIWindow* pressed = hit && !hit->IsPassThrough() ? hit->GetRoot() : nullptr;
  const bool isLine = hit && hit->CanFocus(), isInTalk = IsTalk(m_focusEdit);
  if (isLine || !IsWordCut()) m_word.window = nullptr;  // who only walks on, or heals himself, hasn't looked yet
  if (isLine) return;
  if (pressed && m_focusEdit && pressed == m_focusEdit->GetRoot()) return StayInField();
  const bool isInMidLine = IsTyping() || (isInTalk && HasWords(m_focusEdit));
  TurnTo(pressed);
  const auto* bar = dynamic_cast<UIScrollBar*>(hit);
  const auto* words = dynamic_cast<UIListBox*>(bar && bar->m_range == 0 ? bar->m_parent : hit);
  const bool isAnswer = words && isPrimary && !isInMidLine && !m_modalWnd && (m_chatInputShown || isInTalk);
  if (isAnswer) GoOnIn(FindTalkLine(*hit->GetRoot()));
}

// With a friend or in a room, in a window of its own.
bool UIWindowMgr::IsTalk(UIWindow* edit) const {
  return dynamic_cast<UIChatEditCtrl*>(edit) && edit->GetRoot() != GetWindow(kWndNewChat);
}

UIWindow* UIWindowMgr::FindTalkLine(const UIWindow& window) const {
  const auto line = std::ranges::find_if(window.m_children, [this](UIWindow* child) { return IsTalk(child); });
  return line == window.m_children.end() ? nullptr : *line;
}

// What a window offers when it opens isn't begun yet. Beside the chat's line stands to whom it goes.
bool UIWindowMgr::IsBegun(const Field& field) const {
  const auto* chat = Get<UIChatWnd>(kWndNewChat);
  const bool isAtName = chat && *field.edit == chat->GetWhisperNameBox();
  return field.isAtWork && (HasWords(*field.edit) || (isAtName && HasWords(chat->GetInputEdit())));
}

bool UIWindowMgr::IsTyping() {
  const Field* field = FindField();
  return field && IsBegun(*field);
}

// Also what he was about to say when he turned aside for a moment, to answer a whisper say. What he has left in a form,
// the guide's search say, holds back no answer.
const UIWindow* UIWindowMgr::FindBegunWnd() const {
  const auto last = std::ranges::find_if(m_fields | std::views::reverse, [this](const Field& field) {
    const bool isMeant = *field.edit == m_focusEdit || dynamic_cast<UIChatEditCtrl*>(*field.edit);
    return isMeant && CanTypeIn(*field.edit) && IsBegun(field);
  });
  return last == m_fields.rend() ? nullptr : (*last->edit)->GetRoot();
}

// By a line, or between two: the next field of a form, the next words of a talk. In the chat only for a moment.
bool UIWindowMgr::IsCaretHeld() {
  const Field* field = FindField();
  if (!field || !field->isAtWork) return false;
  const bool isChat = (*field->edit)->GetRoot() == GetWindow(kWndNewChat);
  return !isChat || IsTyping() || ElapsedMs(m_word.time) < kPause;
}

// ---- Letters and keys ----

// Somebody else has closed the window in which he was typing, or laid a box over it, and he can't know yet.
bool UIWindowMgr::IsWordCut() const {
  return m_word.window && (!m_focusEdit || m_focusEdit->GetRoot() != *m_word.window);
}

// Somebody else takes this window away, or a new map all but the chat. If he talks there, also under a box, what he
// says next is for nobody else.
void UIWindowMgr::CutTalk(const UIWindow* window) {
  if (!window) m_word.cutShown.reset();
  const Field* field = FindField();
  if (field && !dynamic_cast<UIChatEditCtrl*>(*field->edit)) return;
  UIWindow* talk = field ? (*field->edit)->GetRoot() : nullptr;
  if (!talk || talk == GetWindow(kWndNewChat)) talk = GetWindow(kWndChatRoom);  // it hears the chat's line too
  const auto* frame = dynamic_cast<UIFrameWnd*>(talk);
  if (frame && !frame->m_isAnswered && (!window || window == talk)) m_word.window = GetPlaceOf(talk);
}

// Where Enter opens the chat's line, letters are hot keys again, unless he had begun a line there.
void UIWindowMgr::LeaveTalk() {
  SetFocusEdit(nullptr);
  auto* chat = Get<UIChatWnd>(kWndNewChat);
  if (!chat || !m_chatInputShown) return;
  chat->GetInputEdit()->GetTextSize() == 0 ? chat->ToggleInputLine() : FocusChatEdit();
}

// Once a frame, before it is shown: what he has typed blindly while a map was loading comes after the first.
void UIWindowMgr::EndCutWord() {
  if (!IsWordCut() || IsBetweenMaps()) {
    m_word.cutShown.reset();
  } else if (!m_word.cutShown) {
    m_word.cutShown = NowMs();
  } else if (ElapsedMs(*m_word.cutShown) >= (*m_word.window ? kGlance : kPause) && ElapsedMs(m_word.time) >= kPause) {
    m_word.window = nullptr;
  }
}

// The rest of a word that was cut short goes nowhere, until he pauses. Who writes where no caret is means the chat: its
// line goes on, or begins.
bool UIWindowMgr::TakeLetter() {
  KeepCaret();
  m_word.time = NowMs();
  if (IsWordCut()) return false;
  if (!m_focusEdit && !m_modalWnd && !GetWindow(kWndHotKey)) FocusChatEdit();
  m_word.window = GetPlaceOf(m_focusEdit ? m_focusEdit->GetRoot() : m_modalWnd);
  if (!m_focusEdit) return true;
  StayInField();
  DeleteWindow(kWndComboBox);  // a list that was only looked at
  return true;
}

// The Enter or Tab that belongs to a word that was cut short would answer whatever lies there now. Between two maps a
// line may only begin: nobody hears it.
bool UIWindowMgr::TakeCommandKey(int key) {
  KeepCaret();
  const bool isCut = IsWordCut();
  if (key == kKeyEsc || (key == kKeyEnter && (!isCut || m_modalWnd))) m_word.window = nullptr;
  const bool isBroughtBack = key == kKeyUp && !FindWaitingWnd(nullptr);  // an earlier line
  if ((key == kKeyTab || isBroughtBack) && !isCut && m_focusEdit) StayInField();
  if (key != kKeyEnter) return !isCut || key != kKeyTab;
  m_word.time = NowMs();
  if (m_focusEdit) FindField()->isAtWork = IsTyping();  // without a line it answers something else
  return !isCut && !(m_chatInputShown && IsBetweenMaps());
}
