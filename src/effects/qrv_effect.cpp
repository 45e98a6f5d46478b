#include "effects/qrv_effect.h"

#include <algorithm>
#include <memory>

#include "actors/able_to_make_effect.h"
#include "actors/actor_messages.h"
#include "actors/game_actor.h"
#include "app/modes/frame_timer.h"
#include "effects/effect_duration.h"
#include "effects/effect_files.h"
#include "effects/effect_id.h"
#include "effects/effect_prim.h"
#include "effects/scripts/script_table.h"
#include "game/game_mode.h"
#include "render/renderer.h"
#include "world/view.h"
#include "world/world.h"

CQrvEffect::~CQrvEffect() {
  DetachPrims();
  if (m_master) m_master->SendMsg(this, AM_EFFECT_ENDED);
}

void CQrvEffect::Init(CAbleToMakeEffect* owner, int effectId, float x, float y, float z) {
  m_effectId = effectId;
  m_master = owner;
  m_pos = owner->m_pos;
  m_angle = owner->m_roty;
  m_duration = GetEffectDuration(effectId);
  m_launchArg = {x, y, z};
  if (const std::string name = GetEffectStrName(effectId); !name.empty()) LoadStr(name);
}

bool CQrvEffect::OnProcess() {
  if (!m_master) return false;
  if (g_worldTickCount == 0 && !IsUngatedEffect(m_effectId)) return true;
  if (g_worldTickCount > 0 && m_master->m_isDrawn) m_master->m_renderFlags = m_master->m_isDrawn = 0;
  return RunEffectScript(*this) && ++m_stateCnt < m_duration;
}

void CQrvEffect::Render(const Matrix& view) {
  if (m_master) m_str.Draw({m_screenPos.x, m_screenPos.y}, m_master->m_pos, view);
}

void CQrvEffect::OnMsg(CGameObject* sender, int message, MsgArg a, MsgArg b, MsgArg c) {
  switch (message) {
    case EM_SET_POINT:
      if (a) m_launchArg = *FromMsgArg<const Vec3>(a);
      if (b) m_launchArg2 = *FromMsgArg<const Vec3>(b);
      break;
    case EM_END:
      m_master = nullptr;
      break;
    case EM_PRIM_ENDED:
      if (a) return DetachPrims();
      if (const auto found = std::ranges::find(m_primList, sender); found != m_primList.end()) m_primList.erase(found);
      if (m_curPrim == sender) m_curPrim = nullptr;
      break;
    case EM_SET_VALUE:
      SetValues(static_cast<int>(a), static_cast<int>(b), static_cast<int>(c));
      break;
    case EM_SET_PARAMS:
      std::copy_n(FromMsgArg<const float>(a), std::size(m_makerParam), m_makerParam);
      break;
    case EM_SET_DURATION:
      m_duration = static_cast<int>(a);
      break;
    case EM_FORWARDED:
      if (a >= kEffectFireOrb && a <= kEffectStoneOrb && m_curPrim) m_curPrim->m_phase = static_cast<int>(b);
      break;
  }
}

// The effects that copy their owner have no place of their own: m_pos holds the colour of the copies.
void CQrvEffect::SetValues(int value, int copies, int duration) {
  constexpr int kMostRepeats = 50;
  constexpr struct {
    int value, copies;
    Vec3 color;
  } kColors[] = {
      {kColored, kRedCopies, {250, 150, 150}},
      {kColored, kYellowCopies, {200, 200, 0}},
      {kColored, kOtherYellowCopies, {200, 200, 0}},
      {kColored, kBlueCopies, {180, 180, 250}},
      {kColored, kBriefWhiteCopies, {250, 250, 250}},
      {kColored, kEffectHallucinations, {250, 250, 250}},
      {kColored, 824, {250, 250, 250}},
      {kColored, kEffectQuickHallucinations, {250, 250, 250}},
      {kMarked, kRedCopies, {kGlowsRed, kGlowsRed, kGlowsRed}},
      {kMarked, kYellowCopies, {kGlowsYellow, kGlowsYellow, kGlowsYellow}},
  };
  if (value != kColored && value != kMarked) m_repeatCount = std::min(value, kMostRepeats);
  if (value == kColored && copies == kBriefWhiteCopies) m_duration = duration;
  for (const auto& row : kColors) {
    if (row.value == value && row.copies == copies) m_pos = row.color;
  }
}

CEffectPrim& CQrvEffect::LaunchEffectPrim(int kind, const Vec3& offset) {
  auto prim = std::make_unique<CEffectPrim>();
  prim->Init(this, kind, offset);
  m_curPrim = m_primList.emplace_back(prim.get());
  CWorld::GetInstance()->AddObject(std::move(prim));
  return *m_curPrim;
}

void CQrvEffect::DetachPrims() {
  for (CEffectPrim* prim : m_primList) prim->OnMsg(nullptr, EM_END);
  m_primList.clear();
  m_curPrim = nullptr;
}

bool CQrvEffect::StepStr(float dx, float dy, float dz) {
  if (!m_str.IsRunning()) return false;
  TLVertex owner;
  CRenderer::GetInstance()->ProjectVertex(m_master->m_pos, GetGameMode()->m_view->m_viewMatrix, owner);
  m_screenPos = {owner.x + dx, owner.y + dy, owner.z + dz};
  m_str.Step(m_stateCnt);
  return true;
}

void CQrvEffect::RestartStr() {
  if (!m_str.IsLoaded()) return;
  m_str.Restart();
  m_stateCnt = 0;
}
