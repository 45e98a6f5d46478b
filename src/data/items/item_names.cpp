// How an item's name is put together: "+7 Triple Mina's Fire Sword of Luck [3]".
#include <algorithm>

#include "app/client_info.h"
#include "app/messages.h"
#include "data/client_context.h"
#include "data/items/item_info.h"
#include "data/items/item_table.h"
#include "game/game_mode.h"

namespace {

constexpr std::uint32_t kArmor = 4;                                // item type
constexpr int kNamed = 254;                                        // in the first card word
constexpr int kBeloved = 756;                                      // messages
constexpr int kElements[] = {450, 452, 454, 451, 453};             // by element code
constexpr int kStrengths[][2] = {{5, 459}, {10, 460}, {15, 461}};  // by strength code
constexpr int kRepeats[] = {0, 0, 446, 447, 448};                  // by number of equal cards

// Calls work(name, repeat word) for each different card that has such a name.
template <class Work>
void ForEachCard(std::array<int, 4> cards, std::string CardNameEntry::*name, Work work) {
  for (auto card = cards.begin(); card != cards.end(); ++card) {
    const int id = *card;
    const std::string& text = GetCardNameEntry(id).*name;
    if (id == 0 || text.empty()) continue;
    const auto count = std::count(card, cards.end(), id);
    std::replace(card, cards.end(), id, 0);
    work(text, count > 1 ? std::string(GetMsgString(kRepeats[count])) : std::string());
  }
}

}  // namespace

const std::string& ITEM_INFO::GetResourceName() const {
  const ItemTableEntry& entry = GetItemTableEntry(GetItemId());
  return m_isIdentified ? entry.m_identifiedResName : entry.m_unidentifiedResName;
}

const std::vector<std::string>& ITEM_INFO::GetDescLines() const {
  const ItemTableEntry& entry = GetItemTableEntry(GetItemId());
  return m_isIdentified ? entry.m_identifiedDesc : entry.m_unidentifiedDesc;
}

int ITEM_INFO::GetSlotCount() const { return GetItemTableEntry(GetItemId()).m_slotCount; }

std::string ITEM_INFO::GetBaseName() const {
  const std::string& name = GetItemTableEntry(GetItemId()).m_identifiedName;
  return name.empty() ? " " : name;
}

std::string ITEM_INFO::GetUnidentifiedName() const { return GetItemTableEntry(GetItemId()).m_unidentifiedName; }
std::string ITEM_INFO::GetRefineText() const { return FormatToString("+%d ", m_refine); }
std::string ITEM_INFO::GetBelovedText() const { return FormatMsg(kBeloved); }

std::string ITEM_INFO::GetElementText() const {
  const std::size_t element = m_cards[1] & 0xFF;
  return element < std::size(kElements) ? GetMsgString(kElements[element]) : "";
}

std::string ITEM_INFO::GetForgeStrengthText() const {
  for (const auto& [strength, message] : kStrengths) {
    if ((m_cards[1] >> 8 & 0xFF) == strength) return GetMsgString(message);
  }
  return "";
}

std::string ITEM_INFO::GetCreatorNameText() const {
  const auto low = static_cast<std::uint32_t>(m_cards[2]), high = static_cast<std::uint32_t>(m_cards[3]);
  CGameMode* game = GetGameMode();
  return game ? game->GetNameOrRequest((high << 16) + low) : "";
}

std::string ITEM_INFO::GetCardPrefixText() const {
  std::string text;
  ForEachCard(m_cards, &CardNameEntry::m_prefixName, [&](const std::string& name, const std::string& repeat) {
    text += (repeat.empty() ? "" : repeat + ' ') + name + ' ';
  });
  return text;
}

std::string ITEM_INFO::GetCardPostfixText() const {
  std::string text;
  ForEachCard(m_cards, &CardNameEntry::m_postfixName, [&](const std::string& name, const std::string& repeat) {
    text += ' ' + name + (repeat.empty() ? "" : ' ' + repeat);
  });
  return text;
}

std::string ITEM_INFO::GetSlotCountText() const {
  const int count = GetSlotCount();
  return count != 0 ? FormatToString(" [%d]", count) : "";
}

bool ITEM_INFO::HasCards() const {
  if (IsInPetIdRange() || !IsEquipType() || IsNamedOrForged()) return IsCardId(m_cards[0]);
  return std::ranges::any_of(m_cards, IsCardId);
}

std::vector<ItemNamePart> ITEM_INFO::GetNameParts(bool hasSlotCount) const {
  if (!m_isIdentified) return {{GetUnidentifiedName()}};
  std::vector<ItemNamePart> parts;
  const auto add = [&](std::initializer_list<ItemNamePart> more) { parts.insert(parts.end(), more); };
  const ItemNamePart base{GetBaseName()}, slots{hasSlotCount ? GetSlotCountText() : ""};
  const bool isNamed = m_cards[0] == kNamed && m_cards[1] == 0;

  if (m_itemType == kArmor && m_cards == std::array{0, 0, 0, 1}) add({{GetBelovedText()}});
  if (m_refine != 0 && (isNamed || IsEquipType())) add({{GetRefineText()}});
  if (isNamed || (IsEquipType() && IsNamedOrForged())) {
    const ItemNamePart creator{GetCreatorNameText(), true}, element{GetElementText()}, strength{GetForgeStrengthText()};
    if (g_serviceType == kServiceBrazil) {
      add({base, element, strength, creator});
    } else if (g_serviceType == kServiceRussia) {
      add({strength, base, element, creator});
    } else {
      add({strength, creator, element, base});
    }
  } else if (IsEquipType() && HasCards()) {
    add({{GetCardPrefixText()}, base, {GetCardPostfixText()}, slots});
  } else {
    add({base, slots});
  }
  return parts;
}

std::string ITEM_INFO::GetDisplayName() const {
  std::string name;
  for (const ItemNamePart& part : GetNameParts(IsEquipType())) name += part.text;
  return name;
}

Argb ITEM_INFO::GetCardCountColor() const {
  constexpr Argb kColors[] = {Argb{0}, Argb{0xADFF2F}, Argb{0x00BFFF}, Argb{0xFFA500}, Argb{0x9400D3}};
  if (!HasCards()) return kColors[0];
  const int ownSlots = std::clamp(GetSlotCount(), 0, static_cast<int>(m_cards.size()));
  return kColors[std::count_if(m_cards.begin() + ownSlots, m_cards.end(), IsCardId)];
}

int CClientContext::GetItemTableViewId(int itemId) { return GetItemTableEntry(itemId).m_viewId; }

Argb CClientContext::GetItemNameColor(const ITEM_INFO& item) {
  if (!item.m_isIdentified) return Argb{0xFFAAAAAA};
  if (const Argb byCards = item.GetCardCountColor(); byCards != Argb{0}) return byCards;
  return item.m_wearMark == 2 ? Argb{0xFFFFFF00} : Argb{0xFFFFFFFF};
}
