// Items in a replay's snapshot: a run of tagged chunks between a begin and an end tag. The marks that only the windows
// use stay out of it.
#include <algorithm>
#include <cstring>

#include "base/tagged_chunk.h"
#include "data/items/item_info.h"

namespace {

constexpr std::uint16_t kBegin = 281, kEnd = 282, kItemId = 291;
constexpr std::size_t kLongestText = 259;

// The fields in the order in which they are written. The id travels as a number.
template <class Item, class Visit>
void VisitFields(Item& item, int& id, Visit visit) {
  visit(283, item.m_itemType);
  visit(284, item.m_location);
  visit(285, item.m_itemIndex);
  visit(286, item.m_wearState);
  visit(287, item.m_count);
  visit(288, item.m_price);
  visit(289, item.m_secondPrice);
  visit(290, item.m_cards);
  visit(kItemId, id);
  visit(292, item.m_searchText);
  visit(293, item.m_isIdentified);
  visit(294, item.m_isDamaged);
  visit(295, item.m_refine);
  visit(296, item.m_wearMark);
  visit(297, item.m_expireTime);
  visit(298, item.m_lookId);
}

struct FieldWriter {
  ByteWriter& out;

  template <class T>
  void operator()(std::uint16_t tag, const T& value) const {
    out.Span(MakeTaggedValue(tag, value));
  }
  void operator()(std::uint16_t tag, const std::string& text) const {
    out.Span(MakeTaggedChunk(tag, text.data(), text.size()));
  }
};

// Takes the chunk into the field with its tag; a value of another width is refused.
struct FieldReader {
  std::uint16_t chunkTag;
  ByteSpan data;

  template <class T>
  void operator()(std::uint16_t tag, T& value) const {
    if (tag == chunkTag && data.size() == sizeof(T)) std::memcpy(&value, data.data(), sizeof(T));
  }
  void operator()(std::uint16_t tag, std::string& text) const {
    if (tag == chunkTag) text = ByteReader(data).Text(std::min(data.size(), kLongestText));
  }
};

}  // namespace

void ITEM_INFO::WriteReplayTags(Bytes& out) const {
  ByteWriter chunks;
  int id = GetItemId();
  chunks.Span(MakeTaggedChunk(kBegin));
  VisitFields(*this, id, FieldWriter{chunks});
  chunks.Span(MakeTaggedChunk(kEnd));
  out.insert(out.end(), chunks.Data().begin(), chunks.Data().end());
}

int ITEM_INFO::ReadReplayTags(ByteSpan bytes) {
  ByteReader reader(bytes);
  if (reader.U16() != kBegin) return -1;
  reader.Skip(sizeof(std::uint32_t));
  while (reader.Left() > 0) {
    const std::uint16_t tag = reader.U16();
    const ByteSpan data = reader.Span(reader.U32());
    if (tag == kEnd || !reader.Ok()) break;
    int id = 0;
    VisitFields(*this, id, FieldReader{tag, data});
    if (tag == kItemId) SetItemId(id);
  }
  m_count = std::max(m_count, 0);  // a server's never is below, and the lists rely on it
  return static_cast<int>(reader.Position());
}
