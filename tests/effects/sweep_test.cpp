#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <span>
#include <utility>

#include "actors/pc/player.h"
#include "app/modes/frame_timer.h"
#include "base/code_page.h"
#include "base/random.h"
#include "base/text.h"
#include "effects/effect_prim.h"
#include "effects/qrv_effect.h"
#include "effects/scripts/script_table.h"
#include "game/game_run.h"
#include "net/packed_pos.h"
#include "render/draw_lists.h"
#include "render/renderer.h"
#include "res/resource.h"
#include "world/view.h"
#include "world/world.h"

namespace {

// These sound, speak, shake the view, change or copy their owner, or need more time or another place (see below).
constexpr int kUnseenEffects[] = {120, 164, 166, 184, 229, 295, 296, 297, 301, 333, 368, 375, 379, 380,  382, 385,
                                  387, 396, 403, 413, 414, 415, 417, 419, 420, 421, 422, 423, 424, 425,  426, 427,
                                  428, 442, 445, 446, 449, 457, 458, 466, 474, 500, 501, 502, 505, 521,  538, 540,
                                  542, 544, 548, 549, 550, 563, 599, 602, 605, 617, 625, 626, 652, 653,  654, 655,
                                  656, 667, 744, 752, 768, 771, 775, 776, 809, 823, 890, 925, 963, 1003, 1004};

class EffectSweep : public GameRun, public testing::WithParamInterface<int> {
 public:
  static constexpr int kIdsInRange = 30;

 protected:
  static constexpr std::uint32_t kMonsterId = 7;
  struct Queued {
    int visible, broken;
  };
  static inline Queued queued;

  EffectSweep() { g_queueHook = Inspect; }
  ~EffectSweep() override { g_queueHook = nullptr; }

  static CWorld& World() { return *Mode().m_world; }
  static bool IsEffect(const std::unique_ptr<CGameObject>& object) {
    return dynamic_cast<CEffectPrim*>(object.get()) || dynamic_cast<CQrvEffect*>(object.get());
  }

  static void Inspect(const RPFace& face) {
    float left = 1024, right = 0, top = 768, bottom = 0;
    bool hasOpacity = false;
    for (const TLVertex& v : std::span(face.verts, face.numVerts)) {
      queued.broken += !std::isfinite(v.x + v.y + v.z + v.rhw + v.u + v.v);
      left = std::min(left, v.x), right = std::max(right, v.x), top = std::min(top, v.y),
      bottom = std::max(bottom, v.y);
      hasOpacity |= v.color >> 24 != 0;
    }
    queued.visible += hasOpacity && left < right && top < bottom && left < 1024 && right > 0 && top < 768 && bottom > 0;
  }

  // A frame without ground, models and windows. False when no effect is left.
  static bool Tick() {
    g_worldTickCount = 1;
    World().Process();
    bool isAnyLeft = false;
    for (const auto& object : World().m_objects) {
      if (IsEffect(object)) object->Render(Mode().m_view->m_viewMatrix), isAnyLeft = true;
    }
    CRenderer::GetInstance()->ResetDrawLists();
    return isAnyLeft;
  }

  static void Run(int ticks) {
    while (ticks-- > 0 && Tick()) continue;
  }

  CGameActor& AddMonster() {
    constexpr int kMonster = 5, kJob = 1002;
    Receive(ServerPacket(0x007C).U8(2, kMonster).U32(3, kMonsterId).U16(21, kJob).Span(37, EncodeMovePos(103, 92, 0)));
    return *World().FindActorById(kMonsterId);
  }

  // As a skill would: three hits, on somebody three cells away.
  static void LaunchOnPlayer(int id) {
    CQrvEffect* effect = World().m_player->LaunchEffect(id);
    if (!effect) return;
    effect->SetValue(3);
    effect->SetLink(kAccountId, kMonsterId);
    effect->SetPoint(Mode().GetWorldPos(103, 92));
  }

  void LaunchOnMonster(int id, float number) {
    CQrvEffect* effect = AddMonster().LaunchEffect(id, number, number, number);
    if (!effect) return;
    const float params[] = {number, number, number, number};
    effect->OnMsg(nullptr, EM_SET_PARAMS, ToMsgArg(&params));
    effect->SetValue(static_cast<int>(std::clamp(number, -2e9f, 2e9f)));
    effect->SetLink(kMonsterId, kAccountId);
  }

  // The village has its own.
  static void EndAllEffects() {
    for (const auto& object : World().m_objects) {
      auto* effect = dynamic_cast<CQrvEffect*>(object.get());
      if (effect && effect->m_master) effect->m_master->StopEffect(effect->m_effectId);
    }
    World().RemoveActor(kMonsterId);
    Run(3);
  }
};

TEST_P(EffectSweep, EachRunsShowsAndFindsItsFiles) {
  CResourceCache& cache = CResourceCache::GetInstance();
  Step(30);
  EndAllEffects();
  const Vec3 home = World().m_player->m_pos;
  for (int id = GetParam(); id < GetParam() + kIdsInRange; ++id) {
    if (!HasEffectScript(id)) continue;
    SCOPED_TRACE(FormatToString("effect %d", id));
    SeedGameRand(id);  // some scatter so widely that the camera can miss them
    queued = {};
    World().m_player->m_pos = home;
    AddMonster();
    LaunchOnPlayer(id);
    Run(300);
    if (!std::ranges::binary_search(kUnseenEffects, id)) {
      EXPECT_GT(queued.visible, 0);
    }
    EndAllEffects();
    for (const float number : {0.0f, -1000.0f, 3e30f}) {
      LaunchOnMonster(id, number);
      Run(30);
      World().RemoveActor(kMonsterId);
      Run(3);
      EndAllEffects();
    }
    EXPECT_EQ(queued.broken, 0);
    EXPECT_EQ(std::exchange(boxes, {}), std::vector<std::string>());
    for (const Sound& sound : std::exchange(sounds, {})) {
      EXPECT_TRUE(cache.IsExist(cache.GetAliasName(LowerAscii(sound.name)))) << ToUtf8(sound.name);
    }
  }
}

INSTANTIATE_TEST_SUITE_P(From, EffectSweep, testing::Range(0, kEffectScriptCount, EffectSweep::kIdsInRange),
                         testing::PrintToStringParamName());

using Weather = EffectSweep;

TEST_F(Weather, ComesIntoSightInItsTimeAndPlace) {
  constexpr struct {
    int id;
    float playerHeight;
    int ticksUnseen, ticksSeen;
  } kCases[] = {
      {229, 0, 100, 0},    // clouds round a summit, which those below never get
      {229, 155, 0, 100},  // and those on it do
      {297, 0, 450, 100},  // rockets rise unseen
      {333, 0, 100, 900},  // leaves fall slowly from far above
  };
  for (const auto& [id, playerHeight, ticksUnseen, ticksSeen] : kCases) {
    SCOPED_TRACE(FormatToString("effect %d", id));
    World().m_player->m_pos.y = -playerHeight;
    Step(60);
    EndAllEffects();
    SeedGameRand(id);
    queued = {};
    World().m_player->LaunchEffect(id);
    const auto run = [&](int ticks) {
      while (ticks-- > 0 && queued.visible == 0) Tick();
    };
    run(ticksUnseen);
    EXPECT_EQ(queued.visible, 0);
    run(ticksSeen);
    EXPECT_EQ(queued.visible > 0, ticksSeen > 0);
  }
}

using Blindness = EffectSweep;

TEST_F(Blindness, LeavesThePlayerAClearing) {
  const auto getGreen = [&](const Point& at) { return static_cast<int>(DrawFrame()[at.y * 1024 + at.x] >> 8 & 255); };
  constexpr Point kBesideHim{560, 384}, kFarOff{900, 560};
  Wait(600);
  const int before = getGreen(kBesideHim);
  World().m_player->LaunchEffect(334);
  Run(260);
  EXPECT_GT(before, 40);
  EXPECT_NEAR(getGreen(kBesideHim), before, 10);
  EXPECT_LT(getGreen(kFarOff), 16);
}

}  // namespace
