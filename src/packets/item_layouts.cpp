#include "packets/item_layouts.h"

#include <algorithm>

ITEM_INFO ItemLayout::Read(Packet record) const {
  const auto read = [record](Field field) -> int {
    switch (field.kind) {
      case Field::kByte:
        return record.U8(field.offset);
      case Field::kUnsigned16:
        return record.U16(field.offset);
      case Field::kSigned16:
        return record.I16(field.offset);
      case Field::kSigned32:
        return record.I32(field.offset);
      case Field::kBit:
        return record.U8(field.offset) >> field.bit & 1;
      default:
        return 0;
    }
  };
  ITEM_INFO item;
  item.m_price = item.m_secondPrice = read(price);
  item.m_itemIndex = read(index);
  item.SetItemId(read(id));
  item.m_itemType = read(type);
  item.m_count = count.kind == Field::kAbsent ? 1 : std::max(read(count), 0);
  item.m_isIdentified = read(isIdentified);
  item.m_isDamaged = read(isDamaged);
  item.m_location = read(location);
  item.m_wearState = read(wearState);
  item.m_refine = read(refine);
  for (std::size_t i = 0; i < item.m_cards.size(); ++i) item.m_cards[i] = read({cards.kind, cards.offset + 2 * i});
  item.m_expireTime = read(expireTime);
  item.m_wearMark = read(wearMark);
  item.m_lookId = read(lookId);
  item.m_isOnLastTab = read(isOnLastTab);
  return item;
}
