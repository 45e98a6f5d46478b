// Sky, fog and weather of the maps that have their own.
#include "game/map_looks.h"

#include <algorithm>
#include <cstdlib>
#include <initializer_list>
#include <span>

#include "app/client_info.h"
#include "data/client_context.h"
#include "effects/weather.h"
#include "game/game_mode.h"
#include "render/renderer.h"
#include "world/env_effect.h"

namespace {

struct MapLook {
  std::uint32_t value;
  std::initializer_list<std::string_view> maps;
};

const MapLook kBackgroundColors[] = {
    {0xFF99CCFF,
     {"sela",       "valkyrie",   "qwc01",      "hellir",     "airplane",   "airplane_01", "shw_gld",    "bat_fild02",
      "que_qshw01", "gld2_old",   "que_qshw02", "que_qshw03", "que_qshw04", "que_qshw05",  "que_qoru01", "que_qoru02",
      "que_qoru03", "que_qoru04", "que_qoru05", "bat_b01",    "bat_b02",    "2009qwc_03",  "2009qwc_07"}},
    {0xFF6699CC, {"honsuri", "hon_dun02", "ra_shrsky", "que_shrsky", "sky1", "defence02"}},
    {0xFFE0D5C2, {"morva_boss"}},
    {0xFF290086, {"1@mist", "lor_dun01"}},
    {0xFF0F3A93, {"lor_fild01"}},
    {0xFF061523, {"hol_fild01"}},
    {0xFF13003B, {"lor_fild02"}},
    {0xFF330033, {"5@tower"}},
};
const MapLook kInstanceColors[] = {{0xFF330033, {"5@tower"}}, {0xFF290086, {"1@mist"}}};

const MapLook kAmbientEffects[] = {
    {fx::kSummitClouds, {"kel_fild07", "torvald_01"}},
    {fx::kCloudSea,
     {"sela", "honsuri", "hon_dun02", "ra_shrsky", "que_shrsky", "shw_gld", "bat_fild02", "bat_b01", "bat_b02",
      "gld2_old", "2009qwc_03", "2009qwc_07", "sky1", "defence02"}},
    {fx::kLowClouds,
     {"valkyrie", "qwc01", "hellir", "que_qshw01", "que_qshw02", "que_qshw03", "que_qshw04", "que_qshw05", "que_qoru01",
      "que_qoru02", "que_qoru03", "que_qoru04", "que_qoru05"}},
    {fx::kFog, {"eisendam"}},
    {fx::kDriftingCloudSea, {"airplane", "airplane_01"}},
    {fx::kRedClouds, {"morva_boss", "dun_fild22", "dun_fild22b"}},
    {fx::kBlackClouds, {"6@tower"}},
    {fx::kPinkClouds, {"5@tower"}},
    {fx::kStars, {"1@mist", "lor_fild01", "lor_fild02", "lor_dun01", "hol_fild01"}},
};
const MapLook kInstanceEffects[] = {
    {fx::kBlackClouds, {"6@tower"}}, {fx::kPinkClouds, {"5@tower"}}, {fx::kStars, {"1@mist"}}};

// The copies of an instance map have three characters before its name.
const MapLook* FindLook(std::string_view rswName, std::span<const MapLook> byName, std::span<const MapLook> instances) {
  const std::string_view copied = rswName.substr(std::min<std::size_t>(rswName.size(), 3));
  for (const MapLook& look : instances) {
    if (copied.starts_with(*look.maps.begin())) return &look;
  }
  if (!rswName.ends_with(".rsw")) return nullptr;
  const std::string name = CutEnding(rswName);
  for (const MapLook& look : byName) {
    if (std::ranges::find(look.maps, name) != look.maps.end()) return &look;
  }
  return nullptr;
}

}  // namespace

std::string CutEnding(std::string_view fileName) {
  return std::string(fileName.substr(0, std::max<std::size_t>(fileName.size(), 4) - 4));
}

Argb GetBackgroundColor(std::string_view rswName) {
  const MapLook* look = FindLook(rswName, kBackgroundColors, kInstanceColors);
  return Argb(look ? look->value : 0);
}

void CGameMode::SetupFog(int isOn) {
  bool isFound = false;
  const std::vector<std::string>& values = CClientContext::GetInstance().GetFogParameterValues(m_rswName, isFound);
  const bool hasFog = isOn && isFound && values.size() >= 4;
  if (hasFog) {
    const std::string digits = values[2].substr(std::min<std::size_t>(values[2].size(), 2));
    g_fogNear = std::strtof(values[0].c_str(), nullptr);
    g_fogFar = std::strtof(values[1].c_str(), nullptr);
    g_fogColor = Argb(static_cast<std::uint32_t>(std::strtoul(digits.c_str(), nullptr, 16)));
    g_fogDensity = std::strtof(values[3].c_str(), nullptr);
  }
  CRenderer::GetInstance()->SetFog(hasFog);
}

void CGameMode::LaunchMapWeather() {
  CEnvEffectMgr& weather = CEnvEffectMgr::GetInstance();
  weather.ForgetWeather();
  weather.EnterMapWeather(m_rswName);
  const bool isWinter = m_rswName == "xmas_fild01.rsw" || m_rswName == "xmas.rsw";
  if (!CClientContext::GetInstance().m_isEffectOn) {
    if (isWinter) weather.EndWeather();
    return;
  }
  if (isWinter) weather.LaunchSnow();
  if (const MapLook* look = FindLook(m_rswName, kAmbientEffects, kInstanceEffects)) {
    weather.LaunchWeather(static_cast<std::uint8_t>(look->value));
  }
  const bool hasFireworks = g_serviceType == kServiceMalaysia || g_serviceType == kServiceSingapore;
  if (hasFireworks && m_rswName == "palmso.rsw") weather.LaunchFireworks();
}
