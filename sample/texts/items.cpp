#include "sample/texts/items.h"

#include "app/options.h"
#include "base/text.h"
#include "sample/texts/item_catalog.h"

namespace {

// A book's line has at most 100 bytes, and of a longer one the end would stand alone.
constexpr char kHistory[] =
    "%FFF6DE\r\n"
    "^8A5A2C마을의 역사^000000\r\n\r\n"
    "옛날에 이곳에는 연못과 이끼등밖에 없었습니다.\r\n"
    "어느 날 방앗간지기의 수레바퀴가 연못가에서 부러졌고,\r\n"
    "그는 바퀴를 고치는 대신 풍차를 지었습니다.\r\n\r\n"
    "밀가루가 있는 곳에 여관이 생겼고,\r\n"
    "여관이 있는 곳에 대장장이가 왔습니다.\r\n"
    "그 바퀴는 아직도 고치지 않았습니다.\r\n";
constexpr char kEnglishHistory[] =
    "%FFF6DE\r\n"
    "^8A5A2CHistory of the Village^000000\r\n\r\n"
    "Once there was nothing here but the pond and the mossbacks.\r\n"
    "One day a miller's cart broke a wheel on the shore,\r\n"
    "and he built a windmill instead of mending it.\r\n\r\n"
    "Where there was flour there came an inn,\r\n"
    "and where there was an inn there came a smith.\r\n"
    "The wheel is still broken.\r\n";

// What it is, and for what is worn also what it does and weighs.
std::string Describe(const goods::Item& item, bool isKorean) {
  const std::string text = (isKorean ? item.korean : item.english).description;
  const bool isWeapon = item.kind == goods::kWeapon;
  if (!isWeapon && item.kind != goods::kArmour) return text;
  const char* form = isKorean
                         ? isWeapon ? "%s 공격력 %d, 무게 %d, 카드 자리 %d." : "%s 방어력 %d, 무게 %d, 카드 자리 %d."
                     : isWeapon ? "%s Attack %d, weight %d, card slots %d."
                                : "%s Defence %d, weight %d, card slots %d.";
  return FormatToString(form, text, isWeapon ? item.attack : item.defence, item.weight / 10, item.slots);
}

// Runs before the client knows its language.
std::string MakeScript() {
  std::string script = "local items = {\r\n";
  for (const goods::Item& item : goods::kItems) {
    script +=
        FormatToString("  {%d, %s, %s, %s, %d, %d},\r\n", item.id, QuoteLuaString(item.korean.name),
                       QuoteLuaString(item.resource), QuoteLuaString(Describe(item, true)), item.slots, item.view);
  }
  return script + R"(}

function main()
  for _, item in ipairs(items) do
    local id, name, resource, description, slots, view = unpack(item)
    local isFine, message = AddItem(id, name, resource, name, resource, slots, view)
    if not isFine then
      return false, message
    end
    AddItemUnidentifiedDesc(id, description)
    AddItemIdentifiedDesc(id, description)
  end
  return true, "good"
end
)";
}

template <class... Fields>
std::string MakeRecord(const Fields&... fields) {
  std::string record;
  ((record += FormatToString(std::is_integral_v<Fields> ? "%d#" : "%s#", fields)), ...);
  return record + "\r\n";
}

}  // namespace

void AddItems(SampleFiles& files) {
  files.AddLooseText("System\\iteminfo.lub", MakeScript());
  std::string english, resources, locations, params, wanted;
  for (const goods::Item& item : goods::kItems) {
    english += MakeRecord(item.id) + MakeRecord(item.english.name) + MakeRecord(Describe(item, false)) +
               MakeRecord("idenitfied equal unidentified");
    resources += MakeRecord(item.id, item.resource);
    if (item.kind == goods::kWeapon || item.kind == goods::kArmour) {
      locations += MakeRecord(item.id, static_cast<int>(item.location));
      params += MakeRecord(item.id, item.attack, item.defence);
    } else if (item.kind == goods::kFood || item.kind == goods::kLoot) {
      wanted += MakeRecord(item.id);
    }
  }
  files.AddText("english\\item.txt", english);
  files.AddText("EventNum2ItemResNameTable.txt", resources);
  files.AddText("EventIdNum2ItemResNameTable.txt", resources);
  files.AddText("itemSlotTable.txt", locations);
  files.AddText("itemParamTable.txt", params);
  files.AddText("BuyingStoreItemList.txt", wanted);

  constexpr int kOwlet = goods::kOwletCard, kMossback = goods::kMossbackCard, kBook = goods::kVillageHistory;
  files.AddText("CardItemNameTable.txt", MakeRecord(kOwlet) + MakeRecord(kMossback));
  files.AddText("Num2CardIllustNameTable.txt", MakeRecord(kOwlet, "올빼미카드") + MakeRecord(kMossback, "이끼등카드"));
  files.AddText("CardPrefixNameTable.txt", MakeRecord(kOwlet, "슬기로운") + MakeRecord(kMossback, "이끼 낀"));
  files.AddText("english\\CardPrefixNameTable.txt",
                MakeRecord(kOwlet, "Wise") + MakeRecord(kMossback, "of the Mossbacks"));
  files.AddText("english\\CardPostfixNameTable.txt", MakeRecord(kMossback));
  files.AddText("BookItemNameTable.txt", MakeRecord(kBook));
  files.AddText(FormatToString("book\\%d.txt", kBook), kHistory);
  files.AddText(FormatToString("english\\book\\%d.txt", kBook), kEnglishHistory);
  files.AddText("MetalProcessItemList.txt", MakeRecord(int{goods::kPracticeSword}) + "철\r\n솔방울\r\n");
  files.AddText("english\\MetalProcessItemList.txt", MakeRecord(int{goods::kPracticeSword}) + "Iron\r\nPine Cone\r\n");
  files.AddText("questID2display.txt",
                MakeRecord(1001, "정원사의 부탁", "솔방울", "솔방울",
                           "솔이가 겨울 장작에 넣을 솔방울 5개를 찾고 있습니다.", "솔방울 5개를 솔이에게 가져다주기") +
                    MakeRecord(1002, "마당의 이끼", "솔방울", "솔방울",
                               "이끼등들이 여관 마당에 자꾸 이끼를 두고 갑니다.", "이끼등 3마리 쫓아내기"));
}
