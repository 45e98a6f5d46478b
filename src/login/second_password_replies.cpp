// What the character server says about the second password and its keypads.
#include <algorithm>

#include "app/messages.h"
#include "data/client_context.h"
#include "login/login_boxes.h"
#include "login/login_mode.h"
#include "login/reply.h"
#include "login/shorthands.h"
#include "login/windows/select_char_wnd.h"
#include "ui/window_mgr.h"

namespace {

auto& Password() { return CClientContext::GetInstance().m_charSelectData.secondPassword; }

// ---- Whether one is asked for ----

struct PasswordState {
  int state;  // the server's word
  CharSelectData::PasswordMode mode;
};
constexpr PasswordState kStates[] = {{0, CharSelectData::kNoPassword},
                                     {1, CharSelectData::kMustEnterPassword},
                                     {2, CharSelectData::kMustMakePassword},
                                     {3, CharSelectData::kMustChangePassword},
                                     {4, CharSelectData::kMustMakePasswordAgain},
                                     {7, CharSelectData::kPasswordIsOff}};

void OnWrong(CLoginMode& mode) {
  constexpr int kTries = 3;
  const int left = kTries - ++mode.m_secondPwdFailCount;
  if (left > 0) return ShowNotice(FormatMsg(kTextWrongCodeTriesLeft, left));
  mode.EndProgram(GetMsgString(kTextWrongCodeThreeTimes));
}

void OnPasswordState(CLoginMode& mode, ByteReader packet) {
  constexpr int kNone = 0, kAsked = 1, kIsOff = 7, kWrong = 8;
  constexpr CodeMessage kRefusals[] = {{5, 1896}, {6, 1897}};
  const std::uint32_t seed = packet.U32(), accountId = packet.U32();
  const int state = packet.U16();
  auto& password = Password();
  password.seed = seed;
  const int refusal = FindMessage(kRefusals, state, 0);
  const auto row = std::ranges::find(kStates, state, &PasswordState::state);
  if (row != std::end(kStates)) {
    password.mode = row->mode;
    if (state != kNone && state != kIsOff) password.accountId = accountId;
    if (state == kAsked) mode.m_secondPwdFailCount = 0;
  } else if (!refusal && state != kWrong) {
    return;
  }
  if (state == kNone || refusal || state == kWrong) Windows().DeleteWindow(kWndSecondPasswordInput);
  mode.GoTo(kStateSelectChar);
  if (refusal) ShowNotice(GetMsgString(refusal));
  if (state == kWrong) OnWrong(mode);
}

// ---- What became of a request ----

struct KeypadResult {
  int packet, result;
  WindowId keypad;
  int message;
};
constexpr KeypadResult kResults[] = {
    {0x08BB, 0, kWndSecondPasswordEdit, 1889},  {0x08BB, 1, kWndSecondPasswordEdit, 1898},
    {0x08BB, 2, kWndSecondPasswordEdit, 1896},  {0x08BB, 3, kWndSecondPasswordEdit, 1897},
    {0x08BB, 4, kWndSecondPasswordEdit, 1893},  {0x08BD, 0, kWndSecondPasswordEdit, 1890},
    {0x08BD, 1, kWndSecondPasswordEdit, 1894},  {0x08BF, 0, kWndSecondPasswordInput, 1891},
    {0x08BF, 1, kWndSecondPasswordInput, 1895}, {0x08BF, 2, kWndSecondPasswordInput, 1896},
    {0x08BF, 3, kWndSecondPasswordInput, 1897}, {0x08C4, 0, kWndSecondPasswordInput, 1901},
    {0x08C4, 1, kWndSecondPasswordInput, 1902}, {0x08C6, 0, kWndSecondPasswordInput, 1903},
    {0x08C6, 1, kWndSecondPasswordInput, 1904},
};

// Closes the keypad and tells the player. What failed can be tried again from the characters; what is done isn't asked
// for again.
int ShowResult(CLoginMode& mode, int id, int result) {
  if (result == 0) Password().mode = id == 0x08C4 ? CharSelectData::kPasswordIsOff : CharSelectData::kNoPassword;
  for (const KeypadResult& row : kResults) {
    if (row.packet != id || row.result != result) continue;
    Windows().DeleteWindow(row.keypad);
    if (result != 0) mode.GoTo(kStateSelectChar);
    ShowNotice(GetMsgString(row.message));
  }
  return result;
}

template <int id>
void OnResult(CLoginMode& mode, ByteReader packet) {
  const int result = packet.U16();
  Password().seed = packet.U32();
  ShowResult(mode, id, result);
}

void OnSwitchedOff(CLoginMode& mode, ByteReader packet) {
  const int result = packet.U16();
  Password().seed = packet.U32();
  if (ShowResult(mode, 0x08C4, result) != 0) return;
  if (auto* window = Windows().Get<UISelectCharWnd>(kWndSelectChar)) window->ShowButton(UISelectCharWnd::kUsePassword);
}

void OnSwitchedOn(CLoginMode& mode, ByteReader packet) {
  if (ShowResult(mode, 0x08C6, packet.U16()) != 0) return;
  if (auto* window = Windows().Get<UISelectCharWnd>(kWndSelectChar)) window->HideButton(UISelectCharWnd::kUsePassword);
}

constexpr Reply kSecondPasswordReplies[] = {
    {0x08B9, OnPasswordState},  {0x08BB, OnResult<0x08BB>}, {0x08BD, OnResult<0x08BD>},
    {0x08BF, OnResult<0x08BF>}, {0x08C4, OnSwitchedOff},    {0x08C6, OnSwitchedOn},
};

}  // namespace

std::span<const Reply> GetSecondPasswordReplies() { return kSecondPasswordReplies; }
