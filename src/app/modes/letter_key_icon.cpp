#include "app/modes/mode.h"
#include "data/client_context.h"
#include "render/renderer.h"
#include "render/texture_mgr.h"

// Shown while single letters use the shortcut bar.
void CMode::DrawLetterKeyIcon() {
  const CClientContext& context = CClientContext::GetInstance();
  if (!context.m_isLetterKeyMode || context.m_isLetterKeySuspended) return;
  const int bottom = CRenderer::GetInstance()->m_height;
  DrawTexture({113, bottom - 24, 136, bottom - 1}, 0, 0.0999f, Argb(0xEEFFFFFF),
              CTextureMgr::GetInstance().GetTexture("유저인터페이스\\item\\발뭉.bmp"), 0, 0, 1, 1);
}
