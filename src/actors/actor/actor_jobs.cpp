// Which job an actor shows.
#include <iterator>

#include "actors/game_actor.h"
#include "data/client_context.h"
#include "data/jobs/job_rules.h"

namespace {

// The player's outlive his actor, who is made anew on each map.
template <class Actor>
auto& GetJobOverrides(Actor& actor) {
  return actor.IsPlayer() ? CClientContext::GetInstance().m_jobOverride : actor.m_jobOverride;
}

void ShowJobOverride(CGameActor& actor, int job) {
  actor.m_nameHeight = 0;
  actor.SetJobLook(job > 0 ? job : actor.GetEffectiveJob());
  actor.SetState(actor.m_stateId);
}

}  // namespace

int CGameActor::GetEffectiveJob() const {
  constexpr int kWeddingJob = 22, kWinterJob = 26, kSummerJob = 27;
  if (IsBodyOptionBit12(m_effectState)) return kWeddingJob;
  if (!IsBodyOptionBit15(m_effectState)) {
    if (IsBodyOptionBit16(m_effectState)) return kWinterJob;
    if (IsBodyOptionBit18(m_effectState)) return kSummerJob;
  }
  return AdjustJobForOption(m_job, m_effectState);
}

int CGameActor::AdjustJobForOption(int job, int option) { return GetMountedJob(job, option); }

bool CGameActor::IsPcJob(int job) { return CClientContext::IsPlayerJob(job); }

void CGameActor::SetJob(int job) {
  m_job = GetUnmountedJob(job);
  SetJobLook(GetEffectiveJob());
}

int CGameActor::GetJobOverride() const {
  if (m_jobOverrideTop != -1) return m_jobOverrideTop;
  const std::array<int, 3>& jobs = GetJobOverrides(*this);
  return jobs[2] != -1 ? jobs[2] : jobs[1] != -1 ? jobs[1] : jobs[0];
}

void CGameActor::SetJobOverride(int job, int kind) {
  if (kind >= 0 && kind < std::ssize(m_jobOverride)) GetJobOverrides(*this)[kind] = job;
  ShowJobOverride(*this, job);
}

void CGameActor::SetJobOverrideTop(int job) {
  m_jobOverrideTop = job;
  ShowJobOverride(*this, job);
}

int CGameActor::GetJobOverrideKind(int status) { return status == 651 ? 1 : status == 665 ? 2 : 0; }
