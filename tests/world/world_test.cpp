#include "world/world.h"

#include <algorithm>

#include "actors/objects/item.h"
#include "actors/pc/player.h"
#include "data/client_context.h"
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

}  // namespace

TEST_F(World, FarModelsArriveInTheBackground) {
  AddModel("box", {-5, 0, -5}, {5, 10, 5});
  CClientContext::GetInstance().SetPlayerPosition(kCells, kCells, 0);  // the cell at the origin
  for (float x : {2.5f, 202.5f, 202.6f, -250.0f, 280.0f}) Place("box", {x, 0, 2.5f});
  Place("missing", {0, 0, 0});
  WriteMap();
  EXPECT_TRUE(Load([&](CWorld& world) {
    ASSERT_GE(world.m_insertedCount, 2) << "exactly 200 away is near";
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

TEST_F(World, SaysWhatAMapLacks) {
  const auto refuse = [this] {
    ShownBoxes boxes;
    EXPECT_FALSE(Load());
    return boxes.Texts();
  };
  EXPECT_EQ(refuse(), "world에 NULL값이 들어왔습니다|");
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
    world.m_items.push_back(item.get());
    world.AddObject(std::move(item));
    EXPECT_TRUE(world.FindItemById(7));
    EXPECT_TRUE(world.RemoveItem(7));
    EXPECT_FALSE(world.RemoveItem(7));
    EXPECT_TRUE(world.m_objects.empty());
  }));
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
