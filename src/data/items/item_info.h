#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/byte_reader.h"
#include "base/color.h"

// What a shopkeeper's list holds for an item.
struct ShopItemEntry {
  int index = 0, price = 0, secondPrice = 0, type = 0;
  std::uint8_t isIdentified = 0;
  std::string itemName;  // the id as decimal text
};

// A row of the windows that list items.
struct ShopItemRecord {
  int index = 0, price = 0, secondPrice = 0, count = 0, type = 0, refine = 0;
  std::uint8_t isIdentified = 0;
  std::string itemName;
  std::array<int, 4> cards{};
};

// A piece of an item's name. Windows give the creator's name a colour of its own.
struct ItemNamePart {
  std::string text;
  bool isCreator = false;  // empty until the server has told it
};

inline constexpr int kCardType = 6;
constexpr bool IsAmmoType(std::uint32_t type) { return type == 10 || type == 16 || type == 17 || type == 19; }
inline constexpr int kAmmoLocation = 0x8000;
inline constexpr int kFirstShieldId = 2101, kLastShieldId = 2199;

// One item, or a pile of equal ones. An index of 0 marks an empty record.
struct ITEM_INFO {
  std::uint32_t m_itemType = 0;
  std::uint32_t m_location = 0;  // where it can be worn
  int m_itemIndex = 0;
  std::uint32_t m_wearState = 0;  // where it is worn now
  int m_count = 0, m_price = 0, m_secondPrice = 0;
  std::array<int, 4> m_cards{};
  std::string m_itemName;  // the id as decimal text
  std::string m_searchText;
  std::uint8_t m_isIdentified = 0, m_isDamaged = 0;
  int m_refine = 0;
  std::uint16_t m_wearMark = 0;
  std::uint32_t m_expireTime = 0;
  int m_lookId = 0;
  std::uint8_t m_isOnLastTab = 0, m_isNew = 0, m_isMovePending = 0;

  bool operator==(const ITEM_INFO&) const = default;
  void Clear();  // keeps both texts
  int GetItemId() const;
  void SetItemId(int id);
  const std::string& GetSecondText() const { return m_searchText; }
  bool SetSecondText(std::string_view text);
  void SetFromShopEntry(const ShopItemEntry& entry);
  void SetFromShopRecord(const ShopItemRecord& record);
  bool IsIdAbove500Below600() const;
  bool IsId994To997() const;
  bool IsId994To997Or1000() const;
  bool IsInPetIdRange() const;
  bool IsNamedOrForged() const;
  bool IsEquipType() const;
  void WriteReplayTags(Bytes& out) const;
  int ReadReplayTags(ByteSpan bytes);  // how many bytes it took

  // From the item tables.
  const std::string& GetResourceName() const;
  const std::vector<std::string>& GetDescLines() const;
  int GetSlotCount() const;

  // The name as the player reads it, and its pieces.
  std::string GetDisplayName() const;
  std::vector<ItemNamePart> GetNameParts(bool hasSlotCount) const;
  std::string GetBaseName() const;
  std::string GetUnidentifiedName() const;
  std::string GetRefineText() const;
  std::string GetBelovedText() const;
  std::string GetElementText() const;
  std::string GetForgeStrengthText() const;
  std::string GetCreatorNameText() const;
  std::string GetCardPrefixText() const;
  std::string GetCardPostfixText() const;
  std::string GetSlotCountText() const;
  bool HasCards() const;
  Argb GetCardCountColor() const;
};
