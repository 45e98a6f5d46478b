// What the character server and the zone server say.
#include <algorithm>
#include <vector>

#include "app/client_info.h"
#include "app/messages.h"
#include "base/text.h"
#include "data/client_context.h"
#include "login/login_boxes.h"
#include "login/login_mode.h"
#include "login/ping_log.h"
#include "login/reply.h"
#include "login/shorthands.h"
#include "login/windows/select_char_wnd.h"
#include "net/connection.h"
#include "net/packet_builder.h"
#include "ui/control_id.h"
#include "ui/window_mgr.h"

namespace {

constexpr int kRename = UISelectCharWnd::kRename, kRenamed = UISelectCharWnd::kRenamed;
constexpr std::size_t kBillingSize = 20;

void TellSelectChar(int command) { UIWindowMgr::GetInstance().Tell(kWndSelectChar, UM_COMMAND, command); }

std::vector<CHARACTER_INFO> ReadChars(ByteReader& packet) {
  std::vector<CHARACTER_INFO> chars(packet.Left() / CHARACTER_INFO::kSize);
  for (CHARACTER_INFO& info : chars) info.Read(packet);
  return chars;
}

// The values come in network order.
void ReadBilling(CLoginMode& mode, ByteReader packet) {
  packet.Skip(1);
  const auto read = [&] { return __builtin_bswap32(packet.U32()); };
  const std::uint32_t code = read(), first = read(), second = read();
  mode.m_billingInfo = {code, first, second};
}

CHARACTER_INFO* FindById(CLoginMode& mode, std::uint32_t charId) {
  const auto found = std::ranges::find(mode.m_charList, charId, &CHARACTER_INFO::charId);
  return found == mode.m_charList.end() ? nullptr : &*found;
}

void RemoveSelectedChar(CLoginMode& mode) {
  std::erase_if(mode.m_charList, [](const CHARACTER_INFO& info) { return info.slot == g_selectedSlot; });
  Context().m_charSelectData.charCount = static_cast<int>(mode.m_charList.size());
}

// ---- Lists ----

void OnCharList(CLoginMode& mode, ByteReader packet) {
  CharSelectData& data = Context().m_charSelectData;
  const int slots = packet.U8(), firstPremium = packet.U8(), lastPremium = packet.U8();
  const ByteSpan billing = packet.Span(kBillingSize);
  if (!packet.Ok()) return;
  data.normalSlotCount = slots;
  data.firstPremiumSlot = firstPremium;
  data.lastPremiumSlot = lastPremium;
  ReadBilling(mode, ByteReader(billing));
  mode.SetChars(ReadChars(packet));
  if (packet.Left() > 0) {
    Confirm(FormatToString("CHARACTER_INFO size error!! character num : %d  CHARACTER_INFO size : %d",
                           mode.m_charList.size(), CHARACTER_INFO::kSize));
  }
}

void OnPlainCharList(CLoginMode& mode, ByteReader packet) {
  mode.SetChars(ReadChars(packet));
  mode.GoTo(kStateSelectChar);
}

// The records stand at the packet's end.
void OnMergedCharList(CLoginMode& mode, ByteReader packet) {
  const ByteSpan billing = packet.Span(kBillingSize);
  if (!packet.Ok()) return;
  ReadBilling(mode, ByteReader(billing));
  packet.Skip(packet.Left() % CHARACTER_INFO::kSize);
  mode.SetChars(ReadChars(packet));
  mode.GoTo(kStateMergedChars);
}

void OnZoneList(CLoginMode& mode, ByteReader packet) {
  constexpr int kNoZone = 1811;
  mode.GoTo(kStateSelectChar);
  if (packet.Left() % ZONE_ENTRY::kSize != 0) {
    return ShowNotice(FormatToString("mismatch MapState size(size = %d)", ZONE_ENTRY::kSize));
  }
  mode.m_zoneList.clear();
  for (int index = 0; packet.Left() > 0; ++index) {
    const bool isOpen = packet.U32() == 0;
    const std::string mapName = packet.Text(16);
    if (isOpen) mode.m_zoneList.push_back({index, mapName});
  }
  if (mode.m_zoneList.empty()) return ShowNotice(GetMsgString(kNoZone));
  mode.GoTo(kStateZoneList);
}

// ---- Requests that were refused ----

void OnServerRefused(CLoginMode& mode, ByteReader packet) {
  constexpr CodeMessage kReasons[] = {{1, 208}, {111, 1865}};
  mode.ReturnToLogin();
  Confirm(GetMsgString(FindMessage(kReasons, packet.U8(), kTextRequestRejected)));
}

void OnNotMade(CLoginMode& mode, ByteReader packet) {
  constexpr CodeMessage kReasons[] = {{0, 10}, {1, 298}, {2, 1272}, {3, 1355}, {11, 1363}, {12, 2018}};
  mode.GoTo(kStateSelectChar);
  ShowNotice(GetMsgString(FindMessage(kReasons, packet.U8(), 11)));
}

void OnNotDeleted(CLoginMode& mode, ByteReader packet) {
  const CodeMessage reasons[] = {{0, g_serviceType == kServiceKorea ? 303 : 301}, {1, 1356}, {2, 1928}};
  mode.GoTo(kStateSelectChar);
  ShowNotice(GetMsgString(FindMessage(reasons, packet.U8(), 12)));
}

void OnZoneRefused(CLoginMode& mode, ByteReader) {
  mode.ReturnToLogin();
  ShowNotice(GetMsgString(kTextRequestRejected));
}

// ---- Characters that change ----

void OnMade(CLoginMode& mode, ByteReader packet) {
  g_newCharInfo.Read(packet);
  std::vector<CHARACTER_INFO> chars = mode.m_charList;
  chars.push_back(g_newCharInfo);
  mode.SetChars(chars);
  mode.GoTo(kStateSelectChar);
}

void OnDeleted(CLoginMode& mode, ByteReader) {
  RemoveSelectedChar(mode);
  mode.GoTo(kStateSelectChar);
}

constexpr int kDone = 1;  // result

void SetDeletionTime(CLoginMode& mode, std::uint32_t charId, std::uint32_t time) {
  if (CHARACTER_INFO* info = FindById(mode, charId)) info->deletionTime = time;
  mode.GoTo(kStateSelectChar);
}

void OnDeletionReserved(CLoginMode& mode, ByteReader packet) {
  constexpr CodeMessage kReasons[] = {{3, 1817}, {4, 1818}, {5, 1819}};
  const std::uint32_t charId = packet.U32();
  const int result = packet.I32();
  if (result == kDone) return SetDeletionTime(mode, charId, packet.U32());
  if (result != 2) ShowNotice(GetMsgString(FindMessage(kReasons, result, kTextRefusedWithoutReason)));
}

void OnReservedDeleted(CLoginMode& mode, ByteReader packet) {
  constexpr CodeMessage kReasons[] = {{2, 1820}, {3, 1817}, {4, 1821}, {5, 1822}};
  packet.Skip(4);
  const int result = packet.I32();
  mode.GoTo(kStateSelectChar);
  if (result == kDone) {
    RemoveSelectedChar(mode);
  } else {
    ShowNotice(GetMsgString(FindMessage(kReasons, result, kTextRefusedWithoutReason)));
  }
}

void OnDeletionCancelled(CLoginMode& mode, ByteReader packet) {
  const std::uint32_t charId = packet.U32();
  const int result = packet.I32();
  if (result == kDone) return SetDeletionTime(mode, charId, 0);
  ShowNotice(GetMsgString(result == 2 ? kTextDeletionNotProcessed : kTextRefusedWithoutReason));
}

void OnMoved(CLoginMode& mode, ByteReader packet) {
  const int result = packet.U16();
  packet.Skip(2);
  if (result == 0 && packet.Ok()) {
    mode.SetChars(ReadChars(packet));
    mode.GoTo(kStateSelectChar);
  } else if (result == 1) {
    ShowNotice(GetMsgString(kTextCharacterNotMoved));
  }
}

// ---- New names ----

void OnRenamed(CLoginMode& mode, ByteReader packet) {
  CHARACTER_INFO renamed;
  renamed.Read(packet);
  CHARACTER_INFO* info = mode.FindChar(renamed.slot);
  if (!info || info->charId != Context().m_charSelectData.pendingRename.charId) return;
  *info = renamed;
  mode.GoTo(kStateSelectChar);
}

void OnRenameOffer(CLoginMode&, ByteReader packet) {
  const auto& rename = Context().m_charSelectData.pendingRename;
  const std::uint32_t charId = rename.charId;
  if (packet.U16() == 0) {
    if (Confirm(GetMsgString(kTextChooseOtherName))) TellSelectChar(kRename);
  } else if (AskYesNo(FormatMsg(kTextReallyRename, rename.name))) {
    PacketBuilder(PACKET_CH_RENAME_OFFER_ANSWER).U32(charId).Send();
  } else {
    TellSelectChar(kRename);
  }
}

// What the server says to a new name, and what follows once the player has read it: a command of the character select
// window, or the end of the window in which the name was typed.
struct RenameResult {
  int result, message, command;
};
constexpr int kCloseRename = 0;

void TellRenameResult(std::span<const RenameResult> rows, int result) {
  const auto row = std::ranges::find(rows, result, &RenameResult::result);
  if (row == rows.end()) return;
  const std::string text = GetMsgString(row->message);
  if (row->command == kRenamed) {
    ShowNotice(text);
  } else if (!Confirm(text)) {
    return;
  }
  if (row->command == kCloseRename) {
    UIWindowMgr::GetInstance().DeleteWindow(kWndChangeName);
  } else {
    TellSelectChar(row->command);
  }
}

void OnOfferedRenameResult(CLoginMode&, ByteReader packet) {
  constexpr RenameResult kRows[] = {{0, 1214, kRenamed},   {1, 1218, kBtnCancel}, {2, 1219, kBtnCancel},
                                    {3, 1215, kRename},    {4, 1220, kRename},    {5, 2022, kBtnCancel},
                                    {6, 2023, kBtnCancel}, {10, 2024, kBtnCancel}};
  TellRenameResult(kRows, packet.I16());
}

void OnRenameResult(CLoginMode&, ByteReader packet) {
  constexpr RenameResult kRows[] = {{0, 1214, kRenamed},     {1, 1218, kCloseRename}, {2, 1219, kBtnCancel},
                                    {3, 1215, kCloseRename}, {4, 1220, kRename},      {5, 2022, kCloseRename},
                                    {6, 2023, kCloseRename}, {7, 2027, kRename},      {8, 2028, kRename},
                                    {9, 2029, kRename},      {10, 2024, kCloseRename}};
  TellRenameResult(kRows, packet.I32());
}

// ---- Into the game ----

void OnZoneAddress(CLoginMode& mode, ByteReader packet) {
  CClientContext& context = Context();
  const std::uint32_t charId = packet.U32();
  const std::string mapName = packet.Text(16);
  mode.SendMsg(LM_APPLY_SELECTED_CHAR);
  context.m_charId = charId;
  context.m_mapName = mapName.substr(0, std::max<std::size_t>(mapName.size(), 4) - 4);
  g_zoneServer.ip = ReadIp(packet);
  g_zoneServer.port = packet.U16();
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  windows.DeferDelete(windows.GetWindow(kWndSelectChar));
  mode.Disconnect();
  mode.GoTo(kStateZoneServer);
}

void EnterZone(ByteReader& packet) {
  CClientContext& context = Context();
  context.SetServerTime(packet.U32());
  const int b0 = packet.U8(), b1 = packet.U8(), b2 = packet.U8();
  context.SetPlayerPosition(b0 << 2 | b1 >> 6, (b1 << 4 & 0x3F0) | b2 >> 4, b2 & 0x0F);
  CModeController& modes = CModeController::GetInstance();
  modes.ChangeMode(kGameMode, context.m_mapName + ".rsw");
  if (CLoginMode* mode = modes.GetLoginMode()) mode->ShowWait(kTextPleaseWait);
  CQrvConnection::GetInstance().SetHold(false);
  LogZoneEntry();
}

void OnZoneEntered(CLoginMode&, ByteReader packet) { EnterZone(packet); }

void OnZoneEnteredWithState(CLoginMode&, ByteReader packet) {
  EnterZone(packet);
  packet.Skip(2);
  Context().m_balloonStyle = packet.U8();
  Context().SetEquipWndFlag(0);
}

constexpr Reply kCharacterReplies[] = {
    {0x006B, OnCharList},        {0x0448, OnPlainCharList},
    {0x028B, OnMergedCharList},  {0x0840, OnZoneList},
    {0x006C, OnServerRefused},   {0x006D, OnMade},
    {0x006E, OnNotMade},         {0x006F, OnDeleted},
    {0x0070, OnNotDeleted},      {0x0828, OnDeletionReserved},
    {0x082A, OnReservedDeleted}, {0x082C, OnDeletionCancelled},
    {0x08D5, OnMoved},           {0x08E3, OnRenamed},
    {0x028E, OnRenameOffer},     {0x0290, OnOfferedRenameResult},
    {0x08FD, OnRenameResult},    {0x0071, OnZoneAddress},
    {0x0073, OnZoneEntered},     {0x02EB, OnZoneEnteredWithState},
    {0x0074, OnZoneRefused},
};

}  // namespace

std::span<const Reply> GetCharacterReplies() { return kCharacterReplies; }
