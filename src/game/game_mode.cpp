#include "game/game_mode.h"

#include <algorithm>
#include <chrono>
#include <thread>

#include "actors/player.h"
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
  m_mapName = name;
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
  PlacePlayer();
  InitCamera();
  PlayMapBgm();
  CPathPlanner::GetInstance().m_attr = m_world->m_attr;
  g_actorPickRoot.Build(1, 0, 0, screen.m_width, screen.m_height);
  CEnvEffectMgr& weather = CEnvEffectMgr::GetInstance();
  weather.m_useGroundLight = 0;
  weather.ForgetWeather();
  weather.EnterMapWeather(m_mapName);
  ResetFrameTimer();
  m_fadeInReq = 1;
  CMouseDevice& mouse = CMouseDevice::GetInstance();
  mouse.ClearButtons();
  m_lastMouseX = mouse.m_x;
  m_lastMouseY = mouse.m_y;
  SetSoundListenerOrientation(m_view->m_longitude);
}

void CGameMode::PlacePlayer() {
  CPlayer& player = *m_world->m_player;
  const CClientContext& context = CClientContext::GetInstance();
  GetWorldPos(context.m_cellX, context.m_cellY, player.m_pos.x, player.m_pos.z);
  player.m_pos.y = m_world->m_attr->GetHeight(player.m_pos.x, player.m_pos.z);
  player.m_speed = context.m_speed;
  player.WearCharacterLook();
}

void CGameMode::InitCamera() {
  m_view->m_at = m_view->m_destAt = m_world->m_player->m_pos;
  m_isOutdoor = !CClientContext::GetInstance().IsIndoorMap(m_mapName);
  if (!m_isOutdoor) m_view->m_longitude = m_view->m_destLongitude = kIndoorLongitude;
  m_view->m_latitude = m_view->m_destLatitude = m_isOutdoor ? g_options.outdoorLatitude : g_options.indoorLatitude;
  m_view->m_distance = m_view->m_destDistance = m_isOutdoor ? g_options.outdoorDistance : g_options.indoorDistance;
}

void CGameMode::PlayMapBgm() {
  const CClientContext& context = CClientContext::GetInstance();
  if (context.m_isBgmOn) PlayBgm(context.GetBgmFileName(m_mapName), 0);
  SetSoundRoomType(0);
}

int CGameMode::OnRun() {
  for (; BeginFrame(); std::this_thread::sleep_for(std::chrono::milliseconds(1))) OnUpdate();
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
  if (message == MM_GET_MAP_NAME) return ToMsgArg(m_mapName.c_str());
  return CMode::SendMsg(message, a, b, c, d);
}

Point CGameMode::GetWorldPosCell(float x, float z) const {
  Point cell;
  m_world->WorldToCell(x, z, cell.x, cell.y);
  return cell;
}

void CGameMode::GetWorldPos(int cellX, int cellY, float& x, float& z) const {
  m_world->CellToWorldF(static_cast<float>(cellX) + 0.5f, static_cast<float>(cellY) + 0.5f, x, z);
}
