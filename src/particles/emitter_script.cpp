#include "particles/emitter_script.h"

#include <algorithm>
#include <cmath>

#include "base/trunc_int.h"
#include "data/client_context.h"
#include "data/scripts/lua_host.h"
#include "data/scripts/native_functions.h"
#include "game/game_mode.h"
#include "particles/effect_mgr.h"
#include "particles/emitter_effect.h"

namespace {

enum EmitterSetting {
  kSetRestart,
  kSetVelocityMin,
  kSetVelocityMax,
  kSetAccel,
  kSetPosition,
  kSetSpawnBox,
  kSetColor,
  kSetRate,
  kSetSize,
  kSetLife,
  kSetTexture,
  kSetSpeed,
  kSetBlendSrc,
  kSetBlendDest,
  kSetCount,
};

int LuaSetEffectInfo(lua_State* state) {
  int argument = 0;
  const auto number = [&] {
    const double value = luaL_checknumber(state, ++argument);
    return std::isnan(value) ? 0 : static_cast<float>(std::clamp(value, -1e9, 1e9));
  };
  const auto whole = [&] { return TruncInt(number()); };
  const auto channel = [&] { return std::clamp(whole(), 0, 255); };
  const auto point = [&] { return Vec3{number(), number(), number()}; };
  const auto range = [&](float& min, float& max) {
    const Vec2 ends{number(), number()};
    min = ends.x, max = ends.y;
  };

  const int index = whole(), setting = whole();
  const CEffectMgr* effects = CEffectMgr::GetInstance();
  CEmitterEffect* emitter = effects ? effects->GetEmitter(index) : nullptr;
  if (!emitter) return 0;
  // clang-format off
  switch (setting) {
    case kSetRestart:     emitter->RestartParticles(); break;
    case kSetVelocityMin: emitter->m_velocityMin = point(); break;
    case kSetVelocityMax: emitter->m_velocityMax = point(); break;
    case kSetAccel:       emitter->m_accel = point(); break;
    case kSetPosition:    emitter->m_pos = point(); break;
    case kSetSpawnBox:    emitter->m_spawnBox = point(); break;
    case kSetColor:       emitter->m_color = {channel(), channel(), channel(), channel()}; break;
    case kSetRate:        range(emitter->m_rateMin, emitter->m_rateMax); break;
    case kSetSize:        range(emitter->m_sizeMin, emitter->m_sizeMax); break;
    case kSetLife:        range(emitter->m_lifeMin, emitter->m_lifeMax); break;
    case kSetTexture:     emitter->m_textureName = luaL_checkstring(state, 3); break;
    case kSetSpeed:       emitter->SetParticleSpeed(number()); break;
    case kSetBlendSrc:    emitter->m_blendSrc = whole(); break;
    case kSetBlendDest:   emitter->m_blendDest = whole(); break;
    case kSetCount:       emitter->SetParticleCount(whole()); break;
  }
  // clang-format on
  return 0;
}

constexpr NativeFunction kEmitterFunctions[] = {{"SetEffectInfo", LuaSetEffectInfo}};

}  // namespace

void AddEmitterFunctions() { AddNativeFunctions(kEmitterFunctions); }

// The name is the server's, and becomes the path of a script.
std::string GetMapBaseName(std::string_view fileName) {
  constexpr std::string_view kPlain = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789_-@";
  std::string name(fileName);
  if (const std::size_t at = name.rfind('@'); at != name.npos && at >= 4) name.erase(at - 4, 3);
  name.resize(std::min(name.find('.'), name.size()));
  return name.find_first_not_of(kPlain) == name.npos ? name : "";
}

std::string MakeEmitterInfoName(std::string_view baseName) {
  std::string name = "_" + std::string(baseName) + "_emitterInfo";
  if (const std::size_t at = name.find('@'); at != name.npos) name.erase(at, 1);
  return name;
}

void CEffectMgr::LoadEmitterInfo(bool checkOpened) {
  CLuaHost* host = CClientContext::GetInstance().m_luaHost;
  if (m_emitters.empty() || !host) return;
  const std::string base = GetMapBaseName(GetGameMode()->GetMapName());
  if (base.empty()) return;
  const std::string table = MakeEmitterInfoName(base);
  bool isOpened = false;
  if (checkOpened) host->CallFunc("IsOpenedEmitterInfoFiles", "s>b", table, &isOpened);
  if (!isOpened) host->LoadFile("Lua Files\\EffectTool\\" + base);
  host->CallFunc("ReadEmitterInfoz", "s", table);
}
