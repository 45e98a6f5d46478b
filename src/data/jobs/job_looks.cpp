// What an actor's job changes about its looks.
#include <algorithm>

#include "data/client_context.h"
#include "data/id_list.h"
#include "data/jobs/job_rules.h"
#include "data/jobs/player_sprite.h"

namespace {

struct RidingJob {
  int job, riding;
};
constexpr RidingJob kRidingJobs[] = {
    {0, 4124},    {1, 4116},    {2, 4130},    {3, 4122},    {4, 4126},    {5, 4119},    {6, 4141},    {7, 4199},
    {8, 4156},    {9, 4134},    {10, 4138},   {11, 4154},   {12, 4145},   {14, 4203},   {15, 4125},   {16, 4131},
    {17, 4142},   {18, 4137},   {19, 4149},   {20, 4147},   {23, 4128},   {24, 4115},   {25, 4114},   {4001, 4183},
    {4002, 4184}, {4003, 4185}, {4004, 4186}, {4005, 4187}, {4006, 4188}, {4007, 4189}, {4008, 4200}, {4009, 4157},
    {4010, 4136}, {4011, 4118}, {4012, 4150}, {4013, 4146}, {4015, 4204}, {4016, 4139}, {4017, 4135}, {4018, 4144},
    {4019, 4121}, {4020, 4153}, {4021, 4152}, {4023, 4158}, {4024, 4159}, {4025, 4160}, {4026, 4161}, {4027, 4162},
    {4028, 4163}, {4029, 4181}, {4030, 4207}, {4031, 4194}, {4032, 4195}, {4033, 4196}, {4034, 4164}, {4035, 4165},
    {4037, 4210}, {4038, 4166}, {4039, 4167}, {4040, 4168}, {4041, 4169}, {4042, 4170}, {4043, 4171}, {4045, 4172},
    {4046, 4155}, {4047, 4123}, {4048, 4123}, {4049, 4117}, {4054, 4202}, {4060, 4202}, {4055, 4133}, {4061, 4133},
    {4056, 4198}, {4062, 4198}, {4057, 4129}, {4063, 4129}, {4058, 4197}, {4064, 4197}, {4059, 4140}, {4065, 4140},
    {4066, 4201}, {4073, 4201}, {4067, 4132}, {4074, 4132}, {4068, 4148}, {4075, 4148}, {4069, 4151}, {4076, 4151},
    {4070, 4127}, {4077, 4127}, {4071, 4120}, {4078, 4120}, {4072, 4143}, {4079, 4143}, {4096, 4209}, {4097, 4173},
    {4098, 4206}, {4099, 4174}, {4100, 4205}, {4101, 4175}, {4102, 4208}, {4103, 4176}, {4104, 4177}, {4105, 4178},
    {4106, 4179}, {4107, 4180}, {4108, 4182}, {4190, 4192}, {4191, 4193}, {4211, 4213}, {4212, 4214}};

struct ShownShields {
  std::string_view jobs, shields;
};
constexpr ShownShields kShownShields[] = {
    {"0, 2, 3, 9, 11, 16, 19, 20, 23, 4001, 4003, 4004, 4010, 4012, 4017, 4020, 4021, 4023, 4025, 4026, 4032, 4034, "
     "4039, 4042, 4043, 4045, 4055, 4056, 4061, 4062, 4067 to 4069, 4074 to 4076, 4097, 4098, 4103 to 4105, 4190, 4191",
     "1"},
    {"1, 7, 14, 4002, 4008, 4015, 4024, 4030, 4037, 4054, 4060, 4066, 4073, 4096, 4102", "1 to 4"},
    {"4 to 6, 8, 10, 12, 17, 18, 4005 to 4007, 4009, 4011, 4013, 4018, 4019, 4027 to 4029, 4031, 4033, 4035, 4040, "
     "4041, 4057 to 4059, 4063 to 4065, 4071, 4072, 4078, 4079, 4099 to 4101, 4107, 4108",
     "1, 2"},
};

// Weapons that are swung by the second of the two attack actions.
constexpr int kBothSexes = -1;
struct SecondAttack {
  std::string_view jobs, weapons;
  int sex = kBothSexes;
};
constexpr SecondAttack kSecondAttacks[] = {
    {"0, 23, 4001, 4023, 4045, 4190, 4191", "1", 0},
    {"0, 23, 4001, 4023, 4045, 4190, 4191", "2, 3, 6 to 10, 23", 1},
    {"1, 7, 13, 14, 21, 4002, 4008, 4014, 4015, 4022, 4024, 4030, 4036, 4037, 4044, 4054, 4060, 4066, 4073, 4080 to "
     "4083, 4088 to 4096, 4102, 4109, 4110",
     "4, 5"},
    {"2, 5, 4003, 4006, 4025, 4028", "1"},
    {"6, 11, 17, 19, 20, 4007, 4012, 4018, 4020, 4021, 4029, 4034, 4040, 4042, 4043, 4056, 4062, 4068, 4069, 4072, "
     "4075, 4076, 4079, 4084, 4085, 4098, 4104, 4105, 4108, 4111",
     "11"},
    {"8, 4009, 4031, 4057, 4063, 4099", "15"},
    {"9, 4010, 4032, 4049, 4055, 4061, 4097", "1", 1},
    {"9, 4010, 4032, 4049, 4055, 4061, 4097", "10, 23", 0},
    {"10, 18, 4011, 4019, 4033, 4041, 4058, 4064, 4071, 4078, 4086, 4087, 4100, 4107, 4112", "2, 6, 7, 8"},
    {"12, 4013, 4035, 4059, 4065, 4101", "16, 25 to 30"},
    {"15, 4016, 4038, 4070, 4077, 4106", "0, 12"},
    {"16, 4017, 4039, 4067, 4074, 4103", "5, 10, 15, 23"},
    {"24", "18 to 21"},
    {"25", "22"},
};
constexpr IdRange kArchers[] = {3, 4004, 4026};
constexpr int kBow = 11, kWeaponTypes = 31;

}  // namespace

int GetWeaponType(int job, int weapon) {
  if (weapon < kWeaponTypes) return weapon;
  const int right = weapon & 0xFFFF, left = weapon >> 16;
  const bool isDual = HoldsTwoWeapons(job) && CClientContext::GetItemViewId(left) > 0;
  return isDual ? CClientContext::GetDualWeaponType(right, left) : CClientContext::GetItemViewId(right);
}

int CClientContext::GetRidingJob(int job) {
  const auto* row = std::ranges::find(kRidingJobs, job, &RidingJob::job);
  return row == std::end(kRidingJobs) ? job : row->riding;
}

// Of two jobs that share an animal it is the first, but for one pair.
int GetJobOfRider(int ridingJob) {
  if (ridingJob == 4120) return 4078;
  const auto* row = std::ranges::find(kRidingJobs, ridingJob, &RidingJob::riding);
  return row == std::end(kRidingJobs) ? ridingJob : row->job;
}

int GetShieldType(int typeOrItem) {
  constexpr int kLastType = 2000;
  return typeOrItem > kLastType ? CClientContext::GetItemTableViewId(typeOrItem) : typeOrItem;
}

bool CClientContext::IsShieldUsable(int job, int shield) {
  const int type = GetShieldType(shield);
  return std::ranges::any_of(
      kShownShields, [=](const ShownShields& row) { return IsListed(row.jobs, job) && IsListed(row.shields, type); });
}

bool CClientContext::IsSecondAttackMotion(int job, int sex, int weapon) {
  const int type = GetWeaponType(job, weapon);
  if (IsListed(kArchers, job)) return type != kBow;
  return std::ranges::any_of(kSecondAttacks, [=](const SecondAttack& row) {
    return (row.sex == kBothSexes || row.sex == sex) && IsListed(row.jobs, job) && IsListed(row.weapons, type);
  });
}

float CClientContext::GetAttackMotionFactor(int job, int sex, int weaponType, int variant) {
  constexpr IdRange kQuickerMen[] = {0, 23, 4045, 4190, 4191}, kQuickPairs[] = {16, {25, 30}};
  if (variant == 0 && job == 5) return 5.85f;
  if (variant == 0 && job == 6) return 5.75f;
  if (variant == 1 && sex == 1 && IsListed(kQuickerMen, job)) return 5.85f;
  if (variant == 1 && HoldsTwoWeapons(job) && IsListed(kQuickPairs, weaponType)) return 3;
  return 6;
}
