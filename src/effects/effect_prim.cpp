#include "effects/effect_prim.h"

#include <algorithm>

#include "app/modes/frame_timer.h"
#include "base/errors.h"
#include "base/text.h"
#include "effects/kinds/kind_table.h"
#include "effects/prim_kind_id.h"
#include "effects/prim_settings.h"
#include "effects/qrv_effect.h"
#include "render/texture_mgr.h"

CEffectPrim::~CEffectPrim() {
  if (m_master) m_master->OnMsg(this, EM_PRIM_ENDED);
}

void CEffectPrim::Init(CQrvEffect* master, int kind, const Vec3& offset) {
  m_master = master;
  m_kind = kind;
  m_offset = offset;
  m_pos = m_center = master->m_pos;
}

bool CEffectPrim::OnProcess() {
  if (!m_master) return false;
  const fx::PrimKind* kind = fx::FindPrimKind(m_kind);
  if (kind && kind->rules & fx::kFollows) m_pos = m_master->m_pos;
  if (g_worldTickCount == 0 && !IsSteppedWithoutTick()) return true;
  if (kind && !kind->step(*this)) return false;
  if (!kind && m_frame == 0) ShowErrorMessage(FormatToString("Illegal Effect PrimitiveId %d", m_kind));
  return ++m_frame <= m_lifeTime;
}

bool CEffectPrim::IsSteppedWithoutTick() const {
  const int mode = m_band[0].m_state;
  return (m_kind == kPrimDriftingPicture && mode >= fx::kStatusIconState) ||
         (m_kind == kPrimCrossedQuads && mode == fx::kUngatedState);
}

void CEffectPrim::Render(const Matrix& view) {
  const fx::PrimKind* kind = fx::FindPrimKind(m_kind);
  if (!m_isVisible || !kind || !kind->draw) return;
  fx::PrimPen pen(*this, view);
  kind->draw(*this, pen);
}

void CEffectPrim::OnMsg(CGameObject* /*sender*/, int message) {
  if (message == EM_END) m_master = nullptr;
}

CEffectPrim& CEffectPrim::SetTextures(std::initializer_list<std::string_view> names) {
  m_textures.clear();
  for (const std::string_view name : names) m_textures.emplace_back(CTextureMgr::GetInstance().GetTexture(name));
  m_texCount = static_cast<int>(names.size());
  return *this;
}

CEffectPrim& CEffectPrim::SetTextureSeries(const char* format, int first, int count) {
  m_textures.clear();
  for (int i = 0; i < count; ++i) {
    m_textures.emplace_back(CTextureMgr::GetInstance().GetTexture(FormatToString(format, first + i)));
  }
  m_texCount = count;
  return *this;
}

CEffectPrim& CEffectPrim::SetSprite(std::string_view stem) { return SetSpriteFiles(SpriteFiles::Load(stem)), *this; }

CEffectPrim& CEffectPrim::PitchThenTurn() {
  m_matrix.MakeXRotation(fx::Rad(m_pitch));
  m_matrix.RotateY(fx::Rad(m_angle));
  return *this;
}

CEffectPrim& CEffectPrim::TurnThenPitch() {
  m_matrix.MakeYRotation(fx::Rad(m_angle));
  m_matrix.RotateX(fx::Rad(m_pitch));
  return *this;
}

CTexture* CEffectPrim::GetTexture(int index) const {
  return static_cast<std::size_t>(index) < m_textures.size() ? static_cast<CTexture*>(m_textures[index]) : nullptr;
}

void CEffectPrim::UpdateAlpha() {
  if ((m_useAlphaKeys || m_useSpeedKeys) && IsKeyDue()) TakeAlphaKey();
  TurnAlphaAtLimits();
  const std::int64_t masterLeft = std::int64_t{m_master->m_duration} - m_master->m_stateCnt;
  if (!m_masterFadeDone && m_lifeTime - m_frame > masterLeft + 1) {
    m_masterFadeDone = 1;
    FadeOutOver(static_cast<int>(std::max<std::int64_t>(masterLeft, 0)), 1);
  }
  if (m_frame == m_fadeOutFrame) FadeOutOver(m_lifeTime - m_frame, m_fadeOutRate);
  m_alpha = std::min(std::max(m_alpha + m_alphaSpeed, m_alphaMin), m_alphaMax);
  m_argb = PackColor(m_alpha);
}

void CEffectPrim::TurnAlphaAtLimits() {
  const bool isAtLimit = m_alphaSpeed >= 0 ? m_alpha >= m_alphaMax : m_alpha <= m_alphaMin;
  if (m_flags & kAlphaPingPong && isAtLimit) m_alphaSpeed = -m_alphaSpeed;
}

bool CEffectPrim::IsKeyDue() {
  if (static_cast<std::size_t>(m_keyIndex) >= m_keyFrames.size()) m_keyIndex = 0;
  return !m_keyFrames.empty() && static_cast<float>(m_frame) == m_keyFrames[m_keyIndex];
}

void CEffectPrim::TakeAlphaKey() {
  if (m_useAlphaKeys) {
    m_alpha = m_keyValues[m_keyIndex];
    m_alphaMax = m_keyValues2[m_keyIndex];
  } else {
    m_alphaSpeed = m_keyValues[m_keyIndex];
  }
  ++m_keyIndex;
}

void CEffectPrim::FadeOutOver(int frames, float rate) {
  m_flags &= ~kAlphaPingPong;
  m_alphaSpeed = frames > 0 ? -(m_alpha / static_cast<float>(frames)) * rate : -m_alpha;
}

std::uint32_t CEffectPrim::PackColor(float alpha) const { return fx::Pack(TruncInt(alpha), {m_red, m_green, m_blue}); }

void CEffectPrim::ApplyColorOverride(int& red, int& green, int& blue) const {
  if (!m_master) return;
  const auto [newRed, newGreen, newBlue, newBlend] = m_master->m_colorOverride;
  if (newRed != -1) red = newRed;
  if (newGreen != -1) green = newGreen;
  if (newBlue != -1) blue = newBlue;
}

void CEffectPrim::GetBlendOverride(int& destBlend) const {
  if (m_master && m_master->m_colorOverride[3] != -1) destBlend = m_master->m_colorOverride[3];
}

bool CEffectPrim::AdvanceTexFrame() { return AdvanceFrame(m_texCount, false); }

bool CEffectPrim::AdvanceActFrame() { return AdvanceFrame(GetMotionCount(), m_flags & kHoldLastMotion); }

bool CEffectPrim::AdvanceFrame(int count, bool holdsLast) {
  if (!fx::Every(m_frame, m_frameDelay)) return true;
  ++m_curMotion;
  if (m_loop) m_curMotion %= std::max(count, 1);
  if (m_loop || m_curMotion != count) return true;
  if (holdsLast) --m_curMotion;
  return holdsLast;
}

PrimTrail CEffectPrim::GetPresent() const {
  return {m_pos, m_corner, m_radius, m_size, m_angle, m_matrix, m_red, m_green, m_blue, m_alpha, PackColor(m_alpha)};
}

void CEffectPrim::InitTrail() { m_trail.assign(std::clamp(m_trailLength, 1, kLongestTrail), GetPresent()); }

void CEffectPrim::ShiftTrail() {
  m_trail.resize(std::clamp(m_trailLength, 1, kLongestTrail));
  const auto count = static_cast<float>(m_trail.size());
  for (std::size_t i = m_trail.size() - 1; i > 0; --i) {
    PrimTrail& record = m_trail[i] = m_trail[i - 1];
    record.m_alpha = m_alpha - static_cast<float>(i) * (m_alpha / count);
    record.m_argb = PackColor(record.m_alpha);
    record.m_size = m_size - static_cast<float>(i) * (m_size / count) * 0.5f;
  }
  m_trail[0] = GetPresent();
}
