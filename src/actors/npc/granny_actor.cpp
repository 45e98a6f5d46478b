#include "actors/npc/granny_actor.h"

#include <algorithm>

#include "base/trunc_int.h"
#include "data/client_context.h"
#include "effects/effect_id.h"
#include "game/game_mode.h"
#include "render/renderer.h"
#include "render/texture_mgr.h"
#include "res/bitmap_res.h"
#include "world/env_effect.h"
#include "world/view.h"

C3dGrannyGameActor::C3dGrannyGameActor(std::string_view modelName) : m_modelName(modelName) {}

C3dGrannyGameActor::~C3dGrannyGameActor() = default;

// The server tells the look again with every walk; the model stays what it is.
void C3dGrannyGameActor::InitLook(int job, int sex, int /*value*/) {
  SetJob(job);
  SetSex(sex);
  if (!m_model.GetRes()) m_model.Load(m_modelName);
  m_3dKind = job == 1181 || job == 1284 ? kHugeModel : job == kGuildFlagJob ? kFlagModel : kPlainModel;
  if (C3dGrannyModelRes* model = m_model.GetRes(); model && m_3dKind == kHugeModel) {
    model->m_pickWidth = model->m_pickHeight = 30;
  }
  CGameMode* mode = GetGameMode();
  if (m_3dKind != kFlagModel || !mode) return;
  const std::string emblem = CClientContext::GetInstance().GetEmblemFileName(m_lookId1, m_lookId2);
  if (!CResourceCache::GetInstance().IsExist(emblem)) mode->SendMsg(MM_GUILD_EMBLEM_REQ, m_lookId1);
}

void C3dGrannyGameActor::SetAction(int action, int /*speed*/, int motionType) {
  m_stateId = m_animIndex = PosedModel::GetAnimationOf(action);
  m_model.Restart(m_animIndex, motionType == 1);
}

bool C3dGrannyGameActor::Animate(float speed) {
  m_model.Advance(speed);
  if (m_animIndex != PosedModel::kAttack || !m_model.HasEnded(PosedModel::kAttack)) return false;
  m_animIndex = PosedModel::kStand;
  m_model.Play(PosedModel::kStand, false);
  return true;
}

// Only a hurried attack is animated here; all else when it is drawn.
void C3dGrannyGameActor::ProcessMotion() {
  constexpr float kLeastFactor = 0.01f;
  m_isMotionFinished = m_stateId != kStateAttack;
  if (m_stateId != kStateAttack || m_attackMotionFactor >= 1) return;
  if (Animate(1 / std::max(m_attackMotionFactor, kLeastFactor))) m_attackMotionFactor = 1;
}

bool C3dGrannyGameActor::OnProcess() {
  ProcessMotion();
  ProcessStatusTimers();
  ProcessDelayedMsgs();
  UpdateAttachedWindows();
  UpdateMonsterGage();
  const bool isAlive = ProcessState();
  TurnModel();
  return isAlive;
}

void C3dGrannyGameActor::TurnModel() {
  constexpr int kSlack = 12;
  constexpr float kTurn = 6;
  if (m_roty > 360) m_roty = static_cast<float>(TruncInt(m_roty) % 360);
  if (std::exchange(m_isFirstFrame, false)) {
    m_modelYaw = 180 - m_roty;
    return;
  }
  if (m_modelYaw > 360) m_modelYaw = static_cast<float>(TruncInt(m_modelYaw) % 360);
  if (m_modelYaw < 0) m_modelYaw += 360;
  const int ahead = (TruncInt(m_modelYaw - static_cast<float>(180 - TruncInt(m_roty))) % 360 + 360) % 360;
  if (ahead > kSlack && ahead < 360 - kSlack) m_modelYaw += ahead < 180 ? -kTurn : kTurn;
}

void C3dGrannyGameActor::MakeCorpse() {
  if (CGameMode* mode = GetGameMode()) mode->CreateCorpse3d(m_pos, m_modelYaw, m_modelName);
}

void C3dGrannyGameActor::Render(const Matrix& view) {
  Animate(1);
  const CGameMode* mode = GetGameMode();
  if (m_gid == kNoId || !m_model.GetRes() || !mode) return;
  const bool isFlag = m_3dKind == kFlagModel;
  const Matrix placement = m_model.GetPlacement(isFlag ? m_pos : m_pos - Vec3{2, 0, 2}, m_modelYaw);
  if (isFlag) {
    RenderFlag(placement, view);
  } else {
    RenderFigure(placement, view);
  }

  float x, y, oow;
  CRenderer::GetInstance()->ProjectPoint(m_pos, view, x, y, oow);
  GrannyScreenRect rect;
  if (oow > 0 && m_model.GetRes()->GetScreenRect(rect, view, placement, mode->m_view->m_eye)) {
    const auto [top, bottom] = std::minmax(rect.y0, rect.y1);
    AddPickRect(PickRect(rect.x0, top, rect.x1, bottom, rect.oow), x, y);
  } else {
    SetTlvert(x, y);
  }
}

void C3dGrannyGameActor::RenderFigure(const Matrix& placement, const Matrix& view) {
  constexpr int kSmokingJob = 1181, kSmokingMesh = 28;
  constexpr std::size_t kSmokingVertex = 64;
  Matrix fromView;
  fromView.Invert(view);
  PosedModel::Shading shading{.light = {}, .contrast = 128, .alpha = m_alpha};
  shading.light.Transform(CEnvEffectMgr::GetInstance().GetLightDir(), fromView);
  shading.light.Normalize();
  for (int i = 0; i < m_model.GetMeshCount(); ++i) {
    const GrannyMeshData mesh = m_model.GetMesh(i);
    if (m_job == kSmokingJob && i == kSmokingMesh && mesh.texture && mesh.vertices.size() > kSmokingVertex) {
      const Vec3& place = mesh.vertices[kSmokingVertex].position;
      LaunchEffect(kEffectSmokePuff, place.x, place.y, place.z, -m_modelYaw);
    }
    m_model.RenderMesh(mesh, placement, view, shading);
  }
}

void C3dGrannyGameActor::RenderFlag(const Matrix& placement, const Matrix& view) {
  constexpr int kEmblemMesh = 1;
  PosedModel::Shading shading{.light = {}, .contrast = 100, .alpha = m_alpha};
  shading.light.Transform(GetGameMode()->m_view->GetViewDir(), view);
  shading.light.Normalize();
  for (int i = 0; i < m_model.GetMeshCount(); ++i) {
    GrannyMeshData mesh = m_model.GetMesh(i);
    if (i == kEmblemMesh) mesh.texture = GetEmblemTexture();
    m_model.RenderMesh(mesh, placement, view, shading);
  }
}

// Made once: a flag whose emblem isn't here yet stays blank.
CTexture* C3dGrannyGameActor::GetEmblemTexture() {
  constexpr int kSize = 24;
  if (m_emblemTexture) return m_emblemTexture.get();
  const std::string name = CClientContext::GetInstance().GetEmblemFileName(m_lookId1, m_lookId2);
  CResourceCache& files = CResourceCache::GetInstance();
  const CEmblemRes* file = files.IsExist(name) ? files.Get<CEmblemRes>(name) : nullptr;  // it may still come for others
  std::vector<std::uint32_t> pixels = file ? file->m_emblem.m_pixels : std::vector<std::uint32_t>();
  pixels.resize(kSize * kSize);
  m_emblemTexture = CTextureMgr::GetInstance().CreateTexture(kSize, kSize, kArgb1555);
  if (m_emblemTexture) m_emblemTexture->Update(0, 0, kSize, kSize, pixels.data());
  return m_emblemTexture.get();
}

CGrannyCorpse3d::CGrannyCorpse3d(std::string_view modelName) {
  m_model.Load(modelName);
  m_model.Play(PosedModel::kDie, true);
}

bool CGrannyCorpse3d::OnProcess() {
  constexpr int kLastOpaqueFrame = 355, kLastFrame = 600;
  if (m_frameCount > kLastOpaqueFrame) m_alpha = static_cast<std::uint8_t>(kLastFrame - m_frameCount);
  return m_frameCount++ <= kLastFrame;
}

void CGrannyCorpse3d::Render(const Matrix& view) {
  m_model.Advance();
  Matrix fromView;
  fromView.Invert(view);
  // Each component is made from those that have been changed before it.
  Vec3 light{0, -300, 0};
  for (const auto component : {&Vec3::x, &Vec3::y, &Vec3::z}) {
    Vec3 turned;
    turned.Transform(light, fromView);
    light.*component = turned.*component;
  }
  light.Normalize();
  const Matrix placement = m_model.GetPlacement(m_pos, m_modelYaw);
  for (int i = 0; i < m_model.GetMeshCount(); ++i)
    m_model.RenderMesh(m_model.GetMesh(i), placement, view, {light, 100, m_alpha});
}
