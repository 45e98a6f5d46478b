// What depends on jobs.
#include <string_view>
#include <utility>

#include "data/client_context.h"
#include "data/id_list.h"
#include "data/jobs/job_rules.h"

namespace {

// A job while an option bit of the character is set, such as with its mount. The first row that fits holds.
struct MountedJob {
  int bit, job, mounted;
};
constexpr MountedJob kMountedJobs[] = {
    {5, 7, 13},       {5, 14, 21},      {5, 4008, 4014},  {5, 4030, 4036},  {5, 4015, 4022},  {5, 4037, 4044},
    {5, 4066, 4082},  {5, 4073, 4083},  {5, 4102, 4110},  {19, 4054, 4080}, {19, 4060, 4081}, {19, 4096, 4109},
    {23, 4054, 4088}, {23, 4060, 4089}, {24, 4054, 4090}, {24, 4060, 4091}, {25, 4054, 4092}, {25, 4060, 4093},
    {26, 4054, 4094}, {26, 4060, 4095}, {15, 4047, 4048}, {21, 4056, 4084}, {21, 4062, 4085}, {21, 4098, 4111},
    {22, 4058, 4086}, {22, 4064, 4087}, {22, 4100, 4112}};

struct ShownWeapons {
  std::string_view jobs, weapons;
};
constexpr ShownWeapons kShownWeapons[] = {
    {"0, 23, 4001, 4023, 4045, 4190, 4191", "1, 2, 6, 8, 10, 23"},
    {"1, 7, 13, 4002, 4008, 4014, 4024, 4030, 4036, 4054, 4060, 4080, 4081, 4088 to 4096, 4109", "1 to 9"},
    {"2, 9, 4003, 4010, 4025, 4032, 4049, 4055, 4061, 4097", "1, 10, 23"},
    {"3, 11, 4004, 4012, 4026, 4034, 4056, 4062, 4084, 4085, 4098, 4111", "1, 11"},
    {"4, 4005, 4027", "8, 10, 23"},
    {"5, 10, 4006, 4011, 4028, 4033, 4058, 4064, 4086, 4087, 4100, 4112", "1, 2, 6, 7, 8"},
    {"6, 17, 4007, 4018, 4029, 4040, 4072, 4079, 4108", "1, 2, 11"},
    {"8, 4009, 4031, 4057, 4063, 4099", "8, 10, 15, 23"},
    {"12, 4013, 4035, 4059, 4065, 4101", "1, 2, 6, 16, 25 to 30"},
    {"14, 21, 4015, 4022, 4037, 4044, 4066, 4073, 4082, 4083, 4102, 4110", "1 to 8"},
    {"15, 4016, 4038, 4070, 4077, 4106", "8, 10, 12, 23"},
    {"16, 4017, 4039, 4067, 4074, 4103", "1, 2, 10, 15, 23"},
    {"18, 4019, 4041, 4071, 4078, 4107", "1, 2, 6, 7, 8, 10, 23"},
    {"19, 4020, 4042, 4068, 4075, 4104", "1, 11, 13"},
    {"24", "17 to 21"},
    {"25", "22"},
    {"4047, 4048", "15"},
    {"4050, 4051, 4052", {}},  // every one
};

// The families of weapons that a character can hold in both hands, by item ids.
enum Blade { kNoBlade, kDagger, kSword, kAxe };
Blade GetBlade(int itemId) {
  if (IsListed({{1200, 1249}, {13000, 13099}}, itemId)) return kDagger;
  if (IsListed({{1100, 1149}, {13400, 13499}}, itemId)) return kSword;
  return itemId >= 1300 && itemId <= 1349 ? kAxe : kNoBlade;
}

}  // namespace

bool CClientContext::IsPlayerJob(int job) { return (job >= 0 && job <= 27) || (job >= 4001 && job <= 5999); }

bool CClientContext::IsThirdJob(int job) { return job >= 4054 && job <= 4112; }

bool CClientContext::IsJobIn1285To1287(int job) { return job >= 1285 && job <= 1287; }

bool CClientContext::IsHomunJob(int job) { return job >= 6001 && job <= 6052; }

bool CClientContext::IsMerJob(int job) { return job >= 6018 && job <= 6052; }

bool CClientContext::IsHomunJobEx(int job) { return IsListed({{6001, 6016}, {6048, 6052}}, job); }

bool CClientContext::IsSuperNoviceJob(int job) { return IsListed({23, 4045, 4128, 4172}, job); }

bool CClientContext::IsExSuperNoviceJob(int job) { return job >= 4190 && job <= 4193; }

bool CClientContext::IsHakuzenKasenJob(int job) { return job >= 4211 && job <= 4214; }

bool CClientContext::IsBabyJob(int job) {
  return IsListed({{4023, 4045}, {4096, 4112}, {4158, 4182}, 4191, {4193, 4196}, {4205, 4210}}, job);
}

bool CClientContext::IsPetEggId(int itemId) { return itemId >= 9001 && itemId <= 9099; }

bool CClientContext::IsItemTypeUse(int type) { return IsListed({0, 1, 2, 18}, type); }

bool CClientContext::IsItemTypeEquip(int type) { return IsListed({4, 5, 8, 9, {11, 15}}, type); }

bool CClientContext::IsItemTypeEtc(int type) { return IsListed({3, 6, 7, 10, 16, 17, 19}, type); }

bool IsSuperNoviceJobEx(int job) {
  return CClientContext::IsSuperNoviceJob(job) || CClientContext::IsExSuperNoviceJob(job);
}

bool HoldsTwoWeapons(int job) { return IsListed({12, 4013, 4035, 4059, 4065, 4101}, job); }

bool IsSmallestJob(int job) { return IsListed({{4023, 4029}, 4045, 4191}, job); }

int GetMountedJob(int job, std::uint32_t option) {
  if (option == 0) return job;
  for (const MountedJob& row : kMountedJobs)
    if (row.job == job && HasOptionBit(option, row.bit)) return row.mounted;
  return job;
}

int GetUnmountedJob(int job) {
  for (const MountedJob& row : kMountedJobs)
    if (row.mounted == job) return row.job;
  return job;
}

int CClientContext::GetEffectiveJob() const { return GetMountedJob(m_job, m_option); }

bool CClientContext::IsWeaponShownForJob(int job, int weaponType) {
  for (const ShownWeapons& row : kShownWeapons)
    if (IsListed(row.jobs, job)) return row.weapons.empty() || IsListed(row.weapons, weaponType);
  return weaponType == 1;
}

int CClientContext::GetDualWeaponType(int firstItemId, int secondItemId) {
  if (firstItemId == 0) std::swap(firstItemId, secondItemId);
  // By the families of both hands; nothing else in the second hand counts as empty.
  constexpr int kTypes[][4] = {{0, 0, 0, 0}, {1, 25, 28, 29}, {2, 2, 26, 30}, {6, 6, 6, 27}};
  return kTypes[GetBlade(firstItemId)][GetBlade(secondItemId)];
}
