#include "world/env_effect.h"

#include <iterator>

#include "actors/pc/player.h"
#include "data/client_context.h"
#include "effects/effect_id.h"
#include "effects/qrv_effect.h"
#include "world/world.h"

namespace {

constexpr double kStep = 0.005f;  // how fast the tint moves, a frame
constexpr int kFadeFrames = 300;  // what an ended weather still lives

// By fx::WeatherKind.
constexpr int kWeatherEffects[] = {
    kEffectSummitClouds, kEffectCloudSea,   kEffectLowClouds, kEffectFog, kEffectDriftingCloudSea, kEffectRedClouds, -1,
    kEffectBlackClouds,  kEffectPinkClouds, kEffectStars,
};

CAbleToMakeEffect* GetPlayer() {
  const CWorld* world = CWorld::GetInstance();
  return world ? world->m_player : nullptr;
}

}  // namespace

void CEnvEffectMgr::SetMapLight(const Vec3& diffuse, const Vec3& ambient) {
  m_tint[0] = m_tintLimit[0] = diffuse.x;
  m_tint[1] = m_tintLimit[1] = diffuse.y;
  m_tint[2] = m_tintLimit[2] = diffuse.z;
  m_ambientColor[0] = ambient.x;
  m_ambientColor[1] = ambient.y;
  m_ambientColor[2] = ambient.z;
  m_darkening = 0;  // a status that lasts darkens the new map too
}

void CEnvEffectMgr::Process() {
  if (m_darkening) {
    for (int c = 0; c < 2; ++c) {
      if (m_tint[c] > 0.5f) m_tint[c] = static_cast<float>(m_tint[c] - kStep);
    }
  } else if (m_isFlashing) {
    if (++m_flashCount > 1000) m_isFlashing = 0;
    m_tint[0] = m_tint[1] = m_flashCount / 3 % 2 == 0 ? 0.2f : 1.0f;
  } else {
    for (int c = 0; c < 3; ++c) {
      if (m_tint[c] < 1 && m_tint[c] < m_tintLimit[c]) m_tint[c] = static_cast<float>(m_tint[c] + kStep);
    }
  }
  ForgetEndedWeather();
  for (int c = 0; c < 3; ++c) m_modelColor[c] = 1 - (1 - m_ambientColor[c]) * (1 - m_tint[c]);
}

void CEnvEffectMgr::EnterMapWeather(std::string_view mapName) {
  if (!CClientContext::GetInstance().m_isEffectOn) return;
  for (const auto& [map, weather] : m_weatherTable) {
    if (map != mapName) continue;
    if (weather == "snow") LaunchSnow();
    if (weather == "sakura") LaunchSakura();
    if (weather == "pokjuk") LaunchFireworks();
  }
}

void CEnvEffectMgr::LaunchSnow() { Launch(kEffectSnow); }

void CEnvEffectMgr::LaunchSakura() { Launch(kEffectCherryPetals); }

void CEnvEffectMgr::LaunchWeather(std::uint8_t kind) {
  Launch(kind < std::size(kWeatherEffects) ? kWeatherEffects[kind] : -1);
}

void CEnvEffectMgr::LaunchFireworks() {
  m_weatherOwner = GetPlayer();
  if (!m_weatherOwner) return;
  m_weatherOwner->LaunchEffect(kEffectFireworkBangs);
  for (int i = 0; i < 160; ++i) m_weatherOwner->LaunchEffect(kEffectRockets);
}

void CEnvEffectMgr::EndWeather() {
  ForgetEndedWeather();
  if (m_weatherEffect) m_weatherEffect->m_duration = m_weatherEffect->m_stateCnt + kFadeFrames;
}

Vec3 CEnvEffectMgr::GetLightDir() const {
  const int angle = (m_flashCount >> 3) + 90;
  return {1000 * GetCosByDeg(angle), -1000 * GetSinByDeg(angle), 0};
}

// While an ended weather runs out no other begins. One that still runs goes on, but only the newest can be ended.
void CEnvEffectMgr::Launch(int effectId) {
  ForgetEndedWeather();
  if (m_weatherEffect && m_weatherEffect->m_duration - m_weatherEffect->m_stateCnt <= kFadeFrames) return;
  m_weatherOwner = GetPlayer();
  if (m_weatherOwner && effectId >= 0) m_weatherEffect = m_weatherOwner->LaunchEffect(effectId);
}

// The owner may be gone too: a move makes a new player.
void CEnvEffectMgr::ForgetEndedWeather() {
  if (!m_weatherOwner || m_weatherOwner != GetPlayer() || !m_weatherOwner->IsOwnedEffect(m_weatherEffect)) {
    ForgetWeather();
  }
}
