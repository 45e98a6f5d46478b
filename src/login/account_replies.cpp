// What the account server says, and the notices that any server may send.
#include <algorithm>
#include <ctime>

#include "app/client_info.h"
#include "app/messages.h"
#include "app/shut_down_schedule.h"
#include "app/site_config.h"
#include "app/time_scheduler.h"
#include "base/clock.h"
#include "base/errors.h"
#include "base/text.h"
#include "data/client_context.h"
#include "game/chat/command_switches.h"
#include "login/login_boxes.h"
#include "login/login_mode.h"
#include "login/registration_page.h"
#include "login/reply.h"
#include "login/shorthands.h"
#include "net/connection.h"
#include "net/packet_builder.h"
#include "platform/process.h"

namespace {

void OnAccepted(CLoginMode& mode, ByteReader packet) {
  constexpr int kLoggedIn = 940;
  CClientContext& context = Context();
  mode.m_password.clear();
  context.m_loginTime = NowMs();
  context.m_loginText = GetMsgString(kLoggedIn);
  context.m_loginId1 = packet.U32();
  context.m_accountId = packet.U32();
  context.m_loginId2 = packet.U32();
  context.m_lastLoginIp = packet.U32();
  context.m_lastLoginTime = packet.Text(26);
  const int sex = packet.U8();
  mode.SetSex(sex >= 10 ? sex - 10 : sex);
  ResetNameDisplay();
  mode.m_serverList.resize(std::min<std::size_t>(packet.Left() / ServerEntry::kSize, ServerEntry::kMost));
  for (ServerEntry& server : mode.m_serverList) server.Read(packet);
  mode.Disconnect();
  mode.GoTo(kStateServerList);
}

// ---- Refusals: they end the program ----

struct Refusal {
  int first, last;  // codes
  int message;      // of the first code; the others' follow unless they share it
  enum Form { kPlain, kWithText, kShared } form = kPlain;
};
constexpr Refusal kRefusals[] = {
    {0, 0, 6},
    {1, 1, 267},
    {2, 2, 8},
    {4, 4, 266},
    {5, 5, 310},
    {6, 6, 449, Refusal::kWithText},
    {7, 7, 439},
    {8, 8, 681},
    {9, 15, 703},
    {18, 18, 1381},
    {19, 20, 1751},
    {21, 21, 1786},
    {99, 99, 368},
    {100, 101, 809, Refusal::kWithText},
    {102, 102, 811},
    {103, 104, 859},
    {105, 105, 1372},
    {106, 106, 1293},
    {108, 109, 1393},
    {5011, 5011, 1839},
    {5012, 5012, 823, Refusal::kWithText},
    {5013, 5013, 1789},
    {5014, 5014, 1838},
    {5015, 5015, 1840},
    {5016, 5016, 1838},
    {5017, 5017, 1841},
    {5021, 5021, 1838},
    {5050, 5050, 1830},
    {5051, 5051, 5},
    {5052, 5053, 1838, Refusal::kShared},
    {5054, 5054, 1789},
    {5055, 5061, 1838, Refusal::kShared},
    {5062, 5062, 266},
};

std::string GetRefusalText(int code, const std::string& text) {
  const auto row = std::ranges::find_if(kRefusals, [=](const Refusal& r) { return code >= r.first && code <= r.last; });
  if (row == std::end(kRefusals)) return GetMsgString(kTextRequestRejected);
  const int message = row->message + (row->form == Refusal::kShared ? 0 : code - row->first);
  return row->form == Refusal::kWithText ? FormatMsg(message, text) : GetMsgString(message);
}

void Refuse(CLoginMode& mode, int code, const std::string& text) {
  constexpr int kChangePassword = 16, kBanned = 17, kStaysConnected = 18, kWebPage = 110;
  if (code != kStaysConnected) mode.Disconnect();
  mode.m_isEnding = true;
  if (code == kChangePassword) {
    if (g_serviceType == kServiceKorea && Confirm("비밀 번호 변경 후, 다시 접속 해주시기 바랍니다.")) {
      platform::OpenWebPage(SiteConfig::GetInstance().GetText("password_page"));
    }
    return mode.EndProgram({});
  }
  if (code == kBanned) {
    AskYesNo(FormatMsg(kTextLoginRefusedLeaveGame, text));
    return mode.EndProgram({});
  }
  if (code == kWebPage) {
    if (Confirm(GetMsgString(kTextVisitPageBeforeLogin))) platform::OpenWebPage(GetMsgString(kTextAccountPage));
    return mode.EndProgram({});
  }
  mode.EndProgram(GetRefusalText(code, text) + FormatToString("(%d)", code));
}

void OnRefused(CLoginMode& mode, ByteReader packet) {
  const int code = packet.U8();
  Refuse(mode, code, packet.Text(20));
}

void OnRefusedByNumber(CLoginMode& mode, ByteReader packet) {
  const int code = packet.I32();
  Refuse(mode, code, packet.Text(20));
}

constexpr CodeMessage kEndings[] = {
    {0, 3},      {1, 4},      {2, 5},      {3, 241},    {4, 264},    {5, 305},    {7, 439},    {8, 440},
    {9, 529},    {10, 530},   {11, 575},   {12, 576},   {13, 577},   {14, 578},   {16, 606},   {17, 607},
    {18, 678},   {100, 1123}, {101, 1178}, {102, 1179}, {103, 1309}, {104, 1310}, {105, 1311}, {107, 1582},
    {108, 1582}, {109, 1583}, {110, 1589}, {113, 2021}, {114, 2344},
};

void OnEnded(CLoginMode& mode, ByteReader packet) {
  constexpr int kUnpaid = 6, kClosed = 3;
  const int reason = packet.U8();
  mode.Disconnect();
  mode.m_isEnding = true;
  if (reason == kUnpaid) {
    if (AskYesNo(GetMsgString(kTextOpenRegistrationPage))) OpenRegistrationPage();
    return mode.EndProgram({});
  }
  mode.EndProgram(FormatToString("%s(%d)", GetMsgString(FindMessage(kEndings, reason, kClosed)), reason));
}

// ---- Notices ----

void OnPasswordKey(CLoginMode& mode, ByteReader packet) {
  const ByteSpan key = packet.Rest();
  mode.SendDigestLogin({reinterpret_cast<const char*>(key.data()), key.size()});
}

void OnMessage(CLoginMode& mode, ByteReader packet) {
  mode.SendMsg(LM_RETURN_TO_LOGIN);
  Confirm(packet.Text(packet.Left()));
}

void OnBlockedChars(CLoginMode&, ByteReader packet) {
  constexpr int kEntrySize = 24, kDateLength = 20;
  auto& blocked = Context().m_charSelectData.blocked;
  blocked.resize(packet.Left() / kEntrySize);
  for (BlockedCharacter& character : blocked) character = {packet.U32(), packet.Text(kDateLength)};
}

// How long the account may still play: minutes of its fare and of its hours, or codes.
std::string GetTimeText(std::uint32_t days, std::uint32_t hours) {
  if (days == hours) {
    switch (static_cast<std::int32_t>(days)) {
      case -1:
        return GetMsgString(kTextTimeLeftUnknown);
      case -2:
        return GetMsgString(kTextNoTimeLimit) + std::string("\n");
      case -3:
        return GetMsgString(kTextNeedsNoPaidTime);
      case 0:
        return "\n";
    }
  }
  const auto formatDays = [=](int message) { return FormatMsg(message, days / 1440, days / 60 % 24, days % 60); };
  if (hours == 0) return GetMsgString(kTextPaidByDay) + ('\n' + formatDays(kTextDaysLeft));
  if (days == 0) return GetMsgString(kTextPaidByHour) + ('\n' + FormatMsg(kTextHoursLeft, hours / 60, hours % 60));
  return FormatMsg(kTextDaysAndHoursLeft, days / 1440, days / 60 % 24, days % 60, hours / 60, hours % 60);
}

// The player has time to read it.
void OnAccountTime(CLoginMode& mode, ByteReader packet) {
  constexpr std::uint32_t kReadingTime = 90000;
  const std::uint32_t days = packet.U32(), hours = packet.U32();
  mode.m_stateStartTime = NowMs() + kReadingTime;
  Confirm(GetTimeText(days, hours));
}

void OnQuestion(CLoginMode& mode, ByteReader) {
  if (AskYesNo(GetMsgString(kTextServerAsksToConfirm))) {
    PacketBuilder(PACKET_CA_QUESTION_ANSWER).U8(1).Send();
  } else {
    mode.ReturnToLogin();
  }
}

void OnShutDownNotice(CLoginMode&, ByteReader packet) {
  const CTimeValue end(packet.U32()), start(packet.U32());
  Confirm(FormatMsg(kTextGameWillCloseAt, end.GetYear(), end.GetMonth(), end.GetDay(), end.GetHour(), end.GetMinute(),
                    end.GetSecond()));
  auto schedule = std::make_unique<CPartialShutDownSchedule>(start.Get(), 3600, CSchedule::kRegular);
  schedule->Init(end, start);
  if (CTimeScheduler* scheduler = CTimeScheduler::GetInstance()) scheduler->AddSchedule(std::move(schedule));
}

void OnNoticeByCode(CLoginMode& mode, ByteReader packet) {
  constexpr CodeMessage kNotices[] = {{0, 1350}, {1, 1351}, {2, 1352}, {3, 1353}, {4, 1354}, {5, 1364}};
  if (const int message = FindMessage(kNotices, packet.U8(), 0)) ShowNotice(GetMsgString(message));
  mode.GoTo(CQrvConnection::GetInstance().IsOpen() ? kStateSelectChar : kStateLogin);
}

constexpr Reply kAccountReplies[] = {
    {0x0069, OnAccepted},
    {0x006A, OnRefused},
    {0x083E, OnRefusedByNumber},
    {0x0081, OnEnded},
    {0x01B5, OnAccountTime},
    {0x01BE, OnQuestion},
    {0x01C7, [](CLoginMode&, ByteReader) { ShowErrorMessage("No Packet Encryption !!!"); }},
    {0x01DC, OnPasswordKey},
    {0x01F1, OnMessage},
    {0x020D, OnBlockedChars},
    {0x023D, [](CLoginMode&, ByteReader) { ShowNotice(GetMsgString(kTextCantLetYouIn)); }},
    {0x02CA, OnNoticeByCode},
    {0x0986, OnShutDownNotice},
};

}  // namespace

std::span<const Reply> GetAccountReplies() { return kAccountReplies; }
