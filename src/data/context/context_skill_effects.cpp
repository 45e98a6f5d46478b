// What skills look and sound like: the scripts know first.
#include <algorithm>

#include "actors/game_actor.h"
#include "data/client_context.h"
#include "data/id_list.h"
#include "data/skills/skill_effects.h"
#include "effects/effect_duration.h"
#include "effects/qrv_effect.h"
#include "game/game_mode.h"
#include "particles/effect_mgr.h"
#include "res/wave.h"

namespace {

struct SkillEffect {
  int effect;
  std::string_view skills;
};

// Shown by the actor on itself.
constexpr SkillEffect kActEffects[] = {
    {15, "13"},      {16, "7, 50 to 53"}, {62, "81"},
    {89, "89, 664"}, {93, "84, 341"},     {96, "80"},
    {101, "108"},    {103, "112"},        {104, "114"},
    {172, "168"},    {173, "164"},        {174, "162"},
    {175, "165"},    {176, "169"},        {177, "163"},
    {178, "167"},    {179, "166"},        {183, "173"},
    {185, "175"},    {451, "340"},        {454, "663, 666 to 668, 678"},
};

// Shown by who is hit.
constexpr SkillEffect kHitEffects[] = {
    {0, "0"},
    {1,
     "1 to 6, 8 to 11, 13, 17, 22 to 41, 43 to 53, 135, 267, 273, 371, 372, 382, 394, 499, 689, 690, 1001, 1009, 2031, "
     "2033, 2329, 2448, 2518"},
    {2, "1016"},
    {3, "59"},
    {10, "42"},
    {17, "7"},
    {23, "16"},
    {28, "15, 88"},
    {49, "80, 81, 83, 186, 534, 654"},
    {51, "89, 184, 537, 2203, 2204"},
    {52, "85, 187"},
    {60, "93"},
    {73, "62, 115"},
    {75, "75"},
    {76, "74"},
    {81, "56, 58, 397"},
    {84, "66"},
    {85, "78"},
    {87, "76"},
    {88, "67"},
    {94, "84"},
    {115, "129, 381"},
    {122, "136, 272, 2005, 2022"},
    {124, "140"},
    {125, "176"},
    {132, "137"},
    {140, "54"},
    {147, "90 to 92, 185"},
    {152, "68, 77, 79, 156, 189, 2038"},
    {170, "153"},
    {181, "159"},
    {182, "192, 2449"},
    {183, "2304"},
    {184, "190"},
    {186, "171"},
    {191, "172"},
    {192, "188"},
    {193, "178"},
    {194, "179"},
    {195, "180"},
    {196, "181"},
    {197, "182"},
    {198, "191"},
    {212, "202"},
    {216, "199, 2210"},
    {217, "200"},
    {452, "341"},
};

std::vector<int> MakeTable(std::span<const SkillEffect> rows) {
  std::vector<int> table(CClientContext::kSkills, -1);
  for (const SkillEffect& row : rows) {
    ForEachIdRange(row.skills, [&](int first, int last) { std::fill(&table[first], &table[last] + 1, row.effect); });
  }
  return table;
}

int GetEffectAt(const std::vector<int>& table, int skillId) {
  return skillId >= 0 && skillId < static_cast<int>(table.size()) ? table[skillId] : -1;
}

bool IsScripted(CLuaHost* host, int skillId) {
  bool isScripted = false;
  return host && host->CallFunc("HaveSkillEffectInfo", "d>b", skillId, &isScripted) && isScripted;
}

void PlayScriptedWave(CLuaHost& host, std::string_view function, int skillId) {
  std::string name;
  host.CallFunc(function, "d>s", skillId, &name);
  if (!name.empty()) PlayWave(name);
}

// Calls back with each effect that the script lists. False when it can't tell how many there are.
template <class Visit>
bool ForEachEffect(CLuaHost& host, std::string_view countFunction, std::string_view function, int skillId,
                   Visit visit) {
  int count = 0;
  if (!host.CallFunc(countFunction, "d>d", skillId, &count)) return false;
  for (int i = 1; i <= count; ++i) {
    int effectId = -1;
    host.CallFunc(function, "dd>d", skillId, i, &effectId);
    if (effectId != -1) visit(effectId);
  }
  return true;
}

// False when the effect is none of particles.
bool SpawnParticles(int effectId, CGameActor* owner, const Vec3& position, int targetId) {
  CEffectMgr* particles = CEffectMgr::GetInstance();
  if (!particles || !particles->IsRegistered(effectId)) return false;
  particles->SpawnAnew(owner ? owner->m_gid : 0, effectId, position, targetId);
  return true;
}

}  // namespace

void CClientContext::InitSkillEffectTables() {
  m_skillActEffects = MakeTable(kActEffects);
  m_skillHitEffects = MakeTable(kHitEffects);
}

int CClientContext::GetSkillActEffect(int skillId) const { return GetEffectAt(m_skillActEffects, skillId); }

int CClientContext::GetSkillHitEffect(int skillId) const { return GetEffectAt(m_skillHitEffects, skillId); }

void CClientContext::SetActorDelay(std::uint32_t actorId, int value) {
  const auto delay = std::ranges::find(m_actorDelays, actorId, &std::pair<std::uint32_t, int>::first);
  if (delay != m_actorDelays.end()) {
    delay->second = value;
  } else {
    m_actorDelays.emplace_back(actorId, value);
  }
}

int CClientContext::GetActorDelay(std::uint32_t actorId) const {
  const auto delay = std::ranges::find(m_actorDelays, actorId, &std::pair<std::uint32_t, int>::first);
  return delay != m_actorDelays.end() ? delay->second : -1;
}

int CClientContext::GetScriptedBeginEffect(int skillId, int& motion) {
  if (!IsScripted(m_luaHost, skillId)) return -1;
  int effect = -1, scriptedMotion = -1;
  m_luaHost->CallFunc("GetBeginEffectID", "d>d", skillId, &effect);
  m_luaHost->CallFunc("GetBeginMotionType", "d>d", skillId, &scriptedMotion);
  if (scriptedMotion != -1) motion = scriptedMotion;
  return effect;
}

bool CClientContext::PlayScriptedSkillEffects(int skillId, int /*hits*/, CGameActor* source, CGameActor* target) {
  if (!source || !target || !IsScripted(m_luaHost, skillId)) return false;
  PlayScriptedWave(*m_luaHost, "GetEffectWaveFileName", skillId);
  const bool isPlayed = ForEachEffect(*m_luaHost, "GetEffectNum", "GetEffectID", skillId, [&](int effectId) {
    if (SpawnParticles(effectId, source, source->m_pos, target->m_gid)) return;
    CQrvEffect* effect = source->LaunchEffect(effectId);
    bool isOnTarget = false;
    if (effect) m_luaHost->CallFunc("IsOnTarget", "d>b", skillId, &isOnTarget);
    if (isOnTarget) effect->SetPoint(target->m_pos);
  });
  if (!isPlayed) return false;
  PlayScriptedWave(*m_luaHost, "GetTargetEffectWaveFileName", skillId);
  ForEachEffect(*m_luaHost, "GetTargetEffectNum", "GetTargetEffectID", skillId, [&](int effectId) {
    if (!SpawnParticles(effectId, target, target->m_pos, 0)) target->LaunchEffect(effectId);
  });
  return true;
}

bool CClientContext::PlayScriptedGroundEffects(int skillId, float x, float y, float z) {
  if (!IsScripted(m_luaHost, skillId)) return false;
  constexpr int kLonger = 10;  // than the effect itself
  const Vec3 position{x, y, z};
  PlayScriptedWave(*m_luaHost, "GetEffectWaveFileName", skillId);
  ForEachEffect(*m_luaHost, "GetGroundEffectNum", "GetGroundEffectID", skillId, [&](int effectId) {
    CGameMode* mode = GetGameMode();
    if (SpawnParticles(effectId, nullptr, position, 0) || !mode) return;
    mode->SpawnDummyEffectLauncher(position, effectId, GetEffectDuration(effectId) + kLonger);
  });
  return true;
}
