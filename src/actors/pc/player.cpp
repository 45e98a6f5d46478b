#include "actors/pc/player.h"

#include "data/client_context.h"
#include "game/game_mode.h"

namespace {

// Null without a word when nobody made the file.
template <class T>
ResRef<T> Hold(const std::string& name) {
  CResourceCache& cache = CResourceCache::GetInstance();
  return ResRef<T>(cache.IsExist(name) ? cache.Get<T>(name) : nullptr);
}

}  // namespace

CPlayer::CPlayer() {
  const CClientContext& context = CClientContext::GetInstance();
  m_isPc = 1;
  m_gid = context.m_accountId;
  m_speed = context.m_speed;
  const CGameMode* game = GetGameMode();
  if (!game || !game->m_world) return;
  m_pos = game->GetWorldPos(context.m_cellX, context.m_cellY);
  WearCharacterLook();
}

bool CPlayer::OnProcess() { return ProcessState(); }

void CPlayer::Render(const Matrix& view) {
  CPc::Render(view);
  if (!m_isVisible || !m_actRes || !m_headSprRes || !m_headActRes) return;
  const CActMotion& head =
      m_headActRes->GetMotion(m_curAction, m_curMotion % m_headActRes->GetMotionCount(m_curAction));
  const Point offset = GetAttachShift(&m_actRes->GetMotion(m_curAction, m_curMotion), &head);
  const Standpoint at = Project(view);
  int order = 0;
  for (const CActLayer& clip : head.layers) {
    auto layer = ProjectLayer(at, *m_headSprRes.get(), clip, {++order, offset});
    if (!layer) continue;
    layer->SetPalette(m_headPaletteRes.get());
    RenderLayer(*layer, at);
  }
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
    m_isPalette = 1;
    SetPalName(context.GetBodyPaletteName(job, sex, context.m_bodyPalette));
  }
  if (context.m_headPalette) {
    m_headPaletteRes = Hold<CPaletteRes>(context.GetHeadPaletteName(head, job, sex, context.m_headPalette));
  }
}
