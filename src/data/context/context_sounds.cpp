// What hits sound like.
#include <algorithm>
#include <iterator>

#include "base/random.h"
#include "data/client_context.h"
#include "data/jobs/name_rows.h"

namespace {

constexpr int kWeaponTypes = 31;
constexpr int kTaekwonBoy = 4046;
const std::string kClothes = "player_clothes.wav", kMace = "_hit_mace.wav";

constexpr NameRow kBodyWaves[] = {
    {"player_metal.wav",
     "1, 7, 14, 15, 4002, 4008, 4015, 4016, 4024, 4030, 4037, 4038, 4047, 4048, 4051, 4054, 4060, 4066, 4070, 4073, "
     "4077"},
    {"player_wooden_male.wav",
     "3, 6, 11, 12, 17, 19, 20, 24, 25, 4004, 4007, 4012, 4013, 4018, 4020, 4021, 4026, 4029, 4034, 4035, 4040, 4042, "
     "4043, 4046, 4050, 4056, 4059, 4062, 4065, 4068, 4069, 4072, 4075, 4076, 4079, 4211, 4212"},
};

constexpr const char* kNormal[] = {"_enemy_hit_normal1.wav", "_enemy_hit_normal2.wav", "_enemy_hit_normal3.wav",
                                   "_enemy_hit_normal4.wav"};
constexpr const char* kFist[] = {"_hit_fist1.wav", "_hit_fist2.wav", "_hit_fist3.wav", "_hit_fist4.wav"};
constexpr const char* kFire[] = {"_enemy_hit_fire1.wav", "_enemy_hit_fire2.wav"};
constexpr const char* kWind[] = {"_enemy_hit_wind1.wav", "_enemy_hit_wind2.wav"};

template <std::size_t kCount>
std::string PickOne(const char* const (&names)[kCount]) {
  return names[GameRand() % kCount];
}

}  // namespace

void CClientContext::InitBodyHitWaves() {
  m_bodyHitWaves.clear();
  AddNames(m_bodyHitWaves, kBodyWaves, kClothes, GetJobIndex);
}

void CClientContext::InitWeaponHitWaves() {
  m_weaponHitWaves.assign(kWeaponTypes, {});
  AskNames(m_luaHost, "ReqWeaponHitWaveName", m_weaponHitWaves, 0, kWeaponTypes - 1);
  std::ranges::replace(m_weaponHitWaves, std::string(), kMace);
}

std::string CClientContext::GetBodyHitWaveName(int job) const {
  const bool isPlayer = (job >= 0 && job <= 27) || job > 4000;
  return isPlayer ? GetNameAt(m_bodyHitWaves, GetJobIndex(job), kClothes) : PickOne(kNormal);
}

std::string CClientContext::GetWeaponHitWaveName(int weaponType) const {
  if (weaponType == -1) return PickOne(kNormal);
  if (weaponType == 0 && GetEffectiveJob() != kTaekwonBoy) return PickOne(kFist);
  return GetNameAt(m_weaponHitWaves, weaponType, kMace);
}

std::string CClientContext::GetEnemyHitWaveName(int kind) const {
  return kind == 3 ? PickOne(kFire) : kind == 4 ? PickOne(kWind) : PickOne(kNormal);
}
