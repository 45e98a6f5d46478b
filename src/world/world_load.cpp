#include <algorithm>
#include <system_error>

#include "actors/actor_messages.h"
#include "actors/game_object.h"
#include "app/app_window.h"
#include "app/home_text.h"
#include "app/modes/mode.h"
#include "app/modes/mode_messages.h"
#include "app/sound.h"
#include "base/clock.h"
#include "base/code_page.h"
#include "base/errors.h"
#include "base/log.h"
#include "data/client_context.h"
#include "game/game_mode.h"
#include "particles/effect_mgr.h"
#include "platform/crash_report.h"
#include "platform/files.h"
#include "render/renderer.h"
#include "render/texture_mgr.h"
#include "ui/window_mgr.h"
#include "world/env_effect.h"
#include "world/ground.h"
#include "world/model_instance.h"
#include "world/object_makers.h"
#include "world/world.h"

namespace {

constexpr float kNearDistance = 200;             // models so close to the player are there from the start
constexpr std::uint32_t kProgressInterval = 16;  // no screen shows more pictures

bool Refuse(std::string_view korean, std::string_view english) {
  ShowErrorMessage(HomeText(korean, english));
  return false;
}

void ShowProgress(int percent) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  windows.SendMsg(kLoadingProgress, percent);
  windows.DrawLoadingScreen();
  CRenderer& renderer = *CRenderer::GetInstance();
  if (renderer.DrawScene()) renderer.Flip(false);
  ProcessMessages();
}

}  // namespace

bool CWorld::LoadWorld() {
  const char* name = FromMsgArg<const char>(CModeController::GetInstance().GetMode()->SendMsg(MM_GET_MAP_NAME));
  return LoadWorld(name ? name : "");
}

bool CWorld::LoadWorld(std::string_view mapName) {
  m_worldRes = ResRef(CResourceCache::GetInstance().Get<C3dWorldRes>(mapName));
  if (!m_worldRes) return Refuse("world에 NULL값이 들어왔습니다", "The map could not be loaded.");
  const C3dWorldRes& map = *m_worldRes.get();
  if (m_mode) {
    constexpr int kOrder[] = {2, 3, 0, 1};
    for (int i = 0; i < 4; ++i) m_mode->m_groundBounds[i] = map.m_groundBounds[kOrder[i]];
  }

  g_worldLightDir = map.m_lightDir;
  g_worldDiffuse = map.m_diffuse;
  g_worldAmbient = map.m_ambient;
  CRenderer::GetInstance()->SetLight(g_worldLightDir, g_worldDiffuse, g_worldAmbient);
  CEnvEffectMgr::GetInstance().SetMapLight(map.m_diffuse, map.m_ambient);

  if (!LoadGround()) return false;
  LoadModels();
  BuildQuadTree();
  CreateMapObjects();
  m_ground->ComputeAttrLight();
  m_ground->SetWater(map.m_waterLevel, map.m_waterType, map.m_waterAnimSpeed, static_cast<int>(map.m_wavePitch),
                     static_cast<int>(map.m_waveSpeed), map.m_waveHeight);
  m_insertedCount = static_cast<int>(m_models.size());

  m_isLeaving = false;
  try {
    m_loader = std::thread(&CWorld::LoadFarModels, this);
  } catch (const std::system_error&) {
    LoadFarModels();
  }
  CreatePlayer();
  return true;
}

bool CWorld::LoadGround() {
  CResourceCache& cache = CResourceCache::GetInstance();
  if (m_worldRes->m_attrFile.empty())
    return Refuse("attr 파일이 rsw 내에 지정되어 있지 않습니다", "The map names no attribute file.");
  m_attr = cache.Get<C3dAttr>(m_worldRes->m_attrFile);
  if (!m_attr) return Refuse("attr 파일 읽기에 실패", "The map's attribute file could not be read.");
  m_attr->m_cellSize = 5;

  if (m_worldRes->m_groundFile.empty())
    return Refuse("gnd 파일이 rsw 내에 지정되어 있지 않습니다", "The map names no ground file.");
  CGndRes* ground = cache.Get<CGndRes>(m_worldRes->m_groundFile);
  if (!ground) return Refuse("ground에 NULL이 들어왔습니다.", "The map's ground could not be loaded.");
  if (!ground->m_loaded) return Refuse("맵이 옛 버젼입니다", "The map is of an old version.");
  m_ground = std::make_unique<C3dGround15>();
  m_ground->Build(*ground, g_worldLightDir, g_worldDiffuse, g_worldAmbient);
  m_ground->m_attr = m_attr;
  cache.Unload(ground);
  return true;
}

// What stands near the player now, the rest on the loader thread.
void CWorld::LoadModels() {
  const CClientContext& context = CClientContext::GetInstance();
  g_playerRefPos = {};
  CellToWorldF(context.m_cellX + 0.5f, context.m_cellY + 0.5f, g_playerRefPos.x, g_playerRefPos.z);

  const std::vector<RswModel>& records = m_worldRes->m_models;
  m_models.clear();
  m_models.reserve(records.size());
  int shown = -1;
  std::uint32_t shownTime = 0;
  for (std::size_t i = 0; i < records.size(); ++i) {
    const int percent = static_cast<int>(100 * (i + 1) / records.size());
    if (percent != shown && (percent == 100 || ElapsedMs(shownTime) >= kProgressInterval)) {
      ShowProgress(shown = percent);
      shownTime = NowMs();
    }
    const float distance = (records[i].position - g_playerRefPos).Length();
    if (distance > kNearDistance) {
      m_farModels.push_back({distance, &records[i]});
    } else if (auto model = MakeModel(records[i])) {
      m_models.push_back(std::move(model));
    }
  }
}

std::unique_ptr<C3dModelInstance> CWorld::MakeModel(const RswModel& record) const {
  const C3dModelRes* model = CResourceCache::GetInstance().Get<C3dModelRes>(record.modelFile);
  if (!model || model->m_nodes.empty()) {
    LogOnce(ToUtf8(record.modelFile, platform::kNameCodePage) +
            (model ? ": a model without parts" : ": model not found"));
    return nullptr;
  }
  auto instance = std::make_unique<C3dModelInstance>();
  instance->SetAnimSpeed(record.animSpeed);
  instance->CopyVolumeBoxes(model->m_volumeBoxes);
  instance->SetPosition(record.position);
  instance->SetRotation(record.rotation);
  instance->SetScale(record.scale);
  instance->Build(*model);
  instance->m_blockType = record.blockType;
  instance->m_seeThroughAllowed = 0;
  instance->m_name = record.name;
  instance->SetLight(g_worldLightDir, g_worldDiffuse, g_worldAmbient);
  return instance;
}

void CWorld::LoadFarModels() {
  platform::AddSpareStack();
  std::ranges::stable_sort(m_farModels, {}, &FarModel::distance);
  for (const FarModel& far : m_farModels) {
    if (m_isLeaving) return;
    if (auto model = MakeModel(*far.record)) AddLoadedModel(std::move(model));
    std::this_thread::yield();
  }
}

void CWorld::AddLoadedModel(std::unique_ptr<C3dModelInstance> instance) {
  m_models.push_back(std::move(instance));
  ++m_pendingCount;
}

void CWorld::InsertLoadedModels() {
  for (int left = m_pendingCount; left > 0; --left) {
    m_quadRoot.Insert(m_models[m_insertedCount].get(), 0);
    ++m_insertedCount;
    --m_pendingCount;
  }
  if (m_quadRoot.m_dirty && m_ground) m_quadRoot.UpdateYBounds(0);
}

void CWorld::BuildQuadTree() {
  m_quadRoot.Clear();
  const float halfWidth = m_ground->m_width * m_ground->m_zoom / 2,
              halfHeight = m_ground->m_height * m_ground->m_zoom / 2;
  m_quadRoot.m_min = {-halfWidth, 0, -halfHeight};
  m_quadRoot.m_max = {halfWidth - 1, 0, halfHeight - 1};
  m_quadRoot.Subdivide(0);
  for (const auto& model : m_models) m_quadRoot.Insert(model.get(), 0);
  m_quadRoot.SetGround(m_ground.get(), 0);
  m_quadRoot.SetAttr(m_attr, 0);
  if (m_worldRes->m_quadTree.empty()) {
    m_quadRoot.UpdateYBounds(0);
  } else {
    std::size_t next = 0;
    m_quadRoot.CopyBounds(0, m_worldRes->m_quadTree, next);
  }
}

void CWorld::CreateMapObjects() {
  const auto start = [this](const ObjectMakers::Maker& maker, const auto& record) {
    AddObject(maker());
    m_objects.back()->SendMsg(nullptr, AM_INIT, ToMsgArg(&record));
  };
  CEffectMgr* particles = CEffectMgr::GetInstance();
  for (const RswEffect& effect : m_worldRes->m_effects) {
    if (particles && particles->IsRegistered(effect.effectId)) {
      particles->SpawnEffect(0, effect.effectId, effect.position);
    } else {
      start(g_objectMakers.effectMaker, effect);
    }
  }
  if (particles) particles->LoadEmitterInfo(true);
  if (!g_soundMode) return;
  for (const RswSound& sound : m_worldRes->m_sounds) start(g_objectMakers.soundMaker, sound);
}

void CWorld::WaitForLoader() {
  m_isLeaving = true;
  if (m_loader.joinable()) m_loader.join();
  m_farModels.clear();
  m_pendingCount = 0;
}

void CWorld::Clear() {
  WaitForLoader();
  m_quadRoot.Clear();
  ClearObjects();
  m_models.clear();
  m_insertedCount = 0;
  m_ground.reset();
  m_worldRes = {};
  CResourceCache::GetInstance().UnloadOld();
  CTextureMgr::GetInstance().PurgeTextures();
}
