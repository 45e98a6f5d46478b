#include "world/world.h"

#include <algorithm>
#include <utility>

#include "actors/objects/item.h"
#include "actors/objects/skill.h"
#include "actors/pc/player.h"
#include "base/code_page.h"
#include "base/errors.h"
#include "data/client_context.h"
#include "platform/files.h"
#include "render/texture_mgr.h"
#include "sample/village/model_kit.h"
#include "shown_boxes.h"
#include "world/ground.h"
#include "world/model_instance.h"
#include "world/test_map.h"

namespace {

class World : public MapTest {};

// Lives for some ticks, then does something.
class Ticker : public CGameObject {
 public:
  explicit Ticker(int ticks, std::function<void()> atEnd = {}) : ticks_(ticks), atEnd_(std::move(atEnd)) {}
  ~Ticker() override { ++deaths; }
  bool OnProcess() override {
    if (--ticks_ > 0) return true;
    if (atEnd_) atEnd_();
    return false;
  }
  static inline int deaths = 0;

 private:
  int ticks_;
  std::function<void()> atEnd_;
};

template <class T>
struct Ending : T {
  bool OnProcess() override { return false; }
};

}  // namespace

TEST_F(World, FarModelsArriveInTheBackground) {
  AddModel("box", {-5, 0, -5}, {5, 10, 5});
  CClientContext::GetInstance().SetPlayerPosition(kCells, kCells, 0);  // the cell at the origin
  for (float x : {280.0f, 202.5f, -250.0f, 2.5f, 202.6f}) Place("box", {x, 0, 2.5f});
  Place("missing", {0, 0, 0});
  WriteMap();
  EXPECT_TRUE(Load([&](CWorld& world) {
    ASSERT_EQ(world.m_insertedCount, 2) << "exactly 200 away is near";
    m_file.m_models.pop_back();
    WaitForModels(world);
    ASSERT_EQ(world.m_insertedCount, 5);
    EXPECT_EQ(world.m_models[2]->m_position.x, 202.6f) << "the nearest first";
    EXPECT_EQ(world.m_models[4]->m_position.x, 280);
    EXPECT_EQ(world.m_quadRoot.FindLeaf(282, 0).front(), world.m_models[4].get());
    EXPECT_NE(world.m_player, nullptr);
  }));
  // Leaving waits for whatever is still being loaded.
  EXPECT_TRUE(Load());
}

TEST_F(World, ADamagedFarModelIsSkippedAndLeavesTheGroundItsTexture) {
  art::ModelKit kit;
  kit.Part("box").Box({-5, 0, -5}, {5, 10, 5}, true);
  SampleModel model = kit.Model();
  model.textures = {"none.bmp"};  // the ground's
  model.nodes[0].textures = {0};
  Bytes cut = WriteModel(model);
  cut.resize(cut.size() - 30);
  platform::WriteFile("data\\model\\cut.rsm", cut);
  platform::WriteFile("data\\model\\junk.rsm", "no model");
  AddModel("box", {-5, 0, -5}, {5, 10, 5});
  CClientContext::GetInstance().SetPlayerPosition(kCells, kCells, 0);
  Place("cut", {250, 0, 0});
  Place("junk", {260, 0, 0});
  Place("box", {270, 0, 0});
  WriteMap();
  m_file.m_models.resize(1);
  const ShownBoxes boxes;
  EXPECT_TRUE(Load([&](CWorld& world) {
    WaitForModels(world);
    ASSERT_EQ(world.m_insertedCount, 1);
    EXPECT_EQ(boxes.Texts(), "") << "the boxes of the loader thread are queued";
    ShowQueuedBoxes();
    EXPECT_NE(boxes.Texts(), "");

    CTexture* texture = world.m_ground->GetCell(0, 0).top->texture;
    CTextureMgr::GetInstance().UnloadTexture(texture);
    CTextureMgr::GetInstance().UnloadTexture(world.m_ground->GetWaterTexture());
    EXPECT_EQ(texture->m_name, "none.bmp");
    EXPECT_EQ(texture->m_useCount, 1);
    EXPECT_EQ(world.m_ground->GetWaterTexture()->m_useCount, 1);
  }));
}

TEST_F(World, SaysWhatAMapLacks) {
  const auto refuse = [this] {
    ShownBoxes boxes;
    EXPECT_FALSE(Load());
    return boxes.Texts();
  };
  EXPECT_EQ(refuse(), "world에 NULL값이 들어왔습니다|");
  const int homeCodePage = std::exchange(g_codePage, 1252);
  EXPECT_EQ(refuse(), "The map could not be loaded.|");
  g_codePage = homeCodePage;
  const struct {
    const char *attr, *ground, *message;
  } cases[] = {{"", "test.gnd", "attr 파일이 rsw 내에 지정되어 있지 않습니다|"},
               {"no.gat", "test.gnd", "attr 파일 읽기에 실패|"},
               {"test.gat", "", "gnd 파일이 rsw 내에 지정되어 있지 않습니다|"},
               {"test.gat", "no.gnd", "ground에 NULL이 들어왔습니다.|"}};
  for (const auto& expected : cases) {
    m_file.m_attrFile = expected.attr;
    m_file.m_groundFile = expected.ground;
    WriteMap();
    CResourceCache::GetInstance().UnloadAll();
    EXPECT_EQ(refuse(), expected.message);
  }
}

TEST_F(World, ObjectsMayRemoveEachOtherWhileTheyAreProcessed) {
  WriteMap();
  EXPECT_TRUE(Load([](CWorld& world) {
    world.ClearObjects();
    Ticker::deaths = 0;
    auto doomed = std::make_unique<Ticker>(99);
    CGameObject* next = doomed.get();
    world.AddObject(std::make_unique<Ticker>(1, [&] { world.RemoveGameObject(next); }));
    world.AddObject(std::move(doomed));
    world.AddObject(std::make_unique<Ticker>(2, [&] { world.ClearObjects(); }));
    world.AddObject(std::make_unique<Ticker>(99));
    world.Process();
    EXPECT_EQ(Ticker::deaths, 2);
    world.Process();
    EXPECT_EQ(Ticker::deaths, 4);
    EXPECT_TRUE(world.m_objects.empty());

    auto item = std::make_unique<CItem>();
    item->m_objectId = 7;
    world.AddItem(std::move(item));
    EXPECT_TRUE(world.FindItemById(7));
    EXPECT_TRUE(world.RemoveItem(7));
    EXPECT_FALSE(world.RemoveItem(7));
    EXPECT_TRUE(world.m_objects.empty());
  }));
}

TEST_F(World, WhatTheLastObjectAppendsGetsItsStepInTheSameTick) {
  CWorld world;
  int steps = 0;
  const auto appendChild = [&] { world.AddObject(std::make_unique<Ticker>(1, [&] { ++steps; })); };
  world.AddObject(std::make_unique<Ticker>(1, appendChild));
  world.Process();
  EXPECT_EQ(steps, 1);
  EXPECT_TRUE(world.m_objects.empty());
}

TEST_F(World, WhatEndsLeavesEveryList) {
  CWorld world;
  world.AddActor(std::make_unique<Ending<CGameActor>>());
  world.AddItem(std::make_unique<Ending<CItem>>());
  world.AddSkill(std::make_unique<Ending<CSkill>>());
  world.Process();
  EXPECT_EQ(world.m_objects.size() + world.m_actors.size() + world.m_items.size() + world.m_skills.size(), 0u);

  world.CreatePlayer();
  EXPECT_TRUE(world.RemoveGameObject(world.m_player));
  EXPECT_EQ(world.m_player, nullptr);
}

TEST_F(World, FindsActorsByTheIdsThatTheyHaveNow) {
  CWorld world;
  CGameActor* first = world.AddActor(std::make_unique<CGameActor>());
  first->SetGid(7);
  auto twin = std::make_unique<CGameActor>();
  twin->SetGid(7);
  CGameActor* second = world.AddActor(std::move(twin));
  first->SetGid(7);
  EXPECT_EQ(world.FindActorById(7), first);

  first->SetGid(8);
  EXPECT_EQ(world.FindActorById(7), second);
  EXPECT_EQ(world.FindActorById(8), first);
  first->Vanish();
  EXPECT_EQ(world.FindActorById(8), nullptr);
  EXPECT_EQ(world.FindActorById(CGameActor::kNoId), nullptr);

  CGameActor outsider;
  outsider.SetGid(9);
  EXPECT_EQ(world.FindActorById(9), nullptr);
  EXPECT_FALSE(world.RemoveGameObject(&outsider));
  EXPECT_TRUE(world.RemoveActor(7));
  EXPECT_FALSE(world.RemoveActor(7));
  EXPECT_EQ(world.m_actors, std::list{first});
}

TEST_F(World, TellsWhatLiesAtAPoint) {
  AddModel("table", {-8, 0, -8}, {8, 6, 8});
  Place("table", {22, 0, 22});
  WriteMap();
  EXPECT_TRUE(Load([&](CWorld& world) {
    WaitForModels(world);
    EXPECT_EQ(world.GetPointState({0, -3, 0}), 0);
    EXPECT_EQ(world.GetPointState({0, 3, 0}), 1) << "below the ground";
    EXPECT_EQ(world.GetPointState({22, -3, 22}), 2);
    EXPECT_EQ(world.GetHeight({22, -6, 20}), -6) << "on the table";
    EXPECT_EQ(world.GetHeight({22, 0, 20}), 0) << "under it";
    Vec3 point{29, -3, 22};
    world.PushOutOfModels(point);
    EXPECT_GT(point.x, 30);

    int x, z;
    world.WorldToCell(12, -12, x, z);
    EXPECT_EQ(x, kCells + 2);
    EXPECT_EQ(z, kCells - 2);
    world.SetCellType(5, x, z);
    EXPECT_EQ(world.GetPointState({12, -3, -8}), 7);
    world.SetCellType(1, x, z);
    point = {11, 0, -8};
    world.NudgeOffBlockedCell(point);
    EXPECT_EQ(point, (Vec3{9.5f, 0, -8}));
    world.SetCellType(1, x - 1, z);
    point = {11, 0, -8};
    world.NudgeOffBlockedCell(point);
    EXPECT_EQ(point.x, 11);
    EXPECT_EQ(std::abs(point.z + 7.5f), 3) << "over the other edge";
  }));
}
