#pragma once

#include <cstddef>

#include "data/items/item_info.h"
#include "net/packet.h"

// Where an item's values lie in a packet, or in one record of a list.
struct ItemLayout {
  struct Field {
    enum Kind { kAbsent, kByte, kUnsigned16, kSigned16, kSigned32, kBit };
    Kind kind = kAbsent;
    std::size_t offset = 0;
    int bit = 0;
  };

  ITEM_INFO Read(Packet record) const;  // without a count it is one item; other absent values are 0

  std::size_t size = 0;  // of a list's record
  Field price{}, index{}, id{}, type{}, count{}, isIdentified{}, isDamaged{}, location{}, wearState{}, refine{};
  Field cards{};  // the first of four
  Field expireTime{}, wearMark{}, lookId{}, isOnLastTab{};
};

namespace item_layout {

using Field = ItemLayout::Field;
constexpr Field U8(std::size_t offset) { return {Field::kByte, offset}; }
constexpr Field U16(std::size_t offset) { return {Field::kUnsigned16, offset}; }
constexpr Field I16(std::size_t offset) { return {Field::kSigned16, offset}; }
constexpr Field I32(std::size_t offset) { return {Field::kSigned32, offset}; }
constexpr Field Bit(std::size_t offset, int bit) { return {Field::kBit, offset, bit}; }

// An older generation of a record is the newer one cut short: what lies past its end reads as 0.
constexpr ItemLayout CutTo(std::size_t size, ItemLayout layout) {
  layout.size = size;
  return layout;
}

// clang-format off
// The lists of inventory, storage and cart. Piles and equipment come apart.
inline constexpr ItemLayout kPileWithExpiry{
    .size = 22, .index = I16(0), .id = U16(2), .type = U8(4), .count = I16(6), .isIdentified = U8(5),
    .wearState = U16(8), .cards = U16(10), .expireTime = I32(18)};
inline constexpr ItemLayout kPileWithCards = CutTo(18, kPileWithExpiry);
inline constexpr ItemLayout kPile = CutTo(10, kPileWithExpiry);
inline constexpr ItemLayout kPileWithFlags{
    .size = 22, .index = I16(0), .id = U16(2), .type = U8(4), .count = I16(5), .isIdentified = Bit(21, 0),
    .wearState = U16(7), .cards = U16(9), .expireTime = I32(17), .isOnLastTab = Bit(21, 1)};

inline constexpr ItemLayout kGearWithLook{
    .size = 28, .index = I16(0), .id = U16(2), .type = U8(4), .isIdentified = U8(5), .isDamaged = U8(10),
    .location = U16(6), .wearState = U16(8), .refine = U8(11), .cards = U16(12), .expireTime = I32(20),
    .wearMark = U16(24), .lookId = U16(26)};
inline constexpr ItemLayout kGearWithExpiry = CutTo(24, kGearWithLook);
inline constexpr ItemLayout kGear = CutTo(20, kGearWithLook);
inline constexpr ItemLayout kGearWithFlags{
    .size = 27, .index = I16(0), .id = U16(2), .type = U8(4), .isIdentified = Bit(26, 0), .isDamaged = Bit(26, 1),
    .location = U16(5), .wearState = U16(7), .refine = U8(9), .cards = U16(10), .expireTime = I32(18),
    .wearMark = U16(22), .lookId = U16(24), .isOnLastTab = Bit(26, 2)};

// Whole packets of one item.
inline constexpr ItemLayout kGain{
    .index = U16(2), .id = U16(6), .type = U8(21), .count = U16(4), .isIdentified = U8(8), .isDamaged = U8(9),
    .location = U16(19), .refine = U8(10), .cards = U16(11), .expireTime = I32(23), .wearMark = U16(27)};
inline constexpr ItemLayout kPutAway{
    .index = U16(2), .id = U16(8), .type = U8(10), .count = I32(4), .isIdentified = U8(11), .isDamaged = U8(12),
    .refine = U8(13), .cards = U16(14)};
inline constexpr ItemLayout kPutAwayUntyped{
    .index = U16(2), .id = U16(8), .count = I32(4), .isIdentified = U8(10), .isDamaged = U8(11), .refine = U8(12),
    .cards = U16(13)};
inline constexpr ItemLayout kOffered{
    .id = U16(2), .type = U8(4), .count = I32(5), .isIdentified = U8(9), .isDamaged = U8(10), .refine = U8(11),
    .cards = U16(12)};
inline constexpr ItemLayout kFoundByMember{
    .index = U16(6), .id = U16(6), .type = U8(21), .isIdentified = U8(8), .isDamaged = U8(9), .location = U16(19),
    .refine = U8(10), .cards = U16(11)};
inline constexpr ItemLayout kMailed{
    .id = U16(84), .type = U16(86), .count = I32(80), .isIdentified = U8(88), .isDamaged = U8(89), .refine = U8(90),
    .cards = U16(91)};
inline constexpr ItemLayout kTakenOut{.index = U16(2), .count = I32(4)};

// What a stall sells, and what one buys.
inline constexpr ItemLayout kForSale{
    .size = 22, .price = I32(0), .index = I16(6), .id = U16(9), .type = U8(8), .count = I16(4), .isIdentified = U8(11),
    .isDamaged = U8(12), .refine = U8(13), .cards = U16(14)};
inline constexpr ItemLayout kWanted{.size = 9, .price = I32(0), .id = U16(7), .type = U8(6), .count = U16(4)};
inline constexpr ItemLayout kFoundInStall{
    .size = 106, .price = I32(91), .id = U16(88), .type = U8(90), .count = U16(95), .refine = U8(97), .cards = U16(98)};
inline constexpr ItemLayout kAuctioned{
    .size = 83, .id = U16(28), .type = I32(30), .count = U16(34), .isIdentified = U8(36), .isDamaged = U8(37),
    .refine = U8(38), .cards = U16(39)};
// clang-format on

}  // namespace item_layout
