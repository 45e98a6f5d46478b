#include "game/game_mode.h"

#include <algorithm>
#include <cmath>

#include "actors/pc/player.h"
#include "app/modes/frame_timer.h"
#include "app/mouse_device.h"
#include "app/options.h"
#include "app/sound.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "game/mode_messages.h"
#include "particles/effect_mgr.h"
#include "render/renderer.h"
#include "render/texture_mgr.h"
#include "res/resource.h"
#include "ui/window_mgr.h"
#include "world/actor_pick.h"
#include "world/env_effect.h"
#include "world/path.h"
#include "world/view.h"
#include "world/world.h"

namespace {}  // namespace

CGameMode::CGameMode() = default;
CGameMode::~CGameMode() = default;

void CGameMode::OnInit(const std::string& name) {
  CRenderer& screen = *CRenderer::GetInstance();
  m_rswName = name;
  m_world = std::make_unique<CWorld>();
  m_world->m_mode = this;
  m_view = std::make_unique<CView>();
  m_view->m_world = m_world.get();
  screen.Clear(true);
  m_view->Reset();
  if (!m_world->LoadWorld()) {
    CModeController::GetInstance().ChangeMode(kLoginMode, "login.rsw");
    return;
  }
  const CClientContext& context = CClientContext::GetInstance();
  GetPlayer().m_pos = GetWorldPos(context.m_cellX, context.m_cellY);
  GetPlayer().m_speed = context.m_speed;
  GetPlayer().WearCharacterLook();
  InitCamera();
  PlayMapBgm();
  CPathPlanner::GetInstance().m_attr = m_world->m_attr;
  g_actorPickRoot.Build(1, 0, 0, screen.m_width, screen.m_height);
  CEnvEffectMgr& weather = CEnvEffectMgr::GetInstance();
  weather.m_useGroundLight = 0;
  weather.ForgetWeather();
  weather.EnterMapWeather(m_rswName);
  ResetFrameTimer();
  m_fadeInReq = 1;
  CMouseDevice& mouse = CMouseDevice::GetInstance();
  mouse.ClearButtons();
  m_lastMouseX = mouse.m_x;
  m_lastMouseY = mouse.m_y;
  SetSoundListenerOrientation(m_view->m_longitude);
}

void CGameMode::InitCamera() {
  m_view->m_at = m_view->m_destAt = m_world->m_player->m_pos;
  m_isOutdoor = !CClientContext::GetInstance().IsIndoorMap(m_rswName);
  if (!m_isOutdoor) m_view->m_longitude = m_view->m_destLongitude = m_indoorLongitude;
  m_view->m_latitude = m_view->m_destLatitude = m_isOutdoor ? g_options.outdoorLatitude : g_options.indoorLatitude;
  m_view->m_distance = m_view->m_destDistance = m_isOutdoor ? g_options.outdoorDistance : g_options.indoorDistance;
}

void CGameMode::PlayMapBgm() {
  const CClientContext& context = CClientContext::GetInstance();
  if (context.m_isBgmOn) PlayBgm(context.GetBgmFileName(m_rswName), 0);
  SetSoundRoomType(0);
}

int CGameMode::OnRun() {
  while (BeginFrame()) OnUpdate();
  FadeOut(false);
  return 1;
}

void CGameMode::OnExit() {
  StopAllEffects();
  RemoveBalloonText();
  (m_isOutdoor ? g_options.outdoorLatitude : g_options.indoorLatitude) = m_view->m_destLatitude;
  (m_isOutdoor ? g_options.outdoorDistance : g_options.indoorDistance) = m_view->m_destDistance;
  m_world->Clear();
  m_world.reset();
  m_view.reset();
  g_actorPickRoot.Clear();
  CPathPlanner::GetInstance().m_attr = nullptr;

  CResourceCache& cache = CResourceCache::GetInstance();
  for (const char* extension : {"rsm", "rsw", "gat"}) cache.UnloadUnlockedByExt(extension);
  cache.UnloadOld();
  CTextureMgr::GetInstance().PurgeTextures();
  CRenderer::GetInstance()->ResetDrawLists();
  CRenderer::GetInstance()->ReleaseSpriteTextures();
  if (CEffectMgr* effects = CEffectMgr::GetInstance()) effects->DeleteAll();
}

MsgArg CGameMode::SendMsg(int message, MsgArg a, MsgArg b, MsgArg c, MsgArg d) {
  if (message == MM_GET_MAP_NAME) return ToMsgArg(m_rswName.c_str());
  return CMode::SendMsg(message, a, b, c, d);
}

CPlayer& CGameMode::GetPlayer() const { return *m_world->m_player; }

CGameActor* CGameMode::FindActorOrPlayer(std::uint32_t id) const {
  return id == CClientContext::GetInstance().m_accountId ? m_world->m_player : m_world->FindActorById(id);
}

Point CGameMode::GetCellPos(float x, float z) const {
  const SubCell place = GetCellAndSubCell(x, z);
  return {place.x, place.y};
}

Point CGameMode::GetPlayerCellPos() const { return GetCellPos(GetPlayer().m_pos.x, GetPlayer().m_pos.z); }

SubCell CGameMode::GetCellAndSubCell(float x, float z) const {
  const C3dAttr& grid = *m_world->m_attr;
  const float cellX = static_cast<float>(grid.m_width / 2) + x / static_cast<float>(grid.m_cellSize);
  const float cellY = static_cast<float>(grid.m_height / 2) + z / static_cast<float>(grid.m_cellSize);
  const auto whole = [](float value) { return static_cast<int>(std::floor(value)); };
  const auto sixteenths = [&](float value) { return whole((value - std::floor(value)) * 16) % 16; };
  return {whole(cellX), whole(cellY), sixteenths(cellX), sixteenths(cellY)};
}

Vec3 CGameMode::GetWorldPos(int cellX, int cellY) const { return GetWorldPosOfSubCell({cellX, cellY}); }

Vec3 CGameMode::GetWorldPosOfSubCell(const SubCell& place) const {
  Vec3 position;
  m_world->CellToWorldF(static_cast<float>(place.x) + static_cast<float>(place.subX) / 16,
                        static_cast<float>(place.y) + static_cast<float>(place.subY) / 16, position.x, position.z);
  position.y = m_world->m_attr->GetHeight(position.x, position.z);
  return position;
}
