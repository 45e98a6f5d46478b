#include <epoxy/gl.h>

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <thread>

#include "actors/register_objects.h"
#include "base/text.h"
#include "bench/compare.h"
#include "bench/rows.h"
#include "data/client_context.h"
#include "fs/archive_set.h"
#include "platform/files.h"
#include "platform/window/window.h"
#include "render/d3d_device.h"
#include "render/renderer.h"
#include "render/texture_mgr.h"
#include "res/register_types.h"
#include "sample/formats/archive_writer.h"
#include "sample/formats/attr_file.h"
#include "sample/formats/ground_file.h"
#include "sample/formats/picture_file.h"
#include "sample/formats/world_file.h"
#include "sample/village/village_models.h"
#include "sample/village/village_textures.h"
#include "world/ground.h"
#include "world/model_instance.h"
#include "world/view.h"
#include "world/world.h"

namespace {

constexpr int kCells = 300, kModels = 2000, kKinds = 80;

GroundFile MakeGround() {
  GroundFile ground;
  ground.width = ground.height = kCells;
  ground.textures = {"ground.bmp"};
  ground.lightmaps.resize(1);
  ground.lightmaps[0].fill(128);
  ground.surfaces.resize(kCells * kCells, {{0, 1, 0, 1}, {0, 0, 1, 1}, 0, 0, 0xFFFFFFFF});
  ground.cells.resize(kCells * kCells);
  for (int i = 0; i < kCells * kCells; ++i) ground.cells[i].top = i;
  return ground;
}

// Houses of many kinds, each with textures of its own, all over the map.
std::map<std::string, Bytes> MakeMap() {
  std::map<std::string, Bytes> files;
  C3dAttr attr;
  attr.Create(2 * kCells, 2 * kCells);
  files["speed.gat"] = WriteAttr(attr);
  files["speed.gnd"] = WriteGround(MakeGround());

  files["texture\\ground.bmp"] = WriteBmp(art::Canvas(64, 64, 0xFF508040));
  for (int frame = 0; frame < 32; ++frame) {
    files[FormatToString("texture\\워터\\water0%02d.jpg", frame)] = WriteJpg(art::Canvas(64, 64, 0xFF406080));
  }

  std::map<std::string, Bytes> pictures;
  for (const art::ModelTexture& texture : art::ModelTextures()) pictures[texture.name] = WriteBmp(texture.paint());
  for (int kind = 0; kind < kKinds; ++kind) {
    const std::string name = "kind" + std::to_string(kind);
    SampleModel model = MakeHouse({{}, 0, 40.0f + static_cast<float>(kind % 9), 34, 40}, kind % 3);
    for (std::string& texture : model.textures) {
      const Bytes& picture = pictures.at(texture);
      texture = name + texture.substr(texture.find('\\'));
      texture.replace(texture.size() - 3, 3, "bmp");
      files["texture\\" + texture] = picture;
    }
    files["model\\" + name + ".rsm"] = WriteModel(model);
  }

  C3dWorldRes world;
  world.m_groundFile = "speed.gnd";
  world.m_attrFile = "speed.gat";
  world.m_diffuse = {1, 1, 1};
  for (int i = 0; i < kModels; ++i) {
    RswModel& model = world.m_models.emplace_back();
    model.modelFile = "kind" + std::to_string(i * 7 % kKinds) + ".rsm";
    model.position = {static_cast<float>(i % 50 * 60 - 1470), 0, static_cast<float>(i / 50 * 75 - 1460)};
  }
  files["speed.rsw"] = WriteWorld(world, 2, 0);
  return files;
}

constexpr double kTick = 0.016;

struct Walk {
  double longestFrame = 0;
  int framesBesideLoader = 0, farModelsInView = 0;
};

// From the map's middle towards its edge, far faster than anybody walks: the camera is to meet models as they arrive.
Walk WalkOutwards(int frames) {
  constexpr float kStride = 12;
  Walk walk;
  CClientContext::GetInstance().SetPlayerPosition(kCells, kCells, 0);
  CRenderer& renderer = *CRenderer::GetInstance();
  CWorld world;
  if (!world.LoadWorld("speed.rsw")) return walk;
  const int nearModels = world.m_insertedCount;
  world.ClearObjects();  // the camera would follow the player
  CView view;
  view.m_world = &world;
  view.Reset();
  const std::uint32_t firstFrame = renderer.m_frameCount;
  for (int frame = 0; frame < frames; ++frame) {
    view.m_destAt.z += kStride;
    const double work = SecondsOf([&] {
      world.Process();
      world.m_ground->AnimateWater();
      view.Update();
      renderer.ClearBackground();
      view.Render();
      renderer.DrawScene();
    });
    const double rasterising = SecondsOf([&] {
      renderer.Flip(false);
      glFinish();
    });
    walk.longestFrame = std::max(walk.longestFrame, work);
    walk.framesBesideLoader += world.m_insertedCount < kModels;
    std::this_thread::sleep_for(std::chrono::duration<double>(kTick - work - rasterising));
  }
  for (int i = nearModels; i < world.m_insertedCount; ++i) {
    const std::uint32_t drawn = world.m_models[i]->m_lastDrawnFrame;
    walk.farModelsInView += drawn > firstFrame && drawn <= renderer.m_frameCount;
  }
  if (world.m_insertedCount < kModels) walk.farModelsInView = 0;  // the walk ended before the loader
  world.Clear();
  CResourceCache::GetInstance().UnloadAll();
  CTextureMgr::GetInstance().Clear();
  return walk;
}

}  // namespace

double LoadFarModels() {
  constexpr int kLeastFrames = 4, kLeastModels = 50, kWalks = 3;
  // So small that rasterising in software leaves the processors to the loader. As much is queued as on any screen.
  constexpr int kFrameWidth = 64, kFrameHeight = 48;
  setenv("SDL_VIDEODRIVER", "offscreen", 1);
  if (!platform::OpenWindow({"", -1, -1, kFrameWidth, kFrameHeight, false})) return kFailed;
  CD3DDevice::GetInstance().CreateBuffers(kFrameWidth, kFrameHeight);
  CreateRenderer(CD3DDevice::GetInstance());
  InitDegreeTables();
  RegisterResourceTypes();
  RegisterWorldObjects();
  const std::string path = platform::GamePath((std::filesystem::temp_directory_path() / "quorvane_map.nmp").native());
  platform::WriteFile(path, MakeArchive(MakeMap()));
  CArchiveSet::GetInstance().AddArchive(path);

  WalkOutwards(3);  // the driver compiles its shaders once a run; nothing that was loaded stays
  // A pause of the client's own comes back with every walk, one of the machine's does not.
  double longestFrame = 1e9;
  bool isTelling = false;
  for (int i = 0; i < kWalks; ++i) {
    const Walk walk = WalkOutwards(100);
    if (walk.framesBesideLoader < kLeastFrames || walk.farModelsInView < kLeastModels) continue;
    longestFrame = std::min(longestFrame, walk.longestFrame);
    isTelling = true;
  }

  CArchiveSet::GetInstance().Clear();
  platform::RemoveFile(path);
  DestroyRenderer();
  CD3DDevice::GetInstance().DestroyObjects();
  platform::CloseWindow();
  return isTelling ? longestFrame / kTick : kFailed;
}
