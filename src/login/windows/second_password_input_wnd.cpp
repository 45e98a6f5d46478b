#include "login/windows/second_password_input_wnd.h"

#include <algorithm>

#include "app/messages.h"
#include "app/modes/mode_messages.h"
#include "base/clock.h"
#include "login/ask_login.h"
#include "login/login_boxes.h"
#include "login/second_pwd_random.h"
#include "login/shorthands.h"
#include "net/packet_builder.h"
#include "ui/controls/static_text.h"
#include "ui/interface_bitmap.h"
#include "ui/make_controls.h"
#include "ui/window_ref.h"

namespace {

enum Command { kNext = 174, kFirstDigit = 249, kReset = 259, kOtherOk = 260, kStopUsing = 374 };
constexpr int kNotTheSame = 1016, kWrongLength = 1887, kPurpose = 1905, kHowToEnter = 1906;  // messages

constexpr Point kKeyPlaces[] = {{219, 78},  {279, 78},  {339, 78},  {219, 138}, {279, 138}, {339, 138},
                                {219, 198}, {279, 198}, {339, 198}, {219, 258}, {279, 258}};
constexpr int kResetPlace = 10;

auto& State() { return CClientContext::GetInstance().m_charSelectData.secondPassword; }

}  // namespace

WindowSpec UISecondPasswordInputWnd::MakeSpec(WindowId id, UIWindow* (*make)()) {
  return {.id = id, .make = make, .size = {540, 365}, .place = PlaceKeypad, .afterMake = [](UIWindow* window) {
            static_cast<UISecondPasswordInputWnd*>(window)->CreateKeys(State().seed);
          }};
}

WindowSpec UISecondPasswordInputWnd::GetSpec() {
  return MakeSpec(kWndSecondPasswordInput, New<UISecondPasswordInputWnd>);
}

// ---- Keys ----

void UISecondPasswordInputWnd::CreateKeys(std::uint32_t seed) {
  RemoveAllChildren();
  m_digitOrder = CSecondPwdRandom(seed).Shuffle();
  MakeCommandButtons();
  const auto makeKey = [this](const std::string& name, int id, Point place) {
    return MakeButton(*this, {"basic_interface\\" + name, {"-a", "-b", "-c"}}, id, place.x, place.y);
  };
  for (std::size_t i = 0; i < m_keys.size(); ++i) {
    m_keys[i] = makeKey(std::to_string(m_digitOrder[i]), kFirstDigit + m_digitOrder[i], kKeyPlaces[i]);
  }
  makeKey("reset", kReset, kKeyPlaces[kResetPlace]);
  MakeChild<UIStaticText>(200, 30, 300, 15)->SetText(GetMsgString(kPurpose));
  MakeChild<UIStaticText>(200, 50, 320, 15)->SetText(GetMsgString(kHowToEnter));
}

void UISecondPasswordInputWnd::MakeCommandButtons() {
  struct Row {
    int id;
    const char *name, *disabled;
    int y;
  };
  constexpr Row kRows[] = {{kBtnOk, "btn_big_ok", "_b", 192},
                           {kChange, "btn_big_change", "_c", 220},
                           {kStopUsing, "btn_big_unused", "_c", 248},
                           {kNext, "btn_big_next", "_b", 192},
                           {kBtnCancel, "btn_big_cancel", "_b", 276}};
  for (const Row& row : kRows) {
    MakeButton(*this, row.name, row.id, 414, row.y)
        ->SetBitmapName(GetPicturePath(std::string(row.name) + row.disabled), UIBitmapButton::kDisabled);
  }
  ShowAcceptButton(State().mode == CharSelectData::kMustEnterPassword);
  if (State().mode == CharSelectData::kMustMakePassword || State().mode == CharSelectData::kMustMakePasswordAgain)
    GetButton(kChange)->SetDisable(true);
  GetButton(kStopUsing)->SetEnable(false);
}

UIBitmapButton* UISecondPasswordInputWnd::GetButton(int id) const {
  return static_cast<UIBitmapButton*>(*std::ranges::find(m_children, id, &UIWindow::m_id));
}

// The digits stay what they are; only their places change.
void UISecondPasswordInputWnd::ShuffleKeys() {
  const std::array<int, 10> order = CSecondPwdRandom(NowMs()).Shuffle();
  for (std::size_t i = 0; i < m_keys.size(); ++i) m_keys[i]->Move(kKeyPlaces[order[i]].x, kKeyPlaces[order[i]].y);
  Invalidate();
}

int UISecondPasswordInputWnd::IndexOfDigit(int digit) const {
  const auto found = std::ranges::find(m_digitOrder, digit);
  return found != m_digitOrder.end() ? static_cast<int>(found - m_digitOrder.begin()) : -1;
}

void UISecondPasswordInputWnd::DisableAll() {
  for (UIWindow* child : m_children) {
    if (auto* button = dynamic_cast<UIBitmapButton*>(child)) button->SetDisable(true);
  }
}

// ---- What they do ----

MsgArg UISecondPasswordInputWnd::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3,
                                         MsgArg val4) {
  if (message != UM_COMMAND) return UIFrameWnd::SendMsg(sender, message, val1, val2, val3, val4);
  switch (val1) {
    case kBtnOk:
    case kNext:
    case kOtherOk:
      Accept();
      break;
    case kReset:
      Reset();
      break;
    case kChange:
      BeginChange();
      break;
    case kStopUsing:
      if (IsComplete(kCode)) {
        SendCode(PACKET_CH_DROP_SECOND_PASSWORD, kCode);
      } else {
        Refuse(kWrongLength, kEnterCode);
      }
      break;
    case kBtnCancel:
      Quit();
      break;
    default:
      if (val1 >= kFirstDigit && val1 < kReset) PressDigit(static_cast<int>(val1) - kFirstDigit);
      break;
  }
  return 0;
}

void UISecondPasswordInputWnd::PressDigit(int digit) {
  if (++m_digitCount > kCodeLength) return ShowNotice(GetMsgString(kWrongLength));
  m_input[GetRow()] += std::to_string(IndexOfDigit(digit));
  ShuffleKeys();
}

void UISecondPasswordInputWnd::Reset() {
  SetMode(m_mode == kEnterCode ? kEnterCode : State().isCreating ? kEnterNewCode : kEnterOldCode);
  ShowAcceptButton(m_mode != kEnterOldCode);
  ShuffleKeys();
}

void UISecondPasswordInputWnd::SetMode(Mode mode) {
  const bool isTriedAgain = mode == m_mode && mode != kEnterCode;
  UIStorePasswordInputWnd::SetMode(mode);
  if (!isTriedAgain) ShowAcceptButton(mode == kConfirmCode);
  Invalidate();
}

// "OK" or "next" on one place; they do the same.
void UISecondPasswordInputWnd::ShowAcceptButton(bool isOk) {
  GetButton(kBtnOk)->SetEnable(isOk);
  GetButton(kNext)->SetEnable(!isOk);
}

void UISecondPasswordInputWnd::Accept() {
  const bool isSkipped = m_mode == kEnterOldCode && !IsOldCodeNeeded();
  if (!IsComplete(GetRow()) && !isSkipped) return Refuse(kWrongLength, m_mode);
  switch (m_mode) {
    case kEnterCode:
      return SendCurrentCode();
    case kEnterOldCode:
      return SetMode(kEnterNewCode);
    case kEnterNewCode:
      return SetMode(kConfirmCode);
    case kConfirmCode:
      return m_input[kConfirmation] == m_input[kNewCode] ? SendNewCode() : Refuse(kNotTheSame, kEnterNewCode);
  }
}

// The player reads why and tries again.
void UISecondPasswordInputWnd::Refuse(int message, Mode mode) {
  const WindowRef self(this);
  ShowNotice(GetMsgString(message));
  if (self) SetMode(mode);
}

void UISecondPasswordInputWnd::BeginChange() {
  constexpr int kChangeCode = 2;
  State().purpose = kChangeCode;
  m_changeFlag = true;
  SetMode(kEnterOldCode);
  GetButton(kChange)->SetDisable(true);
}

void UISecondPasswordInputWnd::SendCode(int packet, Row row) {
  PacketBuilder(packet).U32(State().accountId).Raw(m_input[row]).Send();
  DisableAll();
}

void UISecondPasswordInputWnd::SendNewCode() {
  PacketBuilder(PACKET_CH_MAKE_SECOND_PASSWORD)
      .U32(State().accountId)
      .Raw(m_input[kCode])
      .Raw(m_input[kConfirmation])
      .Send();
  DisableAll();
}

void UISecondPasswordInputWnd::Quit() {
  const WindowRef self(this);
  if (!AskYesNo(GetMsgString(kTextReallyQuit))) return;
  AskLogin(MM_QUIT);
  if (self) UIWindowMgr::GetInstance().DeferDelete(this);
}

// ---- Drawing ----

void UISecondPasswordInputWnd::OnDraw() {
  const int top = DrawTitleBar(true, GetMsgString(kTextSecurityCode));
  DrawBody(top, m_w, "유저인터페이스\\basic_interface\\2ndpassword_bg.bmp");
  DrawButtonBar(2);
  const bool isCreating = State().isCreating != 0, hasNewCode = isCreating || m_changeFlag;
  DrawRow(kCode, !isCreating, true);
  DrawRow(kNewCode, hasNewCode, isCreating || m_mode >= kEnterNewCode);
  DrawRow(kConfirmation, hasNewCode, m_mode == kConfirmCode);
}

// A row that is active is asked for; into an open one the player may type.
void UISecondPasswordInputWnd::DrawRow(Row row, bool isActive, bool isOpen) {
  constexpr ColorRef kBlack(0), kWhite(0xFFFFFF), kPale(0xF0F0F0), kGrey(0xE6E6E6);
  struct Look {
    int label, labelY, boxY, starY;
    ColorRef frame;
  };
  static constexpr Look kLooks[kRows] = {{1012, 76, 89, 91, ColorRef(0xFAC8AA)},
                                         {1013, 112, 127, 130, ColorRef(0xFAE6C8)},
                                         {1014, 152, 166, 168, ColorRef(0xFAE6C8)}};
  constexpr int kX = 414, kWidth = 100, kHeight = 16, kStarWidth = 5;
  const Look& look = kLooks[row];
  TextOutBold(kX, look.labelY, GetMsgString(look.label), isActive ? kGrey : kPale, isActive ? kBlack : kGrey, 0, 0, 12);
  DrawBox(kX, look.boxY, kWidth, kHeight, isActive ? look.frame : kGrey);
  if (isOpen) DrawBox(kX + 1, look.boxY + 1, kWidth - 2, kHeight - 2, kWhite);
  for (int i = 0; i < static_cast<int>(m_input[row].size()); ++i) {
    TextOut(kX + 2 + kStarWidth * i, look.starY, "*", 0, 0, 12, kBlack);
  }
}
