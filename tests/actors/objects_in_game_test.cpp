#include <algorithm>

#include "actors/objects/item.h"
#include "actors/objects/mouse_pointer.h"
#include "actors/objects/msg_effect.h"
#include "actors/objects/projectiles.h"
#include "actors/pc/player.h"
#include "game/game_run.h"
#include "render/renderer.h"
#include "sample/texts/item_catalog.h"
#include "world/actor_pick.h"
#include "world/view.h"
#include "world/world.h"

namespace {

class ObjectsInGame : public GameRun {
 protected:
  template <class T>
  static std::vector<T*> GetAll() {
    std::vector<T*> found;
    for (const auto& object : Mode().m_world->m_objects) {
      if (auto* one = dynamic_cast<T*>(object.get())) found.push_back(one);
    }
    return found;
  }
};

TEST_F(ObjectsInGame, ADroppedItemFallsGlintsAndCanBePicked) {
  const Point cell = Mode().GetPlayerCellPos();
  const GroundItemInfo record{goods::kApple, 9001, cell.x + 3, cell.y, 8, 8, true, 4, true};
  Mode().AddWorldObject(std::make_unique<CItem>());
  CItem& item = *GetAll<CItem>().back();
  item.SendMsg(nullptr, AM_APPEAR, ToMsgArg(&record));
  const Vec3 ground = Mode().GetWorldPos(record.x, record.y);
  EXPECT_NE(item.m_itemText.find(": 4"), std::string::npos) << item.m_itemText;
  Step(5);
  EXPECT_LT(item.m_pos.y, ground.y - 15) << "it is tossed up first";
  Step(21);
  EXPECT_TRUE(item.m_isFalling);
  Step();
  EXPECT_EQ(item.m_pos, ground);

  Step(134 - 27);
  EXPECT_FALSE(item.m_isOverrideArgb);
  Step();
  EXPECT_TRUE(item.m_isOverrideArgb) << "after 90 frames of 24 ms";
  const PickEntry* entry = g_actorPickRoot.FindAt(item.m_screenX, item.m_screenY - 2);
  ASSERT_TRUE(entry);
  EXPECT_EQ(entry->id, 9001);
  EXPECT_NEAR(entry->x1 - entry->x0, 34 * CRenderer::GetInstance()->m_width / 640, 1);
  EXPECT_TRUE(boxes.empty());
}

TEST_F(ObjectsInGame, TheClickMarkerStaysForItsTicks) {
  const Vec3 place = Mode().GetPlayer().m_pos;
  Mode().SetMousePointerPos(place.x, place.z, 1);
  Mode().SendMousePointer(3);
  for (int tick = 0; tick < 2; ++tick) Mode().m_world->Process();  // without an order, a whole frame would hide it
  EXPECT_TRUE(Mode().m_mousePointer->m_isVisible);
  EXPECT_EQ(Mode().m_mousePointer->m_argb, 0xFFFF0000);
  Mode().m_world->Process();
  EXPECT_FALSE(Mode().m_mousePointer->m_isVisible);
}

TEST_F(ObjectsInGame, DirectionsAreThoseThatTheCameraSees) {
  const CRenderObject object;
  for (const auto& [longitude, rotation, plain, rounded] :
       {std::tuple{0.f, 10.f, 7, 0}, {0.f, 22.5f, 7, 0}, {90.f, 495.f, 3, 3}, {0.f, 1e-7f, 0, 0}}) {
    Mode().m_view->m_longitude = longitude;
    EXPECT_EQ(object.Get8Dir(rotation), plain) << rotation;
    EXPECT_EQ(object.Get8DirEx(rotation, true), rounded) << rotation;
  }
}

TEST_F(ObjectsInGame, ArrowsOfASkillFlyToTheCellsAroundItsTarget) {
  CPlayer& player = Mode().GetPlayer();
  const Point cell = Mode().GetPlayerCellPos();
  Context().PlaySkillHitEffects(47, 1, &player, &player);
  const auto arrows = GetAll<CArrowEffect>();
  ASSERT_EQ(arrows.size(), 9u);
  EXPECT_EQ(Mode().GetCellPos(arrows[1]->m_targetPos.x, arrows[1]->m_targetPos.z), (Point{cell.x + 1, cell.y}));
  EXPECT_EQ(Mode().GetCellPos(arrows[8]->m_targetPos.x, arrows[8]->m_targetPos.z), (Point{cell.x, cell.y - 1}));
}

TEST_F(ObjectsInGame, EveryAttachedSpriteHasItsFilesAndAnEmotionEnds) {
  CPlayer& player = Mode().GetPlayer();
  for (int kind = 0; kind <= 52; ++kind) {
    const CMsgEffect* sprite = Mode().CreateAttachedSprite(kind, player.m_pos, 0);
    ASSERT_TRUE(sprite->GetSprRes() && sprite->GetActRes()) << kind;
    EXPECT_LT(sprite->m_baseAction, sprite->GetActRes()->GetActionCount()) << kind;
  }
  const ObjectRef emotion = Mode().CreateEmotion(player.m_pos, 1, kAccountId);
  EXPECT_TRUE(StepUntil([&] { return !emotion; }));
  EXPECT_TRUE(boxes.empty());
}

}  // namespace
