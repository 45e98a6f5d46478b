// Names of jobs: what players read of characters, and the sprites of monsters, people and companions.
#include "app/client_info.h"
#include "data/client_context.h"
#include "data/jobs/name_rows.h"

namespace {

constexpr NameRow kJobNames[] = {
    {"Novice", "0"},
    {"Swordman", "1"},
    {"Magician", "2"},
    {"Archer", "3"},
    {"Acolyte", "4"},
    {"Merchant", "5"},
    {"Thief", "6"},
    {"Knight", "7, 13"},
    {"Priest", "8"},
    {"Wizard", "9"},
    {"Blacksmith", "10"},
    {"Hunter", "11"},
    {"Assassin", "12"},
    {"Crusader", "14, 21"},
    {"Monk", "15"},
    {"Sage", "16"},
    {"Rogue", "17"},
    {"Alchemist", "18"},
    {"Bard", "19"},
    {"Dancer", "20"},
    {"Super Novice", "23, 4190"},
    {"Gunslinger", "24"},
    {"Ninja", "25"},
    {"Novice High", "4001"},
    {"Swordman High", "4002"},
    {"Magician High", "4003"},
    {"Archer High", "4004"},
    {"Acolyte High", "4005"},
    {"Merchant High", "4006"},
    {"Thief High", "4007"},
    {"Lord Knight", "4008, 4014"},
    {"High Priest", "4009"},
    {"High Wizard", "4010"},
    {"Whitesmith", "4011"},
    {"Sniper", "4012"},
    {"Assassin Cross", "4013"},
    {"Paladin", "4015, 4022"},
    {"Champion", "4016"},
    {"Professor", "4017"},
    {"Stalker", "4018"},
    {"Creator", "4019"},
    {"Clown", "4020"},
    {"Gypsy", "4021"},
    {"Baby", "4023"},
    {"Baby Swordman", "4024"},
    {"Baby Magician", "4025"},
    {"Baby Archer", "4026"},
    {"Baby Acolyte", "4027"},
    {"Baby Merchant", "4028"},
    {"Baby Thief", "4029"},
    {"Baby Knight", "4030, 4036"},
    {"Baby Priest", "4031"},
    {"Baby Wizard", "4032"},
    {"Baby Blacksmith", "4033"},
    {"Baby Hunter", "4034"},
    {"Baby Assassin", "4035"},
    {"Baby Crusader", "4037, 4044"},
    {"Baby Monk", "4038"},
    {"Baby Sage", "4039"},
    {"Baby Rogue", "4040"},
    {"Baby Alchemist", "4041"},
    {"Baby Bard", "4042"},
    {"Baby Dancer", "4043"},
    {"Super Baby", "4045, 4191"},
    {"TaeKwon Boy", "4046"},
    {"Star Gladiator", "4047 to 4048"},
    {"Soul Linker", "4049"},
    {"Hopyo", "4050"},
    {"Death Knight", "4051"},
    {"Dark Collector", "4052"},
    {"Rune Knight", "4054, 4060, 4080 to 4081, 4088 to 4095"},
    {"Warlock", "4055, 4061"},
    {"Ranger", "4056, 4062, 4084 to 4085, 4111"},
    {"Arch Bishop", "4057, 4063"},
    {"Mechanic", "4058, 4064, 4086 to 4087"},
    {"Glt. Cross", "4059, 4065"},
    {"Royal Guard", "4066, 4073, 4082 to 4083"},
    {"Sorcerer", "4067, 4074"},
    {"Minstrel", "4068, 4075"},
    {"Wanderer", "4069, 4076"},
    {"Sura", "4070, 4077"},
    {"Genetic", "4071, 4078"},
    {"Shadow Chaser", "4072, 4079"},
    {"Baby Rune", "4096, 4109"},
    {"Baby Warlock", "4097"},
    {"Baby Ranger", "4098"},
    {"Baby Bishop", "4099"},
    {"Baby Mechanic", "4100, 4112"},
    {"Baby Cross", "4101"},
    {"Baby Guard", "4102, 4110"},
    {"Baby Sorcerer", "4103"},
    {"Baby Minstrel", "4104"},
    {"Baby Wanderer", "4105"},
    {"Baby Sura", "4106"},
    {"Baby Genetic", "4107"},
    {"Baby Chaser", "4108"},
    {"Hakuzen", "4211"},
    {"Kasen", "4212"},
    {"LYN", "6001"},
    {"OVISTR", "6002"},
    {"AVIRI", "6003"},
    {"GELAMIRTHO", "6004"},
    {"LYN2", "6005"},
    {"OVISTR2", "6006"},
    {"AVIRI2", "6007"},
    {"GELAMIRTHO2", "6008"},
    {"LYN_H", "6009"},
    {"OVISTR_H", "6010"},
    {"AVIRI_H", "6011"},
    {"GELAMIRTHO_H", "6012"},
    {"LYN_H2", "6013"},
    {"OVISTR_H2", "6014"},
    {"AVIRI_H2", "6015"},
    {"GELAMIRTHO_H2", "6016"},
    {"여\\활용병", "6017 to 6026"},
    {"남\\창용병", "6027 to 6036"},
    {"남\\검용병", "6037 to 6046"},
    {"MER_MARA", "6048"},
    {"MER_TOVERI", "6049"},
    {"MER_NINA", "6050"},
    {"MER_GUNTER", "6051"},
    {"MER_ROSALIN", "6052"},
};

// Services that call jobs something else.
struct ServiceName {
  int service;
  NameRow name;
};
constexpr ServiceName kServiceNames[] = {
    {kServiceJapan, {"Chaser", "4018"}},
    {kServiceIndonesia, {"Defender", "14, 21"}},
    {kServiceIndonesia, {"Baby Defender", "4037, 4044"}},
    {kServicePhilippine, {"Mastersmith", "4011"}},
    {kServicePhilippine, {"Scholar", "4017"}},
    {kServicePhilippine, {"Biochemist", "4019"}},
    {kServicePhilippine, {"Minstrel", "4020"}},
    {kServiceAmerica, {"Mage", "2"}},
    {kServiceAmerica, {"High Novice", "4001"}},
    {kServiceAmerica, {"High Swordman", "4002"}},
    {kServiceAmerica, {"High Mage", "4003"}},
    {kServiceAmerica, {"High Archer", "4004"}},
    {kServiceAmerica, {"High Acolyte", "4005"}},
    {kServiceAmerica, {"High Merchant", "4006"}},
    {kServiceAmerica, {"High Thief", "4007"}},
    {kServiceAmerica, {"Mastersmith", "4011"}},
    {kServiceAmerica, {"Scholar", "4017"}},
    {kServiceAmerica, {"Biochemist", "4019"}},
    {kServiceAmerica, {"Minstrel", "4020"}},
    {kServiceAmerica, {"Taekwon Master", "4047, 4048"}},
};

constexpr int kJobNumbers = 25018;
const std::string kUnknownJob = "Jellik";

}  // namespace

void CClientContext::LoadJobDisplayNames() {
  m_jobNameTable.assign(kJobNumbers, kUnknownJob);
  AddNames(m_jobNameTable, kJobNames, kUnknownJob);
  for (const ServiceName& row : kServiceNames)
    if (row.service == g_serviceType) AddNames(m_jobNameTable, {&row.name, 1}, kUnknownJob);
  for (const auto& [first, last] : {std::pair(45, 125), {400, 999}, {1001, 3998}})
    AskNames(m_luaHost, "ReqJobName", m_jobNameTable, first, last);

  m_skillUseLevels.assign(kSkills, 0);
  m_guildSkillUseLevels.assign(16, 0);
  m_merSkillUseLevels.assign(243, 0);
  m_homunSkillUseLevels.assign(45, 0);
}

const std::string& CClientContext::GetJobName(int job) const { return GetNameAt(m_jobNameTable, job, kUnknownJob); }
