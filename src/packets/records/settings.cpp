// What the server keeps for the player and tells him again.
#include <chrono>
#include <cstdint>

#include "app/messages.h"
#include "data/client_context.h"
#include "data/context/tell_window.h"
#include "game/notices.h"
#include "packets/routes.h"
#include "ui/messages.h"
#include "ui/window_id.h"

namespace {

constexpr std::size_t kSlotRecord = 7;

// The older packet has fewer slots and no extra ones: what lies past its end reads as empty.
void OnShortcuts(CGameMode&, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  Packet rest = packet.Slice(2);
  for (SHORTCUT_SLOT& slot : context.m_shortcutSlot) {
    slot = {rest.U8(0), rest.U32(1), rest.U16(5)};
    rest = rest.Slice(kSlotRecord);
  }
  for (SHORTCUT_SLOT& slot : context.m_extraShortcutSlot) {
    slot = {rest.U8(6), rest.U32(0), rest.U16(4)};
    rest = rest.Slice(kSlotRecord);
  }
}

void OnPartyInviteSetting(CGameMode&, Packet packet) {
  CClientContext::GetInstance().m_isPartyInviteRefused = packet.U8(2);
  Chat(GetMsgString(packet.U8(2) == 0 ? kTextAcceptingPartyInvites : kTextRefusingPartyInvites), kChatPaleYellow);
}

void SetEquipmentOpen(int isOpen) {
  CClientContext::GetInstance().m_equipOpen = isOpen;
  Chat(GetMsgString(isOpen ? kTextEquipmentShown : kTextEquipmentHidden), kChatPaleYellow);
  TellWindow(kWndEquip, UM_REFRESH);
}

void OnEquipmentOpenChanged(CGameMode&, Packet packet) { SetEquipmentOpen(packet.I32(6)); }

void OnEquipmentOpenSetting(CGameMode&, Packet packet) { SetEquipmentOpen(packet.U8(2)); }

// The server counts tenths of a microsecond since 1601.
DateRecord ReadLongDate(Packet field) {
  namespace chrono = std::chrono;
  if (field.U32(0) == 0) return {};
  const chrono::seconds count((std::uint64_t{field.U32(4)} << 32 | field.U32(0)) / 10'000'000);
  const chrono::days days = chrono::floor<chrono::days>(count);
  const chrono::year_month_day date(chrono::sys_days(chrono::year(1601) / 1 / 1) + days);
  const chrono::hh_mm_ss time(count - days);
  const auto word = [](auto value) { return static_cast<std::uint16_t>(value); };
  return {word(int{date.year()}),     word(unsigned{date.month()}), word(unsigned{date.day()}),
          word(time.hours().count()), word(time.minutes().count()), word(time.seconds().count())};
}

void OnFightRecord(CGameMode&, Packet packet) {
  CClientContext::GetInstance().m_fightRecord = {
      {packet.I32(2), packet.I32(6)}, {packet.Text(10, 24), packet.Text(34, 24)}, ReadLongDate(packet.Slice(58))};
  TellWindow(kWndStatus, UM_REFRESHSTATUS);
}

constexpr Route kSettingRoutes[] = {
    {0x02B9, OnShortcuts},
    {0x07D9, OnShortcuts},
    {0x02C9, OnPartyInviteSetting},
    {0x02D9, OnEquipmentOpenChanged},
    {0x02DA, OnEquipmentOpenSetting},
    {0x021F, OnFightRecord},
};

}  // namespace

Routes GetSettingRoutes() { return kSettingRoutes; }
