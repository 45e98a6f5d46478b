// Shortcuts and hot keys.
#include <algorithm>
#include <iterator>
#include <span>

#include "app/modes/mode.h"
#include "app/modes/mode_messages.h"
#include "data/client_context.h"

namespace {

constexpr std::string_view kNoName = "nothing";

void AnnounceSlot(int slot) {
  if (CMode* mode = CModeController::GetInstance().GetMode()) mode->SendMsg(MM_SHORTCUT_CHANGED, slot);
}

// Puts the thing into the place and out of every other one of the range.
void SetSlot(std::span<SHORTCUT_SLOT> slots, int first, int count, SHORTCUT_SLOT thing, int place, int firstNumber) {
  for (int i = first; i < first + count; ++i) {
    if (slots[i] != thing) continue;
    slots[i] = {};
    AnnounceSlot(firstNumber + i);
  }
  slots[place] = thing.id != 0 ? thing : SHORTCUT_SLOT();
  AnnounceSlot(firstNumber + place);
}

int GetFirstSlot(int page) {
  constexpr int kPages = CClientContext::kShortcutSlots / CClientContext::kSlotsOfPage;
  return page % kPages * CClientContext::kSlotsOfPage;
}

bool IsSlot(int slot) { return slot >= 0 && slot < CClientContext::kShortcutSlots; }

// The scripts list them, but they can't be set.
constexpr int kHiddenList = 1;
constexpr int kHiddenHotKeys[] = {30, 36, 37};

int GetHotKeyListSize(CLuaHost* host, int list) {
  int size = 0;
  return host && host->CallFunc("GetOriginalHotKeyListSize", "d>d", list + 1, &size) ? size : 0;
}

}  // namespace

void CClientContext::SetShortcutSlot(int kind, std::uint32_t id, int count, int slot) {
  if (!IsSlot(slot)) return;
  const SHORTCUT_SLOT thing{static_cast<std::uint8_t>(kind), id, static_cast<std::uint16_t>(count)};
  SetSlot(m_shortcutSlot, GetFirstSlot(m_shortcutPage), kSlotsOfPage, thing, slot, 0);
}

void CClientContext::SetExtraShortcutSlot(int kind, std::uint32_t id, int count, int index) {
  if (index < 0 || index >= kExtraShortcutSlots) return;
  const SHORTCUT_SLOT thing{static_cast<std::uint8_t>(kind), id, static_cast<std::uint16_t>(count)};
  SetSlot(m_extraShortcutSlot, 0, kExtraShortcutSlots, thing, index, kShortcutSlots);
}

void CClientContext::SetShortcutName(std::string_view name, int slot) {
  if (!IsSlot(slot)) return;
  const auto page = m_shortcutName.begin() + GetFirstSlot(m_shortcutPage);
  std::replace(page, page + kSlotsOfPage, std::string(name), std::string(kNoName));
  m_shortcutName[slot] = name.empty() ? kNoName : name;
}

void CClientContext::SetShortcutNameAndLevel(std::string_view name, int level, int slot) {
  if (!IsSlot(slot)) return;
  const int first = GetFirstSlot(m_shortcutPage);
  for (int i = first; i < first + kSlotsOfPage; ++i) {
    if (m_shortcutName[i] != name || m_shortcutUseLevel[i] != level) continue;
    m_shortcutName[i] = kNoName;
    m_shortcutUseLevel[i] = 0;
  }
  m_shortcutName[slot] = name.empty() ? kNoName : name;
  m_shortcutUseLevel[slot] = name.empty() ? 0 : level;
}

void CClientContext::SetShortcutUseLevel(int level, int slot) {
  if (IsSlot(slot)) m_shortcutUseLevel[slot] = level;
}

int CClientContext::GetShortcutUseLevel(int slot) const { return IsSlot(slot) ? m_shortcutUseLevel[slot] : 0; }

std::string CClientContext::GetShortcutName(int slot) const {
  return IsSlot(slot) ? m_shortcutName[slot] : std::string(kNoName);
}

void CClientContext::ResetShortcutNames() { std::fill_n(m_shortcutName.begin(), kSlotsOfPage, std::string(kNoName)); }

int CClientContext::GetHotKeyCount(int list) {
  const int size = GetHotKeyListSize(m_luaHost, list);
  int count = 0;
  for (int index = 0; index < size; ++index) count += !IsHiddenHotKey(list, index);
  return count;
}

int CClientContext::GetHotKeyIndex(int list, int position) {
  int index = position;
  if (list == kHiddenList)
    for (const int hidden : kHiddenHotKeys) index += index >= hidden;
  return index < GetHotKeyListSize(m_luaHost, list) ? index : -1;
}

HotKeyInfo CClientContext::GetHotKeyInfo(int list, int index) {
  HotKeyInfo info;
  if (m_luaHost)
    m_luaHost->CallFunc("GetHotKey", "dd>ddss", list + 1, index, &info.first, &info.second, &info.firstText,
                        &info.secondText);
  return info;
}

bool CClientContext::IsHiddenHotKey(int list, int index) {
  return list == kHiddenList &&
         std::find(std::begin(kHiddenHotKeys), std::end(kHiddenHotKeys), index) != std::end(kHiddenHotKeys);
}
