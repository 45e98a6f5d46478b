#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/math3d.h"

class CAbleToMakeEffect;
class CQrvEffect;

inline int g_isPlayerBlind = 0;  // the own actor's status darkens the world

// Weather, and the tint that it lays over the world.
class CEnvEffectMgr {
 public:
  static CEnvEffectMgr& GetInstance() {
    static CEnvEffectMgr instance;
    return instance;
  }

  void AddWeather(std::string_view mapName, std::string_view weather) { m_weatherTable.emplace_back(mapName, weather); }
  void SetMapLight(const Vec3& diffuse, const Vec3& ambient);
  void Process();
  void EnterMapWeather(std::string_view mapName);
  void LaunchSnow();
  void LaunchSakura();
  void LaunchWeather(std::uint8_t kind);
  void LaunchFireworks();
  void EndWeather();
  void ForgetWeather() { m_weatherEffect = nullptr; }
  void SetDarkening() { m_darkening = 1; }
  void ClearDarkening() { m_darkening = 0; }
  void StartFlash() {
    m_isFlashing = 1;
    m_flashCount = 0;
  }
  void StopFlash() { m_isFlashing = 0; }
  Vec3 GetLightDir() const;

  std::uint8_t m_darkening = 0, m_useGroundLight = 1, m_isFlashing = 0;
  std::vector<std::pair<std::string, std::string>> m_weatherTable;  // map, weather
  CAbleToMakeEffect* m_weatherOwner = nullptr;
  float m_tint[3] = {1, 1, 1}, m_tintLimit[3] = {}, m_ambientColor[3] = {}, m_modelColor[3] = {1, 1, 1};
  CQrvEffect* m_weatherEffect = nullptr;
  int m_flashCount = 0;

 private:
  void Launch(int effectId);
  void ForgetEndedWeather();
};
