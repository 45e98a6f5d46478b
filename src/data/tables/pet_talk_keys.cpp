// Names of the elements in the tables of what pets and monsters say.
#include "data/tables/pet_talk_keys.h"

#include <algorithm>
#include <iterator>

namespace {

struct PetKey {
  int job;
  const char* name;
};
constexpr PetKey kPets[] = {{1011, "bimbimba"},      {1014, "spore"},
                            {1019, "kurukuru"},      {1023, "ork_warrior"},
                            {1026, "hopyo"},         {1029, "isis"},
                            {1031, "jojellik"},      {1035, "hunter_fly"},
                            {1040, "GOLEM"},         {1042, "steel_bimbimba"},
                            {1049, "picky"},         {1052, "rocker"},
                            {1056, "smokie"},        {1057, "yoyo"},
                            {1063, "lunatic"},       {1077, "poison_spore"},
                            {1101, "goatlord_j"},    {1107, "desert_wolf_babe"},
                            {1109, "nightimpy"},     {1110, "dokebi"},
                            {1113, "drops"},         {1122, "goblin_1"},
                            {1123, "goblin_2"},      {1125, "goblin_4"},
                            {1143, "MARIONETTE"},    {1148, "MEDUSA"},
                            {1155, "petit"},         {1167, "savage_babe"},
                            {1170, "minhe"},         {1179, "WHISPER"},
                            {1188, "gan_gsi"},       {1200, "qerlthash"},
                            {1208, "wander_man"},    {1242, "MARIN"},
                            {1245, "gobline_xmas"},  {1275, "alice"},
                            {1299, "GOBLIN_LEADER"}, {1370, "SUCCUBUS"},
                            {1374, "INCUBUS"},       {1379, "NIGHTMARE_TERROR"},
                            {1382, "diabolic"},      {1385, "deleter_"},
                            {1401, "SHINOBI"},       {1404, "YAMATO_DOLLIE"},
                            {1416, "WICKED_NYMPH"},  {1495, "STONE_SHOOTER"},
                            {1504, "DULLAHAN"},      {1505, "MOPI_TALA"},
                            {1513, "CIVIL_SERVANT"}, {1519, "CHUNG_E"},
                            {1586, "LEAF_CAT"},      {1630, "WHITLADY_"},
                            {1631, "CHUNG_E"},       {1815, "event_ricecake"},
                            {1837, "IMP"},           {1879, "ECLIPSE_P"},
                            {1963, "P_CHUNG_E"},     {2200, "J_LOREK"},
                            {2210, "XMAS_LUNATIC"},  {2313, "TIKBALANG"},
                            {2336, "DOMOVOI"},       {2398, "LITTLE_JELLIK"}};

constexpr const char* kHungers[] = {"hungry", "bit_hungry", "noting", "full", "so_full"};
constexpr const char* kPetEvents[] = {"feeding", "hunting",  "danger",   "dead",     "stand",  "perfor_s",
                                      "levelup", "perfor_1", "perfor_2", "perfor_3", "connect"};
constexpr const char* kMonsterEvents[] = {"attack", "castskill", "useskill", "skillattacked", "hp50", "hp25", "dead"};

template <std::size_t kCount>
const char* GetAt(const char* const (&keys)[kCount], int index, const char* other) {
  return index >= 0 && index < static_cast<int>(kCount) ? keys[index] : other;
}

}  // namespace

const char* GetPetTalkJobKey(int petJob) {
  const auto* key = std::ranges::find(kPets, petJob, &PetKey::job);
  return key == std::end(kPets) ? "jellik" : key->name;
}

const char* GetPetTalkHungerKey(int hungerGrade) { return GetAt(kHungers, hungerGrade, "hungry"); }

const char* GetPetTalkEventKey(int event) { return GetAt(kPetEvents, event, "normal"); }

const char* GetMonsterTalkEventKey(int event) { return GetAt(kMonsterEvents, event, nullptr); }
