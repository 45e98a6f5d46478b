#include "actors/render_object.h"

#include <algorithm>
#include <cmath>

#include "actors/common_sprites.h"
#include "actors/pc/player.h"
#include "base/clock.h"
#include "base/color.h"
#include "base/trunc_int.h"
#include "data/client_context.h"
#include "render/renderer.h"
#include "res/wave.h"
#include "world/world.h"

namespace {

template <class T>
T* Bind(ResRef<T>& place, std::string_view name) {
  place = ResRef(CResourceCache::GetInstance().Get<T>(name));
  return place.get();
}

Vec3 GetPlayerPosition() {
  const CWorld* world = CWorld::GetInstance();
  return world && world->m_player ? world->m_player->m_pos : Vec3();
}

}  // namespace

CRenderObject::CRenderObject() : m_createTick(NowMs()), m_commonSprites(CommonSprites::Share()) {
  SetSpriteFiles(m_commonSprites->m_nobody);
}

CRenderObject::~CRenderObject() = default;

CSprRes* CRenderObject::SetSprName(std::string_view name) { return Bind(m_sprRes, name); }

CActRes* CRenderObject::SetActName(std::string_view name) { return Bind(m_actRes, name); }

void CRenderObject::SetSpriteFiles(SpriteFiles files) {
  m_sprRes = std::move(files.sprite);
  m_actRes = std::move(files.actions);
}

void CRenderObject::SetPalName(std::string_view name) {
  m_palName = name;
  Bind(m_palRes, name);
}

const char* CRenderObject::GetActName() const { return m_actRes ? m_actRes->GetName().c_str() : nullptr; }

void CRenderObject::SetTlvert(float x, float y) {
  m_screenX = TruncInt(x);
  m_screenY = TruncInt(y);
}

void CRenderObject::ProjectToScreen(const Matrix& view) {
  float x, y, oow;
  CRenderer::GetInstance()->ProjectPoint(m_pos, view, x, y, oow);
  SetTlvert(x, y);
}

int CRenderObject::Get8DirEx(float rotation, bool isRounded) const {
  if (!isRounded) return CGameObject::Get8Dir(rotation);
  return static_cast<int>((GetAngleToCamera(rotation) + 22.5f) / 45) % 8;
}

int CRenderObject::GetScreenAngle(float rotation) const { return static_cast<int>(GetAngleToCamera(rotation)); }

float GetRotationDeg(float x1, float z1, float x2, float z2) {
  constexpr float kPi = 3.141592f;
  const float angle = std::atan2(x2 - x1, -(z2 - z1)) / kPi * 180;
  return angle >= 360 ? angle - 360 : angle < 0 ? angle + 360 : angle;
}

void CRenderObject::TurnTo(float x, float z) { m_roty = GetRotationDeg(m_pos.x, m_pos.z, x, z); }

float CRenderObject::GetDistanceTo(float x, float z) const { return std::hypot(x - m_pos.x, z - m_pos.z); }

float CRenderObject::GetDistance3dTo(float x, float y, float z) const {
  return std::hypot(y - m_pos.y, GetDistanceTo(x, z));
}

bool CRenderObject::GetTargetPos(std::uint32_t actorId, Vec3& position) const {
  const CGameActor* target = nullptr;
  if (const CWorld* world = CWorld::GetInstance()) {
    target = CClientContext::GetInstance().IsMyActorId(actorId) ? world->m_player : world->FindActorById(actorId);
  }
  position = target ? target->m_pos : m_pos * 2 - GetPlayerPosition();
  return target != nullptr;
}

void CRenderObject::SetArgb(int a, int r, int g, int b) {
  int shift = 32;
  for (const int channel : {a, r, g, b}) {
    shift -= 8;
    if (channel != -1) m_argb = (m_argb & ~(0xFFu << shift)) | (channel & 0xFFu) << shift;
  }
}

void CRenderObject::SetAlpha(float alpha) { SetArgb(std::clamp(TruncInt(alpha), 0, 255), -1, -1, -1); }

void CRenderObject::AddArgb(int a, int r, int g, int b) {
  if (m_isStatusTinted) return;
  const auto sum = [](int channel, int more) { return std::clamp(channel + more, 0, 255); };
  const Argb own(m_argb);
  SetArgb(sum(own.A(), a), sum(own.R(), r), sum(own.G(), g), sum(own.B(), b));
}

void CRenderObject::PlayWaveHere(std::string_view name) const {
  const Vec3 away = m_pos - GetPlayerPosition();
  PlayWave(name, away.x, 0, away.z);
}
