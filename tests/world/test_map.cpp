#include "world/test_map.h"

#include <thread>

#include "actors/register_objects.h"
#include "base/clock.h"
#include "platform/files.h"
#include "render/d3d_device.h"
#include "render/texture_mgr.h"
#include "res/register_types.h"
#include "sample/formats/attr_file.h"
#include "sample/formats/ground_file.h"
#include "sample/formats/world_file.h"
#include "sample/village/model_kit.h"
#include "world/model_instance.h"

void MapTest::SetUp() {
  ScreenTest::SetUp();
  CreateRenderer(CD3DDevice::GetInstance());
  RegisterResourceTypes();
  RegisterWorldObjects();
  m_file.m_groundFile = "test.gnd";
  m_file.m_attrFile = "test.gat";
  m_file.m_diffuse = {1, 1, 1};
  platform::MakeFolder("data\\model");

  GroundFile ground;
  ground.width = ground.height = kCells;
  ground.textures = {"none.bmp"};
  ground.lightmaps.resize(1);
  ground.surfaces = {{{0, 1, 0, 1}, {0, 0, 1, 1}, 0, 0, 0xFFFFFFFF}};
  ground.cells.resize(kCells * kCells, {{}, 0, -1, -1});
  platform::WriteFile("data\\test.gnd", WriteGround(ground));
  C3dAttr attr;
  attr.Create(2 * kCells, 2 * kCells);
  platform::WriteFile("data\\test.gat", WriteAttr(attr));
}

void MapTest::TearDown() {
  CResourceCache::GetInstance().UnloadAll();
  CTextureMgr::GetInstance().Clear();
  DestroyRenderer();
  ScreenTest::TearDown();
}

void MapTest::AddModel(const std::string& name, const Vec3& low, const Vec3& high) {
  art::ModelKit kit;
  kit.Part(name).Box(low, high, true).VolumeBox(low, high);
  platform::WriteFile("data\\model\\" + name + ".rsm", WriteModel(kit.Model()));
}

void MapTest::Place(const std::string& name, const Vec3& position) {
  RswModel& model = m_file.m_models.emplace_back();
  model.modelFile = name + ".rsm";
  model.position = position;
}

void MapTest::WriteMap() {
  platform::WriteFile("data\\test.rsw", WriteWorld(m_file, 2, m_file.m_quadTree.empty() ? 0 : 1));
}

bool MapTest::Load(const std::function<void(CWorld&)>& visit) {
  CWorld world;
  const bool isLoaded = world.LoadWorld("test.rsw");
  if (isLoaded && visit) visit(world);
  world.Clear();
  return isLoaded;
}

void MapTest::WaitForModels(CWorld& world) {
  const std::uint32_t start = NowMs();
  while (world.m_insertedCount < static_cast<int>(m_file.m_models.size()) && ElapsedMs(start) < 10000) {
    world.Process();
    std::this_thread::yield();
  }
}
