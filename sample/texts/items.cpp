#include "sample/texts/items.h"

#include <array>

#include "app/options.h"
#include "base/text.h"

namespace {

struct Language {
  const char* name;
  const char* description;
};

struct Item {
  int id;
  const char* resource;  // of its icon, picture and sprite
  Language korean, english;
  int location;  // where it is worn, as bits
  int slots, view;
  int attack, defence;
};

// clang-format off
constexpr Item kItems[] = {
    {501, "산딸기주스", {"산딸기 주스", "새콤달콤한 주스. HP를 조금 되찾습니다."},
     {"Berry Juice", "Sweet and sour. Gives back a little HP."}, 0, 0, 0, 0, 0},
    {502, "꿀물", {"꿀물", "따뜻한 꿀물. SP를 조금 되찾습니다."},
     {"Honey Water", "Warm and sweet. Gives back a little SP."}, 0, 0, 0, 0, 0},
    {512, "사과", {"사과", "아삭아삭한 빨간 사과."}, {"Apple", "Red and crisp."}, 0, 0, 0, 0, 0},
    {602, "귀환의깃털", {"귀환의 깃털", "마지막으로 기억해 둔 곳으로 데려다줍니다."},
     {"Feather of Return", "Carries you to the place that you remembered last."}, 0, 0, 0, 0, 0},
    {909, "솔방울", {"솔방울", "불쏘시개로 그만입니다."}, {"Pine Cone", "Lights a fire like nothing else."}, 0, 0, 0, 0, 0},
    {998, "철", {"철", "대장장이가 좋아하는 쇳덩이."}, {"Iron", "What smiths like."}, 0, 0, 0, 0, 0},
    {1101, "연습용검", {"연습용 검", "날은 무디지만 손에 착 감깁니다."},
     {"Practice Sword", "Blunt, but it lies well in the hand."}, 2, 3, 2, 25, 0},
    {1201, "과도", {"과도", "사과도 깎고 몸도 지킵니다."}, {"Fruit Knife", "For apples, and for hard times."}, 2, 3, 1, 17, 0},
    {1601, "느릅나무지팡이", {"느릅나무 지팡이", "마법이 잘 깃드는 나무로 깎았습니다."},
     {"Elm Staff", "Carved from a wood that magic likes."}, 2, 2, 10, 15, 0},
    {1701, "사냥꾼의활", {"사냥꾼의 활", "마을 사냥꾼들이 쓰는 활."}, {"Hunter's Bow", "As the village's hunters have them."}, 34, 2, 11, 20, 0},
    {2101, "나무방패", {"나무 방패", "가볍고 튼튼합니다."}, {"Wooden Shield", "Light and strong."}, 32, 1, 1, 0, 3},
    {2201, "밀짚모자", {"밀짚모자", "밭일할 때 없어서는 안 됩니다."}, {"Straw Hat", "Nobody works in the fields without one."}, 256, 0, 1, 0, 1},
    {2301, "여행자의외투", {"여행자의 외투", "비도 바람도 막아 줍니다."}, {"Traveller's Coat", "Keeps out rain and wind."}, 16, 1, 0, 0, 4},
    {4001, "이름없는카드", {"올빼미 카드", "지능이 1 오릅니다."}, {"Owlet Card", "Intelligence + 1."}, 0, 0, 0, 0, 0},
    {4002, "이름없는카드", {"이끼등 카드", "체력이 1 오릅니다."}, {"Mossback Card", "Vitality + 1."}, 0, 0, 0, 0, 0},
    {11001, "마을의역사", {"마을의 역사", "연못 마을이 생긴 이야기."}, {"History of the Village", "How Pond Village came to be."}, 0, 0, 0, 0, 0},
};
// clang-format on

// Runs before the client knows its language.
std::string MakeScript() {
  std::string script = "local items = {\r\n";
  for (const Item& item : kItems) {
    script +=
        FormatToString("  {%d, %s, %s, %s, %d, %d},\r\n", item.id, QuoteLuaString(item.korean.name),
                       QuoteLuaString(item.resource), QuoteLuaString(item.korean.description), item.slots, item.view);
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
  std::string english, resources, otherResources, locations, params;
  for (const Item& item : kItems) {
    english += MakeRecord(item.id) + MakeRecord(item.english.name) + MakeRecord(item.english.description) +
               MakeRecord("idenitfied equal unidentified");
    resources += MakeRecord(item.id, item.resource);
    if (item.location != 0) locations += MakeRecord(item.id, item.location);
    if (item.attack != 0 || item.defence != 0) params += MakeRecord(item.id, item.attack, item.defence);
  }
  files.AddText("english\\item.txt", english);
  files.AddText("EventNum2ItemResNameTable.txt", resources);
  files.AddText("EventIdNum2ItemResNameTable.txt", resources);
  files.AddText("itemSlotTable.txt", locations);
  files.AddText("itemParamTable.txt", params);

  files.AddText("CardItemNameTable.txt", MakeRecord(4001) + MakeRecord(4002));
  files.AddText("Num2CardIllustNameTable.txt", MakeRecord(4001, "올빼미카드") + MakeRecord(4002, "이끼등카드"));
  files.AddText("CardPrefixNameTable.txt", MakeRecord(4001, "슬기로운") + MakeRecord(4002, "이끼 낀"));
  files.AddText("english\\CardPrefixNameTable.txt", MakeRecord(4001, "Wise") + MakeRecord(4002, "of the Mossbacks"));
  files.AddText("english\\CardPostfixNameTable.txt", MakeRecord(4002));
  files.AddText("BookItemNameTable.txt", MakeRecord(11001));
  files.AddText("MetalProcessItemList.txt", MakeRecord(1101) + "철\r\n솔방울\r\n");
  files.AddText("questID2display.txt",
                MakeRecord(1001, "정원사의 부탁", "솔방울", "솔방울",
                           "솔이가 겨울 장작에 넣을 솔방울 5개를 찾고 있습니다.", "솔방울 5개를 솔이에게 가져다주기"));
}
