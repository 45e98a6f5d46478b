#pragma once

#include <cstdint>

// Bits of an actor's option word.
constexpr bool HasOptionBit(std::uint32_t option, int bit) { return option >> bit & 1; }

template <int kBit>
constexpr bool IsOptionBit(std::uint32_t option) {
  return HasOptionBit(option, kBit);
}
template <int kBit>
constexpr bool IsOptionBitChanged(std::uint32_t before, std::uint32_t after) {
  return HasOptionBit(before ^ after, kBit);
}

constexpr auto IsBodyOptionBit0 = IsOptionBit<0>;
constexpr auto IsBodyOptionBit1 = IsOptionBit<1>;    // hiding
constexpr auto IsBodyOptionBit2 = IsOptionBit<2>;    // cloaked
constexpr auto IsBodyOptionBit4 = IsOptionBit<4>;    // has a falcon
constexpr auto IsBodyOptionBit5 = IsOptionBit<5>;    // rides, as some jobs do
constexpr auto IsBodyOptionBit6 = IsOptionBit<6>;    // invisible
constexpr auto IsBodyOptionBit11 = IsOptionBit<11>;  // wears the other face
constexpr auto IsBodyOptionBit12 = IsOptionBit<12>;  // in wedding clothes
constexpr auto IsBodyOptionBit13 = IsOptionBit<13>;
constexpr auto IsBodyOptionBit14 = IsOptionBit<14>;  // leaves footprints
constexpr auto IsBodyOptionBit15 = IsOptionBit<15>;  // shows his own clothes in spite of 16 and 18
constexpr auto IsBodyOptionBit16 = IsOptionBit<16>;  // in winter clothes
constexpr auto IsBodyOptionBit18 = IsOptionBit<18>;  // in summer clothes
constexpr auto IsBodyOptionBit19 = IsOptionBit<19>;  // this and 23 to 26 are mounts of some jobs
constexpr auto IsBodyOptionBit20 = IsOptionBit<20>;  // has a warg
constexpr auto IsBodyOptionBit21 = IsOptionBit<21>;
constexpr auto IsBodyOptionBit22 = IsOptionBit<22>;  // a mount that draws no cart
constexpr auto IsBodyOptionBit23 = IsOptionBit<23>;
constexpr auto IsBodyOptionBit24 = IsOptionBit<24>;
constexpr auto IsBodyOptionBit25 = IsOptionBit<25>;
constexpr auto IsBodyOptionBit26 = IsOptionBit<26>;

constexpr auto IsBodyOptionBitChanged0 = IsOptionBitChanged<0>;
constexpr auto IsBodyOptionBitChanged1 = IsOptionBitChanged<1>;
constexpr auto IsBodyOptionBitChanged2 = IsOptionBitChanged<2>;
constexpr auto IsBodyOptionBitChanged4 = IsOptionBitChanged<4>;
constexpr auto IsBodyOptionBitChanged5 = IsOptionBitChanged<5>;
constexpr auto IsBodyOptionBitChanged6 = IsOptionBitChanged<6>;
constexpr auto IsBodyOptionBitChanged13 = IsOptionBitChanged<13>;
constexpr auto IsBodyOptionBitChanged15 = IsOptionBitChanged<15>;
constexpr auto IsBodyOptionBitChanged19 = IsOptionBitChanged<19>;
constexpr auto IsBodyOptionBitChanged20 = IsOptionBitChanged<20>;
constexpr auto IsBodyOptionBitChanged21 = IsOptionBitChanged<21>;
constexpr auto IsBodyOptionBitChanged22 = IsOptionBitChanged<22>;
constexpr auto IsBodyOptionBitChanged23 = IsOptionBitChanged<23>;
constexpr auto IsBodyOptionBitChanged24 = IsOptionBitChanged<24>;
constexpr auto IsBodyOptionBitChanged25 = IsOptionBitChanged<25>;
constexpr auto IsBodyOptionBitChanged26 = IsOptionBitChanged<26>;

inline void SetBodyOptionBit6(std::uint32_t& option) { option |= 0x40; }
inline void ClearBodyOptionBit6(std::uint32_t& option) { option &= ~0x40u; }

// ---- Kinds of jobs ----

// Whatever else stands on a map has a job too: a way to another map, people who talk, monsters.
inline constexpr int kPortalJob = 45;
inline constexpr int kFightingNpcJob = 565;  // strikes and dies like a monster; flat, and without a shadow
constexpr bool IsTalkerJob(int job) { return job >= 46 && job <= 999; }
constexpr bool IsNpcJob(int job) { return job >= kPortalJob && job <= 999; }
constexpr bool IsMonsterJob(int job) { return job >= 1001 && job <= 3999; }
constexpr bool IsNpcOrMonsterJob(int job) { return job >= kPortalJob && job <= 3999; }
constexpr bool IsPreyJob(int job) { return job >= 1001 && job <= 3998; }   // its death frees its cell
constexpr bool IsBeastJob(int job) { return job >= 1000 && job <= 3998; }  // pets are of these

// These share their bodies with the first jobs and are told from them by palette 1.
constexpr bool IsRepaintedJob(int job) { return job >= 4001 && job <= 4007; }
constexpr bool IsKickerJob(int job) { return job >= 4046 && job <= 4048; }      // fights with his feet, and turns about
constexpr bool HasKickersSigns(int job) { return job >= 4046 && job <= 4049; }  // icons and effects of their own
constexpr bool IsPetKeeperJob(int job) { return job >= 4050 && job <= 4052; }   // hears more of a pet's coldness
constexpr bool IsPosingJob(int job) {  // held still, he takes a pose; men and women differ in that of a skill
  return job == 15 || job == 4016 || job == 4038 || job == 4070 || job == 4077;
}
bool IsSuperNoviceJobEx(int job);
bool HoldsTwoWeapons(int job);
bool IsSmallestJob(int job);  // the younger ones of the children

// ---- Mounts ----

// Some jobs have a mount that an option bit calls, and become another job with it. Other jobs stay as they are.
int GetMountedJob(int job, std::uint32_t option);
int GetUnmountedJob(int job);
// The way back from CClientContext::GetRidingJob, whose animals every job can ride.
int GetJobOfRider(int ridingJob);

// Shields are told by their type, or by their item, whose ids lie above.
int GetShieldType(int typeOrItem);
