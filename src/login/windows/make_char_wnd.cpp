#include "login/windows/make_char_wnd.h"

#include <algorithm>

#include "app/home_text.h"
#include "app/messages.h"
#include "data/client_context.h"
#include "login/ask_login.h"
#include "login/login_boxes.h"
#include "login/name_rules.h"
#include "login/windows/name_edit.h"
#include "ui/controls/scroll_bar.h"
#include "ui/frame_window.h"
#include "ui/interface_bitmap.h"
#include "ui/make_controls.h"
#include "ui/window_ref.h"

namespace {

constexpr int kTurnRight = 182, kTurnLeft = 183;  // buttons
constexpr int kHairStyles = 23, kHairColors = 8, kDirections = 8;

}  // namespace

WindowSpec UIMakeCharWnd::GetSpec() {
  return {.id = kWndMakeChar,
          .make = New<UIMakeCharWnd>,
          .size = {150, 286},
          .place = PlaceCentre,
          .flags = WindowSpec::kAlwaysNew | WindowSpec::kClosesItself};
}

void UIMakeCharWnd::OnCreate(int /*cx*/, int /*cy*/) {
  InitChar();
  m_nameEdit = NameEdit::Make(*this, 40, 142);
  CreateControls();
  m_enterId = kBtnOk;
}

// Begins as the last creation was left.
void UIMakeCharWnd::InitChar() {
  constexpr int kOldMaleHead = 13, kNewMaleHead = 14;
  const auto* last = FromMsgArg<const MakeCharInfo>(AskLogin(LM_GET_MAKECHAR_INFO));
  const MakeCharInfo start = last ? *last : MakeCharInfo();
  const bool isMale = CClientContext::GetInstance().GetSex() == 1;
  m_newChar.head = static_cast<std::int16_t>(isMale && start.head == kOldMaleHead ? kNewMaleHead : start.head);
  std::ranges::transform(start.attr, m_newChar.attr.begin(),
                         [](int value) { return static_cast<std::uint8_t>(value); });
  m_newChar.hp = m_newChar.maxHp = 100;
  m_newChar.sp = m_newChar.maxSp = 100;
  m_newChar.skillPoint = 1;
  m_newChar.slot = g_selectedSlot;
  m_preview.m_x = 70;
  m_preview.m_y = 123;
  m_preview.FillFromCharInfo(m_newChar);
}

void UIMakeCharWnd::CreateControls() {
  constexpr int kTurnLeftTip = 2174, kTurnRightTip = 2175;
  MakeButton(*this, "btn_ok", kBtnOk, 57, 262);
  MakeButton(*this, "btn_cancel", kBtnCancel, 104, 262);
  MakeButton(*this, {"scroll1left", kOnePicture}, kTurnLeft, 20, 80, GetMsgString(kTurnLeftTip));
  MakeButton(*this, {"scroll1right", kOnePicture}, kTurnRight, 110, 80, GetMsgString(kTurnRightTip));

  const auto addBar = [this](int y, int choices, int chosen) {
    auto* bar = new UIScrollBar;
    bar->Create(10, y, UIScrollBar::kHorizontal, 130);
    bar->SetRange(choices - 1, 1, choices);
    bar->SetPos(std::max(chosen - 1, 0));
    AddChild(bar);
    return bar;
  };
  m_hairStyleBar = addBar(190, kHairStyles, m_newChar.head);
  m_hairColorBar = addBar(230, kHairColors, m_newChar.headPalette);
}

void UIMakeCharWnd::OnDraw() {
  DrawBitmap(0, kTitleBarHeight, GetInterfaceBitmap("유저인터페이스\\login_interface\\win_make2.bmp"), false);
  DrawTitleBar(true, HomeText("케릭터 만들기", "Create a Character"));
  DrawButtonBar(2);
  m_preview.DrawBare(*this);
}

MsgArg UIMakeCharWnd::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  switch (message) {
    case UM_ENTER:
      return SendMsg(this, UM_COMMAND, m_enterId);
    case UM_COMMAND:
      if (val1 == kBtnOk) TryName();
      if (val1 == kTurnRight) Turn(-1);
      if (val1 == kTurnLeft) Turn(1);
      if (val1 == kBtnCancel) {
        UIWindowMgr::GetInstance().DeferDelete(this);
        AskLogin(LM_COMMAND, kBackToCharacters);
      }
      return 0;
    case UM_HSCROLL:
    case UM_PAGELEFT:
    case UM_PAGERIGHT: {
      UIScrollBar& bar = sender == m_hairColorBar ? *m_hairColorBar : *m_hairStyleBar;
      const int steps = message == UM_HSCROLL ? static_cast<int>(val1) : message == UM_PAGELEFT ? -1 : 1;
      return ScrollTo(bar, bar.GetPos() + steps);
    }
    default:
      return UIWindow::SendMsg(sender, message, val1, val2, val3, val4);
  }
}

// ---- Its look ----

void UIMakeCharWnd::Turn(int step) {
  const int direction = (m_preview.m_action - m_preview.m_baseAction + step + kDirections) % kDirections;
  m_preview.m_action = m_preview.m_baseAction + direction;
  Invalidate();
}

int UIMakeCharWnd::ScrollTo(UIScrollBar& bar, int pos) {
  const int before = bar.GetPos();
  bar.SetPos(std::clamp(pos, 0, bar.m_range));
  const int number = bar.GetPos() + 1;
  if (&bar == m_hairColorBar) {
    m_newChar.headPalette = static_cast<std::int16_t>(number);
    m_preview.SetHeadPalette(m_newChar.head, number);
  } else {
    m_newChar.head = static_cast<std::int16_t>(m_preview.SetHead(number));
  }
  bar.Invalidate();
  Invalidate();
  return bar.GetPos() - before;
}

// ---- Its name ----

void UIMakeCharWnd::TryName() {
  const WindowRef self(this);
  const std::string name = m_nameEdit->GetText();
  if (static_cast<int>(name.size()) < kShortestCharName) {
    ShowNotice(GetMsgString(kTextNameTooShort));
  } else if (PassesNameRules(name, true) && self) {
    if (!TakeName(name)) return;
    AskLogin(LM_MAKE_CHAR);
    UIWindowMgr::GetInstance().DeferDelete(this);
  }
  if (self) KeepInput(name);
}

bool UIMakeCharWnd::TakeName(const std::string& name) {
  if (static_cast<int>(name.size()) >= kCharNameSize) {
    const WindowRef self(this);
    ShowNotice(GetMsgString(kTextNameTooLong));
    if (self) m_nameEdit->SetText("");
    return false;
  }
  m_newChar.name = name;
  g_newCharInfo = m_newChar;
  return !IsStaffName(name);
}

// The next creation goes on from here.
void UIMakeCharWnd::KeepInput(const std::string& name) {
  AskLogin(LM_SET_CHAR_NAME, ToMsgArg(name.c_str()));
  MakeCharInfo info;
  std::ranges::copy(m_newChar.attr, info.attr.begin());
  info.headPalette = m_newChar.headPalette;
  info.head = m_newChar.head;
  AskLogin(LM_SET_MAKECHAR_INFO, ToMsgArg(&info));
}
