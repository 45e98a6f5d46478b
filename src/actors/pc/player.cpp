#include "actors/pc/player.h"

#include "data/client_context.h"

namespace {

// Null without a word when nobody made the file.
template <class T>
ResRef<T> Hold(const std::string& name) {
  CResourceCache& cache = CResourceCache::GetInstance();
  return ResRef<T>(cache.IsExist(name) ? cache.Get<T>(name) : nullptr);
}

}  // namespace

CPlayer::CPlayer() { m_isPc = 1; }

bool CPlayer::OnProcess() { return ProcessState(); }

std::vector<SpritePart> CPlayer::GetParts() const {
  std::vector<SpritePart> parts = {{m_sprRes.get(), m_actRes.get(), m_bodyPaletteRes.get()}};
  if (m_headSprRes && m_headActRes) parts.push_back({m_headSprRes.get(), m_headActRes.get(), m_headPaletteRes.get()});
  return parts;
}

void CPlayer::WearCharacterLook() {
  const CClientContext& context = CClientContext::GetInstance();
  const int job = context.m_job, sex = context.m_sex;
  const std::string body = context.GetBodySprName(job, sex);
  if (!CResourceCache::GetInstance().IsExist(body)) return;
  SetSprName(body);
  SetActName(context.GetBodyActName(job, sex));
  int head = context.m_headStyle;
  m_headSprRes = Hold<CSprRes>(context.GetHeadSprName(job, sex, head));
  m_headActRes = Hold<CActRes>(context.GetHeadActName(job, sex, head));
  if (context.m_bodyPalette) {
    m_bodyPaletteRes = Hold<CPaletteRes>(context.GetBodyPaletteName(job, sex, context.m_bodyPalette));
  }
  if (context.m_headPalette) {
    m_headPaletteRes = Hold<CPaletteRes>(context.GetHeadPaletteName(head, job, sex, context.m_headPalette));
  }
}
