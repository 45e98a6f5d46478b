#include "spare/granny_pc.h"

#include <bitset>
#include <cmath>

#include "data/client_context.h"
#include "game/game_mode.h"
#include "world/env_effect.h"
#include "world/ground.h"
#include "world/world.h"

void CGrannyPc::SetLook(const ActorLook& look) {
  constexpr const char* kPartFiles[] = {"pchd_10.gr2", "pchr_99.gr2", "pcbd_10.gr2", "pcpt_10.gr2", "pcle_10.gr2"};
  SetSex(look.sex);
  m_head = look.head;
  m_headPalette = look.headPalette;
  m_weapon = look.weapon;
  m_shield = look.shield;
  m_accessory1 = look.accessory1;
  m_accessory2 = look.accessory2;
  m_accessory3 = look.accessory3;
  SetJob(look.job);
  for (std::size_t i = 0; i < m_parts.size(); ++i) {
    m_parts[i].Load(kPartFiles[i]);
    if (i > 0 && m_parts[i].GetRes() && m_parts[0].GetRes()) m_parts[i].GetRes()->RebindMeshes(*m_parts[0].GetRes());
  }
}

void CGrannyPc::SetJobLook(int job) { m_shadowZoom = CClientContext::GetInstance().GetNpcLocationRadius(job); }

void CGrannyPc::CleanUp() {
  HideHpGauge();
  m_parts[0] = {};
}

MsgArg CGrannyPc::SendMsg(CGameObject* sender, int message, MsgArg a, MsgArg b, MsgArg c, MsgArg d) {
  return message == AM_CHANGE_JOB_2 ? 0 : CPc::SendMsg(sender, message, a, b, c, d);
}

void CGrannyPc::SetAction(int action, int /*speed*/, int motionType) {
  constexpr int kSitAction = 16;
  m_animIndex = action == kSitAction ? PosedModel::kSit : PosedModel::GetAnimationOf(action);
  m_parts[0].Restart(m_animIndex, motionType == 1 && m_stateId != kStateSit);
}

void CGrannyPc::ProcessMotion() {
  m_isMotionFinished = m_stateId != kStateAttack || m_parts[0].GetTimeLeft(PosedModel::kAttack) <= 0.1f;
}

bool CGrannyPc::ProcessState() {
  return m_stateId == kStateBorrowedPose ? CGameActor::ProcessState() : CPc::ProcessState();
}

// A model has neither another figure's actions nor the frames that some jobs play for a skill.
void CGrannyPc::SetState(int state, int endsPush) {
  m_jobOverride.fill(-1);
  m_jobOverrideTop = -1;
  CPc::SetState(state, endsPush);
  if (state == kStateSkill) m_isSeqRange = 0;
}

bool CGrannyPc::OnProcess() {
  constexpr float kTurn = 16;
  ProcessStatusTimers();
  ProcessDelayedMsgs();
  UpdateAttachedWindows();
  UpdateGaugePos();
  RecoverColor();
  const bool isAlive = ProcessState();
  PlayMotionSounds();

  if (std::exchange(m_isFirstFrame, false)) m_modelYaw = 180 - m_roty;
  const float left = std::remainder(180 - m_roty - m_modelYaw, 360.f);
  if (std::abs(left) > kTurn) m_modelYaw += std::copysign(kTurn, left);
  m_modelYaw -= 360 * std::floor(m_modelYaw / 360);
  return isAlive;
}

void CGrannyPc::Render(const Matrix& view) {
  constexpr int kGrid = 35;  // cells on which his shadow may fall
  ProjectToScreen(view);
  m_frameCounter = (m_frameCounter + 1) % 3;
  m_parts[0].Advance();
  const CGameMode* mode = GetGameMode();
  if (!mode || !m_parts[0].GetPose()) return;
  Matrix fromView;
  fromView.Invert(view);
  PosedModel::Shading shading{.light = {}, .contrast = 128};
  shading.light.Transform(CEnvEffectMgr::GetInstance().GetLightDir(), fromView);
  shading.light.Normalize();

  const Matrix placement = m_parts[0].GetPlacement(m_pos, m_modelYaw);
  const Point own = mode->GetCellPos(m_pos.x, m_pos.z), first{own.x - kGrid / 2, own.y - kGrid / 2};
  std::bitset<kGrid * kGrid> shaded;
  for (PosedModel& part : m_parts) {
    for (int i = 0; i < part.GetMeshCount(); ++i) {
      const GrannyMeshData mesh = part.GetMesh(i, m_parts[0].GetPose());
      part.RenderMesh(mesh, placement, view, shading);
      Matrix toWorld;
      toWorld.Multiply(mesh.matrix, placement);
      for (const GrannyVertex& vertex : mesh.vertices) {
        Vec3 place;
        place.Transform(vertex.position, toWorld);
        const Point cell = mode->GetCellPos(place.x, place.z);
        if (cell.x < first.x || cell.x >= first.x + kGrid || cell.y < first.y || cell.y >= first.y + kGrid) continue;
        shaded.set((cell.y - first.y) * kGrid + cell.x - first.x);
      }
    }
  }
  constexpr Vec2 kNoPicture[4];
  for (int i = 0; i < kGrid * kGrid; ++i) {
    if (!shaded[i]) continue;
    mode->m_world->m_ground->DrawCellTexture(view, first.x + i % kGrid, first.y + i / kGrid, Argb(0x40000000), nullptr,
                                             kNoPicture);
  }
}
