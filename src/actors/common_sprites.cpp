#include "actors/common_sprites.h"

#include <string>
#include <utility>

#include "base/clock.h"
#include "base/time_value.h"
#include "data/client_context.h"

namespace {

// Nobody has asked for these yet, so nobody is told that they are missing.
SpriteFiles LoadIfThere(const std::string& stem) {
  CResourceCache& cache = CResourceCache::GetInstance();
  return cache.IsExist(stem + ".spr") && cache.IsExist(stem + ".act") ? SpriteFiles::Load(stem) : SpriteFiles();
}

}  // namespace

std::shared_ptr<CommonSprites> CommonSprites::Share() {
  constexpr int kNobodysJob = 46;
  static std::weak_ptr<CommonSprites> shared;
  if (auto sprites = shared.lock()) return sprites;
  auto sprites = std::make_shared<CommonSprites>();
  sprites->m_nobody = LoadIfThere("NPC\\" + CClientContext::GetInstance().GetJobName(kNobodysJob));
  sprites->m_shadow = LoadIfThere("shadow");
  shared = sprites;
  return sprites;
}

const SpriteFiles& CommonSprites::GetDisguise() {
  constexpr int kJobs[] = {1312, 1389, 1272};
  constexpr std::uint32_t kCalendarPause = 1000;
  if (m_disguiseJob != 0 && ElapsedMs(m_dateTick) < kCalendarPause) return m_disguise;
  m_dateTick = NowMs();
  CTimeValue today;
  today.SetNow();
  const int job = kJobs[today.GetDay() % 3];
  if (std::exchange(m_disguiseJob, job) != job) {
    m_disguise = SpriteFiles::Load("몬스터\\" + CClientContext::GetInstance().GetJobName(job));
  }
  return m_disguise;
}
